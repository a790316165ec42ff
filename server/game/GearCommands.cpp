#include "data/rules/spirit/CalcSpiritDismantle.hpp"
#include "data/rules/weapon/CalcWeaponDismantle.hpp"
#include "data/user/Clone.hpp"
#include "data/user/ItemSubParams.hpp"
#include "data/user/UserDataExtensions.hpp"
#include "data/user/UserDataMerge.hpp"
#include "records/master/common.hpp"
#include "records/master/item.hpp"
#include "records/master/weapon.hpp"
#include "records/protocol/gear.hpp"
#include "records/user/gear.hpp"
#include "records/user/item_model.hpp"
#include "records/user/party.hpp"
#include "server/game/Items.hpp"
#include "server/game/Missions.hpp"

namespace Server
{

namespace
{

// Changes a copy of the piece that the item names, in the player's data and in the answer. False when it isn't there.
template <class F>
bool ChangePiece(Command& command, const ItemModel& item, Ref<UserData>& update, F&& change)
{
    const auto run = [&](auto list, const auto& held)
    {
        if (!held)
            return false;
        const auto piece = Clone(held);
        if (!change(*piece.get()))
            return false;
        command.Change(list, piece, update);
        return true;
    };
    const int64_t id = UniqueIdxOf(item);
    switch (item.ItemType)
    {
    case MstItemTypeEnum::Weapon: return run(&UserData::Weapons, GetWeaponData(&command.User(), id));
    case MstItemTypeEnum::Spirit: return run(&UserData::Spirits, GetSpiritData(&command.User(), id));
    case MstItemTypeEnum::Accessory: return run(&UserData::Accessorys, GetAccessoryData(&command.User(), id));
    default: return false;
    }
}

void Lock(Command& command, const ProtocolLockRequest& request, ProtocolLockResponse& response)
{
    for (const auto& item : request.LockItems)
        if (!item
            || !ChangePiece(command, *item.get(), response.UpdateUserData,
                [&](auto& piece)
                {
                    piece.IsLock = request.Lock;
                    return true;
                }))
            return command.Refuse();
}

// What goes away comes back as materials; trinkets are sold.
void Dismantle(Command& command, const ProtocolItemDismantleRequest& request, ProtocolItemDismantleResponse& response)
{
    const MasterdataAccessor& master = command.Master();
    List<CalcWeaponDismantle::Setting> weapons;
    auto spirits = List<Ref<SpiritData>>::Empty();
    int64_t gold = 0;
    for (const auto& item : request.DismantleItems)
    {
        const int64_t piece = item ? UniqueIdxOf(*item.get()) : 0;
        const auto weapon = GetWeaponData(&command.User(), piece);
        const auto spirit = GetSpiritData(&command.User(), piece);
        const auto accessory = GetAccessoryData(&command.User(), piece);
        if (!item || !Take(command, *item.get(), response.UpdateUserData))
            return command.Refuse();
        if (item->ItemType == MstItemTypeEnum::Spirit)
            spirits.push_back(spirit);
        else if (const auto kind = weapon ? master.Get<MstWeaponRecord>().Get(weapon->WeaponId) : nullptr)
            weapons.push_back({.WeaponId = weapon->WeaponId,
                .Rarity = kind->RarityId,
                .UpgradeCnt = weapon->UpgradeCnt,
                .Grade = weapon->Grade,
                .LimitBreakCount = weapon->LimitBreakCnt});
        else if (const auto trinket =
                     accessory ? master.Get<MstAccessoryRecord>().Get(accessory->AccessoryId) : nullptr)
            gold += trinket->SellingPrice;
    }
    auto items = CalcWeaponDismantle::GetResult(master, weapons);
    if (items.IsAbsent())
        return command.Refuse();
    for (const auto& item : CalcSpiritDismantle::CalcResult(master, spirits))
        items.push_back(item);
    if (gold)
        items.push_back(MakeRef<ItemModel>(ItemModel{
            .ItemType = MstItemTypeEnum::BasicItem, .ItemId = int64_t(MstBasicItemIdEnum::Gold), .ItemCount = gold}));
    if (!Give(command, items, response.UpdateUserData))
        return command.Refuse();
    response.UpdateItemList = items;
    CountMissions(command, MstMissionActionTypeEnum::WeaponDis, int64_t(weapons.size()), response.UpdateUserData);
    CountMissions(command, MstMissionActionTypeEnum::SpiritDis, int64_t(spirits.size()), response.UpdateUserData);
}

} // namespace

void AddGearCommands(GameServer& game)
{
    game.On(GameServer::Access::Player, Lock);
    game.On(GameServer::Access::Player, Dismantle);
}

} // namespace Server
