#pragma once
#include "core/App.hpp"
#include "engine/Component.hpp"

#include <vector>

namespace App
{

// Base of the game's own components.
class QelComponent : public Component
{
public:
    ~QelComponent() override;

    // Destroys the object together with this component; the last one registered goes first.
    template <class T>
    T* AutoDestroy(T* object)
    {
        _autoDestroyObjects.push_back(object);
        return object;
    }

private:
    std::vector<Handle<Object>> _autoDestroyObjects;
};

} // namespace App
