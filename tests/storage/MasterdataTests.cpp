#include "base/SafeFile.hpp"
#include "data/master/MasterdataAccessor.hpp"
#include "engine/Clock.hpp"
#include "engine/FrameLoop.hpp"
#include "net/protocol/AppCryptor.hpp"
#include "net/protocol/Hash.hpp"
#include "records/master/drama.hpp"
#include "storage/MasterdataManager.hpp"
#include "storage/StreamingAssetsMaster.hpp"
#include "tests/storage/TestFolder.hpp"

using namespace App;

namespace
{

Ref<PackedMasterTable> Table(std::string_view recordTypeName, const std::string& json)
{
    const auto table = MakeRef<PackedMasterTable>();
    table->RecordTypeName = Text(std::string(recordTypeName));
    table->PackedArray = MasterRows::FromJson(*MasterdataAccessor::FindRecord(recordTypeName), json)->Pack();
    table->Version = CalcTableVersion(table->PackedArray);
    return table;
}

List<Ref<MasterHash>> Hashes(const List<Ref<PackedMasterTable>>& tables)
{
    List<Ref<MasterHash>> hashes;
    for (const auto& table : tables)
    {
        hashes.push_back(MakeRef<MasterHash>());
        hashes.back()->RecordTypeName = table->RecordTypeName;
        hashes.back()->Version = table->Version;
    }
    return hashes;
}

size_t CountScenes() { return MasterdataAccessor::Instance().Get<MstDramaSceneRecord>().Count(); }

} // namespace

class MasterdataTest : public TestFolder
{
protected:
    void SetUp() override
    {
        TestFolder::SetUp();
        Clock::Start(true);
    }
    void TearDown() override
    {
        Scene::Clear();
        TestFolder::TearDown();
    }

    // A new start of the app: the cache is read.
    MasterdataManager* Start() const
    {
        Scene::Clear();
        auto* manager = (new SceneObject("Masterdata"))->Add<MasterdataManager>();
        manager->CachePath = Folder() + "/Md";
        EXPECT_TRUE(manager->LoadCache());
        Wait(manager);
        return manager;
    }
    static void Wait(MasterdataManager* manager)
    {
        while (manager->IsBusy())
            FrameLoop::RunFrame();
    }
};

TEST_F(MasterdataTest, FetchesOnlyWhatChanged)
{
    const auto scenes = Table("MstDramaSceneRecord", R"([{"id":1},{"id":2}])");
    const auto chapters = Table("MstDramaChapterRecord", R"([{"id":1}])");
    const List<Ref<PackedMasterTable>> tables = {scenes, chapters};

    MasterdataManager* manager = Start();
    EXPECT_TRUE(manager->IsLoadError());
    EXPECT_EQ(manager->CheckUpdate(Hashes(tables)).size(), 2u);
    ASSERT_TRUE(manager->Set(tables));
    EXPECT_EQ(CountScenes(), 2u);
    EXPECT_TRUE(manager->CheckUpdate(Hashes(tables)).empty());
    EXPECT_TRUE(manager->SaveCache());
    Wait(manager);
    const std::string file = Folder() + "/Md/mst_drama_scene.save";
    EXPECT_EQ(ReadWholeFile(file), FileCryptor.Encrypt(scenes->PackedArray)) << "as the server packed it";

    manager = Start();
    EXPECT_TRUE(manager->CheckUpdate(Hashes(tables)).empty());

    // Another table than the one that was written is used, and fetched again.
    const auto others = Table("MstDramaSceneRecord", R"([{"id":3}])");
    ASSERT_TRUE(WriteFileSafely(file, FileCryptor.Encrypt(others->PackedArray).value()));
    manager = Start();
    EXPECT_EQ(CountScenes(), 1u);
    EXPECT_EQ(manager->CheckUpdate(Hashes(tables)), List<Text>{"MstDramaSceneRecord"});

    manager->ClearCache();
    EXPECT_FALSE(FileUtil::Exists(file));
    EXPECT_EQ(Start()->CheckUpdate(Hashes(tables)).size(), 2u);
}

TEST_F(MasterdataTest, InstallsAllTablesOrNone)
{
    MasterdataManager* manager = Start();
    ASSERT_TRUE(manager->Set({Table("MstDramaSceneRecord", R"([{"id":1}])")}));
    const auto scenes = Table("MstDramaSceneRecord", "[]");

    const auto changed = Table("MstDramaChapterRecord", R"([{"id":1}])");
    changed->Version = scenes->Version;
    EXPECT_FALSE(manager->Set({scenes, changed}));

    const auto damaged = MakeRef<PackedMasterTable>(*changed);
    damaged->PackedArray = std::string("\x93\x01");
    damaged->Version = CalcTableVersion(damaged->PackedArray);
    EXPECT_FALSE(manager->Set({scenes, damaged}));
    EXPECT_EQ(CountScenes(), 1u);

    manager->RemoveLoader("MstDramaChapterRecord");
    EXPECT_TRUE(manager->CheckUpdate(Hashes({damaged})).empty());
    EXPECT_TRUE(manager->Set({scenes, damaged})) << "a table that isn't known is left aside";
    EXPECT_EQ(CountScenes(), 0u);
}

TEST_F(MasterdataTest, BeginsWithTheBuiltInTables)
{
    EXPECT_FALSE(StreamingAssetsMaster::Load(Folder()));
    for (const auto& table : StreamingAssetsMaster::MasterTableFileNames)
    {
        const std::string packed = Table(table.RecordTypeName, R"([{"id":1}])")->PackedArray;
        const std::string name(table.SaveName.substr(0, 8));
        if (name != "mst_0002")
            ASSERT_TRUE(WriteFileSafely(Folder() + "/Mst/en/" + name + ".save", FileCryptor.Encrypt(packed).value()));
    }
    EXPECT_FALSE(StreamingAssetsMaster::Load(Folder()));
    const auto& master = MasterdataAccessor::Instance();
    EXPECT_EQ(master.Rows("MstBundleDownloadFilterRecord"), nullptr);
    ASSERT_NE(master.Rows("MstCommonSettingParamRecord"), nullptr);
    EXPECT_EQ(master.Rows("MstCommonSettingParamRecord")->Version(), "");

    std::filesystem::remove_all(Folder() + "/Mst");
    const auto rows = master.Rows("MstMessageRecord");
    EXPECT_FALSE(StreamingAssetsMaster::Load(Folder()));
    EXPECT_EQ(master.Rows("MstMessageRecord"), rows) << "what is there stays";
}
