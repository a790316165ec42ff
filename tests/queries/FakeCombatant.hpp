/*
 * Lets a test run battle queries without a battle, by implementing the two views they read from.
 * FakeCombatant answers from public fields that a test sets directly, or with a fixed value, and
 * ignores most arguments. FakeBattle does the same for the battle as a whole and also makes itself
 * the current one for as long as it lives. Nothing is computed from the state, so fields that
 * belong together have to be set together.
 */
#pragma once
#include "data/queries/BattleView.hpp"
#include "data/queries/CombatantView.hpp"

#include <set>

// Somebody in a battle, as a test needs them: FakeCombatant hero{.Hp = 7}; a foe has another side.
struct FakeCombatant final : App::CombatantView
{
    // The defaults describe somebody at full health; a test that changes MaxHp alone gets a
    // wounded one.
    int64_t Hp = 10, MaxHp = 10, Barrier = 0, Species = 0, MaxHpPenalty = 0;
    int32_t Lv = 1, Bp = 5, SkillsInARow = 0;
    // Two of these go by other names in the view: HasWind answers IsOverDriveReady, and IsBig
    // answers IsBoss.
    bool IsStunned = false, HasWind = false, HasSpelled = false, IsBig = false;
    App::ActorGroup Side = App::ActorGroup::Player;
    Shared::MstEnemyTypeEnum Kind{};
    Shared::MstAttributionEnum Element{};
    std::set<Shared::MstStatusAilmentEnum> Ailments;
    // Not owned: whoever is pointed to has to outlive the queries. Null means that there is
    // nobody.
    const App::CombatantView *Sender = nullptr, *Target = nullptr, *Nearest = nullptr;
    Shared::List<App::SkillElementData> Elements;
    Shared::List<App::AbilityElementData> Abilities;
    Shared::MstPlayerSkillSlotEnum Slot{};
    int64_t Resist = 0;
    Engine::Vector3 Position;

    int64_t HitPoint() const override { return Hp; }
    Shared::FixedValueInt64 GetMaxHitPoint() const override { return MaxHp; }
    int32_t Level() const override { return Lv; }
    int32_t CurrentBp() const override { return Bp; }
    int64_t GetMaxHpPenaltyRatio() const override { return MaxHpPenalty; }
    int64_t GetBarrierPoint() const override { return Barrier; }
    int64_t GetExtraPoint(Shared::MstBattleExtraPointTypeEnum) const override { return 0; }
    int64_t GetSpeciesId() const override { return Species; }
    bool IsOverDriveReady() const override { return HasWind; }
    bool IsSkipTurn() const override { return IsStunned; }
    bool IsSpellComplete() const override { return HasSpelled; }
    int32_t ContinuousSkill() const override { return SkillsInARow; }
    bool IsStatusAilment(Shared::MstStatusAilmentEnum ailment) const override { return Ailments.contains(ailment); }
    // The same sender is given for every ailment, even for one that isn't in Ailments.
    const CombatantView* SenderOf(Shared::MstStatusAilmentEnum) const override { return Sender; }
    Shared::List<App::SkillElementData> GetSkillElements(const Shared::MstSkillRecord&) const override
    {
        return Elements;
    }
    Shared::MstPlayerSkillSlotEnum GetSkillSlotEnum(const Shared::MstSkillRecord&) const override { return Slot; }
    Shared::List<App::AbilityElementData> GetAbilityElementDatas() const override { return Abilities; }
    Shared::MstAttributionEnum GetAttribution() const override { return Element; }
    std::map<Shared::MstAttributionEnum, int64_t> GetPenetrations() const override { return {}; }
    // The elements and penetrations passed in don't change the rate, so a test sees exactly the
    // Resist it has set.
    int64_t GetResistRate(const Shared::List<Shared::MstAttributionEnum>&,
        const std::map<Shared::MstAttributionEnum, int64_t>&) const override
    {
        return Resist;
    }
    App::ActorGroup Group() const override { return Side; }
    Engine::Vector3 GetPosition() const override { return Position; }
    bool IsDirection(const CombatantView&, Shared::MstBattleDirectionEnum direction) const override
    {
        // Everybody is seen from behind, wherever they stand: Position isn't looked at.
        return direction == Shared::MstBattleDirectionEnum::Back;
    }
    const CombatantView* LockOnTarget() const override { return Target; }
    const CombatantView* NearestEnemy() const override { return Nearest; }
    Shared::MstEnemyTypeEnum EnemyType() const override { return Kind; }
    // Independent of Kind, so a test that wants a boss in both respects has to set both.
    bool IsBoss() const override { return IsBig; }
};

// The battle that goes on while this exists.
struct FakeBattle final : App::BattleView
{
    int32_t Living = 2;
    int64_t Chain = 0, Signs = 0, Phase = 1;

    // Current is shared, so only one battle should exist at a time: a second would take the place
    // of the first, and the end of either leaves none.
    FakeBattle() { Current = this; }
    ~FakeBattle() override { Current = nullptr; }

    // Both sides have the same number of living, as the group is ignored.
    int32_t GetEntityNumByGroup(App::ActorGroup) const override { return Living; }
    int64_t ChainCounter() const override { return Chain; }
    int64_t HitSignCount() const override { return Signs; }
    int64_t GetPhaseNo() const override { return Phase; }
    // The lower bound always comes up, which keeps results that depend on chance repeatable.
    int32_t GetRandomRange(int32_t min, int32_t) override { return min; }
    std::optional<Engine::Vector3> GetLocalLimitPos(
        const Shared::MstSkillRecord&, int32_t offset, int32_t expansion) const override
    {
        // Puts the sum of both arguments into z, so that a test can tell from the position that
        // they arrived: 2 and 3 give (0, 0, 5). The limit is never empty here.
        return Engine::Vector3(0, 0, float(offset + expansion));
    }
};
