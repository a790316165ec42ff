#include "drama/player/DramaOperations.hpp"

#include <algorithm>

namespace App
{

namespace
{

bool IsBusy(const DramaAsyncQueue& queue, WaitCommandFlags flags, int32_t commandNumber)
{
    return std::ranges::any_of(queue,
        [&](const auto& operation) { return operation->CommandNumber < commandNumber && operation->HasFlags(flags); });
}

} // namespace

Routine Zip(std::vector<Routine> routines)
{
    const auto batch = std::make_shared<BatchCoroutine>();
    for (Routine& routine : routines)
        batch->Add(std::move(routine));
    co_yield batch;
}

Routine AfterExecution(std::weak_ptr<const DramaAsyncQueue> queue, Ref<const DramaCommandHeader> header,
    int32_t commandNumber, Routine routine, bool forceSkip)
{
    if (header && header->DelayTime > 0 && !forceSkip)
        co_yield Seconds{header->DelayTime};
    if (header && header->WaitCommands != WaitFlagNone)
        while (!queue.expired() && IsBusy(*queue.lock(), header->WaitCommands, commandNumber))
            co_yield Frame{};
    co_yield std::move(routine);
}

void DramaAsyncOperation::AddAsyncOperation(
    WaitCommandFlags flag, const Ref<const DramaCommandData>& command, Routine routine)
{
    _works[flag].Add(AfterExecution(_queue, command->Header, CommandNumber, std::move(routine), _forceSkip));
}

bool DramaAsyncOperation::HasFlags(WaitCommandFlags flags) const
{
    return std::ranges::any_of(
        _works, [flags](const auto& work) { return (int32_t(flags) & int32_t(work.first)) == int32_t(work.first); });
}

void DramaAsyncOperation::Update()
{
    for (auto& [flag, work] : _works)
        work.Update();
    std::erase_if(_works, [](const auto& work) { return work.second.IsCompleted(); });
}

void DramaSyncOperation::AddSyncOperation(
    WaitCommandFlags, const Ref<const DramaCommandData>&, Routine routine, DramaTapRequestType needTap)
{
    Routines.push_back(std::move(routine));
    if (needTap != DramaTapRequestType::None)
        TapRequest = needTap;
}

} // namespace App
