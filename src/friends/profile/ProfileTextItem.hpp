/*
 * Shows a value and its title in two labels; both texts are set together, their colours one by
 * one.
 */
#pragma once
#include "core/QelComponent.hpp"
#include "engine/ui/Label.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

// A text with what it is: profile/ProfileTextItem.json, profile/ProfileNumber.json
class ProfileTextItem final : public QelComponent
{
public:
    // The value comes first and the title second; both are strings, so the compiler does not
    // notice when they are swapped.
    void Initialize(const std::string& value, const std::string& title)
    {
        UIUtil::SetText(_valueText, value);
        UIUtil::SetText(_titleText, title);
    }
    void SetColorTitleText(Colour colour) { UIUtil::SetColor(_titleText, colour); }
    void SetColorValueText(Colour colour) { UIUtil::SetColor(_valueText, colour); }

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_titleText, _valueText)); }

    Handle<Label> _titleText, _valueText;
};

} // namespace App
