/*
 * Plays an overlay that counts up the story tour points gained from a list of rewards. Show is the
 * way in: it checks whether there is anything to tell, creates the overlay, lifts the loading
 * screen, runs Play and destroys the object. Play fills all texts and pictures while the root is
 * hidden, then goes through the clips "Default", "Loop" and "Out", with a skip screen over the
 * first and a tap to leave the second.
 */
#include "kit/events/StoryTourPointResult.hpp"

#include "audio/AudioManager.hpp"
#include "core/Message.hpp"
#include "core/util/StringExtensions.hpp"
#include "data/queries/event/MstCommonEventRecordExtensions.hpp"
#include "data/rules/common/FieldOf.hpp"
#include "data/rules/common/Find.hpp"
#include "data/rules/item/ItemModelExtensions.hpp"
#include "data/rules/map/LayerOrder.hpp"
#include "dialogs/NowLoading.hpp"
#include "dialogs/SkipScreen.hpp"
#include "engine/SceneFields.hpp"
#include "hub/event/EventWindows.hpp"
#include "hub/event/StoryTours.hpp"
#include "kit/events/StoryTourSlayers.hpp"
#include "records/master/map.hpp"
#include "records/master/message_ids.hpp"
#include "records/master/story_tour.hpp"

namespace App
{

HOVRA_COMPONENT(StoryTourPointResult)

namespace
{

constexpr int64_t DefaultCharaId = 17000; // when nobody earns more

// The points may be spread over several rewards: 30 and 20 give 50, and items of other events or
// tours are passed over.
int64_t GetAcquiredPoint(const List<Ref<ItemModel>>& rewards, int64_t tourId)
{
    int64_t points = 0;
    for (const auto& item : rewards)
        if (IsEventItem(item, MstEventTypeEnum::StoryTour, tourId))
            points += item->ItemCount;
    return points;
}

void SetCount(QelUITextCountUp* text, int64_t before, int64_t gained)
{
    // The label gets its starting value now, because the counting begins only with Play. With 1200
    // before and 50 gained it reads 1,200 and then runs to 1,250.
    UIUtil::SetText(text->Get<Label>(), StringExtensions::WithComma(before));
    text->Set(before + gained, true);
}

} // namespace

// The setting is taken by value, as a routine lives on across frames and a reference could outlast
// the caller's object.
Routine StoryTourPointResult::Show(Handle<SceneObject> parent, Setting setting)
{
    if (!IsShowStoryTourPointResult(setting))
        co_return;
    const auto tour = GetAcquiredPointStoryTourRecord(); // it may end while this is seen
    const Handle<NowLoading> loading = NowLoading::Instance();
    // Remembered before the screen is hidden, so that the cover can be put back afterwards.
    const bool isCovered = loading->IsShow();
    const Handle<StoryTourPointResult> overlay =
        Instantiate<StoryTourPointResult>(Template::Find("events/StoryTourPointResult"), parent);
    if (isCovered)
        co_yield loading->HideAndWaitFinish();
    co_yield overlay->Play(tour, setting);
    // The cover returns before the overlay is destroyed, so what lies behind isn't seen in
    // between. For a season battle it is put up even if it wasn't there at the start.
    if (isCovered || setting.ResultMode == ResultMode::SeasonChallengeBattle) // whose fight ends behind it
        co_yield loading->ShowAndWaitFinish();
    // The object may have gone with its scene during the waits, so the handle is tested again.
    if (overlay)
        overlay->GetSceneObject()->Destroy();
}

bool StoryTourPointResult::IsShowStoryTourPointResult(const Setting& setting)
{
    const int64_t tourId = FieldOf(GetAcquiredPointStoryTourRecord(), &MstStoryTourRecord::Id);
    const auto isPoint = [&](const EventItemData& item)
    { return item.EventType == MstEventTypeEnum::StoryTour && item.EventId == tourId; };
    // The cheap tests come first, and tourId > 0 also rules out the case without a tour. The user
    // needs an entry for the tour's points, and WorldLayerId matters only in a main story dungeon,
    // where tutorial layers show no result.
    return tourId > 0 && GetAcquiredPoint(setting.RewardList, tourId) > 0 && Hub<StoryTours>()->GetStoryTourInfo(tourId)
        && FindFirst(Hub()->User().EventItems, isPoint)
        && (setting.ResultMode != ResultMode::MainStoryDungeon
            || !IsTutorial(Master().Get<MstWorldLayerRecord>(), setting.WorldLayerId));
}

void StoryTourPointResult::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_nullResultObj, _nullSlayerTitleObj, _nullSlayerIconsObj, _layoutGroup, _animation,
        _acquiredPointText, _possessionPointText, _cumulativePointText, _pointNameText, _pointNameBackText, _pointIcon,
        _pointEffIcon, _slayerStyleImage, _slayerSpiritImage, _styleIcon, _spiritIcon, _skipScreen, _tapScreen));
    // Bound by name so that the scene can start the sound at the right moment of its clip; Play
    // doesn't call it itself.
    fields.BindOperations(this, NAMED(&StoryTourPointResult::PlayCountUpSe));
}

void StoryTourPointResult::WhenCreated() { UIUtil::SetDisplay(_nullResultObj, false); }

Routine StoryTourPointResult::Play(Ref<const MstStoryTourRecord> tour, Setting setting)
{
    // A temporary item, made only to look up the name of the points. The event type serves as the
    // item id, and the tour is told apart by EventId.
    const ItemModel point{
        .ItemType = MstItemTypeEnum::EventItem, .ItemId = int64_t(MstEventTypeEnum::StoryTour), .EventId = tour->Id};
    const std::string title =
        Message::Get(MstMessageTypeEnum::StoryTourPointResultTitle, {GetItemName(&point, Master())});
    for (Label* text : {_pointNameText, _pointNameBackText})
        UIUtil::SetText(text, title);
    for (StoryTourPointIcon* icon : {_pointIcon, _pointEffIcon})
        icon->Initialize(tour->Id);
    // This has to precede the Play calls below, as it gives each counter its start and target.
    ShowPoints(tour->Id, setting);
    ShowSlayers(setting);
    UIUtil::SetDisplay(_nullResultObj, true);
    for (QelUITextCountUp* text : {_acquiredPointText, _possessionPointText, _cumulativePointText})
        text->Play();
    _skipScreen->Show();
    co_yield _skipScreen->WaitForClip(_animation, "Default");
    _skipScreen->Hide();
    // Skipping can end the clip while the numbers still run, so counters and sound are stopped
    // together before the loop starts.
    EndCountUp();
    UIUtil::PlaySafe(_animation, "Loop");
    _tapScreen->Show();
    co_yield _tapScreen->WaitForTap();
    _tapScreen->Dismiss(false);
    co_yield UIUtil::WaitForPlayAnimation(_animation, "Out");
}

void StoryTourPointResult::ShowPoints(int64_t tourId, const Setting& setting)
{
    const int64_t acquired = GetAcquiredPoint(setting.RewardList, tourId);
    // The lists in the setting have to hold the amounts from before the rewards, because the gain
    // is added to them here; newer lists would count it twice. The gain itself counts from 0.
    const EventItemData* held = FindFirst(setting.EventItemDataList,
        [&](const auto& item) { return item.EventType == MstEventTypeEnum::StoryTour && item.EventId == tourId; });
    const StoryTourInfo* info =
        FindFirst(setting.StoryTourInfoList, [&](const auto& tour) { return tour.EventId == tourId; });
    SetCount(_acquiredPointText, 0, acquired);
    SetCount(_possessionPointText, FieldOf(held, &EventItemData::ItemCount), acquired);
    SetCount(_cumulativePointText, FieldOf(info, &StoryTourInfo::TotalEventPoint), acquired);
}

// The first of them is seen large.
void StoryTourPointResult::ShowSlayers(const Setting& setting)
{
    const auto slayers = GetSlayerUnitList(setting);
    // One unit shows the title object, two or more show the icon row, and none shows neither.
    UIUtil::SetDisplay(_nullSlayerTitleObj, slayers.size() == 1);
    UIUtil::SetDisplay(_nullSlayerIconsObj, slayers.size() > 1);
    using enum SpriteManager::CharaKneeUpPart;
    if (slayers.empty())
        return SpriteManager::SetCharaKneeUp(_slayerStyleImage, DefaultCharaId, All, _imageLoadInfo);
    // A unit without a style has to carry spirit data, which is used here without a test.
    if (const auto& style = slayers.front().StyleData)
        SpriteManager::SetStyleKneeUp(_slayerStyleImage, style->StyleId, All, _imageLoadInfo);
    else
        SpriteManager::SetSpiritWhole(_slayerSpiritImage, slayers.front().SpiritData->SpiritId, _imageLoadInfo);
    // Starts at 1 because the first unit is already the large picture; three units give two icons.
    for (size_t i = 1; i < slayers.size(); ++i)
        if (const auto& style = slayers[i].StyleData)
            Instantiate<CharacterIcon>(_styleIcon, _layoutGroup)->InitializeByStyleId({}, style->StyleId);
        else
            Instantiate<SpiritListItem>(_spiritIcon, _layoutGroup)->Initialize({.Spirit = slayers[i].SpiritData});
}

void StoryTourPointResult::PlayCountUpSe()
{
    // The status is kept so that EndCountUp can stop the sound early.
    _countUpAudioStatus = AudioManager::PlaySe(SeMap::BundleCue::Se_Point_CountUp);
}

void StoryTourPointResult::EndCountUp()
{
    for (QelUITextCountUp* text : {_acquiredPointText, _possessionPointText, _cumulativePointText})
        text->Stop();
    // Null if the clip was skipped before it reached the sound.
    if (_countUpAudioStatus)
        _countUpAudioStatus->Stop();
}

} // namespace App
