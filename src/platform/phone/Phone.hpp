#pragma once
#include "core/App.hpp"

#include <functional>
#include <map>
#include <memory>
#include <stdexcept>
#include <string>
#include <string_view>
#include <type_traits>
#include <variant>
#include <vector>

namespace App
{

class PhonePlugin;
class PhoneObject;

using PhoneValue =
    std::variant<std::monostate, bool, int32_t, int64_t, double, std::string, std::shared_ptr<PhonePlugin>>;

// The phone's own side, which the game reaches by the name of a class, the name of one of its operations, and
// arguments. On this system plugins answer that are written beside it; a test puts its own in their place.
//   On("getPrice", [this](std::string productId) { return PriceOf(productId); });
class PhonePlugin
{
public:
    virtual ~PhonePlugin() = default;
    PhoneValue Call(std::string_view operation, const std::vector<PhoneValue>& arguments); // throws when it has none

protected:
    template <class F>
    void On(const std::string& operation, F answer)
    {
        Add(operation, std::function(std::move(answer)));
    }

private:
    using Operation = std::function<PhoneValue(const std::vector<PhoneValue>&)>;

    template <class T>
    static std::decay_t<T> Read(const PhoneValue& value) // a text that is none reads as the empty one
    {
        const auto* known = std::get_if<std::decay_t<T>>(&value);
        return known ? *known : std::decay_t<T>();
    }
    template <class R, class... Args>
    void Add(const std::string& operation, std::function<R(Args...)> answer)
    {
        _operations[operation] = [answer](const std::vector<PhoneValue>& arguments) -> PhoneValue
        {
            if (arguments.size() != sizeof...(Args))
                throw std::invalid_argument("so many arguments it doesn't take");
            return [&]<size_t... I>(std::index_sequence<I...>) -> PhoneValue
            {
                if constexpr (std::is_void_v<R>)
                {
                    answer(Read<Args>(arguments[I])...);
                    return {};
                }
                else
                    return answer(Read<Args>(arguments[I])...);
            }(std::index_sequence_for<Args...>());
        };
    }

    std::map<std::string, Operation, std::less<>> _operations;
};

// A class of the phone, or an object that one has handed out.
//   PhoneObject::Class("com.example.Store").Call<PhoneObject>("getInstance").Call("buy", productId);
class PhoneObject
{
public:
    PhoneObject() = default;
    explicit PhoneObject(std::shared_ptr<PhonePlugin> plugin) : _plugin(std::move(plugin)) {}
    static PhoneObject Class(const std::string& name); // throws when the phone has none of that name
    explicit operator bool() const { return _plugin != nullptr; }

    // Throws when there is no such operation, when it fails, and when it answers with something else.
    template <class R = void, class... Args>
    R Call(std::string_view operation, const Args&... arguments) const
    {
        if (!_plugin)
            throw std::logic_error("nobody on the phone was asked");
        const PhoneValue answer = _plugin->Call(operation, {Wrap(arguments)...});
        if constexpr (std::is_same_v<R, PhoneObject>)
            return PhoneObject(std::get<std::shared_ptr<PhonePlugin>>(answer));
        else if constexpr (std::is_same_v<R, std::string>)
            return answer.index() ? std::get<std::string>(answer) : std::string();
        else if constexpr (!std::is_void_v<R>)
            return std::get<R>(answer);
    }

private:
    template <class T>
    static PhoneValue Wrap(const T& value)
    {
        if constexpr (std::is_convertible_v<T, std::string>)
            return std::string(value);
        else
            return value;
    }

    std::shared_ptr<PhonePlugin> _plugin;
};

namespace Phone
{

// In place of the class of that name; none brings the usual one back.
void SetClass(const std::string& name, std::shared_ptr<PhonePlugin> plugin);

// How the phone tells the game something: an operation of whatever stands on the object of that name.
void Tell(const std::string& objectName, const std::string& operation, const std::string& text);

// What the phone would hand on to others is written down on this machine, and goes nowhere. A new line of that book.
void Note(const std::string& book, const std::string& line);
std::string NotePath(const std::string& book);

} // namespace Phone

} // namespace App
