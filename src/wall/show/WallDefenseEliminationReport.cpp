/*
 * Runs the report on the common progress from its opening to its end. Initialize works out the
 * setting and decides whether there is anything to show; Play then builds the map, the count and
 * the gauge, plays the news and waits until a tap sets _isClosed. Taps are let through only while
 * _isWaiting is set, which keeps them out of the animations. The owner can poll IsFinish, which
 * turns true after the closing clip, or at once if nothing is shown.
 */
#include "wall/show/WallDefenseEliminationReport.hpp"

#include "core/Message.hpp"
#include "dialogs/DialogManager.hpp"
#include "dialogs/ImageDialogContent.hpp"
#include "engine/SceneFields.hpp"
#include "platform/WebViewManager.hpp"
#include "records/master/message_ids.hpp"
#include "records/master/web.hpp"
#include "sns/SnsManager.hpp"
#include "wall/show/WallDefenseCutinCharaText.hpp"

namespace App
{

HOVRA_COMPONENT(WallDefenseEliminationReport)

void WallDefenseEliminationReport::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_content, _headerObj, _nullCutIn, _animation, _title, _bg, _count, _gauge, _cutIn, _tapScreen));
    fields.Bind(NAMED(_blockButton, _backButton, _howToPlayButton, _infoButton, _captureButton, _tapPrompt, _controls));
}

void WallDefenseEliminationReport::WhenCreated()
{
    UIUtil::AddListener(_blockButton, {this, &WallDefenseEliminationReport::OnClickBlock});
    UIUtil::AddListener(_backButton, {this, &WallDefenseEliminationReport::OnTapBack});
    OnTap(_howToPlayButton, {this, &WallDefenseEliminationReport::ShowHelp});
    OnTap(_infoButton, {this, &WallDefenseEliminationReport::ShowInformation});
    SnsManager::ShareFrom(_captureButton, this,
        {this, [this] { return SnsContents::GetWallDefenseWeakProgress(_wdRecord->Id); }},
        {this, &WallDefenseEliminationReport::IsIdle}, _controls);
    // Everything stays hidden and locked until Play has something to show.
    UIUtil::SetDisplay(_content, false);
    UIUtil::SetDisplay(_headerObj, false);
    UIUtil::SetDisplay(_cutIn, false);
    SetWaiting(false);
}

void WallDefenseEliminationReport::Initialize(
    const Ref<const MstWdRecord>& wdRecord, int64_t beforeLevel, int64_t currentLevel)
{
    _wdRecord = wdRecord;
    _setting = WallDefenseEliminationReportSetting::Of(wdRecord->Id, beforeLevel, currentLevel);
    // A level that has fallen, or a setting without points, whose MaxLevel stays below 1, leaves
    // nothing to report. The gauge divides by MaxLevel, so it must not be set up in that case.
    _isFinished = currentLevel < beforeLevel || _setting.MaxLevel < 1;
    if (_isFinished)
        return;
    // These levels are capped at MaxLevel, unlike the arguments. With a maximum of 50, going from
    // 60 to 70 is no news, as both count as 50.
    _hasNews = _setting.BeforeLevel < _setting.CurrentLevel;
    UIUtil::SetText(_title, wdRecord->SenpeyReportTitle);
    Run(Play());
}

Routine WallDefenseEliminationReport::Play()
{
    // The map and the gauge start from the earlier state and are moved on by PlayNews. The count
    // shows the current level from the beginning.
    UIUtil::SetDisplay(_content, true);
    _bg->Initialize(_setting);
    _count->Initialize(_setting.CurrentLevel, _setting.MaxLevel);
    _gauge->Initialize(_setting);
    // The pins' faces may still be loading, so the opening clip waits for them.
    co_yield _bg->WaitForPins();
    co_yield UIUtil::WaitForPlayAnimation(_animation, "In");
    UIUtil::PlaySafe(_animation, "Loop");
    if (_hasNews)
        co_yield PlayNews();
    // With news there is no header, since a tap anywhere closes the report.
    UIUtil::SetDisplay(_headerObj, !_hasNews);
    SetWaiting(true);
    while (!_isClosed)
        co_yield Frame();
    // The buttons are locked before the closing clip, so that nothing can be opened while it
    // plays.
    SetWaiting(false);
    co_yield UIUtil::WaitForPlayAnimation(_animation, "Out");
    _isFinished = true;
}

// ---- what is new

Routine WallDefenseEliminationReport::PlayNews()
{
    co_yield _count->PlayUpAnimation();
    co_yield _gauge->PlayGaugeUp();
    co_yield _gauge->PlayHeroMove();
    // The level has risen without reaching another point. With points at 10 and 20, going from 12
    // to 15 moves only the count and the gauge.
    if (_setting.BeforeIndex == _setting.CurrentIndex)
        co_return;
    co_yield PlayMissionClear();
    // No point follows the one just reached, so it was the last.
    if (!_setting.IsPoint(_setting.CurrentIndex + 1))
        co_yield PlayBoss();
}

// Only the last point reached gets a cut-in, even if several were passed. With points at 10, 20
// and 30, going from 5 to 25 presents 20, while the map clears the pins of both 10 and 20.
Routine WallDefenseEliminationReport::PlayMissionClear()
{
    const auto& point = _setting.PointParams[size_t(_setting.CurrentIndex)];
    UIUtil::SetDisplay(_cutIn, true);
    co_yield _cutIn->In(point.Level, point.ItemId, point.ItemType);
    _tapScreen->Show();
    co_yield _tapScreen->WaitForTap();
    _tapScreen->Dismiss(false);
    co_yield _cutIn->Out();
    UIUtil::SetDisplay(_cutIn, false);

    co_yield _bg->AdvancePinStatus(_setting);
    // The answer is set by AdvancePinStatus, so it must not be asked for before that has ended.
    if (_bg->IsNeedShowTutorial())
        co_yield ImageDialogContent::Show(
            {}, {.Sprites = {"guide/storm_goal"}, .Captions = {Message::Get(MstMessageTypeEnum::BossInvading)}});
}

Routine WallDefenseEliminationReport::PlayBoss()
{
    const auto captain = Instantiate<WallDefenseCutinCharaText>(Template::Find("wall/CutinCharaText"), _nullCutIn);
    captain->InitializeSimple(Message::Get(MstMessageTypeEnum::WdEliminationReportBossDestroyMessage));
    co_yield captain->WaitForFinish();
    // The cut-in was made for this one message and is not kept.
    captain->GetSceneObject()->Destroy();
}

// ---- what the player does

void WallDefenseEliminationReport::SetWaiting(bool isWaiting)
{
    _isWaiting = isWaiting;
    for (const auto& button : {_blockButton, _howToPlayButton, _infoButton})
        UIUtil::SetButtonInteractable(button, isWaiting);
    UIUtil::SetDisplay(_captureButton, isWaiting);
    UIUtil::SetDisplay(_tapPrompt, isWaiting && _hasNews); // else there is a way back
}

// The way back is open only without news; otherwise the block button closes the report.
void WallDefenseEliminationReport::OnTapBack()
{
    if (IsIdle() && !_hasNews)
        _isClosed = true;
}

// The button below all others has two uses: without news it explains the progress, with news it
// closes the report.
void WallDefenseEliminationReport::OnClickBlock()
{
    if (!_hasNews)
        Do({this, &WallDefenseEliminationReport::ShowInformation});
    else if (IsIdle())
        _isClosed = true;
}

Routine WallDefenseEliminationReport::ShowHelp()
{
    return WebViewManager::Open(Message::Get(MstMessageTypeEnum::HowToPlay),
        {.Uri = WebViewManager::GetUri(MstWebTypeEnum::EventHelp) + _wdRecord->SenpeyHelpWebUrl,
            .EnableRetryCancel = true});
}

Routine WallDefenseEliminationReport::ShowInformation()
{
    return DialogManager::OpenNotice(Message::Get(MstMessageTypeEnum::WdEliminationReportInfoTitle),
        Message::Get(MstMessageTypeEnum::WdEliminationReportInfoMessage, {_setting.CurrentLevel, _setting.MaxLevel}));
}

} // namespace App
