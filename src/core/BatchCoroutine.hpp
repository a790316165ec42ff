#pragma once
#include "core/App.hpp"
#include "engine/Coroutine.hpp"

#include <memory>
#include <vector>

namespace App
{

// Routines that run side by side.
//   const auto batch = std::make_shared<BatchCoroutine>();
//   batch->Add(LoadWeapons());
//   batch->Add(LoadSpirits());
//   co_yield batch;
class BatchCoroutine final : public Tracked, public WaitObject
{
public:
    void Add(Routine routine);
    void Update(); // one step of each; an error ends the routine that raised it, with a line in the log
    bool IsCompleted() const;

    Routine Wait(); // ends one frame later than `co_yield batch`
    bool KeepWaiting() override;

private:
    std::vector<std::unique_ptr<Coroutine>> _coroutines;
};

} // namespace App
