// Ground that works on whoever steps on it, friend or foe.
#pragma once
#include "battle/objects/ObjectActor.hpp"

namespace App
{

struct StatusEffectData;

// Makes better at something as long as one stands there, or worse.
class StatusAreaObject : public ObjectActor
{
protected:
    void Bind(SceneFields& fields) override;
    void OnExit(EntityActor& entity) override;
    StatusEffectData MakeEffect() const;

    MstCharaStatusTypeEnum _statusType{};
    int64_t _rateValue = 0; // per ten thousand
    int64_t _addValue = 0;
};

class BuffAreaObject final : public StatusAreaObject
{
    void OnEnter(EntityActor& entity) override;
};

class DebuffAreaObject final : public StatusAreaObject
{
    void OnEnter(EntityActor& entity) override;
};

// A trap: whoever steps on it may suffer from something.
class StatusAilmentObject final : public ObjectActor
{
private:
    void Bind(SceneFields& fields) override;
    void OnEnter(EntityActor& entity) override;

    MstStatusAilmentEnum _statusAilmentEnum{};
    int64_t _rateValue = 0, _addValue = 0;
};

// Every few steps on it hurt.
class DamageAreaObject2 final : public ObjectActor
{
private:
    struct TargetData
    {
        Handle<EntityActor> TargetActor;
        Vector3 InitialPos; // where it was hurt last
    };

    void Bind(SceneFields& fields) override;
    void OnStart() override;
    void OnEnter(EntityActor& entity) override;
    void OnExit(EntityActor& entity) override;
    void UpdateSteps();
    void Hurt(EntityActor& entity) const;

    float _distance = 3; // metres
    int32_t _damage = 5; // per cent of the most hit points
    std::vector<TargetData> _targetList;
};

// The ground that whoever acts can reach. Beyond it they aim badly until they stand on such ground again.
class MoveRangeEffect final : public ObjectActor
{
private:
    void OnAwake() override;
    void OnEnter(EntityActor& entity) override;
    void OnExit(EntityActor& entity) override;
};

} // namespace App
