/*
 * Runs one of two endings, a won escape or a lost one. Either start displays its own part, hides
 * the other and runs a routine that raises _isFinished at its end; WaitFinish looks at that flag
 * once a frame. The flag is not lowered again, so an instance serves for one ending.
 */
#include "escape/EscapeResultSequence.hpp"

#include "dialogs/NowLoading.hpp"
#include "engine/ComponentClass.hpp"
#include "escape/EscapeResultInfo.hpp"
#include "kit/events/EventResultGameOver.hpp"
#include "records/master/event.hpp"
#include "results/ResultScene.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(EscapeResultSequence)

Routine EscapeResultSequence::LoadScene() { return ResultScene::Load(SceneDefine::StaticScene::EscapeResult); }

Routine EscapeResultSequence::UnloadScene(std::string activeSceneName)
{
    return ResultScene::Unload(SceneDefine::StaticScene::EscapeResult, std::move(activeSceneName));
}

void EscapeResultSequence::Bind(SceneFields& fields) { fields.Bind(NAMED(_root, _resultInfo, _gameOver)); }

void EscapeResultSequence::StartResult(EscapeResultStartData startData)
{
    UIUtil::SetDisplay(_root, true);
    UIUtil::SetDisplay(_resultInfo, true);
    UIUtil::SetDisplay(_gameOver, false);
    // Handed over before PlayResult runs, because StartRecord takes no arguments and reads it from
    // there.
    _resultInfo->SetSetting(std::move(startData));
    Run(PlayResult());
}

Routine EscapeResultSequence::PlayResult()
{
    co_yield _resultInfo->StartTitle();
    co_yield _resultInfo->StartRecord();
    // The flag waits for the loading screen, so that the scene is not unloaded in plain sight.
    co_yield NowLoading::Instance()->ShowAndWaitFinish();
    _isFinished = true;
}

void EscapeResultSequence::StartGameOver()
{
    UIUtil::SetDisplay(_root, true);
    UIUtil::SetDisplay(_resultInfo, false);
    UIUtil::SetDisplay(_gameOver, true);
    Run(PlayGameOver());
}

Routine EscapeResultSequence::PlayGameOver()
{
    // OnClickTransitionButton has to be set before StartGameOver is called.
    _gameOver->OnClick = OnClickTransitionButton;
    co_yield _gameOver->StartIn(MstEventTypeEnum::Escape);
    _isFinished = true;
}

Routine EscapeResultSequence::WaitFinish()
{
    while (!IsFinish())
        co_yield Frame{};
}

} // namespace App
