/*
 * Plays the results of a skipped quest as one routine. PlayStart lifts the loading screen, runs
 * the title, then the page with rank and items, then the page with experience, and ends with the
 * loading screen up again. Both pages start hidden in WhenCreated and are fed from the same
 * Setting. The last page waits for its OK button, which reaches the routine through a flag.
 */
#include "quest/detail/QuestSkip.hpp"

#include "core/util/StringExtensions.hpp"
#include "dialogs/NowLoading.hpp"
#include "engine/ComponentClass.hpp"
#include "hub/quest/QuestResults.hpp"
#include "records/user/dungeon_run.hpp"

namespace App
{

HOVRA_COMPONENT(QuestSkip)

void QuestSkip::Bind(SceneFields& fields)
{
    fields.Bind(
        NAMED(_anim, _canvas, _objQuestResult, _objBattleResult, _questResultTitle, _resultPlayerRank, _playerRankUp,
            _questResultItemList, _textCharaExp, _textSpiritExp, _battleResultCharaList, _btnBattleResultOk));
}

void QuestSkip::WhenCreated()
{
    // The press is only noted here; ShowBattleResult looks at the flag once a frame. It is not set
    // back, so one press is enough to end the wait.
    UIUtil::AddListener(_btnBattleResultOk, {this, [this] { _isClickBattleResultBtn = true; }});
    UIUtil::SetButtonInteractable(_btnBattleResultOk, false);
    for (const auto& part : {_objQuestResult, _objBattleResult})
        UIUtil::SetDisplay(part, false);
    UIUtil::SetDisplay(_playerRankUp, false);
    UIUtil::SetDisplay(_questResultTitle, false);
}

Routine QuestSkip::PlayStart(Setting setting)
{
    co_yield NowLoading::Instance()->HideAndWaitFinish();
    UIUtil::Restart(_anim, "In");
    UIUtil::SetDisplay(_questResultTitle, true);
    co_yield _questResultTitle->StartQuestSkip();
    co_yield ShowQuestResult(setting);
    co_yield ShowBattleResult(setting);
    co_yield UIUtil::WaitForPlayAnimation(_anim, "Out");
    co_yield NowLoading::Instance()->ShowAndWaitFinish();
}

Routine QuestSkip::ShowQuestResult(Setting setting)
{
    const QuestElementResultDungeonData* dungeon = setting.QuestResultData->GetElementResultDungeonData();
    UIUtil::SetDisplay(_objQuestResult, true);
    // Without a dungeon result the rank bar is given 0 experience. PlayIn here and for the item
    // list below sets up what is shown; their PlayStart calls come after the half second.
    _resultPlayerRank->PlayIn(dungeon && dungeon->DungeonResult ? dungeon->DungeonResult->Exp : 0,
        QuestResults::CreatePlayerRankResult(dungeon));
    UIUtil::SetDisplay(_questResultItemList, true);
    _questResultItemList->PlayIn({.UIRoot = GetSceneObject(),
        .QuestResult = setting.QuestResultData,
        .DispTitle = true,
        .IsSkip = true,
        .UseSkipTicketNum = setting.UseSkipTicketNum});
    co_yield Seconds{0.5f};
    co_yield _resultPlayerRank->PlayStart();
    // One above this screen's own canvas order, so that the rank-up lies over the page and not
    // under it.
    co_yield _playerRankUp->PlayIfRisen(dungeon, _canvas->Order + 1);
    co_yield _questResultItemList->PlayStart();
    UIUtil::SetDisplay(_objQuestResult, false);
}

Routine QuestSkip::ShowBattleResult(Setting setting)
{
    UIUtil::SetDisplay(_objBattleResult, true);
    UIUtil::SetText(_textCharaExp, "+" + StringExtensions::WithComma(setting.AddCharaExp));
    UIUtil::SetText(_textSpiritExp, "+" + StringExtensions::WithComma(setting.AddSpiritExp));
    _battleResultCharaList->Initialize(setting.ClientPartyBattleResult);
    co_yield _battleResultCharaList->AddExp();
    co_yield _battleResultCharaList->LevelUp();
    co_yield _battleResultCharaList->SpiritLevelUp();
    // Only now can OK be pressed: the three steps above run one after another, and an earlier
    // press would set the flag and close the page as soon as they were through.
    UIUtil::SetButtonInteractable(_btnBattleResultOk, true);
    while (!_isClickBattleResultBtn)
        co_yield Frame();
}

} // namespace App
