#include "dialogs/DefaultNowLoading.hpp"

#include "assets/AssetManager.hpp"
#include "core/CoreHooks.hpp"
#include "core/util/MathUtil.hpp"
#include "engine/Clock.hpp"
#include "engine/ComponentClass.hpp"

namespace App
{

HOVRA_COMPONENT(DefaultNowLoading)

void DefaultNowLoading::WhenStarted()
{
    SequenceManager::Instance()->NowLoading = this;
    GetSceneObject()->SetActive(false);
}

void DefaultNowLoading::Show()
{
    GetSceneObject()->SetActive(true); // a hidden object starts no routine
    StopRoutines();
    Run(Fade(true));
}

void DefaultNowLoading::Hide()
{
    StopRoutines();
    Run(Fade(false));
}

Routine DefaultNowLoading::Fade(bool isIn)
{
    GetSceneObject()->SetActive(true);
    for (float share = 0; share < 1; co_yield Frame{})
    {
        share = MathUtil::Clamp(share + Clock::RealDeltaTime(), 0.0f, 1.0f);
        _image->Tint = Colour{0, 0, 0, isIn ? share : 1 - share};
    }
    if (!isIn)
        GetSceneObject()->SetActive(false);
}

Routine DefaultNowLoading::Load(Ref<SequenceManager::Controller> controller, Callback<void()> callback)
{
    co_yield Fade(true);
    AssetManager::Instance()->Clear(true, false);
    controller->LoadScene();
    co_yield controller->WaitForLoading();
    callback();
    co_yield CoreHooks::UnloadUnusedAssets();
    co_yield Fade(false);
}

Routine DefaultNowLoading::LoadAdditive(Ref<SequenceManager::Controller> controller, Callback<void()> callback)
{
    controller->LoadSceneAdditive();
    co_yield controller->WaitForLoading();
    callback();
    co_yield Frame{};
}

Routine DefaultNowLoading::Unload(Ref<SequenceManager::Controller> controller, Callback<void()> callback)
{
    controller->UnloadScene();
    co_yield controller->WaitForUnloading();
    callback();
    co_yield Frame{};
}

} // namespace App
