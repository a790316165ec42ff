#pragma once
#include "battle/figures/CharacterActor.hpp"
#include "kit/icons/AttributionIcon.hpp"
#include "ui/layout/ActivateChildrenAlternately.hpp"

namespace App
{

// An element or a kind of blow that works well, and whether whoever acts can use it.
class BattleAttributionIcon final : public QelComponent
{
public:
    void Initialize(MstAttributionEnum attribution, bool effect);

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_attributionIcon, _nullWeak)); }

    Handle<AttributionIcon> _attributionIcon;
    Handle<SceneObject> _nullWeak;
};

// What an enemy is weak to just now.
class BattleAttributionInfo final : public QelComponent
{
public:
    void Initilize(EntityStatus* fighter);

private:
    void Bind(SceneFields& fields) override;
    void EachFrame() override;
    void OnUpdateStatusEffect() { _isDirty = true; }
    void UpdateInfo() const;

    Handle<SceneObject> _root; // seen while there is something to tell
    Ref<const Template> _prefab;
    Handle<ActivateChildrenAlternately> _activateChildrenAlternately; // the icons, one after the other
    Handle<CharacterActor> _characterActor; // who acted when it was last told
    Handle<EntityStatus> _entityActor;
    bool _isDirty = false;
};

} // namespace App
