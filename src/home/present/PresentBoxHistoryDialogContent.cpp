/*
 * Shows a given list of presents in a grid, or an empty sign if there are none. Show passes the
 * list on to Initialize, which keeps it in _presents, where the grid's listener looks up each row.
 */
#include "home/present/PresentBoxHistoryDialogContent.hpp"

#include "dialogs/DialogManager.hpp"
#include "home/present/PresentBoxListItem.hpp"

namespace App
{

HOVRA_COMPONENT(PresentBoxHistoryDialogContent)

Routine PresentBoxHistoryDialogContent::Show(List<Ref<PresentInfo>> presents)
{
    const auto dialog = MakeRef<Dialog::Setting>(std::string(), "home/PresentHistory");
    dialog->EnableHeader = false;
    dialog->EnableButtonTextOkToClose = true;
    dialog->InitializeContent<PresentBoxHistoryDialogContent>(std::move(presents));
    return DialogManager::OpenModal(dialog);
}

void PresentBoxHistoryDialogContent::Initialize(List<Ref<PresentInfo>> presents)
{
    _presents = std::move(presents);
    UIUtil::SetDisplay(_empty, _presents.empty());
    _grid->SetMaxItemCount(int(_presents.size()));
    _grid->OnUpdateItem().AddListener({this, [this](int index, SceneObject* cell)
        {
            // An index past the end leaves the cell as it is, and the list is not read out of
            // range.
            if (index < int(_presents.size()))
                cell->Get<PresentBoxListItem>()->Initialize(_presents[size_t(index)]);
        }});
}

} // namespace App
