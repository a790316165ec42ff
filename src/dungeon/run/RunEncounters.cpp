/*
 * Turns a touch between the player and a foe into a battle event on the interruption queue.
 * EncountPlayer rates the contact, checks whether alarmed pursuers spoil a first strike, then
 * queues the event and marks the encounter as received. UpdateKnockBack later replays the blow
 * from that event alone, so the direction and the attack flags have to be put into it when it is
 * created.
 */
#include "dungeon/core/FieldFoes.hpp"
#include "dungeon/core/FieldMenus.hpp"
#include "dungeon/core/FieldRun.hpp"
#include "dungeon/core/FieldSpawning.hpp"
#include "dungeon/core/FieldViews.hpp"
#include "dungeon/core/FieldWays.hpp"
#include "dungeon/Dungeon.hpp"
#include "dungeon/figures/DungeonPlayerActor.hpp"
#include "dungeon/figures/DungeonPlayerCtrlManual.hpp"
#include "dungeon/foes/DungeonEnemyActor.hpp"
#include "dungeon/hud/DungeonEncountEffect.hpp"
#include "dungeon/run/RunBattles.hpp"
#include "hub/quest/QuestTotals.hpp"

#include "core/util/CommonUtil.hpp"

namespace App
{

using EncountType = BattleConstants::EncountType;

void RunBattles::EncountPlayer(EncountInfo info)
{
    const auto field = Dungeon<FieldSpawning>();
    const auto foes = Dungeon<FieldFoes>();
    const auto run = Dungeon<FieldRun>();
    const Handle<DungeonEnemyActor> enemy = field->GetEnemyActor(info.SymbolNo);
    // While callbacks are disabled no event may be queued, so the contact is dropped and the foe
    // is told to cancel its side of it.
    if (run->IsDisableCallback())
    {
        if (enemy)
            enemy->EncountCancel();
        return;
    }
    // A second contact is ignored while Received is set; the flag goes up below, after the event
    // has been requested.
    if (_dungeonInfo.EncountInfo.Received)
        return;
    auto [type, direction] = foes->GetEncountParameter(info);
    if (type == EncountType::PreemptiveAttack && !GetLinkedEnemySymbols(info.SymbolNo, false).empty())
        type = EncountType::SurroundingsAttack; // whoever came along has seen the blow
    // Forward remains the direction when the blow is not preemptive or there is no player
    // controller.
    Vector3 knockBack = Forward;
    if (type == EncountType::PreemptiveAttack)
    {
        ShowPreemptiveAttack(info, enemy);
        if (const auto* hand = Dungeon<FieldWays>()->GetPlayerController())
            knockBack = hand->GetLastMoveDirection();
    }
    foes->CtrlSetEncountEnemyFlag(true);
    run->RequestEventStart(EventRT_Battle::CreateSymbolEncount(info.IsNormalAttack, info.IsDashAttack, info.SymbolNo,
                               knockBack, info.Forward, type, direction),
        DungeonEventSystem::RunType::Interruption);
    _dungeonInfo.EncountInfo = {.SymbolNo = info.SymbolNo, .Received = true};
    run->SetDisplay(IDungeonSystem::DisplayFlag::UI, false);
    if (auto* effect = Dungeon<FieldMenus>()->GetEncountEffect())
        effect->StartEncount(type);
}

void RunBattles::ShowPreemptiveAttack(const EncountInfo& info, DungeonEnemyActor* enemy)
{
    const auto menus = Dungeon<FieldMenus>();
    const DungeonPlayerActor* player = menus->PlayerActor;
    // Goes before the player check, so an effect from an earlier fight is removed even when no new
    // one can be made.
    CommonUtil::SafeDestroy(_preemptiveAttackEffect3D);
    if (!player)
        return;
    // A step of length one from the foe towards the player. The effect is placed that far out from
    // the foe and raised by Up.
    const Vector3 way = (player->GetTransform()->Position() - info.EnemyPos).Normalized();
    _preemptiveAttackEffect3D = player->GetPreemptiveAttackEffect(_basicRoot->EffectRoot);
    if (_preemptiveAttackEffect3D)
    {
        _preemptiveAttackEffect3D->GetTransform()->SetLocalScale(One * 5);
        _preemptiveAttackEffect3D->GetTransform()->SetPosition(info.EnemyPos + way + Up);
    }
    if (auto* effect = menus->GetEncountEffect2D())
        effect->Setup(enemy, Dungeon<FieldViews>()->GetMainCamera());
}

std::vector<int32_t> RunBattles::GetLinkedEnemySymbols(int32_t encountSymbolNo, bool linkRelease)
{
    const auto field = Dungeon<FieldSpawning>();
    std::vector<int32_t> linked;
    bool isMetAlarmed = false;
    // Walks a copy of the list, so a change to the original during the loop can't upset the
    // iteration.
    for (const auto& entity : std::vector(field->ActorEntityList.Entitys()))
    {
        const DungeonEnemyActor* enemy = entity->IsValid() ? entity->GetEnemyActor() : nullptr;
        if (!enemy || !DungeonEnemyDefine::IsAlarmed(enemy->GetActionStatus()))
            continue;
        if (enemy->GetSymbolNo() == encountSymbolNo)
            isMetAlarmed = true;
        else if (entity->GetController()->IsChase(field->PlayerActor))
        {
            linked.push_back(enemy->GetSymbolNo());
            if (linkRelease)
                entity->GetController()->RequestUnlink(nullptr);
        }
    }
    // The struck foe may come later in the list than its pursuers, so this is decided after the
    // loop. If foe 4 is struck while 4 and 7 are alarmed and 7 chases the player, the result is
    // {7}; if 4 is not alarmed, it is empty.
    return isMetAlarmed ? linked : std::vector<int32_t>();
}

Routine RunBattles::UpdateKnockBack(Ref<EventRT_Battle> ev)
{
    if (ev->IsEventBattle() || !(ev->IsNormalAttack || ev->IsDashAttack)
        || ev->EncountType != EncountType::PreemptiveAttack)
        co_return;
    ++Hub<QuestTotals>()->DungeonTotals().FirstAttackNum;
    const auto field = Dungeon<FieldSpawning>();
    if (auto* hand = Dungeon<FieldWays>()->GetPlayerController())
        hand->ResetDashAttack(true);
    if (auto* enemy = field->GetEnemyActor(ev->EncountSymbolNo))
        co_yield enemy->KnockBack(ev->EnemyKnockBackDir, ev->IsDashAttack);
    // The pause follows even when the foe's actor is no longer found.
    co_yield Seconds{1};
}

} // namespace App
