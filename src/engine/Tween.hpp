#pragma once
#include "engine/Callback.hpp"
#include "engine/Curve.hpp"
#include "engine/SceneObject.hpp"

#include <functional>
#include <memory>
#include <optional>
#include <type_traits>

namespace Engine
{

struct TweenOptions
{
    Curve Way = Ease::OutQuad;
    float Delay = 0;
    int Rounds = 1; // 0 for ever
    bool GoesBack = false; // every second round
    bool IgnoresTimeScale = false;
    Callback<void()> OnComplete; // not when it is killed
};

// Moves a value to another one, a step a frame. It ends by itself, or with what it moves; its handle reads as none from
// then on.
//   _slide = Tween::Move(_panel, {0, -64}, 0.27f, {.Way = Ease::OutBack, .OnComplete = {this, &Menu::OnShown}});
//   Tween::Go(0.0f, 1.0f, 0.3f, {this, &Menu::SetOpacity});
//   while (_slide) co_yield Frame{};
class Tween final : public Tracked
{
public:
    template <class T>
    static Handle<Tween> Go(
        T from, T to, float seconds, std::type_identity_t<Callback<void(T)>> set, TweenOptions options = {});

    // From wherever the object is when the tween starts. On a canvas it moves by its anchored position.
    static Handle<Tween> Move(Handle<SceneObject> object, Vector3 to, float seconds, TweenOptions options = {});
    static Handle<Tween> Rotate(Handle<SceneObject> object, Vector3 degrees, float seconds, TweenOptions options = {});
    static Handle<Tween> Scale(Handle<SceneObject> object, Vector3 to, float seconds, TweenOptions options = {});

    bool IsComplete() const { return _isComplete; }
    void Kill(); // leaves the value where it is
    void Complete(); // at once
    void SetTime(double seconds); // since its start, through all rounds

    static void UpdateAll(); // the frame loop's part

private:
    using Step = std::function<bool(float share)>; // false when there is nothing to move any more
    static Handle<Tween> Start(Step step, float seconds, TweenOptions options);
    static Handle<Tween> MoveVector(Handle<SceneObject> object, Vector3 to, float seconds, TweenOptions options,
        Vector3 (*get)(const SceneObject&), void (*set)(SceneObject&, Vector3));
    void Update();
    void Finish();

    static inline std::vector<std::unique_ptr<Tween>> _all;

    Step _step;
    TweenOptions _options;
    float _seconds = 0;
    double _time = 0;
    bool _isFresh = true, _isComplete = false;
};

template <class T>
Handle<Tween> Tween::Go(T from, T to, float seconds, std::type_identity_t<Callback<void(T)>> set, TweenOptions options)
{
    const auto step = [from, to, set = std::move(set)](float share)
    {
        if (!set)
            return false;
        if constexpr (std::is_integral_v<T>)
            set(from + T(double(to - from) * double(share)));
        else
            set(share == 1 ? to : Lerp(from, to, share));
        return true;
    };
    return Start(step, seconds, std::move(options));
}

} // namespace Engine
