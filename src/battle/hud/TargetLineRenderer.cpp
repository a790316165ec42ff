/*
 * Draws an arc from its owner to the owner's target and decides when it is seen. SetOwner starts
 * the Live routine, which EachFrame moves on: it waits for the fight to begin, then shows the line
 * for a second after a call to In, or for as long as the active character aims at the owner.
 * AfterFrame calls In when the target changes, and lays the points anew while the line is visible.
 */
#include "battle/hud/TargetLineRenderer.hpp"

#include "battle/flow/NormalBattleSystem.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(TargetLineRenderer)

void TargetLineRenderer::WhenCreated() { UIUtil::SetDisplay(_line, false); }

void TargetLineRenderer::SetOwner(CharacterActor* owner)
{
    _owner = owner;
    _life.Start(Live());
}

void TargetLineRenderer::In() { _isCalled = true; }

bool TargetLineRenderer::IsActiveTarget() const
{
    const CharacterActor* active = NormalBattleSystem::ActiveCharacter();
    return active && _owner && active->LockOnTarget() == _owner;
}

Routine TargetLineRenderer::Live()
{
    const auto hasBegun = []
    {
        const auto system = NormalBattleSystem::Instance();
        return system && system->IsPlayBattle() && system->IsGameState();
    };
    while (!hasBegun())
        co_yield Frame();
    // Clearing the flag here drops calls that came before the fight began.
    for (_isCalled = false;;)
    {
        UIUtil::SetDisplay(_line, false);
        while (!_isCalled && !IsActiveTarget())
            co_yield Frame();
        do
        {
            UIUtil::SetDisplay(_line, true);
            UIUtil::Restart(_clipPlayer, "Default");
            co_yield Seconds{1};
            // Calls during that second are dropped; a later one, while the owner is still aimed
            // at, plays the clip again from its start.
            _isCalled = false;
            while (!_isCalled && IsActiveTarget())
                co_yield Frame();
        } while (_isCalled);
    }
}

void TargetLineRenderer::AfterFrame()
{
    constexpr int PositionCount = 24;
    constexpr float Height = 2;
    EntityActor* const target = _owner ? _owner->LockOnTarget() : nullptr;
    if (target != _target)
        In();
    _target = target;
    if (!UIUtil::IsDisplayHierarchy(_line) || IsNullOrDead(_owner) || IsNullOrDead(target))
        return;

    const auto topOf = [](const EntityActor& figure)
    { return figure.GetTransform()->Position() + Up * figure.BattleModelHeight(); };
    const Vector3 from = topOf(*_owner), top = topOf(*target);
    const Vector3 way = from - top;
    // The arc ends at the height of the target's top, but one unit to the side, towards the owner.
    const Vector3 to = top + Vector3(way.X, 0, way.Z).Normalized();
    std::vector<Vector3> points;
    // Both ends are reached: i = 0 gives from and i = 23 gives to. At i = 12 the sine is 1, which
    // lifts the point by the full Height of 2.
    for (int i = 0; i < PositionCount; ++i)
        points.push_back(
            Lerp(from, to, float(i) / (PositionCount - 1)) + Up * (Height * std::sin(float(i) * Pi / PositionCount)));
    _line->SetPoints(points);
}

} // namespace App
