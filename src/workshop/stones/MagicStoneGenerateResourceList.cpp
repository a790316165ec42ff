/*
 * Fills a fixed row of icons and labels with the player's amount of each stone material, in the
 * order of the master data. Calling Initialize again refreshes the amounts.
 */
#include "workshop/stones/MagicStoneGenerateResourceList.hpp"

#include "art/sprites/AssetImage.hpp"
#include "art/sprites/PicturePaths.hpp"
#include "core/util/StringExtensions.hpp"
#include "data/master/MasterdataAccessor.hpp"
#include "hub/item/Belongings.hpp"
#include "records/master/magic_stone.hpp"
#include "records/user/item_model.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(MagicStoneGenerateResourceList)

void MagicStoneGenerateResourceList::Initialize()
{
    size_t place = 0;
    for (const MstMagicStoneMaterialRecord& material : Master().Get<MstMagicStoneMaterialRecord>())
    {
        if (material.Id <= 0)
            continue;
        // The shorter of the two lists sets the limit: with 4 icons and 3 labels, 3 materials are
        // shown.
        if (place >= std::min(_icon.size(), _numText.size()))
            break;
        const ItemModel item{.ItemType = MstItemTypeEnum::MagicStoneMaterial, .ItemId = material.Id};
        ShowPicture(_icon[place], GetPicturePath(&item));
        UIUtil::SetText(_numText[place++],
            StringExtensions::WithComma(Hub<Belongings>()->GetMagicStoneMaterialData(material.Id)->Count));
    }
}

} // namespace App
