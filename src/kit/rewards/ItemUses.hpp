#pragma once
#include "core/QelComponent.hpp"
#include "engine/SceneFields.hpp"
#include "records/master/common.hpp"
#include "records/user/item_model_names.hpp"

#include <string>
#include <vector>

namespace App
{

// What things are for, a line for each kind: kit/ItemUses.json
class ItemUses final : public QelComponent
{
public:
    std::string Tell(const ItemModel* item) const; // nothing of a kind that explains itself

private:
    struct Use
    {
        MstItemTypeEnum ItemType{};
        int64_t ItemId = 0; // 0 stands for all of the kind
        std::string Text; // {0} is the item's name
        void Bind(SceneFields& fields)
        {
            fields.Bind(NAMED(ItemType, Text));
            fields.BindOptional(NAMED(ItemId));
        }
    };

    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_uses)); }

    std::vector<Use> _uses;
};

} // namespace App
