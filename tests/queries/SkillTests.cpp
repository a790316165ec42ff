/*
 * Checks the rules by which a skill is rated, allowed, aimed and described, together with its
 * spell forms and its reach. The queries see fighters through FakeCombatant, whose fields each
 * case sets, and read skills, elements and texts from a local accessor. The battle isn't passed to
 * them: while a FakeBattle is alive it is the current one, so tests that depend on chain, living
 * fighters or range have to declare it first. The lottery's random source is shared in the same
 * way and has to be given back.
 */
#include "data/queries/LotterySource.hpp"
#include "data/queries/skill/MstSkillRecordExtensions.hpp"
#include "records/master/ability.hpp"
#include "records/master/battle.hpp"
#include "records/master/common.hpp"
#include "records/master/enemy.hpp"
#include "records/master/message_ids.hpp"
#include "records/master/text.hpp"
#include "tests/Main.hpp"
#include "tests/queries/FakeCombatant.hpp"
#include "tests/queries/FakePlayer.hpp"
#include "tests/rules/Rows.hpp"
#include "tests/rules/ScriptedRand.hpp"

using namespace App;
using Effect = MstSkillEffectEnum;
using Status = MstCharaStatusTypeEnum;

TEST(Skill, IsWorthWhatItsElementsDoToATarget)
{
    MasterdataAccessor master;
    Put<MstSkillElementRecord>(master,
        {{.Id = 1, .Effect = Effect::Damage, .RateValue = 15000},
            {.Id = 2, .Effect = Effect::Damage, .RateValue = 5000},
            {.Id = 3, .Effect = Effect::DamageBoost, .RateValue = 3000},
            {.Id = 4, .Effect = Effect::Heal, .RateValue = 900}});
    Put<MstAbilityElementRecord>(master, {{.Id = 1, .Effect = MstAbilityEffectEnum::SkillBoost1, .RateValue = 2000}});
    const struct
    {
        std::vector<int64_t> Elements;
        MstPlayerSkillSlotEnum Slot;
        // Both are in ten-thousandths. A resistance of -5000 halves 15000 to 7500, and -12000
        // turns it into 15000 × -0.2 = -3000, so the result isn't held at zero and can turn a hit
        // into its opposite.
        int64_t Resist, Rate;
    } cases[] = {
        {{1, 2, 4}, MstPlayerSkillSlotEnum::Slot2, 0, 20000},
        {{1, 2}, MstPlayerSkillSlotEnum::Slot1, 0, 24000}, // the ability helps the first slot
        {{1, 3, 2}, MstPlayerSkillSlotEnum::None, 0, 26000}, // the boost counts for each blow
        {{1}, MstPlayerSkillSlotEnum::None, -5000, 7500},
        {{1}, MstPlayerSkillSlotEnum::None, -12000, -3000},
    };
    for (const auto& [elements, slot, resist, rate] : cases)
    {
        FakeCombatant attacker, target;
        attacker.Slot = slot;
        attacker.Abilities = {{.AbilityElementId = 1}};
        target.Resist = resist;
        for (const int64_t id : elements)
            attacker.Elements.push_back({.SkillElementId = id});
        EXPECT_EQ(GetDamageRate({}, &attacker, &target, master), rate);
        // Without a target the rate is 0, whatever the elements.
        EXPECT_EQ(GetDamageRate({}, &attacker, nullptr, master), 0);
    }
    // Nobody gave this fighter any elements, and that is an error, not a rate of 0.
    const FakeCombatant stranger;
    EXPECT_THROW(GetDamageRate({}, &stranger, &stranger, master), RuleError);
}

TEST(Skill, WorksWhenItsConditionHolds)
{
    using enum MstSkillConditionTypeEnum;
    using Is = MstSkillExpressionEnum;
    MasterdataAccessor master;
    // Not handed to anything below, but the chain condition reads its count from here.
    FakeBattle battle;
    battle.Chain = 6;
    FakeCombatant owner, other;
    owner.Hp = 7;
    owner.SkillsInARow = 1;
    other.Hp = 5;
    // About 5.75 away from the origin, yet a distance of exactly 5 holds below, so the fraction is
    // dropped and not rounded.
    other.Position = {3, 0, 4.9f};
    other.Ailments = {MstStatusAilmentEnum::Sleep};
    // Values are finer than the health they are held against: 7 health stands at 7000 and 5 at
    // 5000, and both bounds include their own value. ComboNum 2 holds while SkillsInARow is 1, so
    // one more is counted. A multiple of 0 doesn't hold, whatever the chain is.
    const struct
    {
        MstSkillConditionRecord Condition;
        bool HoldsForOther, HoldsAlone;
    } cases[] = {
        {{.ConditionType = SelfHpValue, .ConditionExpression = Is::AndUp, .ConditionValue = 7000}, true, true},
        {{.ConditionType = SelfHpValue, .ConditionExpression = Is::AndUp, .ConditionValue = 7001}, false, false},
        {{.ConditionType = OtherHpValue, .ConditionExpression = Is::AndUnder, .ConditionValue = 5000}, true, true},
        {{.ConditionType = OtherHpValue, .ConditionExpression = Is::AndUnder, .ConditionValue = 4999}, false, true},
        {{.ConditionType = OtherStatusAilment, .StatusAilment = MstStatusAilmentEnum::Sleep}, true, true},
        {{.ConditionType = OtherStatusAilment, .StatusAilment = MstStatusAilmentEnum::Curse}, false, true},
        {{.ConditionType = OtherEnemyType}, false, true}, // a friend is no enemy of any type
        {{.ConditionType = ChainNum, .ConditionExpression = Is::Multiple, .ConditionValue = 3}, true, true},
        {{.ConditionType = ChainNum, .ConditionExpression = Is::Multiple, .ConditionValue = 0}, false, false},
        {{.ConditionType = ComboNum, .ConditionExpression = Is::Equal, .ConditionValue = 2}, true, true},
        {{.ConditionType = TargetNum, .ConditionExpression = Is::Multiple, .ConditionValue = 1}, false,
            false}, // none hit
        {{.ConditionType = MstSkillConditionTypeEnum::Direction, .Direction = MstBattleDirectionEnum::Front}, false,
            true},
        {{.ConditionType = DistanceToTarget, .ConditionExpression = Is::Equal, .ConditionValue = 5}, true, true},
    };
    // With nobody on the other side, conditions about the other one count as met, even those that
    // fail for the one given here. Conditions about the owner, the chain or the number of targets
    // give the same answer either way.
    for (const auto& [condition, holdsForOther, holdsAlone] : cases)
    {
        EXPECT_EQ(IsValid(&condition, &owner, &other, master), holdsForOther) << NameOf(condition.ConditionType);
        EXPECT_EQ(IsValid(&condition, &owner, nullptr, master), holdsAlone) << NameOf(condition.ConditionType);
    }

    // An element that needs a spell stays out until its owner has cast one.
    const MstSkillElementRecord afterSpell{.NeedSpell = 1};
    EXPECT_FALSE(IsValid(&afterSpell, &owner, &other, master));
    owner.HasSpelled = true;
    EXPECT_TRUE(IsValid(&afterSpell, &owner, &other, master));
}

TEST(Skill, TellsWhyItCantBeUsed)
{
    MasterdataAccessor master;
    Put<MstSkillContainerKeyRecord>(master, {{.Id = 1, .Target = MstSkillTargetEnum::OwnSideExcludeSelf}});
    // The curse makes skills dearer: a cost of 4, normally within reach, no longer fits into the 5
    // that the user has.
    Put<MstStatusAilmentParamRecord>(master, {{.StatusAilment = MstStatusAilmentEnum::Curse, .Param = 2}});
    FakeBattle battle;
    // Each call starts from a fresh user, so a change made for one case can't leak into the next.
    const auto status = [&](const MstSkillRecord& skill, auto&& change)
    {
        FakeCombatant user;
        change(user);
        return GetSkillStatus(skill, user, master);
    };
    const auto asIs = [](FakeCombatant&) {};
    EXPECT_EQ(status({.Cost = 5}, asIs), SkillStatus::Valid);
    EXPECT_EQ(status({.Cost = 6}, asIs), SkillStatus::NotEnoughBp);
    EXPECT_EQ(status({.Cost = 4}, [](auto& user) { user.Ailments = {MstStatusAilmentEnum::Curse}; }),
        SkillStatus::NotEnoughBp);
    // Enemies don't pay with points, so the cost that stopped the player's side passes.
    EXPECT_EQ(status({.Cost = 6}, [](auto& user) { user.Side = ActorGroup::Enemy; }), SkillStatus::Valid);
    // Cost and earlier loss of maximum health are added in ten-thousandths. 8999 + 1000 leaves a
    // remnant and passes, while 9000 + 1000 would take all of it and is refused.
    EXPECT_EQ(status({.HpCost = 1000}, [](auto& user) { user.MaxHpPenalty = 8999; }), SkillStatus::Valid);
    EXPECT_EQ(status({.HpCost = 1000}, [](auto& user) { user.MaxHpPenalty = 9000; }), SkillStatus::NotEnoughMaxHp);
    EXPECT_EQ(status({.TriggerType = MstSkillTriggerTypeEnum::OverDrive}, asIs), SkillStatus::NotEnoughOverDrive);
    EXPECT_EQ(status({}, [](auto& user) { user.IsStunned = true; }), SkillStatus::CannotActivate);
    EXPECT_EQ(status({.ContainerKeyId = 1}, asIs), SkillStatus::Valid);
    battle.Living = 1;
    EXPECT_EQ(status({.ContainerKeyId = 1}, asIs), SkillStatus::CannotActivate) << "for others, and there are none";
}

TEST(Skill, FindsItsTargets)
{
    using enum MstSkillTargetEnum;
    MasterdataAccessor master;
    FakeCombatant user, friendly, foe, boss;
    foe.Side = boss.Side = ActorGroup::Enemy;
    boss.IsBig = true;
    // Names come in the fixed order of the list, each with a space after it, so one string compare
    // shows both who is hit and who isn't. The key row is replaced on each call, so the kind asked
    // for is the only one there.
    const auto targets = [&](MstSkillTargetEnum kind, bool isLockOn)
    {
        Put<MstSkillContainerKeyRecord>(master, {{.Id = 1, .Target = kind}});
        const MstSkillRecord skill{.ContainerKeyId = 1};
        std::string names;
        for (const auto& [name, target] :
            {std::pair("user ", &user), {"friend ", &friendly}, {"foe ", &foe}, {"boss ", &boss}})
            if (IsValidTarget(&skill, &user, target, isLockOn, master))
                names += name;
        return names;
    };
    EXPECT_EQ(targets(Invalid, false), "");
    EXPECT_EQ(targets(All, false), "user friend foe boss ");
    EXPECT_EQ(targets(Self, false), "user ");
    EXPECT_EQ(targets(OwnSide, false), "user friend ");
    EXPECT_EQ(targets(OwnSideExcludeSelf, false), "friend ");
    EXPECT_EQ(targets(OtherSide, true), "foe boss ");
    // Being big is what makes the fourth fighter a boss; the ordinary foe on the same side isn't
    // hit.
    EXPECT_EQ(targets(Boss, false), "boss ");
    user.Ailments = {MstStatusAilmentEnum::Berserker};
    user.Nearest = &foe;
    EXPECT_EQ(targets(OtherSide, true), "foe ") << "goes for the nearest";
    // Both ailments force a target, and Attention goes first: the sender is the boss while the
    // nearest is still the foe.
    user.Ailments = {MstStatusAilmentEnum::Attention, MstStatusAilmentEnum::Berserker};
    user.Sender = &boss;
    EXPECT_EQ(targets(OtherSide, true), "boss ") << "goes for whoever called";
    EXPECT_EQ(targets(OtherSide, false), "foe boss ") << "only who is aimed at depends on it";
}

TEST(Skill, ElementsSayWhatTheyDo)
{
    using enum MstSkillElementTextArgsEnum;
    MasterdataAccessor master;
    Put<MstMessageRecord>(master,
        {{.MsgType = MstMessageTypeEnum::All, .Ja = {"all"}}, {.MsgType = MstMessageTypeEnum::Piece, .Ja = {" pieces"}},
            {.MsgType = MstMessageTypeEnum::HitCount, .Ja = {", {0} hits"}}});
    // These are added to the element's own values before the text is made: 1000 + 250 = 1250 reads
    // as 12.5%, 2499 + 1 = 2500 as 25%, and 5000 + 100 = 5100 as 51%.
    const AdditionalValue levels{.RateValue = 250, .AddValue = 1, .Turn = 1, .LotteryAction = 100};
    const struct
    {
        const char* Format;
        MstSkillElementTextArgsEnum First;
        MstSkillElementRecord Element;
        const char* Text;
    } cases[] = {
        {"{0}", RateValue, {.Effect = Effect::Damage, .RateValue = 1000}, "12.5%, 3 hits"},
        {"{0}", RateValue, {.Effect = Effect::Buff, .RateValue = 1250}, "15%"},
        {"{0}", AddValue, {.Effect = Effect::CriticalBoost, .AddValue = 2499}, "25%"},
        {"{0}", AddValue, {.Effect = Effect::Buff, .TargetParam = Status::Strength, .AddValue = 4}, "5"},
        {"{0}", AddValue, {.Effect = Effect::RemoveBuff, .AddValue = 0}, "all"},
        {"{0}", AddValue, {.Effect = Effect::RemoveBuff, .AddValue = 1}, "2 pieces"},
        {"{0}", LotteryAction, {.LotteryAction = 5000}, "51%"}, {"{0}", TurnNum, {.TurnNum = 3}, "3"},
        {"Up{0}", None, {}, "Up"}, {"{0} {4}", TurnNum, {}, ""}, // more than there are arguments
    };
    for (auto [format, first, element, text] : cases)
    {
        Put<MstSkillElementTextRecord>(master, {{.Id = 1, .Format = {format}, .Param1 = first}});
        element.TextId = 1;
        EXPECT_EQ(GetDescription(&element, &levels, nullptr, 3, master), text) << format;
    }
    const MstSkillElementRecord damage{.TextId = 1, .Effect = Effect::Damage};
    EXPECT_EQ(GetDescription(&damage, nullptr, nullptr, 1, master), "") << "one hit needs no word";
}

TEST(Skill, SpellsTakeTheirFormByWeight)
{
    MasterdataAccessor master;
    // The weights add up to 4, and forms are tried by SubId, not in row order. Draw 0 falls into
    // the first form's single share, and draws 1 and 3 fall into the three shares of the second.
    Put<MstSkillSpellElementRecord>(master, {{.Id = 1, .SubId = 2, .Weight = 3}, {.Id = 1, .SubId = 1, .Weight = 1}});
    ScriptedRand rand({0, 1, 3});
    LotteryUtil::SetRand(rand);
    std::string forms;
    for (int i = 0; i < 3; ++i)
        forms += std::to_string(GetSkillSpellElementRecord(master.Get<MstSkillSpellElementRecord>(), 1)->SubId);
    // The source is a local of this test, so the lottery must let go of it before it is gone.
    LotteryUtil::ClientRand = nullptr;
    EXPECT_EQ(forms, "122");
    EXPECT_EQ(rand.Asked, "4 4 4");
}

TEST(Skill, ReachesToTheEndOfItsArea)
{
    // Has to stand before the battle is declared, since the same call gives another result once
    // there is one.
    EXPECT_EQ(GetRangeDistance({.PositionOffset = 3}, 2), 0) << "no battle";
    const FakeBattle battle;
    EXPECT_EQ(GetRangeDistance({.PositionOffset = 3}, 2), 4.5f);
    EXPECT_EQ(GetRangeDistance({.PositionOffset = 0}, 2), 0);
}
