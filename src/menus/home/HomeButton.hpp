#pragma once
#include "dialogs/Screen.hpp"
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
    const std::optional<Way>& GetWay() const { return _way; } // during a tap that tells the screen more than others

protected:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void OnButtonTapImpl();
    void GoTo(Way way); // the button's own screen, if it can be entered
    void ShowLock(bool isLocked);

private:
    Handle<AppButton> _button;
    Handle<SceneObject> _lockIcon;
    Handle<CommonBadge> _commonBadge;
    Handle<SceneObject> _balloon;
    Handle<Label> _balloonText;
    Colour _enableColor, _disableColor; // of the button; most only get a lock
    std::string _lockMessage;
    std::optional<Way> _way;
    bool _isOpen = false;
};

} // namespace App
