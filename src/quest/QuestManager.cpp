#include "quest/QuestManager.hpp"

#include "core/SceneDefine.hpp"
#include "core/SequenceManager.hpp"
#include "engine/ComponentClass.hpp"

namespace App
{

HOVRA_COMPONENT(QuestManager)

void QuestManager::StartQuest(App::QuestStartData questStartData)
{
    _questStartData = std::move(questStartData);
    SequenceManager::Instance()->Load(SceneDefine::GetName(SceneDefine::StaticScene::Quest));
}

} // namespace App
