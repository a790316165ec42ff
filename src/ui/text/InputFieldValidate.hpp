#pragma once
#include "core/App.hpp"
#include "engine/ui/InputField.hpp"

namespace App
{

// Guards what the player writes into the field beside it: letters that everybody can read, and not too many.
class InputFieldValidate final : public Component
{
public:
    Callback<void(std::string)> OnEndEdit; // gets the text as it stands then
    bool EnableWordCheck = true; // only letters from the game's list

    void Init(int endEditCutTextNum);
    void SetEndEditCutTextNum(int count); // letters that stay when the player has finished
    void SetDefaultText(const std::string& text); // in place of one that can't be kept
    const std::string& GetDefaultText() const { return _defaultText; }
    void SetEnableCr(bool isEnabled) { _enableCr = isEnabled; } // line breaks

private:
    void Bind(SceneFields& fields) override;
    void WhenStarted() override;
    bool IsAllowed(char16_t unit) const;
    std::string CallbackValidateInput(std::string text) const;
    void CallbackEndEdit(std::string text);

    Handle<InputField> _inputField;
    int _endEditCutTextNum = 10;
    std::string _defaultText;
    bool _enableCr = false;
};

} // namespace App
