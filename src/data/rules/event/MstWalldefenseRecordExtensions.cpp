/*
 * Reads wall defense and season challenge settings that hang on an event record. Each lookup
 * starts from the id or setting id in that record and gives an empty result for a null one.
 */
#include "data/rules/event/MstWalldefenseRecordExtensions.hpp"

#include "data/rules/common/Find.hpp"
#include "records/master/season_challenge.hpp"
#include "records/master/wall_defense.hpp"

#include <algorithm>

namespace Shared
{

int64_t GetStyleBonusNum(const MstWdRecord* wd, const MasterdataAccessor& master, const List<int64_t>& styleIds)
{
    if (!wd)
        return 0;
    int64_t total = 0;
    const auto bonuses = master.Get<MstWdStyleBonusRecord>().Each(wd->Id);
    // Each entry goes from its bonus row to the setting that holds ChainNum. With a setting of 2
    // for style 7 and none for style 9, the list 7, 7, 9 adds up to 4.
    for (const int64_t styleId : styleIds)
    {
        const auto* bonus = FindSingle(bonuses, [&](const auto& row) { return row.StyleId == styleId; });
        const auto setting = bonus ? master.Get<MstWdStyleBonusSettingRecord>().Get(bonus->BonusSettingId) : nullptr;
        total += setting ? setting->ChainNum : 0;
    }
    return total;
}

List<int64_t> GetApostleEnesetId(const MstWdRecord* wd, const MasterdataAccessor& master)
{
    List<int64_t> ids = List<int64_t>::Empty();
    if (!wd)
        return ids;
    // Several enemies may share a set, so an id is added only if it isn't in the list yet; the
    // order of first appearance is kept.
    for (const auto& enemy : master.Get<MstWdEnemyRecord>().Each(wd->Id))
        if (enemy.EnemyType == MstWdEnemyTypeEnum::Apostle
            && std::find(ids.begin(), ids.end(), enemy.EnemySetId) == ids.end())
            ids.push_back(enemy.EnemySetId);
    return ids;
}

Ref<const MstSeasonChallengeBattleSettingRecord> GetBattleSettingRecord(
    const MstSeasonChallengeRecord* season, const MasterdataAccessor& master, MstDayOfWeekTypeEnum dayOfWeek)
{
    if (!season)
        return nullptr;
    // Rows of one setting differ by weekday, so both fields must match.
    return master.Get<MstSeasonChallengeBattleSettingRecord>().Find(
        [&](const auto& row) { return row.Id == season->BattleSettingId && row.DayOfWeekTypeId == dayOfWeek; });
}

} // namespace Shared
