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

    void Initialize(
        int value, const std::string& title, const std::string& description, int buttonCount, bool needReboot);
    bool IsChange() const { return _selectInt != _defaultInt; }
    bool NeedReboot() const { return IsChange() && _needReboot; }
    void Save(); // tells the choice if it is another one than at first

private:
    void Bind(SceneFields& fields) override;
    void Select(int value);

    std::vector<Handle<AppToggle>> _radioButtonGroup;
    Handle<Label> _titleText, _descriptionText;
    Handle<SceneObject> _cautionText; // says that it takes a restart
    int _defaultInt = 0, _selectInt = 0;
    bool _needReboot = false;
};

} // namespace App
