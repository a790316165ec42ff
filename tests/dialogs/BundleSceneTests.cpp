#include "assets/AssetManager.hpp"
#include "assets/bundle/AssetBundleLoadSelector.hpp"
#include "assets/bundle/AssetBundleManager.hpp"
#include "base/SafeFile.hpp"
#include "core/SequenceManager.hpp"
#include "dialogs/NowLoading.hpp"
#include "engine/assets/AssetBundle.hpp"
#include "engine/Clock.hpp"
#include "engine/Platform.hpp"
#include "engine/SceneBuilder.hpp"
#include "net/Http2Manager.hpp"
#include "net/protocol/Hash.hpp"
#include "server/http/HttpServer.hpp"
#include "tests/ErrorAnswers.hpp"
#include "tests/Frames.hpp"
#include "tests/Main.hpp"
#include "tests/OwnFolder.hpp"

using namespace App;

namespace
{

// A content server with one bundle, which holds the scene "Cove".
class BundleSceneTest : public testing::Test, public Tracked
{
protected:
    void SetUp() override
    {
        Clock::Start(true);
        Folders::Start(_folder + "/device");
        Scene::SetBuilder(&SceneBuilder::BuildScene);
        auto* object = new SceneObject("Boot");
        object->Add<ErrorManager>();
        _errors.Begin();
        object->Add<Http2Manager>()->Initialize({.RetryCount = 0});
        object->Add<SequenceManager>();
        object->Add<AssetManager>()->LoadSelectors = {MakeRef<AssetBundleLoadSelector>()};
        object->Add<AssetBundleManager>()->AutoRefreshBundleListWhenError = false;
        ASSERT_TRUE(AssetBundleManager::SetCdnUri(_server.Uri()));
        Instantiate<NowLoading>(Template::Find("dialogs/NowLoading"));
        RunFrames(1);
    }
    void TearDown() override { Scene::Clear(); }

    std::string WaitForScene() const // what stands in it, or why it doesn't come
    {
        RunUntil(
            [this] { return !_errors.Told.empty() || (Scene::Find("Cove") && !Scene::Find("Cove")->Roots().empty()); });
        return _errors.Told.empty() ? Scene::Find("Cove")->Roots()[0]->Name : _errors.Told;
    }
    Ref<AssetBundleTree> MakeList() const
    {
        BundleContents contents;
        contents.Files["scenes/Cove.json"] = R"([{"name": "FromBundle"}])";
        contents.Assets["scenes/dungeon/cove"] = {"scenes/Cove.json"};
        const std::string bytes = PackBundle(contents);
        EXPECT_TRUE(WriteFileSafely(_folder + "/cdn/bundles/cove.bdl", bytes));
        const auto list = MakeRef<AssetBundleTree>();
        const auto node = MakeRef<AssetBundleNode>();
        node->Path = "bundles/cove.bdl";
        node->Hash = ToHex(ComputeHash(HashAlgorithm::Md5, bytes));
        node->Size = int64_t(bytes.size());
        list->Map["scenes/dungeon/cove"] = 0;
        list->Nodes.push_back(node);
        return list;
    }

    const OwnFolder _folder;
    const Server::HttpServer _server{{.Folder = _folder + "/cdn"}};
    ErrorAnswers _errors;
};

} // namespace

TEST_F(BundleSceneTest, LoadsBesideAndAloneOnceTheListIsThere)
{
    SequenceManager::Instance()->LoadAdditive("Scenes/Dungeon/Cove");
    RunFrames(60);
    EXPECT_EQ(Scene::Find("Cove"), nullptr);
    EXPECT_EQ(_errors.Told, "");
    ASSERT_TRUE(AssetBundleManager::Instance()->SetBundleList(MakeList()));
    EXPECT_EQ(WaitForScene(), "FromBundle");

    const Handle<SceneObject> beside = Scene::Find("Cove")->Roots()[0];
    SequenceManager::Instance()->Load("Scenes/Dungeon/Cove");
    while (beside)
        RunFrames(1);
    EXPECT_EQ(WaitForScene(), "FromBundle");
}
