/*
 * Runs the mission screen around its list. The order in Start matters: first a new login if
 * missions of a running event are lacking, then the entry, then the menu, and last the list, which
 * gets callbacks for presentations, titles and leaving for a quest. IsAllIdle stands before the
 * back button, the menu and the title window, so that none of them cuts into a routine or an open
 * window.
 */
#include "missions/MissionSequence.hpp"

#include "draws/GachaManager.hpp"
#include "hub/event/EventWindows.hpp"
#include "hub/quest/QuestTotals.hpp"
#include "hub/session/AssetUpkeep.hpp"
#include "kit/coast/WorldMapEntry.hpp"
#include "kit/rewards/BookMarkGet.hpp"
#include "kit/rewards/ResultItemGet.hpp"
#include "menus/home/HomeVisit.hpp"

namespace App
{

HOVRA_COMPONENT(MissionSequence)

void MissionSequence::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_missionList, _backButton, _titleInfoWindow, _overlayRoot, _nullPresentation, _commonMenu));
}

void MissionSequence::WhenStarted()
{
    UIUtil::AddListener(_backButton, {this, &MissionSequence::OnTapBack});
    UIUtil::SetDisplay(_titleInfoWindow, false);
    Do({this, &MissionSequence::Start});
}

Routine MissionSequence::Start()
{
    co_yield AssetUpkeep::CheckHovraAutoUnload();
    if (CheckNeedRelogin())
        co_yield HomeVisit::LoginAgain();
    HomeVisit::PlayHomeBgm();
    _entry = WhatWasTold<MissionEntry>();
    using enum SceneDefine::StaticScene;
    // Coming from one of these three overrides the tab that the entry asked for.
    if (_entry.ReturnScene == Rescue || _entry.ReturnScene == Escape || _entry.ReturnScene == WallDefense)
        _entry.ActiveTabType = MissionEntry::TabType::Event;
    _commonMenu->Initialize({.OpenCommonMenu = {this,
                                 [this]
                                 {
                                     if (IsAllIdle())
                                         _commonMenu->Show();
                                 }},
        .OnTranslation = &Screen::GoTo});
    _missionList->PlayStart({.ActiveTabType = _entry.ActiveTabType,
        .OnBookMarkGetStart = {this, &MissionSequence::ShowBookMarks},
        .OnNewComerGetStart = {this, &MissionSequence::ShowNewComers},
        .OnItemGetStart = {Always, [](List<Ref<ItemModel>> items)
            { return ResultItemGet::ShowGiven(std::move(items), ResultItemGet::DispMode::Normal, ""); }},
        .OnLongPressItem = {this, &MissionSequence::ShowTitle},
        .OnOpenWorldQuest = {Always, [](int64_t questId) { GoTo(WorldMapEntry{.ForceOpenQuestId = questId}); }}});
}

// An event has begun since the last login, which alone brings its missions.
bool MissionSequence::CheckNeedRelogin()
{
    const auto events = EventWindows::GetEventTimeInfoList(true);
    // An event without mission sets in the design tables asks for no login here, whatever
    // IsEventNeedRelogin would answer.
    if (const auto* event = events.GetPlayableSerialEvent(); event && HasMissions(event->EventType, event->EventId)
        && Hub<EventWindows>()->IsEventNeedRelogin(event->EventType, event->EventId))
        return true;
    // Finds limited-time events that the player has no record of at all: with events 5 and 7
    // running and records for 5 alone, 7 makes the answer true.
    const auto& missions = Hub()->User().CommonEventMissions;
    return std::ranges::any_of(Hub<QuestTotals>()->GetDuringLimitedTimeMission(), [&](const auto& event)
        { return std::ranges::none_of(missions, [&](const auto& mission) { return mission->EventId == event->Id; }); });
}

void MissionSequence::OnTapBack()
{
    if (IsAllIdle())
        GoTo(_entry.ReturnScene);
}

void MissionSequence::ShowTitle(const Ref<ItemModel>& title)
{
    if (!IsAllIdle())
        return;
    // Keeps IsAllIdle false until the window calls back, so that neither the back button, the menu
    // nor a second title gets through meanwhile.
    _isTitleShown = true;
    UIUtil::SetDisplay(_titleInfoWindow, true);
    _titleInfoWindow->Initialize(title->ItemId,
        {this, [this]
            {
                UIUtil::SetDisplay(_titleInfoWindow, false);
                _isTitleShown = false;
            }});
}

// ---- over the whole screen

Routine MissionSequence::ShowBookMarks(List<Ref<ItemModel>> items)
{
    UIUtil::SetDisplay(_overlayRoot, false);
    for (const auto& item : items)
    {
        // A fresh canvas for each item, played to its end and destroyed before the next one takes
        // the same place.
        const auto ribbon = Instantiate<BookMarkGetCanvas>(Template::Find("kit/BookMarkGetCanvas"), _nullPresentation);
        ribbon->Setup({.WorldLayerId = item->ItemId, .Count = item->ItemCount});
        co_yield ribbon->PlayStart();
        ribbon->GetSceneObject()->Destroy();
    }
    UIUtil::SetDisplay(_overlayRoot, true);
}

Routine MissionSequence::ShowNewComers(List<Ref<ItemModel>> items)
{
    // The overlay is switched by the callback here, whereas ShowBookMarks hides it and brings it
    // back by itself.
    return GachaManager::Open(
        {.DisplayType = MstGachaDisplayTypeEnum::Spirit, .ItemModels = std::move(items), .AutoResumeHomeBgm = false},
        {this, [this](bool isDisplayed) { UIUtil::SetDisplay(_overlayRoot, isDisplayed); }});
}

} // namespace App
