#include "hub/gear/Equipment.hpp"

#include "data/user/ItemSubParams.hpp"
#include "records/master/common.hpp"
#include "records/user/item_model.hpp"

namespace App
{

namespace
{

// The pieces as requests name them: by their index, with a count and a reason that differ from command to command.
Ref<ItemModel> ItemOf(const WeaponData& weapon, int64_t count = 0, EnumTagType tag = EnumTagType::None)
{
    const auto item = MakeRef<ItemModel>(
        ItemModel{.ItemType = MstItemTypeEnum::Weapon, .ItemId = weapon.WeaponId, .ItemCount = count, .Tag = tag});
    SetWeaponIdx(*item.get(), weapon.UniqueIdx);
    return item;
}
Ref<ItemModel> ItemOf(const AccessoryData& accessory, int64_t count = 0, EnumTagType tag = EnumTagType::None)
{
    const auto item = MakeRef<ItemModel>(ItemModel{
        .ItemType = MstItemTypeEnum::Accessory, .ItemId = accessory.AccessoryId, .ItemCount = count, .Tag = tag});
    SetAccessoryIdx(*item.get(), accessory.UniqueIdx);
    return item;
}
Ref<ItemModel> ItemOf(const SpiritData& spirit, int64_t count = 0)
{
    const auto item = MakeRef<ItemModel>(
        ItemModel{.ItemType = MstItemTypeEnum::Spirit, .ItemId = spirit.SpiritId, .ItemCount = count});
    SetSpiritIdx(*item.get(), spirit.UniqueIdx);
    return item;
}

template <class T, class... Args>
void AddItems(List<Ref<ItemModel>>& items, const List<Ref<T>>& pieces, Args... args)
{
    for (const auto& piece : pieces)
        if (piece)
            items.push_back(ItemOf(*piece.get(), args...));
}

template <class T>
ProtocolLockRequest LockRequest(const Ref<T>& piece, bool isLocked)
{
    ProtocolLockRequest request{.Lock = isLocked};
    request.LockItems = {ItemOf(*piece.get())};
    return request;
}

} // namespace

Routine Equipment::SendWeaponLock(Ref<WeaponData> weapon, CodeCallback callback)
{
    if (weapon)
        co_yield SendForCode(LockRequest(weapon, weapon->IsLock), callback);
}

Routine Equipment::SendSpiritLock(Ref<SpiritData> spirit, bool isLocked, Answered<ProtocolLockResponse> callback)
{
    return Send(LockRequest(spirit, isLocked), {.Ended = std::move(callback)});
}

Routine Equipment::SendAccessoryLock(Ref<AccessoryData> accessory, bool isLocked, CodeCallback callback)
{
    return SendForCode(LockRequest(accessory, isLocked), std::move(callback));
}

Routine Equipment::SendDismantleData(
    List<Ref<WeaponData>> weapons, List<Ref<AccessoryData>> accessories, DismantleCallback callback)
{
    ProtocolItemDismantleRequest request;
    AddItems(request.DismantleItems, weapons, 1, EnumTagType::WeaponDismantle);
    AddItems(request.DismantleItems, accessories, 1, EnumTagType::WeaponDismantle);
    const int32_t count = int32_t(request.DismantleItems.size());
    if (!count)
    {
        callback(0, 0, {});
        co_return;
    }
    const auto tell = [callback, count](const Ref<ProtocolItemDismantleResponse>& answer)
    { callback(answer ? answer->ResCode : 0, count, answer ? answer->UpdateItemList : List<Ref<ItemModel>>()); };
    co_yield Send(std::move(request), {.Ended = {Always, tell}});
}

Routine Equipment::SendSpiritDismantle(List<Ref<SpiritData>> spirits, Answered<ProtocolItemDismantleResponse> callback)
{
    ProtocolItemDismantleRequest request;
    AddItems(request.DismantleItems, spirits, 1);
    if (request.DismantleItems.empty())
        callback(nullptr);
    else
        co_yield Send(std::move(request), {.Ended = callback});
}

Routine Equipment::SendWeaponUpgrade(int64_t weaponUniqueIndex, int64_t recipeId, bool useSupport,
    Ref<ContributionBonus> contributionBonus, Callback<void(int32_t resCode, WeaponUpgradeResult result)> callback)
{
    const auto tell = [callback](const Ref<ProtocolWeaponUpgradeResponse>& answer)
    { callback(answer ? answer->ResCode : 0, answer ? answer->UpgradeResult : WeaponUpgradeResult::UpgradeFailed); };
    return Send(ProtocolWeaponUpgradeRequest{.WeaponUniqueIndex = weaponUniqueIndex,
                    .RecipeId = recipeId,
                    .UseSupport = useSupport,
                    .ContributionBonus = std::move(contributionBonus)},
        {.Ended = {Always, tell}});
}

Routine Equipment::SendWeaponLimitBreak(
    int64_t weaponUniqueIndex, List<Ref<WeaponData>> materials, CodeCallback callback)
{
    ProtocolWeaponLimitBreakRequest request{.LimitBreakWeaponIdx = weaponUniqueIndex};
    AddItems(request.UseItemModels, materials, 1);
    if (!weaponUniqueIndex || request.UseItemModels.empty())
        callback(0);
    else
        co_yield SendForCode(std::move(request), callback);
}

Routine Equipment::SendSpiritUpgrade(int64_t spiritUniqueIndex, std::map<int64_t, int64_t> countsByMaterial,
    Answered<ProtocolSpiritUpgradeResponse> callback)
{
    ProtocolSpiritUpgradeRequest request{.UniqIdx = spiritUniqueIndex};
    for (const auto& [materialId, count] : countsByMaterial)
        request.UseUpgradeMaterialList.push_back(MakeRef<ItemModel>(
            ItemModel{.ItemType = MstItemTypeEnum::SpiritMaterial, .ItemId = materialId, .ItemCount = count}));
    if (spiritUniqueIndex <= 0 || countsByMaterial.empty())
        callback(nullptr);
    else
        co_yield Send(std::move(request), {.Ended = callback});
}

Routine Equipment::SendSpiritLimitBreak(
    int64_t spiritUniqueIndex, List<Ref<SpiritData>> materials, Answered<ProtocolSpiritLimitBreakResponse> callback)
{
    ProtocolSpiritLimitBreakRequest request{.BaseSpiritIdx = spiritUniqueIndex};
    AddItems(request.MaterialSpiritIdxList, materials);
    if (request.MaterialSpiritIdxList.empty())
        callback(nullptr);
    else
        co_yield Send(std::move(request), {.Ended = callback});
}

Routine Equipment::SendSpiritEvolution(
    int64_t spiritUniqueIndex, int32_t evolutionCnt, Answered<ProtocolSpiritEvolutionResponse> callback)
{
    if (spiritUniqueIndex <= 0 || evolutionCnt <= 0)
        callback(nullptr);
    else
        co_yield Send(ProtocolSpiritEvolutionRequest{.BaseSpiritIdx = spiritUniqueIndex, .EvolutionCnt = evolutionCnt},
            {.Ended = callback});
}

Routine Equipment::SendSpiritAddMaxLv(int64_t spiritUniqueIndex, int64_t materialId, int32_t materialCnt,
    Answered<ProtocolSpiritAddMaxLvResponse> callback)
{
    if (spiritUniqueIndex <= 0 || materialId <= 0 || materialCnt <= 0)
        callback(nullptr);
    else
        co_yield Send(
            ProtocolSpiritAddMaxLvRequest{
                .BaseSpiritIdx = spiritUniqueIndex, .UseMaterialId = materialId, .UseMaterialCnt = materialCnt},
            {.Ended = callback});
}

Routine Equipment::SendMagicStoneGenerate(int64_t recipeId, int64_t count, ItemsCallback callback)
{
    const auto tell = [callback](const Ref<ProtocolGenerateMagicStoneResponse>& answer)
    { callback(answer->ResCode, answer->GetItemList); };
    return Send(ProtocolGenerateMagicStoneRequest{.RecipeId = recipeId, .Count = count}, {.Told = {Always, tell}});
}

Routine Equipment::SendMagicStoneRecycle(int64_t recipeId, List<Ref<MagicStoneData>> stones, ItemsCallback callback)
{
    const auto tell = [callback](const Ref<ProtocolRecycleMagicStoneResponse>& answer)
    { callback(answer->ResCode, answer->GetItemList); };
    ProtocolRecycleMagicStoneRequest request{.RecipeId = recipeId};
    request.MagicStoneDatas = std::move(stones);
    return Send(std::move(request), {.Told = {Always, tell}});
}

Routine Equipment::SendMagicStoneSet(List<Ref<MagicStoneSetting>> settings, CodeCallback callback)
{
    ProtocolSetMagicStoneRequest request;
    request.MagicStoneSettings = std::move(settings);
    const auto tell = [callback](const Ref<ProtocolSetMagicStoneResponse>& answer) { callback(answer->ResCode); };
    return Send(std::move(request), {.Told = {Always, tell}});
}

} // namespace App
