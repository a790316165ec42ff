#include "dialogs/NowLoading.hpp"

#include "assets/AssetManager.hpp"
#include "assets/bundle/AssetBundleManager.hpp"
#include "core/util/SceneObjectExtensions.hpp"
#include "dialogs/DialogHooks.hpp"
#include "engine/Clock.hpp"
#include "engine/ComponentClass.hpp"

namespace App
{

HOVRA_COMPONENT(NowLoading)

namespace
{

constexpr float FadeDuration = 0.2f; // seconds, unless the custom content says otherwise

} // namespace

const NowLoading::Setting NowLoading::BlackScreen{.InfoType = InfoType::Hide};

void NowLoading::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_canvasGroup, _block, _bgBlackImage, _bgWhiteImage, _infoTop, _barTop, _nowLoadingTop,
        _customContentTop, _breakButton, _movieUI));
}

void NowLoading::OnSingletonAwake()
{
    HideAll();
    Scene::KeepForever(GetSceneObject());
}

void NowLoading::HideAll(const Image* kept)
{
    for (const auto& cover : {_bgBlackImage, _bgWhiteImage})
        if (cover != kept)
            SetSceneObjectActive(cover, false);
    SetSceneObjectActive(_infoTop, false);
    SetSceneObjectActive(_customContentTop, false);
    SetSceneObjectActive(_block, false);
    SetSceneObjectActive(_breakButton, false);
    if (_breakButton)
        _breakButton->OnClick.Clear(); // whoever showed it is done
    StopMovie();
}

void NowLoading::Show(Setting setting)
{
    if (IsShow() && setting == _setting)
        return;
    RemoveCustomContent();
    _setting = std::move(setting);
    HideAll(Cover()); // which may be there already: its waves don't rise again
    MakeCustomContent();
    StartFade(true, FadeIn());
}

void NowLoading::Hide(bool skipRequestUnload)
{
    if (!IsShow())
        return;
    StartFade(false, FadeOut(skipRequestUnload));
}

void NowLoading::StartFade(bool isShown, Routine fade)
{
    _isShown = isShown;
    _isFading = true;
    SetSceneObjectActive(_block, true);
    SetSceneObjectActive(_infoTop, false);
    _fade.Start(std::move(fade)); // in place of one that is under way
    _fade.Update();
}

Routine NowLoading::FadeIn()
{
    const Handle<IAnimContent> content = GetAnimContent();
    if (content)
        content->StartFadeIn();
    co_yield Fade(_canvasGroup->Opacity, 1, content ? content->GetFadeInSec() : 0);
    SetInfoType(_setting.InfoType);
    _isFading = false;
}

Routine NowLoading::FadeOut(bool skipRequestUnload)
{
    const Handle<IAnimContent> content = GetAnimContent();
    if (content)
        content->StartFadeOut();
    co_yield Fade(1, 0, content ? content->GetFadeOutSec() : 0);
    RemoveCustomContent();
    if (!skipRequestUnload)
        DialogHooks::RequestUnloadUnusedAssets();
    HideAll();
    _isFading = false;
    _setting = Setting();
}

Image* NowLoading::Cover() const
{
    return !_setting.EnableCover ? nullptr : _setting.BgColorType == ColorType::White ? _bgWhiteImage : _bgBlackImage;
}

// In real time, since whoever leaves may have stopped the game's. Without a cover nothing fades, but it takes as long.
Routine NowLoading::Fade(float from, float to, float seconds)
{
    if (seconds <= 0)
        seconds = FadeDuration;
    if (Image* cover = Cover())
        SetSceneObjectActive(cover, true);
    const double start = Clock::RealTime();
    while (true)
    {
        const float share = std::min(float(Clock::RealTime() - start) / seconds, 1.0f);
        if (_setting.EnableCover)
            _canvasGroup->Opacity = Lerp(from, to, share);
        if (share == 1)
            co_return;
        co_yield Frame{};
    }
}

Routine NowLoading::ShowAndWaitFinish(Setting setting)
{
    Show(std::move(setting));
    co_yield WaitFinish();
}

Routine NowLoading::HideAndWaitFinish(bool skipRequestUnload)
{
    Hide(skipRequestUnload);
    co_yield WaitFinish();
}

Routine NowLoading::WaitFinish()
{
    while (!IsFadeFinished())
        co_yield Frame{};
}

void NowLoading::SetBreakButton(Callback<void()> onClick)
{
    SetSceneObjectActive(_breakButton, true);
    _breakButton->OnClick.AddOnce(onClick);
}

void NowLoading::ChangeInfoType(InfoType type)
{
    if (!IsShow())
        return;
    _setting.InfoType = type;
    if (IsFadeFinished())
        SetInfoType(type);
}

Routine NowLoading::ShowMovie(MovieUI::Setting setting)
{
    co_yield ShowAndWaitFinish(BlackScreen);
    PlayMovie(std::move(setting));
    while (!IsFinishMovie())
        co_yield Frame{};
    StopMovie();
}

void NowLoading::PlayMovie(MovieUI::Setting setting)
{
    if (_movieUI)
        _movieUI->Play(std::move(setting));
}

void NowLoading::StopMovie()
{
    if (_movieUI)
        _movieUI->Stop();
}

void NowLoading::SetInfoType(InfoType type)
{
    SetSceneObjectActive(_infoTop, type != InfoType::Hide);
    SetSceneObjectActive(_nowLoadingTop, type == InfoType::Default);
    SetSceneObjectActive(_barTop, type == InfoType::Default);
}

void NowLoading::MakeCustomContent()
{
    if (!_setting.Content.CustomContent || !_customContentTop)
        return;
    _customContentTop->SetActive(true);
    _customContent = Instantiate(_setting.Content.CustomContent, _customContentTop);
    _setting.Content.OnSetupCustomContent(_customContent);
}

void NowLoading::RemoveCustomContent()
{
    SetSceneObjectActive(_customContentTop, false);
    if (_customContent)
        _customContent->Destroy();
}

Handle<NowLoading::IAnimContent> NowLoading::GetAnimContent() const
{
    return _customContent ? _customContent->GetInChildren<IAnimContent>(true) : nullptr;
}

Routine NowLoading::Load(Ref<SequenceManager::Controller> controller, Callback<void()> callback)
{
    for (const auto& [levelName, bundle] : std::exchange(_sceneBundles, {}))
        bundle->Unload();
    co_yield SetupSceneBundle(controller);
    controller->LoadScene();
    co_yield controller->WaitForLoading();
    callback();
    AssetManager::Instance()->Clear(true, false);
    DialogHooks::SaveDownloadLog();
}

Routine NowLoading::LoadAdditive(Ref<SequenceManager::Controller> controller, Callback<void()> callback)
{
    co_yield SetupSceneBundle(controller);
    controller->LoadSceneAdditive();
    co_yield controller->WaitForLoading();
    callback();
    DialogHooks::SaveDownloadLog();
}

Routine NowLoading::Unload(Ref<SequenceManager::Controller> controller, Callback<void()> callback)
{
    if (const auto bundle = _sceneBundles.extract(controller->LevelName))
        bundle.mapped()->Unload();
    controller->UnloadScene();
    co_yield controller->WaitForUnloading();
    callback();
}

// A scene with a directory comes in a bundle, which stays loaded as long as the scene.
Routine NowLoading::SetupSceneBundle(Ref<SequenceManager::Controller> controller)
{
    if (controller->Directory.empty())
        co_return;
    while (AssetBundleManager::Exists() && !AssetBundleManager::Instance()->Bundles())
        co_yield Frame{};
    const auto bundle = AssetManager::Instance()->Load<Template>(controller->Directory + controller->LevelName);
    if (const auto older = std::exchange(_sceneBundles[controller->LevelName], bundle))
        older->Unload();
    co_yield bundle;
}

} // namespace App
