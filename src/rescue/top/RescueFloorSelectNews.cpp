// What the player is told on arrival: the crew still waits, somebody has come for them, a layer has been emptied.
#include "audio/AudioManager.hpp"
#include "core/Message.hpp"
#include "data/queries/event/MstRescueRecordExtensions.hpp"
#include "data/rules/common/Find.hpp"
#include "data/user/UserDataExtensions.hpp"
#include "dialogs/DialogManager.hpp"
#include "dialogs/NowLoading.hpp"
#include "hub/event/EventWindows.hpp"
#include "kit/players/PlayerHooks.hpp"
#include "kit/rescue/RescueSimpleMessage.hpp"
#include "kit/tutorial/TutorialManager.hpp"
#include "records/master/message_ids.hpp"
#include "records/master/tutorial.hpp"
#include "rescue/top/RescueFloorSelect.hpp"
#include "rescue/top/RescueSurvived.hpp"
#include "storage/AppPrefs.hpp"

#include <algorithm>

namespace App
{

// Tells one piece of news per call, in fixed order: a pending request for help, then a rescuer,
// then a first clear, and the introduction image if there is none of these.
Routine RescueFloorSelect::TellNews()
{
    const auto& playing = Hub()->User().RescuePlayingData;
    const bool isRequesting = playing && playing->RescueRequested;
    // Opened while the loading screen is still up, so the window is there when the screen goes.
    if (isRequesting)
        co_yield OpenRequesting();
    co_yield NowLoading::Instance()->HideAndWaitFinish();
    if (isRequesting)
        co_return;

    // Null if the saved id names no layer of this rescue. The id is deleted in TellFirstClear, so
    // a clear held back by other news stays saved for a later call.
    const auto cleared = GetLayerRecord(
        Master().Get<MstRescueLayerRecord>(), _setting.RescueRecord->Id, AppPrefs::GetRescueLayerFirstClear());
    if (_setting.RescuerData)
        co_yield ShowRescuer();
    else if (cleared)
        co_yield TellFirstClear(cleared);
    else
        co_yield TutorialManager::Instance()->ShowImage(MstTutorialTypeEnum::RescueIntroduction);
}

// ---- the crew waits

Routine RescueFloorSelect::OpenRequesting()
{
    const auto challenge = Hub<RescueEvents>()->GetRescueChallengeInfo();
    // An id below 1 is passed over: ids 0, 12 and 30 give 12, and a party without a match passes 0
    // for both ids. The pointer leads into the challenge's list, so challenge has to outlive it.
    const PartyCharaData* first = challenge
        ? FindFirst(challenge->PartyCharaDatas, [](const PartyCharaData& one) { return one.CharaId >= 1; })
        : nullptr;
    // Cancelling goes straight to OnRetire, without the question AskRetire puts first.
    return _rescueRequesting->Open({.RescueId = _setting.RescueRecord->Id,
        .FloorRecord = GetWaitingFloor(),
        .CharaId = first ? first->CharaId : 0,
        .StyleId = first ? first->StyleId : 0,
        .IsReady = {this, &RescueFloorSelect::IsIdle},
        .OnClickRefreshCallback = OnRefresh,
        .OnClickReturnCallback = OnClose,
        .OnCancel = OnRetire});
}

Ref<const MstRescueLayerFloorRecord> RescueFloorSelect::GetWaitingFloor() const
{
    // Asks the progress for the open layer rather than using _currentLayerId, since the player may
    // be looking at another layer.
    return GetLayerFloorRecord(
        Master().Get<MstRescueLayerFloorRecord>(), _progress->OpenLayerId(), _progress->NextFloorIdx());
}

// ---- somebody has come

Routine RescueFloorSelect::ShowRescuer()
{
    const auto message = Instantiate<RescueSimpleMessage>(Template::Find("rescue/SurvivedMessage"), _infoRoot);
    AudioManager::PlaySe(SeMap::BundleCue::Se_Rescue_Arrival_01);
    co_yield message->PlayIn();
    co_yield message->PlayOut();
    message->GetSceneObject()->Destroy();

    // Read before the saved rescuer is deleted, as the window below needs it. The profile comes
    // from _setting and outlasts the deletion.
    const int64_t order = AppPrefs::GetRescuerUserRankingOrder();
    AppPrefs::DeleteRescuerUserInfo();
    const auto rental =
        FieldOf(Hub<RescueEvents>()->GetRescueChallengeInfo(), &RescueChallengeInfo::RentalPartyUnitData);
    // Without a rented unit this window is left out, but friendship is offered all the same.
    if (rental)
        co_yield RescueSurvived::Show(_infoRoot,
            {.RescueId = _setting.RescueRecord->Id,
                .RescuerData = _setting.RescuerData,
                .RentalUnitData = rental,
                .RankingOrder = order,
                .FloorRecord = GetWaitingFloor()});
    co_yield OfferFriendship();
}

Routine RescueFloorSelect::OfferFriendship()
{
    const auto& rescuer = _setting.RescuerData;
    if (GetFriendData(&Hub()->User(), rescuer->UserId))
        co_return;
    const auto known = MakeRef<FriendData>(FriendData{.FriendId = rescuer->UserId, .ProfileDisplayData = rescuer});
    co_yield PlayerHooks::OfferFriends(_infoRoot, {.FriendDatas = {known}});
}

// ---- a layer has been emptied

Routine RescueFloorSelect::TellFirstClear(Ref<const MstRescueLayerRecord> cleared)
{
    using enum MstMessageTypeEnum;
    // Deleted before the notice opens, so a notice cut short is not told again; cleared already
    // holds the record.
    AppPrefs::DeleteRescueLayerFirstClear();
    const auto& layers = _progress->Layers();
    // Takes the first layer in list order with a higher type: with types 1, 2 and 3, clearing 2
    // gives 3, and clearing 3 gives none.
    const auto next =
        std::ranges::find_if(layers, [&](const auto& layer) { return layer->LayerType > cleared->LayerType; });
    const auto tell = [](SeMap::BundleCue cue, std::string title, std::string message)
    {
        AudioManager::PlaySe(cue);
        return DialogManager::OpenNotice(std::move(title), std::move(message));
    };
    const std::string name = cleared->LayerName;
    if (next == layers.end())
        return tell(SeMap::BundleCue::Se_Info_01, Message::Get(TitleFirstClearLastLayer, {name}),
            Message::Get(MsgFirstClearLastLayer, {name}));
    const std::string below = (*next)->LayerName;
    // The lock serves both as the test and as the source of the reason shown. The lower layer's
    // name goes in twice because the text takes its arguments by position.
    if (const auto lock = Hub<EventWindows>()->IsEventLayerEntryLock((*next)->EntryCondition))
        return tell(SeMap::BundleCue::Se_Info_01, Message::Get(TitleNextRescueLayerLock),
            Message::Get(MsgNextRescueLayerLock, {below, lock.Message, below, name}));
    return tell(SeMap::BundleCue::Se_Unlock_01, Message::Get(TitleFirstClearLayer, {below}),
        Message::Get(MsgFirstClearLayer, {name, below}));
}

} // namespace App
