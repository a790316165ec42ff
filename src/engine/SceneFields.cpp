/*
 * Has a component or a group list its fields and operations by name, and looks them up by that
 * name. The entries hold pointers into the object that was bound, so they serve only while it
 * lives.
 */
#include "engine/SceneFields.hpp"

#include <algorithm>

namespace Engine
{

SceneFields SceneFields::Of(Component& component)
{
    SceneFields fields;
    component.Bind(fields);
    return fields;
}

SceneFields SceneFields::Of(const Field& group)
{
    SceneFields fields;
    group.Type->BindGroup(group.Place, fields);
    return fields;
}

// "_execButton, &WeaponUpgrade::OnTapBack": execButton, then OnTapBack.
std::string_view SceneFields::TakeName(std::string_view& names)
{
    const size_t comma = std::min(names.find(','), names.size());
    std::string_view name = names.substr(0, comma);
    names.remove_prefix(std::min(comma + 1, names.size()));
    // Cuts off everything up to the last separator, then leading underscores: "
    // &WeaponUpgrade::OnTapBack" gives OnTapBack. Where no separator is found, npos + 1 is 0 and
    // nothing is cut.
    name.remove_prefix(name.find_last_of(" &:.>") + 1);
    name.remove_prefix(std::min(name.find_first_not_of('_'), name.size()));
    return name;
}

const SceneFields::Field* SceneFields::Find(std::string_view name) const&
{
    const auto found = std::find_if(_fields.begin(), _fields.end(), [name](const Field& f) { return f.Name == name; });
    return found != _fields.end() ? &*found : nullptr;
}

std::any SceneFields::FindOperation(std::string_view name) const
{
    const auto found =
        std::find_if(_operations.begin(), _operations.end(), [name](const Operation& o) { return o.Name == name; });
    return found != _operations.end() ? found->Call : std::any();
}

} // namespace Engine
