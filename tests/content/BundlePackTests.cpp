#include "base/SafeFile.hpp"
#include "engine/assets/AssetBundle.hpp"
#include "net/protocol/AppScrambler.hpp"
#include "net/protocol/Hash.hpp"
#include "records/assets/bundle.hpp"
#include "storage/Serializer.hpp"
#include "tests/Main.hpp"
#include "tests/storage/TestFolder.hpp"
#include "tools/content/BundlePack.hpp"

#include <sstream>

using namespace App;

namespace
{

class BundlePackTest : public TestFolder
{
protected:
    void SetUp() override
    {
        TestFolder::SetUp();
        Write("content/templates/a/One.json", "{}");
        Write("content/templates/a/Two.json", "{}");
        Write("content/clips/person.json", R"({"Run": {}, "Walk": {}})");
        Write("content/clips/child.json", R"({"Run": {}})");
        Write("content/scenes/Cave.json", "[]");
        Write("built/sounds/Bell.acb", "ding");
        Write("built/pictures/ui/tab.png", "pixels");
        Write("built/pictures/pictures.json", R"({"ui/tab": {"size": [80, 84]}, "ui/row": {"size": [1, 1]}})");
    }
    void Write(const std::string& path, const std::string& text) const
    {
        ASSERT_TRUE(WriteFileSafely(Folder() + "/" + path, text));
    }
    std::string Read(const std::string& path) const
    {
        return ReadWholeFile(Folder() + "/out/v111quorra/Android_Ja/" + path).value_or("");
    }
    std::string Pack(const std::string& list)
    {
        Write("content/bundles.json", list);
        std::ostringstream out;
        _isPacked = Content::PackBundles({Folder() + "/content", Folder() + "/built", Folder() + "/out"}, out);
        return out.str();
    }

    bool _isPacked = false;
};

} // namespace

TEST_F(BundlePackTest, PacksWhatTheListNames)
{
    EXPECT_EQ(Pack(R"({
        "a": {"assets": {"2D/A/*": "templates/a/*.json"}, "needs": ["look"], "scrambled": true, "tags": ["chara1"]},
        "look": {"with": "pictures/ui/*.png"},
        "cave/{}": {"each": ["1", "2"], "assets": {"Scenes/Cave{}": "scenes/Cave.json"}, "tags": ["drama{}"]},
        "room/{}": {"each": "templates/a/*.json", "with": "templates/a/{}.json"},
        "sound": {"files": {"Audio/*": "sounds/*"}}
    })"),
        "7 downloads with 0 KB\n");

    const auto tree =
        Serializer::FromBytes<AssetBundleTree>(SerializeType::MessagePack, *Serializer::Decipher(Read("files.data")));
    ASSERT_TRUE(tree);
    EXPECT_EQ(tree->Map,
        (Map<Text, int32_t>(std::map<Text, int32_t>{
            {"2d/a/one", 0}, {"2d/a/two", 0}, {"scenes/cave1", 2}, {"scenes/cave2", 3}, {"audio/bell.acb", 6}})));
    const char* const paths[] = {
        "a.bdl", "look.bdl", "cave/1.bdl", "cave/2.bdl", "room/One.bdl", "room/Two.bdl", "Audio/Bell.acb"};
    ASSERT_EQ(tree->Nodes.size(), std::size(paths));
    for (size_t i = 0; i < tree->Nodes.size(); ++i)
    {
        const AssetBundleNode& node = *tree->Nodes[i];
        const std::string file = Read(paths[i]);
        EXPECT_EQ(node.Path, paths[i]);
        EXPECT_EQ(node.Size, int64_t(file.size()));
        EXPECT_EQ(node.Hash, ToHex(ComputeHash(HashAlgorithm::Md5, file)));
        EXPECT_EQ(node.Scramble < 0, i == 0);
    }
    EXPECT_EQ(tree->Nodes[0]->Dependencies, List<int32_t>(std::vector{1}));
    EXPECT_EQ(tree->Nodes[3]->Tags, List<Text>(std::vector<Text>{"drama2"}));
    EXPECT_EQ(Read("Audio/Bell.acb"), "ding") << "a file of its own stays as it is";

    std::string scrambled = Read("a.bdl");
    BundleScrambler.Deobfuscate(scrambled.data(), scrambled.size(), 0, int64_t(scrambled.size()));
    const auto bundle = AssetBundle::Open(scrambled);
    ASSERT_TRUE(bundle);
    EXPECT_TRUE(bundle->Assets().contains("2d/a/two"));
    EXPECT_TRUE(AssetBundle::Open(Read("cave/1.bdl"))->HasScene());
    EXPECT_NE(Read("look.bdl").find("\"ui/tab\""), std::string::npos)
        << "tells what the game must know of its pictures";
    EXPECT_EQ(Read("look.bdl").find("\"ui/row\""), std::string::npos) << "and of no others";

    const auto sum =
        Serializer::FromBytes<AssetBundleCheckSum>(SerializeType::MessagePack, *Serializer::Decipher(Read("sum.data")));
    Pack(R"({"look": {"with": "pictures/ui/*.png"}})");
    EXPECT_NE(
        Serializer::FromBytes<AssetBundleCheckSum>(SerializeType::MessagePack, *Serializer::Decipher(Read("sum.data")))
            ->Hash,
        sum->Hash)
        << "another list has another sum";
}

TEST_F(BundlePackTest, GivesEachClipOfASetAName)
{
    Pack(
        R"({"motion": {"assets": {"3D/*_Kid": ["clips/child.json#*", "clips/person.json#*"], "3D/Run": "clips/person.json#Run"}}})");
    ASSERT_TRUE(_isPacked);
    EXPECT_EQ(AssetBundle::Open(Read("motion.bdl"))->Assets(),
        (std::map<std::string, std::vector<std::string>>{
            {"3d/run_kid", {"clips/child.json#Run", "clips/person.json#Run"}}, // the first one is meant
            {"3d/walk_kid", {"clips/person.json#Walk"}}, {"3d/run", {"clips/person.json#Run"}}}));
}

TEST_F(BundlePackTest, FindsFaults)
{
    const struct
    {
        const char *List, *Fault;
    } cases[] = {
        {R"({"a": {"assets": {"A": "templates/a/Three.json"}}})", R"(:1: there is no file "templates/a/Three.json")"},
        {R"({"../a": {"assets": {"A": "templates/a/One.json"}}})", ":1: ../a.bdl is no path within a folder"},
        {R"({"a": {"assets": {"A": "templates/a/One.json"}, "needs": ["b"]}})", ":1: no bundle is called b"},
        {R"({"a": {"assets": {"A": "templates/a/One.json"}}, "b": {"assets": {"a": "templates/a/Two.json"}}})",
            ":1: a stands in two bundles"},
        {R"({"a": {"files": {"empty": "empty"}}})", ":1: empty has 0 bytes"},
    };
    Write("content/empty", "");
    for (const auto& [list, fault] : cases)
    {
        EXPECT_NE(Pack(list).find(fault), std::string::npos) << Pack(list);
        EXPECT_FALSE(_isPacked) << list;
    }
}
