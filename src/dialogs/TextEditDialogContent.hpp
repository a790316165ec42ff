#pragma once
#include "dialogs/DialogContent.hpp"
#include "engine/ui/InputField.hpp"
#include "ui/text/InputFieldValidate.hpp"

namespace App
{

// A line of text that the server has to accept, such as a name. The dialog stays open until it does or the player gives
// up. It belongs into a dialog with the buttons Yes and No, or Ok alone, that doesn't close by itself:
//   auto setting = TextEditDialogContent::MakeSetting(title, {this, &Profile::OnSetupName});
//   co_yield DialogManager::OpenModal(setting);
class TextEditDialogContent final : public DialogContent
{
public:
    struct SendData
    {
        bool IsFinish = false;
        int32_t ResCode = 0; // 1 is accepted
    };
    struct Setting
    {
        std::string Message, DefaultText; // the latter is never sent again
        int MaxTextNum = 10;
        bool CanEmpty = false;
        bool IsPublic = false; // tells the player that others see it
        bool IsAnyChange = false; // and that it isn't for ever
        Callback<void(std::string text, Ref<SendData> data)> SendAction; // fills in the data when the answer has come
        Callback<void()> OnComplete; // the dialog has closed, and the text was accepted
    };

    static Ref<Dialog::Setting> MakeSetting(std::string title, Callback<void(SceneObject*)> onSetup);
    void Initialize(Setting setting);
    std::string GetEditText() const { return _textInputField ? _textInputField->Text() : ""; }

    void Click(Dialog::ButtonType type) override;

private:
    void Bind(SceneFields& fields) override;
    void OnEndEdit(std::string text);
    void FitToLength();
    Routine Send();

    Handle<Label> _messageText, _infoText, _publicCaution, _anyChangeCaution;
    Handle<InputField> _textInputField;
    float _widthMargin = 0; // what the longest line needs more

    Setting _setting;
    Handle<InputFieldValidate> _validate;
};

} // namespace App
