#pragma once
#include "kit/events/EventCmnAp.hpp"

namespace App
{

// What the player has for the storm: strength, shells, and what is traded afterwards.
class WallDefenseHeader final : public QelComponent
{
public:
    Callback<void()> StaminaRefillAction;

    void Initialize();

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_ap, _textStoneValue, _textSpecialItemValue)); }
    void EachFrame() override;

    Handle<EventCmnAp> _ap;
    Handle<Label> _textStoneValue, _textSpecialItemValue;
};

} // namespace App
