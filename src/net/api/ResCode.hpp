// What the game server said to a command.
#pragma once
#include "core/App.hpp"
#include "records/protocol/base.hpp"

namespace App
{

constexpr int32_t NoAnswer = -2; // stands for the code of an answer that never came

template <class Response>
int32_t CodeOf(const Ref<Response>& answer)
{
    return answer ? answer->ResCode : NoAnswer;
}

constexpr bool IsSuccess(int32_t code) { return code == int32_t(SystemResCode::Success); }

template <class Response>
bool IsSuccess(const Ref<Response>& answer)
{
    return IsSuccess(CodeOf(answer));
}

} // namespace App
