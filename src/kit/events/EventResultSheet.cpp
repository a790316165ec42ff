/*
 * Runs a sheet through opening, idling and closing, and returns to its caller only once it is
 * hidden again. PlayUntilOk waits on _close, which OnClickOk sets.
 */
#include "kit/events/EventResultSheet.hpp"

#include "audio/AudioManager.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

void EventResultSheet::Bind(SceneFields& fields) { fields.Bind(NAMED(_root, _btnOk, _anim)); }

void EventResultSheet::WhenCreated()
{
    UIUtil::AddListener(_btnOk, {this, &EventResultSheet::OnClickOk});
    UIUtil::SetButtonInteractable(_btnOk, false);
    UIUtil::SetDisplay(_root, false);
}

Routine EventResultSheet::PlayUntilOk(Callback<void()> onOk)
{
    // The last OK left this true; without the reset a second showing would close as soon as it had
    // opened.
    _close = false;
    _onOk = std::move(onOk);
    UIUtil::SetDisplay(_root, true);
    AudioManager::PlaySe(SeMap::BundleCue::Se_New_02);
    co_yield UIUtil::WaitForPlayAnimation(_anim, "Default");
    UIUtil::PlaySafe(_anim, "Loop");
    // OK works only between the opening and the closing clip, so neither can be cut short by a
    // tap.
    UIUtil::SetButtonInteractable(_btnOk, true);
    while (!_close)
        co_yield Frame();
    UIUtil::SetButtonInteractable(_btnOk, false);
    co_yield UIUtil::WaitForPlayAnimation(_anim, "Out");
    UIUtil::SetDisplay(_root, false);
}

void EventResultSheet::OnClickOk()
{
    // The callback runs inside the first tap, before the "Out" clip starts.
    if (!std::exchange(_close, true))
        _onOk();
}

} // namespace App
