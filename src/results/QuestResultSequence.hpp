#pragma once
#include "core/SingletonComponent.hpp"
#include "hub/quest/QuestResultData.hpp"

namespace App
{

class QuestGameOver;
class QuestResultInfo;

// What came of a dungeon, in a scene of its own over it.
//   co_yield QuestResultSequence::LoadScene();
//   QuestResultSequence::Instance()->StartResult({result});
//   co_yield QuestResultSequence::Instance()->WaitFinish();
//   co_yield QuestResultSequence::UnloadScene("Dungeon");
class QuestResultSequence final : public SingletonComponent<QuestResultSequence>
{
public:
    struct ResultStartData
    {
        Ref<QuestResultData> Result = MakeRef<QuestResultData>();
    };

    Callback<void(std::string sceneName)> OnClickTransitionButton; // where the player goes after a lost one

    static Routine LoadScene(); // it is the active one from then on
    static Routine UnloadScene(std::string activeSceneName); // which one is active then; empty: whichever is

    void StartResult(const ResultStartData& startData);
    void StartGameOver(const ResultStartData& startData);
    bool IsFinish() const { return _isFinished; }
    Routine WaitFinish();

private:
    void Bind(SceneFields& fields) override;
    Routine PlayResult();
    Routine PlayGameOver(Ref<QuestResultData> result);

    Handle<SceneObject> _root, _uiRoot;
    Handle<QuestResultInfo> _resultInfo;
    Handle<QuestGameOver> _gameOver;
    bool _isFinished = false;
};

} // namespace App
