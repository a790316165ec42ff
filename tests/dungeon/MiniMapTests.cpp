#include "dungeon/minimap/DungeonMiniMapInfo.hpp"
#include "engine/Scene.hpp"
#include "tests/Main.hpp"

using namespace App;

namespace
{

using Area = DungeonMiniMapInfo::AreaStatusInfo;

TEST(MiniMap, CountsOnlyAreasWithAFloor)
{
    const Handle<SceneObject> floor = new SceneObject("Floor");
    struct Case
    {
        const char* What;
        std::vector<int32_t> Floors, Bare, Walked;
        List<int64_t> Words;
        int64_t Rate; // hundredths
    };
    const int64_t last = int64_t(uint64_t(1) << 63);
    for (const Case& one : std::initializer_list<Case>{
             {"none", {1, 2, 3}, {}, {}, {0, 0}, 0},
             {"two of three", {1, 2, 3}, {}, {1, 3}, {5, 0}, 66},
             {"all", {1, 64, 65}, {}, {1, 64, 65}, {last | 1, 1}, 100},
             {"one without a floor", {1, 2}, {3}, {1, 3}, {5, 0}, 50},
             {"some that the map hasn't", {1}, {}, {0, -1, 2, 129}, {0, 0}, 0},
             {"a map without areas", {}, {}, {1}, {0, 0}, 0},
         })
    {
        Area area(List<int64_t>(2));
        for (const int32_t number : one.Floors)
            area.Details[number].MiniMapList = {floor};
        for (const int32_t number : one.Bare)
            area.Details[number];
        for (const int32_t number : one.Walked)
            area.SetWalked(number);
        EXPECT_EQ(area.GetWalkedBits(), one.Words) << one.What;
        EXPECT_EQ(area.GetWalkedRate().Value, one.Rate) << one.What;
    }
    Scene::Clear();
}

TEST(MiniMap, NothingWasWalkedWithoutARecord)
{
    Area area;
    area.Details[1];
    area.SetWalked(1);
    EXPECT_FALSE(area.IsWalked(1));
    EXPECT_EQ(area.GetMaxAreaNo(), 1);
}

} // namespace
