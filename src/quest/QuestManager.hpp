#pragma once
#include "core/SingletonComponent.hpp"
#include "quest/QuestStartData.hpp"

namespace App
{

// The one way into a quest, for every screen.
class QuestManager final : public SingletonComponent<QuestManager>
{
public:
    // The quest being started or played.
    const App::QuestStartData& QuestStartData() const { return _questStartData; }

    void StartQuest(App::QuestStartData questStartData); // replaces the scene, behind the loading screen

private:
    App::QuestStartData _questStartData;
};

} // namespace App
