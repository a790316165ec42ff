#pragma once
#include "core/QelComponent.hpp"
#include "ui/AppButton.hpp"

namespace App
{

// The whole screen as one button. The Question has one, too.
class DramaScreenTap final : public QelComponent
{
public:
    void SetLongPressTime(float seconds);
    void RemoveAllListeners();
    void AddOnTap(const Callback<void()>& action);
    void AddOnLongPress(const Callback<void()>& action);
    void AddListenerDown(const Callback<void()>& action);
    void AddListenerUp(const Callback<void()>& action);

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_button)); }

    Handle<AppButton> _button;
};

} // namespace App
