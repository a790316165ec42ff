#pragma once
#include "dungeon/events/EventRT_Base.hpp"

namespace App
{

// Events that lead on to one of several others.

class EventRT_Branch final : public EventRT_Base
{
public:
    EventRT_Branch() : EventRT_Base(EnumEventType::Branch) {}

    bool IsBranch() const { return IsBranchParamResult(&_branchParam); }
    void Bind(SceneFields& fields) override;
    void StartEvent() override;
    std::string ExecEvent() override { return _execEventGUID; }

private:
    BranchParam _branchParam;
    std::string _branchTrueEvent, _branchFalseEvent, _execEventGUID;
};

// By the answer to the Question on this run; there is none when nobody could read it.
class EventRT_DistinyBranch final : public EventRT_Base
{
public:
    EventRT_DistinyBranch() : EventRT_Base(EnumEventType::DistinyBranch) {}

    std::string BranchAEvent, BranchBEvent, NoAnswerEvent;
    void Bind(SceneFields& fields) override;
    void StartEvent() override;
    std::string ExecEvent() override { return _execEventGUID; }

private:
    std::string _execEventGUID;
};

class EventRT_KingSignBranch final : public EventRT_Base // by who leads after the town's three answers
{
public:
    EventRT_KingSignBranch() : EventRT_Base(EnumEventType::KingSignBranch) {}

    void Bind(SceneFields& fields) override;
    void StartEvent() override;
    std::string ExecEvent() override { return _execEventGUID; }

private:
    int64_t _targetStyleIdA = 1101000, _targetStyleIdB = 1101100, _targetStyleIdC = 1101200;
    std::string _branchFirstEvent, _branchSecondEvent, _branchThirdEvent, _execEventGUID;
};

} // namespace App
