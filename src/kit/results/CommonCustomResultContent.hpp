#pragma once
#include "dialogs/Dialog.hpp"
#include "kit/icons/ItemModelIcon.hpp"
#include "records/master/weapon_names.hpp"

#include <utility>

namespace App
{

// One kind of scrap: how much there was, and how much there is.
class CommonCustomDismantleResultItem final : public QelComponent
{
public:
    void Initialize(MstItemTypeEnum type, int64_t id, int64_t beforeNum, int64_t afterNum);

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_icon, _beforeNum, _afterNum)); }

    Handle<ItemModelIcon> _icon;
    Handle<Label> _beforeNum, _afterNum;
};

// What came of weapons or spirits that were taken apart, for a dialog.
class CommonCustomResultContent final : public QelComponent, public Dialog::IDialogContent
{
public:
    enum class Type
    {
        Weapon,
        Spirit
    };
    using Change = std::pair<int64_t, int64_t>; // before, after
    struct Setting
    {
        Type ResultType = Type::Weapon;
        std::map<MstWeaponMaterialEnum, Change> WeaponMaterialNum;
        Change GoldNum;
        std::map<int64_t, Change> SpiritMaterialNum; // by the material's id
    };

    static Ref<Dialog::Setting> MakeSetting(const Setting& setting);
    void Initialize(const Setting& setting);

private:
    using Rows = std::vector<Handle<CommonCustomDismantleResultItem>>;

    void Bind(SceneFields& fields) override;
    template <class Id>
    static void ShowMaterials(const Rows& rows, MstItemTypeEnum type, const std::map<Id, Change>& changes);
    static void ShowChange(CommonCustomDismantleResultItem* row, MstItemTypeEnum type, int64_t id, Change change);

    Handle<SceneObject> _nullWeaponMaterial, _titleWeapon, _nullSpiritMaterial, _titleSpirit;
    Rows _weaponMaterialItems, _spiritMaterialItems;
    Handle<CommonCustomDismantleResultItem> _goldItem;
};

} // namespace App
