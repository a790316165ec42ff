/*
 * Checks how the graphic level is chosen for a device and what follows from it: the reach of
 * shadows, the width that is drawn and the objects that are hidden. The level and the render
 * settings are static and outlast a test, so the order of the calls matters.
 */
#include "engine/draw/RenderSetting.hpp"
#include "engine/Scene.hpp"
#include "storage/GameSetting.hpp"
#include "tests/Main.hpp"
#include "ui/quality/DeviceSpecChecker.hpp"
#include "ui/quality/GraphicSpecCustom.hpp"
#include "ui/quality/QualityDefine.hpp"

using namespace App;
using GraphicLevel = OptionData::Graphic;

TEST(QualityDefine, SetsHowFarShadowsReachAndHowWideIsDrawn)
{
    constexpr struct
    {
        GraphicLevel Level, Kept;
        float Default, Battle, Width;
    } Cases[] = {
        {GraphicLevel::Low, GraphicLevel::Low, 0, 0, 960},
        {GraphicLevel::Medium, GraphicLevel::Medium, 60, 30, 1440},
        {GraphicLevel::High, GraphicLevel::High, 60, 36, 1600},
        {GraphicLevel(7), GraphicLevel::Medium, 60, 30, 1440},
    };
    for (const auto& each : Cases)
    {
        QualityDefine::SetQualityLevel(each.Level);
        EXPECT_EQ(QualityDefine::GetQualityLevel(), each.Kept);
        EXPECT_EQ(RenderSetting::MostWidth, each.Width);
        // Has to be read before SetShadowBattle, which overwrites the same distance. The next
        // SetQualityLevel brings the default back.
        EXPECT_EQ(RenderSetting::ShadowDistance, each.Default);
        QualityDefine::SetShadowBattle();
        EXPECT_EQ(RenderSetting::ShadowDistance, each.Battle);
    }
    QualityDefine::SetQualityLevelRecoLow();
    EXPECT_EQ(QualityDefine::GetQualityLevel(), GraphicLevel::Low);
    QualityDefine::SetQualityLevel(GraphicLevel::Medium);
}

TEST(DeviceSpecChecker, KnowsDevicesByModelThenChipThenSystem)
{
    // Case and blanks don't count, but a model or chip has to match in full: "Lamp 30" isn't "Lamp
    // 3", nor "Reef 2000" "Reef 200". A system matches by its beginning, so "Tide OS 4" fits "Tide
    // OS 4.1 / 19". Of two rows for one model the later is found here. A spec of 20 means Medium
    // and 10 Low; a row with 0 counts as none, which leaves High.
    const auto rows = MasterRows::FromJson(RecordOf<MstDeviceAndroidRecord>::Info, R"([
        {"id": 1, "name": "first", "device_model": "Lamp 3", "spec": 30},
        {"id": 2, "name": "again", "device_model": "LAMP3", "spec": 20},
        {"id": 3, "name": "GPU_TYPE slow", "device_model": "Reef 200", "spec": 10},
        {"id": 4, "name": "OS_TYPE old", "device_model": "Tide OS 4", "spec": 10},
        {"id": 5, "name": "unfinished", "device_model": "Oar", "spec": 0},
        {"id": 6, "name": "nameless", "device_model": " ", "spec": 10}])");
    const MasterTable<MstDeviceAndroidRecord> table(rows, nullptr);
    constexpr struct
    {
        const char *Model, *Gpu, *Os;
        int64_t Id;
        GraphicLevel Level;
    } Cases[] = {
        {"lamp 3", "reef 200", "tide os 4.1", 2, GraphicLevel::Medium},
        {"Lamp 30", "REEF200", "tide os 4.1", 3, GraphicLevel::Low},
        {"Lamp 30", "Reef 2000", "Tide OS 4.1 / 19", 4, GraphicLevel::Low},
        {"Oar", "", "", 0, GraphicLevel::High},
    };
    for (const auto& each : Cases)
    {
        const auto [level, record] = DeviceSpecChecker::GetGraphicImpl(table, each.Model, each.Gpu, each.Os);
        EXPECT_EQ(record ? record->Id : 0, each.Id) << each.Model;
        EXPECT_EQ(level, each.Level) << each.Model;
    }
}

TEST(GraphicSpecCustom, HidesWhatWeakDevicesDoWithout)
{
    for (const GraphicLevel level : {GraphicLevel::Low, GraphicLevel::Medium})
    {
        // Set before the component is added, because the object's state is looked at straight
        // after that, without a frame.
        GameSetting::GraphicSpec = level;
        auto* object = new SceneObject;
        object->Add<GraphicSpecCustom>(); // for those above Low
        EXPECT_EQ(object->IsActive(), level == GraphicLevel::Medium);
    }
    Scene::Clear();
}
