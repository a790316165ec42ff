/*
 * Hands what the screen knows about the layers to a fixed row of icons and fills in the texts
 * around them. Setup can be called again at any time and overwrites everything, including the
 * retire callback.
 */
#include "rescue/top/RescueLayerInformation.hpp"

#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(RescueLayerInformation)

void RescueLayerInformation::WhenCreated()
{
    UIUtil::AddListener(_retireButton, {this, [this] { _onClickRetire(); }});
}

void RescueLayerInformation::Setup(const Setting& setting, const RescueProgress& progress)
{
    _onClickRetire = setting.OnClickRetireCallback;
    UIUtil::SetButtonInteractable(_retireButton, setting.RetireEnable);
    UIUtil::SetText(_textEventName, setting.EventName);
    UIUtil::SetText(_textFloorProgresss, progress.GetFloorText(setting.CurrentLayerId));
    for (size_t i = 0; i < _layerIcons.size(); ++i)
    {
        // Icons and play data are matched by index, as are play data and Layers(). With five icons
        // and three layers, the last two icons are hidden and get no setting.
        const bool isThere = i < progress.PlayDatas().size();
        UIUtil::SetDisplay(_layerIcons[i], isThere);
        if (!isThere)
            continue;
        const auto& layer = progress.PlayDatas()[i];
        _layerIcons[i]->Setup({.LayerId = layer.LayerId,
            .LayerName = progress.Layers()[i]->LayerName,
            .IsActive = layer.LayerId == setting.CurrentLayerId,
            .AllClear = layer.Status == RescueEvents::RescueLayerPlayStatus::Clear,
            .Locked = layer.IsLocked,
            .LockInfo = progress.GetLockText(i),
            .OnClickCallback = setting.OnClickLayerIconCallback});
    }
}

} // namespace App
