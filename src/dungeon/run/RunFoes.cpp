/*
 * Brings hidden foes out by symbol number and tells the player about the whole group with one
 * message. Both entry points first collect what came out in a Revealed, then let AnnounceSpecial
 * handle a rare or great foe, and fall back to their own plain text when it returns false.
 */
#include "dungeon/run/RunFoes.hpp"

#include "audio/AudioManager.hpp"
#include "core/Message.hpp"
#include "dungeon/core/FieldMenus.hpp"
#include "dungeon/Dungeon.hpp"
#include "dungeon/foes/DungeonEnemyCtrlAI.hpp"
#include "dungeon/hud/DungeonAutoMessageList.hpp"
#include "records/master/message_ids.hpp"

namespace App
{

namespace
{

// Filled over several calls of Reveal, so that the choice of message can wait until the whole list
// has been gone through.
struct Revealed
{
    bool IsAny = false, IsRare = false;
    int32_t LastSymbolNo = 0;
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
        // A foe that is already out leaves the record untouched, so naming the same symbol twice
        // does not announce it again.
        if (!mind || mind->IsReleaseHide())
            return;
        mind->ReleaseHide();
        revealed.IsAny = true;
        revealed.LastSymbolNo = symbolNo;
        revealed.IsRare |= enemy->IsRareEnemy();
        // The first level is kept: great foes of level 30 and then 45 leave 30 here.
        if (!revealed.GreatLv && enemy->IsBlackAlternative())
            revealed.GreatLv = enemy->GetLv();
        return;
    }
}

DungeonAutoMessageList* GetMessages()
{
    // May be null. Callers reveal the foes first and check this afterwards, so foes come out even
    // when there is nowhere to write.
    const auto menus = Dungeon<FieldMenus>();
    return menus ? menus->GetAutoMessage() : nullptr;
}

// Whether somebody rare or great has come, who is told of by name.
bool AnnounceSpecial(const Revealed& revealed, DungeonAutoMessageList& messages, bool isGreatHeard)
{
    // Rare goes before great: a group with both gets the rare message and no great one.
    if (revealed.IsRare)
        messages.ShowMessageRareEnemy(
            Message::Get(MstMessageTypeEnum::RareEnemyAppeared), revealed.LastSymbolNo, false);
    else if (revealed.GreatLv)
    {
        // ExecEnemyPop wants this cue, while ExecEnemySummon passes false and shows the text
        // without it.
        if (isGreatHeard)
            AudioManager::PlaySe(SeMap::BundleCue::Se_BlackAlternative_In);
        messages.ShowMessageAlternateEnemy(Message::Get(MstMessageTypeEnum::BAEnemyAppeared, {*revealed.GreatLv}), 0);
    }
    else
    {
        AudioManager::PlaySe(SeMap::BundleCue::Se_Enemy_In);
        return false;
    }
    return true;
}

} // namespace

void RunFoes::ExecEnemyPop(const std::vector<int32_t>& enemySymbolIds, bool isCursed)
{
    Revealed revealed;
    for (const int32_t symbolNo : enemySymbolIds)
        Reveal(symbolNo, revealed);
    auto* messages = GetMessages();
    // The order matters: AnnounceSpecial already speaks as it is called, so it must come after the
    // checks that a foe came out and that the list exists. True means that the telling is done.
    if (!revealed.IsAny || !messages || AnnounceSpecial(revealed, *messages, true))
        return;
    const std::string text = Message::Get(MstMessageTypeEnum::EnemyAppeared);
    isCursed ? messages->ShowMessageWarning(text) : messages->ShowMessageNormal(text);
}

void RunFoes::ExecEnemySummon(DungeonEnemyActor*, const std::vector<DungeonEnemySpawn::EnemySummon>& summonEnemys)
{
    Revealed revealed;
    for (const auto& summon : summonEnemys)
        Reveal(summon.SymbolNo, revealed);
    auto* messages = GetMessages();
    if (revealed.IsAny && messages && !AnnounceSpecial(revealed, *messages, false))
        messages->ShowMessageNormal(Message::Get(MstMessageTypeEnum::EnemyCallBuddy));
}

} // namespace App
