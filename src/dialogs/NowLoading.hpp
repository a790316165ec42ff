#pragma once
#include "assets/ILoadState.hpp"
#include "core/SequenceManager.hpp"
#include "dialogs/MovieUI.hpp"
#include "engine/Template.hpp"
#include "engine/ui/Button.hpp"
#include "engine/ui/CanvasGroup.hpp"
#include "engine/ui/Image.hpp"

#include <map>

namespace App
{

// The cover that hides every change of scenes. Who leaves shows it and waits, then asks for the next scene; who arrives
// hides it.
//   co_yield NowLoading::Instance()->ShowAndWaitFinish();
//   SequenceManager::Instance()->Load("Home");
class NowLoading final : public SingletonComponent<NowLoading>, public SequenceManager::ILoading
{
public:
    enum class ColorType
    {
        Black,
        White
    };
    enum class InfoType // what the line below tells
    {
        Default,
        Downloading,
        Hide
    };

    // An object of the caller's, made from a template, that is shown on the cover.
    struct CustomContentParam
    {
        Ref<const Template> CustomContent;
        Callback<void(SceneObject*)> OnSetupCustomContent;
        bool operator==(const CustomContentParam& other) const { return CustomContent == other.CustomContent; }
    };
    // Such an object may say how long it takes to come and go.
    struct IAnimContent
    {
        virtual ~IAnimContent() = default;
        virtual void StartFadeIn() = 0;
        virtual void StartFadeOut() = 0;
        virtual float GetFadeInSec() = 0;
        virtual float GetFadeOutSec() = 0;
    };

    struct Setting
    {
        bool EnableCover = true;
        ColorType BgColorType = ColorType::Black;
        NowLoading::InfoType InfoType = NowLoading::InfoType::Default;
        CustomContentParam Content;
        bool operator==(const Setting&) const = default;
    };
    static const Setting BlackScreen; // and nothing else

    void Show(Setting setting);
    void Show() override { Show(Setting()); }
    void Hide(bool skipRequestUnload); // unused assets are let go unless it is set
    void Hide() override { Hide(false); }
    Routine ShowAndWaitFinish(Setting setting);
    Routine ShowAndWaitFinish() { return ShowAndWaitFinish(Setting()); }
    Routine HideAndWaitFinish(bool skipRequestUnload = false);
    Routine WaitFinish();

    bool IsShow() const { return _isShown; } // or on its way there
    bool IsFadeFinished() const { return !_isFading; }

    void SetBlockEnabled(bool isEnabled) { _block->SetActive(isEnabled); }
    void SetBreakButton(Callback<void()> onClick); // shows the button that cancels
    void ChangeInfoType(InfoType type);

    Routine ShowMovie(MovieUI::Setting setting); // on a black screen, which stays; ends with the movie
    void PlayMovie(MovieUI::Setting setting); // over the cover
    void StopMovie();
    bool IsFinishMovie() const { return !_movieUI || _movieUI->IsFinish(); }
    double GetMoviePlayingSec() const { return _movieUI ? _movieUI->PlayingSec() : 0; }

    Routine Load(Ref<SequenceManager::Controller> controller, Callback<void()> callback) override;
    Routine LoadAdditive(Ref<SequenceManager::Controller> controller, Callback<void()> callback) override;
    Routine Unload(Ref<SequenceManager::Controller> controller, Callback<void()> callback) override;

private:
    void Bind(SceneFields& fields) override;
    void OnSingletonAwake() override;
    void WhenStarted() override { SequenceManager::Instance()->NowLoading = this; }
    void EachFrame() override { _fade.Update(); }

    Image* Cover() const; // that the setting asks for
    void HideAll(const Image* kept = nullptr); // of the covers
    void SetInfoType(InfoType type);
    void RemoveCustomContent();
    void MakeCustomContent();
    Handle<IAnimContent> GetAnimContent() const;

    void StartFade(bool isShown, Routine fade);
    Routine FadeIn();
    Routine FadeOut(bool skipRequestUnload);
    Routine Fade(float from, float to, float seconds);
    Routine SetupSceneBundle(Ref<SequenceManager::Controller> controller);

    Handle<CanvasGroup> _canvasGroup;
    Handle<SceneObject> _block; // keeps touches from whatever lies below
    Handle<Image> _bgBlackImage, _bgWhiteImage;
    Handle<SceneObject> _infoTop, _barTop, _nowLoadingTop;
    Handle<SceneObject> _customContentTop;
    Handle<Button> _breakButton;
    Handle<MovieUI> _movieUI;

    Setting _setting;
    Coroutine _fade;
    bool _isShown = false, _isFading = false;
    Handle<SceneObject> _customContent;
    std::map<std::string, Ref<ILoadState>> _sceneBundles; // by level name
};

} // namespace App
