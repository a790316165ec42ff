#pragma once
#include "engine/ui/EventSystem.hpp"
#include "engine/ui/Label.hpp"
#include "engine/ui/Selectable.hpp"

namespace Engine
{

// A line that the player writes into, through the system's input method.
class InputField : public Selectable, public IPointerClick, public EventSystem::ITextInput
{
public:
    Handle<Label> TextLabel, Placeholder;
    int CharacterLimit = 0; // in UTF-16 units; 0 is none
    bool IsMultiLine = false;
    Event<std::string> OnValueChanged, OnEndEdit;

    const std::string& Text() const { return _text; }
    void SetText(const std::string& text, bool tells = true);

    void OnPointerClick(PointerEvent& event) override;
    void OnText(const std::string& text) override;
    void OnComposition(const std::string& text) override;
    void OnErase() override;
    void OnSubmit() override;
    void OnFocusLost() override { OnEndEdit(_text); }

protected:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;

private:
    void Show();

    std::string _text, _composition;
};

} // namespace Engine
