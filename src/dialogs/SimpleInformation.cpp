#include "dialogs/SimpleInformation.hpp"

#include "core/Message.hpp"
#include "engine/Clock.hpp"
#include "engine/ComponentClass.hpp"
#include "records/master/message_ids.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(SimpleInformation)

void SimpleInformation::OnSingletonAwake()
{
    Scene::KeepForever(GetSceneObject());
    UIUtil::SetDisplay(_root, false);
    _stateMachine.Register(State::Disp, {this, &SimpleInformation::UpdateDisp});
    _stateMachine.Register(State::Out, {this, &SimpleInformation::UpdateOut});
    UiHooks::ShowBackKeyRefused = {this, &SimpleInformation::ShowBackKeyRefused};
}

void SimpleInformation::ShowBackKeyRefused()
{
    SetDispMessage(Message::Get(MstMessageTypeEnum::MsgBackKeyNotAcceptable));
}

void SimpleInformation::Tell(const std::string& notice, float seconds)
{
    if (const auto self = Instance(); self && !notice.empty())
        self->SetDispMessage(notice, seconds);
}

void SimpleInformation::Tell(MstMessageTypeEnum notice, float seconds) { Tell(Message::Get(notice), seconds); }

void SimpleInformation::SetDispMessage(const std::string& message, float displayTime)
{
    UIUtil::SetDisplay(_root, true);
    UIUtil::SetText(_message, message);
    _dispTime = displayTime;
    UIUtil::Restart(_animation, "Loop");
    _stateMachine.Next(State::Disp);
}

Routine SimpleInformation::UpdateDisp()
{
    for (; _dispTime > 0; _dispTime -= Clock::RealDeltaTime()) // the game may stand still
        co_yield Frame{};
    _stateMachine.Next(State::Out);
}

Routine SimpleInformation::UpdateOut()
{
    co_yield UIUtil::WaitForPlayAnimation(_animation, "Out");
    UIUtil::SetDisplay(_root, false);
    _stateMachine.Next(State::Idle);
}

bool SimpleInformation::IsBusy()
{
    const Handle<SimpleInformation> self = Instance();
    return self && self->_stateMachine.Current() != State::Idle;
}

void SimpleInformation::Clear()
{
    const Handle<SimpleInformation> self = Instance();
    if (!self)
        return;
    UIUtil::SetText(self->_message, "");
    UIUtil::StopSafe(self->_animation);
    UIUtil::SetDisplay(self->_root, false);
    self->_stateMachine.Next(State::Idle);
}

} // namespace App
