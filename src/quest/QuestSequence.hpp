#pragma once
#include "dialogs/Screen.hpp"
#include "engine/ui/Label.hpp"

namespace App
{

struct DungeonStartData;

// Plays a quest, part by part, and returns to where its player came from. QuestManager starts it.
class QuestSequence final : public Screen
{
public:
    static inline bool IsReady = false; // its first part begins
    static inline bool IsFinished = false;
    static inline bool CameraEnable = false; // it has the screen for itself

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void WhenStarted() override;
    void WhenDestroyed() override;
    void OnTapBack() override { GoTo(SceneDefine::StaticScene::Home); }

    Routine Play(); // to come: parts one after another
    Routine PlayBattle();
    Routine PlayDungeon(Ref<DungeonStartData> start);

    Handle<Label> _name;
    Handle<SceneObject> _page, _won, _lost;
};

} // namespace App
