/*
 * Presents the outcome of a battle as a summary page and a detail page with buttons to switch
 * between them, or as the detail page alone. WhenCreated wires the buttons and sharing once;
 * Initialize then fills in the message, the pages and the way back according to the setting. The
 * outcome itself is read from BattleManager, which must exist by then.
 */
#include "battle/report/BattleReport.hpp"

#include "battle/flow/BattleManager.hpp"
#include "battle/report/ShareBattle.hpp"
#include "battle/rules/BattleWorld.hpp"
#include "battle/rules/status/EnemyEntityStatus.hpp"
#include "core/Message.hpp"
#include "core/util/StringDefine.hpp"
#include "records/master/enemy.hpp"
#include "records/master/message_ids.hpp"
#include "sns/SnsManager.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(BattleReport)

namespace
{

// Whatever is not a win is told as a loss. The result is read unchecked, so it must be there
// before this is called.
bool IsWin() { return BattleManager::Instance()->Result()->BattleResultEnum == BattleConstants::BattleResultEnum::Win; }

} // namespace

void BattleReport::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_battleReportSummary, _battleReportDetail, _buttonBack, _buttonSummary, _buttonDetail));
    fields.BindOptional(NAMED(_textMessage, _buttonScreen, _captureScreenButton, _captureHideRoot));
}

void BattleReport::WhenCreated()
{
    UIUtil::AddListener(_buttonBack, {this, &BattleReport::OnTapBack});
    UIUtil::AddListener(_buttonScreen, {this, &BattleReport::OnTapBack});
    UIUtil::AddListener(_buttonSummary, {this, &BattleReport::OnTapSummary});
    UIUtil::AddListener(_buttonDetail, {this, &BattleReport::OnTapDetail});
    // Handed over as a function, so that the outcome is read when the text is asked for and not
    // while the report is being created.
    const auto share = []
    {
        using enum MstSnsMessageEnum;
        return TellBattle(IsWin() ? BattleResultWin : BattleResultLose);
    };
    if (_captureScreenButton)
        SnsManager::ShareFrom(_captureScreenButton, this, {Always, share}, {}, _captureHideRoot);
}

void BattleReport::Initialize(Setting setting)
{
    using enum MstMessageTypeEnum;
    const auto* world = BattleWorld::Current();
    const auto* leader = world ? world->LeaderEnemy() : nullptr;
    // A report of details alone never asks who won. Without a world or a leader the enemy id is 0.
    UIUtil::SetText(_textMessage,
        GetMessage(setting.DisplayOnlyDetail ? MsgBattleDetail
                : IsWin()                    ? MsgBattleWin
                                             : MsgBattleLose,
            BattleManager::Instance()->Setting()->SnsQuestData, leader ? leader->GetEnemyId() : 0));
    // Must come before the summary button is hidden below, because ShowPage turns that button on
    // along with the detail page. With details alone the summary is never initialized, so no
    // button may lead to it.
    ShowPage(setting.DisplayOnlyDetail);
    _battleReportDetail->Initialize(setting.DisplayOnlyDetail);
    if (setting.DisplayOnlyDetail)
        UIUtil::SetDisplay(_buttonSummary, false);
    else
        _battleReportSummary->Initialize();
    // One of the two is shown, and both lead to OnTapBack: a button of its own, or the screen.
    UIUtil::SetDisplay(_buttonBack, !setting.EnableTapScreen);
    UIUtil::SetDisplay(_buttonScreen, setting.EnableTapScreen);
    _isFinished = false;
}

void BattleReport::ShowPage(bool isDetail)
{
    UIUtil::SetDisplay(_battleReportSummary, !isDetail);
    UIUtil::SetDisplay(_battleReportDetail, isDetail);
    // The button shown is the one that leads to the other page.
    UIUtil::SetDisplay(_buttonSummary, isDetail);
    UIUtil::SetDisplay(_buttonDetail, !isDetail);
}

std::string BattleReport::GetMessage(MstMessageTypeEnum message, const SnsQuestData& quest, int64_t enemyId)
{
    // A quest without a title goes by the general word for a battlefield, so the joined name does
    // not start with an empty part.
    const std::string title = quest.TitleName.empty() ? Message::Get(MstMessageTypeEnum::BattleField) : quest.TitleName;
    const auto enemy = Master().Get<MstEnemyRecord>().Get(enemyId);
    return Message::Get(
        message, {StringDefine::JoinNames({title, quest.QuestName}), FieldOf(enemy, &MstEnemyRecord::DisplayName)});
}

} // namespace App
