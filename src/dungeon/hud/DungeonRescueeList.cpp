/*
 * Shows the list of those who wait on the floor, in two ways that share Show and ForceClose. Setup
 * fills the items and opens the list on arrival; Open marks the rescued among the items already
 * filled, and also takes the UI sub mode and the back key. _isOpen says whether the list is
 * wanted, while the root stays visible until the closing clip is over.
 */
#include "dungeon/hud/DungeonRescueeList.hpp"

#include "audio/AudioManager.hpp"
#include "core/Message.hpp"
#include "dungeon/core/FieldMenus.hpp"
#include "dungeon/Dungeon.hpp"
#include "engine/Clock.hpp"
#include "records/master/message_ids.hpp"
#include "records/user/rescue.hpp"
#include "storage/AppPrefs.hpp"

#include <algorithm>

namespace App
{

HOVRA_COMPONENT(DungeonRescueeList)

void DungeonRescueeList::WhenCreated()
{
    UIUtil::AddListener(_closeBtn, {this, &DungeonRescueeList::ForceClose});
    UIUtil::SetDisplay(_root, _isOpen);
}

void DungeonRescueeList::Setup(const List<Ref<RescueRequestUserDisplayData>>& rescuees)
{
    // Stops at the shorter of the two: with 4 items and 6 rescuees, the last two get no item.
    for (size_t i = 0; i < std::min(_itemList.size(), rescuees.size()); ++i)
        _itemList[i]->Setup({.UserId = rescuees[i]->UserId,
            .StyleId = rescuees[i]->StyleId,
            .Index = int32_t(i),
            .IsFriend = rescuees[i]->IsFriend,
            .Username = rescuees[i]->UserName});
    Show(MstMessageTypeEnum::RescueStart);
    // With the auto mode for rescues on, nobody has to tap the list away.
    if (AppPrefs::GetDungeonAutoMode(DungeonSystemMode::Rescue) != 0)
        Run(CloseByItself());
}

void DungeonRescueeList::Open(const List<int64_t>& rescuedUserIds)
{
    const auto menus = Dungeon<FieldMenus>();
    // Refused while the list is open or another sub mode is active, so that mode isn't replaced.
    if (_isOpen || !menus->IsUISubModeIdle())
        return;
    for (const auto& item : _itemList)
        if (std::ranges::find(rescuedUserIds, item->UserId()) != rescuedUserIds.end())
            item->Rescued();
    menus->ChangeUISubMode(FieldMenus::UISubMode::Rescuee);
    Show(MstMessageTypeEnum::Close);
    _backKey.Push(this, {this, &DungeonRescueeList::ForceClose});
}

void DungeonRescueeList::Show(MstMessageTypeEnum button)
{
    _isOpen = true;
    UIUtil::SetText(_textBtn, Message::Get(button));
    UIUtil::SetDisplay(_root, true);
    UIUtil::Restart(_anim, "Default");
    AudioManager::PlaySe(Pellor::SystemSe::Cue::Se_Slide_01);
}

Routine DungeonRescueeList::CloseByItself()
{
    // Counts down 5 seconds of frame time and checks each frame whether the list has been closed
    // meanwhile.
    for (float rest = 5; rest > 0; rest -= Clock::DeltaTime())
    {
        if (!_isOpen)
            co_return; // the player was faster
        co_yield Frame();
    }
    ForceClose();
}

Routine DungeonRescueeList::DisplayInfo()
{
    // Waits for the root rather than for _isOpen, so it lasts until the "Out" clip has ended too.
    while (UIUtil::IsDisplayHierarchy(_root))
        co_yield Frame();
}

void DungeonRescueeList::ForceClose()
{
    // The button, the back key and the timer can all arrive here; only the first closes, and the
    // rest find the flag cleared.
    if (!std::exchange(_isOpen, false))
        return;
    Dungeon<FieldMenus>()->ResetUISubMode();
    _backKey.Pop(this);
    Run(Hide());
}

Routine DungeonRescueeList::Hide()
{
    co_yield UIUtil::WaitForPlayAnimation(_anim, "Out");
    // Not simply false: if the list was opened again during the clip, it has to stay visible.
    UIUtil::SetDisplay(_root, _isOpen);
}

} // namespace App
