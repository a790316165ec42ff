#pragma once
#include "engine/ui/Dropdown.hpp"
#include "ui/AppButton.hpp"

namespace App
{

// A dropdown that sounds, and opens its list where the chosen option stands.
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
    void ScrollToValue();

    bool _mute = false;
    SeMap::SystemType _seSystemType = SeMap::SystemType::Tap;
};

} // namespace App
