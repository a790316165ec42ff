/*
 * Shows how much gold the player has and how many of each spirit material, and previews on those
 * numbers what a dismantling would bring. Initialize deals the materials of two master tables out
 * to two rows of cells; UpdateCurrent then rereads the amounts from the user's data, and OnChange
 * shows the gains on top of them. Each cell keeps the count it last read, so UpdateCurrent has to
 * run after the user's data changes, or later previews start from an old number.
 */
#include "spirits/SpiritCustomUpgradeMaterialHeader.hpp"

#include "art/sprites/AssetImage.hpp"
#include "art/sprites/PicturePaths.hpp"
#include "core/util/StringExtensions.hpp"
#include "data/queries/user/UserSpiritDataExtensions.hpp"
#include "data/rules/item/Possession.hpp"
#include "hub/item/Belongings.hpp"
#include "records/master/spirit.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(SpiritMaterialHeaderItem)
HOVRA_COMPONENT(SpiritCustomUpgradeMaterialHeader)

using StringExtensions::WithComma;

void SpiritMaterialHeaderItem::Initialize(MstItemTypeEnum type, int64_t id)
{
    _type = type;
    _id = id;
    const ItemModel item{.ItemType = type, .ItemId = id};
    ShowPicture(_materialImage, GetPicturePath(&item));
    UpdateCurrent();
}

void SpiritMaterialHeaderItem::UpdateCurrent()
{
    _currentNum = GetPossession(&Hub()->User(), _type, _id);
    DispWillAdd(0);
}

void SpiritMaterialHeaderItem::DispWillAdd(int64_t count)
{
    // One of the two labels is shown at a time. With 250 held, a count of 0 writes 250 to the
    // current label, and a count of 30 writes 280, the new total and not the gain, to the other.
    UIUtil::SetDisplay(_currentNumText, count < 1);
    UIUtil::SetDisplay(_upNumText, count >= 1);
    UIUtil::SetText(count < 1 ? _currentNumText : _upNumText, WithComma(_currentNum + count));
}

namespace
{

// Hands each item the material that stands at its place in the table.
template <class Record, class F>
void Match(const std::vector<Handle<SpiritMaterialHeaderItem>>& items, F&& f)
{
    // The place moves on just for records with a positive Id, so other rows use up no cell: Ids 0,
    // 1, 2 put 1 in the first cell and 2 in the second. Materials beyond the last cell are left
    // out.
    size_t place = 0;
    for (const Record& material : Master().Get<Record>())
        if (material.Id > 0 && place < items.size())
            f(*items[place++], material);
}

} // namespace

void SpiritCustomUpgradeMaterialHeader::Initialize()
{
    Match<MstSpiritMaterialRecord>(_materialHeaderItems,
        [](auto& item, const auto& material) { item.Initialize(MstItemTypeEnum::SpiritMaterial, material.Id); });
    Match<MstSpiritAddMaxLvMaterialRecord>(_addMaxLvMaterialHeaderItems, [](auto& item, const auto& material)
        { item.Initialize(MstItemTypeEnum::SpiritAddMaxLvMaterial, material.Id); });
    UpdateCurrent();
}

void SpiritCustomUpgradeMaterialHeader::SetDisplay(bool gold, bool material, Mode mode)
{
    UIUtil::SetDisplay(_goldRoot, gold);
    for (const auto& item : _materialHeaderItems)
        UIUtil::SetDisplay(item, material && mode == Mode::Upgrade);
    for (const auto& item : _addMaxLvMaterialHeaderItems)
        UIUtil::SetDisplay(item, material && mode == Mode::AddMaxLv);
    UpdateCurrent();
}

void SpiritCustomUpgradeMaterialHeader::UpdateCurrent()
{
    UIUtil::SetText(_goldText, WithComma(Hub<Belongings>()->GetGold()));
    for (const Items* items : {&_materialHeaderItems, &_addMaxLvMaterialHeaderItems})
        for (const auto& item : *items)
            item->UpdateCurrent();
}

void SpiritCustomUpgradeMaterialHeader::OnChange(const List<Ref<SpiritData>>& spirits)
{
    // Gains are looked up by MaterialType, while the cells count by Id. Walking the same table
    // through Match as Initialize did brings each cell back to its own material.
    auto gains = GetSpiritMaterialsForDismantle(spirits);
    Match<MstSpiritMaterialRecord>(_materialHeaderItems,
        [&](auto& item, const auto& material) { item.DispWillAdd(gains[material.MaterialType]); });
}

} // namespace App
