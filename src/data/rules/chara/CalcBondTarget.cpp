/*
 * Turns the bond targets of played scenes into bond gains. Calc goes through the scene sets in
 * order, picks main or sub points by the type of the scene, and feeds each target's points through
 * CalcBond into one Result. CurrentBond links the steps: it reads that Result before the player's
 * records, so several targets for one bond build on each other and share its cap.
 */
#include "data/rules/chara/CalcBondTarget.hpp"

#include "data/rules/chara/CalcBond.hpp"
#include "data/rules/common/Find.hpp"
#include "data/rules/drama/DramaConditions.hpp"
#include "records/master/drama.hpp"

namespace Shared::CalcBondTarget
{

namespace
{

// The bond to go on from: as the gains so far have left it, as the player has it, or a new one.
WorldLayerBondData CurrentBond(
    const CalcBond::Result& result, const Setting& setting, int64_t charaId, int64_t worldLayerId)
{
    // The gains must be asked first. Starting from the player's record again would lose the
    // earlier points, because Add replaces the bond in the entry.
    if (const auto gain = CalcBond::GetResultWorldLayerBondData(result, charaId, worldLayerId))
        return *gain->WorldLayerBondData;
    const auto* owned = FindFirst(setting.WorldLayerBonds,
        [&](const auto& bond) { return bond.CharaId == charaId && bond.WorldLayerId == worldLayerId; });
    // A bond the player doesn't have yet starts with its ids set, since Add and the lookups go by
    // them.
    return owned ? *owned : WorldLayerBondData{.CharaId = charaId, .WorldLayerId = worldLayerId};
}

CharaBondData CurrentBond(const CalcBond::Result& result, const Setting& setting, int64_t charaId)
{
    if (const auto gain = CalcBond::GetResultCharaBondData(result, charaId))
        return *gain->CharaBondData;
    const auto* owned = FindFirst(setting.CharaBonds, [&](const auto& bond) { return bond.CharaId == charaId; });
    return owned ? *owned : CharaBondData{.CharaId = charaId};
}

} // namespace

CalcBond::Result Calc(const MasterdataAccessor& master, const Setting& setting)
{
    CalcBond::Result result;
    // One absent list is enough to give an empty result; a list that is present but has no rows
    // doesn't stop the calculation.
    if (setting.SceneSets.IsAbsent() || setting.WorldLayerBonds.IsAbsent() || setting.CharaBonds.IsAbsent())
        return result;
    const int64_t maxMain = CalcBond::GetMaxMainBondPoint(master), maxSub = CalcBond::GetMaxSubBondPoint(master);
    const auto targets = master.Get<MstDramaBondTargetRecord>();

    for (const auto& set : setting.SceneSets)
    {
        const auto scene = set->DramaSceneId > 0 ? master.Get<MstDramaSceneRecord>().Get(set->DramaSceneId) : nullptr;
        if (!scene)
            continue;
        const bool isMain = CalcBond::IsMainPointSceneType(master, scene->SceneType);
        const int64_t worldLayerId = GetWorldLayerId(scene, master);
        // Main points belong to a world layer, so a main scene without one adds nothing. Sub
        // points don't need it.
        if (isMain && worldLayerId < 1)
            continue;
        for (const int64_t targetId : set->DramaBondTargetIds)
        {
            const auto target = FindBy(targets, &MstDramaBondTargetRecord::Id, targetId);
            if (!target)
                continue;
            if (isMain)
            {
                // With a cap of 100 and a bond at 90, targets of 8 and 5 points give 98, then 100:
                // 13 requested, 10 real. An id listed twice counts twice.
                const auto bond = CurrentBond(result, setting, target->CharaId, worldLayerId);
                CalcBond::Add(result, CalcBond::AddWorldLayerBond(&bond, target->Point, maxMain));
            }
            else
            {
                const auto bond = CurrentBond(result, setting, target->CharaId);
                CalcBond::Add(result, CalcBond::AddCharaBond(&bond, target->Point, maxSub));
            }
        }
    }
    return result;
}

} // namespace Shared::CalcBondTarget
