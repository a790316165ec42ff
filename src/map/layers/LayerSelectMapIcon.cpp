/*
 * Shows one map of a town as open or shut, with its badges, its count of cleared places and a tap
 * that reports the map. Everything hangs on isOpen: a shut icon gets an empty count, no badges and
 * no listener.
 */
#include "map/layers/LayerSelectMapIcon.hpp"

#include "base/Format.hpp"
#include "core/util/SceneObjectExtensions.hpp"
#include "engine/ComponentClass.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(LayerSelectMapIcon)

void LayerSelectMapIcon::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_newBadge, _completeBadge, _comLimitedTimeBadge, _allCompleteBadge, _dungeonNumText,
        _missionIconList, _iconButton, _lockObj, _unLockObj));
}

void LayerSelectMapIcon::Initialize(const Setting& setting, const OnTapMapIcon& onTapIcon)
{
    const bool isOpen = setting.MapData && !setting.IsLock;
    SetSceneObjectActive(_lockObj, !isOpen);
    SetSceneObjectActive(_unLockObj, isOpen);
    // Initialize may run again on the same icon; without this, one tap would call the old listener
    // as well.
    UIUtil::RemoveAllListeners(_iconButton);
    UIUtil::SetButtonInteractable(_iconButton, isOpen);

    const LayerSelectDungeonNum num = isOpen ? GetDungeonNum(setting.MapIconDataList) : LayerSelectDungeonNum();
    // A new map never counts as complete. With All 5, Invalid 1 and Clear 5, a MissionClear of 4
    // gives the all-complete badge and the stars, while 3 gives the plain complete badge.
    const bool isComplete = isOpen && !setting.IsNewBadge && num.IsAllClear();
    SetSceneObjectActive(_newBadge, isOpen && setting.IsNewBadge);
    SetSceneObjectActive(_comLimitedTimeBadge, isOpen && setting.IsLimitedTimeBadge);
    SetSceneObjectActive(_allCompleteBadge, isComplete && num.HasAllStars());
    SetSceneObjectActive(_completeBadge, isComplete && !num.HasAllStars());
    SetSceneObjectActive(_missionIconList, isComplete && num.HasAllStars());
    if (!isOpen)
        return;
    _dungeonNumText->Text = Format("{0}/{1}", {num.Clear, num.All});
    _missionIconList->Initialize(StarMissionMaxNum);
    UIUtil::SetButtonSeType(_iconButton, SeMap::SystemType::Fix);
    // The map, the flag and the callback are copied, since the tap comes long after the references
    // passed in may have ended.
    UIUtil::AddListener(
        _iconButton, {this, [=, map = setting.MapData, isNew = setting.IsNewBadge] { onTapIcon(map, isNew); }});
}

} // namespace App
