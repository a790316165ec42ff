#pragma once
#include "art/sprites/SpriteManager.hpp"
#include "core/QelComponent.hpp"
#include "hub/event/WallDefenseTargetData.hpp"
#include "ui/lists/RollSelectorItem.hpp"
#include "wall/fight/WallDefenseTargetRemainTime.hpp"

namespace App
{

// A foe as a card, to be rolled to the middle of the list: wall/FoeCard.json
class WallDefenseTargetListItem final : public QelComponent
{
public:
    Callback<void(SceneObject* card)> OnTapAction;
    Callback<void(int64_t dataId)> OnSelectAction, OnDeselectAction; // it came to the middle, and left it

    void Initialize(const Ref<WallDefenseTargetData>& target);
    void InitializeIconMode(MstWdEnemyTypeEnum enemyType, int64_t enemySetId); // just a picture; nothing to be tapped

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void ShowFoe(MstWdEnemyTypeEnum enemyType, int64_t enemyId);

    Handle<AppButton> _button;
    Handle<RollSelectorItem> _rollSelectorItem;
    Handle<Image> _enemyFace;
    std::vector<Handle<SceneObject>> _frames; // for weak ones, strong ones, a Majin, an Apostle, weak ones' bosses
    Handle<SceneObject> _chain;
    Handle<Label> _chainText;
    Handle<WallDefenseTargetRemainTime> _remainTime;
    Handle<SceneObject> _requestMark, _attackedMark, _newMark;

    Ref<WallDefenseTargetData> _data;
    SpriteManager::LoadInfo _loadInfo;
};

} // namespace App
