#include "hub/quest/AbandonQuest.hpp"

#include "hub/quest/PlayingQuest.hpp"

namespace App
{

Routine AbandonQuest()
{
    const auto hub = Hub<PlayingQuest>();
    PlayingQuest::DeleteDungeonData();
    hub->ClearExploringSaveFileName();
    const Ref<PlayingQuestData> quest = hub->User().PlayingQuestData;
    if (quest && quest->Enable)
        co_yield hub->SendQuestCancel(quest->QuestId, quest->ElementSubId + 1);
}

} // namespace App
