/*
 * Checks what an ability panel is called, gives, costs and waits for, and which skills end up in a
 * style's slots. The fixture's constructor fills the master tables and runs anew for each test, so
 * a test may replace a table without harm to the next. Rows hang together by id: a style names its
 * panel set, the set's rows name panels, cost curves and conditions, and panels name skills,
 * abilities or statuses. A changed id or number in the constructor therefore moves expectations in
 * several tests.
 */
#include "data/queries/ability/AbilityPanelUtil.hpp"
#include "data/queries/ability/MstAbilityPanelRecordExtensions.hpp"
#include "data/queries/ability/MstAbilityPanelSetRecordExtensions.hpp"
#include "data/queries/style/ClientSkillData.hpp"
#include "data/queries/style/MstPlayerStyleRecordExtensions.hpp"
#include "data/rules/common/RuleError.hpp"
#include "records/master/ability.hpp"
#include "records/master/ability_panel.hpp"
#include "records/master/chara.hpp"
#include "records/master/common.hpp"
#include "records/master/message_ids.hpp"
#include "records/master/player_style.hpp"
#include "records/master/quest.hpp"
#include "records/master/skill.hpp"
#include "records/master/spirit.hpp"
#include "records/master/text.hpp"
#include "records/user/chara.hpp"
#include "records/user/gear.hpp"
#include "tests/Main.hpp"
#include "tests/queries/FakePlayer.hpp"
#include "tests/rules/Rows.hpp"

using namespace App;
using enum MstAbilityPanelTypeEnum;
using Slot = MstPlayerSkillSlotEnum;

// Coat 100 with a board of skills, a status and an ability; coat 200 of the same person shares one panel.
class PanelTest : public testing::Test
{
protected:
    MasterdataAccessor master;
    FakePlayer player;

    PanelTest()
    {
        Put<MstMessageRecord>(master,
            {{.MsgType = MstMessageTypeEnum::Acquired, .Ja = {"sewn"}},
                {.MsgType = MstMessageTypeEnum::NonAcquired, .Ja = {"not yet"}},
                {.MsgType = MstMessageTypeEnum::ConditionRarity, .Ja = {"{0} buttons"}},
                {.MsgType = MstMessageTypeEnum::ConditionLinkPanel, .Ja = {"{0} at {1}"}},
                {.MsgType = MstMessageTypeEnum::ConditionCommonAbility, .Ja = {"elsewhere"}}});
        Put<MstCharaStatusTypeParamRecord>(
            master, {{.StatusType = MstCharaStatusTypeEnum::Strength, .DisplayName = {"Strength"}}});
        // A format with a slot goes before the general one of its type. Slot4 and the first
        // ability slot have their own, the others fall back.
        Put<MstAbilityPanelNameFormatRecord>(master,
            {{.PanelType = SkillUp, .DisplayNameFormat = {"Skill {0}"}},
                {.PanelType = SkillUp, .SkillSlot = Slot::Slot4, .DisplayNameFormat = {"Wind"}},
                {.PanelType = StatusUp, .DisplayNameFormat = {"More {0}"}},
                {.PanelType = AbilityUp, .DisplayNameFormat = {"Habit {0}"}},
                {.PanelType = AbilityUp, .AbilitySlot = 1, .DisplayNameFormat = {"First: {0}"}}});
        Put<MstAbilityPanelRecord>(master,
            {{.Id = 1, .PanelType = SkillUp, .SkillId = 11, .SkillSlot = Slot::Slot2},
                {.Id = 2, .PanelType = SkillUp, .SkillId = 12, .SkillSlot = Slot::Slot1},
                {.Id = 3, .PanelType = StatusUp, .StatusType = MstCharaStatusTypeEnum::Strength, .StatusAddValue = 5},
                {.Id = 4, .PanelType = AbilityUp, .AbilityId = 21, .AbilitySlot = 1},
                {.Id = 5, .PanelType = AbilityUp, .AbilityId = 21, .AbilitySlot = 2},
                {.Id = 6, .PanelType = SkillUp, .SkillId = 13, .SkillSlot = Slot::Slot4}});
        // Set 10 belongs to style 100 and set 20 to style 200. Panel 2 starts at level 1 although
        // it is linked to panel 1 at level 2, which lets the skill test see it open while the lock
        // test still gets a reason.
        Put<MstAbilityPanelSetRecord>(master,
            {{.Id = 10, .PlayerRarityId = 3, .PanelId = 1, .MaxLv = 5, .PointId = 1},
                {.Id = 10,
                    .PlayerRarityId = 3,
                    .PanelId = 2,
                    .InitLv = 1,
                    .MaxLv = 5,
                    .PointId = 1,
                    .LinkPanelId = 1,
                    .LinkPanelLevel = 2},
                {.Id = 10, .PlayerRarityId = 4, .PanelId = 3, .MaxLv = 4, .PointId = 1},
                {.Id = 10, .PlayerRarityId = 3, .PanelId = 4, .MaxLv = 4, .PointId = 1, .CondId = 1},
                {.Id = 10, .PlayerRarityId = 3, .PanelId = 5, .MaxLv = 4, .PointId = 1, .CondId = 2},
                {.Id = 20, .PlayerRarityId = 3, .PanelId = 6, .CommonFlag = 1, .InitLv = 1, .PointId = 1}});
        // Levels stand out of order on purpose: the costs are 2, 4 and 9 for levels 1, 2 and 3,
        // and reading them in row order would give other sums.
        Put<MstAbilityPanelPointRecord>(master,
            {{.Id = 1, .Lv = 3, .NeedPoint = 9}, {.Id = 1, .Lv = 1, .NeedPoint = 2},
                {.Id = 1, .Lv = 2, .NeedPoint = 4}});
        // The empty first row has id 0, the one that board rows without a CondId point to.
        Put<MstAbilityPanelConditionRecord>(master,
            {{}, {.Id = 1, .CondType = MstAbilityPanelConditionTypeEnum::BondPoint, .Bond = 30},
                {.Id = 2, .CondType = MstAbilityPanelConditionTypeEnum::QuestClear, .QuestId = 7}});
        Put<MstAbilityPanelConditionTypeParamRecord>(master,
            {{.CondType = MstAbilityPanelConditionTypeEnum::BondPoint, .Text = {"{0} knots"}},
                {.CondType = MstAbilityPanelConditionTypeEnum::QuestClear, .Text = {"after {0}"}}});
        Put<MstQuestRecord>(master, {{.Id = 7, .DisplayName = {"Supper"}}});
        Put<MstPlayerStyleRecord>(master,
            {{.Id = 100, .CharaId = 1, .AbilityPanelSetId = 10}, {.Id = 200, .CharaId = 1, .AbilityPanelSetId = 20}});
        Put<MstAbilityRecord>(master, {{.Id = 21, .DisplayName = {"Neat Hand"}, .ContainerKeyId = 21}});
        Put<MstSkillRecord>(master,
            {{.Id = 11, .DisplayName = {"Tap"}, .ContainerKeyId = 11}, {.Id = 12, .ContainerKeyId = 12}, {.Id = 13},
                {.Id = 14}});
    }
    // The result of Get is dereferenced unchecked, so the id must be one of the panels put in
    // above.
    const MstAbilityPanelRecord& Panel(int64_t id) { return *master.Get<MstAbilityPanelRecord>().Get(id); }
    // Finds a board row by panel alone, which is enough as long as each panel stands on one row
    // only, as it does here.
    Ref<const MstAbilityPanelSetRecord> OnBoard(int64_t panelId)
    {
        return master.Get<MstAbilityPanelSetRecord>().Find([=](const auto& row) { return row.PanelId == panelId; });
    }
};

TEST_F(PanelTest, HasTheNameOfItsSlot)
{
    // Each text is the panel name with the info name in brackets. Panel 6 has empty brackets
    // because skill 13 has no name, and its format has no place for a number. Panel 5 gets its
    // slot number where panel 4, by its own format, gets the ability's name.
    const std::pair<int64_t, const char*> names[] = {{1, "Skill 2 (Tap)"}, {6, "Wind ()"},
        {3, "More Strength (More Strength)"}, {4, "First: Neat Hand (Neat Hand)"}, {5, "Habit 2 (Neat Hand)"}};
    for (const auto& [id, name] : names)
        EXPECT_EQ(GetPanelName(&Panel(id), master) + " (" + GetInfoName(&Panel(id), master) + ")", name);
}

TEST_F(PanelTest, SaysWhatALevelGives)
{
    using Lv = MstAbilityLvEffectEnum;
    using Status = MstCharaStatusTypeEnum;
    // Growth starts after the first level, so level 3 adds twice: 1000 + 2 × 250 = 1500, shown as
    // 15%. Agility is a plain number, 4 + 2 × 1 = 6, while Critical is a rate, 300 + 50 = 350,
    // shown as 3.5%. Level 0 and level 1 give the messages for not acquired and acquired instead
    // of a number.
    const struct
    {
        MstAbilityElementRecord Element;
        int32_t Level;
        const char* Text;
    } abilities[] = {
        {{.RateValue = 1000, .LvEffect = Lv::Value, .LvAddValue = 250}, 0, "not yet"},
        {{.RateValue = 1000, .LvEffect = Lv::Value, .LvAddValue = 250}, 1, "sewn"},
        {{.RateValue = 1000, .LvEffect = Lv::Value, .LvAddValue = 250}, 3, "+15<size=50%>%</size>"},
        {{.TargetParam = Status::Agility, .AddValue = 4, .LvEffect = Lv::Value, .LvAddValue = 1}, 3, "+6"},
        {{.TargetParam = Status::Critical, .AddValue = 300, .LvEffect = Lv::Value, .LvAddValue = 50}, 2,
            "+3.5<size=50%>%</size>"},
        {{.RateValue = 1000, .LvAddValue = 250}, 3, ""}, // doesn't grow
    };
    // Two elements share the container, but only the second has the level flag. Element 3 has no
    // row at all, so the text has to come from element 4.
    Put<MstAbilityContainerRecord>(master, {{.Id = 21, .ElementId = 3}, {.Id = 21, .ElementId = 4, .LvEffectFlag = 1}});
    // Taken by copy, since the table of cases is const and the element still needs the id that the
    // container names.
    for (auto [element, level, text] : abilities)
    {
        element.Id = 4;
        Put<MstAbilityElementRecord>(master, {element});
        EXPECT_EQ(GetAbilityEffectText(Panel(4), level, master), text);
    }

    // Level 3 is worth 1000 + 2 × 250 = 1500. A skill shows only its gain over level 1, 500 or 5%,
    // where the ability above showed its whole value.
    Put<MstSkillContainerRecord>(master, {{.Id = 11, .SkillElementId = 1, .LvEffectFlag = 1}});
    Put<MstSkillElementRecord>(
        master, {{.Id = 1, .RateValue = 1000, .LvEffect = MstSkillLvEffectEnum::Value, .LvAddValue = 250}});
    EXPECT_EQ(GetSkillEffectText(Panel(1), 3, master), "+5<size=50%>%</size>") << "more than the first level";

    EXPECT_EQ(GetStatusEffectText(Panel(3), 0, master), "not yet");
    // With zeros the text still shows what one step gives, 5, where GetStatusEffectText says that
    // nothing is acquired. With 3 it is 3 × 5 = 15.
    EXPECT_EQ(GetEffectText(&Panel(3), 100, 0, 0, master), "Strength +5");
    EXPECT_EQ(GetEffectText(&Panel(3), 100, 1, 3, master), "Strength +15");
}

TEST_F(PanelTest, CostsItsCurveAndThenTheLastStepAgain)
{
    const auto cost = [&](int64_t panelId, int32_t from, int32_t to)
    { return GetNeedPoint(*OnBoard(panelId), master, from, to); };
    // The start level is already paid for: 0 to 2 costs 2 + 4 = 6. From 2 to 5 the curve has only
    // level 3 left, so its 9 is paid three times, 27. Panel 4 stops at level 4 and pays it twice,
    // 18.
    EXPECT_EQ(cost(1, 2, 2), 0);
    EXPECT_EQ(cost(1, 0, 2), 6);
    EXPECT_EQ(cost(1, 2, 5), 27);
    EXPECT_EQ(cost(4, 2, 5), 18) << "its highest level is 4";
    // This replaces the whole curve table, so the PointId 1 of the board row finds no cost and the
    // query throws instead of calling the level free.
    Put<MstAbilityPanelPointRecord>(master, {{.Id = 2}});
    EXPECT_THROW(cost(1, 0, 1), RuleError);
}

TEST_F(PanelTest, IsThePlayersOwnUnlessOthersAreGiven)
{
    // Six points are the price of the first two levels, 2 + 4, so the level is worked out from
    // points spent.
    player.Data.AbilityPanels =
        Records<AbilityPanelData>({{.StyleId = 100, .RarityId = 3, .PanelId = 1, .UsedPoint = 6}});
    QueryContext::CurrentPlayer = &player;
    const auto level = [&](const AbilityPanelUtil::PlayerPanels& panels)
    { return AbilityPanelUtil::GetPanelLevel(OnBoard(1), 100, panels, master); };
    // Panels left out mean those of the current player, whereas Empty() means a player with none.
    // The two must stay distinct, or a question about someone without panels would be answered
    // with the current player's.
    EXPECT_EQ(level({}), 2);
    EXPECT_EQ(level(AbilityPanelUtil::PlayerPanels::Empty()), 0);
}

TEST_F(PanelTest, SaysWhyItIsLocked)
{
    // The style starts at rarity 3, which is enough for all panels of its board but panel 3, which
    // asks for 4.
    player.Data.PlayerStyles = Records<PlayerStyleData>({{.StyleId = 100, .InitRarityWhenAcquisition = 3}});
    const auto text = [&](int64_t panelId, int64_t shownOn = 100)
    { return GetConditionText(*OnBoard(panelId), shownOn, {.StyleId = 100}, player.Context(master)); };
    EXPECT_EQ(text(1), "") << "nothing but points";
    // The text names the panel that is waited for, not the one asked about: panel 2 needs panel 1,
    // called "Skill 2", at level 2.
    EXPECT_EQ(text(2), "Skill 2 at 2");
    EXPECT_EQ(text(3), "4 buttons");
    EXPECT_EQ(text(4), "30 knots");
    EXPECT_EQ(text(5), "after Supper");
    // Panel 1 is on the board of style 100, so on style 200 it can only be unlocked elsewhere.
    EXPECT_EQ(text(1, 200), "elsewhere");
    // The link is followed backwards here, from panel 1 to the row that waits for it.
    EXPECT_EQ(GetLinkChildAbilityPanelSetRecord(OnBoard(1), master), OnBoard(2));
    EXPECT_EQ(GetStyle(OnBoard(6), master), 200);
}

TEST_F(PanelTest, PutsSkillsInTheirSlots)
{
    using enum Slot;
    Put<MstSpiritRecord>(master, {{.Id = 40003}});
    // Step 1 offers skill 14 for the second and third slots, step 2 for the first. The spirit has
    // evolved once, so if step 2 were used the first slot would change from 12 to 14.
    Put<MstSpiritEvolutionRecord>(master,
        {{.Id = 40003, .Step = 1, .SkillId = 14, .SkillSlot = Slot2},
            {.Id = 40003, .Step = 1, .SkillId = 14, .SkillSlot = Slot3},
            {.Id = 40003, .Step = 2, .SkillId = 14, .SkillSlot = Slot1}});
    const SpiritData spirit{.SpiritId = 40003, .EvolutionCnt = 1};
    const auto style = master.Get<MstPlayerStyleRecord>().Get(100);
    const auto skills = [&](int64_t usedPoint, const SpiritData* with, bool isDisabled)
    {
        const auto panels =
            Records<AbilityPanelData>({{.StyleId = 100, .RarityId = 3, .PanelId = 1, .UsedPoint = usedPoint}});
        return Ids(GetSkillList(style, with, panels, isDisabled, master));
    };
    // Lists run in slot order. Skill 12 is there without points because its panel starts at level
    // 1, and 13 comes from the panel shared by style 200. Two points buy the first level of panel
    // 1 and with it skill 11.
    EXPECT_EQ(skills(0, nullptr, false), (List<int64_t>{12, 13})) << "the second slot isn't open yet";
    EXPECT_EQ(skills(2, nullptr, false), (List<int64_t>{12, 11, 13}));
    EXPECT_EQ(skills(2, &spirit, false), (List<int64_t>{12, 14, 13})) << "it replaces, and fills no empty slot";
    // A disabled spirit is ignored, so the style's own skill 11 is back in the second slot.
    EXPECT_EQ(skills(2, &spirit, true), (List<int64_t>{12, 11, 13}));
    EXPECT_EQ(ClientSkillData::GetDefaultSkillList(100, master).size(), 2u)
        << "without the panel that waits for another";
}
