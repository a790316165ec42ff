/*
 * Turns weapons, accessories, spirits and stones into requests for the server. ItemOf describes
 * one piece, AddItems gathers a list of them, and each command hands its finished request to Ask.
 * The commands change none of the pieces themselves. Many of them first test their indices, counts
 * or lists and return null without asking when there is nothing to do.
 */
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
    // ItemId gives only the kind, so two weapons of one kind look alike until the index is set
    // below.
    const auto item = MakeRef<ItemModel>(
        ItemModel{.ItemType = MstItemTypeEnum::Weapon, .ItemId = weapon.WeaponId, .ItemCount = count, .Tag = tag});
    SetWeaponIdx(*item, weapon.UniqueIdx);
    return item;
}
Ref<ItemModel> ItemOf(const AccessoryData& accessory, int64_t count = 0, EnumTagType tag = EnumTagType::None)
{
    const auto item = MakeRef<ItemModel>(ItemModel{
        .ItemType = MstItemTypeEnum::Accessory, .ItemId = accessory.AccessoryId, .ItemCount = count, .Tag = tag});
    SetAccessoryIdx(*item, accessory.UniqueIdx);
    return item;
}
// Takes no tag, unlike the other two, so spirits can be passed to AddItems with a count at most.
Ref<ItemModel> ItemOf(const SpiritData& spirit, int64_t count = 0)
{
    const auto item = MakeRef<ItemModel>(
        ItemModel{.ItemType = MstItemTypeEnum::Spirit, .ItemId = spirit.SpiritId, .ItemCount = count});
    SetSpiritIdx(*item, spirit.UniqueIdx);
    return item;
}

// The type of the piece picks the ItemOf overload, and the extra arguments are used again for each
// piece: weapons with 1 and a tag become ItemOf(*piece, 1, tag) every time. Null pieces are
// skipped, so a list of nothing but nulls leaves items as it was.
template <class T, class... Args>
void AddItems(List<Ref<ItemModel>>& items, const List<Ref<T>>& pieces, Args... args)
{
    for (const auto& piece : pieces)
        if (piece)
            items.push_back(ItemOf(*piece, args...));
}

template <class T>
ProtocolLockRequest LockRequest(const Ref<T>& piece, bool isLocked)
{
    ProtocolLockRequest request{.Lock = isLocked};
    // The count stays at its default of 0, since the index alone says which piece is meant. The
    // piece is read here and must not be null.
    request.LockItems = {ItemOf(*piece)};
    return request;
}

} // namespace

AnswerTo<ProtocolLockRequest> Equipment::SendWeaponLock(Ref<WeaponData> weapon)
{
    if (!weapon)
        return nullptr;
    return Ask(LockRequest(weapon, weapon->IsLock));
}

AnswerTo<ProtocolLockRequest> Equipment::SendSpiritLock(Ref<SpiritData> spirit, bool isLocked)
{
    return Ask(LockRequest(spirit, isLocked));
}

AnswerTo<ProtocolLockRequest> Equipment::SendAccessoryLock(Ref<AccessoryData> accessory, bool isLocked)
{
    return Ask(LockRequest(accessory, isLocked));
}

AnswerTo<ProtocolItemDismantleRequest> Equipment::SendDismantleData(
    List<Ref<WeaponData>> weapons, List<Ref<AccessoryData>> accessories)
{
    ProtocolItemDismantleRequest request;
    // Weapons and accessories share one list and one tag, so a single request covers both, and
    // ItemType tells them apart.
    AddItems(request.DismantleItems, weapons, 1, EnumTagType::WeaponDismantle);
    AddItems(request.DismantleItems, accessories, 1, EnumTagType::WeaponDismantle);
    // Tests the finished list and not the arguments, so lists that held only null pieces count as
    // nothing to do as well.
    if (request.DismantleItems.empty())
        return nullptr;
    return Ask(std::move(request));
}

AnswerTo<ProtocolItemDismantleRequest> Equipment::SendSpiritDismantle(List<Ref<SpiritData>> spirits)
{
    ProtocolItemDismantleRequest request;
    // A count of 1 for each spirit, and no tag, as the ItemOf for spirits has none.
    AddItems(request.DismantleItems, spirits, 1);
    if (request.DismantleItems.empty())
        return nullptr;
    return Ask(std::move(request));
}

AnswerTo<ProtocolWeaponUpgradeRequest> Equipment::SendWeaponUpgrade(
    int64_t weaponUniqueIndex, int64_t recipeId, bool useSupport, Ref<ContributionBonus> contributionBonus)
{
    return Ask(ProtocolWeaponUpgradeRequest{.WeaponUniqueIndex = weaponUniqueIndex,
        .RecipeId = recipeId,
        .UseSupport = useSupport,
        .ContributionBonus = std::move(contributionBonus)});
}

AnswerTo<ProtocolWeaponLimitBreakRequest> Equipment::SendWeaponLimitBreak(
    int64_t weaponUniqueIndex, List<Ref<WeaponData>> materials)
{
    ProtocolWeaponLimitBreakRequest request{.LimitBreakWeaponIdx = weaponUniqueIndex};
    AddItems(request.UseItemModels, materials, 1);
    // An index of 0 names no weapon. The test has to wait until the list is built, because null
    // materials drop out only there.
    if (!weaponUniqueIndex || request.UseItemModels.empty())
        return nullptr;
    return Ask(std::move(request));
}

AnswerTo<ProtocolSpiritUpgradeRequest> Equipment::SendSpiritUpgrade(
    int64_t spiritUniqueIndex, std::map<int64_t, int64_t> countsByMaterial)
{
    ProtocolSpiritUpgradeRequest request{.UniqIdx = spiritUniqueIndex};
    // Materials are counted by kind and have no index of their own: 3 of material 7 and 1 of
    // material 9 become two entries with the counts 3 and 1.
    for (const auto& [materialId, count] : countsByMaterial)
        request.UseUpgradeMaterialList.push_back(MakeRef<ItemModel>(
            ItemModel{.ItemType = MstItemTypeEnum::SpiritMaterial, .ItemId = materialId, .ItemCount = count}));
    if (spiritUniqueIndex <= 0 || countsByMaterial.empty())
        return nullptr;
    return Ask(std::move(request));
}

AnswerTo<ProtocolSpiritLimitBreakRequest> Equipment::SendSpiritLimitBreak(
    int64_t spiritUniqueIndex, List<Ref<SpiritData>> materials)
{
    ProtocolSpiritLimitBreakRequest request{.BaseSpiritIdx = spiritUniqueIndex};
    // No count is given, so each entry carries 0 and is named by its index.
    AddItems(request.MaterialSpiritIdxList, materials);
    if (request.MaterialSpiritIdxList.empty())
        return nullptr;
    return Ask(std::move(request));
}

AnswerTo<ProtocolSpiritEvolutionRequest> Equipment::SendSpiritEvolution(int64_t spiritUniqueIndex, int32_t evolutionCnt)
{
    // Both values must be at least 1, so an evolution by 0 steps never reaches the server.
    if (spiritUniqueIndex <= 0 || evolutionCnt <= 0)
        return nullptr;
    return Ask(ProtocolSpiritEvolutionRequest{.BaseSpiritIdx = spiritUniqueIndex, .EvolutionCnt = evolutionCnt});
}

AnswerTo<ProtocolSpiritAddMaxLvRequest> Equipment::SendSpiritAddMaxLv(
    int64_t spiritUniqueIndex, int64_t materialId, int32_t materialCnt)
{
    if (spiritUniqueIndex <= 0 || materialId <= 0 || materialCnt <= 0)
        return nullptr;
    return Ask(ProtocolSpiritAddMaxLvRequest{
        .BaseSpiritIdx = spiritUniqueIndex, .UseMaterialId = materialId, .UseMaterialCnt = materialCnt});
}

AnswerTo<ProtocolGenerateMagicStoneRequest> Equipment::SendMagicStoneGenerate(int64_t recipeId, int64_t count)
{
    return Ask(ProtocolGenerateMagicStoneRequest{.RecipeId = recipeId, .Count = count});
}

AnswerTo<ProtocolRecycleMagicStoneRequest> Equipment::SendMagicStoneRecycle(
    int64_t recipeId, List<Ref<MagicStoneData>> stones)
{
    ProtocolRecycleMagicStoneRequest request{.RecipeId = recipeId};
    // The stones travel as whole records and not as ItemModel entries, and an empty list is sent
    // like any other.
    request.MagicStoneDatas = std::move(stones);
    return Ask(std::move(request));
}

AnswerTo<ProtocolSetMagicStoneRequest> Equipment::SendMagicStoneSet(List<Ref<MagicStoneSetting>> settings)
{
    ProtocolSetMagicStoneRequest request;
    request.MagicStoneSettings = std::move(settings);
    return Ask(std::move(request));
}

} // namespace App
