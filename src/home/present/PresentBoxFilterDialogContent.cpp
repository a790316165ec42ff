#include "home/present/PresentBoxFilterDialogContent.hpp"

#include "dialogs/DialogManager.hpp"
#include "records/master/message_ids.hpp"

#include <algorithm>

namespace App
{

HOVRA_COMPONENT(PresentBoxFilterDialogContent)

Routine PresentBoxFilterDialogContent::Show(PresentFilter::Kind now, Callback<void(PresentFilter::Kind)> onDecide)
{
    const auto dialog = MakeRef<Dialog::Setting>(std::string(), "home/PresentFilter");
    dialog->EnableHeader = false;
    dialog->SetYesNo(MstMessageTypeEnum::Ok, MstMessageTypeEnum::Cancel);
    dialog->InitializeContent<PresentBoxFilterDialogContent>(now, std::move(onDecide));
    return DialogManager::OpenModal(dialog);
}

void PresentBoxFilterDialogContent::Initialize(PresentFilter::Kind now, Callback<void(PresentFilter::Kind)> onDecide)
{
    _onDecide = std::move(onDecide);
    for (size_t i = 0; i < _toggles.size(); ++i)
    {
        _toggles[i]->SetIsOn(i == size_t(now), false);
        UIUtil::SetText(
            _toggles[i]->GetSceneObject()->GetInChildren<Label>(), PresentFilter::GetText(PresentFilter::Kind(i)));
    }
}

void PresentBoxFilterDialogContent::Click(Dialog::ButtonType type)
{
    const auto on = std::ranges::find_if(_toggles, [](const auto& toggle) { return toggle->IsOn(); });
    if (type == Dialog::ButtonType::Yes && on != _toggles.end())
        _onDecide(PresentFilter::Kind(on - _toggles.begin()));
}

} // namespace App
