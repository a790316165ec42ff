#pragma once
#include "kit/events/EventCmnAp.hpp"

namespace App
{

// Which storm it is, and what the player has for it: strength, shells, and what is traded afterwards.
class WallDefenseHeader final : public QelComponent
{
public:
    Callback<void()> StaminaRefillAction;

    void Initialize(const std::string& storm);

private:
    void Bind(SceneFields& fields) override
    {
        fields.Bind(NAMED(_eventName, _ap, _textStoneValue, _textSpecialItemValue));
    }
    void EachFrame() override;

    Handle<EventCmnAp> _ap;
    Handle<Label> _eventName, _textStoneValue, _textSpecialItemValue;
};

} // namespace App
