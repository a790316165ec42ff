#pragma once
#include "core/QelComponent.hpp"
#include "engine/ui/Label.hpp"
#include "kit/marks/CommonBadge.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

// A way out of the home screen. A locked one only tells what opens it.
class HomeButton : public QelComponent
{
public:
    Callback<void()> OnButtonTap;

    virtual void Initialize(bool isOpen, const std::string& lockMessage);
    virtual void ShowNews(bool /* isShown */) {} // what waits behind it; none in a lesson
    void SetComBadge(bool onOff);
    void SetComNumBadge(int64_t num);
    void SetBalloon(const std::string& text); // none for an empty one
    bool GetBadgeActive() const { return _commonBadge && _commonBadge->GetBadgeActive(); }
    void SetInteractable(bool isOn);
    Handle<AppButton> GetButton() const { return _button; }
    bool IsOpen() const { return _isOpen; }

protected:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void OnButtonTapImpl();
    void ShowLock(bool isLocked);

private:
    Handle<AppButton> _button;
    Handle<SceneObject> _lockIcon;
    Handle<CommonBadge> _commonBadge;
    Handle<SceneObject> _balloon;
    Handle<Label> _balloonText;
    Colour _enableColor, _disableColor; // of the button; most only get a lock
    std::string _lockMessage;
    bool _isOpen = false;
};

} // namespace App
