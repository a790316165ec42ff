#pragma once
#include <memory>
#include <stdexcept>
#include <string>

namespace Shared
{

[[noreturn, gnu::cold]] inline void ThrowNone(const char* where)
{
    throw std::runtime_error(std::string("used none: ") + where);
}

// A record of the player or a row of the design data; a row keeps its table alive. Passes for a pointer; `->` and `*`
// on none throw.
template <class T>
class Ref : public std::shared_ptr<T>
{
public:
    using std::shared_ptr<T>::shared_ptr;
    Ref(std::shared_ptr<T> record) : std::shared_ptr<T>(std::move(record)) {}

    operator T*() const { return this->get(); }
    T& operator*() const { return *operator->(); }
    T* operator->() const
    {
        if (T* record = this->get()) [[likely]]
            return record;
        ThrowNone(__PRETTY_FUNCTION__);
    }
};

template <class T, class... Args>
Ref<T> MakeRef(Args&&... args)
{
    return std::make_shared<T>(std::forward<Args>(args)...);
}

} // namespace Shared
