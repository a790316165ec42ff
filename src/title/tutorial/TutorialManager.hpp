#pragma once
#include "core/App.hpp"
#include "engine/Coroutine.hpp"

#include <string>

namespace App
{

// Leads through the first play. So far it only asks for the hero's name.
class TutorialManager
{
public:
    // Ends when the dialog has closed; after the prologue nobody asks any more, and the name is told at once.
    static Routine UpdateNameEntry(Callback<void(std::string)> onDecideName);
};

} // namespace App
