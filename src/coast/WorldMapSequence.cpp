/*
 * Runs the coast screen as a state machine, in which a state's routine opens its panel, waits for
 * it and names the next state. Places to go to travel through _translateSetting: a tap or a dialog
 * puts one there, WaitForPanel closes the open panel because of it, and UpdateQuestSelect takes it
 * out and shows it. Init comes first and may refuse entry, give the first lesson, or let the map
 * carry out a forced move from _entry. The side menu is a state without a routine, which remembers
 * where it was opened and returns there.
 */
#include "coast/WorldMapSequence.hpp"

#include "audio/AudioManager.hpp"
#include "coast/trial/WorldMapTrialPlayCanvas.hpp"
#include "core/Message.hpp"
#include "core/time/AppTimeUtil.hpp"
#include "data/queries/settings/MstTutorialParamRecordExtensions.hpp"
#include "data/rules/common/FieldOf.hpp"
#include "dialogs/DialogManager.hpp"
#include "dialogs/NowLoading.hpp"
#include "dialogs/Refusal.hpp"
#include "home/HomeHooks.hpp"
#include "hub/event/FunctionLocks.hpp"
#include "hub/map/MapMarks.hpp"
#include "hub/quest/QuestEntry.hpp"
#include "hub/session/AssetUpkeep.hpp"
#include "hub/session/TemporaryData.hpp"
#include "kit/tutorial/TutorialManager.hpp"
#include "records/master/map.hpp"
#include "records/master/message_ids.hpp"
#include "records/master/quest.hpp"
#include "records/master/tutorial.hpp"
#include "storage/AppPrefs.hpp"

namespace App
{

HOVRA_COMPONENT(WorldMapSequence)

void WorldMapSequence::Bind(SceneFields& fields)
{
    fields.Bind(
        NAMED(_worldMap, _questSelect, _questList, _headerTitle, _backButton, _header, _tiltShift, _commonMenuObject));
    fields.Bind(NAMED(_trialPlayButton, _roots, _nullCanvas));
}

void WorldMapSequence::WhenCreated()
{
    _stateMachine.Register(State::Init, {this, &WorldMapSequence::UpdateInit});
    _stateMachine.Register(State::WorldMap, {this, &WorldMapSequence::UpdateWorldMap});
    _stateMachine.Register(State::QuestSelect, {this, &WorldMapSequence::UpdateQuestSelect});
    _stateMachine.Register(State::QuestList, {this, &WorldMapSequence::UpdateQuestList});
    _stateMachine.Register(State::TrialPlay, {this, &WorldMapSequence::UpdateTrialPlay});
    _stateMachine.Register(State::Translate, {this, &WorldMapSequence::UpdateTranslate});
    _stateMachine.OnChangedState = {this, [this](State) { UpdateUi(); }};
    UIUtil::AddListener(_backButton, {this, &WorldMapSequence::OnTapBack});

    _worldMap->OnSetHeader = {this, &WorldMapSequence::SetHeader};
    _worldMap->OnTapToSpot = {this, [this](const auto& place) { Select({.WorldMapPlaceRecord = place}); }};
    _worldMap->OnTapToEventSpot = {this, [this](const auto& place) { Select({.WorldMapEventPlaceRecord = place}); }};
    _worldMap->OnTapQuestList = {this, [this] { _stateMachine.Next(State::QuestList); }};
    // Ignored while the current panel is busy, or in a state that has no panel of its own.
    _trialPlayButton->OnTapButton = {this, [this]
        {
            if (IsAnyIdle())
                _stateMachine.Next(State::TrialPlay);
        }};
    // Only notes the place and leaves the state alone: the open panel must close first, which
    // WaitForPanel sees to.
    const Callback<void(TranslateSetting)> goThere = {
        this, [this](TranslateSetting place) { _translateSetting = std::move(place); }};
    _questList->OnTapItem = goThere;
    _questSelect->OnToOtherPlace = goThere;
    // Read before SetLens first changes it, as this is the strength that the lens later returns
    // to.
    _maxBlurPower = _tiltShift->BlurPower;
    Hub<MapMarks>()->CheckWorldQuestNewMark(); // the panels read what it finds
}

Routine WorldMapSequence::UpdateInit()
{
    _entry = WhatWasTold<WorldMapEntry>();
    // Cleared in any case, so that it can't send the player anywhere on a later visit, but used
    // only when the entry itself names no destination.
    const int64_t begun = std::exchange(Hub<TemporaryData>()->ClientTemporaryData.ForceOpenQuestId, 0);
    if (!IsForceMove())
        _entry.ForceOpenQuestId = begun;
    co_yield AssetUpkeep::CheckHovraAutoUnload();
    // Leaves without naming a next state, so neither the map nor a panel opens on the way to Home.
    if (const auto lock = Hub<FunctionLocks>()->IsFunctionLock(MstLockFunctionEnum::PlayWorldQuest))
    {
        NowLoading::Instance()->Hide();
        co_yield DialogManager::OpenModal(MakeRefusal(Message::Get(MstMessageTypeEnum::NotPlayable), lock.Message));
        GoTo(SceneDefine::StaticScene::Home);
        co_return;
    }
    AppPrefs::DeleteWorldQuestInfoBalloon();
    AudioManager::PlayBgm(BgmMap::BundleCue::Bgm_WorldQuest_01);
    _commonMenuObject->Initialize({.OpenCommonMenu = {this, &WorldMapSequence::OpenCommonMenu},
        .CloseCommonMenu = {this, &WorldMapSequence::CloseCommonMenu},
        .OnTranslation = {this, &WorldMapSequence::OnTranslation}});
    _questList->SetUp();
    if (TutorialManager::Instance()->GetNeedTutorial(MstTutorialSceneTypeEnum::WorldQuest, {})
        == MstTutorialTypeEnum::WorldQuestIntroduction)
        co_yield ShowTutorial();
    // After a lesson the quest panel may still be open. UpdateQuestSelect then finds no new place,
    // its Open changes nothing, and the panel stays as the lesson left it.
    _stateMachine.Next(_questSelect->IsClose() ? State::WorldMap : State::QuestSelect);
}

// ---- the map

Routine WorldMapSequence::UpdateWorldMap()
{
    SetLens(true);
    _trialPlayButton->UpdateUi();
    if (IsForceMove())
    {
        _worldMap->Open(false);
        // An assignment, not a comparison. With a place the routine ends here and the loading
        // screen stays up for the quest panel to lift; without one, the map opens as usual.
        if ((_translateSetting = TakeForcedPlace()))
        {
            _stateMachine.Next(State::QuestSelect);
            co_return;
        }
    }
    _worldMap->Open(true);
    if (NowLoading::Instance()->IsShow())
    {
        _worldMap->FocusDefaultSpot();
        co_yield NowLoading::Instance()->HideAndWaitFinish();
    }
    // Has no end of its own: the state lasts until a tap, the side menu or a way out changes it.
    for (;;)
    {
        _worldMap->Culling();
        co_yield Frame{};
    }
}

bool WorldMapSequence::IsForceMove() const
{
    return _entry.ForceOpenEventPlaceId > 0 || _entry.ClearQuestId > 0 || _entry.ForceOpenQuestId > 0;
}

// Turns the entry into a place and empties it, so that coming back to the map later doesn't send
// the player off again.
std::optional<TranslateSetting> WorldMapSequence::TakeForcedPlace()
{
    // Bound by position, so the names must follow the order of the fields in WorldMapEntry.
    const auto [wantedId, wonId, eventPlaceId, rewards] = std::exchange(_entry, {});
    // An event place goes before any quest. Outside its period it gives no place at all, even if a
    // quest id was set as well.
    if (eventPlaceId > 0)
    {
        const auto place = Master().Get<MstWorldMapEventPlaceRecord>().Get(eventPlaceId);
        if (place && AppTimeUtil::IsWithinPeriod(place->Start, place->End))
            return TranslateSetting{.WorldMapEventPlaceRecord = place};
        return {};
    }
    // A quest just cleared goes before a wanted one: with 7 cleared and 9 wanted, the place of 7
    // opens.
    auto place = TranslateSetting::Create(wonId > 0 ? wonId : wantedId);
    if (place)
    {
        _worldMap->FocusPlace(place->WorldMapPlaceRecord);
        // The count already includes this clear, so 1 means the first time. From 2 on, the place
        // opens without results.
        if (Hub<QuestEntry>()->GetQuestClearCount(wonId) == 1) // it brings something only once
            _questSelect->SetClearQuest(wonId, rewards);
    }
    return place;
}

// ---- a place, and all quests

void WorldMapSequence::Select(const TranslateSetting& place)
{
    // Stored before the change of state, as the routine of that state takes it from here.
    _translateSetting = place;
    _stateMachine.Next(State::QuestSelect);
}

Routine WorldMapSequence::UpdateQuestSelect()
{
    SetLens(false);
    for (;;)
    {
        // Empty on return from the side menu or after a lesson; the panel then keeps the place it
        // has.
        if (_translateSetting)
            _questSelect->Initialize(*std::exchange(_translateSetting, std::nullopt));
        UIUtil::SetDisplay(_questSelect, true);
        _questSelect->Open();
        _worldMap->Close();
        co_yield WaitForPanel(_questSelect);
        // Closed without a wish for another place, which means back to the map. A wish is only
        // looked at here, and taken at the top of the loop.
        if (!_translateSetting)
            break;
        // Over the map, which may have something new to show on the way.
        UIUtil::SetDisplay(_questSelect, false);
        _worldMap->FocusPlace(_translateSetting->WorldMapPlaceRecord);
        _worldMap->Open(true);
        while (!_worldMap->IsIdle())
            co_yield Frame{};
    }
    _stateMachine.Next(State::WorldMap);
}

Routine WorldMapSequence::UpdateQuestList()
{
    SetLens(false);
    _questList->Open();
    _worldMap->Close();
    co_yield WaitForPanel(_questList);
    // The place is left in _translateSetting for UpdateQuestSelect to take.
    _stateMachine.Next(_translateSetting ? State::QuestSelect : State::WorldMap);
}

// Leaves _translateSetting as it is, since the caller decides by it where to go once the panel has
// closed.
template <class Panel>
Routine WorldMapSequence::WaitForPanel(Handle<Panel> panel)
{
    while (!panel->IsClose())
    {
        if (_translateSetting)
            panel->Close(); // as soon as it can
        co_yield Frame{};
    }
}

// ---- coats to try on, in place of the coast

Routine WorldMapSequence::UpdateTrialPlay()
{
    // Hides the coast's objects for as long as the canvas is shown, and brings them back before
    // the map's routine opens the map again.
    const auto show = [this](bool isShown)
    {
        for (const auto& root : _roots)
            UIUtil::SetDisplay(root, isShown);
    };
    _worldMap->Close();
    show(false);
    co_await WorldMapTrialPlayCanvas::Show(_nullCanvas, HomeHooks::GotoGachaMenu);
    show(true);
    _stateMachine.Next(State::WorldMap);
}

// ---- the first time: one place, one quest

Routine WorldMapSequence::ShowTutorial()
{
    const auto tutorials = TutorialManager::Instance();
    for (const auto lesson :
        {MstTutorialTypeEnum::HomeGoWorldQuestIntroduction, MstTutorialTypeEnum::WorldQuestIntroduction})
        tutorials->SetPlayedTutorial(lesson); // whoever turns back now finds the way
    // The first condition that names a quest decides: 0, 42, 50 gives 42, and those after it
    // change nothing.
    int64_t questId = 0;
    for (const auto& condition : GetConditionRecords(
             GetRecord(Master().Get<MstTutorialParamRecord>(), MstTutorialTypeEnum::WorldQuestIntroduction), Master()))
        if (questId <= 0)
            questId = condition->PlayableQuestId;
    const auto place = TranslateSetting::Create(questId);
    // Has to come before input is restricted, because leaving here skips the LetGo at the end.
    if (!place || !place->WorldMapPlaceRecord)
        co_return;
    tutorials->SetExternalInput(false);
    tutorials->SetTransparentBlock(true);
    // The titles are set by hand in a lesson: the state is still Init, and UpdateUi runs on a
    // change of state.
    UIUtil::SetText(_headerTitle, GetMapName());
    co_yield _worldMap->ShowTutorial(place->WorldMapPlaceRecord);
    // Before the panel's lesson, which waits for the pictures that this starts loading.
    _questSelect->Initialize(*place);
    UIUtil::SetDisplay(_questSelect, true);
    UIUtil::SetText(_headerTitle, Text(Message::Get(MstMessageTypeEnum::QuestSelect)));
    SetLens(false);
    co_yield _questSelect->ShowTutorial(questId);
    TutorialManager::LetGo();
}

// ---- around them

Text WorldMapSequence::GetMapName() { return FieldOf(App::WorldMap::GetMap(), &MstWorldMapRecord::DisplayName); }

void WorldMapSequence::UpdateUi()
{
    const State state = _stateMachine.Current();
    if (state == State::CommonMenu || state == State::Translate) // what lies below stays as it is
        return;
    // The map and the trial have neither panel, and both carry the map's name as title.
    UIUtil::SetDisplay(_questSelect, state == State::QuestSelect);
    UIUtil::SetDisplay(_questList, state == State::QuestList);
    UIUtil::SetText(_headerTitle,
        state == State::QuestList         ? Text(Message::Get(MstMessageTypeEnum::QuestList))
            : state == State::QuestSelect ? Text(Message::Get(MstMessageTypeEnum::QuestSelect))
                                          : GetMapName());
}

void WorldMapSequence::SetHeader(bool isShown)
{
    UIUtil::SetDisplay(_header, isShown);
    UIUtil::SetDisplay(_commonMenuObject, isShown);
}

// Fades from the present strength, not from an end, so that turning round halfway makes no jump.
// The running fade is stopped first, or two would write the same value.
void WorldMapSequence::SetLens(bool isOn)
{
    constexpr float FadeSeconds = 0.5f;
    if (_blur)
        _blur->Kill();
    _blur = Tween::Go(_tiltShift->BlurPower, isOn ? _maxBlurPower : 0.0f, FadeSeconds,
        {this, [this](float power) { _tiltShift->BlurPower = power; }});
}

// States without a panel count as busy, which keeps the back button, the side menu and the trial
// button from acting during Init, a trial or a way out.
bool WorldMapSequence::IsAnyIdle() const
{
    switch (_stateMachine.Current())
    {
    case State::WorldMap: return _worldMap->IsIdle();
    case State::QuestSelect: return _questSelect->IsIdle();
    case State::QuestList: return _questList->IsIdle();
    default: return false;
    }
}

void WorldMapSequence::OnTapBack()
{
    // Asked first, because IsAnyIdle is false while the side menu is open and the tap would be
    // lost.
    if (_stateMachine.IsState(State::CommonMenu))
        return _commonMenuObject->ForceClose();
    if (!IsAnyIdle())
        return;
    if (_stateMachine.IsState(State::WorldMap))
        return OnTranslation(SceneDefine::StaticScene::Home);
    // No place is noted here, so the routine that waits for the panel goes back to the map.
    _questSelect->Close();
    _questList->Close();
}

void WorldMapSequence::OpenCommonMenu()
{
    if (!IsAnyIdle())
        return;
    // Must be read before the change, after which the current state is the menu itself.
    _menuReturn = _stateMachine.Current();
    SetLens(false);
    _commonMenuObject->Show();
    _stateMachine.Next(State::CommonMenu);
}

void WorldMapSequence::CloseCommonMenu()
{
    // A close that arrives in another state, such as after a way out was chosen, must not bring
    // the old state back.
    if (!_stateMachine.IsState(State::CommonMenu))
        return;
    _commonMenuObject->Hide();
    // The state's routine begins again, which also gives the map its lens back. An open quest
    // panel isn't played in a second time.
    _stateMachine.Next(_menuReturn);
}

void WorldMapSequence::OnTranslation(Way way)
{
    // Stored first, as UpdateTranslate reads it. That state names no successor: the screen is left
    // from there.
    _nextWay = std::move(way);
    _stateMachine.Next(State::Translate);
}

Routine WorldMapSequence::UpdateTranslate()
{
    GoTo(_nextWay);
    co_return;
}

} // namespace App
