#pragma once
#include "core/QelComponent.hpp"
#include "engine/Routine.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

enum class ProfileMode
{
    Self,
    Other
};

// A part of the profile. Its window does what the buttons ask for, one thing at a time.
class ProfilePage : public QelComponent
{
public:
    Callback<void(const Callback<Routine()>& task)> Do; // unless something is under way
    Callback<void()> OnChange; // the player's own profile is another one now
    Handle<SceneObject> Windows; // where others open

protected:
    void OnTap(AppButton* button, const Callback<Routine()>& task)
    {
        UIUtil::AddListener(button, {this, [this, task] { Do(task); }});
    }
};

} // namespace App
