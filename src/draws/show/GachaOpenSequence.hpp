#pragma once
#include "assets/BatchLoader.hpp"
#include "draws/menu/GachaScreen.hpp"
#include "draws/show/GachaMovie.hpp"
#include "draws/show/GachaOpen.hpp"
#include "draws/show/GachaResult.hpp"
#include "draws/show/GachaResume.hpp"
#include "engine/Scene.hpp"

namespace App
{

// Shows whoever has just found their owner, over the scene that asked for it: GachaManager::Open. A draw begins with a
// film and all of them wrapped up; each is presented, newcomers tell how they joined, and the last page leads on.
class GachaOpenSequence final : public GachaScreen
{
public:
    static Handle<GachaOpenSequence> Instance() { return Scene::FindComponent<GachaOpenSequence>(); }
    bool IsEnd() const { return _isEnd; }
    bool IsIdle() const override { return GachaScreen::IsIdle() && !_show.IsRunning(); }

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void WhenStarted() override;
    void WhenDestroyed() override;
    void EachFrame() override;
    void OnTapBack() override;
    void OnTapSkip();

    void PreLoad();
    Routine Play();
    Routine PlayFilm();
    Routine PlayFromReveals();
    Routine PlayStories();
    Routine ShowResult();
    Routine LookBack(Ref<GachaOpenData> unit);

    void GoOn(const Callback<Routine()>& next); // at once, or after the question that is open
    Routine Retry();
    Routine ConfirmRedraw();

    Handle<SceneObject> _root; // all that is seen
    Handle<GachaMovie> _movie;
    Handle<GachaResume> _resume;
    Handle<GachaOpen> _open;
    Handle<GachaResult> _result;
    Handle<AppButton> _skipButton;

    Ref<GachaManager::OpenSetting> _openSetting;
    List<Ref<GachaOpenData>> _openDatas;
    size_t _next = 0; // to be presented
    bool _isPresented = false; // until then the back key is refused
    bool _skip = false; // from now on only those who are new
    bool _isEnd = false;
    BatchLoader _batchLoader, _resultBatchLoader;
    Coroutine _show;
};

} // namespace App
