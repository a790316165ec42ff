#pragma once
#include "data/rules/common/FixedRand.hpp"
#include "data/rules/common/RandUtil.hpp"
#include "data/rules/QueryContext.hpp"
#include "data/user/CompareRecords.hpp"
#include "records/master/dungeon_names.hpp"
#include "records/master/item_names.hpp"
#include "records/Messages.hpp"
#include "records/user/profile_names.hpp"
#include "server/blog/Microblog.hpp"
#include "server/game/AccountStore.hpp"
#include "server/game/MasterStore.hpp"
#include "server/game/StoryReports.hpp"
#include "server/http/HttpServer.hpp"
#include "server/store/Store.hpp"

#include <functional>
#include <optional>
#include <random>
#include <string>

namespace Server
{

class GameServer;

// The result codes that this server gives, besides others that the client knows itself (SystemResCode).
constexpr int32_t ResCodeSuccess = 1, ResCodeFailed = -1, ResCodeSession = -3, ResCodeRefused = -10,
                  ResCodeBadWord = 1000;

// One command at work. It changes a copy of the player, which counts only when the answer is a success.
class Command
{
public:
    Command(GameServer& server, Ref<ServerAccount> account) : Game(server), Account(std::move(account)) {}
    Command(const Command&) = delete;

    GameServer& Game;
    Ref<ServerAccount> Account; // none for commands before the login
    int32_t ResCode = ResCodeSuccess;
    std::string Refusal; // why; for the log
    Text Message;

    const MasterdataAccessor& Master() const;
    Time Now() const;
    const UserData& User() const { return *Account->UserData; }
    QueryContext Context() const; // this player at this moment, for the rules: IsEvolvable(spirit, command.Context())
    void Refuse(std::string why, int32_t resCode = ResCodeRefused)
    {
        Refusal = std::move(why);
        ResCode = resCode;
    }
    std::map<int64_t, Ref<ServerAccount>> Others; // players whom a success changes, too; see ChangeOther
    std::map<MstBasicItemIdEnum, int64_t> TakenItems; // how many of the basic ones went, whatever came besides

    // Gives the player a record, or another version of it. The answer tells of everything that was changed so.
    //   command.Change(&UserData::Weapons, weapon)
    template <class T>
    void Change(List<Ref<T>> UserData::* list, const Ref<T>& record)
    {
        PutRecord(Account->UserData.get()->*list, record);
        PutRecord(Told().*list, record);
    }
    template <class T>
    void Change(Ref<T> UserData::* field, const Ref<T>& record)
    {
        Account->UserData.get()->*field = Told().*field = record;
    }
    ProfileData& ChangeProfile(); // to be edited
    const Ref<UserData>& Update() const { return _update; } // what has changed until now; none when nothing has

private:
    UserData& Told();

    struct View : PlayerView
    {
        explicit View(const Command& command) : Of(command) {}
        const UserData* User() const override { return Of.Account ? &Of.User() : nullptr; }
        Time Now() const override { return Of.Now(); }
        const Command& Of;
    };
    const View _view{*this};
    Ref<UserData> _update;
};

void CountReached(Command& command); // chores that ask for what the player has, after whatever has changed that

// The game behind the local server: a path and a body in, a body out. One thread at a time.
class GameServer
{
public:
    struct Setting
    {
        std::string StateFolder; // players and the version of the design data
        std::string TablesFolder; // packed design tables
        std::string ContentFolder; // content/server
        bool AllowsFaults = false; // answers "Test/Fault", and opens stories before their time
        Span ClockOffset = {}; // from the machine's clock to its own
    };
    using Answer = HttpServer::Answer;

    explicit GameServer(const Setting& setting);

    static bool IsForGame(const HttpServer::Request& request) // else it is for a file
    {
        return request.Method == "POST" || request.Path.starts_with("/Blog/");
    }
    Answer Run(std::string_view path, const std::string& body, std::string_view headers = {});
    bool Knows(std::string_view path) const { return _commands.contains(path); }
    bool AllowsFaults() const { return _allowsFaults; }

    const MasterStore& Design() const { return _design; }
    const StoryReports& Stories() const { return _stories; }
    // What lies about on a dungeon's map, once a spot.
    List<MstDungeonItemKindEnum> GetFinds(const Text& scenePath) const;
    List<int64_t> GetStoriesOn(const Text& scenePath) const; // that map; the drawn one isn't among them
    AccountStore& Accounts() { return _accounts; }
    const AccountStore& Accounts() const { return _accounts; }
    std::string_view Language() const { return _language; } // that the request at hand asks for: "en" or "ja"
    const ServerNewPlayer& NewPlayer() const { return *_newPlayer; }
    const List<Ref<ServerNeighbour>>& Neighbours() const { return _neighbours; }
    const List<Ref<ServerNeighbour>>& Families() const { return _families; } // whom they bring along to events
    const ServerFault& Fault() const { return _fault; }
    Ref<UserData> TakePlayer() { return std::exchange(_fault.Player, nullptr); } // whom a test makes of the next login
    void PassTime(Span time) { _fault.TimeOffset.Ticks += time.Ticks; } // for tests
    const Text& HeroName() const { return _heroName; } // of whoever begins behind the prologue; empty: nobody does
    List<Ref<LoginMessageInfo>> LoginMessages(const ServerAccount& account) const; // with what the player has read
    Time Now() const; // of the server's clock, at +09:00
    std::string RandomText(size_t length);
    IRand& Rand() // for lotteries
    {
        return _luck ? static_cast<IRand&>(*_luck) : _rand;
    }

    // Functions that answer a command each: void SetParty(Command&, const SomeRequest&, SomeResponse&)
    template <class... Answers>
    void ForAnybody(Answers... answers) // no session yet
    {
        (On(Access::Anybody, answers), ...);
    }
    template <class... Answers>
    void ForPlayers(Answers... answers) // logged in, and on the player's own data
    {
        (On(Access::Player, answers), ...);
    }

private:
    enum class Access
    {
        Anybody,
        Player
    };
    using Handler = std::function<void(Command&, const void* request, void* response)>;
    struct Entry
    {
        const RecordInfo* Request;
        const RecordInfo* Response;
        Access Who;
        Handler Answer;
    };

    template <class Request>
    void On(Access access, void (*answer)(Command&, const Request&, ResponseOf<Request>&))
    {
        Add(RecordOf<Request>::Info, RecordOf<ResponseOf<Request>>::Info, access,
            [answer](Command& command, const void* request, void* response)
            {
                auto& told = *static_cast<ResponseOf<Request>*>(response);
                answer(command, *static_cast<const Request*>(request), told);
                if constexpr (requires { told.UpdateUserData; })
                {
                    if (command.Account && command.ResCode == ResCodeSuccess)
                        CountReached(command);
                    told.UpdateUserData = command.Update();
                }
            });
    }
    void Add(const RecordInfo& request, const RecordInfo& response, Access access, Handler answer);
    Answer AnswerTo(const Entry& entry, const ProtocolCmdRequest& request, const void* record, const std::string& body);
    Answer TakeFault(const std::string& json);
    std::optional<Answer> AnswerFault(std::string_view path, const Entry& entry);
    Answer Wrapped(const Entry& entry, void* response, const Command& command) const;

    MasterStore _design;
    const StoryReports _stories;
    Map<Text, List<MstDungeonItemKindEnum>> _finds;
    Map<Text, List<int64_t>> _told;
    AccountStore _accounts;
    Store _store;
    Microblog _blog;
    Ref<ServerNewPlayer> _newPlayer;
    List<Ref<ServerNeighbour>> _neighbours, _families;
    ServerFault _fault;
    Text _heroName;
    bool _allowsFaults;
    Span _clockOffset;
    std::string_view _language = "en";
    std::map<std::string, Entry, std::less<>> _commands;
    std::random_device _random;
    RandUtil _rand{_random()};
    std::optional<FixedRand> _luck; // in place of that
};

// The commands, by subject; each piece of the game adds its own.
void AddAccountCommands(GameServer& game);
void AddMasterDataCommands(GameServer& game);
void AddPlayerCommands(GameServer& game);
void AddQuestCommands(GameServer& game);
void AddGearCommands(GameServer& game);
void AddPartyCommands(GameServer& game);
void AddStyleCommands(GameServer& game);
void AddStaminaCommands(GameServer& game);
void AddStoryCommands(GameServer& game);
void AddEntryCommands(GameServer& game);
void AddCampCommands(GameServer& game);
void AddGachaCommands(GameServer& game);
void AddHomeCommands(GameServer& game);
void AddRankingCommands(GameServer& game);
void AddShopCommands(GameServer& game);
void AddFriendCommands(GameServer& game);
void AddContributionCommands(GameServer& game);
void AddStoryTourCommands(GameServer& game);
void AddMissionCommands(GameServer& game);
void AddEscapeCommands(GameServer& game);
void AddRescueCommands(GameServer& game);
void AddWallDefenseCommands(GameServer& game);
void AddSeasonChallengeCommands(GameServer& game);

} // namespace Server
