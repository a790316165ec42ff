#include "dialogs/ScrollMessageDialogContent.hpp"

#include "dialogs/DialogManager.hpp"
#include "engine/ComponentClass.hpp"

namespace App
{

HOVRA_COMPONENT(ScrollMessageDialogContent)

Routine ScrollMessageDialogContent::Show(std::string title, Setting setting)
{
    const auto dialog = MakeRef<Dialog::Setting>(std::move(title), "dialogs/ScrollMessageDialogContent");
    dialog->InitializeContent<ScrollMessageDialogContent>(std::move(setting));
    return DialogManager::OpenModal(dialog);
}

void ScrollMessageDialogContent::Initialize(Setting setting)
{
    if (!_message)
        return;
    _message->Align = setting.Alignment;
    _message->LineSpacing += setting.LineSpacing / 100;
    _message->Size *= setting.FontScale;
    const auto [left, top, right, bottom] = setting.Margins;
    if (const auto lines = _message->GetSceneObject()->GetInParents<LineLayout>())
    {
        lines->PaddingLeft += left;
        lines->PaddingTop += top;
        lines->PaddingRight += right;
        lines->PaddingBottom += bottom;
    }
    _message->Text = std::move(setting.Message);
}

} // namespace App
