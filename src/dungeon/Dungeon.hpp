#pragma once
#include "core/App.hpp"
#include "engine/Handle.hpp"

namespace App
{

// One part of the dungeon that is loaded, of its core (core/Field….hpp) or of its run (run/Run….hpp); none outside.
//   Dungeon<FieldWays>()->GetExitPos()
// Who asks it so includes that part's header alone.
template <class Part>
Handle<Part> Dungeon()
{
    return dynamic_cast<Part*>(Part::Current());
}

} // namespace App
