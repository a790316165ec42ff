#include "server/game/Items.hpp"

#include "data/user/Clone.hpp"
#include "records/master/common.hpp"
#include "records/user/chara.hpp"
#include "records/user/gear.hpp"
#include "records/user/item.hpp"
#include "records/user/item_model.hpp"
#include "records/user/user_data.hpp"

namespace Server
{

namespace
{

struct Receiver
{
    Command& To;
    const ItemModel& Item;
    Ref<UserData>& Update;

    template <class T, class Id>
    bool Add(List<Ref<T>> UserData::* list, Id T::* id, int64_t T::* count) const
    {
        auto record = MakeRef<T>();
        for (const Ref<T>& held : To.User().*list)
            if (held.get()->*id == Id(Item.ItemId))
                *record.get() = *held.get();
        record.get()->*id = Id(Item.ItemId);
        record.get()->*count += Item.ItemCount;
        To.Change(list, record, Update);
        return true;
    }
};

} // namespace

bool Give(Command& command, const ItemModel& item, Ref<UserData>& update)
{
    const Receiver to{command, item, update};
    switch (item.ItemType)
    {
    case MstItemTypeEnum::BasicItem:
        return to.Add(&UserData::BasicItems, &BasicItemData::ItemId, &BasicItemData::ItemCount);
    case MstItemTypeEnum::WeaponMaterial:
        return to.Add(&UserData::WeaponMaterials, &WeaponMaterialData::MaterialId, &WeaponMaterialData::CurrentCnt);
    case MstItemTypeEnum::SpiritMaterial:
        return to.Add(&UserData::SpiritMaterials, &SpiritMaterialData::MaterialId, &SpiritMaterialData::CurrentCnt);
    case MstItemTypeEnum::SpiritAddMaxLvMaterial:
        return to.Add(&UserData::SpiritAddMaxLvMaterials, &SpiritAddMaxLvMaterialData::MaterialId,
            &SpiritAddMaxLvMaterialData::CurrentCnt);
    case MstItemTypeEnum::StarOfFate:
        return to.Add(&UserData::StarOfFates, &StarOfFateData::StyleId, &StarOfFateData::StarOfFateCount);
    case MstItemTypeEnum::PanelPointItem:
        return to.Add(
            &UserData::PanelPointItems, &PanelPointItemData::CharaId, &PanelPointItemData::PanelPointItemCount);
    case MstItemTypeEnum::GachaTicket:
        return to.Add(&UserData::GachaTickets, &GachaTicketData::TicketId, &GachaTicketData::ItemCount);
    case MstItemTypeEnum::Food: return to.Add(&UserData::Foods, &FoodData::FoodId, &FoodData::CurrentCnt);
    case MstItemTypeEnum::QuestTicket:
        return to.Add(&UserData::QuestTickets, &QuestTicketData::QuestTicketId, &QuestTicketData::CurrentCnt);
    default: return false;
    }
}

} // namespace Server
