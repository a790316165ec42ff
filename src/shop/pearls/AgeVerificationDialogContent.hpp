#pragma once
#include "data/master/MasterdataAccessor.hpp"
#include "dialogs/DialogContent.hpp"
#include "shop/pearls/ShopDropdownAssist.hpp"
#include "ui/AppDropdown.hpp"
#include "ui/AppToggle.hpp"

namespace App
{

// Year and month of birth, which decide how much a player may spend in a month: shop/AgeVerificationDialogContent.json
class AgeVerificationDialogContent final : public DialogContent
{
public:
    static constexpr int YearStart = 1922, YearDefault = 1980, MonthDefault = 12;

    void Setup(Dialog* parentDialog) override;

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_yearDropdown, _monthDropdown)); }
    void Click(Dialog::ButtonType type) override;
    Routine Confirm();

    Handle<AppDropdown> _yearDropdown, _monthDropdown;
    ShopDropdownAssist<int> _yearAssist, _monthAssist;
};

// What the age means, and that the player agrees: shop/AgeConfirmationDialogContent.json
class AgeConfirmationDialogContent final : public DialogContent
{
public:
    enum class AgeGroup
    {
        Child,
        Teenager,
        Adult
    };
    static AgeGroup GetAgeGroup(int64_t age, const MasterdataAccessor& master);

    void Initialize(int year, int month, int age);

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_agreeToggle, _year, _month, _confirmMessage)); }
    void ChangeToggle(bool isOn) { _parentDialog->SetButtonInteractable(Dialog::ButtonType::Yes, isOn); }

    Handle<AppToggle> _agreeToggle;
    Handle<Label> _year, _month, _confirmMessage;
};

} // namespace App
