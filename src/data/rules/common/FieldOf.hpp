#pragma once

namespace Shared
{

// A field of a row that may be missing, which then reads as zero or empty.
template <class Row, class T, class V>
V FieldOf(const Row& row, V T::* field)
{
    const T* given = row;
    return given ? given->*field : V();
}

} // namespace Shared
