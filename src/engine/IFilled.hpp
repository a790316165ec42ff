#pragma once

namespace Engine
{

// For a component that has to do something as soon as the scene file has filled in all fields: before any code uses it,
// and also while its object is hidden.
struct IFilled
{
    virtual ~IFilled() = default;
    virtual void WhenFilled() = 0;
};

} // namespace Engine
