/*
 * Turns a path and a body into an answer. Run sends store, blog and board paths to their own
 * handlers and looks the rest up in _commands, which the constructor fills through Add. AnswerTo
 * then lets the handler work on a clone of the stored account; the clone is saved on success and
 * dropped on a refusal, so handlers may stop halfway. Wrapped puts clock, result code and version
 * into the common part of the response and enciphers it. The state in _fault shifts the clock and
 * the version and can answer in a command's place. _language and _fault belong to the server, not
 * to a request, so requests have to come one after another.
 */
#include "server/game/GameServer.hpp"

#include "base/Codec.hpp"
#include "base/Log.hpp"
#include "base/SafeFile.hpp"
#include "data/user/Clone.hpp"
#include "net/protocol/Hash.hpp"
#include "net/protocol/ProtocolByteBuffer.hpp"
#include "records/protocol/account.hpp"
#include "records/user/user_data.hpp"
#include "server/blog/AccountLink.hpp"
#include "server/blog/NoticeBoard.hpp"
#include "server/game/GemHistory.hpp"

#include <algorithm>
#include <chrono>

namespace Server
{

namespace
{

constexpr int16_t TokyoMinutes = 9 * 60;
// That is 2,097,152. Run hands it to Unwrap as the limit for a request.
constexpr size_t MostRequest = 2 << 20; // bytes, expanded; far more than any client sends
constexpr std::string_view FaultPath = "Test/Fault", StorePath = "Store/", BlogPath = "Blog/",
                           BoardPath = "Blog/Board/";

std::string MaintenanceNotice()
{
    auto notice = MakeRef<MaintenanceMassages>();
    for (const auto& [language, text] : {std::pair{"ja", "港を直しています。少ししてからお越しください"},
             {"en", "The harbour is being mended. Come back a little later."}})
    {
        auto message = MakeRef<MaintenanceMessage>();
        message->Lang = std::string(language);
        message->Msg = std::string(text);
        notice->Messages.push_back(message);
    }
    return ToJson(notice);
}

// Their scores spread evenly up to half of the neighbour's, and their times from twice as long.
Ref<ServerNeighbour> MakeRelative(const ServerNeighbour& neighbour, const ServerNeighbour& kind, size_t i, size_t count)
{
    // Neighbour 7 has relatives 7000, 7001 and so on, so ids of two neighbours stay apart as long
    // as there are at most 1000 relatives.
    constexpr int64_t IdsEach = 1000;
    // A copy of the kind, so whatever isn't overwritten below comes from families.json.
    const auto relative = MakeRef<ServerNeighbour>(kind);
    relative->UserId = neighbour.UserId * IdsEach + int64_t(i);
    relative->UserLv = neighbour.UserLv;
    relative->TitleId = neighbour.TitleId;
    // The kind's name is a pattern that the neighbour's name is put into, once for either
    // language.
    relative->Name = MakeRef<ServerText>(ServerText{
        .En = Format(kind.Name->En, {neighbour.Name->En}), .Ja = Format(kind.Name->Ja, {neighbour.Name->Ja})});
    // With a score of 1000 and four relatives they get 125, 250, 375 and 500. The product comes
    // before the division, because 1 / 4 alone would already be 0.
    for (const auto score :
        {&ServerNeighbour::RescuePoints, &ServerNeighbour::WallScore, &ServerNeighbour::ChallengeScore})
        (*relative).*score = neighbour.*score * int64_t(i + 1) / int64_t(count) / 2;
    // With a time of 60 and four relatives: 120, 105, 90 and 75. The last one has the best score
    // and the best time.
    relative->EscapeTime = neighbour.EscapeTime + neighbour.EscapeTime * int64_t(count - i) / int64_t(count);
    return relative;
}

} // namespace

const MasterdataAccessor& Command::Master() const { return Game.Design().Master(); }
Time Command::Now() const { return Game.Now(); }

QueryContext Command::Context() const
{
    // The context points into this command, so it mustn't outlive it.
    QueryContext context(Master());
    context.Player = &_view;
    return context;
}

UserData& Command::Told()
{
    // Made at the first change, so that Update() is null as long as nothing has changed; SetStones
    // relies on that.
    if (!_update)
        _update = MakeRef<UserData>();
    return *_update;
}

ProfileData& Command::ChangeProfile()
{
    // Puts the same profile into the account and into the answer, so what the caller edits
    // afterwards shows in both.
    Change(&UserData::Profile, User().Profile);
    return *User().Profile;
}

// Members are set up in the order of their declaration, and _store is given _design, so _design
// has to stay declared before it.
GameServer::GameServer(const Setting& setting)
    : _design(setting.TablesFolder, setting.StateFolder + "/master_version"),
      _stories(setting.TablesFolder),
      _accounts(setting.StateFolder + "/players"),
      _store(setting.StateFolder + "/store.json", _design),
      _blog(setting.StateFolder + "/blog"),
      _allowsFaults(setting.AllowsFaults),
      _clockOffset(setting.ClockOffset)
{
    // The content files are required: one that is missing or can't be parsed ends the start with
    // an exception.
    const auto read = [&setting](const std::string& name, auto& value)
    {
        const auto json = ReadWholeFile(setting.ContentFolder + name);
        if (!json || !FromJson(*json, value))
            throw std::runtime_error("can't read " + setting.ContentFolder + name);
    };
    // A missing file and a failed expansion both become an empty input here, which leaves the
    // verdict to Unpack.
    const auto unpack = [&setting](const std::string& name, auto& value)
    {
        if (!Unpack(Expand(ReadWholeFile(setting.TablesFolder + name).value_or("")).value_or(""), value))
            throw std::runtime_error("can't read what maps hold, from " + setting.TablesFolder + name);
    };
    unpack("/finds.pack", _finds);
    unpack("/told.pack", _told);
    read("/new_player.json", _newPlayer);
    read("/neighbours.json", _neighbours);
    _blog.Introduce(_neighbours);
    List<Ref<ServerNeighbour>> relatives;
    read("/families.json", relatives);
    // Grouped by neighbour: with four relatives, entries 0 to 3 belong to the first neighbour and
    // 4 to 7 to the second.
    for (const auto& neighbour : _neighbours)
        for (size_t i = 0; i < relatives.size(); ++i)
            _families.push_back(MakeRelative(*neighbour, *relatives[i], i, relatives.size()));
    for (const auto add : {AddAccountCommands, AddMasterDataCommands, AddPlayerCommands, AddQuestCommands,
             AddGearCommands, AddPartyCommands, AddStyleCommands, AddStaminaCommands, AddStoryCommands,
             AddEntryCommands, AddCampCommands, AddGachaCommands, AddHomeCommands, AddRankingCommands, AddShopCommands,
             AddFriendCommands, AddContributionCommands, AddStoryTourCommands, AddMissionCommands, AddEscapeCommands,
             AddRescueCommands, AddWallDefenseCommands, AddSeasonChallengeCommands})
        add(*this);
}

void GameServer::Add(const RecordInfo& request, const RecordInfo& response, Access access, Handler answer)
{
    // The path comes from the request's message, so a request type without one can't be added. A
    // second command for the same path replaces the first. The entry keeps pointers to both infos,
    // which have to live as long as the server.
    _commands[std::string(FindMessage(request)->Path)] = {&request, &response, access, std::move(answer)};
}

List<MstDungeonItemKindEnum> GameServer::GetFinds(const Text& scenePath) const
{
    // A map without an entry simply has nothing on it; that is no error.
    const auto found = _finds.find(scenePath);
    return found == _finds.end() ? List<MstDungeonItemKindEnum>() : found->second;
}

List<int64_t> GameServer::GetStoriesOn(const Text& scenePath) const
{
    const auto found = _told.find(scenePath);
    return found == _told.end() ? List<int64_t>() : found->second;
}

Time GameServer::Now() const
{
    const auto now = std::chrono::system_clock::now().time_since_epoch();
    // Ticks are 100 nanoseconds long, 10,000,000 to a second.
    const int64_t ticks = std::chrono::duration_cast<std::chrono::nanoseconds>(now).count() / 100;
    const Time machine{MakeTime(1970, 1, 1).Ticks + ticks};
    // Both offsets count: the one from the settings stays, the one in _fault moves with TakeFault
    // and PassTime.
    return (machine + _clockOffset + _fault.TimeOffset).At(TokyoMinutes);
}

std::string GameServer::RandomText(size_t length)
{
    // Without I, O, 0 and 1, which are easily confused. The 32 that remain divide the range of
    // _random evenly, so each is equally likely. Drawing from _random rather than _rand keeps
    // tokens from repeating when a fault sets the seed.
    static constexpr std::string_view letters = "ABCDEFGHJKLMNPQRSTUVWXYZ23456789";
    std::string text;
    while (text.size() < length)
        text += letters[_random() % letters.size()];
    return text;
}

GameServer::Answer GameServer::Run(std::string_view path, const std::string& body, std::string_view headers)
{
    // Matches only a lower-case header name with Japanese named first; anything else gets English.
    _language = headers.find("accept-language: ja") != headers.npos ? "ja" : "en";
    while (path.starts_with('/'))
        path.remove_prefix(1);
    if (_allowsFaults && path == FaultPath)
        return TakeFault(body);
    if (path.starts_with(StorePath))
        return _store.Run(path.substr(StorePath.size()), body, _language, Now());
    // Has to be tested before BlogPath, which is a prefix of it.
    if (path.starts_with(BoardPath))
        return ShowNotices(*this, path.substr(BoardPath.size()));
    if (path.starts_with(BlogPath))
    {
        path.remove_prefix(BlogPath.size());
        return path == "Link" || path == "Linked" ? AnswerLink(*this, path, headers) : _blog.Run(path, body, Now());
    }
    const auto found = _commands.find(path);
    if (found == _commands.end())
        return {.Body = "no such command", .Status = 404, .ContentType = "text/plain"};
    const Entry& entry = found->second;
    // A fault needs a known command, whose response type it borrows, but the body isn't looked at
    // before it.
    if (auto fault = AnswerFault(path, entry))
        return *fault;

    // The handler casts the record to its own request type without a check, so a body that holds
    // another record has to be turned away here.
    const ProtocolCmd request = ProtocolByteBuffer::Unwrap(*entry.Request, body, MostRequest);
    if (!request.Info || request.Info->Record != entry.Request)
        return {.Body = "no such request", .Status = 400, .ContentType = "text/plain"};
    try
    {
        return AnswerTo(entry, *request.As<ProtocolCmdRequest>(), request.Record.get(), body);
    }
    catch (const NotSaved& error) // the player is asked whether to try again
    {
        Log::Error("server", path, ": ", error.what());
        return {.Body = error.what(), .Status = 503, .ContentType = "text/plain"};
    }
    catch (const std::exception& error)
    {
        Log::Error("server", path, ": ", error.what());
        // The failure travels as a normal enciphered response, made anew so that nothing half
        // filled goes out.
        Command command(*this, nullptr);
        command.ResCode = ResCodeFailed;
        return Wrapped(entry, entry.Response->New().get(), command);
    }
}

GameServer::Answer GameServer::AnswerTo(
    const Entry& entry, const ProtocolCmdRequest& request, const void* record, const std::string& body)
{
    // Taken over the body as it arrived, so a request sent again byte for byte is recognised.
    const std::string digest = ComputeHash(HashAlgorithm::Sha256, body);
    Command command(*this, nullptr);
    const std::shared_ptr<void> response = entry.Response->New();
    const std::string_view path = FindMessage(*entry.Request)->Path;
    if (entry.Who == Access::Player)
    {
        // The order matters. A repeated request carries the token from before the last answer, so
        // it has to be recognised by its digest before the token is compared. It gets the stored
        // answer and the handler doesn't run, so nothing is paid twice. An account with an empty
        // SessionId matches no request, not even one that is empty, too.
        const Ref<ServerAccount> account = _accounts.FindByUserId(request.UserId);
        if (!account || account->SessionId.empty() || account->SessionId != request.SessionId)
            command.Refuse("another session", ResCodeSession);
        else if (account->LastRequest == digest) // the answer got lost on its way
            return {.Body = account->LastAnswer};
        else if (request.Token != account->Token)
            command.Refuse("neither the last request again nor the next one", ResCodeSession);
        else
            command.Account = Clone(account);
    }

    if (command.ResCode == ResCodeSuccess)
        entry.Answer(command, record, response.get());
    if (command.ResCode != ResCodeSuccess) // and nothing of what was done until then
    {
        // Token and LastRequest stay as they were, so the player goes on with the same token. The
        // reason goes to the log; the client gets ResCode and Message.
        Log::Info("server", path, " refused to player ", request.UserId, ": ", command.Refusal);
        return Wrapped(entry, entry.Response->New().get(), command);
    }
    // Nothing is saved here for these commands, so a handler that changes accounts before the
    // login has to see to that itself.
    if (entry.Who != Access::Player)
        return Wrapped(entry, response.get(), command);

    // Runs before the save, while the store still holds the account as it was before the command.
    NoteGems(*_accounts.FindByUserId(request.UserId), command, path);
    // The new token has to be in the response before it is enciphered, and the enciphered body in
    // the account before that is saved; otherwise a repeated request would get an answer with a
    // stale token.
    command.Account->Token = RandomText(16);
    static_cast<ProtocolCmdResponse*>(response.get())->Token = command.Account->Token;
    Answer answer = Wrapped(entry, response.get(), command);
    command.Account->LastRequest = digest;
    command.Account->LastAnswer = answer.Body;
    // The player and the others go into one save, so that something passed between them can't end
    // up on one side alone.
    List<Ref<ServerAccount>> changed{command.Account};
    for (const auto& [userId, other] : command.Others)
        if (other)
            changed.push_back(other);
    // Run turns this into a 503, and the answer is not sent.
    if (!_accounts.SaveTogether(changed))
        throw NotSaved();
    return answer;
}

GameServer::Answer GameServer::Wrapped(const Entry& entry, void* response, const Command& command) const
{
    // The cast from void* needs ProtocolCmdResponse to lie at the very start of the response
    // types.
    auto& common = *static_cast<ProtocolCmdResponse*>(response);
    common.ServerTime = Now();
    common.ResCode = command.ResCode;
    common.Message = command.Message;
    common.MasterVersion = std::to_string(_design.Version() + _fault.MasterVersionStep);
    const auto body = ProtocolByteBuffer::Wrap(*entry.Response, response);
    if (!body)
        throw std::runtime_error("the answer could not be enciphered");
    return {.Body = *body};
}

GameServer::Answer GameServer::TakeFault(const std::string& json)
{
    Ref<ServerFault> fault;
    bool isRead = FromJson(json, fault) && fault;
    // JSON that can't be read clears the faults as well, though it is answered with 400.
    const ServerFault before = std::exchange(_fault, isRead ? *fault : ServerFault());
    // Now() already contains the new TimeOffset, so it is taken off again to get the plain clock.
    // If that says the 10th and Today is the 15th at the same hour, the offset becomes five days.
    // Without Today the offset from the JSON stands.
    if (_fault.Today != Time() && _fault.Today == before.Today)
        _fault.TimeOffset = before.TimeOffset; // told twice, the clock goes on: nobody has been in the future
    else if (_fault.Today != Time())
        _fault.TimeOffset = _fault.Today - (Now() - _fault.TimeOffset);
    // Kept outside _fault, so the name outlasts the fault, and a later one without a name leaves
    // it alone.
    if (!_fault.HeroName.IsAbsent())
        _heroName = _fault.HeroName;
    // Comes after the clock is set, because the design is told the time, too.
    if (_fault.ServiceEnd != before.ServiceEnd)
        _design.SetServiceEnd(_fault.ServiceEnd, Now());
    // &= doesn't stop at a failure: the remaining rows are still added, and the answer is 400.
    for (const auto& [record, rows] : _fault.Rows)
        isRead &= _design.AddRows(record, rows);
    if (_fault.Seed)
        _rand = RandUtil(uint64_t(_fault.Seed));
    // Luck is in percent: 25 becomes FixedRand(0.25), which Rand() then returns instead of _rand.
    // 0 means no fixed luck.
    _luck = _fault.Luck ? std::optional(FixedRand(_fault.Luck / 100.0)) : std::nullopt;
    return {.Status = isRead ? 200 : 400, .ContentType = "text/plain"};
}

List<Ref<LoginMessageInfo>> GameServer::LoginMessages(const ServerAccount& account) const
{
    auto messages = List<Ref<LoginMessageInfo>>::Empty();
    for (const auto& message : _fault.Messages)
    {
        // A copy, since IsRead depends on the player and the message in _fault is shared.
        messages.push_back(MakeRef<LoginMessageInfo>(*message));
        messages.back()->IsRead =
            std::ranges::find(account.ReadMessages, message->MessageId) != account.ReadMessages.end();
    }
    return messages;
}

std::optional<GameServer::Answer> GameServer::AnswerFault(std::string_view path, const Entry& entry)
{
    // An empty Path fits any command. A redirection alone answers only the version check. A
    // command that is passed over here doesn't use up one of the Times.
    if ((!_fault.Path.empty() && _fault.Path != path)
        || (!_fault.ResCode && !_fault.Maintenance && (_fault.Redirect.empty() || path != "Account/VersionCheck")))
        return std::nullopt;
    // A copy, because _fault may be reset before its values are used below.
    const ServerFault fault = _fault;
    // With Times at 2 the first answer leaves 1 and the second clears the fault; 0 from the start
    // means that it stays until the next TakeFault.
    if (_fault.Times && !--_fault.Times)
        _fault = ServerFault{.TimeOffset = fault.TimeOffset, .Today = fault.Today}; // the clock goes on
    if (fault.Maintenance)
        return Answer{.Body = MaintenanceNotice(), .ContentType = "application/json"};
    Command command(*this, nullptr);
    command.ResCode = fault.ResCode;
    // A redirection overrides ResCode, and the new address travels as JSON in Message.
    if (!fault.Redirect.empty())
    {
        auto server = MakeRef<EnvServer>();
        server->Game = fault.Redirect;
        command.ResCode = int32_t(SystemResCode::ServerRedirection);
        command.Message = ToJson(server);
    }
    return Wrapped(entry, entry.Response->New().get(), command);
}

} // namespace Server
