#include "engine/Tween.hpp"

#include "base/Log.hpp"
#include "engine/Clock.hpp"

#include <algorithm>

namespace Engine
{

Handle<Tween> Tween::Start(Step step, float seconds, TweenOptions options)
{
    Tween* tween = _all.emplace_back(std::make_unique<Tween>()).get();
    tween->_step = std::move(step);
    tween->_seconds = seconds;
    tween->_options = std::move(options);
    return tween;
}

Handle<Tween> Tween::MoveVector(Handle<SceneObject> object, Vector3 to, float seconds, TweenOptions options,
    Vector3 (*get)(const SceneObject&), void (*set)(SceneObject&, Vector3))
{
    const auto step = [object, to, get, set, from = std::optional<Vector3>()](float share) mutable
    {
        if (!object)
            return false;
        if (!from)
            from = get(*object);
        set(*object, share == 1 ? to : Lerp(*from, to, share));
        return true;
    };
    return Start(step, seconds, std::move(options));
}

Handle<Tween> Tween::Move(Handle<SceneObject> object, Vector3 to, float seconds, TweenOptions options)
{
    const auto get = [](const SceneObject& moved) -> Vector3
    {
        const RectTransform* rect = moved.GetRect();
        return rect ? Vector3(rect->AnchoredPosition) : moved.GetTransform()->LocalPosition();
    };
    const auto set = [](SceneObject& moved, Vector3 place)
    {
        if (RectTransform* rect = moved.GetRect())
            rect->AnchoredPosition = Vector2(place);
        else
            moved.GetTransform()->SetLocalPosition(place);
    };
    return MoveVector(object, to, seconds, std::move(options), get, set);
}

Handle<Tween> Tween::Rotate(Handle<SceneObject> object, Vector3 degrees, float seconds, TweenOptions options)
{
    return MoveVector(
        object, degrees, seconds, std::move(options),
        [](const SceneObject& turned) { return turned.GetTransform()->LocalEulerAngles(); },
        [](SceneObject& turned, Vector3 angles) { turned.GetTransform()->SetLocalEulerAngles(angles); });
}

Handle<Tween> Tween::Scale(Handle<SceneObject> object, Vector3 to, float seconds, TweenOptions options)
{
    return MoveVector(
        object, to, seconds, std::move(options),
        [](const SceneObject& scaled) { return scaled.GetTransform()->LocalScale(); },
        [](SceneObject& scaled, Vector3 scale) { scaled.GetTransform()->SetLocalScale(scale); });
}

void Tween::Kill() { Vanish(); }

void Tween::Complete()
{
    if (HasVanished())
        return;
    const bool endsAtStart = _options.GoesBack && _options.Rounds % 2 == 0;
    if (_step(_options.Way(endsAtStart ? 0 : 1)))
        Finish();
    Vanish();
}

void Tween::Finish()
{
    _isComplete = true;
    _options.OnComplete();
}

void Tween::SetTime(double seconds)
{
    _time = seconds + double(_options.Delay);
    _isFresh = true;
}

void Tween::Update()
{
    if (!std::exchange(_isFresh, false)) // its first moment is seen, too
        _time += double(_options.IgnoresTimeScale ? Clock::RealDeltaTime() : Clock::DeltaTime());
    const double time = _time - double(_options.Delay);
    if (time < 0)
        return;
    if (_seconds <= 0 || (_options.Rounds > 0 && time >= double(_seconds) * _options.Rounds))
        return Complete();
    const int64_t round = int64_t(time / double(_seconds));
    const float share = float(time / double(_seconds) - double(round));
    if (!_step(_options.Way(_options.GoesBack && round % 2 == 1 ? 1 - share : share)))
        Vanish();
}

void Tween::UpdateAll()
{
    for (size_t i = 0; i < _all.size(); ++i) // a step may start others
    {
        Tween* tween = _all[i].get();
        if (tween->HasVanished())
            continue;
        try
        {
            tween->Update();
        }
        catch (const std::exception& error)
        {
            Shared::Log::Error("engine", "a tween: ", error.what());
            tween->Vanish();
        }
    }
    std::erase_if(_all, [](const auto& tween) { return tween->HasVanished(); });
}

} // namespace Engine
