/*
 * Shows the result of a finished ranking on cards: the event, the player's place, a new title,
 * items and contribution points. The cards share one course from their base: ComeIn plays the
 * entrance and then enables OK, WaitForOk waits for the tap and GoOut plays the exit. The first
 * three hide themselves at the end, while the cards for items and points stay visible for their
 * caller to remove. Each Bind calls the base first, since the button and the animation of that
 * course are bound there.
 */
#include "rankings/RankingResultCards.hpp"

#include "core/time/AppTimeUtil.hpp"
#include "hub/event/EventWindows.hpp"
#include "records/master/event.hpp"
#include "records/master/item.hpp"
#include "records/user/item_model.hpp"

namespace App
{

HOVRA_COMPONENT(RankingResultEvent)
HOVRA_COMPONENT(RankingResultTitle)
HOVRA_COMPONENT(RankingResultHonor)
HOVRA_COMPONENT(RankingResultRewardTitle)
HOVRA_COMPONENT(RankingResultRewardItem)
HOVRA_COMPONENT(RankingResultRewardContributionPoint)

using enum SeMap::BundleCue;

// ---- the event

void RankingResultEvent::Setup(MstEventTypeEnum eventType, int64_t eventId)
{
    const auto [start, end] = EventWindows::GetEventPeriod(eventType, eventId);
    SetTexts(EventWindows::GetEventTitle(eventType, eventId), start, end);
    // The picture's loading is tracked in _loadInfo, which IsLoaded looks at later.
    SpriteManager::SetEventBannerImage(
        _bannerImage, eventType, eventId, EventWindows::GetBannerName(eventType, eventId), _loadInfo);
}

void RankingResultEvent::SetupContribution(int64_t eventId)
{
    // For an unknown event the texts and the picture are left as they are.
    if (const auto event = Master().Get<MstContributionEventRecord>().Get(eventId))
    {
        SetTexts(event->Title, event->Start, event->End);
        SpriteManager::SetContributionBannerImage(_bannerImage, eventId, event->BannerPath, _loadInfo);
    }
}

void RankingResultEvent::SetTexts(const std::string& name, Time start, Time end)
{
    UIUtil::SetText(_nameText, name);
    UIUtil::SetText(_startText, AppTimeUtil::GetYmdHmString(start));
    UIUtil::SetText(_endText, AppTimeUtil::GetYmdHmString(end));
}

// No LoadState counts as loaded, so that waiting ends at once when no loading was begun.
bool RankingResultEvent::IsLoaded() const { return !_loadInfo.LoadState || _loadInfo.LoadState->IsDone(); }

void RankingResultTitle::Bind(SceneFields& fields)
{
    RankingResultCard::Bind(fields);
    fields.Bind(NAMED(_event));
}

Routine RankingResultTitle::Setup(MstEventTypeEnum eventType, int64_t eventId)
{
    // Runs during the call itself, so the texts are set and the picture is requested before the
    // returned routine waits for it.
    _event->Setup(eventType, eventId);
    return WaitForPicture();
}

Routine RankingResultTitle::SetupContribution(int64_t eventId)
{
    _event->SetupContribution(eventId);
    return WaitForPicture();
}

Routine RankingResultTitle::WaitForPicture()
{
    while (!_event->IsLoaded())
        co_yield Frame();
}

Routine RankingResultTitle::Play()
{
    UIUtil::SetDisplay(GetSceneObject(), true);
    // ComeIn clears the last tap, so it has to run before WaitForOk; otherwise a card played a
    // second time would close at once.
    co_yield ComeIn(Se_Ranking_Title);
    co_yield WaitForOk();
    co_yield GoOut();
    UIUtil::SetDisplay(GetSceneObject(), false);
}

// ---- the player

void RankingResultHonor::Bind(SceneFields& fields)
{
    RankingResultCard::Bind(fields);
    fields.Bind(NAMED(_event, _rankingNumber));
}

// The setting is taken by value because the routine goes on over many frames, after a caller's
// temporary would be gone.
Routine RankingResultHonor::Play(Setting setting)
{
    UIUtil::SetDisplay(GetSceneObject(), true);
    _event->Setup(setting.EventType, setting.EventId);
    _rankingNumber->Setup(setting.RankingOrder, setting.RankType, setting.EventType);
    co_yield ComeIn(Se_Ranking_In);
    co_yield WaitForOk();
    co_yield GoOut();
    UIUtil::SetDisplay(GetSceneObject(), false);
}

void RankingResultRewardTitle::Bind(SceneFields& fields)
{
    RankingResultCard::Bind(fields);
    fields.Bind(NAMED(_titleIcon));
}

Routine RankingResultRewardTitle::Play(int64_t titleId)
{
    UIUtil::SetDisplay(GetSceneObject(), true);
    _titleIcon->SetTitleAnyChanged(titleId);
    co_yield ComeIn(Se_Get_Item);
    co_yield WaitForOk();
    co_yield GoOut();
    UIUtil::SetDisplay(GetSceneObject(), false);
}

void RankingResultRewardItem::Bind(SceneFields& fields)
{
    RankingResultCard::Bind(fields);
    fields.Bind(NAMED(_itemIcons));
}

Routine RankingResultRewardItem::Play(List<Ref<ItemModel>> items)
{
    // Titles are left out here, as they have a card of their own. The list is the routine's own
    // copy, so the caller's stays whole.
    std::erase_if(items, [](const auto& item) { return item->ItemType == MstItemTypeEnum::Title; });
    UIUtil::SetDisplay(GetSceneObject(), true);
    // Goes through the icons, not the items: with five icons and three items the last two icons
    // are hidden, and items beyond the number of icons aren't shown.
    for (size_t i = 0; i < _itemIcons.size(); ++i)
    {
        UIUtil::SetDisplay(_itemIcons[i], i < items.size());
        if (i < items.size())
            _itemIcons[i]->Initialize(items[i]);
    }
    co_yield ComeIn(Se_Get_Item);
    co_yield WaitForOk();
}

void RankingResultRewardContributionPoint::Bind(SceneFields& fields)
{
    RankingResultCard::Bind(fields);
    fields.Bind(NAMED(_pointText));
}

Routine RankingResultRewardContributionPoint::PlayIn(int64_t points)
{
    // Stored before ComeIn is called, because StartLoop reads it in the middle of that routine.
    _points = points;
    UIUtil::SetDisplay(GetSceneObject(), true);
    return ComeIn(Se_Get_Item);
}

// ComeIn calls this once the entrance has played, so the count from 0 starts on a card that is
// fully there. ComeIn doesn't wait for the count to end before it enables OK.
void RankingResultRewardContributionPoint::StartLoop()
{
    _pointText->ForceSet(0, _points, true);
    _pointText->Play();
    RankingResultCard::StartLoop();
}

} // namespace App
