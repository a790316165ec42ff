#include "engine/assets/BuiltInAssets.hpp"

#include "engine/ContentFiles.hpp"
#include "engine/draw/Pictures.hpp"
#include "engine/Template.hpp"

namespace Engine
{

std::vector<Asset> LoadBuiltIn(const std::string& name)
{
    if (Pictures::Exists(name))
        return {Asset::ReadFile(Pictures::Folder + name + ".png")};
    if (ContentFiles::Read(Template::PathOf(name)))
        return {Asset::ReadFile(Template::PathOf(name))};
    if (ContentFiles::Read(name))
        return {Asset::ReadFile(name)};
    return {};
}

} // namespace Engine
