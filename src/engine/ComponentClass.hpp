#pragma once
#include <string_view>
#include <typeinfo>
#include <vector>

namespace Engine
{

class Component;

// A component class that scene files can name. One line in its source file makes it one:
//   HOVRA_COMPONENT(WeaponUpgrade)
class ComponentClass
{
public:
    ComponentClass(std::string_view name, const std::type_info& type, Component* (*make)());

    std::string_view Name() const { return _name; }
    const std::type_info& Type() const { return _type; }
    Component* Make() const { return _make(); }

    static const ComponentClass* Find(std::string_view name); // null when there is none
    static const ComponentClass* Find(const std::type_info& type);
    static const std::vector<const ComponentClass*>& All();

private:
    std::string_view _name;
    const std::type_info& _type;
    Component* (*_make)();
};

} // namespace Engine

// The linker takes every source file with such a symbol into a program, whether or not something calls it.
#define HOVRA_COMPONENT(Class) \
    extern "C" \
    { \
        [[gnu::used]] ::Engine::ComponentClass HovraComponent_##Class( \
            #Class, typeid(Class), []() -> ::Engine::Component* { return new Class; }); \
    }
