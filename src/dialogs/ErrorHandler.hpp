#pragma once
#include "core/ErrorManager.hpp"
#include "engine/Reply.hpp"

#include <optional>

namespace App
{

// Answers the error queue: one question for everything that failed together, then all of it is tried again, or given up
// on the way back to the title.
class ErrorHandler final : public SingletonComponent<ErrorHandler>
{
public:
    static Handle<ErrorHandler> AddComponent(SceneObject* object); // unless it has one

    // The title has begun anew. Before its first time there is nowhere to go back to: errors are given up silently.
    void InitializeTitle();

private:
    void OnSingletonAwake() override;
    Routine HandleErrorCallback(ErrorManager::Controller controller);
    Reply<std::optional<bool>> AskPlayer(ErrorManager::Errors asked);

    int _titleStarts = 0;
    bool _returnTitleRequested = false;
};

} // namespace App
