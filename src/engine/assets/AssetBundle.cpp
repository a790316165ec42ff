#include "engine/assets/AssetBundle.hpp"

#include "base/Log.hpp"
#include "base/PackReader.hpp"
#include "base/PackWriter.hpp"
#include "base/SafeFile.hpp"
#include "engine/draw/Pictures.hpp"
#include "engine/draw/Png.hpp"
#include "engine/Template.hpp"

#include <algorithm>

namespace Engine
{

namespace
{

constexpr std::string_view Mark = "hovra bundle 1\n";

} // namespace

// The mark, then a list of two maps: files with their bytes, assets with the names of their files.
std::string PackBundle(const BundleContents& contents)
{
    Shared::PackWriter writer;
    writer.Raw(Mark);
    writer.ListHead(2);
    writer.MapHead(contents.Files.size());
    for (const auto& [name, bytes] : contents.Files)
    {
        writer.Text(name);
        writer.Binary(bytes);
    }
    writer.MapHead(contents.Assets.size());
    for (const auto& [name, files] : contents.Assets)
    {
        writer.Text(name);
        writer.ListHead(files.size());
        for (const std::string& file : files)
            writer.Text(file);
    }
    return writer.Take();
}

std::shared_ptr<AssetBundle> AssetBundle::Open(std::string bytes)
{
    const std::shared_ptr<AssetBundle> bundle(new AssetBundle);
    bundle->_bytes = std::move(bytes);
    try
    {
        const std::string_view all = bundle->_bytes;
        if (!all.starts_with(Mark))
            throw Shared::PackError("it doesn't begin like one");
        Shared::PackReader reader(all.substr(Mark.size()));
        if (reader.ListHead() != 2)
            throw Shared::PackError("it has other parts");
        for (size_t left = reader.MapHead(); left > 0; --left)
        {
            const std::string name(reader.Text());
            if (!Shared::IsInnerPath(name))
                throw Shared::PackError("the file " + name + " leads elsewhere");
            bundle->_files[name] = reader.Binary();
        }
        for (size_t left = reader.MapHead(); left > 0; --left)
        {
            auto& files = bundle->_assets[std::string(reader.Text())];
            for (size_t count = reader.ListHead(); count > 0; --count)
                files.emplace_back(reader.Text());
        }
    }
    catch (const Shared::PackError& error)
    {
        Shared::Log::Warning("engine", "no bundle: ", error.what()); // the device may have damaged it
        return nullptr;
    }
    return bundle;
}

void AssetBundle::Mount()
{
    if (_mounted)
        return;
    _mounted = std::make_shared<const ContentFiles::Reader>(
        [this](const std::string& path) -> std::optional<std::string>
        {
            const auto found = _files.find(path);
            return found == _files.end() ? std::nullopt : std::optional<std::string>(found->second);
        });
    ContentFiles::Mount(_mounted);
    Pictures::Mount(_mounted);
}

void AssetBundle::Unmount()
{
    if (!_mounted)
        return;
    Pictures::Unmount(_mounted);
    ContentFiles::Unmount(_mounted);
    _mounted = nullptr;
    for (const auto& file : _files)
        Template::Forget(file.first);
}

bool AssetBundle::HasScene() const
{
    const auto scene = _files.lower_bound("scenes/");
    return scene != _files.end() && scene->first.starts_with("scenes/");
}

std::vector<Asset> AssetBundle::Load(const std::string& name) const
{
    std::vector<Asset> objects;
    if (const auto found = _assets.find(name); found != _assets.end())
        for (const std::string& file : found->second)
            if (Asset asset = Asset::ReadFile(file))
                objects.push_back(std::move(asset));
    return objects;
}

struct AssetBundle::Request::Unpacked
{
    std::map<std::string, Bitmap> Pictures;
};

AssetBundle::Request AssetBundle::LoadAsync(std::shared_ptr<const AssetBundle> bundle, std::string name)
{
    Request request;
    request._bundle = bundle;
    request._name = name;
    request._unpacking = WorkerTask<std::shared_ptr<Request::Unpacked>>::Start(
        [bundle = std::move(bundle), name = std::move(name)]
        {
            const auto unpacked = std::make_shared<Request::Unpacked>();
            if (const auto found = bundle->_assets.find(name); found != bundle->_assets.end())
                for (const std::string& file : found->second)
                    if (const auto bytes = bundle->_files.find(file);
                        file.starts_with(Pictures::Folder) && bytes != bundle->_files.end())
                        if (auto bitmap = DecodePng(bytes->second))
                            unpacked->Pictures.emplace(Pictures::NameOf(file), *std::move(bitmap));
            return unpacked;
        });
    return request;
}

std::vector<Asset> AssetBundle::Request::Take()
{
    for (auto& [name, bitmap] : _unpacking.Result()->Pictures)
        Pictures::Add(name, std::move(bitmap));
    return _bundle->Load(_name);
}

} // namespace Engine
