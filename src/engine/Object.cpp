#include "engine/Object.hpp"

#include <utility>

namespace Engine
{

void Object::Destroy()
{
    if (HasVanished())
        return;
    BeforeVanish();
    Vanish();
    _graveyard.push_back(this);
}

void Object::EndFrame()
{
    while (!_graveyard.empty()) // a handler may destroy more: go on until none is left
    {
        const auto dead = std::exchange(_graveyard, {});
        for (Object* object : dead)
            object->BeforeDelete();
        for (Object* object : dead)
            delete object;
    }
}

} // namespace Engine
