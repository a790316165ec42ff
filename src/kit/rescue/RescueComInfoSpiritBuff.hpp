#pragma once
#include "dialogs/Screen.hpp"

namespace App
{

// What the Glim of a rescue does, over the whole screen until it is tapped: rescue/RescueComInfoSpiritBuff.json
class RescueComInfoSpiritBuff final : public Screen
{
public:
    void Setup(int64_t eventId, float rate, const Callback<void()>& touchBlockAction); // rate: of the player's Glims

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_touchBlock, _textBonusRate, _textInfo)); }
    void WhenCreated() override;
    void OnTapBack() override { _touchBlockAction(); }

    Handle<AppButton> _touchBlock;
    Handle<Label> _textBonusRate, _textInfo;
    Callback<void()> _touchBlockAction;
};

} // namespace App
