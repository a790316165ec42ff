#pragma once
#include "battle/rules/status/EntityStatus.hpp"
#include "core/QelComponent.hpp"
#include "engine/ClipPlayer.hpp"
#include "engine/ui/Label.hpp"
#include "ui/QelUIGauge.hpp"

#include <optional>

namespace App
{

// Overdrive: a second layer fills up once there is enough for one.
class OdGauge final : public QelComponent
{
public:
    void SetCharacter(EntityStatus* characterActor);

private:
    static constexpr float DelaySeconds = 1.5f; // until what was gained is followed

    struct Layer
    {
        Handle<QelUIGauge> Gauge, Delay; // what was gained shines behind it
        void Change(float value, bool isLate) const;
        void Follow(float speed) const;
    };

    void Bind(SceneFields& fields) override;
    void WhenEnabled() override { _isReady.reset(); }
    void AfterFrame() override;
    void UpdateValue();
    void ShowText();
    Layer First() const { return {_uiGauge, _uiGaugeDelay}; }
    Layer Second() const { return {_uiGauge02, _uiGaugeDelay02}; }

    Handle<QelUIGauge> _uiGaugeDelay, _uiGauge, _uiGaugeDelay02, _uiGauge02;
    Handle<Label> _textValue;
    Handle<ClipPlayer> _clipPlayer;
    Colour _textColorOver; // above 100 %

    Handle<EntityStatus> _characterActor;
    float _counter = 0; // seconds since the last change
    int32_t _value = -1; // as it is shown
    std::optional<bool> _isReady; // the same
};

} // namespace App
