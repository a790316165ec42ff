/*
 * Shows a count of stamps and offers two ways out: closing, or running the callback given to
 * Initialize and then closing.
 */
#pragma once
#include "dialogs/DialogContent.hpp"
#include "draws/menu/GachaBarStampIcon.hpp"

namespace App
{

// The card is full, and something can be had for it.
class GachaCollectedBarStampDialogContent final : public DialogContent
{
public:
    void Initialize(int64_t gachaId, int64_t barStamp, Callback<void()> gotoExchange);

private:
    void Bind(SceneFields& fields) override
    {
        fields.Bind(NAMED(_barStampNum, _barStampIcon, _closeButton, _gotoExchangeButton));
    }
    void WhenCreated() override;
    void Leave(const Callback<void()>& next);

    Handle<Label> _barStampNum;
    Handle<GachaBarStampIcon> _barStampIcon;
    Handle<AppButton> _closeButton, _gotoExchangeButton;
    // Kept from Initialize until the exchange button is tapped.
    Callback<void()> _gotoExchange;
};

} // namespace App
