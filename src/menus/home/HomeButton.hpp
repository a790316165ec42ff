#pragma once
#include "core/QelComponent.hpp"
#include "kit/marks/CommonBadge.hpp"
#include "ui/AppButton.hpp"

namespace App
{

// A way out of the home screen. A locked one only tells what opens it.
class HomeButton final : public QelComponent
{
public:
    Callback<void()> OnButtonTap;

    void Initialize(bool isOpen, const std::string& lockMessage = {});
    void SetComBadge(bool onOff);
    bool GetBadgeActive() const { return _commonBadge && _commonBadge->GetBadgeActive(); }
    void SetInteractable(bool isOn);
    Handle<AppButton> GetButton() const { return _button; }
    bool IsOpen() const { return _isOpen; }

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void OnButtonTapImpl();

    Handle<AppButton> _button;
    Handle<SceneObject> _lockIcon;
    Handle<CommonBadge> _commonBadge;
    std::string _lockMessage;
    bool _isOpen = false;
};

} // namespace App
