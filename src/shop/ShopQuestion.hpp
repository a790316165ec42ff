#pragma once
#include "core/Message.hpp"
#include "dialogs/Dialog.hpp"
#include "records/master/message_ids.hpp"

namespace App
{

// A dialog around a template, with "OK" and "Cancel" below it.
inline Ref<Dialog::Setting> MakeShopQuestion(std::string title, const std::string& content)
{
    const auto question = MakeRef<Dialog::Setting>(std::move(title), content);
    question->ButtonSet = Dialog::ButtonSetType::YesNo;
    question->SetButtonText(Dialog::ButtonType::Yes, MstMessageTypeEnum::Ok);
    question->SetButtonText(Dialog::ButtonType::No, MstMessageTypeEnum::Cancel);
    return question;
}

} // namespace App
