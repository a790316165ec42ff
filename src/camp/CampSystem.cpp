/*
 * Prepares a camp and drives it as a state machine that is updated once per OnUpdate. Setup works
 * out who sits where and which stories and dish are on offer, binds the menu and starts the
 * loading states. These load the field, put actors and icons on its places and stop at Ready,
 * where the camp waits for Play. From then on taps are mostly left as notes in _workData for the
 * states to pick up. Finish is the end, also when no field was found, and Unload then removes the
 * field scene and the pooled objects.
 */
#include "camp/CampSystem.hpp"

#include "art/models/ObjectPoolManager.hpp"
#include "assets/AssetManager.hpp"
#include "base/Log.hpp"
#include "core/define/LayerDefine.hpp"
#include "data/queries/map/MstWorldLayerRecordExtensions.hpp"
#include "data/queries/user/UserStyleDataExtensions.hpp"
#include "engine/ComponentClass.hpp"
#include "hub/bond/Bonds.hpp"
#include "hub/session/AssetUpkeep.hpp"
#include "records/Lookups.hpp"
#include "records/master/ability_panel.hpp"
#include "records/master/drama.hpp"
#include "records/master/dungeon.hpp"
#include "records/master/map.hpp"
#include "records/master/player_style.hpp"
#include "records/master/quest.hpp"
#include "records/user/user_data.hpp"
#include "sns/SnsManager.hpp"
#include "storage/AppPrefs.hpp"

#include <algorithm>

namespace App
{

HOVRA_COMPONENT(CampSystem)

void CampResource::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(SystemRoot, CanvasUI, ScreenCover, StatusInfoRoot, VarnelRoot, MainCamera, Brain, Screen3DTouch,
        CharaActor, ObjectActor, TalkIcon, PotIcon, CookingIcon, CampOpening, CampMenu, UnlockDramaCutin,
        CampCookingEpisodeWindow, BondChangeDestiny, TapScreen, CaptureButton));
}

void CampSystem::OnAwake()
{
    SerializedSingletonActor::OnAwake();
    // Ready and Finish have no handler here: Ready rests until Play moves it on, and Finish is
    // read from outside through IsFinished.
    _stateMachine.Register(State::LoadField, {this, &CampSystem::UpdateLoadField});
    _stateMachine.Register(State::LoadChara, {this, &CampSystem::UpdateLoadChara});
    _stateMachine.Register(State::PlayStart, {this, &CampSystem::UpdatePlayStart});
    _stateMachine.Register(State::Opening, {this, &CampSystem::UpdateOpening});
    _stateMachine.Register(State::VarnelAppeal, {this, &CampSystem::UpdateVarnelAppeal});
    _stateMachine.Register(State::DramaUnlock, {this, &CampSystem::UpdateDramaUnlock});
    _stateMachine.Register(State::Tutorial, {this, &CampSystem::UpdateTutorial});
    _stateMachine.Register(State::Play, {this, &CampSystem::UpdatePlay});
    _stateMachine.Register(State::KeywordList, {this, &CampSystem::UpdateKeywordList});
    _stateMachine.Register(State::DramaAsk_CameraMove, {this, &CampSystem::UpdateDramaAskCameraMove});
    _stateMachine.Register(State::DramaAsk_WindowIn, {this, &CampSystem::UpdateDramaAskWindowIn});
    _stateMachine.Register(State::DramaAsk_Wait, {this, &CampSystem::UpdateDramaAskWait});
    _stateMachine.Register(State::DramaWait, {this, &CampSystem::UpdateDramaWait});
    _stateMachine.Register(State::CookingAsk, {this, &CampSystem::UpdateCookingAsk});
    _stateMachine.Register(State::CookingResult, {this, &CampSystem::UpdateCookingResult});
    _stateMachine.Register(State::RestAsk, {this, &CampSystem::UpdateRestAsk});
    _stateMachine.Register(State::CampResult, {this, &CampSystem::UpdateCampResult});
    OnUpdate.Add({this, [this] { _stateMachine.Update(); }});
}

// ---- who is who

MstQuestDifficultyEnum CampSystem::GetDifficulty() const
{
    return FieldOf(Master().Get<MstQuestRecord>().Get(Camp().QuestId), &MstQuestRecord::QuestDifficultyType);
}

int64_t CampSystem::GetStyleId(Position position) const
{
    // A position nobody holds gives 0, so callers can ask for any position without checking first.
    const auto found = _calcCampDramaResult.PosToStyleIds.find(position);
    return found == _calcCampDramaResult.PosToStyleIds.end() ? 0 : found->second;
}

int64_t CampSystem::GetCharaId(Position position) const { return CharaOf(GetStyleId(position)); }

List<int64_t> CampSystem::GetCharaIds() const
{
    auto ids = List<int64_t>::Empty();
    // These are the ones who were given a place at the camp; entries without a character behind
    // their style are left out.
    for (const auto& [position, styleId] : _calcCampDramaResult.PosToStyleIds)
        if (const int64_t charaId = CharaOf(styleId); charaId > 0)
            ids.push_back(charaId);
    return ids;
}

List<int64_t> CampSystem::GetCrewIds() const
{
    // Unlike GetCharaIds this reads the party that came along, not the places at the camp, so
    // somebody who got no place is still counted.
    auto ids = List<int64_t>::Empty();
    for (const auto& member : Camp().Charas)
        if (const int64_t charaId = CharaOf(member->StyleId);
            charaId > 0 && member->Position != MstPartyUnitPositionEnum::Extra)
            ids.push_back(charaId);
    return ids;
}

// Goes through the panels of the style's set and looks for one whose condition is the reading of
// this very scene. An unknown style or a scene id of 0 or less gives false.
bool CampSystem::IsUnlockAbilityDrama(int64_t styleId, int64_t dramaSceneId)
{
    const auto style = Master().Get<MstPlayerStyleRecord>().Get(styleId);
    if (!style || dramaSceneId <= 0)
        return false;
    for (const auto& panel : Master().Get<MstAbilityPanelSetRecord>().Each(style->AbilityPanelSetId))
    {
        const auto condition = Master().Get<MstAbilityPanelConditionRecord>().Get(panel.CondId);
        if (condition && condition->CondType == MstAbilityPanelConditionTypeEnum::DramaSceneRead
            && condition->DramaSceneId == dramaSceneId)
            return true;
    }
    return false;
}

bool CampSystem::IsFirstVarnel(int64_t varnelDramaId)
{
    if (varnelDramaId < 1)
        return false;
    // The first main story layer, in sorted order, that has such stories decides the answer, and
    // later layers are not looked at. If the first layer has none and the second has 11 and 12,
    // only 11 gives true.
    for (const auto& layer : GetSortedRecordList(Master().Get<MstWorldLayerRecord>()))
        if (layer->LayerType == MstWorldLayerTypeEnum::MainStory)
            if (const auto stories = GetVarnelDramas(layer, Master()); !stories.empty())
                return stories.front()->Id == varnelDramaId;
    return false;
}

List<int64_t> CampSystem::MergeUnlockDramas(List<int64_t> unlockedNow, List<int64_t>& waiting, const CampOffers& offers)
{
    // With 5 in unlockedNow, 5, 7 and 9 waiting, and 5 and 9 on offer, the result is 5, 9 and
    // waiting is left with 7. An id already in its target list is not added again, so 5 stays
    // single.
    auto others = List<int64_t>::Empty();
    for (const int64_t id : waiting)
    {
        auto& target = offers.IsOffered(id) ? unlockedNow : others;
        if (std::ranges::count(target, id) == 0)
            target.push_back(id);
    }
    waiting = others;
    return unlockedNow;
}

// ---- it is set up

void CampSystem::Setup(Ref<CampSetting> setting)
{
    // A setting object of its own, because UnlockDramaSceneIds is replaced below and the caller's
    // object should keep its field.
    _setting = MakeRef<CampSetting>(*setting);
    const UserData& user = Hub()->User();
    _calcCampDramaResult = CalcCampDrama::Calc(
        Master(), {.WorldLayerId = Camp().WorldLayerId, .CampCharas = Camp().Charas, .DramaScenes = user.DramaScenes});
    _workData.Offers = CampOffers(_calcCampDramaResult, Camp().CookingId);

    auto& touch = *_resource.Screen3DTouch;
    touch.SetCamera(_resource.MainCamera);
    touch.SetHitPriority(Screen3DTouch::HitPriority::Far);
    touch.SetLayerMask(LayerDefine::EntityMask);
    touch.OnClickHit = {this, [this](SceneObject* hit)
        {
            // The touch may land on a part of a model, so the actor is searched for upwards from
            // what was hit; a hit with no actor above it does nothing.
            if (const auto actor = hit->GetInParents<CampBaseActor>())
                OnClickIcon(actor->GetFieldPos());
        }};
    BindMenu();

    // Only the hero's story is checked. While it is an unread Varnel story, the way out is hidden
    // and the list of waiting stories stays untouched in AppPrefs for a later camp.
    const int64_t heroStory = _workData.Offers.GetOffer(Position::Hero).DramaSceneId;
    if (const auto scene = Master().Get<MstDramaSceneRecord>().Get(heroStory);
        scene && scene->SceneType == MstDramaSceneTypeEnum::Varnel)
        _workData.UnreadVarnelDramaSceneId = heroStory;
    if (_workData.UnreadVarnelDramaSceneId)
        _resource.CampMenu->SetDisplayExit(false); // nobody lies down before it is told
    else if (List<int64_t> waiting = AppPrefs::GetNewOpenCampDramas(); !waiting.empty())
    {
        _setting->UnlockDramaSceneIds = MergeUnlockDramas(_setting->UnlockDramaSceneIds, waiting, _workData.Offers);
        // The stored list is cleared first and only the remainder is written back, so stories
        // taken over here are not kept for the next camp as well.
        AppPrefs::DeleteNewOpenCampDramas();
        if (!waiting.empty())
            AppPrefs::SetNewOpenCampDramas(waiting);
    }
    // Must come after the hero's story has been examined; with no unread Varnel story the id is
    // below 1 and the answer is false.
    _isFirstVarnel = IsFirstVarnel(_workData.UnreadVarnelDramaSceneId);
    _resource.CampOpening->CreateOpening(_isFirstVarnel);
    UIUtil::SetDisplay(_resource.CampOpening, false);
    // The last step, since the loading states read the setting, the offers and the drama result
    // filled in above.
    _stateMachine.Next(State::LoadField);
}

void CampSystem::BindMenu()
{
    CampMenu& menu = *_resource.CampMenu;
    menu.OnClickMenu = {this, [this](CampWork::MenuButton button)
        {
            // Taps outside Play are dropped. Kept, they would lie in _workData and be acted on
            // when Play comes round again.
            if (_stateMachine.IsState(State::Play))
                _workData.LastClickMenuButton = button;
        }};
    // This one is noted in every state; StartCooking clears it before the question opens, so an
    // old answer does no harm.
    menu.OnClickCooking = {this, [this](bool isDecide) { _workData.LastClickCookingMenu = isDecide; }};
    CampMessageWindow& window = menu.MessageWindow();
    window.OnClick = {this, &CampSystem::OnClickMenuMessageButton};
    window.OnClickLeft = {this, [this](Position position) { OnClickMenuMessageArrow(position, false); }};
    window.OnClickRight = {this, [this](Position position) { OnClickMenuMessageArrow(position, true); }};
    window.OnClickInfo = {this, &CampSystem::OnClickMenuMessageInfo};
    menu.SetupBondTeamGauge(Camp().WorldLayerId);
    // Setting up the gauge has just switched it on.
    menu.SetBondTeamGauge(false);
}

void CampSystem::SetDisplay(DisplayFlag flag, bool onOff)
{
    // All switches the system root, the field and the canvas; Field touches only the field, and UI
    // only the canvas.
    if (flag == DisplayFlag::All)
        UIUtil::SetDisplay(_resource.SystemRoot, onOff);
    if (flag != DisplayFlag::UI)
        UIUtil::SetDisplay(_campFieldSetting, onOff);
    if (flag != DisplayFlag::Field)
        UIUtil::SetDisplay(_resource.CanvasUI, onOff);
}

// ---- the place, and who comes there

Routine CampSystem::UpdateLoadField()
{
    // The way goes from dungeon to camp to scene path, and a gap in it means that no scene is
    // loaded. What counts in the end is whether a CampFieldSetting is there, not whether a load
    // took place.
    const auto dungeon = Master().Get<MstDungeonRecord>().Get(Camp().DungeonId);
    const auto camp = dungeon ? Master().Get<MstCampRecord>().Get(dungeon->CampId) : nullptr;
    if (camp && !camp->ScenePath.empty())
        co_yield _sceneLoader.Load("Scenes/CampField/" + camp->ScenePath);
    _campFieldSetting = CampFieldSetting::Instance();
    // An empty backdrop leaves the camera with the one it has.
    if (_campFieldSetting && !_campFieldSetting->GetBackdrop().empty())
        _resource.MainCamera->Backdrop = _campFieldSetting->GetBackdrop();
    if (!_campFieldSetting)
        Log::Warning("camp", "there is no ledge after dungeon ", Camp().DungeonId);
    // Finish instead of an error state: the starter waits for Ready or Finish, so it is released
    // and play is skipped.
    _stateMachine.Next(_campFieldSetting ? State::LoadChara : State::Finish);
}

Routine CampSystem::UpdateLoadChara()
{
    // Places come from _campFieldSetting, so this state may only follow a LoadField that found
    // one.
    for (const auto& [position, styleId] : _calcCampDramaResult.PosToStyleIds)
        if (CharaOf(styleId) > 0)
            CreateCharaActor(position, styleId);
    CreateObjectActor();
    // Ready is what lets the starter go on, so it is held back until the actors report that their
    // setup is done.
    while (!_workData.IsActorSetupFinished())
        co_yield Frame{};
    // Read before play begins, so it holds the points without anything this evening adds.
    _workData.CurrentTeamBondPoint = Hub<Bonds>()->GetTotalBondPoint(Camp().WorldLayerId);
    UpdateKeywordListNewIcon();
    SnsManager::ShareFrom(_resource.CaptureButton, _resource.CanvasUI,
        {this, [this] { return SnsContents::GetCampPlaying(Camp().WorldLayerId, Camp().QuestId, GetCrewIds()); }});
    UIUtil::SetDisplay(_resource.CaptureButton, false);
    _stateMachine.Next(State::Ready);
}

// Icons live under the status root, not under their actors, and know their actor's place by
// FieldPos alone. They start hidden.
template <class Icon>
Handle<Icon> CampSystem::CreateIcon(const Ref<const Template>& source, Position position, const std::string& name)
{
    const auto icon = Instantiate<Icon>(source, _resource.StatusInfoRoot);
    icon->GetSceneObject()->Name = name;
    icon->FieldPos = position;
    icon->SetDisplay(false);
    return icon;
}

void CampSystem::CreateCharaActor(Position position, int64_t styleId)
{
    const auto places = _campFieldSetting->GetFieldPositions();
    const auto place = places.find(position);
    // A field without this place leaves the character out: no actor, no icons, and so nothing to
    // tap. The style still stands in the drama result.
    if (place == places.end())
        return;
    const int64_t charaId = CharaOf(styleId);
    const auto actor = Instantiate<CampCharaActor>(_resource.CharaActor, place->second->GetSceneObject());
    actor->Setup({.CharaId = charaId, .StyleId = styleId, .CampFieldPosition = place->second});
    actor->SetDisplay(true);

    const auto talk = CreateIcon<CampTalkIcon>(_resource.TalkIcon, position, "CampTalkIcon" + std::to_string(charaId));
    talk->OnClick = {this, &CampSystem::OnClickIcon};
    // An unread Varnel story makes the icon appeal whatever its position; otherwise the story
    // offered here has to be one that an ability panel waits for.
    if (_workData.UnreadVarnelDramaSceneId
        || IsUnlockAbilityDrama(styleId, _workData.Offers.GetOffer(position).DramaSceneId))
        talk->PlayAppeal();
    actor->SetIcon(talk);
    const auto cook =
        CreateIcon<CampCookingIcon>(_resource.CookingIcon, position, "CampCookingIcon" + std::to_string(charaId));
    // A cooking tap is only noted, and UpdateCookingAsk takes it up in its next round; a talk icon
    // goes through OnClickIcon instead.
    cook->OnClick = {this, [this](Position tapped) { SetLastClickFieldPos(tapped); }};
    actor->SetCookingIcon(cook);
    _workData.CharaActors.push_back(actor);
}

void CampSystem::CreateObjectActor()
{
    const auto places = _campFieldSetting->GetFieldPositions();
    const auto place = places.find(Position::Mythos);
    if (place == places.end())
        return;
    SceneObject* anchor = place->second->GetSceneObject();
    // The list has to be taken before the actor is created under the same anchor, or the actor
    // would be among its own models.
    const std::vector<SceneObject*> models = anchor->Children();
    const auto actor = Instantiate<CampObjectActor>(_resource.ObjectActor, anchor);
    actor->Setup(place->second);
    for (SceneObject* model : models)
        actor->AddModel(model);
    const auto icon = CreateIcon<CampPotIcon>(_resource.PotIcon, Position::Mythos, "CampPotIcon");
    icon->OnClick = {this, &CampSystem::OnClickIcon};
    actor->SetIcon(icon);
    _workData.ObjectActor = actor;
}

// ---- it begins and ends

void CampSystem::Play()
{
    // A call before loading is done, or a second one, is ignored, so play can't be started over
    // from the middle of an evening.
    if (!IsReady())
        return;
    _stateMachine.Next(State::PlayStart);
}

Routine CampSystem::Unload(std::string returnActiveSceneName)
{
    // The field may not have been loaded at all, and then there is no scene to unload.
    if (!_sceneLoader.GetSceneName().empty())
        co_yield _sceneLoader.Unload(std::move(returnActiveSceneName));
    // The pool lets go of its references before unused assets are collected; the other way round
    // they would still count as used.
    ObjectPoolManager::Instance()->ReleaseRefAll();
    co_yield AssetUpkeep::RequestAndWaitUnloadUnusedAssets(false);
}

} // namespace App
