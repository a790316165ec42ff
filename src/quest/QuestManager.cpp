#include "quest/QuestManager.hpp"

#include "core/SceneDefine.hpp"
#include "core/SequenceManager.hpp"
#include "engine/ComponentClass.hpp"
#include "quest/QuestSequence.hpp"

namespace App
{

HOVRA_COMPONENT(QuestManager)

Routine QuestManager::StartQuest(Ref<App::QuestStartData> questStartData)
{
    QuestStartData = std::move(questStartData);
    QuestSequence::CameraEnable = true;
    SequenceManager::Instance()->Load(SceneDefine::GetName(SceneDefine::StaticScene::Quest));
    while (!QuestSequence::IsReady)
        co_yield Frame();
}

Routine QuestManager::StartQuestReward(Ref<App::QuestStartData> questStartData)
{
    QuestStartData = std::move(questStartData);
    QuestSequence::CameraEnable = false;
    const std::string& scene = SceneDefine::GetName(SceneDefine::StaticScene::Quest);
    SequenceManager::Instance()->LoadAdditive(scene);
    while (!QuestSequence::IsFinished)
        co_yield Frame();
    co_yield SequenceManager::Instance()->UnloadAsync(scene);
}

} // namespace App
