#include "core/QelComponent.hpp"

namespace App
{

void QelComponent::WhenDestroyed()
{
    while (!_autoDestroyObjects.empty())
    {
        if (Object* object = _autoDestroyObjects.back())
            object->Destroy();
        _autoDestroyObjects.pop_back();
    }
}

} // namespace App
