/*
 * Shows the page for the way a fight ended and tells its owner through IsFinish and IsRetry when
 * it is done. Play picks the page from the battle's result, lets it run and then waits for the
 * player to leave. A won fight leads the character list through its steps in order, then shows the
 * level-ups. A lost one may first ask for a retry, which ends everything without a page.
 */
#include "battle/productions/BattleResult.hpp"

#include "battle/flow/BattleManager.hpp"
#include "battle/flow/BattleTutorialSystem.hpp"
#include "battle/hud/escape/DungeonEscapeInfo.hpp"
#include "battle/productions/BattleResultCharacterList.hpp"
#include "battle/productions/BattleResultExit.hpp"
#include "core/Message.hpp"
#include "data/rules/item/ItemModelExtensions.hpp"
#include "dialogs/DialogManager.hpp"
#include "engine/ComponentClass.hpp"
#include "hub/party/ClientPartyBattleResult.hpp"
#include "kit/levelup/CommonLevelUp.hpp"
#include "kit/rewards/TreasureResultList.hpp"
#include "records/master/event.hpp"
#include "records/master/message_ids.hpp"
#include "records/user/item_model.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(BattleResult)

void BattleResult::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_rootWin, _rootLose, _rootTimeUp, _treasureResultList, _battleResultCharacterList, _commonLevelUp,
        _animationWin, _animationCharavterList, _textExp, _textGold, _textEvent, _textEventName, _textLoseCaution,
        _nullGold, _nullEvent, _iconEvent, _buttonSkip, _exit));
    fields.BindOptional(NAMED(_escapeInfo));
}

void BattleResult::WhenCreated()
{
    // No page may be seen until Play has chosen one.
    for (SceneObject* page : {_rootWin, _rootLose, _rootTimeUp})
        UIUtil::SetDisplay(page, false);
    UIUtil::SetDisplay(_buttonSkip, false);
    UIUtil::AddListener(_buttonSkip, {this, &BattleResult::OnClickSkip});
}

void BattleResult::SetReportEnable(bool isShown)
{
    const auto manager = BattleManager::Instance();
    const bool isLost = manager->Result()->BattleResultEnum == BattleConstants::BattleResultEnum::Lose;
    // In a prologue fight a win gives false even when true is asked for, while a loss lets the
    // button appear.
    _exit->SetReportEnable(isShown && (isLost || !BattleTutorialSystem::IsPrologueBattle()));
}

Routine BattleResult::Play()
{
    using enum BattleConstants::BattleResultEnum;
    const auto result = BattleManager::Instance()->Result()->BattleResultEnum;
    // After a loss the button waits, because the question about a retry may come first; ShowLose
    // turns it on later.
    SetReportEnable(result == Win || result == TimeUp);
    switch (result)
    {
    case Win: co_yield ShowWin(); break;
    case Lose: co_yield ShowLose(); break;
    case TimeUp: co_yield ShowTimeUp(); break;
    default: _isFinished = true; // time or turns ran out: the mode says what that means
    }
    // Already finished here means a retry or a result without a page, so there is nothing for the
    // player to leave.
    if (!_isFinished)
        co_yield _exit->WaitForLeave();
    _isFinished = true;
}

// ---- won

Routine BattleResult::ShowWin()
{
    UIUtil::SetDisplay(_rootWin, true);
    // Without a party result the bare winning page stays, and Play still waits for the player to
    // leave it.
    const auto result = BattleManager::Instance()->Setting()->ClientPartyBattleResult;
    if (!result)
        co_return;
    _battleResultCharacterList->Initialize(result);
    ShowSpoils();
    UIUtil::Restart(_animationWin, "Default");
    UIUtil::Restart(_animationCharavterList, "Default");
    co_yield Seconds{0.5f};
    co_yield UIUtil::WaitForPlayAnimation(_animationCharavterList, "In");
    // Each step waits until every entry of the list is idle, so levels rise only after all gauges
    // have stopped.
    co_yield _battleResultCharacterList->AddExp();
    co_yield _battleResultCharacterList->LevelUp();
    co_yield _battleResultCharacterList->SpiritLevelUp();
    co_yield ShowLevelUps();
}

void BattleResult::ShowSpoils()
{
    const auto& result = *BattleManager::Instance()->Setting()->ClientPartyBattleResult;
    // Event items push the gold aside: with 3 of them the event part is shown and the gold hidden,
    // with 0 it is the other way round.
    const bool isEvent = result.AddEventItem >= 1;
    UIUtil::SetText(_textExp, std::to_string(result.GetCharaBaseExp()));
    UIUtil::SetText(_textGold, std::to_string(result.AddGold));
    UIUtil::SetText(_textEvent, std::to_string(result.AddEventItem));
    UIUtil::SetDisplay(_nullGold, !isEvent);
    UIUtil::SetDisplay(_nullEvent, isEvent);
    if (isEvent)
    {
        const MstEventTypeEnum event = BattleManager::Instance()->Setting()->EventType;
        const ItemModel won{.ItemType = MstItemTypeEnum::EventItem, .ItemId = int64_t(event)};
        _iconEvent->SetEventItem(event);
        UIUtil::SetText(_textEventName, GetItemName(&won, Master()));
    }
    // Dungeon items take precedence; the treasure models are listed only when there are none.
    if (result.DungeonItemIds.empty())
        _treasureResultList->Initialize(result.TreasureModelIds);
    else
        _treasureResultList->InitializeByDungeonItem(result.DungeonItemIds);
}

Routine BattleResult::ShowLevelUps()
{
    const auto& setting = BattleManager::Instance()->Setting();
    const auto levels = CommonLevelUpData::Of(*setting->ClientPartyBattleResult);
    // Automatic battles skip this display even if levels rose.
    if (setting->UseAutoBattleResult || !levels.IsLevelUpAny())
        co_return;
    UIUtil::SetDisplay(_buttonSkip, true);
    co_yield _commonLevelUp->Play(levels);
    UIUtil::SetDisplay(_buttonSkip, false);
}

// Skips by destroying the whole display. The check lets a further tap do nothing once it is gone.
void BattleResult::OnClickSkip()
{
    if (_commonLevelUp)
        _commonLevelUp->GetSceneObject()->Destroy();
}

// ---- lost

Routine BattleResult::ShowLose()
{
    const auto setting = BattleManager::Instance()->Setting();
    if (setting->ValidRetry)
    {
        const auto question = MakeRef<Dialog::Setting>(Dialog::DialogType::App);
        question->Message = Message::Get(MstMessageTypeEnum::RetryMessege);
        question->EnableHeader = false;
        question->ButtonSet = Dialog::ButtonSetType::YesNo;
        question->CancelOperationType = Dialog::CancelOperationType::IgnoreOutside;
        // Yes sets both flags, so the page ends at once and the owner learns of the retry. Any
        // other answer clears both, and the losing page follows.
        _isFinished = _isRetry = co_await DialogManager::Ask(question) == Dialog::ButtonType::Yes;
        if (_isRetry)
            co_return;
    }
    // The message about returned AP is for dungeon fights other than rescues; a rescue in a
    // dungeon gets the plain one.
    const bool isPaidBack = setting->IsDungeon && !setting->IsRescueBattle();
    UIUtil::SetText(_textLoseCaution,
        Message::Get(isPaidBack ? MstMessageTypeEnum::LoseMessageWithReturnAp : MstMessageTypeEnum::LoseMessage));
    UIUtil::SetDisplay(_rootLose, true);
    SetReportEnable(true);
}

Routine BattleResult::ShowTimeUp() // the line of an escape is here
{
    UIUtil::SetDisplay(_rootTimeUp, true);
    if (_escapeInfo)
        co_yield _escapeInfo->PlayEscapeEndAnimation();
}

} // namespace App
