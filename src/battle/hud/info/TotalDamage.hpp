#pragma once
#include "battle/hud/ClipMark.hpp"
#include "data/rules/common/FixedValueInt64.hpp"
#include "engine/ui/Label.hpp"

namespace App
{

// How much whoever acts has dealt in this turn. It comes with the first damage, counts up, and leaves with the turn.
class TotalDamage final : public ClipMark
{
public:
    void SetDamage(FixedValueInt64 total);
    void Out() { SetActive(false); }

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void UpdateText(int64_t value);

    Handle<Label> _textDamage;
    FixedValueInt64 _value;
    int64_t _valueDisp = 0; // as it is shown, on its way to the value
};

} // namespace App
