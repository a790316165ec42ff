/*
 * Shows one character in a scene loaded beside the caller's. Show runs the whole visit: it covers
 * the screen, loads the scene, lets Load build the model, map and camera, waits for as long as
 * _isShown holds, and then takes everything down again. Load sets that flag near its end and
 * OnTapBack clears it, and until it is set neither EachFrame nor OnScreenTap touches the settings
 * or the actor. While it holds, the stick turns and zooms, and a tap asks the actor for another
 * motion.
 */
#include "shore/people/RecoModelViewer.hpp"

#include "art/models/ObjectPoolManager.hpp"
#include "assets/AssetManager.hpp"
#include "audio/AudioManager.hpp"
#include "core/SequenceManager.hpp"
#include "data/master/MasterdataAccessor.hpp"
#include "dialogs/NowLoading.hpp"
#include "engine/Clock.hpp"
#include "records/master/player_style.hpp"
#include "shore/people/RecoModelMap.hpp"
#include "ui/quality/QualityDefine.hpp"

#include <algorithm>

namespace App
{

HOVRA_COMPONENT(RecoModelViewer)

using Graphic = OptionData::Graphic;

void RecoModelViewer::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_modelPos, _virtualCamera, _actor, _screenJoystickInput, _menuCanvasGroup, _backButton));
}

void RecoModelViewer::WhenCreated()
{
    UIUtil::AddListener(_backButton, {this, &RecoModelViewer::OnTapBack});
    _curController.OnTap.Add({this, &RecoModelViewer::OnScreenTap});
}

Routine RecoModelViewer::Show(int64_t styleId, Handle<Canvas> page)
{
    const std::string scene = SceneDefine::GetName(SceneDefine::StaticScene::RecollectionModelViewer);
    // Taken before anything is loaded, so that it names the caller's scene, to which Unload
    // returns.
    const std::string before = SequenceManager::Current();
    const auto cover = NowLoading::Instance();
    co_yield cover->ShowAndWaitFinish();
    page->SetEnabled(false);
    co_yield SequenceManager::Instance()->LoadAdditiveAsync(scene);
    if (const auto viewer = Scene::FindComponent<RecoModelViewer>())
    {
        co_yield viewer->Load(styleId);
        // When Load gives up early the flag is still false: the cover stays, the loop is skipped
        // and the visit is undone at once.
        if (viewer->_isShown)
            co_yield cover->HideAndWaitFinish();
        while (viewer->_isShown)
            co_yield Frame();
        co_yield cover->ShowAndWaitFinish();
        co_yield viewer->Unload(before);
    }
    co_yield SequenceManager::Instance()->UnloadAsync(scene);
    ObjectPoolManager::Instance()->ReleaseRefAll();
    AssetManager::Instance()->Clear(true, false);
    page->SetEnabled(true);
    AudioManager::PlayBgm(BgmMap::BundleCue::Bgm_Home);
    co_yield cover->HideAndWaitFinish();
}

Routine RecoModelViewer::Load(int64_t styleId)
{
    const auto setting = AssetManager::Instance()->Load<Template>("Recollection/RecoModelSetting");
    co_yield setting;
    const auto style = Master().Get<MstPlayerStyleRecord>().Get(styleId);
    // SetupView uses the style's record without a test and relies on this one.
    if (!style || !setting->Result())
        co_return;
    _modelSetting = Instantiate<RecoModelSetting>(setting->Result(), GetSceneObject());
    const RecoModelSettingCommon& common = _modelSetting->Common;
    _modelSettingStyle = _modelSetting->GetStyle(styleId);
    const std::string& map = _modelSettingStyle.BgName.empty() ? common.DefaultBgName : _modelSettingStyle.BgName;
    co_yield _sceneLoader.Load("Scenes/Recollection/" + map);

    _curActor = Instantiate<RecoPlayerActor>(_actor, _modelPos);
    _curActor->Setup({.CharaId = style->CharaId,
        .StyleId = styleId,
        .WeaponId = _modelSettingStyle.WeaponId,
        .StartPosition = _modelSettingStyle.ModelPosOffset,
        .IgnoreMotionMainTypes = common.IgnoreMotionMainTypes,
        .IgnoreMotionMainSudIds = common.IgnoreMotionMainSudIds});
    // The actor leaves State::Load on failure as well as on success; IsReady tells the two apart.
    while (_curActor->IsLoading())
        co_yield Frame();
    if (!_curActor->IsReady())
        co_return;
    _curActor->SetWeaponOffset(_modelSetting->GetWeapon(styleId));
    _curActor->SetCastShadow(false);
    SetupMap();
    SetupView();
    _screenJoystickInput->AddController(&_curController);
    co_yield Seconds{0.5f};
    _isShown = true;
    SetUI(true);
}

void RecoModelViewer::SetupMap() const
{
    if (QualityDefine::GetQualityLevel() == Graphic::Low)
        QualityDefine::SetQualityLevelRecoLow();
    QualityDefine::SetShadowDistance(_modelSetting->Common.ShadowDistance);
    const auto map = RecoModelMap::Instance();
    if (!map)
        return;
    const Colour light = _modelSettingStyle.LightColor;
    map->SetCastShadow(false);
    // A colour whose four parts are all zero means the style has none, so the map gets nullopt. A
    // BgmId of 0 likewise gives way to DefaultBgmId.
    map->Setup(_modelSettingStyle.SpecialCastIdx, light == Colour{0, 0, 0, 0} ? std::nullopt : std::optional(light),
        _modelSettingStyle.BgmId > 0 ? _modelSettingStyle.BgmId : _modelSetting->Common.DefaultBgmId);
}

void RecoModelViewer::SetupView()
{
    const RecoModelSettingCommon& common = _modelSetting->Common;
    const auto style = Master().Get<MstPlayerStyleRecord>().Get(_modelSettingStyle.StyleId);
    const bool isFemale = style->Body == MstBodyEnum::HumanFemale01;
    // A value equal to its type's default counts as unset. Vectors are taken whole: a ZoomLimit of
    // {0, -3} wins with its 0 included, while {0, 0} falls back on the limit for the body.
    const auto choose = [isFemale](const auto& own, const auto& female, const auto& male)
    {
        return own != std::decay_t<decltype(own)>() ? own : isFemale ? female : male;
    };
    _zoomLimit = choose(_modelSettingStyle.ZoomLimit, common.ZoomFemaleLimit, common.ZoomMaleLimit);
    const Vector3 look = choose(_modelSettingStyle.LookPosOffset, common.FemaleLookPosOffset, common.MaleLookPosOffset);
    const Vector3 follow =
        choose(_modelSettingStyle.FollowPosOffset, common.FemaleFollowPosOffset, common.MaleFollowPosOffset);

    Transform* const lookPos = _curActor->GetLookPos()->GetTransform();
    lookPos->SetLocalPosition(lookPos->LocalPosition() + look);
    _virtualCamera->LookAt = _curActor->GetLookPos();
    // Stays fixed from here on; EachFrame rebuilds the camera's offset from it, so the zoom
    // doesn't pile up. Z starts at the far limit.
    _baseOffset = _virtualCamera->FollowOffset;
    _transOffset = {follow.X, follow.Y, _zoomLimit.Y};
    _virtualCamera->FollowOffset = _baseOffset + _transOffset;
}

void RecoModelViewer::EachFrame()
{
    Screen::EachFrame();
    if (!_isShown)
        return;
    const RecoModelSettingCommon& common = _modelSetting->Common;
    const Vector2 axis = _screenJoystickInput->GetAxis();
    _rotateOffset += common.RotateMulti * axis.X;
    _virtualCamera->Follow->GetTransform()->SetLocalEulerAngles({0, _rotateOffset, 0});
    // At a rate of 50 a full push of 1 moves 0.02 metres a frame, so -2 to 0.3 takes 115 frames. A
    // rate of 0 or less is not divided by.
    const float way = common.ZoomRate > 0 ? axis.Y / common.ZoomRate : axis.Y;
    // X is the nearest and so the upper bound: with 0.3, a step from 0.29 to 0.31 ends at 0.3.
    _transOffset.Z = std::max(std::min(_transOffset.Z + way, _zoomLimit.X), _zoomLimit.Y);
    _virtualCamera->FollowOffset = _baseOffset + _transOffset;
    if (axis != Vector2())
        SetUI(false);
    // Every tap and every frame with the stick moved renews _idleSince, so the menu brightens only
    // after HideUISec without either.
    if (Clock::RealTime() - _idleSince > double(common.HideUISec))
        _menuCanvasGroup->Opacity = 1;
}

void RecoModelViewer::SetUI(bool onOff)
{
    constexpr float Dimmed = 0.1f;
    _menuCanvasGroup->Opacity = onOff ? 1 : Dimmed;
    if (!onOff)
        _idleSince = Clock::RealTime();
}

void RecoModelViewer::OnScreenTap(Vector2)
{
    if (!_isShown)
        return;
    SetUI(false);
    _curActor->ChangeAnim();
}

// Show notices the cleared flag and does the unloading, so nothing is destroyed inside the
// button's own call.
void RecoModelViewer::OnTapBack() { _isShown = false; }

// Not a coroutine itself: the quality, the shadows and the actor are dealt with at the call, and
// the returned routine is the scene loader's. It also runs after a Load that ended early, hence
// the test for the actor.
Routine RecoModelViewer::Unload(std::string returnSceneName)
{
    if (QualityDefine::GetQualityLevel() == Graphic::Low)
        QualityDefine::SetQualityLevel(Graphic::Low);
    QualityDefine::SetShadowDefault();
    if (_curActor)
        _curActor->GetSceneObject()->Destroy();
    return _sceneLoader.Unload(std::move(returnSceneName));
}

} // namespace App
