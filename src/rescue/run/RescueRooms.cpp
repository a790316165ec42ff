/*
 * Puts those who called for help into their rooms and plays what happens when the crew walks in.
 * SetupRescue pairs the challenge's users with the rooms that GetBossEventList leaves open, and
 * gives each of those rooms OnEnterRescueeRoom to call. On a floor not cleared before, that stops
 * the player and hands over to UpdateRescueEnterRoom, which shows the room by camera; on a cleared
 * one just the message and the marks appear. _inRoomUserId carries the user from the callback to
 * the routine, which must give back the controls and displays that the callback took away.
 */
#include "core/Message.hpp"
#include "data/rules/common/FieldOf.hpp"
#include "data/rules/common/RandUtil.hpp"
#include "dialogs/NowLoading.hpp"
#include "dungeon/core/DungeonCore.hpp"
#include "dungeon/figures/DungeonPlayerActor.hpp"
#include "dungeon/figures/DungeonPlayerCtrlManual.hpp"
#include "dungeon/figures/DungeonRescueeActor.hpp"
#include "dungeon/hud/DungeonAutoMessageList.hpp"
#include "dungeon/hud/DungeonMenuList.hpp"
#include "dungeon/map/DungeonMap.hpp"
#include "dungeon/things/DungeonAreaEvent.hpp"
#include "hub/event/RescueEvents.hpp"
#include "records/master/message_ids.hpp"
#include "records/master/player_style.hpp"
#include "records/user/item_model.hpp"
#include "rescue/run/DungeonSystemRescue.hpp"

#include <algorithm>

namespace App
{

using Icon = MstDungeonMiniMapIconTypeEnum;
using UISubMode = FieldMenus::UISubMode;

namespace
{

constexpr Vector3 EyeHeight{0, 2, 0};

bool IsRoom(const DungeonAreaEvent& area, Icon kind)
{
    // An area whose model has no row is no room of either kind.
    const auto model = Master().Get<MstDungeonEventModelRecord>().Get(area.EventModelId);
    return model && model->MiniMapIconType == kind;
}

DungeonAreaEvent* FindRoomOf(int64_t userId)
{
    const auto& rooms = DungeonCore::Instance()->GetDungeonMap()->AreaEventList;
    // Ids below 1 find nothing, so the 0 with which _inRoomUserId starts can't pick a room.
    const auto room = std::ranges::find_if(
        rooms, [userId](const auto& area) { return area && userId > 0 && area->RescueeUserId == userId; });
    return room == rooms.end() ? nullptr : *room;
}

} // namespace

// ---- who waits where

std::vector<DungeonAreaEvent*> DungeonSystemRescue::GetBossEventList(const DungeonMap& map, size_t requestNum)
{
    std::vector<DungeonAreaEvent*> rooms;
    DungeonAreaEvent* last = nullptr;
    for (DungeonAreaEvent* area : map.AreaEventList)
        if (area && IsRoom(*area, Icon::Rescuee))
            rooms.push_back(area);
        else if (area && !last && IsRoom(*area, Icon::RescueeBoss))
            last = area;
    RandUtil rand;
    // The one more is the last room, which is kept out of the draw. With five rooms and three
    // requests, three are shut at random and two stay: 2 + 1 = 3. With a single request, or none,
    // all of them are shut.
    while (!rooms.empty() && rooms.size() + 1 > requestNum)
    {
        const auto shut = rooms.begin() + rand.NextInt(int32_t(rooms.size()));
        (*shut)->SetForceInActive();
        rooms.erase(shut);
    }
    // Goes to the end, so that it falls to the last user, on whom IsLastRoomEmpty looks.
    if (last)
        rooms.push_back(last);
    return rooms;
}

void DungeonSystemRescue::SetupRescue()
{
    const auto core = DungeonCore::Instance();
    const auto events = Hub<RescueEvents>();
    // IsLastRoomEmpty searches this list, so it has to be empty before the new floor's crews are
    // placed.
    events->ClearRescuedList();
    const auto challenge = events->GetRescueChallengeInfo();
    const auto users = challenge ? challenge->RescueRequestUsers : List<Ref<RescueRequestUserDisplayData>>();
    const auto rooms = GetBossEventList(*core->GetDungeonMap(), users.size());
    // The shorter list sets the end: users beyond the rooms get no place, and a room beyond the
    // users gets nobody.
    for (size_t i = 0; i < std::min(rooms.size(), users.size()); ++i)
    {
        const auto& user = users[i];
        DungeonRescueeActor* rescuee = core->SpawnRescueeActor(rooms[i]->GetRescueeRoot());
        // Without a figure the room is told nothing either, so it has no user and no callback.
        if (!rescuee)
            continue;
        const auto style = Master().Get<MstPlayerStyleRecord>().Get(user->StyleId);
        rescuee->Setup({.UserId = user->UserId,
            .CharaId = FieldOf(style, &MstPlayerStyleRecord::CharaId),
            .StyleId = user->StyleId});
        if (auto* icons = core->CreatePlayerStatusIconList())
        {
            // Names count from 1, while the number given to the room below counts from 0.
            icons->GetSceneObject()->Name = "RescueeStatusIcon_" + std::to_string(i + 1);
            rescuee->SetStatusInfoObj(icons);
        }
        core->ActorEntityList.AddEntity(MakeRef<DungeonActorEntity>(rescuee));
        rooms[i]->SetRescueeInfo(user->UserId, int32_t(i), {this, &DungeonSystemRescue::OnEnterRescueeRoom});
    }
    SetupButtons();
    _lastBattleHpAddBuff = FixedValueInt64::OfHundredths(events->GetProofHpEffectAddRate());
}

// Each opens a list over the field, unless there is something already.
void DungeonSystemRescue::SetupButtons()
{
    const auto core = DungeonCore::Instance();
    const auto open = [core](UISubMode mode, void (FieldRescue::*show)())
    {
        // Everything is captured by value, because the buttons call this long after SetupButtons
        // has returned.
        return [core, mode, show]
        {
            // A press while another list is open does nothing, so two lists never share the sub
            // mode.
            if (!core->IsUISubModeIdle())
                return;
            core->ChangeUISubMode(mode);
            (core->*show)();
        };
    };
    // Gives the sub mode back, for which the buttons above wait before they open anything.
    const auto close = [core](bool) { core->ResetUISubMode(); };
    const auto challenge = Hub<RescueEvents>()->GetRescueChallengeInfo();
    core->SetupRescueeButton({core, [core] { core->OpenRescueeList(); }});
    core->SetupRescueProofButton({.Held = challenge ? challenge->RescueItems : List<Ref<RescueItemModel>>(),
        .OnClick = {core, open(UISubMode::Proof, &FieldRescue::ShowProofDetail)},
        .OnClose = {core, close}});
    // Starts empty; GetRescueDungeonItem and the end of an event battle bring it up to date.
    core->SetupRescueDungeonItemButton({.Held = {},
        .OnClick = {core, open(UISubMode::DungeonItem, &FieldRescue::ShowRescueDungeonItemDetail)},
        .OnClose = {core, close}});
}

void DungeonSystemRescue::CloseDetails()
{
    const auto core = DungeonCore::Instance();
    core->CloseRescueProofDetail();
    core->CloseRescueDungeonItemDetail();
    core->CloseRescueeDetail();
}

// ---- the crew finds somebody

void DungeonSystemRescue::OnEnterRescueeRoom(int64_t rescueeUserId)
{
    // The visit is dropped entirely, before anything is closed or remembered.
    if (IsDisableCallback())
        return;
    const auto core = DungeonCore::Instance();
    if (DungeonMiniMapView* map = core->GetMiniMapView())
        map->CloseMap();
    CloseDetails();
    // Kept for UpdateRescueEnterRoom, which runs later as a state and gets no argument.
    _inRoomUserId = rescueeUserId;
    const auto isCleared = [this](const auto& floor)
    {
        // Layer and floor must both match, and a record in state INVALID doesn't count as cleared.
        return floor->LayerId == _dungeonInfo.RescueLayer && floor->FloorId == _dungeonInfo.RescueFloor
            && floor->FloorClearState != RescueFloorClearState::INVALID;
    };
    // A floor cleared before has no camera scene: the player keeps control and the state stays
    // Play.
    if (std::ranges::any_of(Hub()->User().RescueClears, isCleared))
        return DisplayEnterRescueRoom(rescueeUserId);
    if (auto* hand = core->GetPlayerController())
    {
        hand->Stop();
        // The hand must leave the camera alone while the room is looked at; UpdateRescueEnterRoom
        // switches this on again.
        hand->EnableCameraUpdate = false;
        hand->ResetAttack();
    }
    _stateMachine.Next(State::RescueEnterRoom);
    // Taken back by the same call with true at the end of UpdateRescueEnterRoom.
    SetRoomDisplay(false);
}

void DungeonSystemRescue::SetRoomDisplay(bool isShown)
{
    const auto core = DungeonCore::Instance();
    UIUtil::SetDisplay(core->GetMiniMapView(), isShown);
    core->DispActionList(isShown);
    UIUtil::SetDisplay(core->GetTopMenuList(), isShown);
    core->SetDisplayRescueeButton(isShown);
    core->SetDisplayProofButton(isShown);
    core->SetDisplayRescueDungeonItemButton(isShown);
}

void DungeonSystemRescue::DisplayEnterRescueRoom(int64_t rescueeUserId)
{
    const auto core = DungeonCore::Instance();
    // May be null. The message then comes without the mark of the last room, and no effect starts.
    DungeonAreaEvent* room = FindRoomOf(rescueeUserId);
    const auto user = Hub<RescueEvents>()->GetRescueeDisplayData(rescueeUserId);
    if (auto* messages = core->GetAutoMessage())
    {
        messages->SetDispTime(3);
        messages->ShowMessageHelp(Message::Get(MstMessageTypeEnum::RescueeHelp,
                                      {std::string(FieldOf(user, &RescueRequestUserDisplayData::UserName))}),
            MakeRef<ItemModel>(ItemModel{.ItemType = MstItemTypeEnum::Style,
                .ItemId = FieldOf(user, &RescueRequestUserDisplayData::StyleId),
                .ItemCount = 1}),
            room && IsRoom(*room, Icon::RescueeBoss));
    }
    if (room)
        room->RescueBossEffectStart();
    // Figures of other kinds give null here and are passed over.
    for (const auto& entity : core->ActorEntityList.Entitys())
        if (auto* rescuee = entity->GetActor<DungeonRescueeActor>(); rescuee && rescuee->GetUserId() == rescueeUserId)
            rescuee->SetDisplayRescueeIcon(true);
}

Routine DungeonSystemRescue::UpdateRescueEnterRoom()
{
    const auto core = DungeonCore::Instance();
    const auto loading = NowLoading::Instance();
    DungeonCamera* camera = core->GetDungeonCamera();
    // Both moves of the camera, to the room and back, are made behind the loading screen, so
    // neither jump is seen.
    co_yield loading->ShowAndWaitFinish();
    const DungeonAreaEvent* room = FindRoomOf(_inRoomUserId);
    // If the camera, the room or its symbol is missing, the view stays where it is and the rest
    // runs on, so the player still gets control back.
    if (camera && room && room->EventSymbolNode())
        camera->ChangeRescueCamera(room->EventSymbolNode()->GetTransform()->Position() + EyeHeight,
            core->PlayerActor->GetLookPos()->GetTransform()->Position() + EyeHeight);
    UIUtil::SetDisplay(core->GetCharaStatusInfoRoot(), false);
    co_yield loading->HideAndWaitFinish();
    // Not waited for: the zoom runs while the message comes up and the two seconds pass.
    if (camera)
        camera->PlayZoom(2.5f);
    DisplayEnterRescueRoom(_inRoomUserId);
    co_yield Seconds(2);
    co_yield loading->ShowAndWaitFinish();
    // Control of the camera returns while the screen is covered, before the view goes back to
    // following the player.
    if (auto* hand = core->GetPlayerController())
        hand->EnableCameraUpdate = true;
    core->ChangePlayerFollowCamera();
    co_yield loading->HideAndWaitFinish();
    UIUtil::SetDisplay(core->GetCharaStatusInfoRoot(), true);
    SetRoomDisplay(true);
    if (auto* messages = core->GetAutoMessage())
        messages->SetDispTime(2);
    core->PlayerActor->RestartStableIdleTimerWithoutFirst();
    _stateMachine.Next(State::Play);
}

} // namespace App
