#include "platform/AgreementDialogContent.hpp"

#include "core/Message.hpp"
#include "dialogs/DialogManager.hpp"
#include "engine/ComponentClass.hpp"
#include "records/master/message_ids.hpp"

namespace App
{

HOVRA_COMPONENT(AgreementDialogContent)

Routine AgreementDialogContent::Ask(MstMessageTypeEnum title, const char* content, Callback<void(bool)> isAgreed)
{
    const auto dialog = MakeRef<Dialog::Setting>(Message::Get(title), content);
    dialog->SetYesNo(MstMessageTypeEnum::Agree, MstMessageTypeEnum::Disagree);
    dialog->CancelOperationType = Dialog::CancelOperationType::IgnoreOutside;
    dialog->InitializeContent<AgreementDialogContent>(Setting{std::move(isAgreed)});
    return DialogManager::OpenModal(dialog);
}

} // namespace App
