#pragma once
#include "draws/menu/GachaButton.hpp"
#include "draws/menu/GachaPickup.hpp"
#include "draws/menu/GachaStepUpInfo.hpp"
#include "engine/Tween.hpp"

namespace App
{

class GachaMenu;

// One draw at the counter: what it is, until when, and the buttons that pull its line.
class GachaInfo final : public QelComponent
{
public:
    void Initialize(int64_t gachaId, GachaMenu* parent); // 0: nothing
    bool IsReady() const; // its picture is there

    // The page leaves to that side, and comes back from the other one with what the callback has filled in.
    void PlayLeftSlide(const Callback<void()>& callback) { PlaySlide(1, callback); }
    void PlayRightSlide(const Callback<void()>& callback) { PlaySlide(-1, callback); }
    void GotoExchange();
    Handle<GachaButton> GetTenButton() const { return _tenButton; }

    // From when to when it is open; hidden when it always is.
    static void SetLimitDate(const MstGachaRecord* gacha, SceneObject* element, Label* text);

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;

    void SetButtons(const GachaUtil::GachaSets& sets, bool hasSteps);
    void SetGachaButton(GachaButton* button, const Ref<const MstGachaSetRecord>& set);
    void PlaySlide(int way, const Callback<void()>& callback);
    void OnTapDetail();
    void OnTapStepUpDetail();

    Handle<SceneObject> _root;
    Handle<Image> _banner;
    Handle<Label> _title, _message, _limitDateText, _closedInfoText;
    Handle<SceneObject> _tips, _limitDate, _closedInfo;
    Handle<GachaButton> _oneButton, _tenButton;
    Handle<GachaButton> _payOneButton, _payTenButton, _payTenLimitButton; // for bought Pearls alone
    Handle<AppButton> _detailButton, _trialButton, _exchangeButton;
    Handle<SceneObject> _exchangeRoot;
    Handle<Label> _barStampNum, _barStampNeed;
    Handle<GachaBarStampIcon> _barStampIcon;
    Handle<GachaPickup> _pickup;
    Handle<GachaStepUpInfo> _stepUpInfo;

    Handle<GachaMenu> _parent;
    int64_t _gachaId = 0;
    SpriteManager::LoadInfo _bannerLoadInfo;
    Vector3 _defaultPosition;
    Handle<Tween> _tweener;
};

} // namespace App
