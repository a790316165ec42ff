#pragma once
#include "core/QelComponent.hpp"
#include "engine/SceneFields.hpp"
#include "ui/AppButton.hpp"
#include "ui/BackKey.hpp"

namespace App
{

// A small window about one thing, over whatever told of it. A tap beside it or the back key asks its owner, once, to
// dismiss it.
// Without anybody to ask it is part of a dialog, which closes by itself.
class InformationWindow : public QelComponent
{
public:
    using Closed = Callback<void(bool)>;

    void Dismiss() { GetSceneObject()->Destroy(); }

protected:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void WhenDisabled() override { _backKey.Pop(this); }
    void Open(const Closed& callback, const Handle<SceneObject>& parent);

    Handle<SceneObject> _parent;

private:
    void OnTapOK();

    Handle<AppButton> _touchBlock; // covers the screen behind it
    Handle<AppButton> _closeButton;
    Closed _callback;
    BackKeyUtil _backKey;
};

} // namespace App
