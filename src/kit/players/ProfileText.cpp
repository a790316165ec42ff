/*
 * Lets the player rewrite one text field of their profile, picked by a pointer to member. The
 * dialog hands the written string to a send action, which puts it into a copy of the profile and
 * starts a routine that sends that copy. The routine reports back through the shared SendData, and
 * completion leads to a notice and then to the caller's callback.
 */
#include "kit/players/ProfileText.hpp"

#include "core/Message.hpp"
#include "data/user/Clone.hpp"
#include "dialogs/DialogManager.hpp"
#include "dialogs/SimpleInformation.hpp"
#include "dialogs/TextEditDialogContent.hpp"
#include "hub/session/AccountCommands.hpp"
#include "net/api/ResCode.hpp"
#include "records/master/message_ids.hpp"

namespace App
{

namespace
{

Routine Send(Ref<ProfileData> profile, Ref<TextEditDialogContent::SendData> data)
{
    // The code is stored before IsFinish is raised, so whoever sees the flag finds the answer in
    // place.
    data->ResCode = CodeOf(co_await Hub<AccountCommands>()->SendSetProfileData(profile));
    data->IsFinish = true;
}

} // namespace

Routine EditProfileText(ProfileText text, Callback<void()> onChange)
{
    using Words = MstMessageTypeEnum;
    const std::string name = Message::Get(text.Name);
    const auto send = [field = text.Field](std::string written, Ref<TextEditDialogContent::SendData> data)
    {
        // The new text goes into a clone; the profile that the hub holds isn't written to here.
        const auto profile = Clone(Hub()->User().Profile);
        (*profile).*field = Text(written);
        DialogManager::Instance()->Run(Send(profile, data));
    };
    const auto tell = [name, onChange]
    {
        SimpleInformation::Tell(Message::Get(Words::ChangeResult, {name}));
        onChange();
    };
    // With "A" as the text's own message and "B" as the input hint, the dialog says "A", a line
    // break, "B"; without a message it says just "B".
    const TextEditDialogContent::Setting setting{
        .Message = (text.Message.empty() ? "" : text.Message + "\n") + Message::Get(Words::MsgInputInfo, {name}),
        .DefaultText = (*Hub()->User().Profile).*text.Field,
        .MaxTextNum = int(text.MaxLength),
        .CanEmpty = text.CanEmpty,
        .IsPublic = text.IsPublic,
        .IsAnyChange = text.IsAnyChange,
        .SendAction = {Always, send},
        .OnComplete = {Always, tell}};
    // The setting is captured by value because this function returns without waiting, so its
    // locals are gone when the dialog's content is made.
    const auto dialog = TextEditDialogContent::MakeSetting(Message::Get(Words::ChangeInfo, {name}),
        {Always, [setting](SceneObject* content) { content->Get<TextEditDialogContent>()->Initialize(setting); }});
    dialog->SetButtonText(Dialog::ButtonType::Yes, Words::ChangeMessage);
    dialog->SetButtonText(Dialog::ButtonType::No, Words::Cancel);
    return DialogManager::OpenModal(dialog);
}

} // namespace App
