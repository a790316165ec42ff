/*
 * Checks the record of walked areas and the conversion between places in the world and pixels of
 * the map's picture. An area's walked state is one bit in a list of 64-bit words, while the rate
 * is taken over those areas that have a floor to show. The picture is tested by going from a place
 * to its pixel and back at several turns.
 */
#include "core/define/LayerDefine.hpp"
#include "dungeon/map/MapFloor.hpp"
#include "dungeon/minimap/DungeonMiniMapInfo.hpp"
#include "dungeon/minimap/MiniMapPicture.hpp"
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
    // Shifted as unsigned, because 1 << 63 doesn't fit into an int64_t. It is the bit of area 64,
    // the last in the first word.
    const int64_t last = int64_t(uint64_t(1) << 63);
    // Area n has bit (n - 1) % 64, so 1 and 3 give 1 + 4 = 5, and 65 starts the second word. The
    // rate is cut, not rounded: two of three is 66. A bare area keeps its bit but counts on
    // neither side, so one of two is 50. Two words end at 128, which leaves 129 out.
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
        // Naming the key is enough to create the entry, here with an empty list of floors.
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

TEST(MiniMap, KnowsEveryPlaceOnItsPictureHoweverItIsTurned)
{
    auto* camera = new SceneObject("Camera");
    camera->GetTransform()->SetLocalEulerAngles({90, 0, 0});
    auto* floor = new SceneObject("Floor");
    floor->Layer = LayerDefine::DungeonMiniMapParts;
    // Switched off until its rows and height are set, so the floor comes to life with them in
    // place.
    floor->SetActive(false);
    auto* rows = floor->Add<MapFloor>();
    rows->Rows = {{10, 4, 30, 2}, {12, 6, 1, 20}};
    rows->Height = -3;
    floor->SetActive(true);

    MiniMapPicture picture;
    picture.Create(camera->Add<Camera>());
    picture.SetRange({floor});
    for (const float turn : {0.0f, 90.0f, 217.0f})
    {
        picture.SetRotationY(turn);
        for (const Vector3 place : {Vector3(31, -3, -13), Vector3(119, -3, -17), Vector3(37, -3, -77)})
        {
            const Vector2 pixel = picture.ToPixel(place);
            EXPECT_TRUE((Rect{0, 0, MiniMapPicture::RenderWidth, MiniMapPicture::RenderHeight}.Contains(pixel)));
            EXPECT_LT((picture.ToWorld(pixel) - place).Length(), 0.01f) << turn;
        }
    }
    // A pixel holds no height, so ToWorld takes it from the floor, -3 above, and falls back to 0
    // beside it.
    EXPECT_EQ(picture.ToWorld({0, 0}).Y, 0) << "no floor there";
    Scene::Clear();
}

} // namespace
