#include "core/SequenceManager.hpp"
#include "dialogs/NowLoading.hpp"
#include "engine/FrameLoop.hpp"
#include "engine/Template.hpp"
#include "hub/DataManager.hpp"
#include "map/DungeonSelectMapBackData.hpp"
#include "records/master/map.hpp"
#include "records/master/quest.hpp"
#include "records/user/progress.hpp"
#include "storage/MasterdataManager.hpp"
#include "tests/CanvasFixture.hpp"
#include "tests/Frames.hpp"
#include "tests/rules/Rows.hpp"

using namespace App;
using StoryMap::PlaceState;

// A way that forks: from 1 to 2, and to 3, which lies far below. The player stands at 1.
class MapViewTest : public CanvasFixture
{
protected:
    static constexpr auto Origin = MstQuestDifficultyEnum::Origin;
    Handle<DungeonSelectMapBackData> map;

    void SetUp() override
    {
        CanvasFixture::SetUp();
        MasterdataAccessor& master = MasterdataAccessor::Instance();
        using enum MstMapPlaceTypeEnum;
        const auto place = [](int64_t id, MstMapPlaceTypeEnum type, float y)
        {
            return MstMapPlaceRecord{.Id = id,
                .MapId = 1,
                .PlaceType = type,
                .PosY = y,
                .RouteId = id,
                .QuestSetId = id,
                .MainRouteFlag = 1};
        };
        Put<MstMapRecord>(master, {{.Id = 1, .QuestDifficultyType = Origin}});
        Put<MstMapPlaceRecord>(master, {place(1, Start, -300), place(2, Base, -600), place(3, Goal, -1500)});
        Put<MstMapRouteRecord>(
            master, {{.Id = 1, .DestNo = 1, .ToPlaceId = 2}, {.Id = 1, .DestNo = 2, .ToPlaceId = 3}});
        Put<MstQuestSetRecord>(master,
            {{.Id = 1, .SubId = 1, .QuestId = 1}, {.Id = 2, .SubId = 1, .QuestId = 2},
                {.Id = 3, .SubId = 1, .QuestId = 3}});
        Put<MstQuestRecord>(master,
            {{.Id = 1, .QuestDifficultyType = Origin}, {.Id = 2, .QuestDifficultyType = Origin},
                {.Id = 3, .QuestDifficultyType = Origin}});

        auto* hub = new SceneObject("Hub");
        hub->Add<MasterdataManager>();
        hub->Add<SequenceManager>();
        const auto user = MakeRef<UserData>();
        user->Maps = Records<Shared::MapData>({{.MapId = 1, .Difficulty = Origin}});
        user->MapPlaces = Records<Shared::MapPlaceData>({{.MapId = 1, .Difficulty = Origin, .PlaceId = 1}});
        hub->Add<DataManager>()->SetDirectUserData(user, {});
        Instantiate(Template::Find("dialogs/NowLoading"));
        map = Make<DungeonSelectMapBackData>("map/Map");
        map->Run(map->CreateMapObject(1, Origin));
        FrameLoop::RunFrame();
    }
    std::vector<int64_t> Shown() const
    {
        map->Culling();
        std::vector<int64_t> shown;
        for (const auto& icon : map->GetIcons())
            if (icon->GetSceneObject()->IsActive())
                shown.push_back(icon->GetPlaceId());
        return shown;
    }
    float Offset() const { return map->GetSceneObject()->GetInChildren<ScrollRect>()->Offset().Y; }
};

TEST_F(MapViewTest, ScrollsAsFarAsItsPlacesReach)
{
    const auto focus = [this](float y)
    {
        map->Run(map->FocusPlace(y, true));
        return Offset();
    };
    EXPECT_EQ(focus(-300), 0);
    EXPECT_EQ(Shown(), (std::vector<int64_t>{1, 2}));
    EXPECT_EQ(focus(-1000), 640) << "in the middle of 720";
    EXPECT_EQ(focus(-1500), 980) << "the map ends 200 below its lowest place";
    EXPECT_EQ(Shown(), (std::vector<int64_t>{3}));
}

TEST_F(MapViewTest, ARoadThatOpensLeadsTheCursorThere)
{
    EXPECT_EQ(map->GetIcon(2)->GetPlaceState(), PlaceState::Close);
    EXPECT_FALSE(map->GetInitPlaceIcon(2));
    map->Run(map->RouteOpen(1, 2, false));
    RunFrames(60);
    EXPECT_TRUE(map->GetIcon(2)->IsPlayable());
    EXPECT_EQ(map->GetIcon(3)->GetPlaceState(), PlaceState::Tapable) << "it can be asked about now";
    EXPECT_EQ(map->GetIcon(3)->GetIconData()->BranchRouteConditionPlace->Id, 1);
    EXPECT_EQ(map->GetNextIcon(1)->GetPlaceId(), 2);
    EXPECT_EQ(map->GetNextIcon(2)->GetPlaceId(), 1) << "in a circle";
    EXPECT_EQ(map->GetPrevIcon(1)->GetPlaceId(), 2);
    EXPECT_FALSE(map->GetNextIcon(3));
}

TEST_F(MapViewTest, WhereNoPlaceIsThereIsNoRoad)
{
    const auto hasRoad = [this] { return bool(map->GetSceneObject()->GetInChildren<DungeonSelectMapRoad>()); };
    EXPECT_TRUE(hasRoad());
    map->Run(map->CreateMapObject(1, MstQuestDifficultyEnum::Another));
    RunFrames(2);
    EXPECT_FALSE(hasRoad());
}
