#pragma once
#include "base/Random.hpp"
#include "engine/Component.hpp"
#include "engine/SceneFields.hpp"

namespace Engine
{

class SpacePainter;

// Scraps of paper that fly, tumble and fall. They leave the object along its Up.
class ParticleSystem final : public Component
{
public:
    enum class Leaf // the signs of the elements, and what has none
    {
        Diamond,
        Triangle,
        Disc,
        Square,
        Slit
    };

    float Duration = 0.5f; // of one round of emission
    bool IsLooping = false, PlaysOnWake = true, IgnoresTimeScale = false;
    bool Emits = true; // else no new ones, while its time goes on
    int Burst = 0; // at the start of each round
    float Rate = 0; // a second
    float Lifetime = 0.5f; // 100 or more: never-ending
    float Speed = 3, Spread = 60, Radius = 0.1f; // degrees around Up; of the ball that they start from
    float Gravity = 9, Tumble = 500; // degrees a second
    float Size = 0.12f;
    Colour StartColour;
    Leaf Shape = Leaf::Diamond;
    bool IsGlowing = false;
    bool StaysWithObject = false; // else a particle goes its own way
    int SortingOrder = 0;
    bool IsDrawn = true; // else it flies unseen
    float Simulation = 1; // speed of its time

    Event<> Stopped; // nothing is left

    void Play(bool withChildren = true);
    void Stop(bool withChildren = true); // no new ones; the others run out
    void Clear(bool withChildren = true);
    bool IsPlaying() const { return _isPlaying; } // until the last one is gone, even when none is emitted
    bool IsEmitting() const { return _isPlaying && !_isStopping; }
    bool IsAlive() const { return _isPlaying || !_particles.empty(); }
    int Count() const { return int(_particles.size()); }
    float Time() const { return _time; }

    uint32_t Seed = 1; // of the next Play; the same one throws the same paper
    void Simulate(float seconds); // now, in steps of a frame

    struct Particle
    {
        Vector3 Place, Way, Axis;
        float Age = 0, Turn = 0, Size = 0;
        Colour Tint;
    };
    std::vector<Particle>& Particles() { return _particles; } // those that fly

    void Draw(SpacePainter& painter) const;
    static std::vector<ParticleSystem*> All(); // those that are seen, by their order

private:
    void Bind(SceneFields& fields) override;
    void WhenEnabled() override;
    void WhenDisabled() override;
    void AfterFrame() override;
    void Step(float seconds);
    void Emit();
    template <class F>
    void Each(bool withChildren, F&& call);

    static inline std::vector<ParticleSystem*> _all;

    std::vector<Particle> _particles;
    float _time = 0, _owed = 0;
    bool _isPlaying = false, _isStopping = false;
    Shared::Random _random{1};
};

} // namespace Engine

ENUM_MEMBERS(Engine::ParticleSystem::Leaf, {"Diamond", 0}, {"Triangle", 1}, {"Disc", 2}, {"Square", 3}, {"Slit", 4});
