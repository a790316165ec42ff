#pragma once
#include "hub/HubBase.hpp"
#include "net/api/ResCode.hpp"

namespace App
{

// For a command that was already carried out on this device, as its `BeforeMerge`: a refusal takes it back.
template <class Response>
HubBase::Answered<Response> TakeBackIfRefused()
{
    return {Always, [](const Ref<Response>& answer)
        {
            if (!IsSuccess(answer))
                Hub()->RestoreUserData();
        }};
}

} // namespace App
