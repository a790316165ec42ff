/*
 * Runs the frame that event screens share: title, background, period, stamina, footer, back button
 * and common menu. A derived screen passes its data to ShowEvent, which stores it first, because
 * the footer, the ranking and the help page read it again later. ShowEvent ends in the derived
 * ShowFooter, which can start from MakeFooter.
 */
#include "events/EventTopCanvas.hpp"

#include "hub/event/Rankings.hpp"
#include "platform/WebViewManager.hpp"
#include "rankings/RankingList.hpp"
#include "records/master/player.hpp"
#include "records/master/web.hpp"
#include "shop/ShopManager.hpp"

namespace App
{

void EventTopCanvas::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_root, _infoRoot, _eventCmnFooter, _eventName, _eventTopPeriod, _eventCmnAp, _commonMenu,
        _animation, _buttonBack));
    // A scene may do without these, which is why _background is tested before each use.
    fields.BindOptional(NAMED(_background, _periodTitle));
}

void EventTopCanvas::WhenCreated()
{
    UIUtil::AddListener(_buttonBack, {this, &EventTopCanvas::OnTapBack});
    _commonMenu->Initialize({.OpenCommonMenu = {this,
                                 [this]
                                 {
                                     if (IsIdle())
                                         _commonMenu->Show();
                                 }},
        .OnTranslation = {this, [this](Way way) { OnTransCommonMenu(std::move(way)); }}});
}

void EventTopCanvas::PlayIn()
{
    UIUtil::Restart(_animation, "Default");
    UIUtil::PlaySafeQueued(_animation, "Loop", ClipPlayer::QueueMode::CompleteOthers);
}

void EventTopCanvas::OnTapBack()
{
    if (IsIdle())
        OnClose();
}

Callback<void()> EventTopCanvas::Opens(const Callback<Routine()>& window)
{
    return {this, [this, window] { Do(window); }};
}

// Takes a pointer to the member, not the callback itself, so a way out that is assigned after the
// footer was built is still found at the tap.
Callback<void()> EventTopCanvas::Leads(Callback<void()> EventTopCanvas::* way)
{
    return {this, [this, way]
        {
            if (IsIdle())
                (this->*way)();
        }};
}

void EventTopCanvas::ShowEvent(Event event)
{
    _event = std::move(event);
    UIUtil::SetText(_eventName, _event.Title);
    if (_background)
        _background->Show(_event.Background);
    _eventTopPeriod->Setup({.TitleText = _periodTitle, .StartTime = _event.Start, .EndTime = _event.End});
    const auto stamina = MstStaminaTypeEnum(_event.Type); // both count alike
    const Callback<void()> refilled{this, [this] { OnRefilled(); }};
    // The stamina type and the refill callback are captured by value, since the dialog opens long
    // after this method has returned.
    _eventCmnAp->Setup({.EventType = _event.Type,
        .OnClickRecoverCallback =
            Opens({this, [stamina, refilled] { return ShopManager::ShowApRecoverDialog(stamina, refilled); }})});
    ShowFooter();
}

EventCmnFooter::Setting EventTopCanvas::MakeFooter()
{
    // Without a cached entry, place and score both go out as 0.
    const auto* listed = Hub<Rankings>()->GetCachedRankingEventInfo(_event.Type, _event.Id);
    return {.EventType = _event.Type,
        .EventId = _event.Id,
        .RankingNum = listed ? listed->Order : 0,
        .Point = listed ? listed->Score : 0,
        .OnClickTradeCallback = Leads(&EventTopCanvas::OnTransTradeShop),
        .OnClickMissionCallback = Leads(&EventTopCanvas::OnTransMission),
        .OnClickHelpCallback = Opens({this, &EventTopCanvas::ShowHelp}),
        .OnClickRankingCallback = Opens({this, &EventTopCanvas::ShowRanking})};
}

Routine EventTopCanvas::ShowRanking()
{
    co_yield RankingList::Show(_infoRoot, {.EventType = _event.Type, .EventId = _event.Id});
    // Runs only once the list is done, so a footer made with MakeFooter reads the cached place and
    // score afresh.
    ShowFooter();
}

Routine EventTopCanvas::ShowHelp()
{
    return WebViewManager::Open(
        "", {.Uri = WebViewManager::GetUri(MstWebTypeEnum::EventHelp) + _event.HelpWebUrl, .EnableRetryCancel = true});
}

} // namespace App
