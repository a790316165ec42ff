#pragma once
#include "hub/HubBase.hpp"
#include "records/protocol/gear.hpp"
#include "records/protocol/growth.hpp"
#include "records/user/gear.hpp"

#include <map>

namespace App
{

// Weapons, accessories, spirits and stones: everything that the workshops do to them. A command with nothing to do
// hands back at once what it hands back without an answer: 0, or none.
class Equipment : public virtual HubBase
{
public:
    using CodeCallback = Callback<void(int32_t resCode)>;

    // ---- whatever the player wants to keep

    // As its own flag says, so it takes a Clone with the new one.
    Routine SendWeaponLock(Ref<WeaponData> weapon, CodeCallback callback);
    Routine SendSpiritLock(Ref<SpiritData> spirit, bool isLocked, Answered<ProtocolLockResponse> callback);
    Routine SendAccessoryLock(Ref<AccessoryData> accessory, bool isLocked, CodeCallback callback);

    // ---- what goes away

    using DismantleCallback = Callback<void(int32_t resCode, int32_t sentCount, List<Ref<ItemModel>> gained)>;
    Routine SendDismantleData(
        List<Ref<WeaponData>> weapons, List<Ref<AccessoryData>> accessories, DismantleCallback callback);
    Routine SendSpiritDismantle(List<Ref<SpiritData>> spirits, Answered<ProtocolItemDismantleResponse> callback);

    // ---- weapons

    using WeaponUpgradeResult = ProtocolWeaponUpgradeResponse::WeaponUpgradeResult;
    Routine SendWeaponUpgrade(int64_t weaponUniqueIndex, int64_t recipeId, bool useSupport,
        Ref<ContributionBonus> contributionBonus, Callback<void(int32_t resCode, WeaponUpgradeResult result)> callback);
    Routine SendWeaponLimitBreak(int64_t weaponUniqueIndex, List<Ref<WeaponData>> materials, CodeCallback callback);

    // ---- spirits

    Routine SendSpiritUpgrade(int64_t spiritUniqueIndex, std::map<int64_t, int64_t> countsByMaterial,
        Answered<ProtocolSpiritUpgradeResponse> callback);
    Routine SendSpiritLimitBreak(int64_t spiritUniqueIndex, List<Ref<SpiritData>> materials,
        Answered<ProtocolSpiritLimitBreakResponse> callback);
    Routine SendSpiritEvolution(
        int64_t spiritUniqueIndex, int32_t evolutionCnt, Answered<ProtocolSpiritEvolutionResponse> callback);
    Routine SendSpiritAddMaxLv(int64_t spiritUniqueIndex, int64_t materialId, int32_t materialCnt,
        Answered<ProtocolSpiritAddMaxLvResponse> callback);

    // ---- magic stones; these tell nobody when no answer came

    using ItemsCallback = Callback<void(int32_t resCode, List<Ref<ItemModel>> items)>;
    Routine SendMagicStoneGenerate(int64_t recipeId, int64_t count, ItemsCallback callback);
    Routine SendMagicStoneRecycle(int64_t recipeId, List<Ref<MagicStoneData>> stones, ItemsCallback callback);
    Routine SendMagicStoneSet(List<Ref<MagicStoneSetting>> settings, CodeCallback callback);
};

} // namespace App
