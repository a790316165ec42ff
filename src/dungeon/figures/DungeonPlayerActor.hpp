#pragma once
#include "art/actor/ActorController.hpp"
#include "core/StateMachine.hpp"
#include "dungeon/figures/DungeonCharaActor.hpp"
#include "hub/party/ClientPartyData.hpp"

namespace App
{

class DungeonPlayerStatusIconList;
class DungeonStaminaGauge;

// Who leads the crew, and whom the player steers.
class DungeonPlayerActor final : public DungeonCharaActor
{
public:
    struct SetupData
    {
        int64_t CharaId = 0, StyleId = 0, WeaponId = 0, SkillId = 0;
        Vector3 StartPosition;
        Quaternion StartRotation;
    };
    enum class AnimType
    {
        Idle,
        Run,
        Attack,
        AttackDash
    };
    enum class State
    {
        Init,
        Load,
        Execute
    };

    DungeonPlayerActor() : DungeonCharaActor(ActorGroup::Player) {}

    void Setup(const SetupData& data); // also when somebody else leads from now on
    int64_t GetCharaId() const override { return _setupData.CharaId; }

    void SetAnim(AnimType type);
    void SetIdleAnim() override { SetAnim(AnimType::Idle); }
    void SetRunAnim() override { SetAnim(AnimType::Run); }
    void ResetAnim() override;

    struct Speed
    {
        float Walk = 0, DashRate = 1;
    };
    Speed GetSpeed() const;
    std::optional<Vector3> SetNavMove(Vector3 target, NavMove how) override;
    bool UpdateController(ActorController& controller); // a step as the stick says; whether something was in the way
    bool IsDash() const { return _latestDashInput; }

private:
    void OnAwake() override;
    Routine UpdateLoad();
    Routine UpdateExecute();

    StateMachine<State> _stateMachine{State::Init};
    SetupData _setupData;
    Ref<const MstDungeonPlayerParamRecord> _paramRecord;
    bool _latestDashInput = false;
};

} // namespace App
