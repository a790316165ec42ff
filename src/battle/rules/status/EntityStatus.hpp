#pragma once
#include "battle/rules/FlyTextData.hpp"
#include "battle/rules/status/AbilityDescriptionData.hpp"
#include "battle/rules/status/StatusAilmentData.hpp"
#include "battle/rules/status/StatusEffectData.hpp"
#include "battle/rules/status/StatusValues.hpp"
#include "data/queries/battle/StatusParam.hpp"
#include "data/queries/CombatantView.hpp"
#include "engine/Callback.hpp"
#include "records/master/ability.hpp"
#include "records/master/model_names.hpp"

#include <map>
#include <optional>

namespace App
{

class EntityActor;
class Stance;
struct AttackData;
struct DamageData;

// Who fights: what they are capable of, what is left of them, and what they suffer from. The battle world keeps the
// statuses of a whole fight, also of those whose figures have gone; everybody else holds a Handle. Rules speak of
// statuses alone: without a figure, a world or a scene they work as well, and nobody sees it.
class EntityStatus : public Tracked, public CombatantView
{
public:
    using Abilities = std::vector<Ref<AbilityElementData>>;
    using Penetrations = std::map<MstAttributionEnum, int64_t>; // per ten thousand

    static constexpr int32_t RequiredTurnPoint = 10'000; // what a turn costs

    enum class BpState : int32_t // how a battle point was gained
    {
        Normal,
        Ability
    };

    // ---- who it is

    const uint64_t ActorId; // the lowest one goes first among equals
    void SetFigure(Handle<App::EntityActor> figure, Handle<const App::Stance> stance);
    App::EntityActor* EntityActor() const { return _entityActor; } // for whoever shows it; none once that has gone
    const App::Stance* Stance() const { return _stance; } // none without a figure
    void SetDead() { _isDead = true; } // for good, whatever hit points are left
    bool IsDead() const { return _isDead; }
    Handle<EntityStatus> Summoner; // none for whoever came by itself
    bool IsVision = false; // the area of its skill is always shown

    virtual int64_t GetId() const = 0; // of the style or the enemy
    virtual std::string GetName() const = 0;
    virtual std::string GetSpeciesText() const = 0;
    virtual int64_t GetWeaponId() const = 0;
    virtual MstAttributionEnum GetWeaponAttribution() const = 0;
    virtual std::string GetMainAnimationPath(MstMotionMainTypeEnum type) const = 0; // empty for none
    virtual std::vector<std::string> GetExtraAnimationPaths(const MstMotionExtraCategoryRecord& category) const = 0;
    virtual MstBattleVfxSizeEnum GetVfxSizeEnum() const = 0;
    virtual Ref<WeaponData> GetWeaponData() const { return nullptr; }
    virtual Ref<AccessoryData> GetAccessoryData() const { return nullptr; }
    virtual Ref<SpiritData> GetSpiritData() const { return nullptr; }

    // ---- a fight

    void ExecAttackData(AttackData& attack); // takes a hit, a heal, or whatever else is done to it
    struct HitMemory // of what it has taken and dealt
    {
        bool IsHit = false; // by the skill under way: it has been hurt,
        bool IsGuts = false; // would have fallen,
        bool IsHitOnce = false; // wasn't missed every time
        bool CanCounter = false; // since it last struck back
        Handle<EntityStatus> LastAttacker;
        int64_t TotalDamage = 0; // dealt in its turn
        int64_t BreakDamage = 0; // taken since it was last broken
        Vector3 BlownAway; // metres that the figure still has to fly
    } Hits;
    void Reset(); // as it comes to the field
    void Calculate(); // whatever depends on ailments, effects and abilities
    void CalculateHp();
    void CalculateEtc();
    void ExecSpawnAbility(); // what works as soon as it stands there

    // ---- what it tells; its figure listens

    Event<> OnCalculated; // something about it may have changed
    Event<AttackData&> OnAttacked; // it has taken all of that
    Event<const DamageData&, const AttackData&> OnHit; // by one part of it
    Event<StatusAilmentData&> OnAilment; // a new one; whoever shows it leaves the effect there
    Event<StatusEffectData&> OnEffect; // the same for a buff or a debuff
    Event<MstStatusAilmentEnum> OnCured; // by a skill, before its time
    Event<> OnBroken;
    Event<> OnDoomed; // it is taken away at once
    Event<const FlyTextData&> OnText; // to be read over its head
    void Show(const FlyTextData& text) const { OnText(text); }
    void ShowPoints(MstCharaStatusTypeEnum type, int64_t points) const; // gained, or lost below 0

    // ---- parameters: by themselves, and as they are now

    virtual int64_t GetBase(MstCharaStatusTypeEnum type) const = 0; // Speed is that of the field
    int64_t Get(MstCharaStatusTypeEnum type) const { return int64_t(_values[type]); }
    int64_t GetAtk() const { return Get(MstCharaStatusTypeEnum::Attack); }
    int64_t GetDef() const { return Get(MstCharaStatusTypeEnum::Defense); }
    int64_t GetSpd() const { return Get(MstCharaStatusTypeEnum::Speed); }
    int64_t GetAgility() const { return Get(MstCharaStatusTypeEnum::Agility); }
    int64_t GetAccuracy() const { return Get(MstCharaStatusTypeEnum::Accuracy); }
    int64_t GetEvasion() const { return Get(MstCharaStatusTypeEnum::Evasion); }
    int64_t CriticalRate() const { return Get(MstCharaStatusTypeEnum::Critical); } // these rates are per ten thousand
    int64_t GetCriticalDamage() const { return Get(MstCharaStatusTypeEnum::CriticalDamage); }
    int64_t GetGuard() const { return Get(MstCharaStatusTypeEnum::Guard); }
    int64_t GetGuardEffect() const { return Get(MstCharaStatusTypeEnum::GuardEffect); }
    int64_t GetOverDrivePower() const { return Get(MstCharaStatusTypeEnum::OverDrivePower); } // per cent
    int64_t GetSpellRate() const { return Get(MstCharaStatusTypeEnum::SpellRate); }
    int64_t GetSpellLevel() const { return _spellLevel; } // 0 to 3
    FixedValueInt64 GetMaxHitPoint() const override { return _values[MstCharaStatusTypeEnum::MaxHitPoint]; }
    int64_t GetMaxBattlePoint() const { return Get(MstCharaStatusTypeEnum::MaxBattlePoint); }
    virtual int64_t GetRecoverBattlePoint() const { return 0; } // gained at each turn
    virtual int64_t GetCharaSpellRate() const { return 0; } // without any gear

    float GetMovePoint() const; // metres that a battle point is worth
    virtual float GetMove(int32_t bp) const;
    float GetMove() const; // of one point, less when slowed down

    // ---- hit points

    virtual int64_t GetCurrentHp() const = 0;
    virtual void SetCurrentHp(int64_t value) = 0; // within what is possible now
    int64_t Hp() const { return GetCurrentHp(); }
    float HpRate() const;
    bool IsHpMax() const;
    bool IsDying() const; // less than 30 %
    int64_t GetMaxHitPointDamaged() const; // less what the run has taken for good
    void ResetCurrentHp();
    // A heal is damage below 0. The dead take neither, unless it brings them back.
    void AddDamage(int64_t damage, bool revive = false);
    void AddHpRate(int32_t rate); // heals as much of the most, in per cent
    void AddMaxHpDamage(int64_t add); // per ten thousand; lasts for the run

    int64_t GetMaxHpPenaltyRatio() const override { return 0; }
    virtual void SetMaxHpPenaltyRatio(int64_t) {}
    virtual int64_t GetMaxHpPenalty() const { return 0; }

    // ---- battle points; only players spend them

    int32_t CurrentBp() const override { return Group() == ActorGroup::Player ? int32_t(_bpStates.size()) : 0; }
    BpState GetBpState(int32_t index) const { return _bpStates.at(size_t(index)); } // the oldest first
    bool IsMaxBp() const { return int64_t(_bpStates.size()) >= GetMaxBattlePoint(); }
    void UpdateBp();
    void AddBp(int32_t addPoint, BpState bpState);
    void UseBp(int32_t usePoint); // the newest first
    void ClearBp() { _bpStates.clear(); }

    // ---- turn points: whoever has enough for a turn may act

    int32_t CurrentTurnPoint() const { return _currentTurnPoint; }
    int32_t RecoverTurnPoint() const; // gained in each tick; at least 1
    int32_t TurnPointMaxCount() const { return _turnPointMaxCount; } // changes since there was enough for a turn
    bool IsMaxTurnPoint() const { return _currentTurnPoint >= RequiredTurnPoint; }
    void SetInitialTurnPoint(int32_t value); // for whoever joins a fight
    void InitTurnPoint(); // before it begins
    void UpdateTurnPoint() { AddTurnPoint(RecoverTurnPoint()); }
    void AddTurnPoint(int32_t value) { ChangeTurnPoint(int64_t(_currentTurnPoint) + value); }
    void AddTurnPointToValue(int32_t value) { ChangeTurnPoint(std::max(_currentTurnPoint, value)); }
    void ResetTurnPoint() { ChangeTurnPoint(0); }
    void MaxTurnPoint() { AddTurnPoint(RequiredTurnPoint); }
    void UseTurnPoint() { ChangeTurnPoint(std::max(0, _currentTurnPoint - RequiredTurnPoint)); }
    void DecTurnPoint(int64_t value); // held up; nobody owes any
    float GetOrderRate() const; // ticks until the next turn; below 0 for whoever waits for it already
    float GetNextOrderRate(bool isUseSkill) const; // until the one after it

    int32_t TurnCount = 0; // turns of others since its own
    int32_t ActionCount() const { return _actionCount; }
    void AddActionCount(int32_t add) { _actionCount += add; }

    // ---- break points: at 0 it is broken, until its next turn

    int32_t CurrentBreakPoint() const { return _currentBreakPoint; }
    int32_t BreakCount() const { return _breakCount; }
    int64_t GetBaseBreakPoint() const { return GetBase(MstCharaStatusTypeEnum::MaxBreakPoint); }
    bool IsBreak() const { return IsStatusAilment(MstStatusAilmentEnum::Break); }
    void ResetBreakPoint();
    void AddCurrentBreakPoint(int32_t add) { _currentBreakPoint += add; }
    void AddBreakPointPlus(int32_t add) { _breakPointPlus += add; } // from the next reset on
    void SetBreakPoint(int32_t point);
    void SubtractBreakPoint(int32_t subtract);
    void SetShieldLinkActor(EntityStatus* status) { _shieldLinkActor = status; } // who loses as many

    // ---- overdrive

    virtual int32_t GetOverDrivePoint() const { return 0; }
    virtual void SetOverDrivePoint(int32_t) {}
    virtual int32_t AddOverDrivePoint(int32_t add) { return add; } // what was gained
    int32_t GetOverDriveMax() const; // twice as much while two fit in
    float GetOverDrivePointRate() const; // above 1 with a second one
    bool IsOverDriveMax() const { return GetOverDrivePoint() >= GetOverDriveMax(); }
    bool IsOverDriveReady() const override;

    // ---- a barrier takes damage first; and other points

    int64_t GetBarrierPoint() const override { return _barrierPoint; }
    float BarrierRate() const; // of the most hit points
    void AddBarrierPoint(int64_t add);
    void AddBarrierShare(int64_t rate, int64_t add); // per ten thousand of the most hit points, and points on top
    void ResetBarrierPoint() { _barrierPoint = 0; }
    int64_t GetExtraPoint(MstBattleExtraPointTypeEnum) const override { return 0; }
    virtual void SetExtraPoint(MstBattleExtraPointTypeEnum, int64_t) {}
    void AddExtraPoint(MstBattleExtraPointTypeEnum type, int64_t value)
    {
        SetExtraPoint(type, GetExtraPoint(type) + value);
    }

    // ---- ailments: StatusAilments.cpp

    Event<> OnUpdateStatusAilment; // the status itself has taken them in already
    const std::vector<StatusAilmentData>& ActiveStatusAilmentDatas() const { return _ailments; }
    void AddStatusAilmentData(const StatusAilmentData& data);
    void RemoveStatusAilmentData(MstStatusAilmentEnum ailment); // but for being broken
    std::vector<MstStatusAilmentEnum> UpdateStatusAilmentData(bool turnStart); // a turn later; those that ended
    std::vector<MstStatusAilmentEnum> ResetResistStatusAilment(); // gets up
    void ResetStatusAilmentData();

    bool IsStatusAilment(MstStatusAilmentEnum ailment) const override;
    const StatusAilmentData* GetStatusAilmentData(MstStatusAilmentEnum ailment) const; // the strongest
    const StatusAilmentData* GetStatusAilmentDataByTurn(MstStatusAilmentEnum ailment) const; // the longest
    FixedValueInt64 GetStatusAilmentParameterInt(MstStatusAilmentEnum ailment) const; // all together, in per cent
    int32_t GetStatusAilmentNum() const { return int32_t(_ailments.size()); }
    bool IsSkipTurn() const override;
    bool IsInvalidAction() const; // neither acts nor reacts
    bool IsOffsetOffByStatusAliment() const; // lies on the ground
    static bool IsExclusive(MstStatusAilmentEnum held, MstStatusAilmentEnum added); // the held one goes
    static bool IsInvalid(MstStatusAilmentEnum held, MstStatusAilmentEnum added); // the added one has no chance
    void UpdateStatusAilmentVfx(); // shows the most important ones
    const EntityStatus* SenderOf(MstStatusAilmentEnum ailment) const override;

    // ---- buffs and debuffs: StatusEffects.cpp

    Event<> OnUpdateStatusEffect;
    virtual bool AddStatusEffectData(const StatusEffectData& data); // false when it can't have any
    void RemoveStatusEffectData(const EntityStatus* sender);
    void RemoveStatusEffectData(MstBattleCharaStatusTypeEnum type, int64_t num); // the newest; below 0 all
    void RemoveStatusEffectDataTargetParam(MstBattleCharaStatusTypeEnum type, MstCharaStatusTypeEnum targetParam);
    void RemoveAllStatusEffectData();
    void UpdateStatusEffectData(); // a turn later
    std::vector<StatusEffectData> GetStatusEffectDatas() const; // one a type: what it all comes to
    std::vector<StatusEffectData> GetDispStatusEffectDatas() const; // the better and the worse apart
    bool IsStatusEffect(MstBattleCharaStatusTypeEnum type, MstCharaStatusTypeEnum targetParam) const;
    int32_t GetBuffNum() const;
    int32_t GetDebuffNum() const { return int32_t(_effects.size()) - GetBuffNum(); }
    void UpdateStatusEffectDataVfx();

    // ---- attributions, per ten thousand; above 0 it takes more: Resistances.cpp

    virtual int64_t GetCharaResistRate(MstAttributionEnum attribution) const = 0; // by itself
    virtual Ref<const MstCharaResistAilmentParamRecord> GetResistAilment() const { return nullptr; }
    virtual Ref<const MstCharaResistDebuffParamRecord> GetResistDebuff() const { return nullptr; }
    int64_t GetStatusEffectValue(MstAttributionEnum attribution) const; // by what it suffers from
    int64_t GetResistRate(MstAttributionEnum attribution, int64_t penetration) const;
    int64_t GetResistRate(
        const List<MstAttributionEnum>& attributions, const Penetrations& penetrations) const override;
    int64_t GetResistRate(const MstSkillRecord& skill, const EntityStatus* attacker) const; // 10000 is neither
    Penetrations GetPenetrations() const override;
    bool IsWeak(MstAttributionEnum attribution) const;
    bool IsResist(MstAttributionEnum attribution) const;
    bool IsWeak(const MstSkillRecord& skill, const EntityStatus* attacker) const;
    bool IsResist(const MstSkillRecord& skill, const EntityStatus* attacker) const;
    int32_t GetWeakResistRank(const MstSkillRecord* skill, const EntityStatus* attacker) const; // -3 to 3
    List<MstAttributionEnum> GetWeakAttributionEnums() const;
    bool HasAttribution(MstAttributionEnum attribution) const; // its own, or that of a skill

    // ---- skills and abilities

    virtual List<Ref<const MstSkillRecord>> GetSkillRecords() const = 0;
    int32_t GetSkillNum() const { return int32_t(GetSkillRecords().size()); }
    // Those that a barrier strengthens for good; none when the copies of GetSkillElements are all there is.
    virtual List<SkillElementData>* FindSkillElements(const MstSkillRecord&) { return nullptr; }
    virtual int32_t GetAbilitySkillExpansion(int64_t) const { return 0; } // of the skill's area
    Ref<const MstSkillRecord> GetDeadSkillRecord(); // its last one, used as it dies; none without

    Abilities GetAbilityElements() const; // with those for some turns
    List<AbilityElementData> GetAbilityElementDatas() const override;
    virtual void AddAbilityElementData(const Ref<AbilityElementData>& element) { _abilities.push_back(element); }
    virtual std::vector<AbilityWithOrigin> GetAbilityRecords() const = 0;
    virtual std::vector<AbilityDescriptionData> GetAllAbilityDescriptionData() const = 0;

    const std::vector<AdditionalAbilityElementData>& ActiveAdditionalAbilityElementDatas() const { return _added; }
    void AddAdditionalAbility(const AdditionalAbilityElementData& data);
    void UpdateAdditionalAbility(); // a turn later

    // ---- as rules see it; the rest is asked of the figure

    int64_t HitPoint() const override { return GetCurrentHp(); }
    bool IsSpellComplete() const override;
    int32_t ContinuousSkill() const override;
    Vector3 GetPosition() const override;
    bool IsDirection(const CombatantView& attacker, MstBattleDirectionEnum direction) const override;
    const EntityStatus* LockOnTarget() const override;
    const EntityStatus* NearestEnemy() const override;
    MstPlayerSkillSlotEnum GetSkillSlotEnum(const MstSkillRecord&) const override
    {
        return MstPlayerSkillSlotEnum::None;
    }
    MstEnemyTypeEnum EnemyType() const override { return MstEnemyTypeEnum::Invalid; }
    bool IsBoss() const override { return EnemyType() == MstEnemyTypeEnum::Boss; }

protected:
    EntityStatus();

    virtual bool StartsFull() const { return true; } // whatever it had before
    virtual void WhenReset() {}
    std::vector<AbilityDescriptionData> GetAdditionalAbilityDescriptionData() const;

private:
    using Ailments = std::vector<StatusAilmentData>;
    using Effects = std::vector<StatusEffectData>;

    template <class F>
    void ForEachConditionalBuff(F&& apply);
    void ChangeTurnPoint(int64_t value);
    void SetHpRate(float rate);
    int64_t CalcSpellLevel() const;

    void TellAilments();
    void EndAilment(size_t index);
    void WhenAilmentEnded(MstStatusAilmentEnum ailment);
    void TellEffects();
    template <class F>
    void RemoveEffects(F&& isMeant); // and keeps the share of hit points
    Effects Merged(bool isByDirection) const;

    Handle<App::EntityActor> _entityActor;
    Handle<const App::Stance> _stance;
    bool _isDead = false;
    StatusValues _values;
    int64_t _spellLevel = 0;
    int64_t _speed = 0; // among those on the field
    std::vector<BpState> _bpStates;
    int32_t _currentTurnPoint = 0, _initialTurnPoint = 0, _turnPointMaxCount = 0;
    int32_t _actionCount = 0;
    int32_t _currentBreakPoint = 0, _breakPointPlus = 0, _breakCount = 0;
    Handle<EntityStatus> _shieldLinkActor;
    int64_t _barrierPoint = 0;
    Ailments _ailments; // the most important first
    Effects _effects; // as they came
    Abilities _abilities;
    std::vector<AdditionalAbilityElementData> _added;
};

// Whether it still fights. The boss of a challenge goes into its next phase at 0 hit points: it is neither.
bool IsNullOrDead(const EntityStatus* status);
bool IsAlive(const EntityStatus* status);

} // namespace App
