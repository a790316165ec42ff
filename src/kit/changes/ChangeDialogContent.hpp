#pragma once
#include "dialogs/Dialog.hpp"
#include "kit/changes/ChangeRow.hpp"
#include "kit/items/ItemList.hpp"

namespace App
{

// What a change would do and cost, and afterwards what it did. Both are the same sheet:
//   co_await DialogManager::Ask(ChangeDialogContent::MakeQuestion(title, changes, costs))
//   ...
//   co_yield DialogManager::OpenModal(ChangeDialogContent::MakeResult(title, changes));
class ChangeDialogContent final : public QelComponent, public Dialog::IDialogContent
{
public:
    using Changes = List<Change>;
    using Costs = List<Ref<ItemModel>>;

    static Ref<Dialog::Setting> MakeQuestion(
        std::string title, Changes changes, Costs costs); // Yes once it can be paid
    static Ref<Dialog::Setting> MakePlainQuestion(
        std::string heading, Changes changes, Costs costs); // without a header
    static Ref<Dialog::Setting> MakeResult(std::string title, Changes changes);

    void Initialize(Changes changes, Costs costs, std::string heading = "");
    void Setup(Dialog* parentDialog) override { _dialog = parentDialog; }

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_heading, _body, _changeRow, _costs)); }

    Handle<Label> _heading;
    Handle<SceneObject> _body; // all rows
    Ref<const Template> _changeRow;
    Handle<ItemList> _costs;

    Handle<Dialog> _dialog;
    Rows<ChangeRow> _changes;
};

} // namespace App
