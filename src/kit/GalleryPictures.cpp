/*
 * Fills the gallery's picture widgets once the player is logged in: one style in three cuts, a
 * spirit, an enemy and a row of reward cells. WhenStarted does it in one go; without a login it
 * returns early and the widgets stay as the scene has them.
 */
#include "art/sprites/AssetImage.hpp"
#include "data/rules/QueryContext.hpp"
#include "kit/items/ItemView.hpp"
#include "kit/Rows.hpp"
#include "records/master/common.hpp"
#include "records/master/weapon.hpp"
#include "records/user/item_model.hpp"

namespace App
{

// Pictures out of bundles in the scene that shows every widget. Those are known after a login.
class GalleryPictures final : public QelComponent
{
private:
    using Part = SpriteManager::CharaKneeUpPart;

    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_whole, _centre, _face, _glim, _foe, _items, _cell)); }
    void WhenStarted() override
    {
        if (!QueryContext().Player->IsLogin())
            return;
        // Each picture loads through its own entry of _slots, so a further picture needs a further
        // entry there.
        SpriteManager::SetStyleKneeUp(_whole, 1101200, Part::All, _slots[0]);
        SpriteManager::SetStyleKneeUp(_centre, 1101200, Part::Center, _slots[1]);
        SpriteManager::SetStyleKneeUp(_face, 1101200, Part::Face, _slots[2]);
        SpriteManager::SetSpiritWhole(_glim, 40002, _slots[3]);
        SpriteManager::SetEnemyKneeUp(_foe, 1010100101000, Part::All, _slots[4]);

        using enum MstItemTypeEnum;
        const std::pair<MstItemTypeEnum, int64_t> items[] = {{Weapon, 3001}, {Spirit, 40001}, {Accessory, 70001},
            {Style, 1101101}, {Chara, 11013}, {WeaponMaterial, int64_t(MstWeaponMaterialEnum::Red)},
            {SpiritMaterial, 4}, {Food, 1}};
        // Show asks the items for size(), which a plain array lacks, hence the span. Eight items
        // give eight cells.
        _cells.Show(_cell, _items, std::span(items),
            [](ItemView* cell, const auto& item)
            {
                // The model lives until the lambda returns, so the pointer is good just for the
                // call of ShowReward.
                const ItemModel model{.ItemType = item.first, .ItemId = item.second, .ItemCount = 1};
                cell->ShowReward(&model);
            });
    }

    Handle<Image> _whole, _centre, _face, _glim, _foe;
    Handle<SceneObject> _items;
    Ref<const Template> _cell;
    SpriteManager::LoadInfo _slots[5];
    Rows<ItemView> _cells;
};

HOVRA_COMPONENT(GalleryPictures)

} // namespace App
