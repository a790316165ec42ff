/*
 * Draws one floor icon from a Setting: number, clear and next marks, caller and reward. Setup
 * stores the Setting before it draws. The button is wired once on creation and reads the stored
 * Setting at the tap, so it follows the latest Setup.
 */
#include "rescue/top/RescueFloorIcon.hpp"

#include "base/Format.hpp"
#include "rescue/top/RescueProgress.hpp"
#include "ui/UIUtil.hpp"

#include <algorithm>

namespace App
{

HOVRA_COMPONENT(RescueFloorIcon)

void RescueFloorIcon::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_button, _floorNumber, _textName, _objClear, _objReward, _objNext, _objNextEff, _objHelp, _bell,
        _bellLit, _imgStyle, _itemModelIcon, _next, _others));
}

void RescueFloorIcon::WhenCreated()
{
    UIUtil::AddListener(_button, {this, [this] { _setting.OnClickMainCallback(_setting.FloorIdx); }});
}

void RescueFloorIcon::Setup(Setting setting)
{
    constexpr int64_t HighestNumber = 99; // that has room
    _setting = std::move(setting);
    const bool isCleared = RescueProgress::IsCleared(_setting.ClearStatus);
    // A cleared floor is not next even when IsChallenging is set. While help is awaited the floor
    // keeps its next mark, but effect and button go off.
    const bool isNext = _setting.IsChallenging && !isCleared, canGo = isNext && !_setting.IsWaiting;
    // Only the label is capped: floor 120 reads 99, yet the callback still gets 120.
    UIUtil::SetText(_floorNumber, Format("{0:D2}", {std::min(_setting.FloorIdx, HighestNumber)}));
    UIUtil::SetColor(_floorNumber, isNext ? _next : _others);
    UIUtil::SetDisplay(_objClear, isCleared);
    UIUtil::SetDisplay(_objNext, isNext);
    UIUtil::SetDisplay(_objNextEff, canGo);
    UIUtil::SetButtonInteractable(_button, canGo);

    const auto& caller = _setting.AppealUser;
    const bool isCalling = caller && caller->StyleId > 0;
    UIUtil::SetDisplay(_objHelp, isCalling);
    UIUtil::SetDisplay(_bell, !isCalling);
    UIUtil::SetDisplay(_bellLit, isCalling);
    if (isCalling)
    {
        UIUtil::SetText(_textName, caller->UserName);
        SpriteManager::SetStyleFace(_imgStyle, caller->StyleId, _loadInfo);
    }

    // Any state other than INVALID takes the reward off, even with an item set.
    const bool hasReward = _setting.RewardItemModel && _setting.ClearStatus == RescueFloorClearState::INVALID;
    UIUtil::SetDisplay(_objReward, hasReward);
    if (hasReward)
        _itemModelIcon->Initialize(_setting.RewardItemModel, false);
}

} // namespace App
