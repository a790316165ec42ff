#pragma once
#include "dungeon/figures/DungeonCharaActor.hpp"

namespace App
{

// Who walks behind the leader.
class DungeonPartyUnitActor final : public DungeonCharaActor
{
public:
    struct SetupData
    {
        int64_t CharaId = 0, StyleId = 0, WeaponId = 0;
        Vector3 StartPosition;
        Quaternion StartRotation;
    };

    DungeonPartyUnitActor() : DungeonCharaActor(ActorGroup::Player) {}

    void Setup(const SetupData& data);
    int64_t GetCharaId() const override { return _setupData.CharaId; }
    int64_t GetStyleId() const { return _setupData.StyleId; }

private:
    SetupData _setupData;
};

} // namespace App
