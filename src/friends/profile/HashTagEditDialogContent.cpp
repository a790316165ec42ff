#include "friends/profile/HashTagEditDialogContent.hpp"

#include "core/Message.hpp"
#include "core/util/StringExtensions.hpp"
#include "data/rules/player/ProfileDataExtensions.hpp"
#include "dialogs/DialogManager.hpp"
#include "friends/profile/HashTags.hpp"
#include "hub/HubBase.hpp"
#include "net/api/ResCode.hpp"
#include "records/master/message_ids.hpp"
#include "ui/text/InputFieldValidate.hpp"

namespace App
{

HOVRA_COMPONENT(HashTagEditDialogContent)

using Words = MstMessageTypeEnum;

Routine HashTagEditDialogContent::Edit(Callback<void()> onComplete)
{
    const auto dialog = MakeRef<Dialog::Setting>("", "profile/HashTagEditDialogContent");
    dialog->EnableHeader = dialog->EnableAutoClose = false;
    dialog->ButtonSet = Dialog::ButtonSetType::YesNo;
    dialog->SetButtonText(Dialog::ButtonType::Yes, Words::Set);
    dialog->SetButtonText(Dialog::ButtonType::No, Words::Cancel);
    dialog->InitializeContent<HashTagEditDialogContent>(std::move(onComplete));
    return DialogManager::OpenModal(dialog);
}

void HashTagEditDialogContent::Setup(Dialog* parentDialog)
{
    DialogContent::Setup(parentDialog);
    UIUtil::SetText(_conditionText, Message::Get(Words::MsgInputFieldCondition, {0, HashTagMaxLength}));
    const auto hashTags = GetHashTags(Hub()->User().Profile);
    for (size_t i = 0; i < _inputFields.size(); ++i)
    {
        const Handle<InputField> field = _inputFields[i];
        const auto guard = UIUtil::InitInputFieldValidate(field, HashTagMaxLength, true);
        const auto keep = [field, guard](std::string text)
        {
            if (StringExtensions::IsBlank(text))
                field->SetText("");
            guard->SetDefaultText(text);
        };
        guard->SetDefaultText(hashTags[i]);
        guard->OnEndEdit = {field, keep};
        field->SetText(hashTags[i]);
        UIUtil::AddListener(_editButtons[i], {field, [field] { field->Select(); }});
    }
}

void HashTagEditDialogContent::Click(Dialog::ButtonType type)
{
    if (type == Dialog::ButtonType::Yes)
        Do({this, &HashTagEditDialogContent::Send});
    else if (IsIdle())
        _parentDialog->ForceClose();
}

Routine HashTagEditDialogContent::Send()
{
    ProfileDisplayData written;
    for (const auto& field : _inputFields)
        written.HashTags.push_back(field->Text());
    written.HashTags = GetHashTags(&written);
    if (!IsValidHashTags(&written, MasterdataAccessor::Instance()))
    {
        co_yield DialogManager::OpenNotice(Message::Get(Words::TitleError), Message::Get(Words::MsgInvalidWord));
        co_return;
    }
    const Answer<int32_t> code(NoAnswer);
    co_yield SendHashTags(written.HashTags, code);
    co_yield DialogManager::TellFailure(*code);
    if (!IsSuccess(*code))
        co_return;
    _parentDialog->ForceClose();
    _onComplete();
}

} // namespace App
