#pragma once
#include "dialogs/DialogContent.hpp"
#include "records/user/item_model.hpp"
#include "ui/lists/QelUIEndlessGrid.hpp"

namespace App
{

// Everything that was given, Pearls first. What the server held back is told before the list can be closed.
//   co_yield DialogManager::OpenModal(ItemGetDialogContent::MakeSetting({.Title = title, .DataList = items}));
class ItemGetDialogContent final : public DialogContent
{
public:
    struct Setting
    {
        std::string Title;
        bool ShowGem = false; // how many Pearls the player has now
        bool ShowSumUpText = false;
        bool GemTopOrder = true; // bought and found ones together, above all others
        List<Ref<ItemModel>> DataList;
        bool DateTimeOver = false, NumberOver = false; // some came too late, or there was no room for them
        bool IsBoxed = false; // some of it waits among the gifts

        bool IsCaution() const { return DateTimeOver || NumberOver; }
    };

    static Ref<Dialog::Setting> MakeSetting(Setting setting);
    static Routine CautionDialog(std::string title, int64_t receiveNum, bool dateTimeOver, bool numberOver);

    void Initialize(Setting setting);
    void Setup(Dialog* parentDialog) override;
    void Click(Dialog::ButtonType type) override;

private:
    void Bind(SceneFields& fields) override;
    void OnUpdateItem(int index, SceneObject* cell);
    Routine TellCaution();

    Handle<QelUIEndlessGrid> _grid;
    Handle<SceneObject> _gemTop, _noRoom;
    Handle<Label> _title, _gemNum, _cautionText, _sumUpCautionText;
    Setting _setting;
    List<Ref<ItemModel>> _displayDataList;
    bool _isTelling = false; // of what was held back
};

} // namespace App
