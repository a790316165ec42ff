#include "dialogs/OptionMenuItemFormat.hpp"

#include "engine/ComponentClass.hpp"
#include "ui/UIUtil.hpp"

#include <algorithm>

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
    _titleName = title;
    UIUtil::SetText(_titleText, title);
    UIUtil::SetText(_descriptionText, description);
    for (int i = 0; i < int(_radioButtonGroup.size()); ++i)
    {
        UIUtil::SetDisplay(_radioButtonGroup[size_t(i)], i < buttonCount);
        UIUtil::AddListener(_radioButtonGroup[size_t(i)], {this, &OptionMenuItemFormat::OnTapButton});
    }
    _defaultInt = value;
    ResetDefault();
}

void OptionMenuItemFormat::Initialize(bool value, const std::string& title, const std::string& description)
{
    Initialize(value ? 0 : 1, title, description, 2, false);
}

void OptionMenuItemFormat::ResetDefault()
{
    for (int i = 0; i < int(_radioButtonGroup.size()); ++i)
        _radioButtonGroup[size_t(i)]->SetIsOn(i == _defaultInt, false);
    Select(_defaultInt);
}

void OptionMenuItemFormat::OnTapButton(bool isOn)
{
    if (isOn) // the others of the group have gone off before
        Select(int(std::ranges::find_if(_radioButtonGroup, &AppToggle::IsOn) - _radioButtonGroup.begin()));
}

void OptionMenuItemFormat::Select(int value)
{
    _selectInt = value;
    UIUtil::SetDisplay(_cautionText, NeedReboot());
}

void OptionMenuItemFormat::Save()
{
    if (!IsChange())
        return;
    OnChangeInt(_selectInt);
    OnChangeBool(_selectInt == 0);
}

} // namespace App
