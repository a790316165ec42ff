#pragma once
#include "art/sprites/SpriteManager.hpp"
#include "core/StateMachine.hpp"
#include "engine/ui/Gestures.hpp"
#include "engine/ui/Label.hpp"
#include "engine/ui/PointerEvent.hpp"
#include "kit/marks/CommonBanner.hpp"
#include "records/master/home.hpp"
#include "ui/lists/Carousel.hpp"

#include <vector>

namespace App
{

// The picture of something that is on for a while.
class HomeBanner final : public QelComponent
{
public:
    Callback<void(Ref<const MstHomeBannerRecord>)> OnTapBanner;

    void Initialize(const Ref<const MstHomeBannerRecord>& record);

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_comBanner, _name)); }
    void WhenCreated() override;
    void WhenDestroyed() override;

    Handle<CommonBanner> _comBanner;
    Handle<Label> _name;
    SpriteManager::LoadInfo _loadInfo;
    Ref<const MstHomeBannerRecord> _bannerRecord;
};

// All of them in a strip that goes on by itself, in a circle.
class BannerSlider final : public QelComponent, public IDrag
{
public:
    Callback<void(Ref<const MstHomeBannerRecord>)> OnTapBanner;

    void Initialize();
    bool IsSwipeArea(const SceneObject* object) const; // strokes from there are the strip's

private:
    enum class State
    {
        Idle,
        LeftSwipe, // the strip goes left: the next one comes
        RightSwipe
    };

    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void EachFrame() override { _stateMachine.Update(); }
    void OnDrag(PointerEvent&) override {} // whoever pulls the strip doesn't tap the banner

    Routine UpdateIdle();
    Routine Slide(int way); // 1 to the next one, -1 to the one before
    void Turn(State state);
    void OnSwipeEnd(const Swipe& swipe);
    void OnTapBannerImpl(Ref<const MstHomeBannerRecord> record);
    int GetIndex(int way) const; // of the one beside that in the middle
    void PlaceBanners();

    Handle<SceneObject> _swipeBlock, _strip;
    Handle<AppButton> _rightButton, _leftButton;
    std::vector<Handle<HomeBanner>> _banners; // before, in the middle, after
    Handle<Gestures> _quickSwipe;
    Handle<Carousel> _carousel;

    StateMachine<State> _stateMachine{State::Idle};
    List<Ref<const MstHomeBannerRecord>> _bannerRecordList;
    int _centerIdx = 0;
};

} // namespace App
