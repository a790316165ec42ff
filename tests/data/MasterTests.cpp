#include "data/master/MasterdataAccessor.hpp"
#include "data/master/MasterHashAlgorithm.hpp"
#include "records/Lookups.hpp"
#include "records/master/drama.hpp"
#include "records/master/enemy.hpp"
#include "tests/Main.hpp"

using namespace Shared;

namespace
{

template <class T>
std::shared_ptr<const MasterRows> Rows(std::initializer_list<int64_t> ids)
{
    std::string json = "[";
    for (const int64_t id : ids)
        json += (json.size() > 1 ? "," : "") + std::string("{\"id\":") + std::to_string(id) + ",\"name\":\""
            + std::to_string(json.size()) + "\"}";
    return MasterRows::FromJson(RecordOf<T>::Info, json + "]");
}

} // namespace

TEST(MasterTable, FindsRowsById)
{
    MasterdataAccessor master;
    std::string missed;
    master.OnNotFound = [&missed](const RecordInfo& record, int64_t id)
    { missed += std::string(record.Name) + std::to_string(id); };

    EXPECT_EQ(master.Get<MstDramaSceneRecord>().Get(3), nullptr);
    EXPECT_TRUE(master.Get<MstEnemySetRecord>().GetSet(3).IsAbsent());
    EXPECT_EQ(missed, "") << "a table that was never loaded is no miss";

    master.Set(Rows<MstDramaSceneRecord>({9, 1, 3, 3}));
    const auto row = master.Get<MstDramaSceneRecord>().Get(3);
    ASSERT_NE(row, nullptr);
    EXPECT_EQ(master.Get<MstDramaSceneRecord>().Get(4), nullptr);
    EXPECT_EQ(missed, "MstDramaSceneRecord4");

    master.Set(Rows<MstEnemySetRecord>({2, 1, 2, 2}));
    const auto set = master.Get<MstEnemySetRecord>().GetSet(2);
    ASSERT_EQ(set.size(), 3u);
    EXPECT_LT(set[0].get(), set[1].get()) << "in table order";
    EXPECT_FALSE(master.Get<MstEnemySetRecord>().GetSet(5).IsAbsent());

    master.Set(Rows<MstDramaSceneRecord>({1}));
    EXPECT_EQ(row->Id, 3) << "a row outlives its table's reload";
    EXPECT_EQ(master.Get<MstDramaSceneRecord>().Get(3), nullptr);
}

TEST(MasterTable, FollowsReferences)
{
    MasterdataAccessor master;
    master.Set(Rows<MstDramaChapterRecord>({7}));
    MstDramaSceneRecord scene;
    scene.ChapterId = 7;
    EXPECT_EQ(GetChapterId(&scene, master)->Id, 7);
    EXPECT_EQ(GetChapterId(nullptr, master), nullptr);
}

TEST(MasterTable, PacksAsItWasRead)
{
    const auto rows = Rows<MstEnemySetRecord>({4, 2, 2});
    const auto again = MasterRows::Unpack(RecordOf<MstEnemySetRecord>::Info, rows->Pack(), "V");
    ASSERT_NE(again, nullptr);
    EXPECT_EQ(again->Pack(), rows->Pack());
    EXPECT_EQ(again->IdAt(0), 4);
    EXPECT_EQ(MasterRows::Unpack(RecordOf<MstEnemySetRecord>::Info, "\x93", "V"), nullptr);
}

TEST(MasterdataAccessor, NamesItsTables)
{
    MasterdataAccessor master;
    master.Remove(*MasterdataAccessor::FindRecord("MstDebugPartyRecord"));
    const auto names = master.GetRecordTypeNames();
    ASSERT_EQ(names.size(), 474u);
    const auto at = [&](std::string_view name) { return std::find(names.begin(), names.end(), name); };
    EXPECT_LT(at("MstSeasonChallengeRankingPointSettingRecord"), at("MstSeasonChallengeRankTypeParamRecord"));
}

TEST(MasterHash, NamesVersionsByTheirBytes)
{
    using Algorithm = MasterHashAlgorithmSHA512Managed;
    EXPECT_EQ(Algorithm::CalcTableVersion("").substr(0, 16), "CF83E1357EEFB8BD");
    List<Ref<MasterHash>> list;
    EXPECT_ANY_THROW(Algorithm::CalcHashListVersion(list));
    list = {MakeRef<MasterHash>(), MakeRef<MasterHash>()};
    list[1]->Version = "ab";
    EXPECT_EQ(Algorithm::CalcHashListVersion(list), Algorithm::CalcTableVersion("ab"));
}
