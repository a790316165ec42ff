/*
 * Creates dialogs from two templates, keeps them in one list and works out from their types and
 * ids which one is on top. The helpers fill in a setting and end in OpenModal, which creates the
 * dialog, waits for it to finish and destroys it. Ask adds the pressed button, read from the
 * setting that caller and dialog share. Ids follow the order of opening and are handed out again
 * once the higher ones are gone, so an id means something only while its dialog is open.
 */
#include "dialogs/DialogManager.hpp"

#include "core/Message.hpp"
#include "engine/ComponentClass.hpp"
#include "net/api/ResCode.hpp"
#include "records/master/message_ids.hpp"

#include <algorithm>

namespace App
{

HOVRA_COMPONENT(DialogManager)

void DialogManager::Bind(SceneFields& fields) { fields.Bind(NAMED(_dialogRoot, _systemDialog, _commonDialog)); }

Routine DialogManager::OpenModal(Ref<Dialog::Setting> setting)
{
    const Handle<Dialog> dialog = Instance()->CreateDialog(setting);
    // Without a template to copy there is no dialog, and the routine ends at once; Ask then
    // answers None.
    if (!dialog)
        co_return;
    co_yield dialog->WaitForFinish();
    // The wait can outlast the manager, and ForceDestroy goes through its instance.
    if (Exists())
        ForceDestroy(dialog);
}

Reply<Dialog::ButtonType> DialogManager::Ask(Ref<Dialog::Setting> setting)
{
    // Cleared first, so that a setting used a second time can't report the button of its last
    // dialog.
    setting->Pressed = Dialog::ButtonType::None;
    co_yield OpenModal(setting);
    co_return setting->Pressed;
}

Routine DialogManager::TellFailure(int32_t resCode, bool addResCode)
{
    // An empty routine on success lets callers yield the result without checking the code
    // themselves.
    return IsSuccess(resCode) ? Routine() : OpenErrorModal(Message::GetByResCode(resCode, addResCode));
}

void DialogManager::OpenModeless(Ref<Dialog::Setting> setting) { Instance()->Run(OpenModal(setting)); }

Routine DialogManager::OpenErrorModal(std::string message)
{
    return OpenNotice(Message::Get(MstMessageTypeEnum::TitleError), std::move(message));
}

Routine DialogManager::OpenNotice(std::string title, std::string message)
{
    const auto setting = MakeRef<Dialog::Setting>(Dialog::DialogType::App);
    setting->EnableHeader = !title.empty();
    setting->Title = std::move(title);
    setting->Message = std::move(message);
    return OpenModal(setting);
}

Reply<bool> DialogManager::OpenQuestion(std::string title, std::string message, Dialog::CancelOperationType cancel)
{
    const auto setting = MakeRef<Dialog::Setting>(Dialog::DialogType::App);
    setting->Title = std::move(title);
    setting->Message = std::move(message);
    setting->ButtonSet = Dialog::ButtonSetType::YesNo;
    setting->CancelOperationType = cancel;
    co_return co_await Ask(setting) == Dialog::ButtonType::Yes;
}

Reply<std::optional<bool>> DialogManager::OpenRetryQuestion(std::string message, bool canRetry)
{
    const auto setting = MakeRef<Dialog::Setting>(Dialog::DialogType::System);
    setting->Title = Message::Get(MstMessageTypeEnum::TitleError);
    setting->Message = std::move(message);
    if (canRetry)
    {
        setting->SetYesNo(MstMessageTypeEnum::Retry, MstMessageTypeEnum::ToTitle);
        setting->CancelOperationType = Dialog::CancelOperationType::IgnoreOutside;
    }
    const auto pressed = co_await Ask(setting);
    // Kept apart from No: ErrorHandler goes to the title itself on false, but not on an empty
    // answer.
    if (pressed == Dialog::ButtonType::None)
        co_return std::nullopt;
    co_return pressed == Dialog::ButtonType::Yes;
}

Handle<Dialog> DialogManager::CreateDialog(Ref<Dialog::Setting> setting)
{
    const auto& source = setting->DialogType == Dialog::DialogType::System ? _systemDialog : _commonDialog;
    const Handle<Dialog> dialog = source ? Instantiate<Dialog>(source, _dialogRoot) : nullptr;
    if (!dialog)
        return nullptr;
    _dialogs.push_back(dialog);
    dialog->Setup(_createDialogId++, setting);
    return dialog;
}

void DialogManager::DestroyDialog(Handle<Dialog> dialog)
{
    // Drops handles that have died as well, so the loop below may use every remaining one without
    // a check.
    std::erase_if(_dialogs, [&](const Handle<Dialog>& other) { return !other || other == dialog; });
    // The next id is one above the highest survivor. With 0, 1 and 2 open, closing 2 makes the
    // next one 2 again, closing 0 leaves it at 3, and closing all starts over from 0.
    _createDialogId = 0;
    for (const auto& other : _dialogs)
        _createDialogId = std::max(_createDialogId, other->DialogId() + 1);
    if (dialog)
        dialog->GetSceneObject()->Destroy();
}

int64_t DialogManager::GetTopDialogId()
{
    const Handle<DialogManager> manager = Instance();
    if (!manager)
        return InvalidDialogId;
    // Pairs compare by type first and by id second, so with System ordered above App, system
    // dialog 2 beats app dialog 5. The starting id of -1 loses to every real one and is what
    // remains when nothing is open.
    std::pair top{Dialog::DialogType::App, InvalidDialogId};
    for (const auto& dialog : manager->_dialogs)
        if (dialog)
            top = std::max(top, std::pair{dialog->CurDialogType(), dialog->DialogId()});
    return top.second;
}

bool DialogManager::IsExistSystemDialog()
{
    const Handle<DialogManager> manager = Instance();
    return manager
        && std::ranges::any_of(manager->_dialogs, [](const Handle<Dialog>& dialog)
            { return dialog && dialog->CurDialogType() == Dialog::DialogType::System; });
}

Handle<Dialog> DialogManager::GetDialog(int64_t dialogId)
{
    if (const Handle<DialogManager> manager = Instance())
        for (const auto& dialog : manager->_dialogs)
            if (dialog && dialog->DialogId() == dialogId)
                return dialog;
    return nullptr;
}

void DialogManager::ForceDestroy(Handle<Dialog> dialog) { Instance()->DestroyDialog(dialog); }

void DialogManager::EmergencyDestroyAll()
{
    const Handle<DialogManager> manager = Instance();
    // Walks a copy, because DestroyDialog erases from the list itself.
    for (const auto& dialog : std::vector(manager->_dialogs))
        manager->DestroyDialog(dialog);
}

} // namespace App
