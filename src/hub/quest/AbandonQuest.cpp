/*
 * Deletes the saved runs and forgets the file name first, even when no quest is entered, and then
 * reports an enabled quest to the server as lost.
 */
#include "hub/quest/AbandonQuest.hpp"

#include "base/Log.hpp"
#include "hub/quest/PlayingQuest.hpp"

namespace App
{

Routine AbandonQuest()
{
    const auto hub = Hub<PlayingQuest>();
    PlayingQuest::DeleteDungeonData();
    hub->ClearExploringSaveFileName();
    const Ref<PlayingQuestData> quest = hub->User().PlayingQuestData;
    if (!quest || !quest->Enable)
        co_return;
    Log::Info("hub", "quest ", quest->QuestId, " is given up");
    co_yield hub->SendQuestCancel(quest->QuestId, quest->ElementSubId + 1);
}

} // namespace App
