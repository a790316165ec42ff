#include "engine/Template.hpp"

#include "base/Log.hpp"
#include "engine/ContentFiles.hpp"
#include "engine/SceneBuilder.hpp"
#include "engine/SceneFile.hpp"

#include <algorithm>
#include <map>

namespace Engine
{

Shared::Ref<const Template> Template::Find(const std::string& name)
{
    static std::map<std::string, Shared::Ref<const Template>> known;
    static std::vector<std::string> loading;
    if (const auto found = known.find(name); found != known.end())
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
    return known[name] = Shared::MakeRef<const Template>(root);
}

SceneObject* Instantiate(const Shared::Ref<const Template>& source, SceneObject* parent)
{
    return SceneObject::Assemble([&] { return SceneBuilder::Build(source->Root(), parent); });
}

} // namespace Engine
