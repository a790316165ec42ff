#pragma once
#include "dungeon/figures/DungeonCharaActor.hpp"

namespace App
{

class DungeonEnemyActor;
class DungeonPlayerActor;

// What makes a figure act: the player's hand, a place behind the leader, a foe's mind. What it doesn't do it leaves as
// it stands here.
class IDungeonActorCtrl : public Tracked
{
public:
    virtual void Init(Handle<DungeonCharaActor> actor) = 0;
    virtual void Clear() = 0; // forgets the figure
    virtual void Update() = 0; // once a frame
    virtual void Pause(bool isPaused) = 0;
    virtual bool IsEnable() const { return true; }
    virtual bool IsPause() const = 0;
    virtual std::optional<Vector3> Move(Vector3, DungeonCharaActor::NavMove) { return std::nullopt; } // where it goes
    virtual void Stop() {}
    virtual void Attack(bool) {}
    virtual void Dash(bool) {}

    // ---- foes

    virtual void SetIgnorePlayer(bool) {}
    virtual bool IsChase(const DungeonPlayerActor*) const { return false; }
    virtual void RequestLink(DungeonEnemyActor*, int64_t /*speciesId*/, float /*distance*/, DungeonPlayerActor*) {}
    virtual void RequestUnlink(DungeonEnemyActor*) {}
    virtual DungeonEnemyActor* GetCallerActor() const { return nullptr; }
};

} // namespace App
