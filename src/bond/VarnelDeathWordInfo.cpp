/*
 * Fills in two point counts and plays them in through a state machine that is driven each frame.
 * Init waits for the numbers, Wait shows the root and plays the clip, and Idle means that it
 * stands.
 */
#include "bond/VarnelDeathWordInfo.hpp"

#include "engine/ComponentClass.hpp"
#include "hub/bond/Bonds.hpp"
#include "hub/drama/StoryProgress.hpp"
#include "records/master/drama.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(VarnelDeathWordInfo)

namespace
{

// Points(120) gives 120 with a smaller pt behind it.
Text Points(int64_t points) { return Text(std::to_string(points) + "<size=75%>pt</size>"); }

} // namespace

void VarnelDeathWordInfo::WhenCreated()
{
    _stateMachine.Register(State::Init, {this, &VarnelDeathWordInfo::UpdateInit});
    _stateMachine.Register(State::Wait, {this, &VarnelDeathWordInfo::UpdateWait});
    UIUtil::SetDisplay(_nullRoot, false);
}

void VarnelDeathWordInfo::Initialize(int64_t worldLayerId)
{
    // Without a layer, or without a next step, the text is a bare 0.
    const auto next = worldLayerId > 0 ? Hub<StoryProgress>()->GetNextBondStepRecord(worldLayerId) : nullptr;
    UIUtil::SetText(
        _currentPointText, worldLayerId > 0 ? Points(Hub<Bonds>()->GetTotalBondPoint(worldLayerId)) : Text("0"));
    UIUtil::SetText(_nextPointText, next ? Points(next->Bond) : Text("0"));
    // Not cleared again, so a later BringIn passes Init without waiting and replays the entrance.
    _isInit = true;
    BringIn();
}

Routine VarnelDeathWordInfo::UpdateInit()
{
    while (!_isInit)
        co_yield Frame{};
    _stateMachine.Next(State::Wait);
}

Routine VarnelDeathWordInfo::UpdateWait()
{
    UIUtil::SetDisplay(_nullRoot, true);
    co_yield UIUtil::WaitForPlayAnimation(_animation, "Default");
    _stateMachine.Next(State::Idle);
}

Routine VarnelDeathWordInfo::Dismiss() { return UIUtil::WaitForPlayAnimation(_animation, "Out"); }

} // namespace App
