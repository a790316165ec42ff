#pragma once
#include "base/Enum.hpp"
#include "base/Json.hpp"
#include "base/Ref.hpp"
#include "base/Text.hpp"
#include "engine/Callback.hpp"
#include "engine/Component.hpp"
#include "engine/Curve.hpp"
#include "engine/Maths.hpp"

#include <any>
#include <array>
#include <optional>
#include <string>
#include <typeinfo>
#include <vector>

namespace Engine
{

class SceneFields;
class Template;

// What a bound field holds, and how to fill it without knowing its type. Only the functions of its kind are there.
struct FieldType
{
    enum class Kind
    {
        Flag,
        Number,
        Vector, // Count floats
        Colour,
        Text,
        Enumeration,
        Curve,
        Object,
        Component, // or an interface that a component has
        Template,
        Operation,
        List,
        Group, // a small struct that binds its own fields
        Json // any value; the component reads it itself
    };

    Kind Holds;
    int Count = 1;
    const std::type_info* Class = nullptr; // of a component, an interface, an enumeration
    const FieldType* Element = nullptr; // of a list

    double (*GetNumber)(const void* field) = nullptr; // also of flags and enumerations
    void (*SetNumber)(void* field, double number) = nullptr;
    void (*SetText)(void* field, std::string text) = nullptr;
    std::span<const Shared::EnumMember> (*Members)() = nullptr;
    bool (*SetObject)(void* field, SceneObject* object) = nullptr; // false when it has no such component
    bool (*SetOperation)(void* field, const std::any& operation) = nullptr; // false when its values differ
    size_t (*Resize)(void* field, size_t count) = nullptr; // returns what it holds now: an array keeps its length
    void* (*At)(void* field, size_t index) = nullptr;
    void (*BindGroup)(void* field, SceneFields& fields) = nullptr;
};

// What FieldType::Of<T>() is made of, one specialisation a form of field.
template <class T>
struct FieldTypeOf;

template <class T>
constexpr const FieldType& TypeOfField = FieldTypeOf<T>::Info;

template <class T>
concept BindsItself = std::is_class_v<T> && requires(T& group, SceneFields& fields) { group.Bind(fields); };

template <class T>
    requires std::is_arithmetic_v<T>
struct FieldTypeOf<T>
{
    static constexpr FieldType Info{
        .Holds = std::is_same_v<T, bool> ? FieldType::Kind::Flag : FieldType::Kind::Number,
        .GetNumber = [](const void* field) { return double(*static_cast<const T*>(field)); },
        .SetNumber =
            [](void* field, double number)
        {
            if constexpr (std::is_same_v<T, bool>)
                *static_cast<T*>(field) = number >= 0.5;
            else if constexpr (std::is_integral_v<T>)
                *static_cast<T*>(field) = T(std::llround(number));
            else
                *static_cast<T*>(field) = T(number);
        },
    };
};

template <class T>
    requires std::is_enum_v<T>
struct FieldTypeOf<T>
{
    static constexpr FieldType Info{
        .Holds = FieldType::Kind::Enumeration,
        .Class = &typeid(T),
        .GetNumber = [](const void* field) { return double(*static_cast<const T*>(field)); },
        .SetNumber = [](void* field, double number) { *static_cast<T*>(field) = T(std::llround(number)); },
        .Members = &Shared::ValuesOf<T>,
    };
};

template <int Floats, FieldType::Kind Holds = FieldType::Kind::Vector>
struct FloatsField
{
    static constexpr FieldType Info{.Holds = Holds, .Count = Floats};
};
template <>
struct FieldTypeOf<Vector2> : FloatsField<2>
{
};
template <>
struct FieldTypeOf<Vector3> : FloatsField<3>
{
};
template <>
struct FieldTypeOf<Rect> : FloatsField<4>
{
};
template <>
struct FieldTypeOf<Colour> : FloatsField<4, FieldType::Kind::Colour>
{
};

template <>
struct FieldTypeOf<Curve>
{
    static constexpr FieldType Info{.Holds = FieldType::Kind::Curve};
};

template <class T>
    requires std::derived_from<T, std::string>
struct FieldTypeOf<T>
{
    static constexpr FieldType Info{
        .Holds = FieldType::Kind::Text,
        .SetText = [](void* field, std::string text) { *static_cast<T*>(field) = T(std::move(text)); },
    };
};
template <>
struct FieldTypeOf<std::string>
{
    static constexpr FieldType Info{
        .Holds = FieldType::Kind::Text,
        .SetText = [](void* field, std::string text) { *static_cast<std::string*>(field) = std::move(text); },
    };
};

template <class T>
struct FieldTypeOf<Handle<T>>
{
    static constexpr bool IsObject = std::is_same_v<T, SceneObject>;
    static constexpr FieldType Info{
        .Holds = IsObject ? FieldType::Kind::Object : FieldType::Kind::Component,
        .Class = &typeid(T),
        .SetObject =
            [](void* field, SceneObject* object)
        {
            auto& handle = *static_cast<Handle<T>*>(field);
            if constexpr (IsObject)
                handle = object;
            else
                handle = object->Get<T>();
            return handle != nullptr;
        },
    };
};

template <>
struct FieldTypeOf<Shared::Ref<const Shared::Json>>
{
    static constexpr FieldType Info{.Holds = FieldType::Kind::Json};
};

template <>
struct FieldTypeOf<Shared::Ref<const Template>>
{
    static constexpr FieldType Info{.Holds = FieldType::Kind::Template};
};

// An operation fits when it takes the same values, or none.
template <class... Args>
std::optional<Callback<void(Args...)>> FitOperation(const std::any& operation)
{
    if (const auto* same = std::any_cast<Callback<void(Args...)>>(&operation))
        return *same;
    if (const auto* plain = std::any_cast<Callback<void()>>(&operation))
        return Callback<void(Args...)>{Always, [plain = *plain](Args...) { plain(); }};
    return std::nullopt;
}
template <class... Args>
struct FieldTypeOf<Callback<void(Args...)>>
{
    static constexpr FieldType Info{
        .Holds = FieldType::Kind::Operation,
        .SetOperation =
            [](void* field, const std::any& operation)
        {
            const auto fitting = FitOperation<Args...>(operation);
            if (fitting)
                *static_cast<Callback<void(Args...)>*>(field) = *fitting;
            return fitting.has_value();
        },
    };
};
template <class... Args>
struct FieldTypeOf<Event<Args...>>
{
    static constexpr FieldType Info{
        .Holds = FieldType::Kind::Operation,
        .SetOperation =
            [](void* field, const std::any& operation)
        {
            const auto fitting = FitOperation<Args...>(operation);
            if (fitting)
                static_cast<Event<Args...>*>(field)->Add(*fitting);
            return fitting.has_value();
        },
    };
};

template <class T>
    requires requires(T& list) { list.resize(size_t()); } && (!std::derived_from<T, std::string>)
struct FieldTypeOf<T>
{
    static constexpr FieldType Info{
        .Holds = FieldType::Kind::List,
        .Element = &TypeOfField<typename T::value_type>,
        .Resize =
            [](void* field, size_t count)
        {
            static_cast<T*>(field)->resize(count);
            return count;
        },
        .At = [](void* field, size_t index) -> void* { return &(*static_cast<T*>(field))[index]; },
    };
};
template <class T, size_t Length>
struct FieldTypeOf<std::array<T, Length>>
{
    static constexpr FieldType Info{
        .Holds = FieldType::Kind::List,
        .Count = int(Length),
        .Element = &TypeOfField<T>,
        .Resize = [](void*, size_t) { return Length; },
        .At = [](void* field, size_t index) -> void* { return static_cast<T*>(field) + index; },
    };
};
template <class T, size_t Length>
struct FieldTypeOf<T[Length]> : FieldTypeOf<std::array<T, Length>>
{
};

template <BindsItself T>
struct FieldTypeOf<T>
{
    static constexpr FieldType Info{
        .Holds = FieldType::Kind::Group,
        .BindGroup = [](void* field, SceneFields& fields) { static_cast<T*>(field)->Bind(fields); },
    };
};

} // namespace Engine
