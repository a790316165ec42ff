#pragma once
#include "core/QelComponent.hpp"
#include "engine/ui/Label.hpp"
#include "ui/AppToggle.hpp"

namespace App
{

// One option of a menu: what it is, what it does, and a row of choices, of which one is on.
class OptionMenuItemFormat final : public QelComponent
{
public:
    Callback<void(int value)> OnChangeInt;
    Callback<void(bool value)> OnChangeBool; // of a row that was set up with a bool: the first choice is yes

    void Initialize(
        int value, const std::string& title, const std::string& description, int buttonCount, bool needReboot);
    void Initialize(bool value, const std::string& title, const std::string& description);
    bool IsChange() const { return _selectInt != _defaultInt; }
    bool NeedReboot() const { return IsChange() && _needReboot; }
    const std::string& GetTitle() const { return _titleName; }
    void Save(); // tells the choice if it is another one than at first
    void ResetDefault(); // the first choice is on again

private:
    void Bind(SceneFields& fields) override;
    void OnTapButton(bool isOn);
    void Select(int value);

    std::vector<Handle<AppToggle>> _radioButtonGroup;
    Handle<Label> _titleText, _descriptionText;
    Handle<SceneObject> _cautionText; // says that it takes a restart
    std::string _titleName;
    int _defaultInt = 0, _selectInt = 0;
    bool _needReboot = false;
};

} // namespace App
