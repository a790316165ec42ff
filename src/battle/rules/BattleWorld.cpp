/*
 * Keeps everybody who takes part in a fight and answers the questions the rules ask about them:
 * who is alive, who leads, who can step in, and whether the fight is won. The newest world is the
 * current one, which static calls reach. Fighters are added first; InitLeaderEnemy then fixes the
 * leader and its starting health, and ApplyResult relies on both when it writes the outcome at the
 * end. Damage dealt here goes through ExecAttackData on the fighter, and changes to the chain are
 * told through RuleNews.
 */
#include "battle/rules/BattleWorld.hpp"

#include "battle/rules/attack/BuildAttackData.hpp"
#include "battle/rules/attack/DamageChain.hpp"
#include "battle/rules/attack/InvokeAbility.hpp"
#include "battle/rules/RuleNews.hpp"
#include "battle/rules/status/AbilityElements.hpp"
#include "battle/rules/status/EnemyEntityStatus.hpp"
#include "battle/rules/status/PlayerEntityStatus.hpp"
#include "data/queries/LotterySource.hpp"
#include "data/rules/common/ParamRecords.hpp"
#include "data/user/Clone.hpp"
#include "records/master/ability.hpp"
#include "records/master/battle.hpp"
#include "records/master/enemy.hpp"

#include <algorithm>

namespace App
{

BattleWorld::BattleWorld() { BattleView::Current = _current = this; }

BattleWorld::~BattleWorld()
{
    // A newer world may have taken over in the meantime, and the end of an older one mustn't
    // unhook it.
    if (_current == this)
        BattleView::Current = _current = nullptr;
}

const BattleBasicData& BattleWorld::CurrentSetting()
{
    // Stands in when no fight is on, so callers get a default setting instead of a null.
    static const BattleBasicData Plain;
    return _current ? *_current->Setting : Plain;
}

// ---- who takes part

void BattleWorld::Add(const Ref<PlayerEntityStatus>& player)
{
    // A unit that is added again replaces its earlier fighter and goes to the end of the list. The
    // leader is found by position, so this order doesn't change who leads.
    std::erase_if(_players, [&](const auto& other) { return other->PartyUnitData()->IsSame(player->PartyUnitData()); });
    _players.push_back(player);
}

void BattleWorld::Add(const Ref<EnemyEntityStatus>& enemy)
{
    // The first enemy added is the leader, the same one that InitLeaderEnemy takes from the front
    // of the list.
    enemy->IsLeader = _enemys.empty();
    _enemys.push_back(enemy);
}

void BattleWorld::Add(const Ref<EntityStatus>& object) { _objects.push_back(object); }

void BattleWorld::Remove(const EntityStatus* object)
{
    std::erase_if(_objects, [object](const auto& other) { return other.get() == object; });
}

// Gives a new list of plain pointers, with the dead and the objects included. Callers can loop
// over it while an ability or attack adds to the world's own lists, but the pointers don't keep a
// fighter alive.
BattleWorld::Fighters BattleWorld::GetAllEntityActors() const
{
    Fighters all;
    const auto add = [&all](const auto& side)
    {
        for (const auto& fighter : side)
            all.push_back(fighter.get());
    };
    add(_players);
    add(_enemys);
    add(_objects);
    return all;
}

// For a real group only the living are returned. Max means no filter at all, so the dead come
// along too, and callers who pass it must check for themselves.
BattleWorld::Fighters BattleWorld::GetAllEntityByGroup(ActorGroup group) const
{
    Fighters fighters = GetAllEntityActors();
    if (group != ActorGroup::Max)
        std::erase_if(
            fighters, [group](const auto* fighter) { return fighter->Group() != group || !App::IsAlive(fighter); });
    return fighters;
}

// The living of the player group come first, then those of the enemy group. An entry of _objects
// is included as well if its Group is one of these.
BattleWorld::Fighters BattleWorld::GetCharacterActors() const
{
    Fighters fighters = GetAllEntityByGroup(ActorGroup::Player);
    for (EntityStatus* enemy : GetAllEntityByGroup(ActorGroup::Enemy))
        fighters.push_back(enemy);
    return fighters;
}

int32_t BattleWorld::GetEntityNumByGroup(ActorGroup group) const { return int32_t(GetAllEntityByGroup(group).size()); }
int32_t BattleWorld::GetEnemyNum() const { return GetEntityNumByGroup(ActorGroup::Enemy); }

// Compares BattleEnemyData alone. An enemy that hasn't been added yet gives false, just like one
// that has fallen.
bool BattleWorld::IsAlive(const EnemySetData::EnemyData& enemy) const
{
    return std::ranges::any_of(_enemys, [&](const auto& fighter)
        { return App::IsAlive(fighter) && fighter->EnemyData().BattleEnemyData == enemy.BattleEnemyData; });
}

EnemyEntityStatus* BattleWorld::GetBossEnemy() const
{
    const auto boss =
        std::ranges::find_if(_enemys, [](const auto& enemy) { return App::IsAlive(enemy) && enemy->IsBoss(); });
    return boss == _enemys.end() ? nullptr : boss->get();
}

// Looks through the planned sets, not the fighters, so it is true before the boss arrives and
// after it has died. GetBossEnemy finds only one that is alive now.
bool BattleWorld::IsExistBoss() const
{
    const auto isBoss = [](const EnemySetData::EnemyData& enemy)
    { return FieldOf(enemy.EnemySetRecord, &MstEnemySetRecord::EnemyType) == MstEnemyTypeEnum::Boss; };
    return std::ranges::any_of(
        Setting->EnemySetDatas, [&](const EnemySetData& set) { return std::ranges::any_of(set.Enemys, isBoss); });
}

// Whoever has the lowest position leads, dead or alive; null only if there are no players.
PlayerEntityStatus* BattleWorld::GetLeaderPlayerActor() const
{
    const auto leader =
        std::ranges::min_element(_players, {}, [](const auto& player) { return player->UnitPosition(); });
    return leader == _players.end() ? nullptr : leader->get();
}

// Falls back on the first player when nobody has the style, so the result is null only without
// players. The loop runs to the end: if several share the style, the last one added is returned.
// The dead are found too.
PlayerEntityStatus* BattleWorld::GetPlayerActor(int64_t styleId) const
{
    PlayerEntityStatus* found = _players.empty() ? nullptr : _players.front().get();
    for (const auto& player : _players)
        if (player->GetStyleId() == styleId)
            found = player.get();
    return found;
}

// Stricter than the search by style: it finds only a living player of this very unit, and
// otherwise gives null.
PlayerEntityStatus* BattleWorld::GetPlayerActor(const ClientPartyUnitData* unit) const
{
    for (const auto& player : _players)
        if (App::IsAlive(player) && player->PartyUnitData()->IsSame(unit))
            return player.get();
    return nullptr;
}

// ---- turns, and what cuts in

void BattleWorld::AddInterruptSkill(const InterruptSkillData& skill)
{
    // The same attacker can't have the same skill waiting twice, however often it is triggered.
    const bool isContained = std::ranges::any_of(InterruptSkills, [&](const InterruptSkillData& other)
        { return other.Attacker == skill.Attacker && other.SkillRecord->Id == skill.SkillRecord->Id; });
    if (!isContained)
        InterruptSkills.push_back(skill);
}

void BattleWorld::AddBattleActionLog(
    const EntityStatus& attacker, const EntityStatus& target, int64_t skillId, int64_t damage)
{
    if (ActionLogs.IsAbsent())
        return;
    // Damage is summed for each pair of attacker and target. Hits of 100 and then 50 leave one
    // entry of 150, which keeps the start time and skill of the first hit.
    for (const auto& log : ActionLogs)
        if (log->ActorsId == attacker.GetId() && log->TargetId == target.GetId())
        {
            log->Damage += damage;
            return;
        }
    ActionLogs.push_back(MakeRef<BattleActionLog>(BattleActionLog{.StartTime = ActionStart,
        .ActorIsPlayer = attacker.Group() == ActorGroup::Player,
        .ActorsId = attacker.GetId(),
        .TargetId = target.GetId(),
        .Damage = damage,
        .SkillId = skillId}));
}

// ---- the leader, phases, victory

void BattleWorld::InitLeaderEnemy()
{
    // Takes effect once only, and not before an enemy has been added, so calling it again doesn't
    // add the neighbours' damage twice.
    if (_leaderEnemy || _enemys.empty())
        return;
    _leaderEnemy = _enemys.front().get();
    if (const auto& wall = Setting->BattleWallDefenseData; wall && wall->WalldefenseHelpDisplayData)
        _leaderEnemy->AddDamage(wall->WalldefenseHelpDisplayData->DamageSum); // what the neighbours have done
    // Taken after the neighbours' damage, so that ApplyResult counts only what this fight has done
    // to the leader.
    _initialLeaderEnemyHp = _leaderEnemy->Hp();
    if (Setting->UseBossHpInfo())
        RuleNews::OnLeader(_leaderEnemy);
}

// Having no leader counts as dead. InitLeaderEnemy therefore has to run before victory by
// DefeatLeader is asked for, or the fight would be won at once.
bool BattleWorld::IsDeadLeaderEnemy() const { return IsNullOrDead(_leaderEnemy); }

bool BattleWorld::IsSeasonChallengeBoss(const EntityStatus* status) const
{
    // The group is checked before the cast, because IsLeader is read from an EnemyEntityStatus.
    return status && Setting->IsSeasonChallengeBattle() && status->Group() == ActorGroup::Enemy
        && static_cast<const EnemyEntityStatus*>(status)->IsLeader;
}

bool BattleWorld::IsVictoryConditions() const
{
    switch (Setting->VictoryConditions)
    {
    case BattleConstants::VictoryConditions::Normal: return GetEnemyNum() == 0;
    case BattleConstants::VictoryConditions::DefeatLeader: return IsDeadLeaderEnemy();
    }
    return false;
}

// ---- the chain

void BattleWorld::SetChainCount(int32_t count, const PlayerEntityStatus* player)
{
    _chainCounter = count;
    Result->SetChainCount(count, player ? player->PartyUnitData() : nullptr);
    RuleNews::OnChain(count);
}

// Does nothing when the setting lets the chain go on without a break.
void BattleWorld::ResetChainCount()
{
    if (Setting->IsContinuousChain)
        return;
    // The chain goes into the totals before it is cleared; the other way round, a 0 would be
    // recorded.
    Result->BattleTotalizingData.AddChainCount(_chainCounter);
    _chainCounter = 0;
    RuleNews::OnChain(0);
}

// ---- everything else

int32_t BattleWorld::GetRandomRange(int32_t min, int32_t max) { return LotteryUtil::NextInt(min, std::max(min, max)); }

int64_t BattleWorld::GetSpeed(const EntityStatus& status) const
{
    // Starting from the fighter's own agility keeps it within the range even if it is an object,
    // which the loop leaves out. With fighters at 80, 100 and 120, the speed of the one at 100 is
    // worked out between 80 and 120. The dead still count towards the range.
    int64_t fastest = status.GetAgility(), slowest = status.GetAgility();
    for (const EntityStatus* fighter : GetAllEntityActors())
        if (!fighter->IsObject())
        {
            fastest = std::max(fastest, fighter->GetAgility());
            slowest = std::min(slowest, fighter->GetAgility());
        }
    return App::GetSpeed(status.GetAgility(), slowest, fastest);
}

// Each parameter is read from the master data once per world and then remembered. Without a
// current world it is looked up every time.
int32_t BattleWorld::GetSystemParam(MstBattleSystemTypeEnum type)
{
    const auto& master = Master();
    if (!_current)
        return int32_t(Shared::GetSystemParam(master, type));
    const auto [param, isNew] = _current->_systemParams.try_emplace(type);
    if (isNew)
        param->second = int32_t(Shared::GetSystemParam(master, type));
    return param->second;
}

void BattleWorld::InvokeEveryoneAbility(MstAbilityTriggerEnum trigger, EntityStatus* status)
{
    switch (trigger)
    {
    // Something happened to one fighter, and the living others of its group react to it. They are
    // told who it was; without a status nobody reacts.
    case MstAbilityTriggerEnum::FriendDefeat:
    case MstAbilityTriggerEnum::FriendDie:
    case MstAbilityTriggerEnum::AfterFriendOverDrive:
        if (status)
            for (EntityStatus* friendly : GetAllEntityByGroup(status->Group()))
                if (friendly != status)
                    InvokeAbility(*friendly, trigger, status);
        return;
    // These concern everybody, so status isn't used. Whether a fighter is alive is asked just
    // before its turn, as an earlier ability in this loop may have killed it.
    case MstAbilityTriggerEnum::PreAction:
    case MstAbilityTriggerEnum::PostAction:
    case MstAbilityTriggerEnum::FirstAttack:
        for (EntityStatus* fighter : GetAllEntityActors())
            if (!fighter->IsObject() && App::IsAlive(fighter))
                InvokeAbility(*fighter, trigger);
        return;
    default: return;
    }
}

// Hits each living fighter of the group, or of both sides for Max, but no objects. A rate or value
// of 0 or less adds nothing; if both are given, one attack carries the two of them, percentage
// first.
void BattleWorld::AddDamageAll(int64_t damageValue, int32_t damageRate, ActorGroup group)
{
    for (EntityStatus* fighter : GetAllEntityActors())
    {
        if (fighter->IsObject() || !App::IsAlive(fighter) || (group != ActorGroup::Max && fighter->Group() != group))
            continue;
        AttackData attack = BuildAttackData(nullptr);
        if (damageRate > 0)
            attack.Input.DamageDataList.emplace_back().PercentageDamage = FixedValueInt64::OfHundredths(damageRate);
        if (damageValue > 0)
            attack.Input.DamageDataList.emplace_back().FixedDamage = damageValue;
        fighter->ExecAttackData(attack);
    }
}

// Those called by the summoner die by an attack of 100 percent, so they go through the same
// ExecAttackData as other damage and stay in the lists. The summoner mustn't be null, or every
// fighter whose Summoner is null would match.
void BattleWorld::AllKillBySummoner(const EntityStatus* summoner)
{
    for (EntityStatus* fighter : GetAllEntityActors())
        if (fighter->Summoner == summoner)
        {
            AttackData attack = BuildAttackData(fighter);
            attack.Input.DamageDataList.emplace_back().PercentageDamage = 100;
            fighter->ExecAttackData(attack);
        }
}

// Finds who takes the hit in the target's place, or null for nobody. It also announces the ability
// that was used, so ask just once per hit. Attacks within a group are never covered.
EntityStatus* BattleWorld::IsCover(const EntityStatus* attacker, EntityStatus* target) const
{
    if (IsNullOrDead(attacker) || IsNullOrDead(target) || attacker->Group() == target->Group())
        return nullptr;
    for (EntityStatus* fighter : GetAllEntityByGroup(target->Group()))
    {
        // Neither the target itself nor somebody who is unable to act can step in.
        if (fighter == target || fighter->IsInvalidAction())
            continue;
        // The first ability that applies decides, so with several possible helpers the order of
        // the lists settles who it is.
        for (const auto& element : fighter->GetAbilityElements())
            if (element->Effect() == MstAbilityEffectEnum::Scapegoat && IsValid(*element, fighter, target, true))
            {
                Announce(*element, fighter, true);
                return fighter;
            }
    }
    return nullptr;
}

// ---- the end

void BattleWorld::ApplyResult()
{
    // Both are started afresh, because the loop below adds each player to them.
    Result->PartyMight = 0;
    Result->CharaStatusDatas.clear();
    for (const auto& player : _players)
    {
        const auto& status = player->PartyUnitData()->Status;
        // Status effects go first, so that the might and the logged copy below are taken after
        // they have ended.
        player->RemoveAllStatusEffectData();
        // Points outside the range from 0 to the system's maximum aren't carried out of the fight.
        status->OverDrivePoint =
            std::clamp(status->OverDrivePoint, 0, GetSystemParam(MstBattleSystemTypeEnum::MaxOverDrive));
        Result->CharaStatusDatas[player->UnitPosition()] = status;
        Result->PartyMight += player->GetMight();
        if (Result->BattleCheckLog)
            Result->BattleCheckLog->EndCharaStatusDatas.push_back(Clone(status));
    }

    auto& totals = Result->BattleTotalizingData;
    totals.PlayTime = Clock.PlayTime;
    // Turns are told from 1 on: three finished turns without a limit give 4, while five finished
    // turns at a limit of five give 5.
    totals.TurnCount = Clock.CurrentTurn();
    totals.ContinueCount = Result->ContinueCount;
    // PlayTime goes on from the map's, so StartTime is taken off again, along with any pause that
    // is left. With 10 seconds of ItemStopTime, a PlayTime of 95, a start at 60 and 5 of pause,
    // the result is 40.
    if (const auto& escape = Setting->BattleEscapeData)
        Result->BattleEscapeResult = {escape->ItemStopTime + Clock.PlayTime - escape->StartTime - Clock.PauseTime};
    if (const auto& wall = Setting->BattleWallDefenseData)
    {
        const bool isLost = Result->BattleResultEnum == BattleConstants::BattleResultEnum::Lose;
        // IsDeadLeaderEnemy is also true for a null leader, so Hp is only read from one that is
        // there.
        const int64_t left = IsDeadLeaderEnemy() ? 0 : _leaderEnemy->Hp();
        // A lost fight reports no damage and no chain. Otherwise a leader that began at 700 and
        // has 200 left gives 500, and a chain of 120 that started from 100 gives 20.
        if (isLost)
            Result->SetWallDefenseResult(wall->WalldefenseHelpDisplayData, 0, 0, 0);
        else
            Result->SetWallDefenseResult(wall->WalldefenseHelpDisplayData, _initialLeaderEnemyHp - left,
                Setting->GetInitialDamageSum(), _chainCounter - Setting->InitialChain);
    }
    if (Setting->IsSeasonChallengeBattle())
        Result->BattleSeasonChallengeResult = {GetCurrentScore()};
}

} // namespace App
