/*
 * Works out what a fighter's parameters are at this moment and keeps its hit, battle, turn, break
 * and barrier points within their limits. CalculateHp and CalculateEtc start from the base values,
 * apply abilities and effects, and store the results in _values, which the getters and point
 * limits read. Changes to hit points lead back into CalculateEtc, because conditions may depend on
 * them. The maximum has to be reckoned before whatever is measured against it. News goes out
 * through events, and questions of place go to the stance, with neutral answers when there is
 * none.
 */
#include "battle/rules/status/EntityStatus.hpp"

#include "battle/rules/attack/BuildAttackData.hpp"
#include "battle/rules/attack/DamageChain.hpp"
#include "battle/rules/attack/HitResolution.hpp"
#include "battle/rules/attack/InvokeAbility.hpp"
#include "battle/rules/BattleWorld.hpp"
#include "battle/rules/RuleNews.hpp"
#include "battle/rules/status/AbilityElements.hpp"
#include "battle/rules/status/EnemyEntityStatus.hpp"
#include "battle/rules/status/Stance.hpp"
#include "core/actor/ActorManager.hpp"
#include "data/queries/chara/MstCharaRecordExtensions.hpp"
#include "data/queries/skill/MstStatusAilmentEnumExtensions.hpp"
#include "data/rules/settings/TextRecords.hpp"
#include "records/Lookups.hpp"
#include "records/master/ability.hpp"
#include "records/master/battle.hpp"

namespace App
{

namespace
{

using enum MstCharaStatusTypeEnum;

// CalculateEtc leaves these three for its second pass, when the other parameters are final.
constexpr bool IsSum(MstCharaStatusTypeEnum type) { return type == Attack || type == Defense || type == Speed; }

// Going through an integer drops the fraction, while the result can still be used in fixed-value
// sums.
FixedValueInt64 Whole(FixedValueInt64 value) { return int64_t(value); }

// These settings are integers in hundredths: 150 becomes 1.5.
float SystemFloat(MstBattleSystemTypeEnum type)
{
    return FixedValueInt64::OfHundredths(BattleWorld::GetSystemParam(type)).ToSingle();
}

} // namespace

EntityStatus::EntityStatus() : ActorId(ActorManager::GenerateActorId()) {}

void EntityStatus::SetFigure(Handle<App::EntityActor> figure, Handle<const App::Stance> stance)
{
    _entityActor = figure;
    _stance = stance;
}

void EntityStatus::ShowPoints(MstCharaStatusTypeEnum type, int64_t points) const
{
    // A negative number brings its own minus sign, so only the plus has to be written; 0 reads
    // "+0".
    const std::string change = (points < 0 ? "" : "+") + std::to_string(points);
    Show({.Text = GetChangeText(GetDisplayName(type), change, Master()), .Type = FlyTextData::TextType::Text});
}

void EntityStatus::ExecAttackData(AttackData& attack)
{
    // Listeners are told after the attack has been resolved, so they get the same AttackData with
    // whatever that left in it. For an object nothing is resolved here, and the listeners are all
    // that responds.
    if (!IsObject()) // each thing on the field has its own way to take a blow
        ResolveAttack(*this, attack);
    OnAttacked(attack);
}

// ---- a fight

void EntityStatus::Reset()
{
    // The maximum comes first, since the current hit points are compared with it and filled up to
    // it. The other parameters follow once the current hit points are settled, as their conditions
    // may look at these.
    CalculateHp();
    // Whoever doesn't start full keeps what it had, unless that is more than the new maximum.
    if (StartsFull() || FixedValueInt64(GetCurrentHp()) > GetMaxHitPoint())
        ResetCurrentHp();
    CalculateEtc();
    ClearBp();
    // Joining a fight under way takes up speed and any initial turn points; the draw for a
    // starting position in InitTurnPoint is left out then.
    if (const auto* world = BattleWorld::Current(); world && world->IsPlayBattle)
        InitTurnPoint();
    ResetBreakPoint();
    WhenReset();
}

void EntityStatus::ExecSpawnAbility()
{
    InvokeAbility(*this, MstAbilityTriggerEnum::Spawn);
    if (!BattleWorld::CurrentSetting().IsWallDefenseBattle() || Group() != ActorGroup::Enemy)
        return;
    // UpdateAdditionalAbility likewise leaves negative turns alone, but this one is an ailment and
    // its turns are counted elsewhere.
    constexpr int64_t ForEver = -1;
    // In a wall defence battle enemies get InvalidRecovery after their own spawn abilities have
    // worked. It travels as an ordinary attack on itself, so OnAttacked is told of it too.
    auto attack = BuildAttackDataElement(this,
        {.Effect = MstSkillEffectEnum::StatusChange, .StatusAilment = MstStatusAilmentEnum::InvalidRecovery}, ForEver);
    ExecAttackData(attack);
}

// ---- parameters

void EntityStatus::Calculate()
{
    CalculateHp();
    CalculateEtc();
}

// Those that depend on how it goes; the others count from the beginning.
template <class F>
void EntityStatus::ForEachConditionalBuff(F&& apply)
{
    for (const auto& element : GetAbilityElements())
    {
        // Conditions are checked against the values as they stand right now, so an earlier buff in
        // the same pass may decide whether a later one counts.
        if (!IsValid(*element, this, nullptr, true))
            continue;
        const auto row = element->GetAbilityElementRecord();
        const int64_t accuracyDown = GetAccuracyDown(row->Effect);
        // An element that lowers accuracy passes even if its effect isn't Buff. Without a
        // condition it is skipped, or it would count twice.
        if (row->AbilityTrigger == MstAbilityTriggerEnum::Invalid
            && (row->Effect == MstAbilityEffectEnum::Buff || accuracyDown != 0)
            && GetConditionId(row)->ConditionType != MstAbilityConditionTypeEnum::None)
            apply(row->TargetParam, element->RateValue(), element->AddValue(), accuracyDown);
    }
}

void EntityStatus::CalculateHp()
{
    // The sum is built in a local and stored only at the end: conditions that ask for the maximum
    // meanwhile see the previous one, or 0 the first time.
    FixedValueInt64 hp = GetBase(MaxHitPoint);
    ForEachConditionalBuff(
        [&hp](MstCharaStatusTypeEnum type, int64_t rate, int64_t add, int64_t)
        {
            // Buffs compound in the order of the elements. With 1000 points, a rate of 1000 per
            // ten thousand and 50 on top give 1150; an effect of 20 per cent below then makes it
            // 1380.
            if (type == MaxHitPoint)
                hp = hp + CalcRate(hp, rate) + add;
        });
    for (const StatusEffectData& effect : GetStatusEffectDatas())
        if (effect.StatusType == MaxHitPoint)
            hp = hp * ((FixedValueInt64(100) + effect.RateValue) / 100);
    if (const auto* world = BattleWorld::Current(); world && world->IsSeasonChallengeBoss(this))
        hp = CalcRate(hp, world->Setting->BattleSeasonChallengeData->GetHpRate(world->GetPhaseNo()));
    // At least 1, so that shares of the maximum can be divided by it.
    _values[MaxHitPoint] = std::max(Whole(hp), FixedValueInt64(1));
}

void EntityStatus::CalculateEtc()
{
    // MaxHitPoint is missing because CalculateHp owns it, and Speed because it comes from the
    // field.
    constexpr MstCharaStatusTypeEnum Types[] = {Strength, Vitality, Agility, Critical, CriticalDamage, Move,
        MaxBattlePoint, Accuracy, Evasion, Guard, GuardEffect, OverDrivePower, BarrierMaxRate, SpellRate, Attack,
        Defense};
    for (const auto type : Types)
        _values[type] = GetBase(type);
    // InitTurnPoint fetches this one; until then it is 0.
    _values[Speed] = _speed;

    // Effects may name a type that has no slot in the values; those are passed over.
    const auto isMeant = [](MstCharaStatusTypeEnum type) { return StatusValues::Has(type) && type != MaxHitPoint; };
    const auto cut = [](MstCharaStatusTypeEnum type, FixedValueInt64 value)
    { return type == Move ? value : Whole(value); }; // steps may be shorter than a metre
    const auto effects = GetStatusEffectDatas();
    for (const bool isOfSums : {false, true}) // attack, defence and speed build on all others
    {
        ForEachConditionalBuff(
            [&](MstCharaStatusTypeEnum type, int64_t rate, int64_t add, int64_t accuracyDown)
            {
                if (isMeant(type) && IsSum(type) == isOfSums)
                    _values[type] = cut(type, _values[type] + CalcRate(_values[type], rate)) + add;
                // Accuracy is lowered in the first pass alone, or the second would take it off
                // again.
                if (!isOfSums)
                    _values[Accuracy] = _values[Accuracy] - accuracyDown;
            });
        for (const StatusEffectData& effect : effects)
        {
            const MstCharaStatusTypeEnum type = effect.StatusType;
            if (!isMeant(type) || IsSum(type) != isOfSums)
                continue;
            // For the three sums the fraction is dropped before points are added, for the others
            // once more afterwards. An attack of 1005 with 15 per cent and 20 points gives
            // 1155.75, cut to 1155, then 1175.
            const auto changed = cut(type, _values[type] * (FixedValueInt64(100) + effect.RateValue) / 100);
            _values[type] = isOfSums ? changed + Whole(effect.AddValue) : cut(type, changed + effect.AddValue);
        }
    }

    // The penalty comes after all buffs, so it takes a tenth of the finished defence: 1001 becomes
    // 900.
    if (IsStatusAilment(MstStatusAilmentEnum::Berserker))
        _values[Defense] = Whole(_values[Defense] * 90 / 100);
    if (const auto* world = BattleWorld::Current(); world && world->IsSeasonChallengeBoss(this))
    {
        const auto& challenge = *world->Setting->BattleSeasonChallengeData;
        _values[Attack] = Whole(CalcRate(_values[Attack], challenge.GetAtkRate(world->GetPhaseNo())));
        _values[Defense] = Whole(CalcRate(_values[Defense], challenge.GetDefRate(world->GetPhaseNo())));
    }
    // Debuffs can push these below 0, which nobody who reads them should meet.
    for (const auto type : {Attack, Defense, Speed})
        _values[type] = std::max(_values[type], FixedValueInt64());
    // Needs the spell rate that was settled above.
    _spellLevel = CalcSpellLevel();
    SetOverDrivePoint(GetOverDrivePoint()); // the gauge may have shrunk
    OnCalculated();
}

int64_t EntityStatus::CalcSpellLevel() const
{
    const int64_t own = GetCharaSpellRate();
    if (own == 0)
        return 0;
    // The way from its own rate to 10,000 is split into three steps. With 1,000 of its own a step
    // is 3,000, so a rate of 7,500, which is 6,500 more, gives level 2.
    const int64_t step = (10'000 - own) / 3, more = GetSpellRate() - own;
    return more >= 3 * step ? 3 : more >= 2 * step ? 2 : more >= step ? 1 : 0;
}

float EntityStatus::GetMovePoint() const
{
    return BattleWorld::CurrentSetting().InvalidMoveRange
        ? 100
        : _values[Move].ToSingle() * SystemFloat(MstBattleSystemTypeEnum::MoveRangeCoefA);
}

float EntityStatus::GetMove(int32_t bp) const
{
    // The second coefficient is added once, however many points are spent: at 4 metres a point and
    // 0.5 on top, three points reach 12.5.
    return GetMovePoint() * float(bp) + SystemFloat(MstBattleSystemTypeEnum::MoveRangeCoefB);
}

float EntityStatus::GetMove() const
{
    const float move = GetMove(1);
    if (!IsStatusAilment(MstStatusAilmentEnum::Slow))
        return move;
    const auto slow = GetRecord(Master().Get<MstStatusAilmentParamRecord>(), MstStatusAilmentEnum::Slow);
    return CalcRate(move, FieldOf(slow, &MstStatusAilmentParamRecord::RateValue)).ToSingle();
}

// ---- hit points

float EntityStatus::HpRate() const
{
    const int64_t most = Get(MaxHitPoint); // 0 while it is still reckoned, which already asks for conditions
    return most > 0 ? float(GetCurrentHp()) / float(most) : 0;
}
bool EntityStatus::IsHpMax() const { return FixedValueInt64(GetCurrentHp()) >= GetMaxHitPoint(); }
bool EntityStatus::IsDying() const { return FixedValueInt64(GetCurrentHp()) < GetMaxHitPoint() * 30 / 100; }

int64_t EntityStatus::GetMaxHitPointDamaged() const
{
    const int64_t most = Get(MaxHitPoint);
    // The penalty leaves at least 1, but never more than the maximum, which may still be 0.
    return std::min(std::max<int64_t>(most - GetMaxHpPenalty(), 1), most);
}

void EntityStatus::ResetCurrentHp() { SetCurrentHp(Get(MaxHitPoint)); }

void EntityStatus::AddDamage(int64_t damage, bool revive)
{
    if (GetCurrentHp() <= 0 && !revive)
        return;
    // A heal is below 0, so the barrier absorbs none of it. 500 damage against a barrier of 200
    // leaves 300 for the hit points. The clamp needs a barrier that isn't negative, which
    // AddBarrierPoint sees to.
    const int64_t absorbed = std::clamp<int64_t>(damage, 0, _barrierPoint);
    _barrierPoint -= absorbed;
    // Abilities on healing work before the hit points rise, so their conditions see the old ones.
    if (damage < 0)
        InvokeAbility(*this, MstAbilityTriggerEnum::HealHp);
    SetCurrentHp(GetCurrentHp() - (damage - absorbed));
    CalculateEtc();
}

void EntityStatus::AddHpRate(int32_t rate) { AddDamage(-int64_t(GetMaxHitPoint() * rate / 100)); }

void EntityStatus::AddMaxHpDamage(int64_t add)
{
    SetMaxHpPenaltyRatio(GetMaxHpPenaltyRatio() + add);
    // No damage at all, but it sets the current hit points again under the lower limit and reckons
    // the parameters anew.
    AddDamage(0);
    // Per ten thousand turned into whole per cent: 500 reads "-5%".
    const std::string change = "-" + std::to_string(add / 100) + "%";
    Show({.Text = GetChangeText(GetDisplayName(MaxHitPoint), change, Master()), .Type = FlyTextData::TextType::Debuff});
}

void EntityStatus::SetHpRate(float rate)
{
    // Whoever has fallen stays so; anybody else keeps at least 1.
    if (GetCurrentHp() == 0)
        return;
    const FixedValueInt64 hp = GetMaxHitPoint() * FixedValueInt64(rate);
    SetCurrentHp(std::max<int64_t>(int64_t(hp + FixedValueInt64::OfHundredths(99)), 1)); // rounded up
}

// ---- battle points

void EntityStatus::UpdateBp() { AddBp(int32_t(GetRecoverBattlePoint()), BpState::Normal); }

void EntityStatus::AddBp(int32_t addPoint, BpState bpState)
{
    // Only the free room is filled: with 4 of 5 points, a gain of 3 adds 1. If the maximum has
    // sunk below what is held, nothing is added and nothing taken.
    const int64_t added = std::min<int64_t>(GetMaxBattlePoint() - int64_t(_bpStates.size()), addPoint);
    if (added > 0)
    {
        _bpStates.insert(_bpStates.end(), size_t(added), bpState);
        RuleNews::OnBattlePoints(this, int32_t(added), bpState);
    }
    // Told even when nothing was gained.
    OnCalculated();
}

void EntityStatus::UseBp(int32_t usePoint)
{
    // Cuts from the end, where the newest are; asking for more than there is leaves none.
    _bpStates.resize(size_t(std::max<int64_t>(int64_t(_bpStates.size()) - usePoint, 0)));
}

// ---- turn points

void EntityStatus::ChangeTurnPoint(int64_t value)
{
    _currentTurnPoint = int32_t(std::clamp<int64_t>(value, INT32_MIN, INT32_MAX));
    // Each change that leaves enough for a turn counts as another one waited; falling short starts
    // over at 0.
    _turnPointMaxCount = IsMaxTurnPoint() ? _turnPointMaxCount + 1 : 0;
}

void EntityStatus::DecTurnPoint(int64_t value)
{
    const int32_t waited = _turnPointMaxCount;
    // The inner limit stops the loss at 0, and the outer one keeps this from ever raising the
    // points, even for a negative value.
    ChangeTurnPoint(std::min<int64_t>(_currentTurnPoint, std::max<int64_t>(_currentTurnPoint - value, 0)));
    // Being held up isn't waiting, so the step that ChangeTurnPoint may have counted is taken
    // back.
    _turnPointMaxCount = std::min(waited, _turnPointMaxCount);
}

int32_t EntityStatus::RecoverTurnPoint() const
{
    using enum MstBattleSystemTypeEnum;
    const int64_t least = BattleWorld::GetSystemParam(TurnPointAddMin),
                  most = BattleWorld::GetSystemParam(TurnPointAddMax);
    const int64_t gained = GetSpd() + BattleWorld::GetSystemParam(TurnPointAddCoefA);
    // The upper bound wins over the lower one, and 1 over both. The order rates divide by this, so
    // it must not be 0.
    return int32_t(std::max<int64_t>(std::min(std::max(gained, least), most), 1)); // somebody has to be next
}

void EntityStatus::SetInitialTurnPoint(int32_t value)
{
    // Stays short of a full turn; 0 means none was set, and InitTurnPoint ignores it.
    _initialTurnPoint = std::clamp(value, 0, RequiredTurnPoint - 1);
}

void EntityStatus::InitTurnPoint()
{
    using enum MstBattleSystemTypeEnum;
    auto* world = BattleWorld::Current();
    _speed = world && Group() != ActorGroup::Object ? world->GetSpeed(*this) : 0;
    // The new speed has to be in the values before RecoverTurnPoint reads it below.
    CalculateEtc();
    if (_initialTurnPoint > 0)
        _currentTurnPoint = _initialTurnPoint;
    // From here on it is about the start of a fight; whoever joins later keeps the points set
    // above.
    if (!world || world->IsPlayBattle)
        return;

    // Drawn in per cent: 95 makes a factor of 0.95.
    const float luck = world->Setting->InvalidRandomTurn
        ? 1
        : float(world->GetRandomRange(
              BattleWorld::GetSystemParam(TurnPointInitMin), BattleWorld::GetSystemParam(TurnPointInitMax)))
            / 100;
    const float divisor = float(BattleWorld::GetSystemParam(TurnPointInitCoefB));
    const float speed = divisor == 0
        ? float(RequiredTurnPoint)
        : float(RecoverTurnPoint()) / divisor * float(BattleWorld::GetSystemParam(TurnPointInitCoefA));
    // Limited while still a float, because turning one that is too large into an integer is
    // undefined.
    int64_t points = int64_t(std::clamp(luck * speed, -1e9f, 1e9f));
    if (Group() == ActorGroup::Player && world->Setting->ValidPreemptiveAction)
        points += BattleWorld::GetSystemParam(TurnPointFirstAttack);
    // One such element is worth a whole turn: 3,500 points become 13,500, which the last line
    // limits to 10,000.
    for (const auto& element : GetAbilityElements())
        if (element->Effect() == MstAbilityEffectEnum::FirstAction && IsValid(*element, this, nullptr, true))
            points += RequiredTurnPoint;
    ChangeTurnPoint(std::clamp<int64_t>(points, 0, RequiredTurnPoint));
}

float EntityStatus::GetOrderRate() const
{
    const float missing = float(RequiredTurnPoint - _currentTurnPoint);
    // With 4,000 points and 300 a tick, 6,000 are missing, which takes 20 ticks. Once there is
    // enough, the surplus itself is returned below 0, not in ticks, so whoever has the most comes
    // first.
    return missing > 0 ? missing / float(RecoverTurnPoint()) : missing;
}

float EntityStatus::GetNextOrderRate(bool) const
{
    return float(2 * RequiredTurnPoint - _currentTurnPoint) / float(RecoverTurnPoint());
}

// ---- break points

void EntityStatus::ResetBreakPoint() { _currentBreakPoint = int32_t(GetBaseBreakPoint()) + _breakPointPlus; }

void EntityStatus::SetBreakPoint(int32_t point)
{
    // Already broken: a further blow can't break it again until ResetBreakPoint.
    if (_currentBreakPoint < 1)
        return;
    _currentBreakPoint = point;
    if (point > 0)
        return;
    AddStatusAilmentData({.StatusAilment = MstStatusAilmentEnum::Break, .Turn = 1});
    OnBroken();
    if (auto* enemy = dynamic_cast<EnemyEntityStatus*>(this))
    {
        // A broken enemy starts its rules from the first turn again; the index must be reset
        // before the next action is chosen from it.
        enemy->ResetActionRuleIndex();
        enemy->PrepareNextAction();
    }
    InvokeAbility(*this, MstAbilityTriggerEnum::Break);
    if (auto* world = BattleWorld::Current())
        world->Order.SetBreak();
    // Counted last, so abilities on Break still see the number of earlier breaks.
    ++_breakCount;
}

void EntityStatus::SubtractBreakPoint(int32_t subtract)
{
    SetBreakPoint(std::max(0, _currentBreakPoint - subtract));
    // The linked one loses the full amount, even when fewer points were left here: 50 against 30
    // takes this one to 0 and 50 from the other.
    if (_shieldLinkActor)
        _shieldLinkActor->SubtractBreakPoint(subtract);
}

// ---- overdrive and barrier

int32_t EntityStatus::GetOverDriveMax() const
{
    const int32_t one = BattleWorld::GetSystemParam(MstBattleSystemTypeEnum::MaxOverDrive);
    return IsStatusAilment(MstStatusAilmentEnum::DoubleOverDrive) ? 2 * one : one;
}

float EntityStatus::GetOverDrivePointRate() const
{
    const int32_t one = BattleWorld::GetSystemParam(MstBattleSystemTypeEnum::MaxOverDrive);
    // Measured by a single gauge, so one and a half gives 1.5 while two fit in.
    return one == 0 ? 0 : float(GetOverDrivePoint()) / float(one);
}

bool EntityStatus::IsOverDriveReady() const
{
    return GetOverDrivePoint() >= BattleWorld::GetSystemParam(MstBattleSystemTypeEnum::MaxOverDrive);
}

float EntityStatus::BarrierRate() const { return float(_barrierPoint) / GetMaxHitPoint().ToSingle(); }

void EntityStatus::AddBarrierShare(int64_t rate, int64_t add)
{
    AddBarrierPoint(int64_t(CalcRate(GetMaxHitPoint(), rate) + add));
}

void EntityStatus::AddBarrierPoint(int64_t add)
{
    // Abilities on gaining a barrier work first, so what they change already counts for the limit
    // below.
    if (add > 0)
        InvokeAbility(*this, MstAbilityTriggerEnum::Barrier);
    // With 2,000 hit points and a rate of 5,000 the limit is 1,000: 900 and 300 more end there.
    const int64_t most = int64_t(CalcRate(GetMaxHitPoint(), Get(BarrierMaxRate)));
    _barrierPoint = std::max<int64_t>(std::min(_barrierPoint + add, most), 0);
}

// ---- abilities

Ref<const MstSkillRecord> EntityStatus::GetDeadSkillRecord()
{
    // The first valid one wins; others are ignored.
    for (const auto& element : GetAbilityElements())
        if (element->Effect() == MstAbilityEffectEnum::SkillByDeath && IsValid(*element, this, nullptr, true))
            return GetSkillId(element->GetAbilityElementRecord());
    return nullptr;
}

EntityStatus::Abilities EntityStatus::GetAbilityElements() const
{
    // A list of its own, so a loop over it isn't disturbed when an ability adds another meanwhile.
    Abilities elements = _abilities;
    for (const auto& added : _added)
        elements.push_back(added.AbilityElementData);
    return elements;
}

List<AbilityElementData> EntityStatus::GetAbilityElementDatas() const
{
    auto elements = List<AbilityElementData>::Empty();
    for (const auto& element : GetAbilityElements())
        elements.push_back(*element);
    return elements;
}

void EntityStatus::AddAdditionalAbility(const AdditionalAbilityElementData& data)
{
    _added.push_back(data);
    RuleNews::OnAdditionalAbility(this, data);
}

void EntityStatus::UpdateAdditionalAbility()
{
    // Only positive turns count down: 1 becomes 0 and goes, while a negative number stays as it is
    // and so lasts.
    for (auto& added : _added)
        added.Turn -= added.Turn > 0;
    std::erase_if(_added, [](const auto& added) { return added.Turn == 0; });
}

std::vector<AbilityDescriptionData> EntityStatus::GetAdditionalAbilityDescriptionData() const
{
    std::vector<AbilityDescriptionData> descriptions;
    for (const auto& added : _added)
        descriptions.push_back({.Name = added.AbilityElementData->ShortText(),
            .AbilityElementDatas = {added.AbilityElementData},
            .Turn = added.Turn});
    return descriptions;
}

// ---- what only the field knows

bool EntityStatus::IsSpellComplete() const { return _stance && _stance->IsSpellComplete(); }
int32_t EntityStatus::ContinuousSkill() const { return _stance ? _stance->ContinuousSkill() : 0; }
Vector3 EntityStatus::GetPosition() const { return _stance ? _stance->GetPosition() : Vector3(); }
const EntityStatus* EntityStatus::LockOnTarget() const { return _stance ? _stance->Target() : nullptr; }
const EntityStatus* EntityStatus::NearestEnemy() const { return _stance ? _stance->Nearest() : nullptr; }

bool EntityStatus::IsDirection(const CombatantView& attacker, MstBattleDirectionEnum direction) const
{
    const auto& other = static_cast<const EntityStatus&>(attacker); // everybody in a battle is one
    // Needs a figure on both sides; otherwise it is no direction at all, whichever was asked for.
    return _stance && other._stance && _stance->GetDirection(other.GetPosition()) == direction;
}

// ---- who still fights

bool IsNullOrDead(const EntityStatus* status)
{
    if (!status)
        return true;
    const auto* world = BattleWorld::Current();
    // The exception covers a boss marked dead as well. This is therefore not the opposite of
    // IsAlive, and neither can stand in for the other.
    return !(world && world->IsSeasonChallengeBoss(status)) && (status->IsDead() || status->Hp() < 1);
}

bool IsAlive(const EntityStatus* status) { return status && !status->IsDead() && status->Hp() > 0; }

} // namespace App
