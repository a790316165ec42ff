#include "assets/AssetManager.hpp"
#include "engine/FrameLoop.hpp"
#include "growth/styles/StyleSelectList.hpp"
#include "hub/DataManager.hpp"
#include "records/master/player_style.hpp"
#include "storage/MasterdataManager.hpp"
#include "tests/CanvasFixture.hpp"
#include "tests/DesignData.hpp"
#include "tests/rules/Rows.hpp"

using namespace App;

namespace
{

class StyleSelectListTest : public CanvasFixture
{
protected:
    void SetUp() override
    {
        CanvasFixture::SetUp();
        auto* object = new SceneObject("Hub");
        object->Add<AssetManager>()->LoadSelectors.clear(); // there are no pictures
        object->Add<MasterdataManager>();
        LoadDesignData(MasterdataAccessor::Instance());
    }

    std::set<int64_t> List(StyleSelectList::Mode mode)
    {
        const auto list = Instantiate<StyleSelectList>(Template::Find("growth/StyleSelectList"), _canvas);
        list->Initialize({.Mode = mode});
        std::set<int64_t> ids;
        for (const auto& style : list->GetCurrentList())
            ids.insert(style->StyleId);
        list->GetSceneObject()->Destroy();
        return ids;
    }
};

} // namespace

TEST_F(StyleSelectListTest, EveryCoatThatHasAppearedStaysToBeLookedAt)
{
    auto& master = MasterdataAccessor::Instance();
    std::vector<MstPlayerStyleRecord> rows;
    std::set<int64_t> all;
    const auto player = MakeRef<UserData>();
    for (const auto& row : master.Get<MstPlayerStyleRecord>())
    {
        rows.push_back(row);
        if (row.Id > 0 && all.insert(row.Id).second)
            player->PlayerStyles.push_back(MakeRef<PlayerStyleData>(PlayerStyleData{.StyleId = row.Id,
                .CurJoinStatus = PlayerStyleData::JoinStatus::Permanent,
                .InitRarityWhenAcquisition = row.InitRarityId}));
    }
    (new SceneObject("Player"))->Add<DataManager>()->SetDirectUserData(player, {});

    Clock::SetNow(MakeTime(2080, 1, 1)); // somebody opens the book once more
    EXPECT_EQ(List(StyleSelectList::Mode::Recollection), all) << "each needs an offer that ends later";

    const int64_t late = rows.back().Id;
    rows.back().JoinOrderStart = MakeTime(2050, 1, 2);
    Put(master, rows);
    EXPECT_EQ(List(StyleSelectList::Mode::RarityBreak), all);
    all.erase(late);
    EXPECT_EQ(List(StyleSelectList::Mode::Recollection), all) << "it never came";
}
