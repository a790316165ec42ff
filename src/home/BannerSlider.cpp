/*
 * Shows the home banners that are running now in a strip that turns in a circle, by itself, by its
 * buttons or by swipes. Three HomeBanner objects serve any number of records: Slide moves the
 * strip by one width, rotates the three and lets PlaceBanners set them around the new _centerIdx.
 * Turn and taps are accepted only in Idle, so nothing can cut into a slide. A tap travels from
 * HomeBanner through OnTapBannerImpl to the owner's OnTapBanner.
 */
#include "home/BannerSlider.hpp"

#include "core/time/TimeUtil.hpp"
#include "data/master/MasterdataAccessor.hpp"
#include "engine/Tween.hpp"
#include "records/master/home.hpp"
#include "ui/UIUtil.hpp"

#include <algorithm>

namespace App
{

HOVRA_COMPONENT(HomeBanner)
HOVRA_COMPONENT(BannerSlider)

// ---- one of them

void HomeBanner::WhenCreated()
{
    _comBanner->OnTapBanner = {this, [this] { OnTapBanner(_bannerRecord); }};
}

void HomeBanner::WhenDestroyed() { _loadInfo.Unload(); }

// Name and record change at once, but a picture is requested only if IsAllowRequest lets the id
// through. The load before it is cancelled first, so that a late picture doesn't land on a banner
// that now stands for another record.
void HomeBanner::Initialize(const Ref<const MstHomeBannerRecord>& record)
{
    _bannerRecord = record;
    _name->Text = record->Name;
    if (!_loadInfo.IsAllowRequest(record->Id))
        return;
    _loadInfo.Cancel();
    _loadInfo.SetRequest(record->Id);
    _loadInfo.LoadState = SpriteManager::GetHomeBannerImage(
        record->Id, {this, [this](const Ref<const Picture>& picture) { _comBanner->Initialize(picture, true); }});
}

// ---- the strip

void BannerSlider::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_swipeBlock, _strip, _rightButton, _leftButton, _banners, _quickSwipe, _carousel));
}

void BannerSlider::WhenCreated()
{
    _stateMachine.Register(State::Idle, {this, &BannerSlider::UpdateIdle});
    _stateMachine.Register(State::LeftSwipe, {this, [this] { return Slide(1); }});
    _stateMachine.Register(State::RightSwipe, {this, [this] { return Slide(-1); }});
    // The left button asks for the banner before, and for that the strip has to go right; hence
    // the crossed names.
    UIUtil::AddListener(_leftButton, {this, [this] { Turn(State::RightSwipe); }});
    UIUtil::AddListener(_rightButton, {this, [this] { Turn(State::LeftSwipe); }});
    _quickSwipe->OnSwipe.Add({this, &BannerSlider::OnSwipeEnd});
}

void BannerSlider::Initialize()
{
    // A banner runs from Start up to, but not including, End. The time is taken once, so all
    // records are held against the same moment.
    _bannerRecordList = Master().Get<MstHomeBannerRecord>().FindAll(
        [now = TimeUtil::ServerTime()](const auto& record) { return record.Start <= now && now < record.End; });
    // The lowest Priority comes first, and equal ones stay in the order in which they were found.
    std::ranges::stable_sort(_bannerRecordList, {}, [](const auto& record) { return record->Priority; });

    _carousel->Initialize(int(_bannerRecordList.size()));
    GetSceneObject()->SetActive(!_bannerRecordList.empty());
    // Has to return before PlaceBanners: with no records GetIndex would divide by zero.
    if (_bannerRecordList.empty())
        return;
    _carousel->SetMark(_centerIdx);
    for (const auto& banner : _banners)
        banner->OnTapBanner = {this, &BannerSlider::OnTapBannerImpl};
    PlaceBanners();
}

bool BannerSlider::IsSwipeArea(const SceneObject* object) const { return object && object->IsBelow(_swipeBlock); }

// Adding count keeps the sum from going below zero. With 5 records, way -1 from 0 gives (0 - 1 +
// 5) % 5 = 4, and way 1 from 4 gives 10 % 5 = 0.
int BannerSlider::GetIndex(int way) const
{
    const int count = int(_bannerRecordList.size());
    return (_centerIdx + way + count) % count;
}

// Needs at least one record. At a width of 600 the three stand at -600, 0 and 600; with fewer than
// three records some are shown twice.
void BannerSlider::PlaceBanners()
{
    _strip->GetRect()->AnchoredPosition = {};
    for (int i = 0; i < 3; ++i)
    {
        const auto& banner = _banners[size_t(i)];
        RectTransform* rect = banner->GetSceneObject()->GetRect();
        rect->AnchoredPosition.X = float(i - 1) * rect->Size.X;
        banner->Initialize(_bannerRecordList[size_t(GetIndex(i - 1))]);
    }
}

Routine BannerSlider::UpdateIdle()
{
    constexpr float AutoSlideDuration = 5;
    co_yield Seconds{AutoSlideDuration};
    _stateMachine.Next(State::LeftSwipe);
}

Routine BannerSlider::Slide(int way)
{
    constexpr float Duration = 0.5f;
    if (!_bannerRecordList.empty())
    {
        // The index and the mark move on before the strip does, so PlaceBanners below already
        // works from the new middle.
        _centerIdx = GetIndex(way);
        _carousel->SetMark(_centerIdx);
        const float width = _banners[0]->GetSceneObject()->GetRect()->Size.X;
        const Handle<Tween> slide = Tween::Move(_strip, {-float(way) * width, 0, 0}, Duration);
        while (slide)
            co_yield Frame();
        // whoever has left the strip comes in again at its other end; the others keep their pictures
        std::ranges::rotate(_banners, way > 0 ? _banners.begin() + 1 : _banners.end() - 1);
        // The strip jumps back to zero while each banner that stays is set one place further
        // along, so the player sees no jump.
        PlaceBanners();
    }
    _stateMachine.Next(State::Idle);
}

void BannerSlider::Turn(State state)
{
    if (!_stateMachine.IsState(State::Idle))
        return;
    AppButton::PlaySe(SeMap::SystemType::Slide);
    _stateMachine.Next(state);
}

void BannerSlider::OnSwipeEnd(const Swipe& swipe)
{
    if (!IsSwipeArea(swipe.Over))
        return;
    if (swipe.Direction == Swipe::Way::Right)
        Turn(State::RightSwipe);
    else if (swipe.Direction == Swipe::Way::Left)
        Turn(State::LeftSwipe);
}

void BannerSlider::OnTapBannerImpl(Ref<const MstHomeBannerRecord> record)
{
    if (!_stateMachine.IsState(State::Idle))
        return;
    AppButton::PlaySe(SeMap::SystemType::Fix);
    OnTapBanner(std::move(record));
}

} // namespace App
