#include "tools/content/BundlePack.hpp"

#include "assets/bundle/LoadSetting.hpp"
#include "base/Json.hpp"
#include "base/SafeFile.hpp"
#include "core/util/StringExtensions.hpp"
#include "engine/assets/AssetBundle.hpp"
#include "engine/Clip.hpp"
#include "engine/draw/Pictures.hpp"
#include "engine/Platform.hpp"
#include "net/protocol/AppScrambler.hpp"
#include "net/protocol/Hash.hpp"
#include "records/assets/bundle.hpp"
#include "storage/Serializer.hpp"
#include "tools/content/BundleFiles.hpp"
#include "tools/pictures/Value.hpp"

#include <algorithm>
#include <array>
#include <filesystem>
#include <ostream>

namespace Content
{

using namespace Shared;
using namespace App::StringExtensions;

namespace
{

class BundlePacker
{
public:
    explicit BundlePacker(const BundlePackSetting& setting)
        : _output(setting.Output),
          _pictures(Pictures::Value::ReadFile(setting.BuiltFolder + "/" + PictureList)),
          _files(setting.ContentFolder, setting.BuiltFolder)
    {
        for (size_t i = 0; i < Languages.size(); ++i)
            if (std::filesystem::is_symlink(FolderOf(i))) // of a build that had one set for all
                std::filesystem::remove(FolderOf(i));
    }

    void Add(const Json& entry)
    {
        if (!_files.ForEach(entry, [&] { entry.Find("files") ? AddFiles(entry) : AddBundle(entry); }))
            entry.Fail("there is no file for each");
    }

    void Finish()
    {
        for (const auto& [node, need] : _needs)
        {
            const auto [first, last] = _places.equal_range(need->Text());
            if (first == last)
                need->Fail("no bundle is called " + need->Text());
            for (auto place = first; place != last; ++place)
                node->Dependencies.push_back(place->second);
        }
        for (size_t i = 0; i < Languages.size(); ++i)
        {
            const auto sum = MakeRef<AssetBundleCheckSum>();
            sum->Hash = ToHex(ComputeHash(HashAlgorithm::Md5, Shared::Pack(_trees[i])));
            SaveRecord(i, "files", _trees[i]);
            SaveRecord(i, "sum", sum);
            Save(i, "revision.txt", std::string(Engine::AppFacts::Revision()));
        }
    }

    const AssetBundleTree& List() const { return *_trees[0]; }

private:
    // Scenes and templates have their texts in all languages. Stories are packed once for each: their names and files
    // have "{language}" in them.
    struct Language
    {
        LanguageType Type;
        const char* Name;
    };
    static constexpr std::array Languages = {
        Language{LanguageType::Japanese, "ja"}, Language{LanguageType::English, "en"}};

    static constexpr const char* PictureList = "pictures/pictures.json";

    std::vector<BundleFiles::Source> Find(const Json& member) const
    {
        const auto found = _files.Find(member);
        if (found.empty())
            member.Fail("there is no file " + _files.Fill(member.Write()));
        return found;
    }

    // Each file is a download of its own, and keeps its form.
    void AddFiles(const Json& entry)
    {
        for (const Json& member : entry.Find("files")->Expect(Json::Kind::Object).Items())
            for (const auto& [name, file] : Find(member))
                AddAsset(member, ToLower(name), AddNode(entry, name, {_files.Read(file)}));
    }

    void AddBundle(const Json& entry)
    {
        const bool isTranslated = entry.Write().find("{language}") != std::string::npos;
        std::vector<std::string> packed; // one for all, or one each
        std::map<std::string, const Json*> assets;
        for (size_t i = 0; i < (isTranslated ? Languages.size() : 1); ++i)
        {
            _files.Language = Languages[i].Name;
            packed.push_back(Engine::PackBundle(Collect(entry, assets)));
        }
        _files.Language = Languages[0].Name;
        const int32_t place = AddNode(entry, _files.Fill(entry.Key()) + ".bdl", std::move(packed));
        for (const auto& [key, member] : assets)
            AddAsset(*member, key, place);
    }

    Engine::BundleContents Collect(const Json& entry, std::map<std::string, const Json*>& assets) const
    {
        Engine::BundleContents contents;
        if (const Json* list = entry.Find("assets"))
            for (const Json& member : list->Expect(Json::Kind::Object).Items())
                for (const auto& [name, file] : Find(member))
                {
                    const std::string key = ToLower(name);
                    assets.emplace(key, &member);
                    contents.Assets[key].push_back(file);
                    contents.Files[file.substr(0, file.find('#'))] = _files.Read(file);
                }
        if (const Json* with = entry.Find("with"))
            for (const auto& [name, file] : Find(*with))
                contents.Files[file] = _files.Read(file);
        AddPictureList(contents);
        return contents;
    }

    void AddPictureList(Engine::BundleContents& contents) const
    {
        Pictures::Value list;
        for (const auto& [file, bytes] : contents.Files)
            if (file.starts_with(Engine::Pictures::Folder))
            {
                const std::string name = Engine::Pictures::NameOf(file);
                list.Set(name, _pictures[name]);
            }
        if (list.Exists())
            contents.Files[PictureList] = list.ToJson();
    }

    int32_t AddNode(const Json& entry, const std::string& path, std::vector<std::string> packed)
    {
        if (!IsInnerPath(path))
            entry.Fail(path + " is no path within a folder");
        const Json* scrambled = entry.Find("scrambled");
        for (size_t i = 0; i < Languages.size(); ++i)
        {
            std::string& bytes = packed[std::min(i, packed.size() - 1)];
            if (i >= packed.size())
            {
                _trees[i]->Nodes.push_back(_trees[0]->Nodes.back());
                LinkToFirst(i, path);
                continue;
            }
            if (bytes.empty() || bytes.size() > INT32_MAX)
                entry.Fail(path + " has " + std::to_string(bytes.size()) + " bytes");
            const auto node = MakeRef<AssetBundleNode>();
            if (scrambled && scrambled->Flag())
            {
                BundleScrambler.Obfuscate(bytes.data(), bytes.size(), 0, int64_t(bytes.size()));
                node->Scramble = -1;
            }
            node->Path = path;
            node->Hash = ToHex(ComputeHash(HashAlgorithm::Md5, bytes));
            node->Size = int64_t(bytes.size());
            for (const std::string& tag : ReadTexts(entry.Find("tags")))
                node->Tags.push_back(_files.Fill(tag));
            if (const Json* needs = entry.Find("needs"))
                for (const Json& need : needs->Expect(Json::Kind::List).Items())
                    _needs.emplace_back(node, &need);
            Save(i, path, bytes);
            _trees[i]->Nodes.push_back(node);
        }
        const auto place = int32_t(_trees[0]->Nodes.size()) - 1;
        _places.emplace(_files.Fill(entry.Key()), place);
        return place;
    }

    void AddAsset(const Json& member, const std::string& key, int32_t place)
    {
        for (const auto& tree : _trees)
            if (!tree->Map.emplace(key, place).second)
                member.Fail(key + " stands in two bundles");
    }

    std::filesystem::path FolderOf(size_t language) const
    {
        return _output + "/" + App::LoadSetting::GetAssetBundleRootPath(Languages[language].Type);
    }
    void LinkToFirst(size_t language, const std::string& path) const
    {
        const auto link = FolderOf(language) / path;
        std::filesystem::create_directories(link.parent_path());
        std::filesystem::remove(link);
        std::filesystem::create_hard_link(FolderOf(0) / path, link);
    }

    void Save(size_t language, const std::string& path, const std::string& bytes) const
    {
        if (!WriteFileSafely(FolderOf(language) / path, bytes))
            throw std::runtime_error("can't write " + path);
    }
    template <class T>
    void SaveRecord(size_t language, const std::string& name, const Ref<T>& record) const
    {
        using namespace App;
        Save(language, name + ".json", Serializer::ToBytes(SerializeType::Json, record));
        Save(language, name + ".data", *FileCryptor.Encrypt(Serializer::ToBytes(SerializeType::MessagePack, record)));
    }

    const std::string _output;
    const Pictures::Value _pictures; // what the game must know of each
    BundleFiles _files;
    const std::array<Ref<AssetBundleTree>, Languages.size()> _trees = {
        MakeRef<AssetBundleTree>(), MakeRef<AssetBundleTree>()};
    std::multimap<std::string, int32_t> _places; // by the name in the list
    std::vector<std::pair<Ref<AssetBundleNode>, const Json*>> _needs;
};

} // namespace

bool PackBundles(const BundlePackSetting& setting, std::ostream& out)
{
    try
    {
        const std::string path = setting.ContentFolder + "/bundles.json";
        const Json list = Json::Parse(ReadWholeFile(path).value_or(""), path);
        BundlePacker packer(setting);
        for (const Json& entry : list.Expect(Json::Kind::Object).Items())
            packer.Add(entry);
        packer.Finish();
        int64_t size = 0;
        for (const auto& node : packer.List().Nodes)
            size += node->Size;
        out << packer.List().Nodes.size() << " downloads with " << size / 1024 << " KB\n";
        return true;
    }
    catch (const std::exception& fault)
    {
        out << "fault: " << fault.what() << "\n";
        return false;
    }
}

} // namespace Content
