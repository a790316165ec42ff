#pragma once
#include "engine/ComponentClass.hpp"
#include "engine/FieldType.hpp"

#include <concepts>
#include <string_view>

// The names of some fields or operations, and they themselves.
#define NAMED(...) #__VA_ARGS__, __VA_ARGS__

namespace Engine
{

// What a component shows of itself: fields that scene files fill in and clips drive, and operations that the controls
// of a scene may call. In a file `_execButton` is called "execButton".
//
//   void WeaponUpgrade::Bind(SceneFields& fields)
//   {
//       fields.Bind(NAMED(_execButton, _rootAnimation));
//       fields.BindOperations(this, NAMED(&WeaponUpgrade::OnTapBack));
//   }
//
// A field may be a number, a bool, a text, an enumeration, a vector, a colour, a curve, a handle of an object, a
// component or an interface, a Ref<const Template>, a Callback or an Event, a list or an array of these, or a struct
// that has a `Bind(SceneFields&)` of its own.
class SceneFields
{
public:
    struct Field
    {
        std::string_view Name;
        void* Place;
        const FieldType* Type;
        bool IsOptional = false;
    };
    struct Operation
    {
        std::string_view Name;
        std::any Call; // a Callback
    };

    static SceneFields Of(Component& component);
    static SceneFields Of(const Field& group);

    template <class... T>
    void Bind(const char* names, T&... fields)
    {
        std::string_view rest = names;
        (_fields.push_back({TakeName(rest), &fields, &TypeOfField<T>}), ...);
    }
    // Those that many scenes do without: the content check doesn't ask for them.
    template <class... T>
    void BindOptional(const char* names, T&... fields)
    {
        const size_t first = _fields.size();
        Bind(names, fields...);
        for (size_t i = first; i < _fields.size(); ++i)
            _fields[i].IsOptional = true;
    }
    template <class Owner, class... F>
    void BindOperations(Owner* owner, const char* names, F... operations)
    {
        std::string_view rest = names;
        (_operations.push_back({TakeName(rest), MakeCall(owner, operations)}), ...);
    }

    const std::vector<Field>& All() const& { return _fields; }
    std::vector<Field> All() && { return std::move(_fields); }
    const Field* Find(std::string_view name) const&; // null when there is none
    const std::vector<Operation>& Operations() const { return _operations; }
    std::any FindOperation(std::string_view name) const; // a Callback; empty when there is none

private:
    static std::string_view TakeName(std::string_view& names);
    template <class Owner, std::derived_from<Owner> Self, class... Args>
    static std::any MakeCall(Self* owner, void (Owner::*operation)(Args...))
    {
        return Callback<void(Args...)>(static_cast<Owner*>(owner), operation);
    }

    std::vector<Field> _fields;
    std::vector<Operation> _operations;
};

} // namespace Engine
