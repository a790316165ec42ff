#pragma once
#include "hub/HubBase.hpp"
#include "records/protocol/gear.hpp"
#include "records/protocol/growth.hpp"
#include "records/user/gear.hpp"

#include <map>

namespace App
{

// Weapons, accessories, spirits and stones: everything that the workshops do to them. Each command gives the server's
// answer, or none: there was nothing to do, or no answer came.
class Equipment : public virtual HubBase
{
public:
    // ---- whatever the player wants to keep

    // As its own flag says, so it takes a Clone with the new one.
    AnswerTo<ProtocolLockRequest> SendWeaponLock(Ref<WeaponData> weapon);
    AnswerTo<ProtocolLockRequest> SendSpiritLock(Ref<SpiritData> spirit, bool isLocked);
    AnswerTo<ProtocolLockRequest> SendAccessoryLock(Ref<AccessoryData> accessory, bool isLocked);

    // ---- what goes away

    AnswerTo<ProtocolItemDismantleRequest> SendDismantleData(
        List<Ref<WeaponData>> weapons, List<Ref<AccessoryData>> accessories);
    AnswerTo<ProtocolItemDismantleRequest> SendSpiritDismantle(List<Ref<SpiritData>> spirits);

    // ---- weapons

    using WeaponUpgradeResult = ProtocolWeaponUpgradeResponse::WeaponUpgradeResult;
    AnswerTo<ProtocolWeaponUpgradeRequest> SendWeaponUpgrade(
        int64_t weaponUniqueIndex, int64_t recipeId, bool useSupport, Ref<ContributionBonus> contributionBonus);
    AnswerTo<ProtocolWeaponLimitBreakRequest> SendWeaponLimitBreak(
        int64_t weaponUniqueIndex, List<Ref<WeaponData>> materials);

    // ---- spirits

    AnswerTo<ProtocolSpiritUpgradeRequest> SendSpiritUpgrade(
        int64_t spiritUniqueIndex, std::map<int64_t, int64_t> countsByMaterial);
    AnswerTo<ProtocolSpiritLimitBreakRequest> SendSpiritLimitBreak(
        int64_t spiritUniqueIndex, List<Ref<SpiritData>> materials);
    AnswerTo<ProtocolSpiritEvolutionRequest> SendSpiritEvolution(int64_t spiritUniqueIndex, int32_t evolutionCnt);
    AnswerTo<ProtocolSpiritAddMaxLvRequest> SendSpiritAddMaxLv(
        int64_t spiritUniqueIndex, int64_t materialId, int32_t materialCnt);

    // ---- magic stones

    AnswerTo<ProtocolGenerateMagicStoneRequest> SendMagicStoneGenerate(int64_t recipeId, int64_t count);
    AnswerTo<ProtocolRecycleMagicStoneRequest> SendMagicStoneRecycle(
        int64_t recipeId, List<Ref<MagicStoneData>> stones);
    AnswerTo<ProtocolSetMagicStoneRequest> SendMagicStoneSet(List<Ref<MagicStoneSetting>> settings);
};

} // namespace App
