#pragma once
#include "engine/ui/EventSystem.hpp"
#include "engine/ui/Label.hpp"
#include "engine/ui/Selectable.hpp"

namespace Engine
{

// What the player writes into, through the system's input method.
class InputField : public Selectable, public IPointerClick, public EventSystem::ITextInput
{
public:
    Handle<Label> TextLabel, Placeholder;
    Handle<Graphic> Caret; // below the label, at its upper left corner; blinks while the field is written into
    int CharacterLimit = 0; // in UTF-16 units; 0 is none
    bool IsMultiLine = false;
    Callback<std::string(std::string)> OnValidate; // leaves of a text what may stand in the field
    Event<> OnSelect; // the player begins to write
    Event<std::string> OnValueChanged, OnEndEdit;

    const std::string& Text() const { return _text; }
    void SetText(const std::string& text, bool tells = true);
    void Select();
    bool IsSelected() const override { return EventSystem::HasFocus(this); }

    void OnPointerClick(PointerEvent& event) override;
    void OnText(const std::string& text) override;
    void OnComposition(const std::string& text) override;
    void OnKey(EventSystem::EditKey key) override;
    void OnFocusLost() override;

protected:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void WhenDisabled() override;
    void AfterFrame() override;

private:
    std::string Allowed(const std::string& text, size_t room) const;
    void Put(std::string text, size_t caret, bool tells = true);
    void Submit();
    void SelectNeighbour(int way);
    void MoveCaret(size_t place);
    void Show();
    void ShowCaret() const;
    TextLayout Places() const;

    std::string _text, _composition;
    size_t _caret = 0; // the byte that it stands before
    double _movedAt = 0; // real time
};

} // namespace Engine
