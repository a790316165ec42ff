/*
 * Checks what follows a fight: the result page, levels and gold being counted up, chests, the
 * report of damages, and effects that end or play by themselves. No fight is run; a test fills in
 * the setting, and Show hands it to the BattleManager with an outcome, makes the page and lets one
 * second pass. From then on the tests press buttons or let time go by and read which objects are
 * active and what their labels say. The last two tests need no page and build small objects from
 * JSON.
 */
#include "assets/AssetManager.hpp"
#include "battle/flow/BattleManager.hpp"
#include "battle/productions/BattleResult.hpp"
#include "battle/report/BattleReport.hpp"
#include "core/util/SceneObjectExtensions.hpp"
#include "data/user/ItemSubParams.hpp"
#include "hub/DataManager.hpp"
#include "hub/party/ClientPartyBattleResult.hpp"
#include "kit/rewards/TreasureResultList.hpp"
#include "records/master/item.hpp"
#include "storage/MasterdataManager.hpp"
#include "tests/art/Shelf.hpp"
#include "tests/battle/BattleCanvasTest.hpp"
#include "tests/NoPictures.hpp"
#include "tests/Parse.hpp"
#include "tests/Texts.hpp"
#include "ui/UIUtil.hpp"

using namespace App;

namespace
{

using BattleConstants::BattleResultEnum;

// The page after a fight, without the fight.
class OutcomeTest : public BattleCanvasTest
{
protected:
    void SetUp() override
    {
        BattleCanvasTest::SetUp();
        (new SceneObject)->Add<BattleManager>();
        (new SceneObject)->Add<MasterdataManager>();
        (new SceneObject)->Add<DataManager>();
        // Most tests look at texts and at what is active, so the page can do without pictures. The
        // one that needs them replaces this again.
        StartWithoutPictures();
    }
    Handle<BattleResult> Show(const Ref<BattleBasicData>& setting, BattleResultEnum result)
    {
        // The setting and then the outcome have to be in place before the page is made, as it
        // picks its look by them. The second that follows is part of all later timings in the
        // tests.
        BattleManager::Instance()->Prepare(setting);
        BattleManager::Instance()->SetResult(result);
        const auto page = Make<BattleResult>("battle/BattleResult");
        RunSeconds(1);
        return page;
    }
    static bool IsSeen(const SceneObject* object, const char* name)
    {
        // An object counts as seen when its parents are active too, so a sign inside a hidden part
        // is not seen. A child of that name has to exist.
        return FindObjectInChildren(const_cast<SceneObject*>(object), name)->IsActiveInTree();
    }
};

// Lets a member at level 1 gain experience and keeps the levels before and after it, worked out by
// the same code as in the game. With 0 both are the same, which stands for someone who learned
// nothing.
ClientPartyBattleResult::UnitResult Learner(int64_t styleId, int64_t charaId, int64_t exp)
{
    const auto& master = MasterdataAccessor::Instance();
    ClientPartyBattleResult::UnitResult unit{
        .CharaId = charaId, .StyleId = styleId, .StyleInitRarityWhenAcquisition = 1};
    CalcCharaLv::LvData start;
    start.CharaId = charaId;
    start.Lv = 1;
    start.MaxLv = 50;
    // At the very beginning of level 1 all that level 2 costs is still missing.
    start.NextExp = CalcCharaLv::GetNeedExp(master, charaId, 2);
    start.RequestAddExp = exp;
    const auto levels = CalcCharaLv::CalcLv(master, {start});
    unit.CharaBeforeLvData = levels.ResultLvs.front().BeforeLvData;
    unit.CharaAfterLvData = levels.ResultLvs.front().AfterLvData;
    return unit;
}

} // namespace

// Win, Lose and TimeUp have a page that stays open after the first second. Break and None have
// none to show and are finished at once, so whoever waits for the page can go on.
TEST_F(OutcomeTest, EachOutcomeHasItsPage)
{
    const std::tuple<BattleResultEnum, const char*, bool> cases[] = {{BattleResultEnum::Win, "Win", false},
        {BattleResultEnum::Lose, "Lose", false}, {BattleResultEnum::TimeUp, "TimeUp", false},
        {BattleResultEnum::Break, "", true}, {BattleResultEnum::None, "", true}};
    for (const auto& [outcome, shown, isFinished] : cases)
    {
        const auto page = Show(MakeRef<BattleBasicData>(), outcome); // also a win that brings nothing
        std::string seen;
        // The names are strung together, so two parts that show at the same time fail as well, for
        // example as "WinLose".
        for (const char* name : {"Win", "Lose", "TimeUp"})
            seen += IsSeen(page->GetSceneObject(), name) ? name : "";
        EXPECT_EQ(seen, shown);
        EXPECT_EQ(page->IsFinish(), isFinished) << shown;
        // The next page is searched by the same names and should be the one that is there.
        page->GetSceneObject()->Destroy();
    }
}

TEST_F(OutcomeTest, WhoeverLearnedIsCountedUpToTheNewLevel)
{
    using enum MstPartyUnitPositionEnum;
    const auto setting = MakeRef<BattleBasicData>();
    setting->UseAutoBattleResult = true;
    setting->ClientPartyBattleResult = MakeRef<ClientPartyBattleResult>();
    setting->ClientPartyBattleResult->AddGold = 340;
    // One learns and one does not, so each sign on the page has a case where it shows and one
    // where it must stay away.
    setting->ClientPartyBattleResult->UnitResults = {
        {Main1, Learner(Tarry, 11010, 900)}, {Main2, Learner(Gorm, 11011, 0)}};
    const auto& units = setting->ClientPartyBattleResult->UnitResults;
    // The count has to pass several levels, otherwise stopping at the first would go unnoticed.
    ASSERT_GT(units.at(Main1).CharaAfterLvData.Lv, 3);

    const auto page = Show(setting, BattleResultEnum::Win);
    const SceneObject* list = FindObjectInChildren(page->GetSceneObject(), "CharacterList");
    ASSERT_EQ(list->Children().size(), 3u); // and the spirit's place
    const SceneObject *learner = list->Children()[0], *other = list->Children()[1];
    EXPECT_FALSE(IsSeen(other, "ExpText"));
    // With the second in Show that makes 3.5 s, by which time the counting is over but the page
    // still waits.
    RunSeconds(2.5f);
    EXPECT_EQ(TextOf(learner, "TextLevel"), "Lv." + std::to_string(units.at(Main1).CharaAfterLvData.Lv));
    EXPECT_TRUE(IsSeen(learner, "LevelUp"));
    EXPECT_FALSE(IsSeen(other, "LevelUp"));
    EXPECT_EQ(TextOf(page->GetSceneObject(), "TextGold"), "340");
    EXPECT_FALSE(page->IsFinish());
    // After 8.5 s in all the page closes by itself, as it has to with the automatic result.
    RunSeconds(5);
    EXPECT_TRUE(page->IsFinish()); // nobody has tapped
}

// The close list names the four places that hold a chest. Before them come the spirit material and
// the basic item, after them the weapon material, all without a chest. Among the chests the model
// decides: two of model 1, then 10, then the unknown 77. The order does not depend on the order in
// which the items were passed in.
TEST_F(OutcomeTest, ChestsComeInOneOrder)
{
    using enum MstItemTypeEnum;
    const auto item = [](MstItemTypeEnum type, int64_t id, int64_t model = 0)
    {
        // The count equals the id, so the number on an icon tells which item is in that place.
        ItemModel made{.ItemType = type, .ItemId = id, .ItemCount = id};
        SetTreasureModelId(made, model);
        return MakeRef<ItemModel>(made);
    };
    const auto list =
        Instantiate(Template::Find("battle/BattleResult"), _canvas)->GetInChildren<TreasureResultList>(true);
    // No result is set here that would open this part, and IsSeen needs active parents.
    FindObjectInChildren(_canvas, "Win")->SetActive(true);
    // a chest that no row knows comes after the others
    list->Initialize({item(WeaponMaterial, 1), item(Weapon, 6001, 77), item(DungeonItem, 4, 10), item(Weapon, 6001, 1),
                         item(Weapon, 3001, 1), item(BasicItem, 40), item(SpiritMaterial, 2)},
        {});
    EXPECT_EQ(list->GetCloseIndexList(), (std::vector{2, 3, 4, 5}));
    // Each closed chest is put on show before they are all opened at once.
    for (const int chest : list->GetCloseIndexList())
        list->SetDisplay(chest, true);
    list->OpenAll();
    EXPECT_TRUE(list->IsOpenAll());
    RunSeconds(0.1f);
    std::string counts;
    const SceneObject* items = FindObjectInChildren(list->GetSceneObject(), "Items");
    // One mark for each place: the number of an item, W for a weapon, which has no number here,
    // and a dash where neither icon is seen.
    for (const SceneObject* cell : items->Children())
        counts += IsSeen(cell, "ItemIcon")
            ? TextOf(FindObjectInChildren(const_cast<SceneObject*>(cell), "ItemIcon"), "Number") + " "
            : IsSeen(cell, "WeaponIcon") ? "W "
                                         : "- ";
    EXPECT_EQ(counts, "2 40 W W 4 W 1 ");
}

TEST_F(OutcomeTest, TheCoatThatAFightIsAboutIsSeen)
{
    // The SetUp began without pictures. The old manager has to be gone, which takes a frame,
    // before the shelf brings in its own.
    AssetManager::Instance()->GetSceneObject()->Destroy();
    FrameLoop::RunFrame();
    Shelf::Start();
    Shelf::IsOpen = true;
    Shelf::Make = [](const std::string& path)
    {
        // The list of offsets has to be the real one, as the page reads where to put the picture;
        // for the others an empty picture is enough.
        return path.ends_with("DisplayOffsetList.asset")
            ? std::vector{Asset("offsets", Template::Find("living/DisplayOffsetList"))}
            : std::vector{Asset("picture", MakeRef<const Picture>())};
    };
    // Without a style to be about, the image has to be switched off, or an empty area would be
    // drawn.
    for (const bool isAboutOne : {false, true})
    {
        const auto setting = MakeRef<BattleBasicData>();
        if (isAboutOne)
            setting->BattleRarityBreakSetting = {.StyleId = Tarry};
        const auto page = Show(setting, BattleResultEnum::Lose);
        const SceneObject* picture = FindObjectInChildren(page->GetSceneObject(), "Figure")->Children().front();
        EXPECT_EQ(picture->Get<Image>()->IsEnabled(), isAboutOne);
        page->GetSceneObject()->Destroy();
    }
}

// The report is built from the totals when it is opened, not when the page is made. Three fights
// follow each other and each report is opened twice: totals left from an earlier fight or rows
// added a second time would change the sums.
TEST_F(OutcomeTest, TheReportTellsWhatEverybodyDid)
{
    using enum MstPlayerSkillSlotEnum;
    using Damage = BattleTotalizingData::DamageType;
    const auto setting = MakeRef<BattleBasicData>();
    setting->PartyData = FightOrder::MakeCrew(5);
    // One member has fallen and dealt no damage, yet has a card marked as dead and a row with 0.
    setting->PartyData->Units[MstPartyUnitPositionEnum::Main2]->Status->Hp = 0;
    setting->EnemySetDatas = {EnemySetData::CreateDummyBattle(1000041)};
    setting->SnsQuestData = {.QuestName = "No Change Given", .TitleName = "Farlamp"};
    const auto member = [&](MstPartyUnitPositionEnum position) -> BattleTotalizingData::Member
    {
        // Damage is kept by style and user, not by position, so both have to match the crew for it
        // to be found again.
        const auto& unit = setting->PartyData->Units.at(position);
        return {unit->Style->StyleId, unit->UserId};
    };

    for (const auto& [outcome, shown] :
        {std::pair(BattleResultEnum::Win, "Win"), {BattleResultEnum::Lose, "Lose"}, {BattleResultEnum::Win, "Win"}})
    {
        const auto page = Show(setting, outcome);
        // Taken anew in each round, since Show has prepared another fight. The page is open by
        // now, but the report is not.
        auto& totals = BattleManager::Instance()->Result()->BattleTotalizingData;
        totals.AddDamagePlayer(member(MstPartyUnitPositionEnum::Main1), Slot1, 300, 300, Damage::Normal);
        totals.AddDamagePlayer(member(MstPartyUnitPositionEnum::Main3), Slot1, 900, 900, Damage::Normal);
        totals.AddDamagePlayer(
            member(MstPartyUnitPositionEnum::Main3), Slot3, 5'000'000'000, 5'000'000'000, Damage::Critical);
        // The second opening must show the same as the first.
        for (int opened = 0; opened < 2; ++opened)
        {
            FindObjectInChildren(page->GetSceneObject(), "ButtonReport")->Get<AppButton>()->OnClick();
            RunSeconds(0.2f);
            const SceneObject* report = FindObjectInChildren(page->GetSceneObject(), "BattleReport");
            ASSERT_TRUE(report->IsActiveInTree());
            EXPECT_TRUE(TextOf(report, "SubTitle").starts_with("Farlamp · No Change Given: "));
            EXPECT_TRUE(IsSeen(report, shown));
            EXPECT_EQ(FindObjectInChildren(const_cast<SceneObject*>(report), "Foes")->Children().size(), 3u);
            std::string fallen;
            // One character for each card, so the fallen one has to be in the second place and in
            // no other.
            for (const SceneObject* card :
                FindObjectInChildren(const_cast<SceneObject*>(report), "Friends")->Children())
                fallen += IsSeen(card, "Dead") ? "x" : "-";
            EXPECT_EQ(fallen, "-x-");

            FindObjectInChildren(const_cast<SceneObject*>(report), "ButtonDetail")->Get<AppButton>()->OnClick();
            RunSeconds(0.2f);
            std::string damages;
            for (const SceneObject* row : FindObjectInChildren(const_cast<SceneObject*>(report), "Items")->Children())
                damages += TextOf(row, "TextTotalDamage") + " ";
            // Rows are sorted by damage. Main3 has 900 + 5,000,000,000, a sum that does not fit
            // into 32 bits, then come Main1 with 300 and Main2 with 0.
            EXPECT_EQ(damages, "5,000,000,900 300 0 ");
            const SceneObject* best =
                FindObjectInChildren(const_cast<SceneObject*>(report), "Items")->Children().front();
            // The damage of Slot3 appears in the object named Slot4. It makes up nearly
            // everything, so its gauge is full, while 900 out of five billion is far below a
            // hundredth.
            EXPECT_FLOAT_EQ(
                FindObjectInChildren(const_cast<SceneObject*>(best), "Slot4")->Get<QelUIGauge>()->Value(), 1);
            EXPECT_LT(FindObjectInChildren(const_cast<SceneObject*>(best), "Slot2")->Get<QelUIGauge>()->Value(), 0.01f);

            FindObjectInChildren(const_cast<SceneObject*>(report), "BackButton")->Get<AppButton>()->OnClick();
            RunSeconds(0.2f);
            // Going back closes the report and leaves the page open, so it can be asked for again.
            EXPECT_FALSE(report->IsActiveInTree());
            EXPECT_FALSE(page->IsFinish());
        }
        page->GetSceneObject()->Destroy();
    }
}

// ---- what ends or plays by itself

TEST_F(OutcomeTest, EffectsEndByThemselves)
{
    // The longer of the two times counts: 2 beats 1 in A, 3 beats 2 in B. Particles that loop have
    // no end, so in C the duration decides alone. D has no duration and ends with its clip.
    const std::tuple<const char*, float> cases[] = {
        {R"({"name": "A", "AutoKillEffect": {"duration": 1}, "ParticleSystem": {"Duration": 2}})", 2},
        {R"({"name": "B", "AutoKillEffect": {"duration": 3}, "ParticleSystem": {"Duration": 2}})", 3},
        {R"({"name": "C", "AutoKillEffect": {"duration": 0.5}, "ParticleSystem": {"Duration": 9, "IsLooping": true}})",
            0.5f},
        {R"({"name": "D", "AutoKillAnimation": {"clipPlayer": "D"}, "ClipPlayer": {"clips": {"Default": {"length": 1}}}})",
            1},
    };
    for (const auto& [source, seconds] : cases)
    {
        const Handle<SceneObject> effect = Instantiate(ParseTemplate(source));
        // The effect is looked at 0.1 s before its end and 0.2 s after it, which leaves room for
        // the length of a frame.
        RunSeconds(seconds - 0.1f);
        EXPECT_TRUE(effect) << source;
        RunSeconds(0.3f);
        EXPECT_FALSE(effect) << source;
    }
}

// Quick is due at 1.5 s, while Slow runs from 1 to 3. It must neither cut Slow short nor be
// dropped, so it runs from 3 to 4.
TEST_F(OutcomeTest, AClipWhoseTimeComesDuringAnotherFollowsIt)
{
    const auto source = R"({"name": "Bell", "ClipPlayer": {"clips": {"Slow": {"length": 2}, "Quick": {"length": 1}}},
        "AnimationSchedule": {"animationScheduleDatas": [{"Time": 1, "Name": "Slow"}, {"Time": 1.5, "Name": "Quick"}]}})";
    const auto player = Instantiate<ClipPlayer>(ParseTemplate(source));
    // The first numbers are steps that add up to 0.9, 2 and 3.5 s. At 2 s Slow is half way
    // through, at 3.5 s Quick is.
    const std::tuple<float, float, float> moments[] = {{0.9f, 0, 0}, {1.1f, 0.5f, 0}, {1.5f, 1, 0.5f}};
    for (const auto& [seconds, slow, quick] : moments)
    {
        RunSeconds(seconds);
        EXPECT_NEAR(UIUtil::GetNormalizedTime(player, "Quick"), quick, 0.15f);
        // Slow is looked at as long as Quick has not begun.
        if (quick == 0)
            EXPECT_NEAR(UIUtil::GetNormalizedTime(player, "Slow"), slow, 0.1f);
    }
}
