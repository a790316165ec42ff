/*
 * Connects the rescue widgets to the rescue's progress and gives the crew its rescue bonuses. The
 * display methods hand their arguments to prefabs held in _eventPrefabs, while the progress itself
 * lives in the RescueEvents hub, so a widget shows a new state only once it is told.
 * UpdateRescuedInfo is where the two meet: it records a newly saved user in the hub, refreshes the
 * widgets from there and sets up the success display that PlayRescueSuccess plays. The bonuses
 * walk the client party and turn percentages into the units that each value is kept in.
 */
#include "dungeon/core/FieldRescue.hpp"

#include "data/rules/common/ParamRecords.hpp"
#include "data/user/DungeonExploringExtensions.hpp"
#include "dungeon/core/FieldMenus.hpp"
#include "dungeon/core/FieldRecovery.hpp"
#include "dungeon/Dungeon.hpp"
#include "dungeon/figures/DungeonRescueeActor.hpp"
#include "dungeon/hud/DungeonRescueeInfoButton.hpp"
#include "dungeon/hud/DungeonRescueeList.hpp"
#include "dungeon/hud/DungeonRescueSuccess.hpp"
#include "dungeon/map/DungeonMap.hpp"
#include "dungeon/things/DungeonAreaEvent.hpp"
#include "hub/event/RescueEvents.hpp"
#include "hub/quest/PlayingQuest.hpp"
#include "ui/UIUtil.hpp"

#include <algorithm>

namespace App
{

namespace
{

List<Ref<RescueRequestUserDisplayData>> GetRequestUsers() // empty without a challenge
{
    const auto challenge = Hub<RescueEvents>()->GetRescueChallengeInfo();
    return challenge ? challenge->RescueRequestUsers : List<Ref<RescueRequestUserDisplayData>>::Empty();
}

// Adds up the matching entries on its own copy of the setting; a null gift or a null entry adds
// nothing. Entries with the same RescueItemId accumulate: two with PercentSum 10 and 5 and Count 2
// and 1 add 15 to the effect and 3 to the proofs. UserDisplayData must be set, as it is read
// without a test.
DungeonRescueSuccess::Setting AddGifts(DungeonRescueSuccess::Setting setting) // all that the crew has of that kind
{
    const auto& gift = setting.UserDisplayData->DropRescueItem;
    for (const auto& item : Hub<RescueEvents>()->GetCurrentRescueItemList())
        if (item && gift && item->RescueItemId == gift->RescueItemId)
        {
            setting.CurrentEffectPercent += item->PercentSum;
            setting.CurrentProofNum += int32_t(item->Count);
        }
    return setting;
}

} // namespace

// ---- who waits

void FieldRescue::SetupRescueeList() { Tell(_eventPrefabs.RescueeList, &DungeonRescueeList::Setup, GetRequestUsers()); }

void FieldRescue::OpenRescueeList()
{
    Tell(_eventPrefabs.RescueeList, &DungeonRescueeList::Open, Hub<RescueEvents>()->RescuedUserIds());
}

// Yields to the list's own routine, so whoever runs this waits for that one; with no list it ends
// without a wait.
Routine FieldRescue::DisplayRescueeInfo()
{
    if (_eventPrefabs.RescueeList)
        co_yield _eventPrefabs.RescueeList->DisplayInfo();
}

void FieldRescue::CloseRescueeDetail() { Tell(_eventPrefabs.RescueeList, &DungeonRescueeList::ForceClose); }

void FieldRescue::SetupRescueeButton(const Callback<void()>& onClick)
{
    if (_eventPrefabs.RescueeButton)
        _eventPrefabs.RescueeButton->OnClickCallbak = onClick;
}

void FieldRescue::UpdateRescueeButton(int32_t rescuedNum)
{
    Tell(_eventPrefabs.RescueeButton, &DungeonRescueeInfoButton::UpdateRescuedNum, rescuedNum);
}

void FieldRescue::SetDisplayRescueeButton(bool isShown) { UIUtil::SetDisplay(_eventPrefabs.RescueeButton, isShown); }

// Gives null when either the parent or the prefab is absent, so the caller has to test the result.
DungeonRescueeActor* FieldRescue::SpawnRescueeActor(SceneObject* parent)
{
    return parent && _eventPrefabs.RescueeActor ? Instantiate<DungeonRescueeActor>(_eventPrefabs.RescueeActor, parent)
                                                : nullptr;
}

// ---- what helps

void FieldRescue::SetupRescueProofButton(const RescueProof::Setting& setting)
{
    Tell(_eventPrefabs.RescueProofButton, &RescueProof::Setup, setting);
}
void FieldRescue::UpdateRescueProofButton(const List<Ref<RescueItemModel>>& items)
{
    Tell(_eventPrefabs.RescueProofButton, &RescueProof::UpdateInfos, items);
}
void FieldRescue::ShowProofDetail() { Tell(_eventPrefabs.RescueProofButton, &RescueProof::ShowDetail); }
void FieldRescue::CloseRescueProofDetail() { Tell(_eventPrefabs.RescueProofButton, &RescueProof::ForceClose); }
void FieldRescue::SetDisplayProofButton(bool isShown) { UIUtil::SetDisplay(_eventPrefabs.RescueProofButton, isShown); }

void FieldRescue::SetupRescueDungeonItemButton(const RescueDungeonItem::Setting& setting)
{
    Tell(_eventPrefabs.RescueDungeonItemButton, &RescueDungeonItem::Setup, setting);
}
void FieldRescue::UpdateRescueDungeonItemButton(const DungeonItemStock& items)
{
    Tell(_eventPrefabs.RescueDungeonItemButton, &RescueDungeonItem::UpdateInfos, items);
}
void FieldRescue::ShowRescueDungeonItemDetail()
{
    Tell(_eventPrefabs.RescueDungeonItemButton, &RescueDungeonItem::ShowDetail);
}
void FieldRescue::CloseRescueDungeonItemDetail()
{
    Tell(_eventPrefabs.RescueDungeonItemButton, &RescueDungeonItem::ForceClose);
}
void FieldRescue::SetDisplayRescueDungeonItemButton(bool isShown)
{
    UIUtil::SetDisplay(_eventPrefabs.RescueDungeonItemButton, isShown);
}

// Takes per cent and passes on per ten thousand: a rate of 30 reaches RecoverUnit as 30 * 100 =
// 3000.
void FieldRescue::RecoverUnitsHp(int64_t recoverRate)
{
    constexpr int64_t perCent = 100; // in what recovery counts
    if (const auto party = OnGetClientPartyData())
        for (const auto& [position, unit] : party->Units)
            Dungeon<FieldRecovery>()->RecoverUnit(position, unit, recoverRate * perCent);
}

// The rate is a percentage of the MaxOverDrive parameter, not of the points a unit has now. With a
// maximum of 1000, a unit at 900 that is given 25 comes to 900 + 25 * 1000 / 100 = 1150 and is
// held to 1000. Multiplying comes before the integer division, which would otherwise turn a rate
// of 25 into 0.
void FieldRescue::AddUnitsOdPoint(int64_t addRate)
{
    const auto quest = Hub<PlayingQuest>();
    const int64_t most = GetSystemParam(Master(), MstBattleSystemTypeEnum::MaxOverDrive);
    if (const auto party = OnGetClientPartyData())
        for (const auto& [position, unit] : party->Units)
        {
            if (!unit || !unit->Status)
                continue;
            unit->Status->OverDrivePoint = int32_t(std::min(unit->Status->OverDrivePoint + addRate * most / 100, most));
            // The client party changes either way; the exploring data gets the new status only
            // while it is valid.
            if (quest->IsValidDungeonExploring())
                SetCharaStatusData(*quest->DungeonExploring, unit->Status);
        }
}

// ---- who was saved

void FieldRescue::UpdateRescuedInfo(int64_t rescueId, int64_t layerId, int64_t floorIdx)
{
    const auto events = Hub<RescueEvents>();
    // AddRescuedUserId stands last because it changes the hub: a room without a rescuee, or one
    // whose scene object is still active, must not reach it. Its answer also decides the match, so
    // a room it turns down is passed over and the search goes on.
    const auto isSavedNow = [&events](const Handle<DungeonAreaEvent>& room)
    {
        return room && room->RescueeUserId > 0 && !room->GetSceneObject()->IsActive()
            && events->AddRescuedUserId(room->RescueeUserId);
    };
    const auto rooms = _dungeonMap ? _dungeonMap->AreaEventList : DungeonMap::All<DungeonAreaEvent>();
    // The search stops at the first match, so one call takes in at most one user; a second room
    // that qualifies is left for a later call.
    const auto room = std::ranges::find_if(rooms, isSavedNow);
    // Zero can stand for nobody because isSavedNow accepts only ids above zero. The steps below
    // read room again only when saved is above zero, and then it can't be the end iterator.
    const int64_t saved = room == rooms.end() ? 0 : (*room)->RescueeUserId;
    if (saved > 0)
        for (const auto& entity : ActorEntityList.Entitys())
            if (auto* rescuee = entity->GetActor<DungeonRescueeActor>(); rescuee && rescuee->GetUserId() == saved)
            {
                rescuee->SetDisplayRescueeIcon(false);
                break;
            }
    // Both refreshes happen even when nobody was saved, and they follow the search so that the
    // number includes the user it has just added.
    UpdateRescueeButton(int32_t(events->RescuedUserIds().size()));
    UpdateRescueProofButton(events->GetCurrentRescueItemList());
    // The success display is set up only if the saved user is among the request users; otherwise
    // the call ends with the refreshes alone.
    if (saved > 0)
        for (const auto& user : GetRequestUsers())
            if (user && user->UserId == saved)
                return Tell(_eventPrefabs.RescueSuccess, &DungeonRescueSuccess::Setup,
                    AddGifts({.RescueId = rescueId,
                        .LayerId = layerId,
                        .FloorIdx = floorIdx,
                        .UserIndex = (*room)->RescueeIndexNo,
                        .UserDisplayData = user}));
}

bool FieldRescue::IsPlayableRescueSuccess() const
{
    return _eventPrefabs.RescueSuccess && _eventPrefabs.RescueSuccess->IsPlayable();
}

Routine FieldRescue::PlayRescueSuccess(bool exit)
{
    if (_eventPrefabs.RescueSuccess)
        co_yield _eventPrefabs.RescueSuccess->Play(exit);
}

void FieldRescue::SetupRescueCaptureScreenButton(
    int64_t rescueId, int64_t layerId, int64_t floorIdx, int64_t remainBattleNum, const Ref<ClientPartyData>& party)
{
    // The callback keeps its own copies of the ids, the battle count and the Ref, so it doesn't
    // depend on this call's arguments. The ids and the count stay as they were at setup, and party
    // must not be null, since the callback dereferences it.
    Dungeon<FieldMenus>()->SetupCaptureScreenButtonImpl({Always, [rescueId, layerId, floorIdx, remainBattleNum, party]
        { return SnsContents::GetRescueDungeonExploring(rescueId, layerId, floorIdx, *party, remainBattleNum); }});
}

} // namespace App
