#pragma once
#include "engine/Routine.hpp"
#include "ui/AppButton.hpp"

namespace App
{

// A lesson leaves nothing but this button to be tapped, until that has happened. Then nothing can be touched.
Routine WaitForTaughtTap(Handle<AppButton> button);

} // namespace App
