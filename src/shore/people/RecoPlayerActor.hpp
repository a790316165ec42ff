#pragma once
#include "dungeon/figures/DungeonCharaActor.hpp"
#include "shore/people/RecoModelSetting.hpp"

namespace App
{

// Somebody who stands still to be looked at, and shows what they can do.
class RecoPlayerActor final : public DungeonCharaActor
{
public:
    struct SetupData
    {
        int64_t CharaId = 0, StyleId = 0;
        int64_t WeaponId = 0; // 0: the one that everybody has for that coat
        Vector3 StartPosition; // from whoever it stands below
        std::vector<MstMotionMainTypeEnum> IgnoreMotionMainTypes; // motions that are left out
        std::vector<int64_t> IgnoreMotionMainSudIds;
    };

    RecoPlayerActor() : DungeonCharaActor(ActorGroup::Player) {}

    void Setup(const SetupData& setupData);
    bool IsLoading() const { return _stateMachine.IsState(State::Load); }
    bool IsReady() const { return _stateMachine.IsState(State::Execute); } // else there is nobody to be seen
    int64_t GetCharaId() const override { return _setupData.CharaId; }

    void ChangeAnim(); // the next motion
    void PlayAnimIdle();
    void SetIdleAnim() override { PlayAnimIdle(); }
    void SetWeaponOffset(const std::vector<RecoModelSettingWeapon>& weapons);
    void SetCastShadow(bool onOff);

private:
    void PrepareEvents(AnimationCallback& events) const override;
    Routine UpdateLoad() override;
    Routine UpdateExecute() override;
    void CollectMotions();
    void CheckAnim(); // whoever has finished a motion stands still again

    SetupData _setupData;
    std::vector<std::string> _animStateNames; // as they follow each other; the first one is standing
    int _curAnimIndex = 0;
};

} // namespace App
