#include "dialogs/Refusal.hpp"

namespace App
{

Ref<Dialog::Setting> MakeRefusal(std::string title, std::string message)
{
    const auto setting = MakeRef<Dialog::Setting>(Dialog::DialogType::App);
    setting->EnableHeader = !title.empty();
    setting->Title = std::move(title);
    setting->Message = std::move(message);
    setting->EnableButtonTextOkToClose = true;
    return setting;
}

} // namespace App
