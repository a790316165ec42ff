/*
 * Asks for the hero's name in a dialog and has it saved. MakeSetting prepares the dialog and hands
 * over mode and callback, Setup fills the field with the present name, and Click starts Register.
 * Register saves in the way the mode asks for; a failure puts the old name back and leaves the
 * dialog open, while success tells the player, calls the callback and closes it.
 */
#include "kit/tutorial/NameEntryDialogContent.hpp"

#include "core/Message.hpp"
#include "core/util/StringExtensions.hpp"
#include "data/user/Clone.hpp"
#include "dialogs/DialogManager.hpp"
#include "hub/item/Belongings.hpp"
#include "hub/session/AccountCommands.hpp"
#include "kit/tutorial/TutorialManager.hpp"
#include "net/api/ResCode.hpp"
#include "records/master/message_ids.hpp"
#include "storage/AppPrefs.hpp"
#include "ui/text/InputFieldValidate.hpp"

namespace App
{

HOVRA_COMPONENT(NameEntryDialogContent)

void NameEntryDialogContent::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_prologueInfo, _conditionText, _fitsColor, _tooLongColor, _nameInputField));
}

Ref<Dialog::Setting> NameEntryDialogContent::MakeSetting(Mode mode, Callback<void(std::string)> onDecideName)
{
    const auto setting =
        MakeRef<Dialog::Setting>(Message::Get(MstMessageTypeEnum::TitleNameEntry), "kit/NameEntryDialogContent");
    // The dialog must not close on a button by itself, because Register still needs it while the
    // save is under way and after a failure. It is closed by ForceClose instead.
    setting->EnableAutoClose = false;
    setting->InitializeContent<NameEntryDialogContent>(mode, std::move(onDecideName));
    if (mode == Mode::Prologue)
    {
        setting->CancelOperationType = Dialog::CancelOperationType::IgnoreAll;
        setting->ButtonSet = Dialog::ButtonSetType::Ok;
        setting->SetButtonText(Dialog::ButtonType::Ok, MstMessageTypeEnum::Register);
    }
    else
        setting->SetYesNo(MstMessageTypeEnum::Register, MstMessageTypeEnum::Cancel);
    return setting;
}

void NameEntryDialogContent::Setup(Dialog* parentDialog)
{
    DialogContent::Setup(parentDialog);
    const std::string name = Hub<Belongings>()->GetHeroName();
    _nameInputField->SetText(name);
    // The present name is kept as the default text, which Register reads back when saving fails.
    UIUtil::InitInputFieldValidate(_nameInputField, MaxNameLength, true)->SetDefaultText(name);
    UIUtil::AddListenerOnValueChanged(_nameInputField, {this, &NameEntryDialogContent::OnValueChanged});
    UIUtil::SetText(
        _conditionText, Text(Message::Get(MstMessageTypeEnum::MsgInputFieldConditionWithin, {MaxNameLength})));
    // The listener was added after the text was set, so the buttons and the colour are brought in
    // line with the first name by hand.
    OnValueChanged(name);
}

void NameEntryDialogContent::Initialize(Mode mode, Callback<void(std::string)> onDecideName)
{
    _mode = mode;
    _onDecideName = std::move(onDecideName);
    UIUtil::SetDisplay(_prologueInfo, mode == Mode::Prologue);
}

void NameEntryDialogContent::OnValueChanged(std::string text)
{
    // The prologue has an Ok button and the profile a Yes button; setting both saves asking for
    // the mode.
    for (const auto button : {Dialog::ButtonType::Yes, Dialog::ButtonType::Ok})
        _parentDialog->SetButtonInteractable(button, !StringExtensions::IsBlank(text));
    // A name fits if cutting leaves it unchanged. One that is too long only changes the colour and
    // can still be registered, as Register cuts it.
    UIUtil::SetColor(_conditionText, UIUtil::CutText(text, MaxNameLength) == text ? _fitsColor : _tooLongColor);
}

void NameEntryDialogContent::Click(Dialog::ButtonType type)
{
    // No closes without saving. For the other buttons the text is tested again here, whatever
    // state the button is in.
    if (type == Dialog::ButtonType::No)
        _parentDialog->ForceClose();
    else if (!StringExtensions::IsBlank(_nameInputField->Text()))
        Do({this, &NameEntryDialogContent::Register});
}

Routine NameEntryDialogContent::Register()
{
    // Locked while the save is under way, so the field cannot drift from the name that was sent; a
    // failure unlocks it.
    _nameInputField->Interactable = false;
    const std::string name = UIUtil::CutText(_nameInputField->Text(), MaxNameLength); // the writing may not have ended
    // Both ways give a result code, so what follows need not know the mode. In the prologue the
    // name travels with a step request, in the profile with the whole profile.
    const int32_t code =
        _mode == Mode::Profile ? co_await SaveProfile(name) : co_await TutorialManager::Instance()->SaveNameEntry(name);
    if (!IsSuccess(code))
    {
        co_yield DialogManager::TellFailure(code);
        _nameInputField->SetText(_nameInputField->Get<InputFieldValidate>()->GetDefaultText());
        _nameInputField->Interactable = true;
        co_return;
    }
    // Stored only after success, so a name that was refused is not remembered.
    AppPrefs::SetLatestHeroName(Text(name));
    const auto done = MakeRef<Dialog::Setting>(Dialog::DialogType::App);
    done->Title = Message::Get(MstMessageTypeEnum::TitleRegistrationCompleted);
    done->Message = Message::Get(MstMessageTypeEnum::MsgNameEntryFinish);
    done->EnableButtonTextOkToClose = true;
    co_yield DialogManager::OpenModal(done);
    // The callback gets the name as it was cut and sent, which may be shorter than what was typed.
    _onDecideName(name);
    _parentDialog->ForceClose();
}

Reply<int32_t> NameEntryDialogContent::SaveProfile(std::string name)
{
    // The new name goes into a copy, so the user's own profile is not changed here if the server
    // refuses it.
    const auto profile = Clone(Hub()->User().Profile);
    profile->HeroName = Text(name);
    co_return CodeOf(co_await Hub<AccountCommands>()->SendSetProfileData(profile));
}

} // namespace App
