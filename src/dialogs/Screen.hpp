#pragma once
#include "core/SceneDefine.hpp"
#include "dialogs/TaskComponent.hpp"
#include "ui/BackKey.hpp"

namespace App
{

// Base of a screen and of a window that lies over one: while it is shown, the back key is its own.
class Screen : public TaskComponent
{
public:
    static void GoTo(SceneDefine::StaticScene scene); // behind the loading cover, which whoever arrives takes away
    void GoBack() { OnTapBack(); } // as if the player did

protected:
    virtual void OnTapBack() = 0; // the scene's back button may call it, too
    void WhenEnabled() override { _backKey.Push(this, {this, &Screen::OnBackKey}); }
    void WhenDisabled() override { _backKey.Pop(this); }

private:
    void OnBackKey();

    BackKeyUtil _backKey;
};

} // namespace App
