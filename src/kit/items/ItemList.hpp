#pragma once
#include "kit/items/ItemView.hpp"
#include "kit/Rows.hpp"
#include "records/user/item_model.hpp"

namespace App
{

// What something costs or brings, one row or cell for each item.
class ItemList final : public QelComponent
{
public:
    bool ShowCosts(const List<Ref<ItemModel>>& costs); // whether the player can pay all of them
    void ShowRewards(const List<Ref<ItemModel>>& rewards);

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_row)); }

    Ref<const Template> _row; // with an ItemView
    Rows<ItemView> _rows;
};

} // namespace App
