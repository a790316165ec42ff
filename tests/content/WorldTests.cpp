#include "data/queries/ability/AbilityPanelUtil.hpp"
#include "data/queries/ability/MstAbilityElementRecordExtensions.hpp"
#include "data/queries/ability/MstAbilityPanelRecordExtensions.hpp"
#include "data/queries/ability/MstAbilityPanelSetRecordExtensions.hpp"
#include "data/queries/battle/StatusParam.hpp"
#include "data/queries/chara/MstCharaRecordExtensions.hpp"
#include "data/queries/dungeon/MstDungeonRecordExtensions.hpp"
#include "data/queries/enemy/MstEnemyRecordExtensions.hpp"
#include "data/queries/enemy/MstEnemySetRecordExtensions.hpp"
#include "data/queries/gear/MstSpiritRecordExtensions.hpp"
#include "data/queries/quest/MstQuestRecordExtensions.hpp"
#include "data/queries/skill/MstSkillRecordExtensions.hpp"
#include "data/queries/sns/MstSnsRecordExtensions.hpp"
#include "data/rules/common/RandUtil.hpp"
#include "data/rules/drama/DramaConditions.hpp"
#include "data/rules/dungeon/CalcDungeonLottery.hpp"
#include "data/rules/event/RescueFloors.hpp"
#include "data/rules/item/Prices.hpp"
#include "data/rules/map/CalcBookmark.hpp"
#include "data/rules/map/LayerOrder.hpp"
#include "data/rules/panel/PointTable.hpp"
#include "data/rules/quest/CalcQuest.hpp"
#include "data/rules/quest/QuestConditions.hpp"
#include "data/rules/settings/WordCheckUtil.hpp"
#include "data/rules/style/StyleRarity.hpp"
#include "data/user/GearDataExtensions.hpp"
#include "data/user/UserDataExtensions.hpp"
#include "records/master/ability.hpp"
#include "records/master/ability_panel.hpp"
#include "records/master/audio.hpp"
#include "records/master/battle.hpp"
#include "records/master/chara.hpp"
#include "records/master/common.hpp"
#include "records/master/destiny.hpp"
#include "records/master/drama.hpp"
#include "records/master/dungeon.hpp"
#include "records/master/enemy.hpp"
#include "records/master/escape.hpp"
#include "records/master/event.hpp"
#include "records/master/gacha.hpp"
#include "records/master/home.hpp"
#include "records/master/item.hpp"
#include "records/master/keyword.hpp"
#include "records/master/map.hpp"
#include "records/master/mission.hpp"
#include "records/master/player_style.hpp"
#include "records/master/quest.hpp"
#include "records/master/rescue.hpp"
#include "records/master/shop.hpp"
#include "records/master/skill.hpp"
#include "records/master/spirit.hpp"
#include "records/master/wall_defense.hpp"
#include "records/master/weapon.hpp"
#include "records/master/web.hpp"
#include "records/user/chara.hpp"
#include "records/user/dungeon_run.hpp"
#include "records/user/gear.hpp"
#include "records/user/item_model.hpp"
#include "records/user/progress.hpp"
#include "server/game/Items.hpp"
#include "server/game/Maps.hpp"
#include "server/game/StoryReports.hpp"
#include "tests/DesignData.hpp"
#include "tests/Main.hpp"
#include "tests/OwnFolder.hpp"
#include "tools/content/maps/MapPlan.hpp"

#include <algorithm>
#include <cmath>
#include <map>
#include <set>

using namespace Shared;

namespace
{

// The world as it is delivered, under the rules that client and server share.
class WorldTest : public testing::Test
{
protected:
    static void SetUpTestSuite() { _master = Load("en"); }
    static void TearDownTestSuite() { _master.reset(); }

    static std::unique_ptr<MasterdataAccessor> Load(const char* language)
    {
        auto master = std::make_unique<MasterdataAccessor>();
        LoadDesignData(*master, language);
        return master;
    }

    static inline std::unique_ptr<MasterdataAccessor> _master;
};

// Plays whatever can be played, and opens the map as the server does: the first place, then the next one by its road.
struct Player
{
    explicit Player(const MasterdataAccessor& master) : Master(master) { CreateBlank(User); }

    const MasterdataAccessor& Master;
    const OwnFolder Folder{};
    Server::GameServer Game{{.StateFolder = Folder,
        .TablesFolder = Engine::Folders::BuiltIn() + "/tables",
        .ContentFolder = "content/server"}};
    Server::Command Command{Game, MakeRef<ServerAccount>()}; // one that never ends
    UserData& User = *(Command.Account->UserData = MakeRef<UserData>());
    Time Now = MakeTime(2030, 5, 1);
    std::string Played{};

    bool PlayQuests()
    {
        bool hasPlayed = false;
        for (const MstQuestRecord& quest : Master.Get<MstQuestRecord>())
        {
            if (GetQuestData(&User, quest.Id) || quest.QuestType == MstQuestTypeEnum::Tutorial
                || CalcQuest::QuestPlayableCheck(Master, quest.Id, User, Now).first
                    != CalcQuest::QuestPlayableCheckResultEnum::Playable)
                continue;
            auto data = MakeRef<QuestData>();
            data->QuestId = quest.Id;
            data->ClearCnt = 1;
            User.Quests.push_back(data);
            Played += (Played.empty() ? "" : " ") + std::to_string(quest.Id);
            hasPlayed = true;
            TakeRibbons(quest);
            const auto [map, place] = GetMapMasterRecord(&quest, Master);
            if (!map)
                continue;
            if (place->PlaceType == MstMapPlaceTypeEnum::Goal)
                GetMapData(&User, map->Id, map->QuestDifficultyType)->Clear = true;
            for (const MstMapRouteRecord& road : Master.Get<MstMapRouteRecord>())
                if (road.Id == place->RouteId)
                    Server::OpenPlace(Command, map->Id, map->QuestDifficultyType, road.ToPlaceId);
        }
        return hasPlayed;
    }
    void PlayOn()
    {
        do
            Server::OpenMaps(Command);
        while (PlayQuests());
    }

    void TakeRibbons(const MstQuestRecord& quest)
    {
        Server::Gifts gifts;
        for (const MstQuestRewardSetRecord& row : Master.Get<MstQuestRewardSetRecord>().Each(quest.RewardSetId))
            if (const int64_t id = Master.Get<MstQuestRewardRecord>().Get(row.RewardId)->RewardId;
                Master.Get<MstRewardRecord>().Get(id)->ItemType == MstItemTypeEnum::Bookmark)
                EXPECT_TRUE(Server::GiveReward(Command, id, gifts));
    }
    Ref<CalcBookmark::CalcResult> StateOf(int64_t town) const
    {
        return CalcBookmark::CalcBookmarkCheck(Master, town, CalcBookmark::CreateSetting(User, Now));
    }
    void CallBack(int64_t town)
    {
        const auto check = StateOf(town);
        ASSERT_EQ(check->UseBookmarkStatus, CalcBookmark::CalcResult::UseBookmarkStatusEnum::Usable) << town;
        EXPECT_TRUE(Server::Take(Command,
            ItemModel{.ItemType = MstItemTypeEnum::Bookmark, .ItemId = check->UsableBookmarkId, .ItemCount = 1}));
        ++GetWorldLayerData(&User, town)->UseBookmarkCnt;
    }
};

} // namespace

TEST_F(WorldTest, TheStoryCanBePlayedFromTheFirstStepToTheLast)
{
    Player player(*_master);
    player.PlayOn();
    EXPECT_EQ(player.Played,
        "1000011 1000021 1000031 1000041 1000051 2000011 2000021 2000031 2000041 94000001 94000002 94000003 "
        "1001011 1001021 1001031 1001041 1001013 1001023 1001033 1001043 1001073 "
        "1002011 1002021 1002061 94000004 1002031 1002041 1002071 1002051 "
        "1002013 1002023 1002063 1002083 1002093 1002033 1002043 1002073 1002053")
        << "a new quest belongs among them, where it can first be played";

    player.Played.clear();
    player.CallBack(1001);
    player.PlayOn();
    EXPECT_EQ(player.Played, "1001012 1001022 1001032 1001042 94000019")
        << "a tide that was called back shows the town by night";

    player.Played.clear();
    player.CallBack(1002);
    player.PlayOn();
    EXPECT_EQ(player.Played,
        "1002012 1002022 1002062 1002032 1002042 1002072 1002052 "
        "1002014 1002024 1002064 1002034 1002044 1002074 1002054")
        << "a town that is known by day and by night can be seen when it is wild";

    player.Played.clear();
    for (const int64_t town : {1001, 1002}) // both with ribbons of Ovation
        player.CallBack(town);
    player.PlayOn();
    EXPECT_EQ(player.Played, "1001082 1002102") << "another ribbon leads further down";
    for (const int64_t town : {1001, 1002})
        EXPECT_EQ(player.StateOf(town)->Sin, CalcBookmark::CalcResult::MapStatusEnum::Unlock)
            << "it stays open for whoever wants to go down again";
}

// What the album counts, though it still hangs there covered, every player can see one day.
TEST_F(WorldTest, TheAlbumMissesNothingThatCannotBeSeen)
{
    const Player player(*_master);
    for (const MstStillRecord& still : _master->Get<MstStillRecord>())
    {
        if (!still.DisplayFlag || still.DefaultFlag)
            continue;
        const auto shows = [&](const MstDramaSceneRecord& scene)
        {
            const bool isOneOfTwo = scene.KeyCharaId > 0 // who comes up through that door
                && IsTutorial(_master->Get<MstWorldLayerRecord>(), GetWorldLayerId(&scene, *_master));
            return !isOneOfTwo && !player.Game.Stories().GetStills(scene.Id, {still.Id}).empty();
        };
        EXPECT_TRUE(_master->Get<MstDramaSceneRecord>().Find(shows) || still.StillType == MstStillTypeEnum::Extra)
            << still.DisplayName;
    }
}

TEST_F(WorldTest, EveryDungeonDrawsItsFoesAndTreasures)
{
    constexpr int64_t Yard = 1000921; // there nobody waits for a new player
    RandUtil dice(1);
    for (const MstDungeonRecord& dungeon : _master->Get<MstDungeonRecord>())
        for (int run = 0; run < 100; ++run)
        {
            const DungeonLotteryData data = CalcDungeonLottery::GetDungeonLotteryData(
                *_master, dungeon, dice, List<Ref<KeyCharaBonusData>>(), 0, 0);
            ASSERT_EQ(data.EnemyDataList.empty(), dungeon.Id == Yard) << dungeon.Id;
            for (const auto& enemy : data.EnemyDataList)
                ASSERT_FALSE(enemy->BattleEnemyDataList.empty()) << dungeon.Id;
            for (const auto& treasure : data.TreasureDataList)
                ASSERT_TRUE(treasure->TreasureItemModel) << dungeon.Id;
        }
}

TEST_F(WorldTest, WhoeverAFoeCallsOutOfHidingHearsIt)
{
    int calls = 0;
    for (const MstDungeonRecord& dungeon : _master->Get<MstDungeonRecord>())
    {
        const std::string path = "content/maps/" + dungeon.ScenePath + ".json";
        const auto text = ReadWholeFile(path);
        if (!text)
            continue;
        const Content::MapPlan plan(dungeon.ScenePath, Json::Parse(*text, path));
        std::map<int64_t, const Content::MapPlan::Thing*> foes;
        for (const auto* foe : plan.Of("foe"))
            foes[foe->Number()] = foe;
        for (const MstDungeonEnemyRecord& row : _master->Get<MstDungeonEnemyRecord>().Each(dungeon.EnemyId))
        {
            const auto* foe = foes.contains(row.SymbolNo) ? foes[row.SymbolNo] : nullptr;
            const Json* called = foe ? foe->Find("calls") : nullptr;
            if (!called)
                continue;
            const auto rule = _master->Get<MstDungeonEnemyActionRuleRecord>().Get(row.ActionRuleId);
            for (const Json& number : called->Items())
            {
                const auto there = foes.at(int64_t(number.Number()))->Middle;
                const double cells = std::hypot(there.X - foe->Middle.X, there.Y - foe->Middle.Y);
                EXPECT_GT(rule->CallDistance, plan.CellSize * cells) << dungeon.ScenePath << ", foe " << row.SymbolNo;
                ++calls;
            }
        }
    }
    EXPECT_GT(calls, 0);
}

TEST_F(WorldTest, EveryDungeonTellsTheLevelThatItAsksFor)
{
    for (const MstQuestRecord& quest : _master->Get<MstQuestRecord>())
        if (quest.QuestType != MstQuestTypeEnum::Tutorial && GetDungeonRecord(&quest, *_master))
            EXPECT_GT(GetRecommendLevel(&quest, *_master), 0)
                << quest.Id << ": no row of MstDungeonEventBattle for its dungeon has a set with a Boss";
    for (const MstEscapeDungeonSetRecord& cave : _master->Get<MstEscapeDungeonSetRecord>())
        EXPECT_GT(GetRecommendLevel(&cave, *_master), 0) << cave.DisplayName;
}

// "Auto" chooses a crew by it.
TEST_F(WorldTest, WhatIsRecommendedFindsAWeakness)
{
    std::set<int64_t> foes;
    const auto add = [&](int64_t enemySetId)
    {
        for (const auto& place : _master->Get<MstEnemySetRecord>().Each(enemySetId))
            foes.insert(place.EnemyId);
    };
    const auto addDungeon = [&](const MstDungeonRecord* dungeon)
    {
        const auto battles = App::GetEventBattleRecords(dungeon, *_master);
        for (const auto& battle : battles)
            add(battle->EnemySetId);
        if (battles.empty())
            for (const auto& symbol : App::GetDungeonEnemyRecords(dungeon, *_master))
                for (const auto& lot : _master->Get<MstDungeonEnemyLotteryRecord>().Each(symbol->EnemyLotteryId))
                    add(lot.EnemySetId);
    };
    const auto expectWeakness = [&](int64_t attributionSetId, const std::string& place)
    {
        for (const auto& kind : _master->Get<MstAttributionSetRecord>().Each(attributionSetId))
            EXPECT_TRUE(std::any_of(foes.begin(), foes.end(), [&](int64_t foe)
                { return App::IsWeak(_master->Get<MstEnemyRecord>().Get(foe).get(), *_master, kind.Attribution); }))
                << place << " advises " << NameOf(kind.Attribution) << ", to which none of its foes is weak";
        foes.clear();
    };

    for (const auto& quest : _master->Get<MstQuestRecord>())
    {
        for (const auto& part : GetQuestElements(&quest, *_master))
        {
            if (part->DungeonId)
                addDungeon(_master->Get<MstDungeonRecord>().Get(part->DungeonId).get());
            for (const auto& battle : App::GetQuestBattleSetRecords(part.get(), *_master))
                add(_master->Get<MstQuestBattleRecord>().Get(battle->BattleId)->EnemySetId);
        }
        expectWeakness(quest.RecommendAttribution, quest.DisplayName);
    }
    for (const auto& course : _master->Get<MstEscapeDungeonSetRecord>())
    {
        addDungeon(_master->Get<MstDungeonRecord>().Get(course.DungeonId).get());
        expectWeakness(course.RecommendAttribution, course.DisplayName);
    }
    for (const auto& floor : _master->Get<MstRescueLayerFloorRecord>())
    {
        addDungeon(_master->Get<MstDungeonRecord>().Get(floor.DungeonId).get());
        expectWeakness(floor.RecommendAttribution, floor.FloorName);
    }
}

TEST_F(WorldTest, SkillsAbilitiesAndPanelsSpeakBothLanguages)
{
    const auto japanese = Load("ja");
    for (const MasterdataAccessor* master : {_master.get(), japanese.get()})
    {
        const Shared::QueryContext context(*master);
        const auto expectText = [&](const std::string& text, int64_t id)
        {
            EXPECT_FALSE(text.empty()) << id;
            EXPECT_EQ(text.find_first_of("{}"), text.npos) << id << ": " << text;
            const bool hasJapanese =
                std::any_of(text.begin(), text.end(), [](char byte) { return uint8_t(byte) > 0xE2; });
            EXPECT_FALSE(hasJapanese && master == _master.get()) << id << ": " << text;
        };
        for (const MstAbilityElementRecord& element : master->Get<MstAbilityElementRecord>())
            if (element.Id)
            {
                expectText(App::GetFullText(&element, {}, context), element.Id);
                expectText(App::GetShortText(&element, {}, context), element.Id);
                const auto value = App::GetValueText(&element, {}, context);
                if (!value.empty()) // otherwise its name says everything
                    expectText(value, element.Id);
            }
        for (const MstSkillRecord& skill : master->Get<MstSkillRecord>())
            if (skill.Id)
                expectText(App::GetDescriptionEnemy(&skill, context), skill.Id);
        for (const MstPlayerStyleRecord& style : master->Get<MstPlayerStyleRecord>())
            for (const auto& set : App::AbilityPanelUtil::GetAllAbilityPanelSetRecords(&style, *master))
            {
                const auto panel = master->Get<MstAbilityPanelRecord>().Get(set->PanelId);
                const AbilityPanelData own{.StyleId = style.Id};
                expectText(App::GetPanelName(panel, context), set->PanelId);
                expectText(App::GetInfoName(panel, context), set->PanelId);
                expectText(App::GetEffectText(panel, context), set->PanelId);
                expectText(App::GetEffectText(panel, style.Id, 1, 2, context), set->PanelId);
                expectText(App::GetConditionText(*set, style.Id, own, context), set->PanelId);
            }
    }
}

// Whatever was made for foes has one that players meet, and the tunes of places and fights are heard there.
TEST_F(WorldTest, NothingWaitsForNobody)
{
    constexpr int64_t Watchman = 1130100101000; // a friend, on the wall
    std::set<int64_t> foes{Watchman}, abilities, tunes;
    for (const auto& place : _master->Get<MstEnemySetRecord>())
        foes.insert(place.EnemyId);
    for (const auto& foe : _master->Get<MstEnemyRecord>())
    {
        EXPECT_TRUE(foes.contains(foe.Id)) << foe.DisplayName;
        abilities.insert(foe.AbilitySetId);
    }
    for (const auto& set : _master->Get<MstEnemyAbilitySetRecord>())
        EXPECT_TRUE(abilities.contains(set.Id)) << set.AbilityId;

    const auto listen = [&tunes](const auto& table)
    {
        for (const auto& row : table)
            tunes.insert(row.BgmId);
    };
    listen(_master->Get<MstDungeonRecord>());
    listen(_master->Get<MstBattleSettingRecord>());
    listen(_master->Get<MstRescueRecord>());
    const std::string_view town = "Bgm_Dungeon_04_01"; // that nobody has reached yet
    for (const auto& tune : _master->Get<MstAudioBgmRecord>())
        for (const char* kind : {"Bgm_Dungeon_", "Bgm_Battle_", "Bgm_Rescue_"})
            EXPECT_TRUE(!tune.CueName.starts_with(kind) || tune.CueName == town || tunes.contains(tune.Id))
                << tune.CueName;
}

// The crew hears "A Contrary!", and a chore counts it.
TEST_F(WorldTest, WhoIsAnnouncedAsAContraryIsOne)
{
    constexpr int64_t Contrary = 105;
    for (const auto& symbol : _master->Get<MstDungeonEnemyRecord>())
        if (symbol.MapIcon == MstDungeonEnemyMapIconEnum::BA)
            for (const auto& lot : _master->Get<MstDungeonEnemyLotteryRecord>().Each(symbol.EnemyLotteryId))
                EXPECT_EQ(App::GetLeaderEnemyRecord(*_master, lot.EnemySetId)->SpeciesId, Contrary)
                    << symbol.Id << " " << symbol.SymbolNo;
}

// Whatever else it can do, a foe's first skill comes in one of its turns.
TEST_F(WorldTest, EveryFoeDoesWhatItIsKnownFor)
{
    constexpr int64_t First = 1;
    const auto rules = _master->Get<MstEnemyActionRuleRecord>();
    std::set<int64_t> turns;
    for (const auto& turn : _master->Get<MstEnemyActionRuleTurnRecord>())
        for (const auto& rule : rules)
            if (rule.Id == turn.RuleId && rule.SlotId == First)
                turns.insert(turn.Id);
    std::set<int64_t> actions;
    for (const auto& action : _master->Get<MstEnemyActionRuleSetRecord>())
        if (turns.contains(action.RuleTurnId))
            actions.insert(action.Id);
    for (const auto& foe : _master->Get<MstEnemyRecord>())
        EXPECT_TRUE(foe.Id == 0 || actions.contains(foe.ActionRuleSetId)) << foe.Id << " " << foe.DisplayName;
}

// The line to whoever it will go for would lie: somebody else is drawn when its turn comes.
TEST_F(WorldTest, NoFoeGoesForOneOfThemAtRandom)
{
    for (const auto& slot : _master->Get<MstEnemySkillSetRecord>())
        if (const auto skill = _master->Get<MstSkillRecord>().Get(slot.SkillId);
            slot.TargetType == MstEnemyTargetTypeEnum::Random)
            EXPECT_TRUE(_master->Get<MstSkillShapeRecord>().Get(skill->ShapeId)->Path == "All") << skill->DisplayName;
}

// From some level on each says that it shelters a crew.
TEST_F(WorldTest, EveryGlimSheltersWhoeverStandsAnywhere)
{
    using enum MstPartyUnitPositionEnum;
    for (const auto& glim : _master->Get<MstSpiritRecord>())
        for (const auto place : {Main1, Main2, Main3, Main4, Extra, Sub1, Sub2})
        {
            const auto shelter =
                App::GetSpiritProtectionRecord(_master->Get<MstSpiritProtectionRecord>(), glim.ProtectionKeyId, place);
            EXPECT_TRUE(
                !glim.Id || (shelter && !_master->Get<MstSpiritStatusUpRecord>().GetSet(shelter->StatusUpId).empty()))
                << glim.DisplayName << " " << int(place);
        }
}

// A list offers whoever has grown once for a second time.
TEST_F(WorldTest, AGlimThatGrowsDoesItTwice)
{
    for (const auto& step : _master->Get<MstSpiritEvolutionRecord>())
        for (int64_t each = 1; step.Id && each <= MaxSpiritEvolutionNum; ++each)
            EXPECT_FALSE(GetEvolutionCosts({.SpiritId = step.Id}, each, *_master).empty()) << step.Id << " " << each;
}

TEST_F(WorldTest, EveryNewStarOpensAPatch)
{
    for (const auto& coat : _master->Get<MstPlayerStyleRecord>())
        for (int64_t star = coat.InitRarityId + 1; coat.Id && star <= GetMaxRarity(&coat, *_master); ++star)
        {
            const auto opened = _master->Get<MstAbilityPanelSetRecord>().Find(
                [&](const auto& patch)
                {
                    return patch.Id == coat.AbilityPanelSetId && patch.PlayerRarityId == star && patch.CondId == 0
                        && patch.LinkPanelId == 0;
                });
            EXPECT_TRUE(opened) << coat.DisplayName << " " << star;
        }
}

// A list that is filtered by a kind of skill or by a species finds something.
TEST_F(WorldTest, NoFilterAsksForWhatNobodyHas)
{
    std::set<int64_t> kinds, species;
    for (const auto& panel : _master->Get<MstAbilityPanelRecord>())
        if (const auto skill = _master->Get<MstSkillRecord>().Get(panel.SkillId))
            kinds.insert(_master->Get<MstSkillContainerKeyRecord>().Get(skill->ContainerKeyId)->CategoryId);
    for (const auto& kind : _master->Get<MstSkillCategoryRecord>())
        EXPECT_TRUE(kinds.contains(kind.Id)) << kind.DisplayName;

    for (const auto& mark : _master->Get<MstWeaponLotteryAbilityElementRecord>())
        if (const auto element = _master->Get<MstAbilityElementRecord>().Get(mark.AbilityElementId))
            species.insert(_master->Get<MstAbilityConditionRecord>().Get(element->ConditionId)->SpeciesId);
    for (const int64_t id : App::GetFilterList(_master->Get<MstSpeciesRecord>()))
        EXPECT_TRUE(species.contains(id)) << id;
}

// Lists are filtered by it, and where it reaches many, the skill's text begins with it.
TEST_F(WorldTest, ASkillSaysRightlyHowManyItReaches)
{
    constexpr int64_t Everyone = 5, OneTarget = 6;
    for (const auto& skill : _master->Get<MstSkillRecord>())
    {
        const auto key = _master->Get<MstSkillContainerKeyRecord>().Get(skill.ContainerKeyId);
        const auto shape = _master->Get<MstSkillShapeRecord>().Get(skill.ShapeId);
        if (App::IsSingleAttack(&skill) && key->Target == MstSkillTargetEnum::OtherSide)
            EXPECT_EQ(key->CategoryId, OneTarget) << skill.DisplayName;
        else if (skill.Id && !App::IsSingleAttack(&skill) && shape->Path == "All")
            EXPECT_EQ(key->CategoryId, Everyone) << skill.DisplayName;
    }
}

TEST_F(WorldTest, EverybodyFindsSomethingThatHoldsSeaGlass)
{
    std::set<int64_t> kinds;
    for (const auto& weapon : _master->Get<MstWeaponRecord>())
        if (weapon.StoneSlotInfoSetId > 0)
            kinds.insert(weapon.CategoryId);
    for (const auto& coat : _master->Get<MstPlayerStyleRecord>())
        EXPECT_TRUE(!coat.Id || kinds.contains(coat.WeaponCategoryId)) << coat.Id;
}

// What counts only once each can't be asked for more often than there is something.
TEST_F(WorldTest, ChoresAskForNoMoreThanThereIs)
{
    using enum MstMissionActionTypeEnum;
    const auto count = [](const auto& table)
    { return std::ranges::count_if(table.begin(), table.end(), [](const auto& row) { return row.Id > 0; }); };
    const auto quests = _master->Get<MstQuestRecord>();
    std::set<int64_t> dungeons;
    for (const auto& part : _master->Get<MstQuestElementRecord>())
        if (part.DungeonId > 0)
            dungeons.insert(part.DungeonId);
    const std::map<MstMissionActionTypeEnum, int64_t> most = {{StillCollection, count(_master->Get<MstStillRecord>())},
        {GetKeyword, count(_master->Get<MstKeywordRecord>())}, {WatchDrama, count(_master->Get<MstDramaSceneRecord>())},
        {GetTitle, count(_master->Get<MstTitleRecord>())}, {ThreeStarsClear, int64_t(dungeons.size())},
        {WeaponCollection, count(_master->Get<MstWeaponRecord>())},
        {AccessoryCollection, count(_master->Get<MstAccessoryRecord>())},
        {GetStyle, count(_master->Get<MstPlayerStyleRecord>())},
        {StylesWorldQuestClearCount,
            std::ranges::count(quests.begin(), quests.end(), MstQuestTypeEnum::Style, &MstQuestRecord::QuestType)}};
    for (const auto& step : _master->Get<MstMissionSetRecord>())
        if (const auto found = most.find(_master->Get<MstMissionRecord>().Get(step.Id)->ActionType);
            found != most.end())
            EXPECT_LE(step.ClearCount, found->second) << step.Text;
}

TEST_F(WorldTest, ChoresThatAskForOneThingSayItWithoutANumber) // not "Hold the wall 1 times"
{
    const auto check = [](const auto& steps)
    {
        for (const auto& step : steps)
            EXPECT_TRUE(step.ClearCount != 1 || step.Text.find("{0}") == step.Text.npos) << step.Text;
    };
    check(_master->Get<MstMissionSetRecord>());
    check(_master->Get<MstCommonEventMissionSetRecord>());
    check(_master->Get<MstRescueMissionSetRecord>());
    check(_master->Get<MstEscapeMissionSetRecord>());
    check(_master->Get<MstWdMissionSetRecord>());
}

TEST_F(WorldTest, TheHeroIsWorthWhatTheFirstDungeonsAskFor)
{
    constexpr int64_t TalliersCoat = 1101000;
    const App::StatusUnit hero{.Chara = MakeRef<CharaData>(CharaData{.Lv = 1}),
        .Style = MakeRef<PlayerStyleData>(PlayerStyleData{.StyleId = TalliersCoat, .InitRarityWhenAcquisition = 3})};
    const App::MightSetting wind{.Level = 1,
        .RecommendedAttribution1 = MstAttributionEnum::Wind,
        .RecommendedAttribution2 = {MstAttributionEnum::Slash}};
    App::StatusParam status;
    status.UpdateParameter(hero, *_master, &wind);
    // 420 hit points, 62 strength and 44 defence, 5 % more for the third star, and 30 from the cutlass.
    EXPECT_EQ(status.GetParam(MstCharaStatusTypeEnum::MaxHitPoint), 441);
    EXPECT_EQ(status.GetParam(MstCharaStatusTypeEnum::Attack), 65 + 30);
    EXPECT_EQ(status.GetParam(MstCharaStatusTypeEnum::Defense), 46);
    EXPECT_EQ(status.BaseMight(), int64_t(441 + 46 * 1.5 + (70 + 3) * 1.5 + 100 + 95 * 3 + 7.5));
    EXPECT_EQ(status.Might(), status.BaseMight() + 95 * 3 * 4 / 10);
}

// Thread is planned step by step, and the server looks at the whole way.
TEST_F(WorldTest, EveryLevelOfALiningCostsWhatItsStepsCost)
{
    const PointTable points(_master->Get<MstAbilityPanelPointRecord>());
    for (const MstAbilityPanelSetRecord& panel : _master->Get<MstAbilityPanelSetRecord>())
    {
        const int32_t first = std::max(panel.InitLv, 0);
        for (int32_t level = first + 1; panel.Id && level <= panel.MaxLv; ++level)
        {
            const int64_t price = App::GetNeedPoint(panel, *_master, first, level);
            EXPECT_EQ(points.GetDiffNeedPoint(panel.PointId, first, level), price) << panel.PanelId;
            const auto& curve = points.GetPointRecords(panel.PointId);
            EXPECT_EQ(GetPanelLevel(panel, curve, price), level) << panel.PanelId;
            EXPECT_EQ(GetPanelLevel(panel, curve, price - 1), level - 1) << panel.PanelId;
        }
    }
}

// Events return for years, each with a draw, tickets for it, a shelf and a banner.
TEST_F(WorldTest, WhatIsThereForAWhileLeadsToWhatIsOpenThen)
{
    const auto draws = _master->Get<MstGachaRecord>();
    const auto expectOpen = [&draws](int64_t drawId, Time start, Time end, const Text& name)
    {
        const auto draw = draws.Get(drawId);
        ASSERT_TRUE(draw) << name;
        EXPECT_TRUE(draw->Start <= start && end <= draw->End) << name << " " << drawId;
    };
    for (const MstHomeBannerRecord& banner : _master->Get<MstHomeBannerRecord>())
        if (banner.TranslateType == MstHomeButtonTypeEnum::Gacha)
            expectOpen(banner.TranslateTypeValue, banner.Start, banner.End, banner.Name);
    for (const MstShopExchangeItemRecord& item : _master->Get<MstShopExchangeItemRecord>())
        if (item.ItemType == MstItemTypeEnum::GachaTicket)
            if (const auto set = _master->Get<MstGachaSetRecord>().Get(item.ItemId); set && item.End.Ticks)
                expectOpen(set->GachaId, item.Start, item.End, item.DisplayName);

    constexpr int64_t FirstOfEvents = 201;
    for (int day = 0; day < 6 * 365; ++day)
    {
        const Time noon = MakeTime(2026, 12, 25, 12, 0, 0, 540) + Span{day * TicksPerDay};
        const auto count = [&noon](const auto& table, auto isMeant)
        {
            return std::ranges::count_if(
                table, [&](const auto& row) { return isMeant(row) && row.Start <= noon && noon < row.End; });
        };
        ASSERT_EQ(count(draws, [](const auto& draw) { return draw.Id >= FirstOfEvents; }), 1) << day;
        ASSERT_EQ(
            count(_master->Get<MstShopExchangeRecord>(), [](const auto& shelf) { return shelf.ShopEventId > 0; }), 1)
            << day;
    }
}

// After a quest there the book opens at the coast, and a town's word would stand on none of its pages.
TEST_F(WorldTest, StoriesOfTheCoastWriteWordsOfTheCoast)
{
    const Server::StoryReports stories(Engine::Folders::BuiltIn() + "/tables");
    int words = 0;
    for (const MstQuestElementRecord& element : _master->Get<MstQuestElementRecord>())
        if (element.DramaSceneId && IsWorldMapQuest(_master->Get<MstQuestRecord>().Get(element.Id), *_master))
            for (const MstKeywordSetRecord& set : _master->Get<MstKeywordSetRecord>())
                if (stories.GetWordLevel(
                        set.KeywordId, [&element](int64_t sceneId) { return sceneId == element.DramaSceneId; }))
                {
                    ++words;
                    EXPECT_FALSE(_master->Get<MstWorldLayerRecord>().Get(set.Id)) << element.Id << " " << set.KeywordId;
                }
    EXPECT_GT(words, 0);
}

TEST_F(WorldTest, TitlesAreToldWholeAsTags)
{
    for (const char* language : {"en", "ja"})
    {
        const auto master = Load(language);
        for (const MstTitleRecord& title : master->Get<MstTitleRecord>())
        {
            const std::string tag = App::Replace(*master, title.Text);
            for (const char* end : {" ", ",", "!", "?", "-", "'", "、", "。"})
                EXPECT_EQ(tag.find(end), tag.npos) << tag;
            EXPECT_GE(tag.find('.'), tag.size() - 1) << tag;
        }
    }
}

TEST_F(WorldTest, AnEndingIsTaggedWithWhoseItIs)
{
    for (const char* language : {"en", "ja"})
    {
        const auto master = Load(language);
        for (const MstDestinyEndingRecord& ending : master->Get<MstDestinyEndingRecord>())
        {
            if (ending.HashTagKeyChara.empty())
                continue;
            const auto destiny = master->Get<MstDestinyRecord>().Get(ending.Id);
            const auto route = master->Get<MstDestinyRouteRecord>().Find(
                [&](const auto& row) { return row.Id == destiny->RouteId && row.RouteType == ending.RouteType; });
            const auto keyChara = master->Get<MstDestinyCharaRecord>().GetSet(route->DestinyCharaId).front();
            EXPECT_EQ(ending.HashTagKeyChara, master->Get<MstCharaRecord>().Get(keyChara->CharaId)->DisplayName);
        }
    }
}

TEST_F(WorldTest, PlayersCanWriteNamesAsTheyAreWritten)
{
    const auto master = Load("en");
    for (const char* text : {"Jean-Luc", "O'Brien", "It’s 5:30; bring soup (100%).", "タリー：『またね〜』"})
        EXPECT_TRUE(WordCheckUtil(*master).IsValidWhiteListCheck(text)) << text;
}
