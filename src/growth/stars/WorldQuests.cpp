/*
 * Tells whether world quests are locked, leads to one of them on the world map, and picks the word
 * for a rarity break quest.
 */
#include "growth/stars/WorldQuests.hpp"

#include "core/Message.hpp"
#include "dialogs/Screen.hpp"
#include "kit/coast/WorldMapEntry.hpp"
#include "records/master/message_ids.hpp"

namespace App
{

FunctionLocks::FunctionLock GetWorldQuestLock()
{
    // The lock is asked for anew at each call, nothing is kept here.
    return Hub<FunctionLocks>()->IsFunctionLock(MstLockFunctionEnum::PlayWorldQuest);
}

void GoToWorldQuest(int64_t questId) { Screen::GoTo(WorldMapEntry{.ForceOpenQuestId = questId}); }

std::string GetRarityBreakQuestWord(bool isLast)
{
    return Message::Get(isLast ? MstMessageTypeEnum::RarityBreakQuestMax : MstMessageTypeEnum::RarityBreakQuestNormal);
}

} // namespace App
