#pragma once
#include "battle/hud/InvalidRecoveryGauge.hpp"
#include "battle/rules/status/EntityStatus.hpp"
#include "core/QelComponent.hpp"
#include "engine/ClipPlayer.hpp"
#include "engine/ShakeWay.hpp"
#include "engine/Tween.hpp"
#include "engine/ui/Label.hpp"
#include "ui/QelUIGauge.hpp"

#include <optional>

namespace App
{

// Hit points: how many are left, and how many were just lost.
class HpGauge final : public QelComponent
{
public:
    void SetEntityActor(EntityStatus* entityActor, bool isStatusBar); // over a head, or beside a face
    void Reset();
    bool IsZeroHp() const { return _hp < 1 && _uiHpGaugeDelay->Value() <= 0; } // also for whoever looks at it
    bool IsMoveValue() const; // the gauge hasn't followed yet

private:
    enum class Appeal
    {
        None,
        Loop01, // half is left
        Loop02 // a quarter
    };

    void Bind(SceneFields& fields) override;
    void WhenEnabled() override { Reset(); }
    void AfterFrame() override;
    void UpdateAppeal();
    void UpdateHp();
    void UpdateTrail();
    void UpdateMaxHp();
    void UpdateBarrier();
    void ShowText();
    void Shake();
    void SetShake(float share);

    float _damageDelay = 1.5f; // seconds until what was lost goes
    Handle<Image> _imageFrame; // as long as there is something to heal
    float _frameMin = 0, _frameMax = 0; // its width at none and at all; 0 for the width that it has
    Handle<QelUIGauge> _uiHpGaugeDelay, _uiHpGauge, _uiBarrier;
    std::vector<Handle<Label>> _textHpValues;
    Handle<SceneObject> _transformShake;
    Handle<ClipPlayer> _animHpAppeal;
    Handle<InvalidRecoveryGauge> _invalidRecoveryGauge;

    Handle<EntityStatus> _entityActor;
    float _counter = 0; // seconds since the last change
    float _speed = 0; // of what was lost, a frame
    int64_t _hp = -1, _maxHp = -1, _maxHpDamage = -1, _barrier = -1; // as they are shown
    std::optional<Appeal> _appeal;
    ShakeWay _shakeWay;
    Vector3 _rest; // where it shakes around
    Handle<Tween> _shake;
};

} // namespace App
