#pragma once
#include "base/Codec.hpp"

namespace Shared
{

// A deep copy, made through the packed form: it shares nothing with the original. None for none.
template <class T>
Ref<T> Clone(const Ref<T>& record)
{
    Ref<T> copy;
    return record && Unpack(Pack(record), copy) ? copy : nullptr;
}

template <class T>
Ref<T> CloneOrBlank(const Ref<T>& record)
{
    return record ? Clone(record) : MakeRef<T>();
}

} // namespace Shared
