/*
 * Lets the player type their own tags, one per field. Edit opens the dialog, Initialize fills the
 * fields from the profile, and GetChosen reads them back when HashTagDialogContent is about to
 * send.
 */
#include "friends/profile/HashTagEditDialogContent.hpp"

#include "core/Message.hpp"
#include "core/util/StringExtensions.hpp"
#include "data/rules/player/ProfileDataExtensions.hpp"
#include "dialogs/DialogManager.hpp"
#include "friends/profile/HashTags.hpp"
#include "hub/HubBase.hpp"
#include "records/master/message_ids.hpp"
#include "ui/text/InputFieldValidate.hpp"

namespace App
{

HOVRA_COMPONENT(HashTagEditDialogContent)

Routine HashTagEditDialogContent::Edit(Callback<void()> onComplete)
{
    const auto dialog = MakeSetting("profile/HashTagEditDialogContent", MstMessageTypeEnum::Set);
    dialog->InitializeContent<HashTagEditDialogContent>(std::move(onComplete));
    return DialogManager::OpenModal(dialog);
}

void HashTagEditDialogContent::Initialize(Callback<void()> onComplete)
{
    _onComplete = std::move(onComplete);
    UIUtil::SetText(_conditionText, Message::Get(MstMessageTypeEnum::MsgInputFieldCondition, {0, HashTagMaxLength}));
    // Indexed by field below, so GetHashTags has to give at least as many tags as there are
    // fields.
    const auto hashTags = GetHashTags(Hub()->User().Profile);
    for (size_t i = 0; i < _inputFields.size(); ++i)
    {
        const Handle<InputField> field = _inputFields[i];
        const auto guard = UIUtil::InitInputFieldValidate(field, HashTagMaxLength, true);
        // Runs when editing ends. Text of nothing but blanks empties the field, and what was typed
        // becomes the guard's default. field and guard are captured by value because both
        // variables end with this pass of the loop.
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

List<Text> HashTagEditDialogContent::GetChosen() const
{
    ProfileDisplayData written;
    for (const auto& field : _inputFields)
        written.HashTags.push_back(field->Text());
    // GetHashTags reads the fields as it reads the profile in Initialize. Empty fields were passed
    // in as well, so each tag keeps its place in the list handed over.
    return GetHashTags(&written);
}

} // namespace App
