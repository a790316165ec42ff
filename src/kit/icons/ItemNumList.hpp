#pragma once
#include "engine/Template.hpp"
#include "engine/ui/Layout.hpp"
#include "kit/icons/CommonItemIcon.hpp"
#include "records/master/common.hpp"

namespace App
{

// How many items of each type there are, counted while they come in.
class ItemNumList final : public QelComponent
{
public:
    struct ItemInfo
    {
        int64_t Num = 0;
        int64_t ItemId = 0; // of the first one of its type
        MstItemTypeEnum ItemType{};
        Handle<CommonItemIcon> Icon;
    };

    void SetNum(int64_t num, MstItemTypeEnum itemType, int64_t itemId); // as many more
    void Clear();
    void SetEmptyString(const Text& text);
    int GetColumnNum() const; // lines of icons
    Vector2 GetLayoutCellSize() const; // the width of one, the height of all

private:
    void Bind(SceneFields& fields) override;

    Handle<SceneObject> _layoutRect, _noItem;
    Handle<GridLayout> _layoutGroup;
    Ref<const Template> _srcItem;
    std::vector<ItemInfo> _infos;
};

} // namespace App
