#include "data/user/Clone.hpp"
#include "data/user/ItemModelExtensions.hpp"
#include "data/user/UserDataExtensions.hpp"
#include "records/master/common.hpp"
#include "records/protocol/gear.hpp"
#include "records/user/gear.hpp"
#include "server/game/GameServer.hpp"

namespace Server
{

namespace
{

int64_t UniqueIdxOf(const ItemModel& item)
{
    const EnumSubParamType key = item.ItemType == MstItemTypeEnum::Weapon ? EnumSubParamType::WeaponIdx
        : item.ItemType == MstItemTypeEnum::Spirit                        ? EnumSubParamType::SpiritIdx
                                                                          : EnumSubParamType::AccessoryIdx;
    const auto found = item.SubParamDic.find(key);
    return found == item.SubParamDic.end() ? 0 : std::atoll(found->second.c_str());
}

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

} // namespace

void AddGearCommands(GameServer& game) { game.On(GameServer::Access::Player, Lock); }

} // namespace Server
