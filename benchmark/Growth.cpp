#include "benchmark/Benchmark.hpp"
#include "engine/Scene.hpp"
#include "growth/panels/AbilityPanelPlan.hpp"
#include "hub/DataManager.hpp"
#include "records/master/chara.hpp"
#include "records/master/player_style.hpp"
#include "storage/MasterdataManager.hpp"

using namespace App;

namespace
{

constexpr int Places = 16, Tabs = 3;

template <class T>
void Put(const std::string& rows)
{
    MasterdataAccessor::Instance().Set(MasterRows::FromJson(RecordOf<T>::Info, "[" + rows + "]"));
}

std::string Row(std::initializer_list<std::pair<const char*, int>> fields)
{
    std::string row;
    for (const auto& [name, value] : fields)
        row += (row.empty() ? "{\"" : ", \"") + std::string(name) + "\": " + std::to_string(value);
    return row + "}";
}

// One coat, whose board is full on every tab. Each panel leads to the one below it.
void MakeBoard()
{
    Put<MstCharaRecord>(Row({{"Id", 1}}));
    Put<MstPlayerStyleRecord>(Row({{"Id", 1}, {"CharaId", 1}, {"InitRarityId", 1}, {"AbilityPanelSetId", 1}}));
    std::string places, sets, panels, points;
    const auto add = [](std::string& rows, const std::string& row) { rows += (rows.empty() ? "" : ", ") + row; };
    for (int place = 1; place <= Places; ++place)
        add(places, Row({{"Id", place}}));
    for (int level = 1; level <= 5; ++level)
        add(points, Row({{"Id", 1}, {"Lv", level}, {"NeedPoint", level}}));
    for (int i = 0; i < Places * Tabs; ++i)
    {
        const int place = i % Places + 1;
        add(panels, Row({{"Id", i + 1}, {"PanelType", 20}, {"StatusType", 1}}));
        add(sets,
            Row({{"Id", 1}, {"PlayerRarityId", 1}, {"PanelId", i + 1}, {"MaxLv", 5}, {"PointId", 1},
                {"PanelTab", i / Places + 1}, {"LayoutId", place}, {"LinkPanelId", place > 4 ? i - 3 : 0},
                {"LinkPanelLevel", place > 4 ? 2 : 0}}));
    }
    Put<MstAbilityPanelLayoutRecord>(places);
    Put<MstAbilityPanelSetRecord>(sets);
    Put<MstAbilityPanelRecord>(panels);
    Put<MstAbilityPanelPointRecord>(points);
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
