#include "engine/draw/Pictures.hpp"

#include "base/Codec.hpp"
#include "base/Log.hpp"
#include "base/SafeFile.hpp"
#include "engine/draw/Png.hpp"

#include <map>

namespace Engine
{

namespace
{

struct Entry // of pictures.json; the file is the name and ".png"
{
    float Width = 0, Height = 0, Left = 0, Right = 0, Top = 0, Bottom = 0;
};

constexpr Shared::FieldInfo Number(std::string_view name, size_t offset)
{
    return {name, name, offset, &Shared::TypeOf<float>::Info};
}
constexpr Shared::FieldInfo EntryFields[] = {Number("width", offsetof(Entry, Width)),
    Number("height", offsetof(Entry, Height)), Number("left", offsetof(Entry, Left)),
    Number("right", offsetof(Entry, Right)), Number("top", offsetof(Entry, Top)),
    Number("bottom", offsetof(Entry, Bottom))};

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
    auto picture = std::make_shared<Picture>();
    picture->Size = {entry.Width, entry.Height};
    picture->Left = entry.Left;
    picture->Right = entry.Right;
    picture->Top = entry.Top;
    picture->Bottom = entry.Bottom;
    if (std::max(bitmap->Width, bitmap->Height) <= Atlas::LargestSide / 2)
        picture->Pixels = Atlas::Instance().Add(bitmap->Width, bitmap->Height, bitmap->Pixels.data());
    else
        picture->Pixels = {std::make_shared<Texture>(bitmap->Width, bitmap->Height, std::move(bitmap->Pixels)),
            {0, 0, float(bitmap->Width), float(bitmap->Height)}};
    return picture;
}

} // namespace
} // namespace Engine

template <>
const Shared::RecordInfo Shared::RecordOf<Engine::Entry>::Info = {"Picture", Engine::EntryFields, nullptr,
    []() -> std::shared_ptr<void> { return std::make_shared<Engine::Entry>(); }, {}, nullptr, sizeof(Engine::Entry),
    false};

namespace Engine
{

void Pictures::SetFolder(std::string folder)
{
    All() = {std::move(folder), {}, {}};
    Shared::Map<Shared::Text, Shared::Ref<Entry>> entries;
    const auto json = Shared::ReadWholeFile(All().Folder + "/pictures.json");
    if (!json || !Shared::FromJson(*json, entries))
        Shared::Log::Error("engine", "no pictures in ", All().Folder);
    for (const auto& [name, entry] : entries)
        All().Entries.emplace(name, *entry.get());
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
