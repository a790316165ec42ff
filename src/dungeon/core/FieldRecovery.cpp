/*
 * Heals the crew: with a flask, by raising one at random, by helping the weakest or all at once.
 * Each way picks its units from the current party and ends in the RecoverUnit that takes a unit,
 * which changes the HP, writes the status into a valid exploration and tells the gauges. Without a
 * party nobody is healed, and the result is empty, Position::Max or 0.
 */
#include "dungeon/core/FieldRecovery.hpp"

#include "data/queries/LotterySource.hpp"
#include "data/user/DungeonExploringExtensions.hpp"
#include "dungeon/core/FieldMenus.hpp"
#include "dungeon/Dungeon.hpp"
#include "dungeon/hud/DungeonHpGaugeList.hpp"
#include "hub/quest/PlayingQuest.hpp"
#include "records/master/dungeon.hpp"

#include <algorithm>

namespace App
{

using Position = MstPartyUnitPositionEnum;

namespace
{

// Rates count in ten-thousandths: 10000 heals by the whole maximum, 2500 by a quarter.
constexpr int64_t Whole = 10000;

struct Patient
{
    // Max together with an empty unit stands for nobody.
    Position Place = Position::Max;
    Ref<ClientPartyUnitData> Unit;
};

std::vector<Patient> FindUnits(const ClientPartyData* party, bool isStanding)
{
    std::vector<Patient> found;
    if (party)
        for (const auto& [position, unit] : party->Units)
            if (unit && unit->IsValid() && (unit->Status->Hp > 0) == isStanding)
                found.push_back({position, unit});
    return found;
}

// What somebody wears counts for the place where they stand.
int64_t CalcMaxHp(ClientPartyUnitData& unit, Position position)
{
    // The unit takes on the place only for this calculation and gets its own back afterwards.
    const Position own = std::exchange(unit.Position, position);
    const int64_t maxHp = PlayingQuest::CalcMaxHp(unit);
    unit.Position = own;
    return maxHp;
}

} // namespace

// ---- one of them

std::optional<HpGaugeSetting> FieldRecovery::RecoverUnit(Position position, ClientPartyUnitData* unit, int64_t rate)
{
    if (!unit || !unit->Status)
        return {};
    CharaStatusData& status = *unit->Status;
    const int64_t maxHp = CalcMaxHp(*unit, position);
    // At least 1, as clamp needs an upper bound that is not below the lower one.
    const int64_t most = std::max<int64_t>(PlayingQuest::AdjustMaxHp(maxHp, &status), 1);
    // The rate applies to the plain maximum, the cap to the adjusted one. With 100 HP, a maximum
    // of 1000 and a rate of 2500, the sum is 350; an adjusted maximum of 300 cuts it to 300.
    status.Hp = std::clamp<int64_t>(status.Hp + rate * maxHp / Whole, 1, most);
    if (const auto quest = Hub<PlayingQuest>(); quest->IsValidDungeonExploring())
        SetCharaStatusData(*quest->DungeonExploring, unit->Status);
    const auto healed = HpGaugeSetting::Of(*unit);
    Tell(_prefabs.HpGaugeList, &DungeonHpGaugeList::Recover, healed);
    return healed;
}

std::optional<HpGaugeSetting> FieldRecovery::UseSupportItem(Position position)
{
    const auto party = OnGetClientPartyData();
    if (!party)
        return {};
    const auto& flasks = party->SupportItem.Items;
    const auto flask = std::ranges::find_if(flasks, [](const auto& item) { return item && item->Current > 0; });
    if (flask == flasks.end())
        return {};
    --(*flask)->Current;
    std::optional<HpGaugeSetting> healed;
    if (const auto row = Master().Get<MstItemPartySupportRecord>().Get((*flask)->Id))
        healed = RecoverUnit(position, party->GetUnit(position), row->ParamValue);
    // Saved once the count has gone down, so that the run and the number on the gauges agree.
    Hub<PlayingQuest>()->SetDungeonExploringSupportItem(party->SupportItem);
    Dungeon<FieldMenus>()->UpdateInventorySupportItem();
    return healed;
}

Position FieldRecovery::RandomRevival()
{
    const auto party = OnGetClientPartyData();
    const auto fallen = FindUnits(party, false);
    if (fallen.empty())
        return Position::Max;
    const Patient& lucky = fallen[size_t(LotteryUtil::NextInt(0, int32_t(fallen.size())))];
    // FindUnits has already read this unit's status, so the result is set and can be used below.
    const auto healed = RecoverUnit(lucky.Place, lucky.Unit, Whole);
    Tell(_prefabs.HpGaugeList, &DungeonHpGaugeList::Revival, party->Units, *healed);
    return lucky.Place;
}

Position FieldRecovery::RecoverUnit(int64_t rate)
{
    Patient weakest;
    float least = 1;
    for (const Patient& patient : FindUnits(OnGetClientPartyData(), true))
    {
        const int64_t hp = patient.Unit->Status->Hp, maxHp = CalcMaxHp(*patient.Unit, patient.Place);
        const float share = float(hp) / float(maxHp);
        // Who is at the adjusted maximum is passed over, even at 600 of 1000. Among the others the
        // smallest share wins, 0.3 before 0.5, and the first one on a tie.
        if (hp >= PlayingQuest::AdjustMaxHp(maxHp, patient.Unit->Status) || share >= least)
            continue;
        least = share;
        weakest = patient;
    }
    // If nobody needs healing the unit is empty, the call does nothing, and Max is returned.
    RecoverUnit(weakest.Place, weakest.Unit, rate);
    return weakest.Place;
}

// ---- all of them

void FieldRecovery::RecoverAllUnit(int64_t rate)
{
    // The fallen are left out, since healing lifts HP to at least 1 and would raise them.
    for (const Patient& patient : FindUnits(OnGetClientPartyData(), true))
        RecoverUnit(patient.Place, patient.Unit, rate);
}

int32_t FieldRecovery::GetPartyLv() const
{
    const auto party = OnGetClientPartyData();
    return party ? party->GetPartyLv() : 0;
}

List<int64_t> FieldRecovery::GetPartyCharaIds() const
{
    const auto party = OnGetClientPartyData();
    return party ? party->GetCharaIds() : List<int64_t>::Empty();
}

} // namespace App
