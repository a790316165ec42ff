/*
 * Runs the result scene along one of two courses, a won quest or a game over, showing the one
 * panel and hiding the other. Either start call launches a routine that sets the finished flag at
 * its end, and WaitFinish polls that flag each frame. The caller loads the scene first and unloads
 * it after the wait.
 */
#include "results/QuestResultSequence.hpp"

#include "audio/AudioManager.hpp"
#include "engine/ComponentClass.hpp"
#include "results/QuestGameOver.hpp"
#include "results/QuestResultInfo.hpp"
#include "results/ResultScene.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(QuestResultSequence)

Routine QuestResultSequence::LoadScene() { return ResultScene::Load(SceneDefine::StaticScene::QuestResult); }

Routine QuestResultSequence::UnloadScene(std::string activeSceneName)
{
    return ResultScene::Unload(SceneDefine::StaticScene::QuestResult, std::move(activeSceneName));
}

void QuestResultSequence::Bind(SceneFields& fields) { fields.Bind(NAMED(_root, _uiRoot, _resultInfo, _gameOver)); }

void QuestResultSequence::StartResult(const ResultStartData& startData)
{
    UIUtil::SetDisplay(_root, true);
    UIUtil::SetDisplay(_resultInfo, true);
    UIUtil::SetDisplay(_gameOver, false);
    _resultInfo->SetSetting({.UIRoot = _uiRoot, .QuestResult = startData.Result});
    Run(PlayResult());
}

Routine QuestResultSequence::PlayResult()
{
    AudioManager::PlayBgm(BgmMap::BundleCue::Bgm_DungeonResult);
    // Each stage ends before the next begins, so the bond display comes only after the items have
    // been dealt with.
    co_yield _resultInfo->StartTitle();
    co_yield _resultInfo->WaitMission();
    co_yield _resultInfo->WaitRank();
    co_yield _resultInfo->WaitItem();
    co_yield _resultInfo->StartWorldLayerBondUp();
    _isFinished = true;
}

void QuestResultSequence::StartGameOver(const ResultStartData& startData)
{
    UIUtil::SetDisplay(_root, true);
    UIUtil::SetDisplay(_resultInfo, false);
    UIUtil::SetDisplay(_gameOver, true);
    Run(PlayGameOver(startData.Result));
}

Routine QuestResultSequence::PlayGameOver(Ref<QuestResultData> result)
{
    // The callback is handed over here, so the caller sets OnClickTransitionButton before
    // StartGameOver.
    _gameOver->OnClick = OnClickTransitionButton;
    co_yield _gameOver->StartIn(result->WorldLayerId, result->IsDestinyBattle, result->IsLvMaxKeywordComplete);
    _isFinished = true;
}

Routine QuestResultSequence::WaitFinish()
{
    while (!IsFinish())
        co_yield Frame{};
}

} // namespace App
