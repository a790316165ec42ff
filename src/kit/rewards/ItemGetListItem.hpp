#pragma once
#include "kit/icons/ItemModelIcon.hpp"

namespace App
{

// One thing in a list of what was given.
class ItemGetListItem final : public QelComponent
{
public:
    void Initialize(const Ref<ItemModel>& item);

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_icon, _itemName, _itemNum)); }

    Handle<ItemModelIcon> _icon;
    Handle<Label> _itemName, _itemNum;
};

} // namespace App
