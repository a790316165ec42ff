#pragma once
#include "battle/figures/EntityActor.hpp"
#include "engine/Template.hpp"
#include "ui/AppButton.hpp"

namespace App
{

// Aims at something that lies on the field.
class BattleObjectListItem final : public QelComponent
{
public:
    Callback<void(EntityActor*)> OnTapAction;

    void Initialize(EntityActor* objectActor) { _objectActor = objectActor; }

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_button)); }
    void WhenCreated() override;

    Handle<AppButton> _button;
    Handle<EntityActor> _objectActor;
};

// A button for everything that lies there as a fight begins.
class BattleObjectList final : public QelComponent
{
private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_layoutGroup, _prefabItem)); }
    void WhenCreated() override;
    void Initialize();

    Handle<SceneObject> _layoutGroup;
    Ref<const Template> _prefabItem;
};

} // namespace App
