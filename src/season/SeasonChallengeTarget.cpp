/*
 * Shows what awaits the player on a given day: the boss with its species, up to three companions,
 * and the signs of what works against it. Initialize looks the boss and its species up in the
 * master data and passes the same battle setting on to the weak signs. GetSubEnemies stands
 * outside the component, so a list of companions can be had without one, with a limit of the
 * caller's choice.
 */
#include "season/SeasonChallengeTarget.hpp"

#include "core/Message.hpp"
#include "data/queries/event/MstSeasonChallengeRecordExtensions.hpp"
#include "data/rules/common/FieldOf.hpp"
#include "records/master/chara.hpp"
#include "records/master/enemy.hpp"
#include "records/master/message_ids.hpp"
#include "records/master/season_challenge.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(SeasonChallengeTarget)

void SeasonChallengeTarget::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_grid, _bossEnemyIcon, _enemyIcon, _weakSigns, _textEnemyType, _buttonBossInfo));
}

void SeasonChallengeTarget::WhenCreated()
{
    // The lambda reads OnBossInfo at the moment of the tap, so the owner can still set it after
    // creation.
    UIUtil::AddListener(_buttonBossInfo, {this, [this] { OnBossInfo(); }});
}

void SeasonChallengeTarget::Initialize(const MstSeasonChallengeBattleSettingRecord* battle)
{
    constexpr size_t MaxSubEnemyNum = 3;
    const auto& master = Master();
    const auto boss = GetSeasonChallengeBossRecord(battle, master);
    const auto species = master.Get<MstSpeciesRecord>().Get(FieldOf(boss, &MstEnemyRecord::SpeciesId));
    UIUtil::SetText(_textEnemyType,
        Message::Get(MstMessageTypeEnum::Species) + ":" + FieldOf(species, &MstSpeciesRecord::DisplayName));
    // Without a boss there is no id to give the icon, so it is hidden and not initialized.
    UIUtil::SetDisplay(_bossEnemyIcon, bool(boss));
    if (boss)
        _bossEnemyIcon->Initialize(boss->Id);
    _enemyIcons.Show(_enemyIcon, _grid, GetSubEnemies(battle, MaxSubEnemyNum),
        [](EnemyIcon* icon, int64_t enemyId) { icon->Initialize(enemyId); });
    _weakSigns->Show(battle);
}

std::vector<int64_t> GetSubEnemies(const MstSeasonChallengeBattleSettingRecord* battle, size_t most)
{
    std::vector<int64_t> enemies;
    const auto table = Master().Get<MstSeasonChallengeSubEnemySetRecord>();
    // Rows with an Id below 1 don't count towards the limit: Ids 0, 5, 6, 7 and 8 with a limit of
    // 3 give the enemies of 5, 6 and 7.
    for (const auto& row : table.Each(FieldOf(battle, &MstSeasonChallengeBattleSettingRecord::SubEnemy)))
        if (row.Id >= 1 && enemies.size() < most)
            enemies.push_back(row.SubEnemy);
    return enemies;
}

} // namespace App
