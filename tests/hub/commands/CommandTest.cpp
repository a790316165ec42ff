/*
 * Runs the rows of the command tests against a server and puts into words what each command
 * changed. Prepare begins a player, a deep copy of the hub's data is kept, the command is sent,
 * and Comparison walks through both versions by their field tables to write the line that a row
 * expects. Then the data are fetched again, which shows whether hub and server agree. Static
 * CommandCases objects gather the paths when the program starts, and the last test holds them
 * against the commands of WebApi.
 */
#include "tests/hub/commands/CommandTest.hpp"

#include "base/Codec.hpp"
#include "data/user/Clone.hpp"
#include "data/user/CompareRecords.hpp"
#include "net/protocol/ProtocolByteBuffer.hpp"
#include "records/master/escape.hpp"
#include "records/master/mission.hpp"
#include "records/Messages.hpp"
#include "records/user/mission.hpp"
#include "tests/OwnFolder.hpp"

#include <algorithm>

namespace App
{

namespace
{

constexpr int32_t Success = 1;

const MessageInfo* FindByPath(std::string_view path)
{
    const auto found = std::ranges::find(Messages, path, &MessageInfo::Path);
    return found == Messages.end() ? nullptr : &*found;
}

// Collects how two versions of a player's data differ.
class Comparison
{
public:
    explicit Comparison(bool isWithTimes) : _isWithTimes(isWithTimes) {}

    // Moves the collected text out at the end, so an object is good for one run. Lists are matched
    // by record and not by position: first what is there now, as changed or new, then what is
    // gone.
    std::string Run(const UserData& before, const UserData& after)
    {
        for (const FieldInfo& field : RecordOf<UserData>::Info.Fields)
        {
            const std::string name(field.Name);
            if (name == "CommonEventMissions") // the day decides whose they are
                continue;
            const Records held = RecordsIn(field, before), now = RecordsIn(field, after);
            if (field.Type->Kind != TypeKind::List)
            {
                CompareFields(
                    name, *field.Type->Record, held.empty() ? nullptr : held[0], now.empty() ? nullptr : now[0]);
                continue;
            }
            const RecordInfo& info = *field.Type->Element->Record;
            for (const void* record : now)
            {
                const void* before = Find(info, held, record);
                const size_t length = _changes.size();
                CompareFields(name + KeysOf(info, record), info, before, record);
                // A new record shows by the fields that differ from a fresh one. If none do, as
                // with a quest that was just entered, the text hasn't grown, and the word "new"
                // has to tell of it.
                if (!before && _changes.size() == length)
                    Add(name + KeysOf(info, record) + " new");
            }
            for (const void* record : held)
                if (!Find(info, now, record))
                    Add(name + KeysOf(info, record) + " gone");
        }
        return std::move(_changes);
    }

private:
    using Records = std::vector<const void*>;

    static Records RecordsIn(const FieldInfo& field, const UserData& user)
    {
        Records records;
        const auto add = [](void* all, const void*, const void* element)
        { static_cast<Records*>(all)->push_back(element); };
        const void* holder = field.In(static_cast<const void*>(&user));
        if (field.Type->Count(holder) != TypeInfo::Absent)
            field.Type->ForEach(holder, &records, add);
        // The elements of a list are shared pointers to records. The bare addresses that replace
        // them own nothing, so the UserData has to outlive the result.
        if (field.Type->Kind == TypeKind::List)
            for (const void*& record : records)
                record = static_cast<const std::shared_ptr<void>*>(record)->get();
        return records;
    }
    static const void* Find(const RecordInfo& info, const Records& records, const void* wanted)
    {
        const auto same = std::ranges::find_if(
            records, [&](const void* record) { return CompareRecords(info, record, wanted) == 0; });
        return same == records.end() ? nullptr : *same;
    }
    static std::string KeysOf(const RecordInfo& info, const void* record)
    {
        // The address of Info tells the record type. PutChores gives a chore the number of its
        // action as Id, which lets MissionId be turned back into a name, as in "Missions
        // UsePanelPt 1". A mission whose number has no name goes on to its keys.
        if (&info == &RecordOf<MissionData>::Info) // those of PutChores have names
        {
            const auto& mission = *static_cast<const MissionData*>(record);
            if (const auto action = NameOf(MstMissionActionTypeEnum(mission.MissionId)); !action.empty())
                return " " + std::string(action) + " " + std::to_string(mission.NowMissionSubId);
        }
        std::string keys;
        for (const FieldInfo& key : info.Keys)
            keys += " " + ValueToJson(*key.Type, key.In(record));
        return keys;
    }
    void CompareFields(const std::string& name, const RecordInfo& info, const void* held, const void* now)
    {
        // Has to live until the end of the method, since held and now may both point to it.
        const std::shared_ptr<void> none = info.New();
        held = held ? held : none.get();
        now = now ? now : none.get();
        for (const RecordInfo* part = &info; part; part = part->Base)
            for (const FieldInfo& field : part->Fields)
            {
                if (field.Type->Kind == TypeKind::Time && !_isWithTimes)
                    continue;
                if (std::ranges::any_of(info.Keys, [&field](const auto& key) { return key.Name == field.Name; }))
                    continue;
                // The JSON texts are compared, so a list counts as one value and is shown whole:
                // "null > [2,0]".
                const std::string before = ValueToJson(*field.Type, field.In(held));
                const std::string after = ValueToJson(*field.Type, field.In(now));
                if (before != after)
                    Add(name + " " + std::string(field.Name) + " " + before + " > " + after);
            }
    }
    void Add(const std::string& change) { _changes += (_changes.empty() ? "" : ", ") + change; }

    const bool _isWithTimes;
    std::string _changes;
};

} // namespace

std::string ChangesBetween(const UserData& before, const UserData& after, bool isWithTimes)
{
    return Comparison(isWithTimes).Run(before, after);
}

// The text in player goes between the braces of the Player object; "" leaves that empty, and just
// seed and clock are set.
std::string ServerAt(Time time, const std::string& player)
{
    return R"({"Seed": 1, "Today": )" + ToJson(time) + R"(, "Player": {)" + player + "}}";
}

// The list is made at the first call. The CommandCases of different test files are set up in no
// certain order, so a plain static might not be there yet when the first of them adds its paths.
std::vector<std::string_view>& CommandCases::Paths()
{
    static std::vector<std::string_view> paths;
    return paths;
}

// Keeps views and no copies, so the paths must be literals or live as long.
CommandCases::CommandCases(const std::vector<CommandCase>& lines)
{
    for (const CommandCase& line : lines)
        Paths().push_back(line.Path);
}

void CommandTest::SetUp()
{
    HubTest::SetUp();
    PutChores();
    _errors.IsRetry = true;
    _errors.Mend = [this] { RestartServer(); };
}

void CommandTest::PutChores()
{
    constexpr int64_t Twice = 2, FourTimes = 4, Coppers = 92000101, FirstStory = 1000011, Siphon = 301;
    std::vector<MstMissionRecord> chores;
    for (const EnumMember& action : ValuesOf<MstMissionActionTypeEnum>())
        if (action.Value)
            chores.push_back({.Id = action.Value, .ActionType = MstMissionActionTypeEnum(action.Value)});
    chores.push_back(
        {.Id = FirstStory, .ActionType = MstMissionActionTypeEnum::ClearQuest, .ActionTarget = FirstStory});
    std::vector<MstMissionSetRecord> steps;
    for (const auto& chore : chores)
        for (const int64_t count : {Twice, FourTimes})
            steps.push_back({.Id = chore.Id, .SubId = count / Twice, .ClearCount = count, .RewardSet = Coppers});
    constexpr auto crystals = MstMissionActionTypeEnum::EscapeGetCrystal;
    PutTables(std::move(chores), std::move(steps),
        std::vector<MstEscapeMissionRecord>{{.Id = int64_t(crystals), .ActionType = crystals}},
        std::vector<MstEscapeMissionSetRecord>{
            {.Id = Siphon, .MissionId = int64_t(crystals), .SubId = 1, .ClearCount = Twice, .RewardSet = Coppers}});
}

void CommandTest::RestartServer()
{
    const std::lock_guard guard(_lock);
    const Time before = _game->Now();
    // The old game has to be gone before the next one starts, which is why its time is read first.
    _game = nullptr;
    _game = StartGame();
    // The new game has to be told again what the old one heard; Prepare keeps it in _fault for
    // this.
    EXPECT_EQ(_game->Run("Test/Fault", _fault).Status, 200);
    // If the old clock was an hour ahead of the new one, the new one is moved on by that hour. One
    // that is already later stays as it is.
    if (const Span back = before - _game->Now(); back.Ticks > 0)
        _game->PassTime(back); // what it has stored isn't in the future
}

int32_t CommandTest::LastResCode()
{
    const std::lock_guard guard(_lock);
    // The text is like "api/a api/b ", with a space behind each path. Without the last space, what
    // follows the remaining one is the newest path, api/b. With a single path rfind finds nothing,
    // and npos + 1 is 0, the start.
    std::string_view path = _requests;
    path.remove_suffix(path.empty() ? 0 : 1);
    const MessageInfo* request = FindByPath(path.substr(path.rfind(' ') + 1));
    // An answer has the key of its request plus one. If either is unknown, or the body gives no
    // record, the result is 0 and so not Success.
    const MessageInfo* response = request ? FindMessage(request->Key + 1) : nullptr;
    const auto answer = response ? ProtocolByteBuffer::Unwrap(*response->Record, _lastAnswer.Body) : ProtocolCmd();
    return answer.Record ? static_cast<const ProtocolCmdResponse*>(answer.Record.get())->ResCode : 0;
}

void CommandTest::Play(const std::vector<CommandCase>& lines)
{
    for (const CommandCase& line : lines)
    {
        const std::string name = std::string(line.Path) + ": " + line.Name;
        for (const bool isKilled : {false, true})
        {
            SCOPED_TRACE(name + (isKilled ? ", the answer got lost" : ""));
            Play(line, isKilled);
        }
        SCOPED_TRACE(name + ", refused for no reason that the client could know");
        PlayRefused(line);
    }
}

void CommandTest::Prepare(const CommandCase& line)
{
    Begin(_fault = line.Server);
    if (line.Before)
        Finish(line.Before(*_hub));
    // Forgets the requests of Begin and Before, so that Play counts those of the command alone.
    TakeRequests();
}

void CommandTest::PlayRefused(const CommandCase& line)
{
    Prepare(line);
    // The lists in UserData hold shared pointers, so a plain copy would share its records with the
    // hub. Clone gives the copy its own, and later changes don't reach it.
    const Ref<UserData> before = Clone(MakeRef<UserData>(_hub->User()));
    const std::string others = _fault.substr(1); // whatever else the server was told stays
    // "{}" leaves "}" and becomes {"ResCode": -10, "Times": 1}. {"Seed": 1} becomes {"ResCode":
    // -10, "Times": 1, "Seed": 1}.
    PutServer(R"({"ResCode": -10, "Times": 1)" + (others == "}" ? others : ", " + others));
    Finish(line.Send(*_hub));
    EXPECT_EQ(LastResCode(), -10);
    EXPECT_EQ(ChangesBetween(*before, _hub->User(), false), "");
    _told.clear();
}

void CommandTest::Play(const CommandCase& line, bool isKilled)
{
    Prepare(line);
    const Ref<UserData> before = Clone(MakeRef<UserData>(_hub->User()));
    if (isKilled)
        _server->SetFault({.What = Server::HttpServer::Fault::Kind::DroppedConnection,
            .Times = 1,
            .Path = "/" + std::string(line.Path)});
    Finish(line.Send(*_hub));
    EXPECT_EQ(LastResCode(), Success);
    const std::string requests = TakeRequests();
    // A lost answer makes the same command go out twice, while the changes below have to stay
    // those of one.
    EXPECT_EQ(requests, isKilled ? std::string(line.Path) + " " + line.Path + " " : std::string(line.Path) + " ");
    EXPECT_EQ(ChangesBetween(*before, _hub->User(), false), line.Changes);

    // Loads the player's data again and tells how they differ from what the hub held until then,
    // this time with the times.
    const auto isAsOnTheServer = [this]
    {
        const Ref<UserData> told = Clone(MakeRef<UserData>(_hub->User()));
        EXPECT_TRUE(Fetch());
        return ChangesBetween(*told, _hub->User(), true);
    };
    EXPECT_EQ(isAsOnTheServer(), "") << "the server holds something else";
    if (!line.Refused || isKilled)
        return;
    const Ref<UserData> held = Clone(MakeRef<UserData>(_hub->User()));
    Finish(line.Refused(*_hub));
    EXPECT_NE(LastResCode(), Success) << "it should be refused";
    EXPECT_EQ(ChangesBetween(*held, _hub->User(), true), "") << "though it was refused";
    _told.clear(); // some refusals lead to the title
    EXPECT_EQ(isAsOnTheServer(), "") << "though it was refused";
}

} // namespace App

using namespace App;

// Coming in and the account have tests of their own.
TEST(Commands, HaveALineAndAServerThatKnowsThem)
{
    constexpr std::string_view own[] = {"Account/", "MasterData/", "api/user/"};
    // Declared before the game, so that it goes away after it.
    const OwnFolder folder;
    const Server::GameServer game(
        {.StateFolder = folder, .TablesFolder = Folders::BuiltIn() + "/tables", .ContentFolder = "content/server"});
    const auto& paths = CommandCases::Paths();
    for (const RecordInfo* command : WebApi::Commands())
    {
        const std::string_view path = FindMessage(*command)->Path;
        EXPECT_TRUE(game.Knows(path)) << "the server doesn't know " << path;
        if (std::ranges::none_of(own, [path](std::string_view start) { return path.starts_with(start); }))
            EXPECT_TRUE(std::ranges::find(paths, path) != paths.end()) << "no line for " << path;
    }
}
