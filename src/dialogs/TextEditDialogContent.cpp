#include "dialogs/TextEditDialogContent.hpp"

#include "core/Message.hpp"
#include "core/util/MathUtil.hpp"
#include "core/util/StringExtensions.hpp"
#include "dialogs/DialogManager.hpp"
#include "engine/ComponentClass.hpp"
#include "records/master/message_ids.hpp"

#include <algorithm>

namespace App
{

HOVRA_COMPONENT(TextEditDialogContent)

namespace
{

constexpr int DefaultLineNum = 8, MaxLineNum = 20; // letters that fit as authored, and with the full margin

} // namespace

void TextEditDialogContent::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_messageText, _infoText, _publicCaution, _anyChangeCaution, _textInputField, _widthMargin));
}

Ref<Dialog::Setting> TextEditDialogContent::MakeSetting(std::string title, Callback<void(SceneObject*)> onSetup)
{
    const auto setting = MakeRef<Dialog::Setting>(std::move(title), "dialogs/TextEditDialogContent");
    setting->ButtonSet = Dialog::ButtonSetType::YesNo;
    setting->EnableAutoClose = false;
    setting->OnSetupCustomContent = std::move(onSetup);
    return setting;
}

void TextEditDialogContent::Initialize(Setting setting)
{
    if (!_textInputField)
        return;
    _setting = std::move(setting);
    UIUtil::SetText(_messageText, _setting.Message);
    UIUtil::SetDisplay(_publicCaution, _setting.IsPublic);
    UIUtil::SetDisplay(_anyChangeCaution, _setting.IsAnyChange);
    UIUtil::SetText(_infoText,
        Message::Get(MstMessageTypeEnum::MsgInputFieldCondition, {_setting.CanEmpty ? 0 : 1, _setting.MaxTextNum}));
    FitToLength();

    _validate = UIUtil::InitInputFieldValidate(_textInputField, _setting.MaxTextNum, true);
    _validate->SetDefaultText(_setting.DefaultText);
    _validate->OnEndEdit = {this, &TextEditDialogContent::OnEndEdit};
    _textInputField->SetText(_setting.DefaultText);
}

void TextEditDialogContent::FitToLength()
{
    const float length = float(_setting.MaxTextNum);
    const float share = MathUtil::Clamp((length - DefaultLineNum) / (MaxLineNum - DefaultLineNum), 0.0f, 1.0f);
    GetRect()->SetWidth(GetRect()->GetRect().Width + _widthMargin * share);
    RectTransform* field = _textInputField->GetRect();
    const float growth = field->GetRect().Height * std::max(0.0f, length / MaxLineNum - 1);
    field->SetHeight(field->GetRect().Height + growth);
    GetRect()->SetHeight(GetRect()->GetRect().Height + growth);
}

void TextEditDialogContent::OnEndEdit(std::string text)
{
    const bool canSend = _setting.CanEmpty || !StringExtensions::IsBlank(text);
    if (_parentDialog)
        for (const auto button : {Dialog::ButtonType::Yes, Dialog::ButtonType::Ok})
            _parentDialog->SetButtonInteractable(button, canSend);
    if (canSend)
        _validate->SetDefaultText(text);
}

void TextEditDialogContent::Click(Dialog::ButtonType type)
{
    const bool isAnswered = type == Dialog::ButtonType::Yes || type == Dialog::ButtonType::Ok;
    if (isAnswered && GetEditText() != _setting.DefaultText)
        Do({this, &TextEditDialogContent::Send});
    else
        _parentDialog->ForceClose(); // and the answer isn't waited for
}

Routine TextEditDialogContent::Send()
{
    const auto data = MakeRef<SendData>();
    _setting.SendAction(GetEditText(), data);
    while (!data->IsFinish && _setting.SendAction) // whoever asked may go, and then nobody answers any more
        co_yield Frame{};
    const bool isAccepted = data->ResCode == 1;
    if (data->IsFinish && !isAccepted)
    {
        co_yield DialogManager::TellFailure(data->ResCode);
        co_return;
    }
    _parentDialog->ForceClose();
    co_yield _parentDialog->WaitForFinish();
    if (isAccepted)
        _setting.OnComplete();
}

} // namespace App
