/*
 * Checks how ability rows become text, conditions, limits and level bonuses. Each test fills a
 * MasterdataAccessor of its own with the few rows that a query follows and compares the answer
 * with one worked out by hand. Rates and chances are stored as hundredths of a percent, so 1500
 * reads as 15%, while strength, turns and points are shown as stored. The last test follows the
 * longest path, from a style through its panel set and panel to an ability, its container and its
 * elements.
 */
#include "data/queries/ability/MstAbilityConditionRecordExtensions.hpp"
#include "data/queries/ability/MstAbilityElementRecordExtensions.hpp"
#include "data/queries/ability/MstAbilityRecordExtensions.hpp"
#include "records/master/ability.hpp"
#include "records/master/ability_panel.hpp"
#include "records/master/chara.hpp"
#include "records/master/common.hpp"
#include "records/master/message_ids.hpp"
#include "records/master/player_style.hpp"
#include "records/master/text.hpp"
#include "records/user/chara.hpp"
#include "tests/Main.hpp"
#include "tests/queries/FakePlayer.hpp"
#include "tests/rules/Rows.hpp"

using namespace App;
using Arg = MstAbilityElementTextArgsEnum;
using Effect = MstAbilityEffectEnum;
using Status = MstCharaStatusTypeEnum;

TEST(Ability, ElementsSayWhatTheyDo)
{
    MasterdataAccessor master;
    Put<MstMessageRecord>(master,
        {{.MsgType = MstMessageTypeEnum::MaxActionNum, .Ja = {"{0} times"}},
            {.MsgType = MstMessageTypeEnum::UseBp, .Ja = {"costs {0}"}},
            {.MsgType = MstMessageTypeEnum::UseHpPercent, .Ja = {"costs {0} %"}}});
    // These bonuses are added to the element's own values before formatting: 1000 + 500 gives 15%,
    // 300 + 50 gives 350, 1200 + 25 gives 12.25% and 2 + 1 gives 3 actions. The cases also show
    // where a bonus is not added: Turn stays at 3 and MaxBattlePoint at 2.
    const AdditionalValue levels{.RateValue = 500, .AddValue = 50, .Turn = 1, .LotteryAction = 25, .ActionNum = 1};
    const struct Case
    {
        // Serves as both the full and the short format, so a difference between the two results
        // comes from the functions and not from the rows.
        const char* Format;
        Arg Param;
        // The same RateValue is a percentage by default but a bare number for StatusChange, and
        // the same AddValue of 350 is 350 for Strength but 3.5% for Critical.
        MstAbilityElementRecord Element;
        // The full text adds the number of actions and a line for the cost, which the short one
        // leaves out. A Bp cost is shown as it is, while an HpRate cost of 2550 is cut down to 25.
        const char *Full, *Short;
    } cases[] = {
        {"+{0}", Arg::RateValue, {.RateValue = 1000}, "+15%", "+15%"},
        {"+{0}", Arg::RateValue, {.Effect = Effect::StatusChange, .RateValue = 1000}, "+15", "+15"},
        {"+{0}", Arg::AddValue, {.TargetParam = Status::Strength, .AddValue = 300}, "+350", "+350"},
        {"+{0}", Arg::AddValue, {.TargetParam = Status::Critical, .AddValue = 300}, "+3.5%", "+3.5%"},
        {"+{0}", Arg::AddValue, {.TargetParam = Status::MaxBattlePoint, .AddValue = 2}, "+2", "+2"},
        {"{0}", Arg::LotteryAction, {.LotteryAction = 1200}, "12.25%", "12.25%"},
        {"{0}", Arg::TurnNum, {.Turn = 3}, "3", "3"},
        {"{0}", Arg::ActionNum, {.ActionNum = 2}, "3 (3 times)", "3"},
        {"Up{0}", Arg::None, {}, "Up", "Up{0}"}, // a short text without an argument stays as it is
        {"{0} {5}", Arg::TurnNum, {}, "", ""}, // more than there are arguments
        {"Hit", Arg::None, {.Cost = 3, .CostType = MstAbilityCostTypeEnum::Bp}, "Hit\ncosts 3", "Hit"},
        {"Hit", Arg::None, {.Cost = 2550, .CostType = MstAbilityCostTypeEnum::HpRate}, "Hit\ncosts 25 %", "Hit"},
    };
    // Copies each case instead of binding by reference, because the element gets its TextId inside
    // the loop while the table of cases is const.
    for (auto [format, param, element, full, shortText] : cases)
    {
        Put<MstAbilityElementTextRecord>(master,
            {{.Id = 7, .FullFormat = {format}, .FullParam1 = param, .ShortFormat = {format}, .ShortParam1 = param}});
        element.TextId = 7;
        EXPECT_EQ(GetFullText(&element, levels, master), full) << format;
        EXPECT_EQ(GetShortText(&element, levels, master), shortText) << format;
    }
    // Neither an element whose text row is missing nor a null element is an error; both give an
    // empty text.
    const MstAbilityElementRecord silent{.TextId = 8};
    EXPECT_EQ(GetFullText(&silent, {}, master) + GetShortText(nullptr, {}, master), "");
}

TEST(Ability, ConditionsCompareAndSpeak)
{
    using enum MstAbilityExpressionEnum;
    using Type = MstAbilityConditionTypeEnum;
    using Param = MstAbilityConditionTextArgsEnum;
    // Zero is the special value here. A value of 0 satisfies neither Multiple nor NotMultiple, and
    // a bound of 0 makes Multiple false and NotMultiple true without a division. AndUp and
    // AndUnder include the bound itself, and an expression of None lets the value through.
    const struct
    {
        MstAbilityExpressionEnum Expression;
        int64_t Bound, Value;
        bool IsValid;
    } cases[] = {{AndUp, 3, 3, true}, {AndUp, 3, 2, false}, {Equal, 3, 4, false}, {AndUnder, 3, 3, true},
        {Multiple, 3, 6, true}, {Multiple, 3, 0, false}, {Multiple, 0, 6, false}, {NotMultiple, 3, 4, true},
        {NotMultiple, 3, 0, false}, {NotMultiple, 0, 6, true}, {MstAbilityExpressionEnum::None, 3, 0, true}};
    for (const auto& [expression, bound, value, isValid] : cases)
        EXPECT_EQ(IsValidValue({.ConditionExpression = expression, .ConditionValue = bound}, value), isValid)
            << NameOf(expression) << " " << bound << " " << value;

    MasterdataAccessor master;
    // The bound is 2550 throughout, so the type of the condition alone decides how it reads: 25.5
    // for a share of hit points, 2550 for a chain count.
    const auto text = [&](const char* format, Type type, Param first, Param second)
    {
        const MstAbilityConditionRecord condition{
            .ConditionType = type, .ConditionValue = 2550, .Text = {format}, .Param1 = first, .Param2 = second};
        return GetText(&condition, master);
    };
    EXPECT_EQ(text("below {0} %", Type::SelfHpValue, Param::ConditionValue, Param::None), "below 25.5 %");
    EXPECT_EQ(text("after {0}", Type::ChainNum, Param::ConditionValue, Param::None), "after 2550");
    EXPECT_EQ(text("{0} {1}", Type::ChainNum, Param::ConditionValue, Param::None), "") << "too few arguments";
    // Without a first argument the format comes back untouched, even though the second one is set.
    // Compare the line before, where formatting is tried and fails, and the text is empty.
    EXPECT_EQ(text("{0} {1}", Type::ChainNum, Param::None, Param::ConditionValue), "{0} {1}") << "no first argument";
}

TEST(Ability, LimitsNameAStyleOrAnEvent)
{
    using enum MstEventTypeEnum;
    // A field left at its default sets no limit: the first two rows accept any style and event,
    // the third looks at the event alone and the fourth at the style alone.
    const MstAbilityLimitRecord none, everywhere{.Id = 1}, escape{.Id = 2, .EventType = Escape},
        own{.Id = 3, .StyleId = 1101000};
    EXPECT_TRUE(IsValid(&none, 5, Rescue) && IsValid(&everywhere, 5, Rescue) && IsValid(&escape, 5, Escape));
    EXPECT_TRUE(IsValid(&own, 1101000, Rescue));
    EXPECT_FALSE(IsValid(&escape, 5, Normal) || IsValid(&own, 1101100, Rescue));

    MasterdataAccessor master;
    Put<MstCharaRecord>(master, {{.Id = 1, .DisplayName = {"Gorm"}}});
    // StyleName needs both tables: the style's own name comes first, then the name of the
    // character that its CharaId points to.
    Put<MstPlayerStyleRecord>(master, {{.Id = 1101100, .DisplayName = {"Apron"}, .CharaId = 1}});
    const MstAbilityLimitRecord named{
        .StyleId = 1101100, .Text = {"only {0}"}, .Param1 = MstAbilityLimitTextArgsEnum::StyleName};
    EXPECT_EQ(GetText(&named, master), "only Apron Gorm");
}

// One coat, whose panel 20 holds ability 5; ability 6 belongs to nobody.
TEST(Ability, GrowsWithItsPanel)
{
    MasterdataAccessor master;
    Put<MstPlayerStyleRecord>(master, {{.Id = 100, .CharaId = 1, .AbilityPanelSetId = 10}});
    Put<MstAbilityPanelSetRecord>(master, {{.Id = 10, .PlayerRarityId = 1, .PanelId = 20, .PointId = 1}});
    Put<MstAbilityPanelRecord>(master, {{.Id = 20, .PanelType = MstAbilityPanelTypeEnum::AbilityUp, .AbilityId = 5}});
    // Points are counted step by step: level 1 takes 5 and level 2 another 5, so 10 used points
    // reach level 2.
    Put<MstAbilityPanelPointRecord>(master, {{.Id = 1, .Lv = 1, .NeedPoint = 5}, {.Id = 1, .Lv = 2, .NeedPoint = 5}});
    Put<MstAbilityRecord>(master, {{.Id = 5, .ContainerKeyId = 50}, {.Id = 6, .ContainerKeyId = 50}});
    // Both rows share the container's Id, so one ability has two elements: 500 grows in value and
    // 501 in chance.
    Put<MstAbilityContainerRecord>(master, {{.Id = 50, .ElementId = 500}, {.Id = 50, .ElementId = 501}});
    Put<MstAbilityElementRecord>(master,
        {{.Id = 500, .RateValue = 1000, .LvEffect = MstAbilityLvEffectEnum::Value, .LvAddValue = 200},
            {.Id = 501, .LotteryAction = 100, .LvEffect = MstAbilityLvEffectEnum::Lottery, .LvAddValue = 10}});

    // Writes each element as its value bonus, a slash and its chance bonus, so the expected
    // strings show how many elements came back as well as what they gained.
    const auto bonuses = [&](int64_t abilityId, int64_t usedPoint, int32_t addLevel)
    {
        const auto panels =
            Records<AbilityPanelData>({{.StyleId = 100, .RarityId = 1, .PanelId = 20, .UsedPoint = usedPoint}});
        std::string text;
        for (const auto& element :
            GetAbilityElementList(master.Get<MstAbilityRecord>().Get(abilityId), master, 100, panels, addLevel))
            text += std::to_string(element.AdditionalValue.RateValue + element.AdditionalValue.AddValue) + "/"
                + std::to_string(element.AdditionalValue.LotteryAction) + " ";
        return text;
    };
    // At level 0 the list itself is empty, which differs from the next case, where level 1 returns
    // both elements with bonuses of zero.
    EXPECT_EQ(bonuses(5, 0, 0), "") << "not raised yet";
    EXPECT_EQ(bonuses(5, 0, 1), "0/0 0/0 ");
    // Level 2 from the points plus 1 added makes level 3. Growth counts from level 1, so two steps
    // give 2 * 200 = 400 and 2 * 10 = 20.
    EXPECT_EQ(bonuses(5, 10, 1), "400/0 0/20 ");
    // Ability 6 uses the same container, but the points spent on panel 20 don't count for it,
    // which leaves just the one added level.
    EXPECT_EQ(bonuses(6, 10, 1), "0/0 0/0 ") << "no panel holds it";
}
