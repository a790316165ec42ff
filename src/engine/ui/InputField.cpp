#include "engine/ui/InputField.hpp"

#include "base/Format.hpp"

namespace Engine
{

HOVRA_COMPONENT(InputField)

void InputField::Bind(SceneFields& fields)
{
    Selectable::Bind(fields);
    fields.Bind(NAMED(_text, TextLabel, CharacterLimit, IsMultiLine, OnValueChanged, OnEndEdit));
    fields.BindOptional(NAMED(Placeholder));
}

void InputField::WhenCreated()
{
    Selectable::WhenCreated();
    Show();
}

void InputField::SetText(const std::string& text, bool tells)
{
    std::u16string units = Shared::ToUtf16(text);
    if (!IsMultiLine)
        std::erase(units, u'\n');
    if (CharacterLimit > 0 && units.size() > size_t(CharacterLimit))
    {
        units.resize(size_t(CharacterLimit));
        if ((units.back() & 0xfc00) == 0xd800)
            units.pop_back(); // half a character
    }
    const std::string kept = Shared::ToUtf8(units);
    const bool isNew = kept != _text;
    _text = kept;
    Show();
    if (isNew && tells)
        OnValueChanged(_text);
}

void InputField::Show()
{
    const std::string shown = _text + _composition;
    if (Label* label = TextLabel)
    {
        label->IsRich = false; // what a player writes is no markup
        label->Text = shown;
    }
    if (Label* hint = Placeholder)
        hint->SetEnabled(shown.empty());
}

void InputField::OnPointerClick(PointerEvent&)
{
    if (IsInteractable())
        EventSystem::SetFocus({static_cast<const Tracked*>(this), static_cast<ITextInput*>(this)});
}

void InputField::OnText(const std::string& text)
{
    _composition.clear();
    SetText(_text + text);
}

void InputField::OnComposition(const std::string& text)
{
    _composition = text;
    Show();
}

void InputField::OnErase()
{
    if (!_composition.empty() || _text.empty())
        return;
    size_t end = _text.size() - 1;
    while (end > 0 && (uint8_t(_text[end]) & 0xc0) == 0x80)
        --end;
    SetText(_text.substr(0, end));
}

void InputField::OnSubmit()
{
    if (IsMultiLine)
        return SetText(_text + "\n");
    if (EventSystem::HasFocus(this))
        EventSystem::SetFocus(nullptr); // which ends it
    else
        OnFocusLost();
}

} // namespace Engine
