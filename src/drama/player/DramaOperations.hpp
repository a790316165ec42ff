#pragma once
#include "core/BatchCoroutine.hpp"
#include "drama/player/IDramaControl.hpp"

#include <vector>

namespace App
{

// Runs all of them side by side and ends with the last one.
Routine Zip(std::vector<Routine> routines);

class DramaAsyncOperation;
using DramaAsyncQueue = std::vector<Ref<DramaAsyncOperation>>;

// The routine, once the header's time has gone by and no earlier command is busy with what the header names.
Routine AfterExecution(std::weak_ptr<const DramaAsyncQueue> queue, Ref<const DramaCommandHeader> header,
    int32_t commandNumber, Routine routine, bool forceSkip);

// The work that one command has begun beside later ones.
class DramaAsyncOperation final : public IDramaAsyncOperation
{
public:
    DramaAsyncOperation(std::weak_ptr<const DramaAsyncQueue> queue, int32_t commandNumber, bool forceSkip)
        : CommandNumber(commandNumber),
          _queue(std::move(queue)),
          _forceSkip(forceSkip)
    {
    }
    const int32_t CommandNumber;

    void AddAsyncOperation(WaitCommandFlags flag, const Ref<const DramaCommandData>& command, Routine routine) override;
    bool HasFlags(WaitCommandFlags flags) const; // whether some of its work is of a kind among these
    bool IsDone() const { return _works.empty(); }
    void Update(); // one step of each

private:
    const std::weak_ptr<const DramaAsyncQueue> _queue;
    const bool _forceSkip;
    std::map<WaitCommandFlags, BatchCoroutine> _works;
};

// The work of the command for which the story waits.
class DramaSyncOperation final : public IDramaSyncOperation
{
public:
    void AddSyncOperation(WaitCommandFlags flag, const Ref<const DramaCommandData>& command, Routine routine,
        DramaTapRequestType needTap) override;

    std::vector<Routine> Routines;
    DramaTapRequestType TapRequest = DramaTapRequestType::None;
};

} // namespace App
