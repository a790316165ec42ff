#include "dungeon/run/RunFoes.hpp"

#include "audio/AudioManager.hpp"
#include "core/Message.hpp"
#include "dialogs/SimpleInformation.hpp"
#include "dungeon/core/FieldBase.hpp"
#include "dungeon/Dungeon.hpp"
#include "dungeon/foes/DungeonEnemyCtrlAI.hpp"
#include "records/master/message_ids.hpp"

namespace App
{

namespace
{

struct Revealed
{
    bool IsAny = false, IsRare = false;
    std::optional<int32_t> GreatLv; // of the first great one
};

void Reveal(int32_t symbolNo, Revealed& revealed)
{
    for (const auto& entity : FieldBase::Current()->ActorEntityList.Entitys())
    {
        const auto* enemy = entity->GetEnemyActor();
        if (!enemy || enemy->GetSymbolNo() != symbolNo)
            continue;
        auto* mind = entity->GetController<DungeonEnemyCtrlAI>();
        if (!mind || mind->IsReleaseHide())
            return;
        mind->ReleaseHide();
        revealed.IsAny = true;
        revealed.IsRare |= enemy->IsRareEnemy();
        if (!revealed.GreatLv && enemy->IsBlackAlternative())
            revealed.GreatLv = enemy->GetLv();
        return;
    }
}

void Announce(const Revealed& revealed, MstMessageTypeEnum usual, bool isGreatHeard)
{
    const auto information = SimpleInformation::Instance();
    if (!revealed.IsAny || !information)
        return;
    if (revealed.IsRare)
        return information->SetDispMessage(Message::Get(MstMessageTypeEnum::RareEnemyAppeared));
    if (revealed.GreatLv)
    {
        if (isGreatHeard)
            AudioManager::PlaySe(SeMap::BundleCue::Se_BlackAlternative_In);
        return information->SetDispMessage(Message::Get(MstMessageTypeEnum::BAEnemyAppeared, {*revealed.GreatLv}));
    }
    AudioManager::PlaySe(SeMap::BundleCue::Se_Enemy_In);
    information->SetDispMessage(Message::Get(usual));
}

} // namespace

void RunFoes::ExecEnemyPop(const std::vector<int32_t>& enemySymbolIds, bool /*isCursed*/)
{
    Revealed revealed;
    for (const int32_t symbolNo : enemySymbolIds)
        Reveal(symbolNo, revealed);
    Announce(revealed, MstMessageTypeEnum::EnemyAppeared, true);
}

void RunFoes::ExecEnemySummon(DungeonEnemyActor*, const std::vector<DungeonEnemySpawn::EnemySummon>& summonEnemys)
{
    Revealed revealed;
    for (const auto& summon : summonEnemys)
        Reveal(summon.SymbolNo, revealed);
    Announce(revealed, MstMessageTypeEnum::EnemyCallBuddy, false);
}

} // namespace App
