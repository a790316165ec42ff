#pragma once
#include "dialogs/Dialog.hpp"

#include <optional>

namespace App
{

// "Do it?", for DialogManager::Ask and OpenModeless. Without other words the buttons say yes and no.
//   const auto pressed = co_await DialogManager::Ask(MakeQuestion(MstMessageTypeEnum::TitleCaution, message));
Ref<Dialog::Setting> MakeQuestion(MstMessageTypeEnum title, std::string message,
    std::optional<MstMessageTypeEnum> yes = {}, std::optional<MstMessageTypeEnum> no = {});

} // namespace App
