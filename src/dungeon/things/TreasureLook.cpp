/*
 * Changes a chest or a loose thing from its closed look to that of being taken. StartGetEffect
 * hides the normal node, lets the subclass show the content through ShowItem and plays the clip;
 * the other StartGet methods only swap nodes through ShowInstead. The flag _playGetAnimation
 * outlives a disabling, and WhenEnabled reads it to bring back the opened look.
 */
#include "dungeon/things/TreasureLook.hpp"

#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(DungeonTreasureEffect)
HOVRA_COMPONENT(DungeonTreasureItem)

void TreasureLook::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_normalNode));
    fields.BindOptional(NAMED(_debriNode, _getNode, _getRescueRecoverNode, _getRescuePowerUpNode));
}

void TreasureLook::OnAwake()
{
    DungeonLabelActor::OnAwake();
    UIUtil::SetDisplay(_getNode, false);
    UIUtil::SetDisplay(_debriNode, false);
}

void TreasureLook::StartGetEffect(bool dispItem)
{
    UIUtil::SetDisplay(_normalNode, false);
    // Comes before the check below, so the content is shown even on a model without a get node.
    ShowItem(dispItem);
    if (!_getNode)
        return;
    UIUtil::SetDisplay(_getNode, true);
    _getAnim = _getNode->Get<ClipPlayer>();
    UIUtil::PlaySafe(_getAnim, "Default");
    // Isn't reset afterwards, so the look stays open each time the object is enabled again.
    _playGetAnimation = true;
}

void TreasureLook::WhenEnabled() // back after a story or a fight: it is open already
{
    // Plays another clip than StartGetEffect does, so the opening isn't repeated.
    if (_playGetAnimation && _getAnim)
        _getAnim->Play("Debri");
    else
        UIUtil::SetDisplay(_getNode, false);
}

void TreasureLook::WhenDisabled()
{
    // Hidden here because WhenEnabled doesn't touch them, and they would otherwise show again on
    // return.
    UIUtil::SetDisplay(_getRescueRecoverNode, false);
    UIUtil::SetDisplay(_getRescuePowerUpNode, false);
}

void TreasureLook::ShowInstead(SceneObject* look) const
{
    UIUtil::SetDisplay(_normalNode, false);
    UIUtil::SetDisplay(look, true);
}

// ---- a chest

void DungeonTreasureEffect::Bind(SceneFields& fields)
{
    TreasureLook::Bind(fields);
    fields.BindOptional(NAMED(_itemModel, _itemNode, _getGoldNode, _getSpiritMaterialNode));
}

void DungeonTreasureEffect::ShowItem(bool isShown) { UIUtil::SetDisplay(_itemNode, isShown); }

void DungeonTreasureEffect::SetModelType(ModelType type)
{
    // The list follows the order of ModelType: Gold is 7 and shows entry 7. A type beyond the end
    // of the list hides them all.
    for (size_t i = 0; i < _itemModel.size(); ++i)
        UIUtil::SetDisplay(_itemModel[i], i == size_t(type));
}

// ---- a thing

void DungeonTreasureItem::Bind(SceneFields& fields)
{
    TreasureLook::Bind(fields);
    fields.BindOptional(NAMED(_itemModel));
}

void DungeonTreasureItem::OnAwake()
{
    TreasureLook::OnAwake();
    UIUtil::SetDisplay(_itemModel, true);
}

} // namespace App
