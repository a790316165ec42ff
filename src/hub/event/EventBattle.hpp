// Battles that an event lays out by itself: against the great foes before the wall, and against the season's.
#pragma once
#include "data/rules/party/MstPartyUnitPositionEnumExtensions.hpp"
#include "hub/battle/BattleBasicData.hpp"
#include "hub/party/PartyEditQuestInfo.hpp"

#include <algorithm>

namespace App
{

struct EventBattleSetting
{
    PartyEditQuestInfo QuestInfo;
    Ref<ClientPartyData> PartyData;
    int64_t BattleSettingId = 0;
    int64_t EnemySetId = 0;
    int32_t Lv = 1;
    int64_t FixedExp = 0, FixedGold = 0;
    MstEventTypeEnum RewardEventType = MstEventTypeEnum::Normal; // whose items count among what victory brings
};
// What both have in common. None without a party, a place to fight or enemies: there is nothing to fight then.
Ref<BattleBasicData> CreateEventBattle(const EventBattleSetting& setting);

// ---- abilities for those whom the event favours: rows name a style or a piece of gear, and a set of abilities for it

template <class Bonus>
int64_t GetAbilitySettingId(const Bonus& row) // dungeons of events have no other setting
{
    if constexpr (requires { row.BonusAbilitySettingId; })
        return row.BonusAbilitySettingId;
    else
        return row.BonusSettingId;
}

template <class Ability>
void AddBonusAbilities(BattleBasicData& battle, int64_t abilitySettingId, int64_t styleId)
{
    if (abilitySettingId > 0)
        for (const Ability& row : MasterdataAccessor::Instance().Get<Ability>().Each(abilitySettingId))
            if (row.BonusAbilityId > 0)
                battle.AddAbility(row.BonusAbilityId, 0, ActorGroup::Max, styleId, false, 0);
}

// For everybody in front whom one of the set's rows means, by that row. `isMeant` is asked with the row and the unit.
template <class Ability, class Bonus, class F>
void AddBonusAbilities(BattleBasicData& battle, int64_t bonusSetId, F&& isMeant)
{
    const auto rows =
        bonusSetId > 0 ? MasterdataAccessor::Instance().Get<Bonus>().Each(bonusSetId) : MasterRowSet<Bonus>();
    for (const auto& [position, unit] : battle.PartyData->Units)
    {
        if (!unit || !unit->Style || IsSub(position))
            continue;
        const auto row = std::find_if(rows.begin(), rows.end(), [&](const Bonus& one) { return isMeant(one, *unit); });
        if (row != rows.end())
            AddBonusAbilities<Ability>(battle, GetAbilitySettingId<Bonus>(*row), unit->Style->StyleId);
    }
}

// Once for each style, however many wear it.
template <class Ability, class Bonus>
void AddStyleBonusAbilities(BattleBasicData& battle, int64_t bonusSetId)
{
    std::vector<int64_t> styleIds;
    AddBonusAbilities<Ability, Bonus>(battle, bonusSetId,
        [&styleIds](const Bonus& row, const ClientPartyUnitData& unit)
        {
            if (row.StyleId != unit.Style->StyleId || std::ranges::find(styleIds, row.StyleId) != styleIds.end())
                return false;
            styleIds.push_back(row.StyleId);
            return true;
        });
}

} // namespace App
