/*
 * Sets the escape clock by hand in a small scene and checks what hangs on it: a gate that opens
 * and closes at set times, a rock that falls once, and the label with the time. At is the only way
 * time passes: it hands a time to the dungeon core and runs one frame in which the others react.
 * Each test opens the scene anew and clears it afterwards, since the core is reached through a
 * global instance.
 */
#include "dungeon/core/DungeonCore.hpp"
#include "dungeon/things/DungeonBlockObject.hpp"
#include "dungeon/things/DungeonDoorObject.hpp"
#include "dungeon/things/DungeonHalfwayPointObject.hpp"
#include "engine/Clock.hpp"
#include "engine/FrameLoop.hpp"
#include "engine/Scene.hpp"
#include "engine/ui/Label.hpp"
#include "hub/DataManager.hpp"
#include "storage/MasterdataManager.hpp"
#include "tests/Main.hpp"
#include "tests/OpenScene.hpp"

using namespace App;

namespace
{

// The gate lists closing at 20.5 before opening at 20, so the order in the list isn't the order in
// time. The race has no limit and no line, which leaves the clock alone to act.
constexpr const char* Cave = R"([
    {"name": "Core", "DungeonCore": {"prefabs": {}, "eventPrefabs": {"EscapeClock": "Clock"}}},
    {"name": "Clock", "anchor": "stretch", "DungeonEscapeClock": {"clockRoot": "Face", "timeText": "Time", "timeStopCanvasGroup": "Stop", "stopAnimation": "Stop", "arrowAnimation": "Arrow"},
        "children": [{"name": "Face"}, {"name": "Time", "Label": {}}, {"name": "Arrow", "ClipPlayer": {"clips": {}}}, {"name": "Stop", "CanvasGroup": {"Opacity": 0}, "ClipPlayer": {"clips": {}}}]},
    {"name": "Cave", "DungeonMap": {"DungeonModelRoot": "Cave", "GimmickRoot": "Cave", "dungeonMode": 1, "escapeData": {"StartLine": 0, "TimeLimit": 0, "LineDataList": []},
        "DoorObjectList": ["Gate"], "BlockObjectList": ["Rock"]}},
    {"name": "Gate", "DungeonDoorObject": {"SymbolNo": 1, "OpenSwichFlag": 0, "doorOpenNoticeAnimation": "Gate", "TimeSettingList": [{"TimeCondition": 20.5, "IsOpen": false}, {"TimeCondition": 20, "IsOpen": true}]},
        "ClipPlayer": {"clips": {"Default": {"loop": true, "length": 1}, "Blinking_02": {"loop": true, "length": 1}, "Blinking_03": {"loop": true, "length": 1}}}},
    {"name": "Rock", "DungeonBlockObject": {"SymbolNo": 1, "TimeCondition": 45}}
])";

class Escape : public testing::Test
{
protected:
    // The scene has to be open and a frame run before its parts are looked up and the core is set
    // up.
    void SetUp() override
    {
        Clock::Start(true);
        OpenScene(Cave);
        FrameLoop::RunFrame();
        auto* hub = new SceneObject("Hub");
        hub->Add<MasterdataManager>();
        hub->Add<DataManager>();
        _gate = Scene::FindComponent<DungeonDoorObject>();
        _rock = Scene::FindComponent<DungeonBlockObject>();
        DungeonCore::Instance()->SetupEscapeTime(0, 0);
    }
    void TearDown() override { Scene::Clear(); }
    void At(float time)
    {
        DungeonCore::Instance()->UpdateDispEscapeTime(time);
        FrameLoop::RunFrame();
    }

    Handle<DungeonDoorObject> _gate;
    Handle<DungeonBlockObject> _rock;
};

TEST_F(Escape, GatesGoByTheClock)
{
    const auto warning = _gate->Get<ClipPlayer>();
    // The gate opens at 20, and the warning grows as that comes nearer: none 11 s before,
    // "Default" at 9.5 s, "Blinking_02" at 2.5 s and "Blinking_03" at 0.5 s. Just one clip plays
    // at a time.
    for (const auto& [time, clip] :
        {std::pair(9.0f, ""), {10.5f, "Default"}, {17.5f, "Blinking_02"}, {19.5f, "Blinking_03"}})
    {
        At(time);
        for (const char* name : {"Default", "Blinking_02", "Blinking_03"})
            EXPECT_EQ(warning->Find(name)->IsPlaying, std::string_view(name) == clip) << time;
    }
    EXPECT_FALSE(_gate->IsOpen());
    // Both times are due now, but one move of the clock settles only the earlier, which opens the
    // gate. The closing waits for the next move, at 21.1; showing 21 again is no move.
    At(21); // past both, which lie within a second
    EXPECT_TRUE(_gate->IsOpen());
    At(21);
    EXPECT_TRUE(_gate->IsOpen()) << "the clock stands";
    At(21.1f);
    EXPECT_FALSE(_gate->IsOpen());
}

// The set time itself, 45, still leaves the way open; only a later one drops the rock. Setting the
// clock back to 1 doesn't lift it again.
TEST_F(Escape, RocksFallOnceAndStay)
{
    At(45);
    EXPECT_TRUE(_rock->IsOpen());
    At(45.1f);
    EXPECT_FALSE(_rock->IsOpen());
    At(1);
    EXPECT_FALSE(_rock->IsOpen());
}

TEST_F(Escape, TheClockShowsNoHours)
{
    const auto time = Scene::FindComponent<Label>();
    // 3725.5 s are 62 minutes and 5.5 s, of which the full hour is dropped: 2'05"500. Halves are
    // exact in a float, so the thousandths don't suffer from rounding.
    for (const auto& [seconds, shown] : {std::pair(95.5f, "1'35\"500"), {3725.5f, "2'05\"500"}, {0.0f, "0'00\"000"}})
    {
        At(seconds);
        EXPECT_EQ(time->Text, shown);
    }
}

} // namespace
