/*
 * Steps a group of coroutines together and tells when all have ended. Each call of KeepWaiting or
 * turn of Wait advances the batch once; an empty one is complete at once.
 */
#include "core/BatchCoroutine.hpp"

#include "base/Log.hpp"

#include <algorithm>

namespace App
{

void BatchCoroutine::Add(Routine routine)
{
    // Held by pointer, so a coroutine that adds another while running isn't moved when the vector
    // grows.
    _coroutines.push_back(std::make_unique<Coroutine>());
    _coroutines.back()->Start(std::move(routine));
}

void BatchCoroutine::Update()
{
    for (size_t i = 0; i < _coroutines.size(); ++i) // a routine may add others
    {
        try
        {
            _coroutines[i]->Update();
        }
        catch (const std::exception& error)
        {
            Log::Error("core", "a routine of a batch: ", error.what());
        }
    }
}

bool BatchCoroutine::IsCompleted() const
{
    return std::ranges::all_of(_coroutines, [](const auto& coroutine) { return coroutine->IsCompleted(); });
}

Routine BatchCoroutine::Wait()
{
    while (!IsCompleted())
    {
        Update();
        co_yield Frame{};
    }
}

bool BatchCoroutine::KeepWaiting()
{
    Update();
    return !IsCompleted();
}

} // namespace App
