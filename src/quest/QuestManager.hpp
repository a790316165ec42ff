#pragma once
#include "core/SingletonComponent.hpp"
#include "quest/QuestStartData.hpp"

namespace App
{

// The one way into a quest, for every screen.
//   co_yield NowLoading::Instance()->ShowAndWaitFinish();
//   co_yield QuestManager::Instance()->StartQuest(MakeRef<QuestStartData>(QuestStartData{.QuestId = questId}));
class QuestManager final : public SingletonComponent<QuestManager>
{
public:
    // The quest being started or played; it stays until the next one.
    Ref<App::QuestStartData> QuestStartData;

    // Replaces the scene, and with it usually whoever waits here. Ends when the quest's first part begins.
    Routine StartQuest(Ref<App::QuestStartData> questStartData);
    // For a quest that only hands something out: above the scene, which goes on afterwards.
    Routine StartQuestReward(Ref<App::QuestStartData> questStartData);
};

} // namespace App
