/*
 * Shows the download tips in an endless round. The state machine alternates between Display, which
 * goes through all tips, and Wait, a short pause before the first one comes again. A single tip is
 * loaded at a time and kept in _tip, so that it can be released even if the screen goes away in
 * the middle of it.
 */
#include "assets/download/DownloadLoading.hpp"

#include "assets/BatchLoader.hpp"
#include "base/Format.hpp"
#include "core/SkippableWaitForSeconds.hpp"
#include "engine/ComponentClass.hpp"
#include "engine/Tween.hpp"

namespace App
{

HOVRA_COMPONENT(DownloadLoading)

namespace
{

constexpr int TipCount = 6;
constexpr float FadeSeconds = 1;

// Number 4 gives TipsDownload004.prefab.
std::string PathOfTip(int number) { return Format("2D/Tips/Download/Prefab/TipsDownload{0:D3}.prefab", {number}); }

} // namespace

NowLoading::Setting DownloadLoading::Screen()
{
    return {.InfoType = NowLoading::InfoType::Downloading, .Content = {Template::Find("download/DownloadLoading"), {}}};
}

Routine DownloadLoading::PreLoad()
{
    const auto tips = MakeRef<BatchLoader>();
    for (int i = 0; i < TipCount; ++i)
        tips->Load<Template>(PathOfTip(i));
    // The tips are held until the whole batch is through, then released; ShowTip loads each one
    // again when its turn comes.
    co_yield tips;
    tips->Unload();
}

void DownloadLoading::Bind(SceneFields& fields) { fields.Bind(NAMED(_attachTop, _canvasGroup, _waitSec)); }

void DownloadLoading::WhenCreated()
{
    _stateMachine.Register(State::Display, {this, &DownloadLoading::UpdateDisplay});
    _stateMachine.Register(State::Wait, {this, &DownloadLoading::UpdateWait});
}

void DownloadLoading::WhenDestroyed()
{
    UnloadTip();
    // The asset manager may already be gone when this is destroyed.
    if (const auto assets = AssetManager::Instance())
        assets->Clear(true, false);
}

void DownloadLoading::UnloadTip()
{
    // _tip is emptied first, so a second call, such as the one from WhenDestroyed after a tip has
    // ended, does nothing.
    if (const auto tip = std::exchange(_tip, nullptr))
        tip->Unload();
}

Routine DownloadLoading::UpdateDisplay()
{
    for (int i = 0; i < TipCount; ++i)
        co_yield ShowTip(i);
    _stateMachine.Next(State::Wait);
}

Routine DownloadLoading::ShowTip(int number)
{
    _tip = AssetManager::Instance()->Load<Template>(PathOfTip(number));
    co_yield _tip;
    // A tip that failed to load is skipped without a pause.
    if (const auto source = _tip->Result())
    {
        const Handle<SceneObject> tip = Instantiate(source, _attachTop);
        // The cover goes from opaque to clear, which reveals the tip; the fade after the wait
        // hides it again before it is destroyed.
        co_yield Fade(1, 0);
        co_yield SkippableWaitForSeconds(_waitSec);
        co_yield Fade(0, 1);
        tip->Destroy();
    }
    UnloadTip();
}

// Of the cover, so that the tip does the opposite.
Routine DownloadLoading::Fade(float from, float to)
{
    const auto fade =
        Tween::Go(from, to, FadeSeconds, {this, [this](float opacity) { _canvasGroup->Opacity = opacity; }});
    while (fade)
        co_yield Frame{};
}

Routine DownloadLoading::UpdateWait()
{
    co_yield Seconds{0.5f};
    _stateMachine.Next(State::Display);
}

} // namespace App
