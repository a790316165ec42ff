/*
 * Asks the player for one kind of present and gives it back to the caller. Ask shares an empty
 * answer with the content and waits for the modal; Click fills it on Yes, so Cancel returns
 * nullopt and the caller can keep its old filter.
 */
#include "home/present/PresentBoxFilterDialogContent.hpp"

#include "dialogs/DialogManager.hpp"
#include "records/master/message_ids.hpp"

#include <algorithm>

namespace App
{

HOVRA_COMPONENT(PresentBoxFilterDialogContent)

Reply<std::optional<PresentFilter::Kind>> PresentBoxFilterDialogContent::Ask(PresentFilter::Kind now)
{
    const Answer<std::optional<PresentFilter::Kind>> chosen;
    const auto dialog = MakeRef<Dialog::Setting>(std::string(), "home/PresentFilter");
    dialog->EnableHeader = false;
    dialog->SetYesNo(MstMessageTypeEnum::Ok, MstMessageTypeEnum::Cancel);
    dialog->InitializeContent<PresentBoxFilterDialogContent>(now, chosen);
    co_yield DialogManager::OpenModal(dialog);
    co_return *chosen;
}

void PresentBoxFilterDialogContent::Initialize(
    PresentFilter::Kind now, const Answer<std::optional<PresentFilter::Kind>>& chosen)
{
    _chosen = chosen;
    for (size_t i = 0; i < _toggles.size(); ++i)
    {
        // A toggle's index is its Kind as a number: toggle 0 is All, toggle 2 is Weapon.
        // Reordering either side alone would mix up the filters.
        _toggles[i]->SetIsOn(i == size_t(now), false);
        UIUtil::SetText(
            _toggles[i]->GetSceneObject()->GetInChildren<Label>(), PresentFilter::GetText(PresentFilter::Kind(i)));
    }
}

void PresentBoxFilterDialogContent::Click(Dialog::ButtonType type)
{
    const auto on = std::ranges::find_if(_toggles, [](const auto& toggle) { return toggle->IsOn(); });
    // With no toggle on, even Yes leaves the answer empty.
    if (type == Dialog::ButtonType::Yes && on != _toggles.end())
        *_chosen = PresentFilter::Kind(on - _toggles.begin());
}

} // namespace App
