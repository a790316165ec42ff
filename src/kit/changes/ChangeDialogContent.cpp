/*
 * Builds dialogs that list changes, with or without costs, and sizes them to their rows. The
 * question makers build on MakeResult and then supply the content again with the real changes and
 * costs. When the dialog opens, Initialize fills the rows, ties the Yes button to whether the
 * costs can be paid, and measures the height last.
 */
#include "kit/changes/ChangeDialogContent.hpp"

#include "engine/ui/Layout.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(ChangeDialogContent)

Ref<Dialog::Setting> ChangeDialogContent::MakeQuestion(std::string title, Changes changes, Costs costs)
{
    const auto setting = MakeResult(std::move(title), {});
    setting->ButtonSet = Dialog::ButtonSetType::YesNo;
    setting->InitializeContent<ChangeDialogContent>(std::move(changes), std::move(costs));
    return setting;
}

Ref<Dialog::Setting> ChangeDialogContent::MakePlainQuestion(std::string heading, Changes changes, Costs costs)
{
    const auto setting = MakeQuestion("", {}, {});
    setting->EnableHeader = false;
    setting->InitializeContent<ChangeDialogContent>(std::move(changes), std::move(costs), std::move(heading));
    return setting;
}

Ref<Dialog::Setting> ChangeDialogContent::MakeResult(std::string title, Changes changes)
{
    const auto setting = MakeRef<Dialog::Setting>(std::move(title), "kit/ChangeDialogContent");
    setting->InitializeContent<ChangeDialogContent>(std::move(changes), Costs());
    return setting;
}

void ChangeDialogContent::Initialize(Changes changes, Costs costs, std::string heading)
{
    UIUtil::SetText(_heading, heading);
    _changes.Show(_changeRow, _body, changes, [](ChangeRow* row, const Change& change) { row->Show(change); });
    const bool isPayable = _costs->ShowCosts(costs);
    UIUtil::SetDisplay(_costs, !costs.empty());
    // The change rows were just added to the same body, so the costs are moved to the last index:
    // 3 for four children.
    _costs->GetSceneObject()->SetSiblingIndex(int(_body->Children().size()) - 1); // below the changes
    _dialog->SetButtonInteractable(Dialog::ButtonType::Yes, isPayable);

    SceneObject* const costRows = _costs->GetSceneObject();
    // The height is set by hand because the measurement of the body below needs it now.
    costRows->GetRect()->SetHeight(LayoutGroup::PreferredSize(costRows).Y); // they are laid out later
    // The dialog takes this size: its frame and the rows.
    const RectTransform& body = *_body->GetRect();
    RectTransform& own = *GetSceneObject()->GetRect();
    // Taken before the height changes: 300 outside and 200 for the body leave a frame of 100, so
    // rows of 260 give 360.
    const float frame = own.GetRect().Height - body.GetRect().Height;
    own.SetHeight(frame + LayoutGroup::PreferredSize(_body).Y);
}

} // namespace App
