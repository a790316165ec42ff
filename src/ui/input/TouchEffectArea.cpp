/*
 * Keeps two pools of short-lived copies, one for fingers that come down and one for those that
 * move. Each frame Update first ends the copies whose time is over, then makes new ones for the
 * touches that IsWanted lets through. Switching effects off stops only the making: copies already
 * there still run out.
 */
#include "ui/input/TouchEffectArea.hpp"

#include "core/util/CommonUtil.hpp"
#include "engine/Clock.hpp"
#include "engine/ui/Canvas.hpp"

namespace App
{

HOVRA_COMPONENT(TouchEffectObject)
HOVRA_COMPONENT(TouchEffectArea)

void TouchEffectArea::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_parent, _tapEffect, _trailEffect));
    fields.BindOptional(NAMED(_moveThreshold));
}

void TouchEffectArea::SetEnableEffect(bool isOn)
{
    _pushed = {};
    _effectEnable = isOn;
}

void TouchEffectArea::PushEnableEffect(bool isOn) { _pushed.push(std::exchange(_effectEnable, isOn)); }

void TouchEffectArea::PopEnableEffect()
{
    if (_pushed.empty())
        return;
    _effectEnable = _pushed.front();
    _pushed.pop();
}

void TouchEffectArea::Clear()
{
    for (EffectPool* pool : {&_tapEffectPool, &_trailEffectPool})
        for (EffectData& effect : pool->Effects)
            End(effect);
    // Counts as a tap, so none shows for the next 0.09 seconds.
    _lastTap = Clock::RealTime();
}

void TouchEffectArea::End(EffectData& effect) { CommonUtil::SafeDestroySceneObject(effect.Obj); }

void TouchEffectArea::EachFrame()
{
    Update(_tapEffectPool);
    Update(_trailEffectPool);
}

void TouchEffectArea::Update(EffectPool& pool)
{
    // Only the object goes. Its entry stays until newer ones push it out, so IsWanted can still
    // measure from where it was.
    for (EffectData& effect : pool.Effects)
        if (effect.Obj && Clock::RealTime() - effect.Since >= double(effect.Obj->GetLifeSec()))
            End(effect);
    if (_effectEnable)
        for (const Touch& touch : Pointer::Touches)
            if (IsWanted(pool, touch))
                CreateEffect(pool, touch);
}

bool TouchEffectArea::IsWanted(const EffectPool& pool, const Touch& touch)
{
    constexpr double apart = 0.09; // seconds between two taps that show
    if (touch.Is != pool.TargetTouchPhase)
        return false;
    // Of two fingers that come in the same frame only the first shows, since creating its effect
    // sets the last tap to now.
    if (touch.Is == Touch::Phase::Began)
        return Clock::RealTime() - _lastTap >= apart;
    // Searched from the back to find the finger's latest effect. With a threshold of 20, a finger
    // 15 pixels from it adds nothing, at 20 it does; a finger without an entry gets one at once.
    const auto last = std::find_if(pool.Effects.rbegin(), pool.Effects.rend(),
        [&touch](const EffectData& effect) { return effect.Of.Finger == touch.Finger; });
    return last == pool.Effects.rend() || (touch.Position - last->Of.Position).Length() >= _moveThreshold;
}

void TouchEffectArea::CreateEffect(EffectPool& pool, const Touch& touch)
{
    const bool isTap = &pool == &_tapEffectPool;
    const Ref<const Template>& effect = isTap ? _tapEffect : _trailEffect;
    if (!effect)
        return;
    SceneObject* object = Instantiate(effect, _parent);
    object->Name = "TE_" + std::to_string(pool.Effects.size());
    object->GetTransform()->SetLocalPosition(Canvas::ToLocal(_parent, touch.Position));
    pool.Effects.push_back({Clock::RealTime(), touch, object->Get<TouchEffectObject>()});
    if (isTap)
        _lastTap = Clock::RealTime();
    // The sixth tap effect ends the oldest, so five entries remain.
    if (pool.Effects.size() > pool.Max)
    {
        End(pool.Effects.front());
        pool.Effects.pop_front();
    }
}

} // namespace App
