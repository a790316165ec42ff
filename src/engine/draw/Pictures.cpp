#include "engine/draw/Pictures.hpp"

#include "base/Json.hpp"
#include "base/Log.hpp"
#include "base/SafeFile.hpp"
#include "engine/draw/Png.hpp"

#include <map>

namespace Engine
{

namespace
{

// {"size": [80, 84], "margins": [left, right, top, bottom], "around": [left, right, top, bottom]} in pictures.json; the
// file is the name and ".png".
using Entry = Picture;

float NumberAt(const Shared::Json* list, size_t index)
{
    return list && index < list->Items().size() ? float(list->Items()[index].Number()) : 0;
}

Picture::Sides ReadSides(const Shared::Json* list)
{
    return {NumberAt(list, 0), NumberAt(list, 1), NumberAt(list, 2), NumberAt(list, 3)};
}

struct State
{
    std::string Folder;
    std::map<std::string, Entry, std::less<>> Entries;
    std::map<std::string, std::shared_ptr<const Picture>, std::less<>> Loaded;
};

State& All()
{
    static State state;
    return state;
}

std::shared_ptr<const Picture> Load(const std::string& name, const Entry& entry)
{
    std::optional<Bitmap> bitmap = ReadPng(All().Folder + "/" + name + ".png");
    if (!bitmap)
    {
        Shared::Log::Error("engine", "can't read the picture ", name);
        return nullptr;
    }
    Premultiply(bitmap->Pixels);
    auto picture = std::make_shared<Picture>(entry);
    if (std::max(bitmap->Width, bitmap->Height) <= Atlas::LargestSide / 2)
        picture->Pixels = Atlas::Instance().Add(bitmap->Width, bitmap->Height, bitmap->Pixels.data());
    else
        picture->Pixels = {std::make_shared<Texture>(bitmap->Width, bitmap->Height, std::move(bitmap->Pixels)),
            {0, 0, float(bitmap->Width), float(bitmap->Height)}};
    return picture;
}

} // namespace

void Pictures::SetFolder(std::string folder)
{
    All() = {std::move(folder), {}, {}};
    try
    {
        const std::string path = All().Folder + "/pictures.json";
        const Shared::Json list = Shared::Json::Parse(Shared::ReadWholeFile(path).value_or(""), path);
        for (const Shared::Json& picture : list.Items())
        {
            const Shared::Json* size = picture.Find("size");
            All().Entries.emplace(picture.Key(),
                Entry{{}, {NumberAt(size, 0), NumberAt(size, 1)}, ReadSides(picture.Find("margins")),
                    ReadSides(picture.Find("around"))});
        }
    }
    catch (const std::exception& fault)
    {
        Shared::Log::Error("engine", "no pictures: ", fault.what());
    }
}

bool Pictures::Exists(std::string_view name) { return All().Entries.contains(name); }

std::shared_ptr<const Picture> Pictures::Get(std::string_view name)
{
    auto& loaded = All().Loaded;
    if (const auto found = loaded.find(name); found != loaded.end())
        return found->second;
    const auto entry = All().Entries.find(name);
    if (entry == All().Entries.end())
        Shared::Log::Warning("engine", "no picture ", name);
    return loaded.emplace(name, entry == All().Entries.end() ? nullptr : Load(entry->first, entry->second))
        .first->second;
}

void Pictures::Forget()
{
    std::erase_if(All().Loaded, [](const auto& picture) { return picture.second.use_count() <= 1; });
}

} // namespace Engine
