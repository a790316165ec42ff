/*
 * Keeps one stack of handlers for the whole program. Update() drops entries from the top whose
 * owners are gone, then calls the handler left there or shows the refusal. BackKeyUtil keeps its
 * owner from registering twice.
 */
#include "ui/BackKey.hpp"

#include "engine/ui/EventSystem.hpp"
#include "ui/UiHooks.hpp"

#include <algorithm>

namespace App
{

namespace
{

struct Listener
{
    Handle<Component> Script;
    Callback<void()> Callback;
    // Shared with the BackKeyUtil, so SetAcceptable() also works after the push.
    std::shared_ptr<const BackKey::BackKeyControl> Control;
};

std::vector<Listener> Stack; // the newest is the last
bool IsEnabled = true;

} // namespace

void BackKey::PushListener(
    Handle<Component> script, Callback<void()> callback, std::shared_ptr<const BackKeyControl> control)
{
    Stack.push_back({script, std::move(callback), std::move(control)});
}

void BackKey::PopListener(Handle<Component> script)
{
    const auto found =
        std::find_if(Stack.begin(), Stack.end(), [&](const Listener& listener) { return listener.Script == script; });
    // An empty handle must not match an entry whose owner is gone.
    if (script && found != Stack.end())
        Stack.erase(found);
}

void BackKey::ClearListener() { Stack.clear(); }
void BackKey::SetEnable(bool isEnabled) { IsEnabled = isEnabled; }
bool BackKey::Push() { return EventSystem::IsBackPressed() && IsEnabled && !UiHooks::IsBusy(); }

void BackKey::Update()
{
    if (!Push())
        return;
    while (!Stack.empty() && !Stack.back().Script)
        Stack.pop_back(); // its owner is gone
    if (Stack.empty())
        return;
    // A copy, because the callback may remove its own entry while it runs.
    const Listener top = Stack.back();
    if (!top.Control || top.Control->IsAcceptable)
        top.Callback();
    else
        UiHooks::ShowBackKeyRefused();
}

void BackKeyUtil::Push(Handle<Component> script, Callback<void()> callback)
{
    // A second push is ignored until Pop(), and the first callback stays.
    if (std::exchange(_registeredBackKey, true))
        return;
    BackKey::PushListener(script, std::move(callback), _control);
}

void BackKeyUtil::Pop(Handle<Component> script)
{
    if (std::exchange(_registeredBackKey, false))
        BackKey::PopListener(script);
}

} // namespace App
