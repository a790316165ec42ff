#pragma once
#include "dialogs/DialogContent.hpp"
#include "engine/ui/Slider.hpp"
#include "hub/shop/ShopExchangeData.hpp"

namespace App
{

// Base of a dialog that asks how many of some goods it shall be, with two buttons and a slider.
class ShopCountDialogContent : public DialogContent
{
protected:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_plusButton, _minusButton, _slider)); }
    void WhenCreated() override;

    void UpdateCounter();
    virtual void ShowCount(const ShopExchangeData& data) = 0; // for as many as are chosen now

    Ref<const MstShopExchangeItemRecord> _record; // before the first UpdateCounter()
    int64_t _requestCount = 1;

private:
    int64_t GetMostCount() const;
    void Select(int64_t count);

    Handle<AppButton> _plusButton, _minusButton;
    Handle<Slider> _slider;
};

} // namespace App
