#include "dungeon/hud/DungeonRescueSuccess.hpp"

#include "audio/AudioManager.hpp"
#include "dungeon/core/FieldMenus.hpp"
#include "dungeon/Dungeon.hpp"
#include "dungeon/hud/DungeonActionList.hpp"
#include "engine/Clock.hpp"

namespace App
{

HOVRA_COMPONENT(DungeonRescueSuccess)

void DungeonRescueSuccess::WhenCreated()
{
    UIUtil::AddListener(_btnClose, {this, &DungeonRescueSuccess::OnClickClose});
    UIUtil::SetButtonInteractable(_btnClose, false);
    UIUtil::SetDisplay(_root, false);
}

void DungeonRescueSuccess::Setup(const Setting& setting)
{
    const auto& user = setting.UserDisplayData;
    if (!user || !user->DropRescueItem)
        return;
    _setting = setting;
    _rescueeListItem->Setup({.UserId = user->UserId,
        .StyleId = user->StyleId,
        .Index = setting.UserIndex,
        .IsFriend = user->IsFriend,
        .Username = user->UserName});
    _proofParam->Setup(*user->DropRescueItem.get(), setting.CurrentEffectPercent, setting.CurrentProofNum);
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
    UIUtil::SetButtonInteractable(_btnClose, true);
    _backKey.Push(this, {this, &DungeonRescueSuccess::OnClickClose});
    const auto* actions = Dungeon<FieldMenus>()->GetActionList();
    const bool isAuto = actions && actions->IsAutoToggleOn();
    for (float shownFor = 0; !_isClose; co_yield Frame())
        if (isAuto && (shownFor += Clock::DeltaTime()) > autoCloseTime)
            OnClickClose();
    _backKey.Pop(this);
    if (!exit)
    {
        co_yield UIUtil::WaitForPlayAnimation(_anim, "Out");
        UIUtil::SetDisplay(_root, false);
        UIUtil::SetButtonInteractable(_btnClose, false);
    }
    _setting.reset();
}

void DungeonRescueSuccess::OnClickClose()
{
    if (!std::exchange(_isClose, true))
        Dungeon<FieldMenus>()->SetCaptureScreenButtonDisplay(false);
}

} // namespace App
