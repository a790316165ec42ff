#include "engine/Template.hpp"

#include "base/Log.hpp"
#include "engine/ContentFiles.hpp"
#include "engine/SceneBuilder.hpp"
#include "engine/SceneFile.hpp"

#include <algorithm>
#include <map>

namespace Engine
{

namespace
{

std::map<std::string, Shared::Ref<const Template>>& Known() // by the paths of their files
{
    static std::map<std::string, Shared::Ref<const Template>> known;
    return known;
}

} // namespace

Shared::Ref<const Template> Template::Find(const std::string& name)
{
    static std::vector<std::string> loading;
    if (const auto found = Known().find(PathOf(name)); found != Known().end())
        return found->second;
    if (std::find(loading.begin(), loading.end(), name) != loading.end())
    {
        Shared::Log::Error("content", PathOf(name), " uses itself");
        return nullptr;
    }
    loading.push_back(name);
    const auto root = SceneFile::Read(PathOf(name));
    loading.pop_back();
    if (!root)
        return nullptr;
    return Known()[PathOf(name)] = Shared::MakeRef<const Template>(root);
}

void Template::Forget(const std::string& path) { Known().erase(path); }

SceneObject* Instantiate(const Shared::Ref<const Template>& source, SceneObject* parent)
{
    return SceneObject::Assemble([&] { return SceneBuilder::Build(source->Root(), parent); });
}

} // namespace Engine
