/*
 * Chooses the map to show, has it built and fills the widgets around it. A state machine leads
 * from Init over Wait and Loading to PrepareIdle, or to Camp if the layer forces one.
 * _currentMapId and _currentDifficulty are settled first, since loading, the place to start from
 * and the widgets all go by them. The layer follows from the map only after loading, and what
 * depends on the layer has to come later still. When the screen goes, the selection is stored for
 * the next visit.
 */
#include "map/DungeonSelectMap.hpp"

#include "audio/AudioManager.hpp"
#include "core/time/AppTimeUtil.hpp"
#include "core/time/TimeUtil.hpp"
#include "data/queries/map/MstMapRecordExtensions.hpp"
#include "data/rules/dungeon/DungeonRewards.hpp"
#include "data/user/UserDataExtensions.hpp"
#include "dialogs/NowLoading.hpp"
#include "engine/ComponentClass.hpp"
#include "hub/bond/Bonds.hpp"
#include "hub/camp/Camps.hpp"
#include "hub/map/MapMarks.hpp"
#include "hub/map/StoryMaps.hpp"
#include "kit/tutorial/TutorialManager.hpp"
#include "records/master/dungeon_drop.hpp"
#include "records/master/map.hpp"
#include "shop/ShopManager.hpp"
#include "storage/AppPrefs.hpp"

#include <algorithm>

namespace App
{

HOVRA_COMPONENT(DungeonSelectMap)

using enum MstQuestDifficultyEnum;

void DungeonSelectMap::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_mapName, _dungeonSelectMapBackData, _dungeonSelectMapCampButton, _dungeonSelectMapOpenEffect,
        _difficultyChangeButton, _bondTeamGauge, _headerApInfo, _screenCover, _comBanner, _backButton, _prevLayerButton,
        _nextLayerButton, _varnelButton, _layerSelectButton, _root, _nullCanvas, _nullButton, _overlaySafeArea,
        _nullPlaceDetail, _commonMenuObject, _2dRootAnimation, _layerSelectBtnNewBadge,
        _layerSelectBtnLimitedDungeonBadge, _questDetailPrefab, _questSkipPrefab));
}

void DungeonSelectMap::WhenCreated()
{
    _stateMachine.Register(State::Init, {this, &DungeonSelectMap::UpdateInit});
    _stateMachine.Register(State::Wait, {this, &DungeonSelectMap::UpdateWait});
    _stateMachine.Register(State::Loading, {this, &DungeonSelectMap::UpdateLoading});
    _stateMachine.Register(State::PrepareIdle, {this, &DungeonSelectMap::UpdatePrepareIdle});
    _stateMachine.Register(State::Idle, {this, &DungeonSelectMap::UpdateIdle});
    _stateMachine.Register(State::Translate, {this, &DungeonSelectMap::UpdateTranslate});
    _stateMachine.Register(State::ShowDetail, {this, &DungeonSelectMap::UpdateShowDetail});
    _stateMachine.Register(State::ToQuest, {this, &DungeonSelectMap::UpdateToQuest});
    _stateMachine.Register(State::QuestSkip, {this, &DungeonSelectMap::UpdateQuestSkip});
    _stateMachine.Register(State::Camp, {this, &DungeonSelectMap::UpdateCamp});
    _stateMachine.Register(State::Varnel, {this, &DungeonSelectMap::UpdateVarnel});
    _stateMachine.Register(State::ShowDialog, {this, &DungeonSelectMap::UpdateShowDialog});
    _stateMachine.Register(State::CommonMenu, {this, &DungeonSelectMap::UpdateCommonMenu});
    _stateMachine.Register(State::OpenMapEffect, {this, &DungeonSelectMap::UpdateOpenMapEffect});

    // Taps on these buttons count only in Idle; otherwise they would break off a state that is
    // still at work.
    const auto whenIdle = [this](State next)
    {
        if (IsIdle())
            _stateMachine.Next(next);
    };
    UIUtil::AddListener(_backButton, {this, &DungeonSelectMap::OnTapBack});
    UIUtil::AddListener(_prevLayerButton, {this, [this] { OnTapWorldLayer(false); }});
    UIUtil::AddListener(_nextLayerButton, {this, [this] { OnTapWorldLayer(true); }});
    UIUtil::AddListener(_layerSelectButton, {this, &DungeonSelectMap::OnTapLayerSelect});
    // The listener outlives this method, so it takes its own copy of whenIdle.
    UIUtil::AddListener(_varnelButton, {this, [=] { whenIdle(State::Varnel); }});
    _dungeonSelectMapCampButton->OnTapCampButton = {this, [=] { whenIdle(State::Camp); }};
    _dungeonSelectMapBackData->OnTapIcon = {this, &DungeonSelectMap::OnTapPlaceIcon};
    _dungeonSelectMapBackData->OnTapModeChange = {this, &DungeonSelectMap::OnTapModeChange};
    _difficultyChangeButton->OnTapChangeDifficulty = {this, &DungeonSelectMap::OnTapChangeDifficulty};
    _dungeonSelectMapOpenEffect->StartBlackInOut = {this, &DungeonSelectMap::StartBlackInOut};
    _headerApInfo->OnTapChargeButton = {this, [this] { ShowDialog(&ShopManager::ShowMainApRecoverDialog); }};
}

void DungeonSelectMap::WhenDestroyed()
{
    SaveLastSelect();
    TutorialManager::LetGo(); // a lesson may have led away from here
    // This switch is global, so it is turned on here whichever way the screen ends.
    AppTimeUtil::EnableCheckRelogin = true;
    // Without a campaign no banner was requested, and there is nothing to unload.
    if (_bannerLoad)
        _bannerLoad->Unload();
}

void DungeonSelectMap::EachFrame()
{
    Screen::EachFrame();
    _stateMachine.Update();
    _headerApInfo->UpdateAp();
    const auto isIn = [this](auto... states) { return (_stateMachine.IsState(states) || ...); };
    // Loading is not among these states: the icons and roads are still being made then.
    if (isIn(State::PrepareIdle, State::Idle, State::ShowDetail, State::OpenMapEffect))
        _dungeonSelectMapBackData->Culling();
}

Ref<const MstMapRecord> DungeonSelectMap::CurrentMap() const
{
    return GetMapRecordByMapId(Master().Get<MstMapRecord>(), _currentMapId, _currentDifficulty);
}

void DungeonSelectMap::SaveLastSelect() const
{
    // Without a place, as before the first map is loaded, the selection stored earlier stays.
    if (_currentPlaceId <= 0)
        return;
    AppPrefs::SetLastSelectMapId(_currentMapId);
    AppPrefs::SetLastSelectPlaceId(_currentPlaceId);
    AppPrefs::SetLastDifficulty(_currentDifficulty);
}

void DungeonSelectMap::SetCurrentPlace(Handle<DungeonSelectMapPlaceIcon> icon)
{
    // Icon and id change together. No icon gives id 0, which SaveLastSelect takes as nothing to
    // store.
    _currentPlaceIcon = icon;
    _currentPlaceId = icon ? icon->GetPlaceId() : 0;
}

// ---- which map

Routine DungeonSelectMap::UpdateInit()
{
    _entry = WhatWasTold<DungeonSelectMapTemporaryData>();
    _defaultMaxLevel = GetCharaMaxLv(&Hub()->User()); // before a map that opens raises it
    // This has to end before Initialize, where ChooseNewMap asks MapMarks for a new town.
    co_yield Hub<MapMarks>()->CheckMapOpen();
    Hub<MapMarks>()->ReserveHardcorePlaceEffect();
    Initialize();
    _stateMachine.Next(State::Wait);
}

Routine DungeonSelectMap::UpdateWait()
{
    _stateMachine.Next(State::Loading);
    co_return;
}

void DungeonSelectMap::Initialize()
{
    AudioManager::PlayBgm(BgmMap::BundleCue::Bgm_DungeonSelect01);
    SetInitMapId();
    SetBanner();
    _headerApInfo->Initialize();
    _commonMenuObject->Initialize({.OpenCommonMenu = {this, &DungeonSelectMap::OpenCommonMenu},
        .CloseCommonMenu = {this, &DungeonSelectMap::CloseCommonMenu},
        .OnTranslation = {this, &DungeonSelectMap::OnTranslation}});
    // The button is of use only once a layer has been reached that isn't marked as a tutorial.
    UIUtil::SetDisplay(_layerSelectButton,
        std::ranges::any_of(Hub<StoryMaps>()->GetReachedWorldLayerRecord(),
            [](const auto& layer) { return layer->TutorialFlag <= 0; }));
}

void DungeonSelectMap::ShowMap(int64_t mapId, MstQuestDifficultyEnum difficulty)
{
    _currentMapId = mapId;
    _currentDifficulty = difficulty;
}

// A new town comes first, then the map named by whoever opened the screen, then the one stored
// last. An InitMapId below 1 names none. If the wanted map isn't found, the first playable one is
// shown in Origin.
void DungeonSelectMap::SetInitMapId()
{
    if (ChooseNewMap())
        return;
    const auto& maps = *Hub<StoryMaps>();
    const auto wanted = _entry.InitMapId >= 1
        ? maps.GetMapData(_entry.InitMapId, _entry.InitDifficulty)
        : maps.GetMapData(AppPrefs::GetLastSelectMapId(), AppPrefs::GetLastSelectDifficulty());
    if (wanted)
        ShowMap(wanted->MapId, wanted->Difficulty);
    else
        ShowMap(FieldOf(GetPlayableFirstMap(), &MstMapRecord::Id), Origin);
}

bool DungeonSelectMap::ChooseNewMap()
{
    const int64_t id = MapMarks::GetFirstNewTown();
    if (id < 1)
        return false;
    // The effect is reserved even if the town isn't shown yet.
    _reserveOpenLayerEffectId = id;
    // The flag holds for one call only. With new town 7 and the flag set, the first call reserves
    // 7 and returns false, so another map is chosen; a later call finds the flag cleared and shows
    // 7.
    if (std::exchange(_entry.DontPlayOpenMapEffect, false))
        return false; // it is played when the player gets there
    ShowMap(id, Origin);
    return true;
}

Routine DungeonSelectMap::UpdateLoading()
{
    _dungeonSelectMapBackData->SetScrollEnable(false);
    // A stored or requested map may not be open to the player; then the choice is made again.
    if (!Hub<StoryMaps>()->IsOpenMap(_currentMapId, _currentDifficulty))
        SetInitMapId();
    // The old map is torn down and the new one built behind the loading screen, which is not
    // started twice.
    if (!NowLoading::Instance()->IsShow())
        co_yield NowLoading::Instance()->ShowAndWaitFinish();
    co_yield _dungeonSelectMapBackData->CreateMapObject(_currentMapId, _currentDifficulty);
    co_yield Frame{};
    // Needs the icons that CreateMapObject has just made.
    SetInitPlace();
    UpdateMapDataUi();
    // UpdateMapDataUi has set _currentLayerId by now; asked earlier, this would test the layer of
    // the map before.
    _stateMachine.Next(Hub<Camps>()->IsForceCamp(_currentLayerId) ? State::Camp : State::PrepareIdle);
}

void DungeonSelectMap::SetInitPlace()
{
    const auto& map = *_dungeonSelectMapBackData;
    auto icon = map.GetInitPlaceIcon(_entry.InitPlaceId > 0 ? _entry.InitPlaceId : AppPrefs::GetLastSelectPlaceId());
    // The wanted place may be missing from this map or not be playable; the map's start place
    // takes over. If that has no icon either, the current place becomes 0.
    if (!icon)
        icon = map.GetIcon(
            FieldOf(GetMapStartPlace(Master().Get<MstMapPlaceRecord>(), _currentMapId), &MstMapPlaceRecord::Id));
    SetCurrentPlace(icon);
    // The view jumps there at once instead of gliding, as the map has only just appeared.
    _dungeonSelectMapBackData->SetCursor(_currentPlaceId, true);
}

void DungeonSelectMap::SetBanner()
{
    // Stays hidden until the picture has arrived, and for good if there is no campaign, no file
    // name or no picture.
    UIUtil::SetDisplay(_comBanner, false);
    const auto campaign = GetEnableCampaign(Master(), TimeUtil::ServerTime());
    if (!campaign || campaign->FileName.empty())
        return;
    // Keeps its own reference to the campaign, since it may run after SetBanner has returned.
    const auto show = [this, campaign](const Ref<const Picture>& picture)
    {
        if (!picture)
            return;
        UIUtil::SetDisplay(_comBanner, true);
        UIUtil::SetText(_comBanner->GetSceneObject()->GetInChildren<Label>(), campaign->Name);
        _comBanner->Initialize(picture, false);
    };
    // Kept as a member so that WhenDestroyed can unload it.
    _bannerLoad = SpriteManager::GetHomeBannerImageByPath("2D/Banner/Home/" + campaign->FileName, {this, show});
}

void DungeonSelectMap::UpdateMapDataUi()
{
    const auto map = CurrentMap();
    // Goes first because it sets _currentLayerId, which the open effect and the camp button are
    // given below.
    UpdateLayerButtons(map);
    ReserveEffects(map);
    _dungeonSelectMapOpenEffect->Initialize(_currentLayerId);
    _dungeonSelectMapCampButton->Initialize(_currentLayerId);
    _difficultyChangeButton->Initialize(_currentMapId, _currentDifficulty);
    // Stands after Initialize so that hiding the button has the last word.
    if (_currentDifficulty != Origin && _currentDifficulty != Another) // from a swell another button leads back
        UIUtil::SetDisplay(_difficultyChangeButton, false);
    SetSceneObjectActive(_layerSelectBtnLimitedDungeonBadge, !Hub<StoryMaps>()->GetLimitedTimeDungeonMap().empty());
    SetSceneObjectActive(_layerSelectBtnNewBadge, IsDisplayLayerSelectBtnNewBadge());
}

void DungeonSelectMap::UpdateLayerButtons(const MstMapRecord* map)
{
    // Without a layer both arrows are hidden, while the name, the layer id and the bond gauge keep
    // what they had.
    const auto layer = map ? GetWorldLayerRecord(Master(), map->Id) : nullptr;
    UIUtil::SetDisplay(_prevLayerButton, layer && GetPrevMapRecord(map, _currentDifficulty));
    UIUtil::SetDisplay(_nextLayerButton, layer && GetNextMapRecord(map, _currentDifficulty));
    if (!layer)
        return;
    _mapName->Text = GetLayerPlaceName(map);
    _currentLayerId = layer->Id;
    BondTeamGaugeSetting bond = Hub<Bonds>()->CreateSimpleBondTeamGaugeSetting(_currentLayerId);
    // The info goes through ShowDialog like the other dialogs, so it opens only when the screen is
    // free.
    bond.OnClickCallback = {
        this, [this] { ShowDialog({_bondTeamGauge, [gauge = _bondTeamGauge] { return gauge->ShowInfoDialog(); }}); }};
    bond.ButtonEnable = true;
    _bondTeamGauge->Setup(bond);
}

void DungeonSelectMap::ReserveEffects(const MstMapRecord* map)
{
    const auto other = GetSameLayerNextDifficultyMap(map, Master());
    if (other && IsHarder(other->QuestDifficultyType)
        && Hub<StoryMaps>()->IsOpenMap(other->Id, other->QuestDifficultyType) // a new town may have the same id
        && std::ranges::count(AppPrefs::GetNewOpenMapIdList(), other->Id))
    {
        // Taking the id off the list makes this a one-time effect: on the next load the count is 0
        // and nothing is reserved.
        _reserveOpenHardMap = true;
        AppPrefs::DeleteNewOpenMapIdList(other->Id);
    }
    // Only Challenge sets this; on other difficulties the flag keeps its value.
    if (_currentDifficulty == Challenge)
        _reserveHardcorePlaceEffect = MapMarks::IsPlayReserveHardcorePlaceEffect(_currentMapId);
}

} // namespace App
