#pragma once
#include "battle/objects/ObjectActor.hpp"

namespace App
{

// Ground that a skill has left. It works on whoever stands there at one end of their turn.
class AreaObject : public ObjectActor
{
public:
    EntityStatus* Owner() const { return _owner; }
    virtual bool CheckDamage(EntityActor& entity) = 0; // whether it has worked

protected:
    void Lie(EntityStatus* owner, int64_t rateValue, float radius, MstBattleCommonVfxTypeEnum look);

    Handle<EntityStatus> _owner;
    int64_t _rateValue = 0; // per ten thousand
};

// Hurts everybody but its owner.
class DamageAreaObject final : public AreaObject
{
public:
    void Initialize(EntityStatus* owner, int64_t attributionSetKeyId, int64_t rateValue, float radius);
    bool CheckDamage(EntityActor& entity) override;
    bool TakesRoom() const override { return false; }

private:
    int64_t _attributionSetKeyId = 0;
};

// Heals its owner's side for some of the owner's turns.
class HealAreaObject final : public AreaObject
{
public:
    void Initialize(EntityStatus* owner, int64_t rateValue, int64_t turnNum, float radius);
    bool CheckDamage(EntityActor& entity) override;
    void UpdateTurn(const EntityStatus* entity);
    bool IsValid() const override { return _turnNum != 0; }

private:
    int64_t _turnNum = 0; // left; below 0 for ever
};

} // namespace App
