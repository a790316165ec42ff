// Texts, lists and maps that know "absent", which reads as empty: the two differ on the wire.
#pragma once
#include <map>
#include <string>
#include <utility>
#include <vector>

namespace Shared
{

template <class Base>
struct Known : Base
{
    using Base::Base;
    Known() : _isGiven(false) {}
    Known(Base value) : Base(std::move(value)) {}
    Known(const Known& other) : Base(other), _isGiven(!other.IsAbsent()) {}
    Known(Known&& other) noexcept : Known(static_cast<Base&&>(other), !other.IsAbsent()) {}
    Known& operator=(Known other) noexcept
    {
        this->swap(other);
        _isGiven = other._isGiven;
        return *this;
    }

    static Known Empty() { return Known(Base()); }
    bool IsAbsent() const
    {
        if (_isGiven || !this->empty())
            return false;
        if constexpr (requires { this->capacity(); })
            return this->capacity() == Base().capacity(); // a list that once held something keeps its room
        else
            return true;
    }

private:
    Known(Base&& value, bool isGiven) : Base(std::move(value)), _isGiven(isGiven) {}

    bool _isGiven = true;
};

using Text = Known<std::string>;
template <class T>
using List = Known<std::vector<T>>;
template <class K, class V>
using Map = Known<std::map<K, V>>;

// Raw bytes: a type of its own, since it travels in another form than a text.
struct Bytes : Known<std::string>
{
    using Known::Known;
    static Bytes Empty() { return Bytes(std::string()); }
};

} // namespace Shared
