#include "title/TitleOptionDialogContent.hpp"

#include "core/Message.hpp"
#include "engine/ComponentClass.hpp"
#include "records/master/message_ids.hpp"

namespace App
{

HOVRA_COMPONENT(TitleOptionDialogContent)

void TitleOptionDialogContent::WhenCreated()
{
    _stateMachine.Register(State::Wait, {this, &TitleOptionDialogContent::UpdateWait});
    _stateMachine.Register(State::Idle, {this, &TitleOptionDialogContent::UpdateIdle});
    _stateMachine.Register(State::Finish, {this, &TitleOptionDialogContent::UpdateFinish});
}

void TitleOptionDialogContent::Setup(Dialog* parentDialog)
{
    _parentDialog = parentDialog;
    _parentDialog->SetAutoClose(false);
}

void TitleOptionDialogContent::Initialize(const Setting& setting)
{
    _itemFormat->Initialize(int(setting.StartGraphicSpec), Message::Get(MstMessageTypeEnum::SpecChange),
        Message::Get(MstMessageTypeEnum::MsgSpecChange), int(ValuesOf<OptionData::Graphic>().size()), false);
    _itemFormat->OnChangeInt = {
        this, [onDecide = setting.OnDecideGraphicSpec](int value) { onDecide(OptionData::Graphic(value)); }};
    _stateMachine.Next(State::Wait);
}

Routine TitleOptionDialogContent::UpdateWait()
{
    co_yield _parentDialog->WaitAllowUserInput();
    _stateMachine.Next(State::Idle);
}

Routine TitleOptionDialogContent::UpdateIdle()
{
    while (!_closeRequest)
        co_yield Frame{};
    _itemFormat->Save();
    _stateMachine.Next(State::Finish);
}

Routine TitleOptionDialogContent::UpdateFinish()
{
    _parentDialog->ForceClose();
    co_return;
}

} // namespace App
