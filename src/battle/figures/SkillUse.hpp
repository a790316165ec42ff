#pragma once
#include "art/models/AnimationCallback.hpp"
#include "battle/rules/attack/AttackData.hpp"
#include "engine/Coroutine.hpp"

namespace App
{

class CharacterActor;
struct BlowResult;

// The skill that somebody is using, from its price to what it does to themselves. A part of a CharacterActor, which is
// in the state Skill meanwhile.
class SkillUse final : public Tracked
{
public:
    using Targets = std::vector<Handle<EntityStatus>>;

    explicit SkillUse(CharacterActor& self) : _self(self) {}

    void Enter();
    Routine Update();
    void Exit();

    const Ref<const MstSkillRecord>& Record() const { return _record; } // none between two
    bool IsOverDrive() const;
    int32_t Continuous() const { return _continuous; } // how often in a row so far
    void ResetContinuous() { _continuous = 0; } // it begins with the first motion again
    const Targets& HitActors() const { return _hitActors; }
    bool IsWaitHit() const { return _isWaitHit; } // blows are still to come
    bool IsBusy() const { return _isWaitHit || _isSummoning; }
    bool IsSpellComplete() const { return _spellComplete; } // that it began with

    void OnHit(const AnimEvent::HitData& hit); // its motion strikes
    void EnableCancel() { _isEnableCancel = true; } // its motion may end from now on

    bool IsTransforming() const { return _transformation.has_value(); } // into others, as it dies
    Routine InvokeTransformation();

private:
    void Pay();
    void FindHitActors();
    void Show();
    Routine DrawSpell();
    void BeginBurstSlash();
    Routine PlayMotion();

    void Strike(int64_t rate, bool isLast); // one blow, on everybody that it hits
    void FinishHits();
    std::vector<EntityStatus*> GetBlowTargets(int64_t& rate) const;
    void StepAfterTarget();
    void FeelBlow(const BlowResult& blow);

    std::vector<SkillElementData> GetValidElements() const;
    Routine InvokeSelfElements(std::vector<SkillElementData> elements);
    Routine Summon(SkillElementData element);
    void ReleaseCovers();

    CharacterActor& _self;
    Ref<const MstSkillRecord> _record;
    int32_t _continuous = 0;
    bool _isWaitHit = false, _isEnableCancel = false, _isSummoning = false;
    Targets _hitActors;
    std::vector<Handle<CharacterActor>> _coverActors; // who stand in for one of them
    int64_t _doneDamageRate = 0; // of its blows so far, per ten thousand
    int32_t _hitCount = 0; // blows so far
    bool _spellComplete = false;
    std::optional<SkillElementData> _transformation;
};

} // namespace App
