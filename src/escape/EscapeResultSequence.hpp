#pragma once
#include "core/SingletonComponent.hpp"
#include "hub/event/EscapeResultData.hpp"

namespace App
{

class EscapeResultInfo;
class EventResultGameOver;

// What came of an escape, in a scene of its own over the dungeon's.
//   co_yield EscapeResultSequence::LoadScene();
//   EscapeResultSequence::Instance()->StartResult(startData);
//   co_yield EscapeResultSequence::Instance()->WaitFinish();
//   co_yield EscapeResultSequence::UnloadScene("DungeonSystemEscape");
class EscapeResultSequence final : public SingletonComponent<EscapeResultSequence>
{
public:
    Callback<void(const std::string& scene)> OnClickTransitionButton; // where the player goes after a lost one

    static Routine LoadScene(); // it is the active one from then on
    static Routine UnloadScene(std::string activeSceneName);

    void StartResult(EscapeResultStartData startData); // ends behind the loading screen
    void StartGameOver();
    bool IsFinish() const { return _isFinished; }
    Routine WaitFinish();

private:
    void Bind(SceneFields& fields) override;
    Routine PlayResult();
    Routine PlayGameOver();

    Handle<SceneObject> _root;
    Handle<EscapeResultInfo> _resultInfo;
    Handle<EventResultGameOver> _gameOver;
    bool _isFinished = false;
};

} // namespace App
