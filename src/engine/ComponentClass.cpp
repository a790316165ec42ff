#include "engine/ComponentClass.hpp"

#include <algorithm>

namespace Engine
{

namespace
{

std::vector<const ComponentClass*>& Classes()
{
    static std::vector<const ComponentClass*> classes;
    return classes;
}

} // namespace

ComponentClass::ComponentClass(std::string_view name, const std::type_info& type, Component* (*make)())
    : _name(name),
      _type(type),
      _make(make)
{
    auto& classes = Classes();
    const auto isBefore = [](const ComponentClass* a, std::string_view b) { return a->_name < b; };
    classes.insert(std::lower_bound(classes.begin(), classes.end(), name, isBefore), this);
}

const ComponentClass* ComponentClass::Find(std::string_view name)
{
    const auto& classes = Classes();
    const auto isBefore = [](const ComponentClass* a, std::string_view b) { return a->_name < b; };
    const auto found = std::lower_bound(classes.begin(), classes.end(), name, isBefore);
    return found != classes.end() && (*found)->_name == name ? *found : nullptr;
}

const ComponentClass* ComponentClass::Find(const std::type_info& type)
{
    const auto& classes = Classes();
    const auto found = std::find_if(
        classes.begin(), classes.end(), [&type](const ComponentClass* other) { return other->_type == type; });
    return found != classes.end() ? *found : nullptr;
}

const std::vector<const ComponentClass*>& ComponentClass::All() { return Classes(); }

} // namespace Engine
