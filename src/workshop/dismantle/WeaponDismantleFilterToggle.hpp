#pragma once
#include "gear/checks/WeaponDismantleSelectDialogContent.hpp"
#include "ui/TabToggles.hpp"

namespace App
{

// One kind of gear that is taken apart, as a tab.
class WeaponDismantleFilterToggle final : public ValueTabToggle<DismantleType>
{
public:
    WeaponDismantleFilterToggle() : ValueTabToggle(DismantleType::Weapon) {}
    static std::string GetText(DismantleType kind);

private:
    void Bind(SceneFields& fields) override;
    void WhenStarted() override { UIUtil::SetText(_text, GetText(_value)); }

    Handle<Label> _text;
};

} // namespace App

ENUM_MEMBERS(App::DismantleType, {"Weapon", 0}, {"Accessory", 1});
