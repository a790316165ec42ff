#pragma once
#include "dialogs/Dialog.hpp"

#include <optional>

namespace App
{

// "Do it?", for DialogManager::Ask and OpenModeless. Without other words the buttons say yes and no.
//   co_yield DialogManager::Ask(MakeQuestion(MstMessageTypeEnum::TitleCaution, message), pressed);
Ref<Dialog::Setting> MakeQuestion(MstMessageTypeEnum title, std::string message,
    std::optional<MstMessageTypeEnum> yes = {}, std::optional<MstMessageTypeEnum> no = {});

} // namespace App
