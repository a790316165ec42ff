#include "benchmark/Benchmark.hpp"
#include "engine/Scene.hpp"
#include "growth/panels/AbilityPanelPlan.hpp"
#include "hub/DataManager.hpp"
#include "records/master/chara.hpp"
#include "records/master/player_style.hpp"
#include "storage/MasterdataManager.hpp"
#include "tests/rules/Rows.hpp"

using namespace App;

namespace
{

constexpr int Places = 16, PlacesInRow = 4, Tabs = 3;

// One coat, whose board is full on every tab. Each panel leads to the one below it.
void MakeBoard()
{
    auto& master = MasterdataAccessor::Instance();
    std::vector<MstAbilityPanelLayoutRecord> places;
    std::vector<MstAbilityPanelPointRecord> points;
    std::vector<MstAbilityPanelRecord> panels;
    std::vector<MstAbilityPanelSetRecord> sets;
    for (int place = 1; place <= Places; ++place)
        places.push_back({.Id = place});
    for (int level = 1; level <= 5; ++level)
        points.push_back({.Id = 1, .Lv = level, .NeedPoint = level});
    for (int i = 0; i < Places * Tabs; ++i)
    {
        const int place = i % Places + 1;
        const bool isLinked = place > PlacesInRow;
        panels.push_back({.Id = i + 1, .PanelType = MstAbilityPanelTypeEnum::StatusUp});
        sets.push_back({.Id = 1,
            .PlayerRarityId = 1,
            .PanelId = i + 1,
            .MaxLv = 5,
            .PointId = 1,
            .PanelTab = MstAbilityPanelTabTypeEnum(i / Places + 1),
            .LayoutId = place,
            .LinkPanelId = isLinked ? i + 1 - PlacesInRow : 0,
            .LinkPanelLevel = isLinked ? 2 : 0});
    }
    Put<MstCharaRecord>(master, {{.Id = 1}});
    Put<MstPlayerStyleRecord>(master, {{.Id = 1, .CharaId = 1, .InitRarityId = 1, .AbilityPanelSetId = 1}});
    Put<MstAbilityPanelConditionRecord>(master, {{}}); // none
    Put(master, places);
    Put(master, points);
    Put(master, panels);
    Put(master, sets);
}

} // namespace

void Benchmark::MeasureGrowth()
{
    MakeBoard();
    auto* object = new SceneObject("Hub");
    object->Add<MasterdataManager>();
    auto* hub = object->Add<DataManager>();
    const auto player = MakeRef<UserData>();
    player->Charas.push_back(MakeRef<CharaData>(CharaData{.CharaId = 1, .Lv = 99}));
    player->PlayerStyles.push_back(MakeRef<PlayerStyleData>(PlayerStyleData{
        .StyleId = 1, .CurJoinStatus = PlayerStyleData::JoinStatus::Permanent, .InitRarityWhenAcquisition = 1}));
    hub->SetDirectUserData(player, {});
    hub->UpdateClientAbilityPanelAll(false);
    AbilityPanelPlan plan(1);
    Report("points for a whole board of " + std::to_string(plan.All().size()) + " panels, against a frame's time",
        Seconds(
            [&]
            {
                plan.Clear();
                plan.AutoAssign(10000);
            })
            / FrameSeconds,
        1);
    Scene::Clear();
}
