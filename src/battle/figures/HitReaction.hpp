#pragma once
#include "battle/rules/attack/AttackData.hpp"
#include "engine/Coroutine.hpp"

namespace App
{

class CharacterActor;

// How somebody takes a blow: what is seen and heard of it, how they fall, fly and get up again. A part of a
// CharacterActor.
class HitReaction final : public Tracked
{
public:
    static constexpr float RadiiFromRim = 2.5f; // of its own: nobody is driven nearer to the rim

    explicit HitReaction(CharacterActor& self) : _self(self) {}

    void Take(const AttackData& attack);
    Routine Update(); // in the state Damage
    bool NoticeDeath() { return std::exchange(_hasDied, false); } // once for each

    void Show(const DamageData& damage, const AttackData& attack) const;
    void ShowDoom() const;
    void WhenBroken() { _isBreakMotion = true; }
    void Recover(const std::vector<MstStatusAilmentEnum>& ailments);
    bool IsRecovering() const; // gets up
    void SetOffsetEnable(bool isEnabled);
    Vector3 GetLandingPlace() const; // after the last blow; where it stands unless that has thrown it away

private:
    std::string GetDamageMotion(); // empty for none
    Routine FlyAway(float seconds);
    Routine Tremble();
    void PlaySound(const DamageData& damage, const AttackData& attack) const;

    CharacterActor& _self;
    AttackData _attack; // that it suffers from
    std::string _recoveryMotion;
    bool _hasDied = false;
    bool _isBreakMotion = false; // it was broken just now
    bool _isOffsetEnable = true;
};

} // namespace App
