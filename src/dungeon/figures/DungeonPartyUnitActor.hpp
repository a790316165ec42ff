/*
 * Declares the figure that follows the leader: Setup() says who it is and where it starts, the
 * private coroutines load and run it, and SetNavMove() sets its speed before the base class sends
 * it off.
 */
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

    void Setup(const SetupData& data); // also when it becomes somebody else
    int64_t GetCharaId() const override { return _setupData.CharaId; }
    int64_t GetStyleId() const { return _setupData.StyleId; }

    std::optional<Vector3> SetNavMove(Vector3 target, NavMove how) override;
    void SetIdleAnim() override { PlayMotion(MstMotionMainTypeEnum::Idle); }
    void SetRunAnim() override { PlayMotion(MstMotionMainTypeEnum::Run); }
    void ResetAnim() override;

private:
    void OnAwake() override;
    void WhenEnabled() override;
    void PrepareEvents(AnimationCallback& events) const override;
    Routine UpdateLoad() override;
    Routine UpdateExecute() override;

    SetupData _setupData;
    // Looked up by StyleId in Setup(). Null means there is no row for that style: the model is not
    // loaded then, and SetNavMove() gives speed 0.
    Ref<const MstDungeonPlayerParamRecord> _paramRecord;
};

} // namespace App
