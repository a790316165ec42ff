#include "core/QelComponent.hpp"

namespace App
{

// Here and not in a handler, which each class below would have to pass on.
QelComponent::~QelComponent()
{
    while (!_autoDestroyObjects.empty())
    {
        if (Object* object = _autoDestroyObjects.back())
            object->Destroy();
        _autoDestroyObjects.pop_back();
    }
}

} // namespace App
