#pragma once
#include "core/SingletonComponent.hpp"
#include "engine/Pointer.hpp"
#include "engine/Template.hpp"
#include "ui/input/TouchEffectObject.hpp"

#include <deque>
#include <queue>

namespace App
{

// Lies over every screen and shows something small below each finger that comes, and behind those that move.
class TouchEffectArea final : public SingletonComponent<TouchEffectArea>
{
public:
    void SetEnableEffect(bool isOn); // and forgets what was pushed
    bool IsEnableEffect() const { return _effectEnable; }
    void PushEnableEffect(bool isOn);
    void PopEnableEffect(); // what was pushed first comes back first
    void Clear(); // what shows now

protected:
    void Bind(SceneFields& fields) override;
    void OnSingletonDestroy() override { Clear(); }
    void EachFrame() override;

private:
    struct EffectData
    {
        double Since; // in real time
        Touch Of;
        Handle<TouchEffectObject> Obj; // its time may be over
    };
    struct EffectPool
    {
        Touch::Phase TargetTouchPhase;
        size_t Max;
        std::deque<EffectData> Effects; // the oldest first
    };

    void Update(EffectPool& pool);
    bool IsWanted(const EffectPool& pool, const Touch& touch);
    void CreateEffect(EffectPool& pool, const Touch& touch);
    static void End(EffectData& effect);

    Handle<SceneObject> _parent;
    Ref<const Template> _tapEffect, _trailEffect;
    float _moveThreshold = 20; // pixels
    bool _effectEnable = false;
    std::queue<bool> _pushed;
    EffectPool _tapEffectPool{Touch::Phase::Began, 5, {}}, _trailEffectPool{Touch::Phase::Moved, 10, {}};
    double _lastTap = 0; // in real time
};

} // namespace App
