/*
 * Sets a chest's visibility, picture and button from one call, and passes clicks on to whoever has
 * set OnClick.
 */
#include "kit/icons/TreasureIcon.hpp"

#include "data/master/MasterdataAccessor.hpp"
#include "engine/ComponentClass.hpp"
#include "records/master/dungeon_drop.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(TreasureIcon)

void TreasureIcon::WhenCreated()
{
    // The lambda reads OnClick at the moment of the click, so it may be set or replaced after the
    // object is created.
    UIUtil::AddListener(_button, {this, [this] { OnClick(); }});
}

void TreasureIcon::SetIcon(bool onOff, int64_t treasureModelId, bool buttonOnOff)
{
    UIUtil::SetDisplay(this, onOff);
    // The picture is looked up for a hidden chest too, so it is already right when the chest
    // appears.
    if (const auto model = Master().Get<MstTreasureModelRecord>().Get(treasureModelId))
        _icon->Picture = model->IconPath;
    SetInteractable(buttonOnOff);
}

void TreasureIcon::SetInteractable(bool onOff) { UIUtil::SetButtonInteractable(_button, onOff); }
void TreasureIcon::StartIn() { UIUtil::Restart(_simpleAnim, "Default"); }

} // namespace App
