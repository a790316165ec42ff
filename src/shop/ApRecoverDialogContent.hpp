#pragma once
#include "dialogs/DialogContent.hpp"
#include "engine/ui/Slider.hpp"
#include "kit/icons/StaminaIcon.hpp"
#include "records/protocol/quest_names.hpp"
#include "shop/ShopUtil.hpp"

namespace App
{

class CommonContributionRankBonus;

// How much of a stamina to refill, and what that takes: shop/ApRecoverDialogContent.json. A layout may leave out the
// slider; then it is always one step.
class ApRecoverDialogContent final : public DialogContent
{
public:
    Callback<void(ShopUtil::ApRecoverStatus status, int32_t code)> OnCompleteSend; // only of what was refilled
    Callback<void()> OnPurchaseGem; // there are too few, and the player wants more

    void Initialize(ShopUtil::ApRecoverStatus status, int64_t requireAp); // for one step; what the player still lacks
    void UpdateValue();

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void EachFrame() override;
    void Click(Dialog::ButtonType type) override;

    int32_t SliderValue() const { return _slider ? int32_t(_slider->Value()) : 1; }
    void Step(int way);
    int64_t GetMaxRecoverNum(const MstStaminaRecord& row) const;
    void ShowPurchasePeriod();
    void ShowPrice();
    void ShowRemainCount();
    void ShowStamina();
    Routine Send();

    Handle<Label> _beforeGemText, _afterGemText, _beforeApText, _afterApText, _needGemText, _messageText,
        _recoverTimeText, _remainText, _purchasePeriodText, _cautionMessage, _changeNeedGemCautionText,
        _currentRecoverText, _limitRecoverText, _freeRecoverCountText;
    Handle<Slider> _slider;
    Handle<AppButton> _plusButton, _minusButton, _lawDialogButton;
    Handle<SceneObject> _nullPlus, _nullFreeCount; // paid for, or free
    Handle<CommonContributionRankBonus> _comContributionRankBonus;
    Handle<StaminaIcon> _icon;
    Colour _enough, _tooFew;

    ShopUtil::ApRecoverStatus _step; // one of them
    Ref<const MstStaminaRecord> _row;
    Ref<ContributionBonus> _contributionBonus; // that makes it free
    int64_t _maxRecoverNum = 0, _requireAp = 0, _useGem = 0;
    int64_t _sec = -1; // of the server's time, last shown
};

// What came of it: shop/ApRecoverResultDialogContent.json
class ApRecoverResultDialogContent final : public DialogContent
{
public:
    void InitializeResult(ShopUtil::ApRecoverStatus status);

private:
    void Bind(SceneFields& fields) override;

    Handle<Label> _beforeGemText, _afterGemText, _beforeApText, _afterApText, _messageText, _useGemInfoText,
        _recoverInfoText;
    Handle<StaminaIcon> _icon;
};

} // namespace App
