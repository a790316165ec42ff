#include "assets/AssetManager.hpp"
#include "assets/bundle/AssetBundleLoadSelector.hpp"
#include "assets/bundle/AssetBundleManager.hpp"
#include "base/Json.hpp"
#include "base/SafeFile.hpp"
#include "benchmark/Benchmark.hpp"
#include "engine/draw/Pictures.hpp"
#include "engine/FrameLoop.hpp"
#include "engine/Platform.hpp"

#include <filesystem>
#include <stdexcept>

using namespace App;

namespace
{

// Small templates and pictures, some in each bundle, and each also in a file of its own.
class SmallAssets
{
public:
    static constexpr int BundleCount = 20, AssetCount = 50;

    explicit SmallAssets(const std::string& folder) : _folder(folder)
    {
        const std::string picture = EncodePng({16, 16, std::vector<uint8_t>(16 * 16 * 4, 99)});
        const std::string object =
            R"({"name": "Box", "size": [3, 4], "children": [{"name": "Lid"}, {"name": "Base"}]})";
        for (int bundle = 0; bundle < BundleCount; ++bundle)
        {
            BundleContents contents;
            std::string pictures = "{";
            for (int i = 0; i < AssetCount; ++i)
            {
                const std::string name = "box/" + std::to_string(bundle) + "-" + std::to_string(i);
                const bool isPicture = i % 2;
                const std::string file = isPicture ? "pictures/" + name + ".png" : "templates/" + name + ".json";
                if (isPicture)
                    pictures += (pictures.size() > 1 ? ", \"" : "\"") + name + R"(": {"size": [16, 16]})";
                contents.Assets[name] = {file};
                Save(file, contents.Files[file] = isPicture ? picture : object);
                List->Map[name] = bundle;
                Names.push_back(name);
                _files.push_back(file);
            }
            contents.Files["pictures/pictures.json"] = pictures + "}";
            const auto node = MakeRef<AssetBundleNode>();
            node->Path = std::to_string(bundle) + ".bdl";
            node->Hash = "-";
            node->Local = true;
            List->Nodes.push_back(node);
            Save(node->Path, PackBundle(contents));
        }
    }

    void ReadFiles() const
    {
        for (const std::string& file : _files)
        {
            const std::string bytes = ReadWholeFile(_folder + "/" + file).value();
            if (file.ends_with(".png") ? !DecodePng(bytes) : Json::Parse(bytes, file).Items().empty())
                throw std::runtime_error("no asset in " + file);
        }
    }

    Ref<AssetBundleTree> List = MakeRef<AssetBundleTree>();
    std::vector<std::string> Names;

private:
    void Save(const std::string& file, const std::string& bytes) const
    {
        if (!WriteFileSafely(_folder + "/" + file, bytes))
            throw std::runtime_error("can't write " + file);
    }

    const std::string _folder;
    std::vector<std::string> _files;
};

} // namespace

void Benchmark::MeasureAssets()
{
    const std::string folder = std::filesystem::temp_directory_path() / "hovra-benchmark-assets";
    Clock::Start(true);
    Folders::Start(folder);
    const SmallAssets assets(folder);
    auto* managers = new SceneObject("Managers");
    auto* manager = managers->Add<AssetManager>();
    manager->LoadSelectors = {MakeRef<AssetBundleLoadSelector>()};
    managers->Add<AssetBundleManager>()->SetBundleList(assets.List);
    AssetBundleManager::LocalAssetPath = folder;

    const double plain = Seconds([&] { assets.ReadFiles(); });
    const auto load = [&]
    {
        std::vector<Ref<ILoadState>> states;
        for (const std::string& name : assets.Names)
            states.push_back(manager->Load<Template>(name));
        while (manager->IsLoading())
            FrameLoop::RunFrame();
        for (const auto& state : states)
            if (state->IsError())
                throw std::runtime_error("an asset didn't load");
        manager->ForceClear(false, false);
    };
    Report("1,000 small assets from bundles, against files of their own", Seconds(load) / plain, 5);
    Scene::Clear();
    std::filesystem::remove_all(folder);
}
