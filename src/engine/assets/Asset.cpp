#include "engine/assets/Asset.hpp"

#include "base/Log.hpp"
#include "engine/Clip.hpp"
#include "engine/ContentFiles.hpp"
#include "engine/draw/Pictures.hpp"
#include "engine/Template.hpp"

#include <filesystem>

namespace Engine
{

namespace
{

Shared::Ref<const Clip> FindClip(const std::string& file)
{
    try
    {
        if (auto clip = Clip::Find(file))
            return clip;
        Shared::Log::Error("engine", "no clip ", file);
    }
    catch (const std::exception& fault)
    {
        Shared::Log::Error("engine", fault.what());
    }
    return nullptr;
}

} // namespace

Asset Asset::ReadFile(const std::string& file)
{
    const std::filesystem::path path = file;
    const std::string name = path.stem();
    const auto innerName = [&](std::string_view folder)
    { return file.substr(folder.size(), file.size() - folder.size() - path.extension().string().size()); };

    if (file.starts_with(Template::Folder))
        return {name, std::shared_ptr<const Template>(Template::Find(innerName(Template::Folder)))};
    if (const size_t mark = file.find('#'); mark != std::string::npos)
        return {file.substr(mark + 1), std::shared_ptr<const Clip>(FindClip(file))};
    if (file.starts_with(Pictures::Folder))
        return {name, Pictures::Get(innerName(Pictures::Folder))};
    auto bytes = ContentFiles::Read(file);
    if (!bytes)
        Shared::Log::Error("engine", "no file ", file);
    return {name, bytes ? std::make_shared<const std::string>(*std::move(bytes)) : nullptr};
}

} // namespace Engine
