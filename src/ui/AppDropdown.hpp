#pragma once
#include "engine/ui/Dropdown.hpp"
#include "ui/AppButton.hpp"
#include "ui/BackKey.hpp"

namespace App
{

// A dropdown that sounds, and opens its list where the chosen option stands. The back key closes the list alone.
class AppDropdown final : public Dropdown
{
public:
    Event<> OnPointerDownEvent; // its list has opened
    Callback<bool()> CanOpenChecker; // if there is one, it may keep the list closed

    void PlaySe() const;
    void OnPointerClick(PointerEvent& event) override;

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void WhenDisabled() override;
    void EachFrame() override;
    void ScrollToValue();

    BackKeyUtil _backKey;
    bool _mute = false;
    SeMap::SystemType _seSystemType = SeMap::SystemType::Tap;
};

} // namespace App
