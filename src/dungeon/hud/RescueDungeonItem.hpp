#pragma once
#include "dialogs/Screen.hpp"
#include "kit/rescue/RescueStockButton.hpp"
#include "records/master/dungeon.hpp"
#include "ui/lists/QelUIEndlessGrid.hpp"

#include <utility>
#include <vector>

namespace App
{

using DungeonItemStock = std::vector<std::pair<MstDungeonItemEnum, int64_t>>; // in the order in which they were found

// One kind that was found on a rescue, and what it does to the next great foe: dungeon/event/RescueDungeonItemListItem
class RescueDungeonItemListItem final : public QelComponent
{
public:
    void Setup(MstDungeonItemEnum item, int64_t num);

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_textName, _textDetail, _textNum)); }

    Handle<Label> _textName, _textDetail, _textNum;
};

// All kinds that the crew still has: dungeon/event/RescueDungeonItemList
class RescueDungeonItemList final : public Screen
{
public:
    static int64_t CountAll(const DungeonItemStock& held);
    void Setup(const DungeonItemStock& held, const Callback<void()>& onClose);
    void OnTapBack() override;

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_closeButton, _endlessGrid)); }
    void WhenCreated() override;
    void UpdateItem(int index, SceneObject* cell);

    Handle<AppButton> _closeButton;
    Handle<QelUIEndlessGrid> _endlessGrid;
    DungeonItemStock _held;
    Callback<void()> _onClose;
};

// How many of them there are: dungeon/event/RescueDungeonItem
class RescueDungeonItem final : public RescueStockButton<DungeonItemStock, RescueDungeonItemList>
{
};

} // namespace App
