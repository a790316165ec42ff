// What the story map plays before the player's hands get it: all that has opened since they last looked.
#include "audio/AudioManager.hpp"
#include "core/Message.hpp"
#include "core/time/AppTimeUtil.hpp"
#include "data/queries/map/MstMapRecordExtensions.hpp"
#include "data/queries/quest/MstQuestRecordExtensions.hpp"
#include "data/rules/time/DateTimeDef.hpp"
#include "data/user/UserDataExtensions.hpp"
#include "dialogs/DialogManager.hpp"
#include "dialogs/NowLoading.hpp"
#include "dialogs/OpenLvCapInfoDialogContent.hpp"
#include "dialogs/Refusal.hpp"
#include "hub/event/FunctionLocks.hpp"
#include "hub/map/MapMarks.hpp"
#include "hub/map/StoryMaps.hpp"
#include "hub/session/TemporaryData.hpp"
#include "map/DungeonSelectMap.hpp"
#include "map/MapHooks.hpp"
#include "records/master/map.hpp"
#include "records/master/message_ids.hpp"
#include "records/master/quest.hpp"
#include "storage/AppPrefs.hpp"

#include <algorithm>

namespace App
{

using enum MstQuestDifficultyEnum;

namespace
{

Routine HideLoading()
{
    // An effect played earlier may have taken the loading screen away already; then there is
    // nothing to wait for.
    if (NowLoading::Instance()->IsShow())
        co_yield NowLoading::Instance()->HideAndWaitFinish(true);
}

} // namespace

Routine DungeonSelectMap::UpdatePrepareIdle()
{
    AudioManager::PlayBgm(BgmMap::BundleCue::Bgm_DungeonSelect01);
    // Kept in a member because the map effect below leaves this state and comes back: a list
    // already found is used on the second pass, not asked for again.
    if (_newOpenKeySinPlaceIdList.empty())
        _newOpenKeySinPlaceIdList = Hub<MapMarks>()->CheckOpenKeySinPlace(_currentMapId, _currentDifficulty);
    if (IsOpenMapEffect())
    {
        // A new map is shown before anything on it. UpdateOpenMapEffect clears the reservation and
        // returns here, where the rest then plays.
        _stateMachine.Next(State::OpenMapEffect);
        co_return;
    }
    // The flag is cleared as it is read, so the effect plays once however often this state is
    // entered.
    if (std::exchange(_reserveOpenHardMap, false))
        co_yield OpenHardMapEffect();
    if (!_newOpenKeySinPlaceIdList.empty())
        co_yield OpenKeySinDungeonEffect();
    if (std::exchange(_reserveHardcorePlaceEffect, false))
        co_yield SpawnHardcorePlaceEffect();
    co_yield OpenNewPlace();
    co_yield HideLoading();
    co_yield ShowLevelCapDialog();
    co_yield ShowTutorial();
    co_yield ShowAnotherTutorial();
    co_yield ShowStoreReview();

    // The wish to open a quest's detail is used up here. It counts only if the place has an icon
    // on this map; otherwise the map goes to Idle.
    const auto sent = std::exchange(_entry, {});
    const bool isDetailWanted = sent.OpenQuestDetail && _dungeonSelectMapBackData->GetIcon(sent.InitPlaceId);
    _stateMachine.Next(isDetailWanted ? State::ShowDetail : State::Idle);
}

// ---- a new map

bool DungeonSelectMap::IsOpenMapEffect() const
{
    // Zero means nothing is reserved. The effect belongs to one map in Origin, so the same map in
    // another difficulty doesn't set it off.
    return _reserveOpenLayerEffectId > 0 && _reserveOpenLayerEffectId == _currentMapId && _currentDifficulty == Origin;
}

Routine DungeonSelectMap::UpdateOpenMapEffect()
{
    // Cleared before playing; if it stayed, PrepareIdle would lead straight back here when the
    // effect is over.
    AppPrefs::DeleteNewOpenMapIdList(std::exchange(_reserveOpenLayerEffectId, 0));
    SetOverlayActive(false);
    _dungeonSelectMapBackData->SetDepth(false);
    _dungeonSelectMapBackData->SetScrollEnable(false);
    const auto layer = Master().Get<MstWorldLayerRecord>().Get(_currentLayerId);
    if (layer && layer->TutorialFlag == 1)
    {
        // This branch doesn't run the map's own OpenMapEffect, which would raise the cover, so it
        // is raised and lowered by hand.
        _dungeonSelectMapBackData->SetTouchCover(true);
        NowLoading::Instance()->Hide();
        co_yield _dungeonSelectMapOpenEffect->PlaySimple();
        _dungeonSelectMapBackData->SetTouchCover(false);
    }
    else
    {
        _isEffectEnd = false;
        // Not waited for: the map scrolls down while the clip below plays over it.
        Run(_dungeonSelectMapBackData->OpenMapEffect());
        NowLoading::Instance()->Hide();
        co_yield _dungeonSelectMapOpenEffect->Play();
        // If a fade is running or has finished, none is started. Either way the loop below waits
        // for the end of BlackInOut, which puts the view back on the current place.
        if (!_isFading && !_isEffectEnd) // the clip had no moment for it
            StartBlackInOut();
        while (!_isEffectEnd)
            co_yield Frame{};
    }
    co_yield ShowLevelCapDialog();
    co_yield ShowKeyCharacterTutorial();
    co_yield ShowDungeonClearGetBeginnerGachaTicketTutorial();
    SetOverlayActive(true);
    _dungeonSelectMapBackData->SetDepth(true);
    _dungeonSelectMapBackData->SetScrollEnable(true);
    _stateMachine.Next(State::PrepareIdle);
}

void DungeonSelectMap::SetOverlayActive(bool isActive)
{
    // Callers switch these off for an effect and must switch them on again afterwards.
    SetSceneObjectActive(_overlaySafeArea, isActive);
    SetSceneObjectActive(_commonMenuObject, isActive);
    SetSceneObjectActive(_nullPlaceDetail, isActive);
}

void DungeonSelectMap::StartBlackInOut()
{
    // One fade at a time: two would drive the same cover's opacity against each other.
    if (!_isFading)
        Run(BlackInOut());
}

// Behind black the map goes back to where the player stands.
Routine DungeonSelectMap::BlackInOut()
{
    constexpr float Duration = 1; // seconds, each way
    const auto fade = [this](float from, float to)
    {
        const auto set = [this](float opacity) { _screenCover->Opacity = opacity; };
        Tween::Go(from, to, Duration, {this, set});
    };
    _isFading = true;
    _isEffectEnd = false;
    // Made transparent before it is switched on, so an opacity left from earlier doesn't flash up.
    _screenCover->Opacity = 0;
    SetSceneObjectActive(_screenCover, true);
    fade(0, 1);
    co_yield Frame{};
    // Tween::Go isn't waited for, so its time is waited out here. The view is moved only then,
    // with the cover closed. With one second each way, the whole takes a little over two.
    co_yield Seconds{Duration};
    if (_currentPlaceIcon)
        co_yield _dungeonSelectMapBackData->FocusPlace(_currentPlaceIcon->GetMapPosition().Y, true);
    fade(1, 0);
    co_yield Frame{};
    co_yield Seconds{Duration};
    SetSceneObjectActive(_screenCover, false);
    _isFading = false;
    // Set last, because UpdateOpenMapEffect takes it as the sign that the cover is gone.
    _isEffectEnd = true;
}

// ---- new ways on a map

Routine DungeonSelectMap::OpenHardMapEffect()
{
    SetSceneObjectActive(_nullButton, false);
    co_yield _dungeonSelectMapBackData->OpenNewHardMap();
    // OpenNewHardMap stops the scrolling at its start, so it is allowed again here.
    _dungeonSelectMapBackData->SetScrollEnable(true);
    SetSceneObjectActive(_nullButton, true);
}

Routine DungeonSelectMap::OpenKeySinDungeonEffect()
{
    SetSceneObjectActive(_nullButton, false);
    // The list is handed over and emptied at once, so the next PrepareIdle asks MapMarks afresh.
    co_yield _dungeonSelectMapBackData->OpenKeySinPlaceEffect(std::exchange(_newOpenKeySinPlaceIdList, {}));
    co_yield BlackInOut();
    _dungeonSelectMapBackData->SetScrollEnable(true);
    SetSceneObjectActive(_nullButton, true);
}

Routine DungeonSelectMap::SpawnHardcorePlaceEffect()
{
    SetOverlayActive(false);
    co_yield _dungeonSelectMapBackData->HardcorePlaceEffect();
    co_yield BlackInOut();
    co_yield ShowHardcorePlaceTutorial();
    if (const auto place = MapMarks::GetFirstHardcorePlaceRecord(_currentMapId).first)
        AppPrefs::DeleteNewEffectMapPlaceList(place->Id);
    // Worked out after the place's mark is deleted, so that the badge goes by what is still new.
    SetSceneObjectActive(_layerSelectBtnNewBadge, IsDisplayLayerSelectBtnNewBadge());
    SetOverlayActive(true);
}

Routine DungeonSelectMap::OpenNewPlace()
{
    // Taken and reset to 0, so one newly opened place is shown once. Without a quest for it the
    // routine ends quietly.
    const int64_t placeId = std::exchange(Hub<TemporaryData>()->ClientTemporaryData.NewOpenPlaceId, 0);
    const auto place = Master().Get<MstMapPlaceRecord>().Get(placeId);
    const auto quest = GetPlaceQuest(place, Master(), _currentDifficulty);
    if (!quest)
        co_return;
    if (Hub<StoryMaps>()->IsPlayable(quest->Id))
    {
        // The last place selected serves as the start of the route. With true the cursor first
        // goes back to the route's start, and the side branches are left alone.
        co_yield _dungeonSelectMapBackData->RouteOpen(AppPrefs::GetLastSelectPlaceId(), placeId, true);
        if (const auto icon = _dungeonSelectMapBackData->GetIcon(placeId))
            SetCurrentPlace(icon);
    }
    else if (GetPlayablePeriodCondition(quest, Master()))
    {
        // The loading screen must go first, or the message would come up while it still covers the
        // map.
        co_yield HideLoading();
        co_yield TellComingSoon(quest);
    }
}

Routine DungeonSelectMap::TellComingSoon(const MstQuestRecord* quest)
{
    using enum MstMessageTypeEnum;
    // Dereferenced without a test: call this only after checking that the quest has a period
    // condition, as OpenNewPlace does.
    const Time start = GetPlayablePeriodCondition(quest, Master())->Start;
    // The modal's own routine is returned, so the caller's wait lasts until it is done. An
    // infinite start has no date to print and gets the message without one.
    return DialogManager::OpenModal(MakeRefusal("",
        DateTimeDef::IsInfinity(start) ? Message::Get(MsgCommingSoon)
                                       : Message::Get(MsgCommingSoonPeriod, {AppTimeUtil::GetYmdHmString(start)})));
}

// ---- besides

Routine DungeonSelectMap::ShowLevelCapDialog()
{
    const int32_t before = _defaultMaxLevel, now = GetCharaMaxLv(&Hub()->User());
    // From 60 to 70 the dialog shows; from 70 to 70 it doesn't. The new value is stored after the
    // dialog, so the call in PrepareIdle stays quiet when the map effect has already told of it.
    if (before >= now)
        co_return;
    const auto setting = MakeRef<Dialog::Setting>("", "dialogs/OpenLvCapInfoDialogContent");
    setting->EnableHeader = false;
    setting->InitializeContent<OpenLvCapInfoDialogContent>(
        before, now, OpenLvCapInfoDialogContent::MessageType::Normal);
    AudioManager::PlaySe(SeMap::BundleCue::Se_Unlock_01);
    co_yield DialogManager::OpenModal(setting);
    _defaultMaxLevel = now;
}

Routine DungeonSelectMap::ShowStoreReview()
{
    if (!Hub<FunctionLocks>()->IsFunctionLock(MstLockFunctionEnum::RecommendStoreReview))
        co_yield MapHooks::ShowStoreReview();
}

bool DungeonSelectMap::IsDisplayLayerSelectBtnNewBadge() const
{
    // The limited dungeon badge takes precedence, whatever is new on the maps.
    if (_layerSelectBtnLimitedDungeonBadge->IsActive()) // there is room for one
        return false;
    const auto marked = AppPrefs::GetNewMarkHardMap(), opened = AppPrefs::GetNewOpenMapIdList();
    for (const int64_t layerId : Hub<StoryMaps>()->GetReachedWorldLayer(true))
        for (const auto& map : Hub<StoryMaps>()->GetLayerMaps(layerId))
            if (map->Difficulty == Challenge
                && (std::ranges::count(marked, map->MapId) || std::ranges::count(opened, map->MapId)
                    || MapMarks::IsPlayReserveHardcorePlaceEffect(map->MapId)))
                return true;
    return false;
}

} // namespace App
