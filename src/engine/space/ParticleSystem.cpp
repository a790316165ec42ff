#include "engine/space/ParticleSystem.hpp"

#include "engine/Clock.hpp"
#include "engine/space/SpacePainter.hpp"

#include <algorithm>
#include <span>

namespace Engine
{

HOVRA_COMPONENT(ParticleSystem)

void ParticleSystem::Bind(SceneFields& fields)
{
    fields.BindOptional(NAMED(Duration, IsLooping, PlaysOnWake, IgnoresTimeScale, Emits, Burst, Rate, Lifetime, Speed,
        Spread, Radius, Gravity, Tumble, Size, StartColour, Shape, IsGlowing, StaysWithObject, SortingOrder, Simulation,
        Seed, Stopped));
}

std::vector<ParticleSystem*> ParticleSystem::All()
{
    std::vector<ParticleSystem*> sorted;
    std::copy_if(_all.begin(), _all.end(), std::back_inserter(sorted),
        [](const ParticleSystem* system) { return system->IsDrawn; });
    std::stable_sort(sorted.begin(), sorted.end(),
        [](const ParticleSystem* a, const ParticleSystem* b) { return a->SortingOrder < b->SortingOrder; });
    return sorted;
}

void ParticleSystem::WhenEnabled()
{
    _all.push_back(this);
    if (PlaysOnWake)
        Play(false);
}

void ParticleSystem::WhenDisabled()
{
    std::erase(_all, this);
    _particles.clear();
    _isPlaying = false;
}

template <class F>
void ParticleSystem::Each(bool withChildren, F&& call)
{
    if (!withChildren)
        return call(*this);
    for (const auto& system : GetSceneObject()->GetAllInChildren<ParticleSystem>())
        call(*system);
}

void ParticleSystem::Play(bool withChildren)
{
    Each(withChildren,
        [](ParticleSystem& system)
        {
            if (system.IsEmitting())
                return;
            system._time = 0;
            system._isPlaying = true;
            system._isStopping = false;
            system._owed = float(system.Burst);
            system._random = Shared::Random(system.Seed);
        });
}

void ParticleSystem::Stop(bool withChildren)
{
    Each(withChildren, [](ParticleSystem& system) { system._isStopping = true; });
}

void ParticleSystem::Clear(bool withChildren)
{
    Each(withChildren, [](ParticleSystem& system) { system._particles.clear(); });
}

void ParticleSystem::Emit()
{
    const auto random = [this](float from, float to) { return _random.Between(from, to); };
    const Transform* at = GetTransform();
    const float scale = at->World().Direction(Up).Length();
    const Quaternion lean = Quaternion::Euler({0, random(0, 360), random(0, Spread)});
    const Vector3 way = lean * Up, start = way * random(0, Radius);
    Particle particle;
    particle.Place = StaysWithObject ? start : at->World().Point(start);
    particle.Way =
        (StaysWithObject ? way : at->Rotation() * way) * (Speed * random(0.7f, 1.2f) * (StaysWithObject ? 1 : scale));
    particle.Axis = Vector3(random(-1, 1), random(-1, 1), random(-1, 1)).Normalized();
    particle.Turn = random(0, 360);
    particle.Size = Size * random(0.7f, 1.3f) * scale;
    particle.Tint = StartColour;
    _particles.push_back(particle);
}

void ParticleSystem::AfterFrame()
{
    Step((IgnoresTimeScale ? Clock::RealDeltaTime() : Clock::DeltaTime()) * Simulation);
}

void ParticleSystem::Simulate(float seconds)
{
    for (constexpr float Frame = 1 / Clock::FramesPerSecond; seconds > 0; seconds -= Frame)
        Step(std::min(seconds, Frame));
}

void ParticleSystem::Step(float seconds)
{
    if (!_isPlaying)
        return;
    for (Particle& particle : _particles)
    {
        particle.Age += seconds;
        particle.Way.Y -= Gravity * seconds;
        particle.Place += particle.Way * seconds;
        particle.Turn += Tumble * seconds;
    }
    std::erase_if(_particles, [this](const Particle& particle) { return particle.Age >= Lifetime; });

    _time += seconds;
    if (!_isStopping && _time >= Duration)
    {
        _isStopping = !IsLooping;
        _time = IsLooping ? std::fmod(_time, std::max(Duration, 0.01f)) : _time;
        _owed += IsLooping ? float(Burst) : 0;
    }
    if (!_isStopping)
        _owed += Rate * seconds;
    for (; _owed >= 1; --_owed)
        if (Emits)
            Emit();
    if (_isStopping && _particles.empty())
    {
        _isPlaying = false;
        Stopped();
    }
}

void ParticleSystem::Draw(SpacePainter& painter) const
{
    // Halves of the paper shapes of look/generators.md, as quads.
    using Points = std::span<const Vector2>;
    static constexpr Vector2 Diamond[]{{0, 1}, {0.75f, 0}, {0, -1}, {-0.75f, 0}};
    static constexpr Vector2 Triangle[]{{0, 1}, {0.9f, -0.8f}, {-0.9f, -0.8f}, {-0.9f, -0.8f}};
    static constexpr Vector2 Disc[]{
        {-0.4f, 0.75f}, {0.4f, 0.75f}, {0.8f, 0}, {-0.8f, 0}, {-0.8f, 0}, {0.8f, 0}, {0.4f, -0.75f}, {-0.4f, -0.75f}};
    static constexpr Vector2 Square[]{{-0.75f, 0.75f}, {0.75f, 0.75f}, {0.75f, -0.75f}, {-0.75f, -0.75f}};
    static constexpr Vector2 Slit[]{{-0.95f, -0.9f}, {-0.15f, 0.9f}, {0.95f, 0.9f}, {0.15f, -0.9f}};
    static constexpr Points Shapes[]{Diamond, Triangle, Disc, Square, Slit};

    const Matrix place = StaysWithObject ? GetTransform()->World() : Matrix();
    const Points shape = Shapes[size_t(Shape)];
    for (const Particle& particle : _particles)
    {
        const float left = 1 - particle.Age / std::max(Lifetime, 0.01f);
        const float size = particle.Size * std::min(1.0f, left * 4); // shrinks away at the end
        const Quaternion turn = Quaternion::AngleAxis(particle.Turn, particle.Axis);
        const Vector3 middle = place.Point(particle.Place), x = turn * Right * size, y = turn * Up * size;
        for (size_t i = 0; i < shape.size(); i += 4)
        {
            Vector3 corners[4];
            for (size_t k = 0; k < 4; ++k)
                corners[k] = middle + x * shape[i + k].X + y * shape[i + k].Y;
            painter.AddFace(corners, turn * Forward, particle.Tint, IsGlowing);
        }
    }
}

} // namespace Engine
