#include "dialogs/Question.hpp"

#include "core/Message.hpp"

namespace App
{

Ref<Dialog::Setting> MakeQuestion(MstMessageTypeEnum title, std::string message, std::optional<MstMessageTypeEnum> yes,
    std::optional<MstMessageTypeEnum> no)
{
    const auto question = MakeRef<Dialog::Setting>(Dialog::DialogType::App);
    question->Title = Message::Get(title);
    question->Message = std::move(message);
    question->ButtonSet = Dialog::ButtonSetType::YesNo;
    if (yes)
        question->SetButtonText(Dialog::ButtonType::Yes, *yes);
    if (no)
        question->SetButtonText(Dialog::ButtonType::No, *no);
    return question;
}

} // namespace App
