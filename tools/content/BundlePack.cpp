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
#include "tools/pictures/Value.hpp"

#include <filesystem>
#include <ostream>

namespace Content
{

using namespace Shared;
using namespace App::StringExtensions;

namespace
{

// One text, or a list of them.
std::vector<std::string> ReadTexts(const Json* value)
{
    std::vector<std::string> texts;
    if (value && value->Is() == Json::Kind::Text)
        texts.push_back(value->Text());
    else if (value)
        for (const Json& text : value->Expect(Json::Kind::List).Items())
            texts.push_back(text.Text());
    return texts;
}

class BundlePacker
{
public:
    explicit BundlePacker(const BundlePackSetting& setting)
        : _output(setting.Output + "/" + App::LoadSetting::GetAssetBundleRootPath(LanguageType::Japanese)),
          _pictures(Pictures::Value::ReadFile(setting.BuiltFolder + "/" + PictureList))
    {
        for (const std::string& folder : {setting.ContentFolder, setting.BuiltFolder})
            for (const auto& entry : std::filesystem::recursive_directory_iterator(folder))
                if (entry.is_regular_file())
                    AddFile(std::filesystem::relative(entry.path(), folder), entry.path());
    }

    void Add(const Json& entry)
    {
        const std::vector<std::string> each = ReadTexts(entry.Find("each"));
        for (const std::string& one : each.empty() ? std::vector<std::string>{""} : each)
        {
            _each = one;
            entry.Find("files") ? AddFiles(entry) : AddBundle(entry);
        }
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
        const auto sum = MakeRef<AssetBundleCheckSum>();
        sum->Hash = ToHex(ComputeHash(HashAlgorithm::Md5, Shared::Pack(_tree)));
        SaveRecord("files", _tree);
        SaveRecord("sum", sum);
        Save("revision.txt", std::string(Engine::AppFacts::Revision()));
        LinkOtherLanguage();
    }

    const AssetBundleTree& List() const { return *_tree; }

private:
    static constexpr const char* PictureList = "pictures/pictures.json";

    using Source = std::pair<std::string, std::string>; // a name, and a file of the content

    // Of a set of clips each can be had by itself.
    void AddFile(const std::string& file, const std::string& path)
    {
        _files.emplace(file, path);
        if (!file.starts_with(Engine::Clip::Folder))
            return;
        const Json clips = Json::Parse(ReadWholeFile(path).value_or(""), path);
        for (const Json& clip : clips.Items())
            _files.emplace(file + "#" + clip.Key(), path);
    }

    std::string Fill(const std::string& text) const { return ReplaceAll(text, "{}", _each); }

    // {"Audio/*": "sounds/*"}: the star stands for the same in both.
    std::vector<Source> Find(const Json& member) const
    {
        std::vector<Source> found;
        for (const std::string& text : ReadTexts(&member))
        {
            const std::string pattern = Fill(text), name = Fill(member.Key());
            const size_t star = pattern.find('*');
            if (star == std::string::npos && _files.contains(pattern))
                found.emplace_back(name, pattern);
            if (star == std::string::npos)
                continue;
            const std::string_view before = std::string_view(pattern).substr(0, star);
            const std::string_view after = std::string_view(pattern).substr(star + 1);
            for (const auto& [file, path] : _files)
                if (file.size() > before.size() + after.size() && file.starts_with(before) && file.ends_with(after))
                    found.emplace_back(
                        ReplaceAll(name, "*", file.substr(star, file.size() - before.size() - after.size())), file);
        }
        if (found.empty())
            member.Fail("there is no such file");
        return found;
    }

    // Each file is a download of its own, and keeps its form.
    void AddFiles(const Json& entry)
    {
        for (const Json& member : entry.Find("files")->Expect(Json::Kind::Object).Items())
            for (const auto& [name, file] : Find(member))
                AddAsset(member, ToLower(name), AddNode(entry, name, Read(file)));
    }

    void AddBundle(const Json& entry)
    {
        Engine::BundleContents contents;
        std::vector<std::pair<std::string, const Json*>> assets;
        if (const Json* list = entry.Find("assets"))
            for (const Json& member : list->Expect(Json::Kind::Object).Items())
                for (const auto& [name, file] : Find(member))
                {
                    const std::string key = ToLower(name);
                    if (!contents.Assets.contains(key))
                        assets.emplace_back(key, &member);
                    contents.Assets[key].push_back(file);
                    contents.Files[file.substr(0, file.find('#'))] = Read(file);
                }
        if (const Json* with = entry.Find("with"))
            for (const auto& [name, file] : Find(*with))
                contents.Files[file] = Read(file);
        AddPictureList(contents);

        const int32_t place = AddNode(entry, Fill(entry.Key()) + ".bdl", Engine::PackBundle(contents));
        for (const auto& [key, member] : assets)
            AddAsset(*member, key, place);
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

    int32_t AddNode(const Json& entry, const std::string& path, std::string bytes)
    {
        if (!IsInnerPath(path))
            entry.Fail(path + " is no path within a folder");
        if (bytes.empty() || bytes.size() > INT32_MAX)
            entry.Fail(path + " has " + std::to_string(bytes.size()) + " bytes");
        const auto node = MakeRef<AssetBundleNode>();
        if (const Json* scrambled = entry.Find("scrambled"); scrambled && scrambled->Flag())
        {
            BundleScrambler.Obfuscate(bytes.data(), bytes.size(), 0, int64_t(bytes.size()));
            node->Scramble = -1;
        }
        node->Path = path;
        node->Hash = ToHex(ComputeHash(HashAlgorithm::Md5, bytes));
        node->Size = int64_t(bytes.size());
        for (const std::string& tag : ReadTexts(entry.Find("tags")))
            node->Tags.push_back(Fill(tag));
        if (const Json* needs = entry.Find("needs"))
            for (const Json& need : needs->Expect(Json::Kind::List).Items())
                _needs.emplace_back(node, &need);
        Save(path, bytes);
        const auto place = int32_t(_tree->Nodes.size());
        _tree->Nodes.push_back(node);
        _places.emplace(Fill(entry.Key()), place);
        return place;
    }

    void AddAsset(const Json& member, const std::string& key, int32_t place)
    {
        if (!_tree->Map.emplace(key, place).second)
            member.Fail(key + " stands in two bundles");
    }

    // Scenes and templates have their texts in both.
    void LinkOtherLanguage() const
    {
        const std::filesystem::path folder = _output;
        const auto other = folder.parent_path() / App::LoadSetting::GetAssetBundleCachePath(LanguageType::English);
        std::filesystem::remove_all(other);
        std::filesystem::create_directory_symlink(folder.filename(), other);
    }

    std::string Read(const std::string& file) const { return ReadWholeFile(_files.at(file)).value_or(""); }
    void Save(const std::string& path, const std::string& bytes) const
    {
        if (!WriteFileSafely(_output + "/" + path, bytes))
            throw std::runtime_error("can't write " + path);
    }
    template <class T>
    void SaveRecord(const std::string& name, const Ref<T>& record) const
    {
        using namespace App;
        Save(name + ".json", Serializer::ToBytes(SerializeType::Json, record));
        Save(name + ".data", *FileCryptor.Encrypt(Serializer::ToBytes(SerializeType::MessagePack, record)));
    }

    const std::string _output;
    const Pictures::Value _pictures; // what the game must know of each
    std::map<std::string, std::string> _files; // "templates/ui/Tab.json", "clips/person.json#Run", and where they stand
    std::string _each; // what {} stands for
    Ref<AssetBundleTree> _tree = MakeRef<AssetBundleTree>();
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
