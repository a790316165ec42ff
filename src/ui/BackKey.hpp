#pragma once
#include "core/App.hpp"
#include "engine/Component.hpp"

#include <memory>

namespace App
{

// The back key is answered by the newest handler whose owner still exists, and by no other.
namespace BackKey
{

struct BackKeyControl
{
    bool IsAcceptable = true; // else a press shows a short notice
};

void PushListener(
    Handle<Component> script, Callback<void()> callback, std::shared_ptr<const BackKeyControl> control = {});
void PopListener(Handle<Component> script); // the oldest of this owner
void ClearListener();
void SetEnable(bool isEnabled);
bool Push(); // the key went down in this frame, and may act
void Update(); // once a frame

} // namespace BackKey

// What most screens keep as a member: it registers once.
class BackKeyUtil
{
public:
    void Push(Handle<Component> script, Callback<void()> callback);
    void Pop(Handle<Component> script);
    void SetAcceptable(bool isAcceptable) { _control->IsAcceptable = isAcceptable; }
    bool IsRegistered() const { return _registeredBackKey; }

private:
    std::shared_ptr<BackKey::BackKeyControl> _control = std::make_shared<BackKey::BackKeyControl>();
    bool _registeredBackKey = false;
};

} // namespace App
