#pragma once
#include "dialogs/Screen.hpp"
#include "dungeon/core/EventWidgets.hpp"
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

// How many of them there are; a tap asks for the list: dungeon/event/RescueDungeonItem
class RescueDungeonItem final : public RescueStockButton<DungeonItemStock>
{
public:
    void Setup(const Setting& setting) override;
    void UpdateInfos(const DungeonItemStock& held) override;
    void ShowDetail() override;
    void ForceClose() override;

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_button, _textItemNum, _itemList)); }
    void WhenCreated() override;
    void OnClose();

    Handle<AppButton> _button;
    Handle<Label> _textItemNum;
    Handle<RescueDungeonItemList> _itemList;
    Setting _setting;
    bool _isOpenList = false;
};

} // namespace App
