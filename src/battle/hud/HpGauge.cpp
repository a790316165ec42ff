/*
 * Shows hit points with a front gauge that jumps to the new rate and a delayed one that trails it.
 * Reset sets both alike, so a new or newly enabled gauge starts without a trail. After that
 * AfterFrame compares the status with the values last shown and changes only what differs:
 * UpdateHp moves the front gauge and works out the speed, and UpdateTrail lets the other follow
 * once _counter has passed _damageDelay.
 */
#include "battle/hud/HpGauge.hpp"

#include "engine/Clock.hpp"
#include "ui/containers/Containers.hpp"
#include "ui/UIUtil.hpp"

#include <cmath>

namespace App
{

HOVRA_COMPONENT(HpGauge)

void HpGauge::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_uiHpGaugeDelay, _uiHpGauge));
    fields.BindOptional(NAMED(_damageDelay, _imageFrame, _frameMin, _frameMax, _uiBarrier, _textHpValues,
        _transformShake, _animHpAppeal, _invalidRecoveryGauge));
}

void HpGauge::SetEntityActor(EntityStatus* entityActor, bool isStatusBar)
{
    _entityActor = entityActor;
    if (_invalidRecoveryGauge)
        _invalidRecoveryGauge->Initialize(entityActor, isStatusBar);
    Reset();
}

void HpGauge::Reset()
{
    if (!_entityActor)
        return;
    _hp = _entityActor->Hp();
    _maxHp = int64_t(_entityActor->GetMaxHitPoint());
    _uiHpGauge->SetValue(_entityActor->HpRate());
    _uiHpGaugeDelay->SetValue(_uiHpGauge->Value());
    ShowText();
    if (const auto colours = _uiHpGauge->FillImage->Get<QelUIColorExchange>())
        colours->ChangeColor(_entityActor->Group() == ActorGroup::Player ? "HPGauge_Player" : "HPGauge_Enemy");
}

bool HpGauge::IsMoveValue() const
{
    return _entityActor && std::abs(_uiHpGaugeDelay->Value() - _entityActor->HpRate()) > 1e-5f;
}

void HpGauge::AfterFrame()
{
    if (!_entityActor)
        return UpdateTrail(); // whoever has gone still loses the rest
    if (_entityActor->Group() == ActorGroup::Player)
        UpdateAppeal();
    UpdateHp();
    // Comes after UpdateHp, as this and the barrier divide by the _maxHp that it brings up to
    // date.
    UpdateMaxHp();
    UpdateBarrier();
    UpdateTrail();
}

void HpGauge::UpdateAppeal()
{
    const float rate = _entityActor->HpRate();
    const Appeal appeal = rate <= 0.25f ? Appeal::Loop02 : rate <= 0.5f ? Appeal::Loop01 : Appeal::None;
    // _appeal is empty at first, so even None starts its clip once.
    if (_appeal == appeal)
        return;
    _appeal = appeal;
    UIUtil::Restart(_animHpAppeal,
        appeal == Appeal::Loop02       ? "Loop02"
            : appeal == Appeal::Loop01 ? "Loop01"
                                       : "Default");
}

void HpGauge::UpdateHp()
{
    constexpr float DamageDuration = 30; // frames until what was lost has gone
    const int64_t hp = _entityActor->Hp(), maxHp = int64_t(_entityActor->GetMaxHitPoint());
    if (hp == _hp && maxHp == _maxHp)
        return;
    if (hp < _hp)
        Shake();
    _hp = hp;
    _maxHp = maxHp;
    // Must come before the front gauge moves, as it needs the old value. Two quick blows from 1 to
    // 0.8 and to 0.6 leave the trail at 1, and it then loses 0.4 / 30 a frame.
    if (_counter > _damageDelay) // else blows that follow each other add up
        _uiHpGaugeDelay->SetValue(_uiHpGauge->Value());
    _counter = 0;
    _uiHpGauge->SetValue(_entityActor->HpRate());
    _speed = (_uiHpGaugeDelay->Value() - _uiHpGauge->Value()) / DamageDuration;
    ShowText();
}

void HpGauge::UpdateMaxHp()
{
    const int64_t penalty = _entityActor->GetMaxHpPenalty();
    if (penalty == _maxHpDamage)
        return;
    _maxHpDamage = penalty;
    if (_imageFrame && _maxHp > 0)
    {
        RectTransform* frame = _imageFrame->GetRect();
        if (_frameMax == 0)
            _frameMax = frame->GetRect().Width;
        // With widths from 20 to 220, a maximum of 1000 and a penalty of 250, the frame becomes 20
        // + 200 * 0.75 = 170 wide.
        frame->SetWidth(_frameMin + (_frameMax - _frameMin) * float(double(_maxHp - penalty) / double(_maxHp)));
    }
    // A changed penalty leaves no trail.
    _uiHpGaugeDelay->SetValue(_uiHpGauge->Value());
}

void HpGauge::UpdateBarrier()
{
    const int64_t barrier = _entityActor->GetBarrierPoint();
    // _barrier starts at -1, so a barrier of 0 also counts as a change at first and hides the
    // gauge.
    if (!_uiBarrier || barrier == _barrier)
        return;
    _barrier = barrier;
    UIUtil::SetDisplay(_uiBarrier, barrier != 0);
    _uiBarrier->SetValue(_maxHp > 0 ? float(double(barrier) / double(_maxHp)) : 0);
}

void HpGauge::UpdateTrail()
{
    _counter += Clock::DeltaTime();
    if (_counter <= _damageDelay)
        return;
    const float value = _uiHpGauge->Value(), trail = _uiHpGaugeDelay->Value();
    // The trail stops at the front gauge and doesn't pass it. After healing it lies below, or the
    // speed isn't positive, and it jumps there in one step.
    if (trail != value)
        _uiHpGaugeDelay->SetValue(trail > value && _speed > 0 ? std::max(trail - _speed, value) : value);
}

void HpGauge::ShowText()
{
    constexpr int64_t Unspeakable = 100'000'000;
    const std::string text = _hp < Unspeakable ? std::to_string(_hp) : "？？？？？？？？";
    const float rate = _uiHpGauge->Value();
    for (const auto& label : _textHpValues)
    {
        if (!label)
            return;
        label->Text = text;
        if (const auto colours = label->Get<QelUIColorExchange>())
            colours->ChangeColor(rate > 0.25f ? "HPText_Normal" : rate > 0 ? "HPText_Danger" : "HPText_Dead");
    }
}

void HpGauge::Shake()
{
    constexpr float Duration = 1;
    if (!_transformShake)
        return;
    // The running shake is brought to its end first; otherwise _rest would be read in mid-swing
    // and the object would wander with each blow.
    if (_shake)
        _shake->Complete();
    _rest = _transformShake->GetTransform()->LocalPosition();
    _shakeWay = ShakeWay({.Strength = {5, 5}, .Seconds = Duration, .Vibrato = 20});
    _shake = Tween::Go(0.0f, 1.0f, Duration, {this, &HpGauge::SetShake}, {.Way = Ease::Linear});
}

void HpGauge::SetShake(float share)
{
    if (_transformShake)
        _transformShake->GetTransform()->SetLocalPosition(_rest + _shakeWay(share));
}

} // namespace App
