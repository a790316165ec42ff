#include "engine/draw/Pictures.hpp"

#include "base/Json.hpp"
#include "base/Log.hpp"
#include "engine/draw/Texture.hpp"

#include <algorithm>
#include <map>

namespace Engine
{

namespace
{

struct Package
{
    ContentFiles::Source Files;
    std::map<std::string, Picture, std::less<>> Pictures; // without their pixels
};

struct State
{
    std::vector<Package> Packages; // the program's own comes first
    std::map<std::string, std::shared_ptr<const Picture>, std::less<>> Loaded;
};

State& All()
{
    static State state;
    return state;
}

float NumberAt(const Shared::Json* list, size_t index)
{
    return list && index < list->Items().size() ? float(list->Items()[index].Number()) : 0;
}

Picture::Sides ReadSides(const Shared::Json* list)
{
    return {NumberAt(list, 0), NumberAt(list, 1), NumberAt(list, 2), NumberAt(list, 3)};
}

// {"ui/tab": {"size": [80, 84], "margins": [left, right, top, bottom], "around": [left, right, top, bottom]}}
Package ReadPackage(ContentFiles::Source files)
{
    Package package{std::move(files), {}};
    const std::string path = Pictures::Folder + "pictures.json";
    if (const auto text = (*package.Files)(path))
    {
        const Shared::Json list = Shared::Json::Parse(*text, path);
        for (const Shared::Json& picture : list.Items())
        {
            const Shared::Json* size = picture.Find("size");
            package.Pictures.emplace(picture.Key(),
                Picture{{}, {NumberAt(size, 0), NumberAt(size, 1)}, ReadSides(picture.Find("margins")),
                    ReadSides(picture.Find("around"))});
        }
    }
    return package;
}

void AddPackage(ContentFiles::Source files)
{
    std::erase_if(All().Loaded, [](const auto& picture) { return !picture.second; }); // it may hold what was missing
    try
    {
        All().Packages.push_back(ReadPackage(std::move(files)));
    }
    catch (const std::exception& fault)
    {
        Shared::Log::Error("engine", "no pictures: ", fault.what());
    }
}

const Package* FindPackage(std::string_view name)
{
    const auto& packages = All().Packages;
    const auto found = std::find_if(
        packages.begin(), packages.end(), [name](const Package& package) { return package.Pictures.contains(name); });
    return found == packages.end() ? nullptr : &*found;
}

std::shared_ptr<const Picture> Make(const Picture& description, Bitmap bitmap)
{
    Premultiply(bitmap.Pixels);
    auto picture = std::make_shared<Picture>(description);
    if (std::max(bitmap.Width, bitmap.Height) <= Atlas::LargestSide / 2)
        picture->Pixels = Atlas::Instance().Add(bitmap.Width, bitmap.Height, bitmap.Pixels.data());
    else
        picture->Pixels = {std::make_shared<Texture>(bitmap.Width, bitmap.Height, std::move(bitmap.Pixels)),
            {0, 0, float(bitmap.Width), float(bitmap.Height)}};
    return picture;
}

} // namespace

std::string Pictures::NameOf(std::string_view file)
{
    const std::string_view inner = file.substr(Folder.size());
    return std::string(inner.substr(0, inner.rfind('.')));
}

void Pictures::SetFolder(const std::string& folder)
{
    All() = {};
    AddPackage(
        std::make_shared<const ContentFiles::Reader>([read = ContentFiles::FromFolder(folder)](const std::string& path)
            { return read(path.substr(Folder.size())); }));
}

void Pictures::Mount(ContentFiles::Source source) { AddPackage(std::move(source)); }

void Pictures::Unmount(const ContentFiles::Source& source)
{
    for (const Package& package : All().Packages)
        if (package.Files == source)
            for (const auto& picture : package.Pictures)
                if (FindPackage(picture.first) == &package)
                    All().Loaded.erase(picture.first);
    std::erase_if(All().Packages, [&source](const Package& package) { return package.Files == source; });
}

void Pictures::Add(const std::string& name, Bitmap bitmap)
{
    const Package* package = FindPackage(name);
    if (package && !All().Loaded.contains(name))
        All().Loaded.emplace(name, Make(package->Pictures.find(name)->second, std::move(bitmap)));
}

bool Pictures::Exists(std::string_view name) { return FindPackage(name) != nullptr; }

std::shared_ptr<const Picture> Pictures::Get(std::string_view name)
{
    auto& loaded = All().Loaded;
    if (const auto found = loaded.find(name); found != loaded.end())
        return found->second;
    const Package* package = FindPackage(name);
    const auto bytes = package ? (*package->Files)(Folder + std::string(name) + ".png") : std::nullopt;
    auto bitmap = bytes ? DecodePng(*bytes) : std::nullopt;
    if (!package)
        Shared::Log::Warning("engine", "no picture ", name);
    else if (!bitmap)
        Shared::Log::Error("engine", "can't read the picture ", name);
    return loaded.emplace(name, bitmap ? Make(package->Pictures.find(name)->second, *std::move(bitmap)) : nullptr)
        .first->second;
}

void Pictures::Forget()
{
    std::erase_if(All().Loaded, [](const auto& picture) { return picture.second.use_count() <= 1; });
}

} // namespace Engine
