#pragma once
#include "dialogs/Dialog.hpp"

namespace App
{

// Why something can't be done now; its only button says "Close".
//   co_yield DialogManager::OpenModal(MakeRefusal(title, message));
Ref<Dialog::Setting> MakeRefusal(std::string title, std::string message); // without a title there is no header

} // namespace App
