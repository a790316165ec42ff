/*
 * Hands the quest manager a start that names only the quest and the world layer, leaving its other
 * fields at their defaults, and runs the routine that comes back.
 */
#include "core/QelComponent.hpp"
#include "engine/SceneFields.hpp"
#include "quest/QuestManager.hpp"

namespace App
{

// Leads into a quest at once: {"EntersQuest": {"questId": 1000021}}
class EntersQuest final : public QelComponent
{
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_questId, _worldLayerId)); }
    void WhenStarted() override
    {
        Run(QuestManager::Instance()->StartQuest(
            MakeRef<QuestStartData>(QuestStartData{.WorldLayerId = _worldLayerId, .QuestId = _questId})));
    }

    int64_t _questId = 0, _worldLayerId = 0;
};

HOVRA_COMPONENT(EntersQuest)

} // namespace App
