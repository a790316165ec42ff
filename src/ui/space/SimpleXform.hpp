#pragma once
#include "core/QelComponent.hpp"
#include "engine/SceneFields.hpp"

namespace App
{

// Moves its object by itself for a while: "SimpleXform": {"wait": 1, "sec": 2, "offset": [0, 1, 0]}
class SimpleXform : public QelComponent
{
protected:
    void Bind(SceneFields& fields) override { fields.BindOptional(NAMED(_wait, _sec, _offset, _rotate)); }
    void EachFrame() override;
    virtual void Move(float seconds); // along its own axes

    float _wait = 0; // seconds until it moves
    float _sec = 0; // as long; 0 for ever
    Vector3 _offset, _rotate; // metres and degrees a second
    float _timeSam = 0; // since the start
};

// Turns, and rises and sinks between its parent and the offset, like a coin in the air.
class SimpleXformCoin final : public SimpleXform
{
    void Bind(SceneFields& fields) override;
    void WhenStarted() override;
    void Move(float seconds) override;

    float _loopSec = 1; // up and down
    float _randomValue = 0; // so that two of them aren't in step
};

} // namespace App
