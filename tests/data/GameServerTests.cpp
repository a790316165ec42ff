/*
 * A whole server runs inside the test and is spoken to as a client would do it: a request is
 * packed into bytes, handed to Run with its path, and the answer unpacked. Ask does this and
 * carries user, session and token from one request to the next; EnterAsNewPlayer has to come
 * before anything that needs a player. Other tests go below the protocol: they build a Command on
 * a clone of the stored account and call the game's rules on it, which leaves the stored account
 * as it was. What is stored lies in a folder of the test's own and outlasts Restart.
 */
#include "data/rules/common/MstRewardRecordExtensions.hpp"
#include "data/rules/common/ParamRecords.hpp"
#include "data/rules/item/Possession.hpp"
#include "data/rules/player/MstStaminaRecordExtensions.hpp"
#include "data/rules/player/MstUserLevelSettingRecordExtensions.hpp"
#include "data/rules/player/StaminaOfPlayer.hpp"
#include "data/rules/player/StockDef.hpp"
#include "data/user/Clone.hpp"
#include "data/user/ItemSubParams.hpp"
#include "data/user/UserDataExtensions.hpp"
#include "net/protocol/ProtocolByteBuffer.hpp"
#include "net/protocol/SecureId.hpp"
#include "records/master/common.hpp"
#include "records/master/dungeon.hpp"
#include "records/master/item.hpp"
#include "records/master/player.hpp"
#include "records/master/wall_defense.hpp"
#include "records/protocol/account.hpp"
#include "records/protocol/gear.hpp"
#include "records/protocol/growth.hpp"
#include "records/protocol/home.hpp"
#include "records/protocol/player.hpp"
#include "records/protocol/quest.hpp"
#include "records/protocol/rescue.hpp"
#include "records/protocol/story.hpp"
#include "records/user/chara.hpp"
#include "records/user/dungeon_run.hpp"
#include "records/user/gear.hpp"
#include "records/user/item.hpp"
#include "records/user/item_model.hpp"
#include "records/user/party.hpp"
#include "records/user/progress.hpp"
#include "records/user/ranking.hpp"
#include "records/user/user_data.hpp"
#include "server/game/GameServer.hpp"
#include "server/game/Items.hpp"
#include "server/game/Runs.hpp"
#include "server/game/Stamina.hpp"
#include "server/game/WallNews.hpp"
#include "tests/Main.hpp"
#include "tests/OwnFolder.hpp"

#include <filesystem>

using namespace Server;

namespace
{

class GameServerTest : public testing::Test
{
protected:
    void SetUp() override { Restart(); }

    void Restart()
    {
        // The old server has to be gone before the new one opens the same folder; a bare
        // assignment would build the new one first.
        _game.reset();
        // ContentFolder is relative, so the tests have to run from the directory that holds
        // content, whereas the tables are found from the program itself.
        _game = std::make_unique<GameServer>(GameServer::Setting{
            .StateFolder = _folder, .TablesFolder = _tables, .ContentFolder = "content/server", .AllowsFaults = true});
    }

    // The request is taken by value, so the caller's own stays unstamped and can be sent again. As
    // the token may have changed since, the same request can give other bytes the next time;
    // whoever wants a true repeat has to keep the packed text.
    template <class Request>
    std::string BodyOf(Request request)
    {
        request.UserId = _userId;
        request.SessionId = _session;
        request.Token = _token;
        return *ProtocolByteBuffer::Wrap(RecordOf<Request>::Info, &request);
    }
    template <class Request>
    Ref<ResponseOf<Request>> Ask(const Request& request)
    {
        return Read<Request>(_game->Run(FindMessage(RecordOf<Request>::Info)->Path, BodyOf(request)).Body);
    }
    template <class Request>
    Ref<ResponseOf<Request>> Read(const std::string& body)
    {
        const auto answer =
            ProtocolByteBuffer::Unwrap(RecordOf<ResponseOf<Request>>::Info, body).template As<ResponseOf<Request>>();
        // An answer without a token leaves the last one in force. Bodies that went through Run
        // directly must be given to Read as well, or the next request carries an old token.
        if (answer && !answer->Token.empty())
            _token = answer->Token;
        return answer;
    }

    void EnterAsNewPlayer()
    {
        ProtocolRegisterUserV2Request request;
        // The first answer only serves to give the Confirm value; the same request with that value
        // in it makes the account.
        request.Confirm = Ask(request)->Confirm;
        _account = Ask(request);
        EXPECT_EQ(Ask(request)->AccountId, _account->AccountId) << "a lost answer makes no second account";
        Login();
    }
    int32_t Login()
    {
        ProtocolCmdLoginRequest login;
        login.AccountId = _account->AccountId;
        login.Uuid = _account->Uuid;
        login.SecureId = ComputeSecureId(_account->AccountId);
        const auto answer = Ask(login);
        // Session and user are taken over even from a refusal, so a failed login leaves the
        // fixture with whatever that answer held.
        _session = answer->SessionId;
        _userId = answer->UserId;
        return answer->ResCode;
    }

    // Declared before the server, so it is destroyed after it.
    const OwnFolder _folder;
    // Found from the running program and not from the working directory: for build/bin/tests this
    // is build/data/tables. The link in /proc exists on Linux.
    const std::string _tables =
        std::filesystem::read_symlink("/proc/self/exe").parent_path().parent_path() / "data/tables";
    std::unique_ptr<GameServer> _game;
    Ref<ProtocolRegisterUserV2Response> _account;
    int64_t _userId = 0;
    Text _session, _token;
};

ProtocolLockRequest LockOf(int64_t weaponIdx, bool isLocked)
{
    ProtocolLockRequest request;
    request.Lock = isLocked;
    request.LockItems = {MakeRef<ItemModel>()};
    request.LockItems[0]->ItemType = MstItemTypeEnum::Weapon;
    // The weapon goes by its unique index, sent as text among the sub-parameters; ItemId stays
    // unset.
    request.LockItems[0]->SubParamDic[EnumSubParamType::WeaponIdx] = std::to_string(weaponIdx);
    return request;
}

} // namespace

TEST_F(GameServerTest, KeepsAPlayerOverARestart)
{
    EnterAsNewPlayer();
    const auto data = Ask(ProtocolUserPlayerDataRequest())->UserData;
    // Goes by the record's own field table, so a field added to UserData is checked without a
    // change here.
    for (const FieldInfo& field : RecordOf<UserData>::Info.Fields)
        EXPECT_NE(field.Type->Count(field.In(static_cast<const void*>(data.get()))), TypeInfo::Absent) << field.Name;

    const auto answer = Ask(LockOf(1, true));
    EXPECT_EQ(answer->ResCode, 1);
    ASSERT_EQ(answer->UpdateUserData->Weapons.size(), 1u) << "an answer carries what has changed";
    EXPECT_TRUE(answer->UpdateUserData->Charas.IsAbsent());

    Restart();
    // Asked before the new login: session and token from before the restart still have to hold.
    EXPECT_TRUE(Ask(ProtocolUserPlayerDataRequest())->UserData->Weapons[0]->IsLock);
    EXPECT_EQ(Login(), 1);
}

TEST_F(GameServerTest, AnswersARepeatWithTheStoredAnswer)
{
    EnterAsNewPlayer();
    // Packed once and kept, so that the repeat carries the very same token.
    const std::string body = BodyOf(LockOf(1, true));
    const std::string first = _game->Run("api/item/lock", body).Body;
    Restart();
    EXPECT_EQ(_game->Run("api/item/lock", body).Body, first);
    // Run was called directly, so the token is picked up here; the next two requests then make the
    // kept body an outdated one.
    Read<ProtocolLockRequest>(first);
    EXPECT_EQ(Ask(LockOf(99, true))->ResCode, ResCodeRefused) << "no such weapon";
    EXPECT_EQ(Ask(LockOf(1, false))->ResCode, 1);
    EXPECT_EQ(Read<ProtocolLockRequest>(_game->Run("api/item/lock", body).Body)->ResCode, ResCodeSession)
        << "an older request is no repeat";
}

TEST_F(GameServerTest, DismantlesWhatIsNotLocked)
{
    EnterAsNewPlayer();
    Ask(LockOf(1, true));
    ProtocolItemDismantleRequest request;
    // Only the list that names weapon 1 is borrowed from LockOf; its lock flag plays no part.
    request.DismantleItems = LockOf(1, false).LockItems;
    EXPECT_EQ(Ask(request)->ResCode, ResCodeRefused);
    Ask(LockOf(1, false));
    const auto answer = Ask(request);
    EXPECT_EQ(answer->ResCode, 1);
    ASSERT_EQ(answer->UpdateUserData->Weapons.size(), 1u);
    EXPECT_EQ(answer->UpdateUserData->Weapons[0]->Delete, 1) << "so that the client drops it, too";
    ASSERT_EQ(answer->UpdateUserData->PartyCharas.size(), 1u) << "whose weapon it was";
    EXPECT_EQ(answer->UpdateUserData->PartyCharas[0]->WeaponUniqueIdx, 0);
    // The full data leaves the weapon out, whereas the answer above still listed it with its
    // Delete mark.
    const auto data = Ask(ProtocolUserPlayerDataRequest())->UserData;
    for (const auto& weapon : data->Weapons)
        EXPECT_NE(weapon->UniqueIdx, 1);
    EXPECT_EQ(Ask(request)->ResCode, ResCodeRefused);
}

// The numbers are right in each case: what the items are decides.
TEST_F(GameServerTest, OnlyTheTwinsThemselvesBreakALimit)
{
    // Sent before the player is made, whose first belongings it lays down: two weapons of one kind
    // and two spirits of one kind.
    _game->Run("Test/Fault", R"({"Player": {
        "Weapons": [{"StockIdx": 101, "UniqueIdx": 101, "WeaponId": 6001, "Grade": 1}, {"StockIdx": 102, "UniqueIdx": 102, "WeaponId": 6001, "Grade": 1}],
        "Spirits": [{"StockIdx": 201, "UniqueIdx": 201, "SpiritId": 40003, "Lv": 1}, {"StockIdx": 202, "UniqueIdx": 202, "SpiritId": 40003, "Lv": 1}]}})");
    EnterAsNewPlayer();
    // The index is written under all three keys, so it is found whichever one is read and only the
    // item's type can be wrong.
    const auto call = [](MstItemTypeEnum type, int64_t idx)
    {
        const auto item = MakeRef<ItemModel>(ItemModel{.ItemType = type});
        for (const auto key :
            {EnumSubParamType::WeaponIdx, EnumSubParamType::SpiritIdx, EnumSubParamType::AccessoryIdx})
            item->SubParamDic[key] = std::to_string(idx);
        return List<Ref<ItemModel>>{item};
    };
    using enum MstItemTypeEnum;
    // The refused try comes first and must leave the twin unspent, since the second try uses the
    // same one.
    for (const auto& [type, resCode] : {std::pair(BasicItem, ResCodeRefused), {Weapon, ResCodeSuccess}})
    {
        ProtocolWeaponLimitBreakRequest request{.LimitBreakWeaponIdx = 101};
        request.UseItemModels = call(type, 102);
        EXPECT_EQ(Ask(request)->ResCode, resCode) << int(type);
    }
    for (const auto& [type, resCode] : {std::pair(BasicItem, ResCodeRefused), {Spirit, ResCodeSuccess}})
    {
        ProtocolSpiritLimitBreakRequest request{.BaseSpiritIdx = 201};
        request.MaterialSpiritIdxList = call(type, 202);
        EXPECT_EQ(Ask(request)->ResCode, resCode) << int(type);
    }
}

TEST_F(GameServerTest, WhoeverHasNotJoinedStandsInNoParty)
{
    // Each round makes a player of its own, so the two differ in nothing but CurJoinStatus.
    for (const auto& [joinStatus, resCode] : {std::pair("1", ResCodeRefused), {"2", ResCodeSuccess}})
    {
        _game->Run("Test/Fault",
            R"({"Player": {"Charas": [{"CharaId": 11017, "Lv": 3}], "PlayerStyles": [
            {"StyleId": 1101700, "InitRarityWhenAcquisition": 3, "CurJoinStatus": )"
                + std::string(joinStatus) + "}]}}");
        EnterAsNewPlayer();
        ProtocolSetPartyCharaRequest request;
        request.PartyCharaDataList = {MakeRef<PartyCharaData>(PartyCharaData{.PartyNo = 1, .StyleId = 1101700})};
        request.PartyExtraDataList = {MakeRef<PartyExtraData>(PartyExtraData{.PartyNo = 1, .PartyName = "Crew"})};
        EXPECT_EQ(Ask(request)->ResCode, resCode) << joinStatus;
    }
}

TEST_F(GameServerTest, GivesAndTakesItemsOfEveryKind)
{
    using enum MstItemTypeEnum;
    // Given is added first and Held is the total after it; then Taken is tried. A new player's 500
    // Coppers become 600 and, less 250, 350. A refused Take has to change nothing, so Left equals
    // Held there. Breath is not counted as a possession and shows 0, though 60 of it can be taken
    // and 61 can't.
    const struct
    {
        const char* Name;
        MstItemTypeEnum Type;
        int64_t Id, Given, Held, Taken;
        bool IsTaken = true;
        int64_t Left = 0;
    } cases[] = {
        {"Coppers", BasicItem, 40, 100, 600, 250, true, 350},
        {"more than there is", BasicItem, 40, 100, 600, 601, false, 600},
        {"trinkets", Accessory, 70001, 2, 2, 1, false, 2}, // which one?
        {"Glims", Spirit, 40001, 1, 1, 1, false, 1},
        {"a coat", Style, 1101300, 1, 1, 1, false, 1},
        {"a coat already worn", Style, 1101000, 1, 1, 0, true, 1},
        {"stars of a coat", StarOfFate, 1101000, 3, 3, 3, true, 0},
        {"broth", Food, 190001, 2, 2, 1, true, 1},
        {"Breath", Ap, 1, 10, 0, 60, true, 0},
        {"too little Breath", Ap, 1, 10, 0, 61, false, 0},
    };
    EnterAsNewPlayer();
    for (const auto& [name, type, id, given, held, taken, isTaken, left] : cases)
    {
        // Every row gets a fresh clone, so both Coppers rows start from the same 500.
        Command command(*_game, Clone(_game->Accounts().FindByUserId(_userId)));
        ItemModel item{.ItemType = type, .ItemId = id, .ItemCount = given};
        EXPECT_TRUE(Give(command, item)) << name;
        EXPECT_EQ(GetPossession(&command.User(), &item), held) << name;
        item.ItemCount = taken;
        EXPECT_EQ(Take(command, item), isTaken) << name;
        EXPECT_EQ(GetPossession(&command.User(), &item), left) << name;
    }

    Command command(*_game, Clone(_game->Accounts().FindByUserId(_userId)));
    Gifts gifts;
    const ItemModel weapons{.ItemType = Weapon, .ItemId = 3001, .ItemCount = 199};
    EXPECT_TRUE(Give(command, weapons, &gifts));
    EXPECT_EQ(gifts.size(), 199u);
    EXPECT_EQ(command.User().Weapons.size(), 200u) << "a new player has room for as many, and three of them";
    // 3 + 199 are 202 weapons: 200 fit and the other 2 go to the presents, while Gifts lists all
    // 199.
    EXPECT_EQ(command.Account->Presents.size(), 2u);
    Gifts trinkets;
    EXPECT_TRUE(Give(command, ItemModel{.ItemType = Accessory, .ItemId = 70001, .ItemCount = 999}, &trinkets));
    EXPECT_TRUE(IsNew(trinkets[0]));
    EXPECT_FALSE(IsNew(trinkets[1]));
    EXPECT_EQ(int(command.User().Accessorys.size()), StockDef::GetAccessoryMaxNum(command.Master(), 1));
    // Not for lack of room, for a full stock has just sent weapons to the presents and still
    // counted as success.
    EXPECT_FALSE(Give(command, ItemModel{.ItemType = Weapon, .ItemId = 1, .ItemCount = 1}));
    EXPECT_FALSE(TakeGems(command, 1)) << "a new player has none";
    EXPECT_TRUE(Give(command, ItemModel{.ItemType = BasicItem, .ItemId = 20, .ItemCount = 300}));
    EXPECT_TRUE(TakeGems(command, 300));
    EXPECT_FALSE(TakeGems(command, 1));
}

TEST_F(GameServerTest, ARankRisesWithWhatIsPlayedUpToTheLastOne)
{
    EnterAsNewPlayer();
    Command command(*_game, Clone(_game->Accounts().FindByUserId(_userId)));
    const ProfileData& profile = *command.User().Profile;
    // NextUserExp is read before the call changes it: that much lifts the player to level 2, and
    // the 3 beyond it are left over.
    AddPlayerExp(command, profile.NextUserExp + 3);
    EXPECT_EQ(profile.UserLv, 2);
    EXPECT_EQ(profile.DispUserExp, 3);
    // Far more than all levels need; at the last one the rest is dropped, not kept.
    AddPlayerExp(command, 1'000'000'000);
    EXPECT_EQ(profile.UserLv, GetLevelMax(command.Master().Get<MstUserLevelSettingRecord>()));
    EXPECT_EQ(profile.DispUserExp, 0);
}

TEST_F(GameServerTest, BreathGoesOnWhereItWasWhenMoreIsSpent)
{
    EnterAsNewPlayer();
    Command command(*_game, Clone(_game->Accounts().FindByUserId(_userId)));
    const auto full = [&command] { return GetStaminaData(&command.User(), 1)->StaminaRefillTime; };
    EXPECT_TRUE(ChangeStamina(command, MstStaminaTypeEnum::Main, -10));
    const Time before = full();
    _game->PassTime({TicksPerMinute});
    EXPECT_TRUE(ChangeStamina(command, MstStaminaTypeEnum::Main, -1));
    // One point more costs exactly one RecoverTime. If spending started the wait anew, the minute
    // already waited would be lost and the difference larger.
    EXPECT_EQ(full() - before,
        Span{GetRecord(command.Master().Get<MstStaminaRecord>(), MstStaminaTypeEnum::Main)->RecoverTime
            * TicksPerSecond});
}

TEST_F(GameServerTest, KeepsTheLastHundredFightsOnTheWallAndEveryWave)
{
    EnterAsNewPlayer();
    Command command(*_game, Clone(_game->Accounts().FindByUserId(_userId)));
    auto& log = command.Account->WallRewards;
    log.push_back(MakeRef<WalldefenseRewardLog>()); // of a wave, which nobody has found
    WalldefenseHelpDisplayData foe;
    foe.SearcherUserId = _userId;
    Gifts gifts;
    const int64_t storm = command.Master().Get<MstWdRecord>().begin()->Id;
    // 101 fights and the wave make 102 entries, of which 101 stay: the oldest fight goes, although
    // the wave is older and stands in front.
    for (int fight = 0; fight < 101; ++fight)
        PayVictory(command, foe, {}, storm, gifts);
    ASSERT_EQ(log.size(), 101u);
    EXPECT_EQ(log.front()->SearcherUserId, 0);
}

TEST_F(GameServerTest, PaysNoRunThatNobodyCanHavePlayed)
{
    // Each refused row changes one number of the honest one, so that number alone decides. Of
    // spots and members 65 is too many; of map words, 5.
    const struct
    {
        const char* Name;
        size_t Spots, MapWords, Members;
        bool IsPaid;
    } cases[] = {{"an honest one", 9, 4, 6, true}, {"more spots than a dungeon has", 65, 4, 6, false},
        {"a map that never ends", 9, 5, 6, false}, {"a crew that never ends", 9, 4, 65, false}};
    EnterAsNewPlayer();
    for (const auto& [name, spots, mapWords, members, isPaid] : cases)
    {
        Command command(*_game, Clone(_game->Accounts().FindByUserId(_userId)));
        const Battleground where{.PartyNo = 1, .DungeonId = 1000021};
        Gifts gifts;
        command.Account->Run = MakeRef<ServerRun>();
        ElementDungeonResult result;
        result.ExploringData = BeginRun(command, *command.Master().Get<MstDungeonRecord>().Get(where.DungeonId), where);
        // The empty references here, among the finds and in the crew must not keep the honest run
        // from being paid.
        result.ExploringData->BattleInfo->Battles = {nullptr};
        for (size_t spot = 1; spot <= spots; ++spot)
            result.ExploringData->PickedItemModels[int32_t(spot)] = nullptr;
        result.ExploringData->CharaStatusDatas = List<Ref<CharaStatusData>>(members);
        result.DungeonData = MakeRef<DungeonData>(DungeonData{.WalkedAreaBits = List<int64_t>(mapWords)});
        EXPECT_EQ(PayRun(command, result, where, gifts), isPaid) << name;
    }
}

TEST_F(GameServerTest, KeepsWhatARunHasChangedAndPaysItOnce)
{
    constexpr int64_t stair = 1000021;
    EnterAsNewPlayer();
    Command command(*_game, Clone(_game->Accounts().FindByUserId(_userId)));
    const Battleground where{.PartyNo = 1, .DungeonId = stair};
    const int64_t flag = command.Master().Get<MstDungeonEventFlagRecord>().begin()->Id;
    command.Account->Run = MakeRef<ServerRun>();
    ElementDungeonResult result;
    result.ExploringData = BeginRun(command, *command.Master().Get<MstDungeonRecord>().Get(stair), where);
    // Takes a SymbolNo that the run itself has drawn, so the fight is one that can have happened.
    const auto fight = MakeRef<DungeonExploringBattleData>(
        DungeonExploringBattleData{.CurrentType = DungeonExploringBattleData::BattleType::Symbol,
            .SymbolNo = command.Account->Run->Lottery->EnemyDataList.at(0)->SymbolNo});
    result.ExploringData->BattleInfo->Battles = {fight, fight};
    result.DungeonData = MakeRef<DungeonData>(DungeonData{.WalkedAreaBits = {7, 0, 0, 0}, .GimmickSwitchBit = 5});
    result.DungeonEventFlags = {MakeRef<DungeonEventFlagData>(
        DungeonEventFlagData{.DungeonId = stair, .DungeonEventFlagId = flag, .Achieved = true})};
    Gifts gifts;
    ASSERT_TRUE(PayRun(command, result, where, gifts));
    EXPECT_EQ(std::ranges::count_if(gifts, [](const auto& gift) { return gift->Tag == EnumTagType::AddEnemyGain; }), 1)
        << "one fight, though it is told twice";
    const auto dungeon = GetDungeonData(&command.User(), stair);
    EXPECT_EQ(dungeon->WalkedAreaBits, result.DungeonData->WalkedAreaBits);
    EXPECT_EQ(dungeon->GimmickSwitchBit, 5);
    EXPECT_TRUE(IsAchievedDungeonEventFlag(&command.User(), stair, flag));
    EXPECT_FALSE(PayRun(command, result, where, gifts)) << "it is over";
}

TEST_F(GameServerTest, PaysNoMoreFindsThanLieAbout)
{
    EnterAsNewPlayer();
    Command command(*_game, Clone(_game->Accounts().FindByUserId(_userId)));
    const Battleground where{.PartyNo = 1, .DungeonId = 1000021}; // the Alder Stair
    command.Account->Run = MakeRef<ServerRun>();
    ElementDungeonResult result;
    result.ExploringData = BeginRun(command, *command.Master().Get<MstDungeonRecord>().Get(where.DungeonId), where);
    const auto rewards = command.Master().Get<MstRewardRecord>();
    int32_t spot = 0;
    for (const auto& kind : command.Master().Get<MstDungeonItemKindParamRecord>())
        for (int i = 0; i < 7; ++i)
        {
            const auto item = CreateItemModel(rewards.Get(kind.RewardId));
            // The first of seven finds of a kind claims a thousandfold amount, the other six the
            // usual Count.
            item->ItemCount *= i ? kind.Count : 1000; // nobody can have found that much
            result.ExploringData->PickedItemModels[++spot] = item;
        }
    Gifts gifts;
    // Too many finds don't cost the player the run: it is paid, and only the surplus is left out.
    ASSERT_TRUE(PayRun(command, result, where, gifts));
    std::map<MstItemTypeEnum, int> found;
    for (const auto& gift : gifts)
    {
        EXPECT_LT(gift->ItemCount, 1000);
        ++found[gift->ItemType];
    }
    using enum MstItemTypeEnum;
    // Seven of each kind were handed in; these are the numbers of gifts left by type.
    EXPECT_EQ(found, (std::map<MstItemTypeEnum, int>{{BasicItem, 6}, {SpiritMaterial, 3}}));
}

TEST_F(GameServerTest, TakesNoRequestThatGrowsBeyondAnyHonestOne)
{
    ProtocolCmdMasterDataRequest request;
    request.NameList = List<Text>(2 << 20); // a few thousand bytes on their way, hundreds of millions in memory
    // Turned away by status, as an unreadable body would be, and not by a ResCode; no player is
    // needed to try it.
    EXPECT_EQ(_game->Run("MasterData/MasterData", BodyOf(request)).Status, 400);

    EnterAsNewPlayer();
    ProtocolAbilityPanelUsePointRequest patches; // more than any coat has
    for (int64_t id = 1; id <= 10'000; ++id)
        patches.UsePointAbilityPanelList.push_back(
            MakeRef<AbilityPanelData>(AbilityPanelData{.StyleId = 1101000, .RarityId = 1, .PanelId = id}));
    EXPECT_EQ(Ask(patches)->ResCode, ResCodeRefused);

    ProtocolQuestEntryRequest entry{.QuestId = 1000011, .PartyNo = 1};
    // Another test enters this very quest with success, so only the overlong version can be the
    // reason.
    entry.AppVersion = std::string(2000, '1');
    EXPECT_EQ(Ask(entry)->ResCode, ResCodeRefused);
}

TEST_F(GameServerTest, CountsNothingBeyondAllNumbers)
{
    EnterAsNewPlayer();
    ProtocolStaminaRecoverRequest refill{.StaminaType = MstStaminaTypeEnum::Main};
    // Signed overflow is undefined in C++, so the largest count has to be refused before it is
    // reckoned with. The smallest floor below, by contrast, gets an ordinary answer.
    refill.recoveryCount = std::numeric_limits<int64_t>::max();
    EXPECT_EQ(Ask(refill)->ResCode, ResCodeRefused);
    ProtocolRescueGetAppealRequest below{.LayerId = 20101, .FloorId = std::numeric_limits<int64_t>::min()};
    EXPECT_EQ(Ask(below)->ResCode, ResCodeSuccess);
}

TEST_F(GameServerTest, AStoryTiesItsOwnKnotsOnce)
{
    constexpr int64_t story = 1001201;
    _game->Run("Test/Fault", R"({"Player": {"DramaScenes": [{"DramaSceneId": 1001201, "CurStatus": 1}]}})");
    EnterAsNewPlayer();
    // One target stands twice in the set and the set twice in the request, yet the bond gets its 5
    // points once.
    const auto knots = MakeRef<CalcBondTarget::SceneSet>(
        CalcBondTarget::SceneSet{.DramaSceneId = story, .DramaBondTargetIds = {11012, 11012, 11011}}); // and more
    ProtocolReadDramaRequest request;
    request.DramaResultUnitData = MakeRef<DramaResultUnit>(DramaResultUnit{
        .SceneSets = {knots, knots}, .ReadDramaDatas = {MakeRef<ReadDramaData>(ReadDramaData{.DramaSceneId = story})}});
    const auto bonds = Ask(request)->UpdateUserData->WorldLayerBonds;
    ASSERT_EQ(bonds.size(), 1u) << "with nobody but Isaura";
    EXPECT_EQ(bonds[0]->MainPoint, 5);
    EXPECT_EQ(Ask(request)->ResCode, 1);
    EXPECT_EQ(Ask(ProtocolUserPlayerDataRequest())->UserData->WorldLayerBonds.at(0)->MainPoint, 5)
        << "however often it is read";
}

TEST_F(GameServerTest, ThanksAddUp)
{
    EnterAsNewPlayer();
    Command command(*_game, Clone(_game->Accounts().FindByUserId(_userId)));
    // The total expected after each gift of 5, kept in one entry and not in two.
    for (const int64_t sum : {5, 10})
    {
        EXPECT_TRUE(Give(command, ItemModel{.ItemType = MstItemTypeEnum::ContributionPoint, .ItemCount = 5}));
        EXPECT_EQ(command.User().ContributionPointDatas.at(0)->Point, sum);
    }
}

TEST_F(GameServerTest, BreathIsFullWhenTheClockHasGoneBackSinceItWasSpent)
{
    EnterAsNewPlayer();
    _game->PassTime({TicksPerDay});
    Command command(*_game, Clone(_game->Accounts().FindByUserId(_userId)));
    EXPECT_TRUE(ChangeStamina(command, MstStaminaTypeEnum::Main, -10));
    // The request below works on the stored account, not on this clone, so the spending has to be
    // saved.
    EXPECT_TRUE(_game->Accounts().Save(command.Account));
    _game->PassTime({-TicksPerDay});
    // The refill now ends a day later than it could, which makes the computed amount negative
    // until a request sets it right.
    EXPECT_LT(StaminaOf(command, MstStaminaTypeEnum::Main), 0);
    Ask(ProtocolUserPlayerDataRequest());
    const Command later(*_game, _game->Accounts().FindByUserId(_userId));
    EXPECT_EQ(StaminaOf(later, MstStaminaTypeEnum::Main), GetMaxStamina(MstStaminaTypeEnum::Main, later.Context()));
}

TEST_F(GameServerTest, BelievesNobodyWithoutProof)
{
    EXPECT_EQ(Ask(ProtocolUserPlayerDataRequest())->ResCode, ResCodeSession);
    EnterAsNewPlayer();
    _session = "another one";
    EXPECT_EQ(Ask(ProtocolUserPlayerDataRequest())->ResCode, ResCodeSession);
    _account->Uuid = "somebody else's";
    EXPECT_EQ(Login(), int32_t(SystemResCode::PlayerUnknown));
    // A body that can't be read and a path nobody serves fail by status; a request that was
    // understood is refused by its ResCode.
    EXPECT_EQ(_game->Run("Account/Login", "rubbish").Status, 400);
    EXPECT_EQ(_game->Run("no/such/command", "").Status, 404);
}

TEST_F(GameServerTest, LetsNobodyIntoAQuestBeforeTheWayThereIsOpen)
{
    constexpr int64_t first = 1000011, lastOfTheTown = 1000051;
    EnterAsNewPlayer();
    // The refused quest is tried first, while nothing has been entered yet.
    for (const auto& [quest, resCode] : {std::pair(lastOfTheTown, ResCodeRefused), {first, ResCodeSuccess}})
    {
        ProtocolQuestEntryRequest request{.QuestId = quest, .PartyNo = 1};
        EXPECT_EQ(Ask(request)->ResCode, resCode) << quest;
    }
}

TEST_F(GameServerTest, DeliversEveryTable)
{
    const auto hashes = Ask(ProtocolCmdMasterHashRequest());
    // The number of tables, which has to be raised here with each table that is added.
    ASSERT_EQ(hashes->MasterHashList.size(), 472u);
    ProtocolCmdMasterDataRequest request;
    // The unknown name is passed over in silence and the double one answered once, which leaves
    // one table of three names.
    request.NameList = {"MstQuestRecord", "MstNobodyRecord", "MstQuestRecord"};
    const auto tables = Ask(request);
    ASSERT_EQ(tables->MasterTableCollection.size(), 1u) << "once, however often it is asked for";
    EXPECT_EQ(tables->MasterVersion, hashes->MasterVersion);
    EXPECT_NE(MasterRows::Unpack(
                  *MasterdataAccessor::FindRecord("MstQuestRecord"), tables->MasterTableCollection[0]->PackedArray, ""),
        nullptr);
}

TEST_F(GameServerTest, DoesntStartWithoutWhatStoriesGive)
{
    // The tables are looked for in the state folder, where there are none.
    const GameServer::Setting setting{
        .StateFolder = _folder, .TablesFolder = _folder, .ContentFolder = "content/server"};
    // The braces matter: with parentheses the statement would declare a variable called setting.
    EXPECT_THROW(GameServer{setting}, std::runtime_error);
}

TEST_F(GameServerTest, ShowsItsFaultsWhenATestAsksForThem)
{
    // Times 1 uses the fault up with one request: the version check gets plain JSON, and the next
    // fault starts from a normal server.
    EXPECT_EQ(_game->Run("Test/Fault", R"({"Maintenance": true, "Times": 1})").Status, 200);
    EXPECT_EQ(_game->Run("Account/VersionCheck", "").ContentType, "application/json");
    EXPECT_EQ(_game->Run("Test/Fault", R"({"Redirect": "https://elsewhere/"})").Status, 200);
    EXPECT_EQ(Ask(ProtocolVersionCheckRequest())->ResCode, int32_t(SystemResCode::ServerRedirection));
}
