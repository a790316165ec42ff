/*
 * Hands out one silent group for each authority, made when first asked for and shared from then
 * on.
 */
#include "net/SilentGroup.hpp"

#include "net/Http2Manager.hpp"

#include <map>

namespace App
{

Ref<Http2Group> GetSilentGroup(const std::string& authority)
{
    static Handle<Http2Manager> owner;
    static std::map<std::string, Ref<Http2Group>> groups;
    const Handle<Http2Manager> manager = Http2Manager::Instance();
    // The groups belong to the manager that made them, so another manager starts with an empty
    // map.
    if (owner != manager)
        groups.clear();
    owner = manager;
    auto& group = groups[authority];
    if (!group)
    {
        group = manager->AddGroup(authority, HovHttp2::HttpVersion::HttpVersion11);
        group->IsSilent = true;
    }
    return group;
}

} // namespace App
