#pragma once
#include "core/QelComponent.hpp"
#include "engine/ClipPlayer.hpp"
#include "engine/Template.hpp"
#include "engine/Tween.hpp"
#include "engine/ui/Label.hpp"
#include "hub/battle/BattleModeData.hpp"

namespace App
{

// Something that a rescue brings into the fight, and how much of it.
class BattleInfoRescueAbilityItem final : public QelComponent
{
public:
    void Initialize(const BattleRescueData::RescueEffectData& data);
    void SlideUp(); // makes room for another one

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_clipPlayer, _textDisplayName, _textCount)); }
    Routine InOut();

    Handle<ClipPlayer> _clipPlayer; // on the part that slides
    Handle<Label> _textDisplayName, _textCount;
    int32_t _slide = 0; // steps so far
    Handle<Tween> _tweener;
};

// All of it, the newest on top.
class BattleInfoRescueAbility final : public QelComponent
{
public:
    void CreateItem(const BattleRescueData::RescueEffectData& data);
    Routine WaitForAnimation() const; // until all have gone

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_nullRoot, _prefabProof, _prefabTreasure)); }

    Handle<SceneObject> _nullRoot;
    Ref<const Template> _prefabProof, _prefabTreasure;
    std::vector<Handle<BattleInfoRescueAbilityItem>> _items; // in the order in which they came
};

} // namespace App
