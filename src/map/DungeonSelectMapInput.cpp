// What the player can do on the story map besides going to a place.
#include "core/Message.hpp"
#include "data/queries/map/MstMapRecordExtensions.hpp"
#include "data/user/UserDataExtensions.hpp"
#include "dialogs/DialogManager.hpp"
#include "dialogs/NowLoading.hpp"
#include "hub/camp/Camps.hpp"
#include "hub/map/StoryMaps.hpp"
#include "map/DungeonSelectMap.hpp"
#include "map/layers/LayerSelectDialogContent.hpp"
#include "map/MapHooks.hpp"
#include "records/master/map.hpp"
#include "storage/AppPrefs.hpp"

namespace App
{

using enum MstQuestDifficultyEnum;

Routine DungeonSelectMap::UpdateIdle()
{
    // The routine ends at once, but the state stays Idle until a handler moves it on.
    _dungeonSelectMapBackData->SetScrollEnable(true);
    co_return;
}

void DungeonSelectMap::OnTapBack()
{
    if (IsIdle())
        OnTranslation(SceneDefine::StaticScene::Home);
}

void DungeonSelectMap::OnTranslation(Way way)
{
    // Stored before the state changes, since UpdateTranslate dereferences it. There is no idle
    // test here, so a caller that needs one makes it first, as OnTapBack does.
    _nextWay = std::move(way);
    _stateMachine.Next(State::Translate);
}

Routine DungeonSelectMap::UpdateTranslate()
{
    UIUtil::PlaySafe(_2dRootAnimation, "Out");
    GoTo(*_nextWay);
    co_return;
}

// ---- to another map

void DungeonSelectMap::OnTapWorldLayer(bool isNext)
{
    if (!IsIdle())
        return;
    const auto current = CurrentMap();
    const auto map =
        isNext ? GetNextMapRecord(current, _currentDifficulty) : GetPrevMapRecord(current, _currentDifficulty);
    if (!map)
        return;
    _currentLayerId = map->WorldLayerId;
    // A player in Another stays there if the new map has it open, and otherwise drops to Origin.
    // From other difficulties the record's own one is used.
    if (_currentDifficulty != Another)
        ShowMap(map->Id, map->QuestDifficultyType);
    else
        ShowMap(map->Id, Hub<StoryMaps>()->IsOpenMap(map->Id, Another) ? Another : Origin);
    _stateMachine.Next(State::Loading);
}

void DungeonSelectMap::OnTapModeChange(const Ref<const MstMapRecord>& nextMap)
{
    // A null record and a map that isn't open are both ignored without a message, so
    // OnTapChangeDifficulty can hand over its lookup untested.
    if (!IsIdle() || !nextMap || !Hub<StoryMaps>()->IsOpenMap(nextMap->Id, nextMap->QuestDifficultyType))
        return;
    ShowMap(nextMap->Id, nextMap->QuestDifficultyType);
    _stateMachine.Next(State::Loading);
}

void DungeonSelectMap::OnTapChangeDifficulty()
{
    OnTapModeChange(GetMapRecordByMapId(
        Master().Get<MstMapRecord>(), _currentMapId, _currentDifficulty == Another ? Origin : Another));
}

void DungeonSelectMap::OnTapLayerSelect()
{
    // The dialog is built only when UpdateShowDialog calls this, so a tap outside Idle creates
    // nothing.
    const auto open = [this]
    {
        const auto setting = MakeRef<Dialog::Setting>("", "map/LayerSelectDialogContent");
        setting->EnableButtonTextOkToClose = true;
        setting->InitializeContent<LayerSelectDialogContent>(
            LayerSelectMapIcon::OnTapMapIcon{this, &DungeonSelectMap::OnTapLayerSelectButton}, _currentLayerId);
        return DialogManager::OpenModal(setting);
    };
    ShowDialog({this, open});
}

void DungeonSelectMap::OnTapLayerSelectButton(const Ref<MapData>& nextMap, bool isNewBadge)
{
    // Once a map is picked, _nextState is Loading, which shuts out a second tap while the dialog
    // is still closing.
    if (!_stateMachine.IsState(State::ShowDialog) || !nextMap || _nextState == State::Loading)
        return;
    const auto map = GetMapRecordByMapId(Master().Get<MstMapRecord>(), nextMap->MapId, nextMap->Difficulty);
    if (!map)
        return;
    DialogManager::GetDialog(DialogManager::GetTopDialogId())->ForceClose();
    // Picking the map already shown just closes the dialog; _nextState is still Idle from
    // ShowDialog.
    if (map->Id == _currentMapId && map->QuestDifficultyType == _currentDifficulty)
        return;
    if (isNewBadge && map->QuestDifficultyType == Challenge)
        AppPrefs::DeleteNewMarkHardMap(map->Id);
    ShowMap(map->Id, map->QuestDifficultyType);
    _currentLayerId = map->WorldLayerId;
    // The state isn't changed here: UpdateShowDialog is still waiting for the dialog and reads
    // this when it has closed.
    _nextState = State::Loading;
}

// ---- over the map

void DungeonSelectMap::ShowDialog(const Callback<Routine()>& dialog)
{
    if (!IsIdle())
        return;
    _dialog = dialog;
    // Set before the dialog runs, so that its handlers can overwrite it. If none does, the map
    // returns to Idle.
    _nextState = State::Idle;
    _stateMachine.Next(State::ShowDialog);
}

Routine DungeonSelectMap::UpdateShowDialog()
{
    co_yield _dialog();
    _dialog = {};
    _stateMachine.Next(_nextState);
}

void DungeonSelectMap::OpenCommonMenu()
{
    if (IsIdle())
        _stateMachine.Next(State::CommonMenu);
}

Routine DungeonSelectMap::UpdateCommonMenu()
{
    // The state stays CommonMenu until CloseCommonMenu, and meanwhile the handlers that ask for
    // Idle ignore taps.
    _commonMenuObject->Show();
    co_return;
}

void DungeonSelectMap::CloseCommonMenu()
{
    if (!_stateMachine.IsState(State::CommonMenu))
        return;
    _commonMenuObject->Hide();
    _stateMachine.Next(State::Idle);
}

Routine DungeonSelectMap::UpdateCamp()
{
    constexpr float Pause = 0.5f; // seconds; a cover that flashes by looks like a fault
    const UserData& user = Hub()->User();
    if (!IsValidCamp(&user))
    {
        // PrepareIdle follows with or without a camp, so whatever has opened still gets played.
        _stateMachine.Next(State::PrepareIdle);
        co_return;
    }
    if (!NowLoading::Instance()->IsShow())
        co_yield NowLoading::Instance()->ShowAndWaitFinish();
    co_yield Seconds{Pause};
    // The camp gets its own CampData built from the user's. The dereference relies on the
    // IsValidCamp test above.
    const auto camp = Hub<Camps>()->CreateCampSetting(MakeRef<CampData>(*user.Camp), List<int64_t>::Empty(), 0);
    co_yield MapHooks::StartCamp(camp, SceneDefine::GetName(SceneDefine::StaticScene::DungeonSelectMap));
    SetSceneObjectActive(_root, false);
    co_yield MapHooks::PlayCamp();
    // The loading screen returns before the map does and stays until the camp is unloaded and the
    // map's data is up to date, so neither change is seen.
    co_yield NowLoading::Instance()->ShowAndWaitFinish();
    SetSceneObjectActive(_root, true);
    co_yield MapHooks::UnloadCamp();
    // ShowLevelCapDialog compares against this value, so bringing it up to date keeps PrepareIdle
    // from announcing the same cap again.
    _defaultMaxLevel = GetCharaMaxLv(&user); // the camp has told of it
    UpdateMapDataUi();
    co_yield NowLoading::Instance()->HideAndWaitFinish();
    _stateMachine.Next(State::PrepareIdle);
}

Routine DungeonSelectMap::UpdateVarnel()
{
    // The map is hidden for as long as the canvas is open, and PrepareIdle then looks again for
    // anything new.
    SetSceneObjectActive(_root, false);
    co_yield MapHooks::OpenVarnelCanvas(_nullCanvas, _currentLayerId);
    SetSceneObjectActive(_root, true);
    _stateMachine.Next(State::PrepareIdle);
}

} // namespace App
