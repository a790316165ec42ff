#pragma once
#include "core/Message.hpp"
#include "hub/HubHooks.hpp"
#include "net/api/ResCode.hpp"

namespace App
{

// For a command whose caller only gets what it brought. Who got no answer knows that already.
template <class Response>
Routine TellRefusal(const Ref<Response>& answer)
{
    return !answer || IsSuccess(answer) ? Routine() : HubHooks::OpenErrorModal(Message::GetByResCode(answer->ResCode));
}

} // namespace App
