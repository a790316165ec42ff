#pragma once
#include "battle/rules/status/EntityStatus.hpp"
#include "core/QelComponent.hpp"
#include "engine/ClipPlayer.hpp"
#include "engine/Template.hpp"

namespace App
{

// A Beat that somebody has, or could have.
class ActiveOrderListItemBp final : public QelComponent
{
public:
    void SetOn(bool on);

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_clipPlayer)); }

    Handle<ClipPlayer> _clipPlayer;
    bool _isOn = false;
};

// All the Beats that somebody can have; the lit ones are there.
class ActiveOrderListItemBpGauge final : public QelComponent
{
public:
    void Initialize(EntityStatus* characterActor);

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_layoutGroup, _prefab)); }
    void EachFrame() override;

    Handle<SceneObject> _layoutGroup;
    Ref<const Template> _prefab;
    std::vector<Handle<ActiveOrderListItemBp>> _items;
    Handle<EntityStatus> _characterActor;
    int32_t _currentBp = -1; // as it is shown
};

} // namespace App
