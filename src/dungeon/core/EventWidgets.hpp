#pragma once
#include "engine/Handle.hpp"

#include <functional>

namespace App
{

// What only an escape or a rescue has is told nothing anywhere else.
template <class Widget, class Operation, class... Args>
void Tell(const Handle<Widget>& widget, Operation operation, Args&&... args)
{
    if (Widget* there = widget)
        std::invoke(operation, there, std::forward<Args>(args)...);
}

} // namespace App
