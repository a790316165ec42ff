/*
 * Shows overdrive points on two layers, one given the rate and one the rate less 1. In each, Gauge
 * jumps to a new value and Delay climbs after it, once DelaySeconds have passed since the last
 * change. AfterFrame takes up changes before it lets the layers follow, and restarts the clip when
 * readiness changes.
 */
#include "battle/hud/OdGauge.hpp"

#include "base/Format.hpp"
#include "engine/Clock.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(OdGauge)

void OdGauge::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_uiGaugeDelay, _uiGauge, _uiGaugeDelay02, _uiGauge02, _textValue));
    fields.BindOptional(NAMED(_clipPlayer, _textColorOver));
}

void OdGauge::Layer::Change(float value, bool isLate) const
{
    // Read before Gauge moves, so that a new rise starts from the old value; rises in quick
    // succession add up instead.
    if (isLate)
        Delay->SetValue(Gauge->Value());
    Gauge->SetValue(value);
    // A loss has no trail, which also keeps Delay from standing above Gauge, as Follow only
    // climbs.
    if (Delay->Value() > Gauge->Value())
        Delay->SetValue(Gauge->Value());
}

void OdGauge::Layer::Follow(float speed) const
{
    if (Delay->Value() != Gauge->Value())
        Delay->SetValue(std::min(Delay->Value() + speed, Gauge->Value()));
}

void OdGauge::SetCharacter(EntityStatus* characterActor)
{
    _characterActor = characterActor;
    // Makes the next AfterFrame start the clip for the new character, even if readiness is the
    // same.
    _isReady.reset();
    if (!characterActor)
        return;
    _value = characterActor->GetOverDrivePoint();
    const float rate = characterActor->GetOverDrivePointRate();
    for (const auto& [layer, value] : {std::pair(First(), rate), std::pair(Second(), rate - 1)})
    {
        layer.Gauge->SetValue(value);
        layer.Delay->SetValue(layer.Gauge->Value());
    }
    ShowText();
}

void OdGauge::AfterFrame()
{
    constexpr float Speed = 0.01f; // of the gauge, a frame
    if (!_characterActor)
        return;
    UpdateValue();
    _counter += Clock::DeltaTime();
    if (_counter > DelaySeconds)
        for (const Layer& layer : {First(), Second()})
            layer.Follow(Speed);
    const bool isReady = _characterActor->IsOverDriveReady();
    if (_isReady != isReady)
        UIUtil::Restart(_clipPlayer, isReady ? "Loop" : "Default");
    _isReady = isReady;
}

void OdGauge::UpdateValue()
{
    if (_characterActor->GetOverDrivePoint() == _value)
        return;
    _value = _characterActor->GetOverDrivePoint();
    const float rate = _characterActor->GetOverDrivePointRate();
    First().Change(rate, _counter > DelaySeconds);
    Second().Change(rate - 1, _counter > DelaySeconds);
    // Set back only now, as both layers had to judge by the same time.
    _counter = 0;
    ShowText();
}

void OdGauge::ShowText()
{
    const float percent = _characterActor->GetOverDrivePointRate() * 100;
    UIUtil::SetText(_textValue, Format("{0}%", {percent}));
    // Exactly 100 keeps the plain colour.
    UIUtil::SetColor(_textValue, percent > 100 ? _textColorOver : Colour());
}

} // namespace App
