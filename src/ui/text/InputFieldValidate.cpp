#include "ui/text/InputFieldValidate.hpp"

#include "base/Format.hpp"
#include "data/rules/settings/WordCheckUtil.hpp"
#include "engine/draw/Font.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(InputFieldValidate)

namespace
{

constexpr int RoomWhileTyping = 10; // more than what is kept in the end

} // namespace

void InputFieldValidate::Bind(SceneFields& fields)
{
    fields.BindOptional(NAMED(_endEditCutTextNum, EnableWordCheck, _defaultText, _enableCr));
}

void InputFieldValidate::WhenStarted()
{
    if (!_inputField)
        Init(_endEditCutTextNum);
}

void InputFieldValidate::Init(int endEditCutTextNum)
{
    _inputField = Get<InputField>();
    if (_inputField)
    {
        if (!_inputField->OnValidate)
            _inputField->OnValidate = {this, &InputFieldValidate::CallbackValidateInput};
        _inputField->OnEndEdit.AddOnce({this, &InputFieldValidate::CallbackEndEdit});
    }
    SetEndEditCutTextNum(endEditCutTextNum);
}

void InputFieldValidate::SetEndEditCutTextNum(int count)
{
    if (count < 1)
        return;
    _endEditCutTextNum = count;
    if (_inputField)
        _inputField->CharacterLimit = count + RoomWhileTyping;
}

void InputFieldValidate::SetDefaultText(const std::string& text)
{
    if (!text.empty())
        _defaultText = text;
}

bool InputFieldValidate::IsAllowed(char16_t unit) const
{
    if (unit == '\n' || unit == '\r')
        return _enableCr;
    if ((unit & 0xf800) == 0xd800 || UIUtil::IsSVS(unit) || UIUtil::IsFVS(unit))
        return false;
    return !Font::Instance().IsLoaded() || Font::Instance().Has(unit);
}

std::string InputFieldValidate::CallbackValidateInput(std::string text) const
{
    std::u16string kept = ToUtf16(text);
    const WordCheckUtil words(Master());
    std::erase_if(kept,
        [&](char16_t unit)
        {
            return !IsAllowed(unit)
                || (EnableWordCheck && !words.IsValidWhiteListCheck(ToUtf8(std::u16string(1, unit))));
        });
    return ToUtf8(kept);
}

void InputFieldValidate::CallbackEndEdit(std::string text)
{
    if (!_inputField)
        return;
    if (UIUtil::IsExistMultiChar(text)) // a letter with a mark of its own above it
        text = _defaultText.empty() ? UIUtil::DropMultiChars(text) : _defaultText;
    _inputField->SetText(UIUtil::CutText(text, _endEditCutTextNum));
    OnEndEdit(_inputField->Text());
}

} // namespace App
