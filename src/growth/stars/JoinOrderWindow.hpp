#pragma once
#include "growth/stars/StarWindow.hpp"
#include "growth/stars/StylePlate.hpp"
#include "kit/marks/StarOfFateGauge.hpp"
#include "records/master/shop_names.hpp"

namespace App
{

// Somebody whom the player doesn't have joins for a number of their Buttons.
class JoinOrderWindow final : public StarWindow
{
public:
    Callback<void(bool isShown)> OnDispCamera; // hides the screen while the newcomer is presented
    Callback<Routine(int64_t styleId)> OnTapCharaInfo;
    Callback<void()> OnResetStyleList;

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    bool Initialize() override;
    Routine Execute() override;
    Routine ShowTutorial();

    Handle<StylePlate> _plate;
    Handle<StarOfFateGauge> _starOfFateGauge;
    Handle<SceneObject> _iconKeyCharacter;
    Handle<AppButton> _charaInfoButton, _tutorialButton;
    Ref<const MstShopExchangeItemRecord> _shopExchangeItemRecord;
};

} // namespace App
