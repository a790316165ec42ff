#pragma once
#include "dialogs/TaskComponent.hpp"
#include "growth/stars/RarityBreakResultChara.hpp"
#include "kit/marks/RarityBreakResultStarList.hpp"
#include "kit/marks/RarityBreakResultStatus.hpp"
#include "ui/CaptureScreenButton.hpp"

namespace App
{

// A word across the screen, which then makes room.
class RarityBreakResultCutInText final : public QelComponent
{
public:
    Routine PlayIn();
    Routine PlayMove();

private:
    void Bind(SceneFields& fields) override;

    Handle<ClipPlayer> _animation; // "In", "Loop", "Move", "MoveLoop"
};

// A coat has lived through its memory: the new star is lit, then the player sees what it has brought.
//   const auto result = Instantiate<RarityBreakResult>(Template::Find("stars/RarityBreakResult"), _root);
//   result->Initialize(styleId, rarityId);
//   while (!result->IsClose()) co_yield Frame();
class RarityBreakResult final : public TaskComponent
{
public:
    void Initialize(int64_t styleId, int64_t rarityId);
    bool IsClose() const { return _isClose; }

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;

    Routine Play();
    Routine ShowInfo();
    Routine ShowStars();
    Routine ShowStatus();
    void TakePicture();
    Routine Share();
    Routine WaitForTap(Handle<AppButton> area);
    Routine OfferHome();
    Map<int32_t, int64_t> AddToHome(Map<int32_t, int64_t> places) const;
    void OnTapPanelItem(const Ref<const MstAbilityPanelSetRecord>& panelSet);

    bool IsLast() const { return _targetRarityId >= _effectChangeRarity; }
    Handle<RarityBreakResultCutInText> CutInText() const { return IsLast() ? _maxCutInText : _minCutInText; }

    Handle<ClipPlayer> _backgroundAnimation; // "In"
    Handle<ClipPlayer> _infoAnimation, _infoMaxAnimation; // "Default"
    Handle<Label> _infoText, _infoMaxText;
    Handle<RarityBreakResultChara> _resultChara;
    Handle<RarityBreakResultCutInText> _minCutInText, _maxCutInText;
    Handle<RarityBreakResultStarList> _starList;
    Handle<RarityBreakResultStatus> _resultStatus;
    Handle<SceneObject> _tapTop;
    Handle<AppButton> _backTouchBlock, _frontTouchBlock; // all of the screen, behind and over what is shown
    Handle<AppButton> _snsButton;
    std::shared_ptr<const Picture> _shared; // what others see of it: the coat below its stars
    int64_t _effectChangeRarity = 5; // from this star on it is the great presentation

    int64_t _targetStyleId = 0, _targetRarityId = 0;
    bool _isTap = false, _isClose = false;
};

} // namespace App
