#pragma once
#include "core/util/CommonUtil.hpp"
#include "dungeon/figures/DungeonCharaActor.hpp"
#include "dungeon/hud/DungeonPlayerStatusIconList.hpp"

namespace App
{

// Somebody who waits for help in a room.
class DungeonRescueeActor final : public DungeonCharaActor
{
public:
    struct SetupData
    {
        int64_t UserId = 0, CharaId = 0, StyleId = 0, WeaponId = 0;
        Vector3 StartPosition;
        Quaternion StartRotation;
    };

    DungeonRescueeActor() : DungeonCharaActor(ActorGroup::Rescuee) {}

    void Setup(const SetupData& data);
    void SetStatusInfoObj(DungeonPlayerStatusIconList* statusIconList); // the sign over the head, which it takes over
    void SetDisplayRescueeIcon(bool isShown); // from when the crew has found them until they are safe

    int64_t GetUserId() const { return _setupData.UserId; }
    int64_t GetCharaId() const override { return _setupData.CharaId; }
    int64_t GetStyleId() const { return _setupData.StyleId; }
    void ResetNavMove() override {} // it never walks
    void SetIdleAnim() override { PlayMotion(MstMotionMainTypeEnum::Idle); }

private:
    void WhenDestroyed() override { CommonUtil::SafeDestroySceneObject(_statusIconList); }
    Routine UpdateLoad() override;
    Routine UpdateExecute() override;

    SetupData _setupData;
    Handle<DungeonPlayerStatusIconList> _statusIconList;
};

} // namespace App
