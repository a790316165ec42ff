#include "dialogs/OptionMenuItemFormat.hpp"

#include "engine/ComponentClass.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(OptionMenuItemFormat)

void OptionMenuItemFormat::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_radioButtonGroup, _titleText, _descriptionText));
    fields.BindOptional(NAMED(_cautionText));
}

void OptionMenuItemFormat::Initialize(
    int value, const std::string& title, const std::string& description, int buttonCount, bool needReboot)
{
    _needReboot = needReboot;
    UIUtil::SetText(_titleText, title);
    UIUtil::SetText(_descriptionText, description);
    for (int i = 0; i < int(_radioButtonGroup.size()); ++i)
    {
        const Handle<AppToggle> button = _radioButtonGroup[size_t(i)];
        UIUtil::SetDisplay(button, i < buttonCount);
        button->SetIsOn(i == value, false);
        const auto select = [this, i](bool isOn)
        {
            if (isOn)
                Select(i);
        };
        UIUtil::AddListener(button, Callback<void(bool)>(this, select));
    }
    _defaultInt = value;
    Select(value);
}

void OptionMenuItemFormat::Select(int value)
{
    _selectInt = value;
    UIUtil::SetDisplay(_cautionText, NeedReboot());
}

void OptionMenuItemFormat::Save()
{
    if (IsChange())
        OnChangeInt(_selectInt);
}

} // namespace App
