/*
 * Presents one rescue and waits until the player, or the auto mode, closes it. Setup stores what
 * to show, which makes IsPlayable true; Play then runs the clips, opens the buttons and the back
 * key, and waits for _isClose. At its end it drops the setting, so each Setup is played once.
 */
#include "dungeon/hud/DungeonRescueSuccess.hpp"

#include "audio/AudioManager.hpp"
#include "dungeon/core/FieldMenus.hpp"
#include "dungeon/Dungeon.hpp"
#include "dungeon/hud/DungeonActionList.hpp"
#include "engine/Clock.hpp"
#include "sns/SnsManager.hpp"

namespace App
{

HOVRA_COMPONENT(DungeonRescueSuccess)

void DungeonRescueSuccess::WhenCreated()
{
    UIUtil::AddListener(_btnClose, {this, &DungeonRescueSuccess::OnClickClose});
    // _setting is still empty here. The callback reads it when it is called, and Play enables the
    // button only while there is one.
    SnsManager::ShareFrom(_captureButton, this,
        {this, [this]
            {
                return SnsContents::GetRescueSuccess(_setting->RescueId, _setting->LayerId, _setting->FloorIdx,
                    _setting->UserDisplayData->DropRescueItem->RescueItemId);
            }});
    EnableButtons(false);
    UIUtil::SetDisplay(_root, false);
}

void DungeonRescueSuccess::EnableButtons(bool isEnabled)
{
    UIUtil::SetButtonInteractable(_btnClose, isEnabled);
    _captureButton->SetEnable(isEnabled);
}

void DungeonRescueSuccess::Setup(const Setting& setting)
{
    const auto& user = setting.UserDisplayData;
    // Without a user or a gift nothing is stored, so this call doesn't make the screen playable.
    if (!user || !user->DropRescueItem)
        return;
    _setting = setting;
    _rescueeListItem->Setup({.UserId = user->UserId,
        .StyleId = user->StyleId,
        .Index = setting.UserIndex,
        .IsFriend = user->IsFriend,
        .Username = user->UserName});
    _proofParam->Setup(*user->DropRescueItem, setting.CurrentEffectPercent, setting.CurrentProofNum);
}

Routine DungeonRescueSuccess::Play(bool exit)
{
    constexpr float autoCloseTime = 5; // seconds
    if (!_setting)
        co_return;
    _isClose = false;
    UIUtil::SetDisplay(_root, true);
    co_yield UIUtil::WaitForPlayAnimation(_anim, "Default");
    AudioManager::PlaySe(SeMap::BundleCue::Se_Rescue_Success_02);
    UIUtil::PlaySafe(_anim, "Loop");
    EnableButtons(true);
    _backKey.Push(this, {this, &DungeonRescueSuccess::OnClickClose});
    // The auto toggle is read once; switching it while the screen is up changes nothing for this
    // showing.
    const auto* actions = Dungeon<FieldMenus>()->GetActionList();
    const bool isAuto = actions && actions->IsAutoToggleOn();
    // The time stands still while a picture is being captured: after 3 seconds on screen and a
    // capture of 10, a little over 2 more are needed.
    for (float shownFor = 0; !_isClose; co_yield Frame())
        if (isAuto && !_captureButton->IsCapturing() && (shownFor += Clock::DeltaTime()) > autoCloseTime)
            OnClickClose();
    _backKey.Pop(this);
    EnableButtons(false);
    // On exit the root stays on and "Out" isn't played.
    if (!exit)
    {
        co_yield UIUtil::WaitForPlayAnimation(_anim, "Out");
        UIUtil::SetDisplay(_root, false);
    }
    _setting.reset();
}

void DungeonRescueSuccess::OnClickClose()
{
    // Taps, the back key and the timer all end here, so none of them can close the screen during a
    // capture.
    if (!_captureButton->IsCapturing())
        _isClose = true;
}

} // namespace App
