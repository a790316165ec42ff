#pragma once
#include "core/QelComponent.hpp"
#include "engine/ClipPlayer.hpp"
#include "ui/AppButton.hpp"

namespace App
{

// A sheet over a result, which waits for OK; any number of times.
class EventResultSheet : public QelComponent
{
protected:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    Routine PlayUntilOk(Callback<void()> onOk = {});

private:
    void OnClickOk();

    Handle<SceneObject> _root;
    Handle<AppButton> _btnOk;
    Handle<ClipPlayer> _anim; // "Default", "Loop", "Out"
    Callback<void()> _onOk;
    bool _close = false;
};

} // namespace App
