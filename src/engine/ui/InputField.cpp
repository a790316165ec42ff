#include "engine/ui/InputField.hpp"

#include "base/Format.hpp"
#include "engine/Clock.hpp"
#include "engine/draw/Font.hpp"
#include "engine/draw/Window.hpp"
#include "engine/ui/Canvas.hpp"

#include <algorithm>
#include <cmath>

namespace Engine
{

HOVRA_COMPONENT(InputField)

namespace
{

constexpr double BlinkTime = 0.5; // seconds that the caret is seen, and isn't

bool BeginsLetter(char byte) { return (uint8_t(byte) & 0xc0) != 0x80; }

size_t Before(const std::string& text, size_t at)
{
    while (at > 0 && !BeginsLetter(text[--at]))
        ;
    return at;
}

size_t After(const std::string& text, size_t at)
{
    while (at < text.size() && ++at < text.size() && !BeginsLetter(text[at]))
        ;
    return at;
}

} // namespace

void InputField::Bind(SceneFields& fields)
{
    Selectable::Bind(fields);
    fields.Bind(NAMED(_text, TextLabel, CharacterLimit, IsMultiLine, OnValueChanged, OnEndEdit));
    fields.BindOptional(NAMED(Placeholder, Caret, OnSelect));
}

void InputField::WhenCreated()
{
    Selectable::WhenCreated();
    _caret = _text.size();
    Show();
}

void InputField::WhenDisabled()
{
    Selectable::WhenDisabled();
    if (IsSelected())
        EventSystem::SetFocus(nullptr);
}

std::string InputField::Allowed(const std::string& text, size_t room) const
{
    std::u16string units = Shared::ToUtf16(OnValidate ? OnValidate(text) : text);
    std::erase_if(units, [this](char16_t unit) { return unit < ' ' && !(unit == '\n' && IsMultiLine); });
    if (CharacterLimit > 0 && units.size() > room)
    {
        units.resize(room);
        if (room > 0 && (units.back() & 0xfc00) == 0xd800)
            units.pop_back(); // half a character
    }
    return Shared::ToUtf8(units);
}

void InputField::SetText(const std::string& text, bool tells)
{
    const std::string allowed = Allowed(text, size_t(CharacterLimit));
    Put(allowed, allowed.size(), tells);
}

void InputField::Put(std::string text, size_t caret, bool tells)
{
    const bool isNew = text != _text;
    _text = std::move(text);
    _composition.clear();
    MoveCaret(caret);
    Show();
    if (isNew && tells)
        OnValueChanged(_text);
}

void InputField::Show()
{
    const std::string shown = std::string(_text).insert(_caret, _composition);
    if (Label* label = TextLabel)
    {
        label->IsRich = false; // what a player writes is no markup
        label->Text = shown;
    }
    if (Label* hint = Placeholder)
        hint->SetEnabled(shown.empty());
}

void InputField::MoveCaret(size_t place)
{
    _caret = place;
    _movedAt = Clock::RealTime();
}

// The text as the label shows it, with one character for each of its letters and one for its end: a space, which takes
// no room there, stands for the end and before each line break.
TextLayout InputField::Places() const
{
    std::string marked = TextLabel->Text + " ";
    for (size_t at = 0; (at = marked.find('\n', at)) != marked.npos; at += 2)
        marked.insert(at, 1, ' ');
    return TextLabel->LayoutOf(marked);
}

void InputField::ShowCaret() const
{
    const bool isSeen = IsSelected() && std::fmod(Clock::RealTime() - _movedAt, 2 * BlinkTime) < BlinkTime;
    if (!Caret || !TextLabel)
        return;
    Caret->SetEnabled(isSeen);
    if (!isSeen)
        return;
    const std::string before = _text.substr(0, _caret) + _composition;
    const auto index = size_t(std::count_if(before.begin(), before.end(), &BeginsLetter));
    const TextLayout layout = Places();
    if (index >= layout.Characters.size())
        return;
    const Font& font = Font::Instance();
    const Vector2 pen = layout.Characters[index].Pen;
    RectTransform* rect = Caret->GetRect();
    rect->AnchoredPosition = {
        std::clamp(pen.X, 0.0f, TextLabel->GetRect()->GetRect().Width), pen.Y - font.Descent() * layout.TextSize};
    rect->SetHeight((font.Ascent() + font.Descent()) * layout.TextSize);
}

void InputField::AfterFrame()
{
    Selectable::AfterFrame();
    ShowCaret();
}

void InputField::Select()
{
    if (!IsInteractable() || IsSelected())
        return;
    MoveCaret(_text.size());
    const Rect area = GetRect()->GetRect();
    const Vector2 corner = Canvas::ToScreen(GetSceneObject(), {area.X, area.Y});
    Window::SetTextPlace({corner.X, corner.Y, area.Width * Canvas::Scale(), area.Height * Canvas::Scale()});
    EventSystem::SetFocus({static_cast<const Tracked*>(this), static_cast<ITextInput*>(this)});
    OnSelect();
}

void InputField::OnPointerClick(PointerEvent& event)
{
    Select();
    if (!IsSelected() || !TextLabel || !_composition.empty())
        return;
    const Rect area = TextLabel->GetRect()->GetRect();
    const Vector2 tap =
        Canvas::ToLocal(TextLabel->GetSceneObject(), event.Position) - Vector2{area.X, area.Y + area.Height};
    const TextLayout layout = Places();
    const auto distance = [&](const TextLayout::Character& character) // the nearest line counts, then the letter
    {
        const Vector2 way = character.Pen + Vector2{0, layout.TextSize / 3} - tap;
        return std::abs(way.Y) * 1000 + std::abs(way.X);
    };
    const auto nearest = std::min_element(layout.Characters.begin(), layout.Characters.end(),
        [&](const auto& one, const auto& other) { return distance(one) < distance(other); });
    size_t caret = 0;
    for (auto i = layout.Characters.begin(); i < nearest; ++i)
        caret = After(_text, caret);
    MoveCaret(caret);
}

void InputField::OnText(const std::string& text)
{
    const size_t length = Shared::CountUtf16(_text), limit = size_t(CharacterLimit);
    const std::string allowed = Allowed(text, limit > length ? limit - length : 0);
    Put(std::string(_text).insert(_caret, allowed), _caret + allowed.size());
}

void InputField::OnComposition(const std::string& text)
{
    _composition = text;
    MoveCaret(_caret);
    Show();
}

void InputField::OnKey(EventSystem::EditKey key)
{
    if (!_composition.empty())
        return; // the input method has it
    const size_t before = Before(_text, _caret), after = After(_text, _caret);
    switch (key)
    {
    case EventSystem::EditKey::Left: return MoveCaret(before);
    case EventSystem::EditKey::Right: return MoveCaret(after);
    case EventSystem::EditKey::Start: return MoveCaret(0);
    case EventSystem::EditKey::End: return MoveCaret(_text.size());
    case EventSystem::EditKey::Erase: return Put(std::string(_text).erase(before, _caret - before), before);
    case EventSystem::EditKey::Delete: return Put(std::string(_text).erase(_caret, after - _caret), _caret);
    case EventSystem::EditKey::Submit: return Submit();
    case EventSystem::EditKey::Next: return SelectNeighbour(1);
    case EventSystem::EditKey::Previous: return SelectNeighbour(-1);
    }
}

void InputField::Submit()
{
    if (IsMultiLine)
        return OnText("\n");
    if (IsSelected())
        EventSystem::SetFocus(nullptr); // which ends it
    else
        OnFocusLost();
}

void InputField::OnFocusLost()
{
    if (!_composition.empty())
        OnComposition("");
    OnEndEdit(_text);
}

void InputField::SelectNeighbour(int way)
{
    const auto canvas = GetSceneObject()->GetInParents<Canvas>();
    if (!canvas)
        return;
    auto fields = canvas->GetSceneObject()->GetAllInChildren<InputField>();
    std::erase_if(fields, [](const InputField* field) { return !field->IsInteractable(); });
    const auto own = std::find(fields.begin(), fields.end(), this) - fields.begin();
    if (const auto count = std::ssize(fields); own < count)
        fields[size_t((own + way + count) % count)]->Select();
}

} // namespace Engine
