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

// What goes away comes back as materials; trinkets are sold.
class Dismantling
{
public:
    Dismantling(Command& command, ProtocolItemDismantleResponse& response) : _command(command), _response(response) {}

    bool Take(const ItemModel& item)
    {
        const MasterdataAccessor& master = _command.Master();
        return ChangePiece(_command, item, _response.UpdateUserData,
            [&](auto& piece)
            {
                if (piece.IsLock || piece.Delete)
                    return false;
                piece.Delete = 1;
                TakeOff(item.ItemType, piece.UniqueIdx);
                if constexpr (std::is_same_v<decltype(piece), WeaponData&>)
                {
                    if (const auto row = master.Get<MstWeaponRecord>().Get(piece.WeaponId))
                        _weapons.push_back({.WeaponId = piece.WeaponId,
                            .Rarity = row->RarityId,
                            .UpgradeCnt = piece.UpgradeCnt,
                            .Grade = piece.Grade,
                            .LimitBreakCount = piece.LimitBreakCnt});
                }
                else if constexpr (std::is_same_v<decltype(piece), AccessoryData&>)
                {
                    if (const auto row = master.Get<MstAccessoryRecord>().Get(piece.AccessoryId))
                        _gold += row->SellingPrice;
                }
                else
                    _spirits.push_back(MakeRef<SpiritData>(piece));
                return true;
            });
    }
    bool Finish()
    {
        auto items = CalcWeaponDismantle::GetResult(_command.Master(), _weapons);
        if (items.IsAbsent())
            return false;
        for (const auto& item : CalcSpiritDismantle::CalcResult(_command.Master(), _spirits))
            items.push_back(item);
        if (_gold)
            items.push_back(MakeRef<ItemModel>(ItemModel{.ItemType = MstItemTypeEnum::BasicItem,
                .ItemId = int64_t(MstBasicItemIdEnum::Gold),
                .ItemCount = _gold}));
        for (const auto& item : items)
            if (!Give(_command, *item.get(), _response.UpdateUserData))
                return false;
        _response.UpdateItemList = items;
        DeleteUserDataRecord(_command.User());
        return true;
    }

private:
    void TakeOff(MstItemTypeEnum type, int64_t uniqueIdx)
    {
        int64_t PartyCharaData::* const place = type == MstItemTypeEnum::Weapon ? &PartyCharaData::WeaponUniqueIdx
            : type == MstItemTypeEnum::Spirit                                   ? &PartyCharaData::SpiritUniqueIdx
                                                                                : &PartyCharaData::AccessoryUniqueIdx;
        for (const auto& unit : List<Ref<PartyCharaData>>(_command.User().PartyCharas))
            if (unit.get()->*place == uniqueIdx)
            {
                const auto changed = MakeRef<PartyCharaData>(*unit.get());
                changed.get()->*place = 0;
                _command.Change(&UserData::PartyCharas, changed, _response.UpdateUserData);
            }
    }

    Command& _command;
    ProtocolItemDismantleResponse& _response;
    List<CalcWeaponDismantle::Setting> _weapons;
    List<Ref<SpiritData>> _spirits = List<Ref<SpiritData>>::Empty();
    int64_t _gold = 0;
};

void Dismantle(Command& command, const ProtocolItemDismantleRequest& request, ProtocolItemDismantleResponse& response)
{
    Dismantling work(command, response);
    for (const auto& item : request.DismantleItems)
        if (!item || !work.Take(*item.get()))
            return command.Refuse();
    if (!work.Finish())
        command.Refuse();
}

} // namespace

void AddGearCommands(GameServer& game)
{
    game.On(GameServer::Access::Player, Lock);
    game.On(GameServer::Access::Player, Dismantle);
}

} // namespace Server
