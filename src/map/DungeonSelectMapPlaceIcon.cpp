#include "map/DungeonSelectMapPlaceIcon.hpp"

#include "assets/AssetManager.hpp"
#include "audio/AudioManager.hpp"
#include "core/util/CommonUtil.hpp"
#include "core/util/SceneObjectExtensions.hpp"
#include "data/queries/map/MstMapRecordExtensions.hpp"
#include "data/queries/quest/MstQuestRecordExtensions.hpp"
#include "data/user/UserDataExtensions.hpp"
#include "engine/ComponentClass.hpp"
#include "hub/HubBase.hpp"
#include "map/widgets/DungeonSelectMapOpenPlace.hpp"
#include "records/master/dungeon.hpp"
#include "records/master/map.hpp"
#include "records/user/progress.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(DungeonSelectMapPlaceIcon)

namespace
{

using enum StoryMap::PlaceState;
using ElementType = MstQuestElementTypeEnum;

const char* GetRouteSpriteName(ElementType type)
{
    switch (type)
    {
    case ElementType::Drama: return "Drama";
    case ElementType::Treasure: return "Treasure";
    case ElementType::Battle: return "Battle";
    default: return "";
    }
}

void PlayTapSe(ElementType type)
{
    using enum SeMap::BundleCue;
    if (type == ElementType::Drama)
        AudioManager::PlaySe(Se_Event);
    else if (type == ElementType::Battle)
        AudioManager::PlaySe(Se_EnemyEncount);
    else if (type == ElementType::Treasure)
        AudioManager::PlaySe(Se_Route_Item);
}

} // namespace

DungeonSelectMapPlaceIcon::IconData::IconData(const Setting& setting)
{
    if (!setting.QuestRecord)
        return;
    CachePlaceRecord = setting.PlaceRecord;
    CacheQuestRecord = setting.QuestRecord;
    QuestType = GetQuestType(CacheQuestRecord, Master());
    PlaceIconType = setting.Type;
    PlaceIconState = setting.PlaceIconState;
    std::tie(IsKeyCharaDungeon, CharaId) = IsKeyCharaDungeonPlace(CachePlaceRecord, Master());
    IsSinDungeon = IsSinDungeonPlace(CachePlaceRecord, Master());
    BranchRouteConditionPlace = setting.BranchRouteConditionPlace;
}

void DungeonSelectMapPlaceIcon::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_missionIconList, _root, _lock, _nullSymbolIcon, _placeButton, _pointSymbolBlue, _pointNormalBlue,
        _pointSymbolRed, _pointNormalRed, _nextIconPrefab, _newMarkBadgePrefab, _nullNewMark, _balloonImageObj,
        _buttonAnimation, _routeIconSpriteContainer, _routeIconImage, _routeIconEffect, _battleParticle,
        _balloonAnimation, _nullKeyChara, _nullKeyCharaEffect, _nullKeyCharaNewMark, _nullSinEffect,
        _keyCharaIconPrefab, _keyCharaEffectPrefab, _sinEffectPrefab));
}

void DungeonSelectMapPlaceIcon::WhenCreated()
{
    UIUtil::AddListener(_placeButton, {this, &DungeonSelectMapPlaceIcon::OnTapImpl});
    _balloonObjHeight = _balloonImageObj->GetRect()->GetRect().Height;
}

void DungeonSelectMapPlaceIcon::WhenEnabled()
{
    if (!_iconData || !IsRoute()) // clips stand still while the icon is hidden
        return;
    if (GetPlaceState() == Close)
        UIUtil::PlaySafe(_balloonAnimation, "Default");
    else if (GetPlaceState() == Playable)
        UIUtil::PlaySafe(_balloonAnimation, "AppealLoop");
}

void DungeonSelectMapPlaceIcon::WhenDestroyed()
{
    if (_loadState)
        _loadState->Unload();
    CommonUtil::SafeDestroy(_nextObj); // which hangs elsewhere
}

void DungeonSelectMapPlaceIcon::Initialize(Setting setting)
{
    _setting = std::move(setting);
    if (!_iconData)
        _iconData.emplace(_setting);
    Show();
}

void DungeonSelectMapPlaceIcon::Show()
{
    if (IsRoute())
        InitializeRoute();
    else
        InitializeFloor();
}

int64_t DungeonSelectMapPlaceIcon::GetPlaceId() const
{
    return _iconData ? FieldOf(_iconData->CachePlaceRecord, &MstMapPlaceRecord::Id) : 0;
}

// ---- how a place looks

void DungeonSelectMapPlaceIcon::InitializeFloor()
{
    SetSceneObjectActive(_root, true);
    SetSceneObjectActive(_balloonImageObj, false);
    const PlaceState state = GetPlaceState();
    if (state == Invisible)
        return;
    UIUtil::SetButtonInteractable(_placeButton, state == Playable || state == Tapable);
    if (state == DeadEnd)
    {
        SetSceneObjectActive(this, false);
        return;
    }
    SetLockIcon(state == Tapable);
    UIUtil::Restart(_buttonAnimation, state == Playable ? "Default" : "Disable");
    SetAchieveStar();
    if (_iconData->CachePlaceRecord->MainRouteFlag == 1)
        SetNext(state == Playable && _setting.DispNext);
    else
        SetNewMark(state == Playable && !GetQuestData(&Hub()->User(), _iconData->CacheQuestRecord->Id));
    ShowPointMarkers();
    if (!_iconData->IsKeyCharaDungeon)
        ShowSymbol();
    else if (!_keyCharaIcon)
        ShowKeyChara();
}

void DungeonSelectMapPlaceIcon::ShowPointMarkers()
{
    const MstMapPlaceRecord& place = *_iconData->CachePlaceRecord;
    const bool isHard = place.HardcoreFlag == 1, hasSymbol = place.IconId > 0, isKey = _iconData->IsKeyCharaDungeon;
    SetSceneObjectActive(_pointSymbolBlue, !isKey && !isHard && hasSymbol);
    SetSceneObjectActive(_pointNormalBlue, !isKey && !isHard && !hasSymbol);
    SetSceneObjectActive(_pointSymbolRed, !isKey && isHard && hasSymbol);
    SetSceneObjectActive(_pointNormalRed, !isKey && isHard && !hasSymbol);
}

void DungeonSelectMapPlaceIcon::ShowKeyChara()
{
    SetSceneObjectActive(_nullKeyChara, true);
    _keyCharaIcon = Instantiate<DungeonSelectKeyCharaIcon>(_keyCharaIconPrefab, _nullKeyChara);
    _keyCharaIcon->GetSceneObject()->SetSiblingIndex(0);
    _keyCharaIcon->Initialize(_iconData->CharaId);
    SetKeyCharaIconDisp(IsPlayable());
}

void DungeonSelectMapPlaceIcon::ShowSymbol()
{
    if (_loadState || _symbolIconObj)
        return;
    const auto icon = Master().Get<MstMapIconRecord>().Get(_iconData->CachePlaceRecord->IconId);
    if (icon && !icon->Path.empty())
        _loadState = AssetManager::Instance()->Load<Template>(
            "2D/Map/Icon/Prefab/" + icon->Path, {this, &DungeonSelectMapPlaceIcon::OnSymbolLoaded});
}

void DungeonSelectMapPlaceIcon::OnSymbolLoaded(const Ref<LoadState<Template>>& state)
{
    const auto source = state->Result();
    if (!source)
        return;
    _symbolIconObj = Instantiate(source, _nullSymbolIcon);
    _symbolIconObj->Name = "SymbolIcon";
    _symbolIconObj->SetSiblingIndex(0);
    if (const auto image = _symbolIconObj->Get<Image>())
        _symbolObjHeight = image->GetRect()->GetRect().Height;
}

void DungeonSelectMapPlaceIcon::InitializeRoute()
{
    const PlaceState state = GetPlaceState();
    if (state == DeadEnd)
        return;
    SetSceneObjectActive(_root, state != Invisible);
    SetSceneObjectActive(_balloonImageObj, state != Invisible);
    if (state == Invisible)
        return;
    UIUtil::PlaySafe(_balloonAnimation, state == Playable ? "AppealLoop" : "Default");
    UIUtil::Restart(_buttonAnimation, state == Playable ? "Default" : "Disable");
    UIUtil::SetButtonInteractable(_placeButton, state != Close);

    for (const auto& marker : {_pointSymbolBlue, _pointSymbolRed, _pointNormalRed})
        SetSceneObjectActive(marker, false);
    SetSceneObjectActive(_pointNormalBlue, true);
    ShowRouteSprite();
}

void DungeonSelectMapPlaceIcon::ShowRouteSprite()
{
    SetSceneObjectActive(_battleParticle, _iconData->QuestType == ElementType::Battle);
    std::string sprite;
    if (!_routeIconSpriteContainer->TryGetSprite(GetRouteSpriteName(_iconData->QuestType), sprite))
        return;
    _routeIconImage->Picture = sprite;
    _routeIconEffect->Picture = sprite;
}

void DungeonSelectMapPlaceIcon::SetAchieveStar()
{
    const auto dungeon = GetQuestDungeon(_iconData->CacheQuestRecord, Master());
    const auto played = dungeon ? GetDungeonData(&Hub()->User(), dungeon->Id) : nullptr;
    if (!played || played->StarMissionResult <= 0)
        return;
    SetSceneObjectActive(_missionIconList, true);
    _missionIconList->Initialize(played->StarMissionResult);
}

// ---- what changes it

void DungeonSelectMapPlaceIcon::SetPlaceState(PlaceState state)
{
    if (_iconData)
        _iconData->PlaceIconState = state;
}

void DungeonSelectMapPlaceIcon::SetButton(bool enable)
{
    if (IsRoute())
    {
        UIUtil::SetButtonInteractable(_placeButton, enable);
        return;
    }
    SetPlaceState(enable ? Playable : Close);
    InitializeFloor();
}

void DungeonSelectMapPlaceIcon::SetTapablePlace(Ref<const MstMapPlaceRecord> condPlace)
{
    if (!_setting.PlaceRecord || GetPlaceState() != Close)
        return;
    SetPlaceState(Tapable);
    _iconData->BranchRouteConditionPlace = std::move(condPlace);
    UIUtil::SetButtonInteractable(_placeButton, true);
    UIUtil::Restart(_buttonAnimation, "Disable");
    if (!IsRoute())
    {
        SetLockIcon(true);
        return;
    }
    SetSceneObjectActive(_root, true);
    SetSceneObjectActive(_balloonImageObj, true);
    UIUtil::PlaySafe(_balloonAnimation, "Default");
}

void DungeonSelectMapPlaceIcon::SetRouteClose()
{
    if (!IsRoute())
        return;
    SetPlaceState(Invisible);
    InitializeRoute();
}

void DungeonSelectMapPlaceIcon::SetNewMark(bool enable)
{
    const bool isKey = _iconData && _iconData->IsKeyCharaDungeon;
    ShowNewMark(_newMarkBadge, _nullNewMark, enable && !isKey);
    ShowNewMark(_keyCharaIconNewMark, _nullKeyCharaNewMark, enable && isKey);
}

void DungeonSelectMapPlaceIcon::ShowNewMark(Handle<SceneObject>& mark, SceneObject* parent, bool enable)
{
    if (!mark && enable)
        mark = Instantiate(_newMarkBadgePrefab, parent);
    SetSceneObjectActive(mark, enable);
}

void DungeonSelectMapPlaceIcon::SetLockIcon(bool enable) { SetSceneObjectActive(_lock, enable); }

void DungeonSelectMapPlaceIcon::SetKeyCharaIconDisp(bool enable)
{
    if (_keyCharaIcon)
        _keyCharaIcon->SetOpenDisp(enable);
}

void DungeonSelectMapPlaceIcon::SetDispNext(bool enable)
{
    _setting.DispNext = enable;
    SetNext(enable && IsPlayable());
}

void DungeonSelectMapPlaceIcon::SetNext(bool enable)
{
    if (!_nextObj && _setting.NextRoot && enable)
    {
        _nextObj = Instantiate(_nextIconPrefab, _setting.NextRoot);
        _nextObj->GetRect()->AnchoredPosition = GetMapPosition();
    }
    SetSceneObjectActive(_nextObj, enable);
}

// ---- taps, and what moves

void DungeonSelectMapPlaceIcon::OnTapImpl()
{
    if (!_iconData)
        return;
    PlayTapSe(_iconData->QuestType);
    Run(PlaySelectAnim());
    OnTapIcon(this);
}

Routine DungeonSelectMapPlaceIcon::PlaySelectAnim()
{
    if (!IsPlayable())
    {
        UIUtil::Restart(_buttonAnimation, "DisableSelect");
        co_return;
    }
    co_yield UIUtil::WaitForPlayAnimation(_buttonAnimation, "Select");
    UIUtil::PlaySafe(_buttonAnimation, "Default");
}

Routine DungeonSelectMapPlaceIcon::PlayRouteInAnim()
{
    co_yield UIUtil::WaitForPlayAnimation(_balloonAnimation, "LoopToAppeal");
    UIUtil::PlaySafe(_balloonAnimation, "AppealLoop");
}

void DungeonSelectMapPlaceIcon::PlayRouteOutAnim()
{
    UIUtil::SetButtonInteractable(_placeButton, false);
    UIUtil::PlaySafe(_balloonAnimation, "AppealOut");
}

Routine DungeonSelectMapPlaceIcon::PlayKeyCharaOpenAnim()
{
    SetKeyCharaIconDisp(true);
    return PlayOpenAnim(_keyCharaEffectPrefab, _nullKeyCharaEffect);
}

Routine DungeonSelectMapPlaceIcon::PlaySinPlaceOpenAnim() { return PlayOpenAnim(_sinEffectPrefab, _nullSinEffect); }

Routine DungeonSelectMapPlaceIcon::PlayOpenAnim(Ref<const Template> burst, Handle<SceneObject> parent)
{
    SetLockIcon(false);
    SetNewMark(true);
    AudioManager::PlaySe(SeMap::BundleCue::Se_Quest_New_01);
    co_yield DungeonSelectMapOpenPlace::PlayOnce(burst, parent);
}

} // namespace App
