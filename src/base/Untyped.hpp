#pragma once

namespace Shared
{

// The field that TypeInfo tells of without its type.
template <class T>
const T& As(const void* value)
{
    return *static_cast<const T*>(value);
}
template <class T>
T& As(void* value)
{
    return *static_cast<T*>(value);
}

} // namespace Shared
