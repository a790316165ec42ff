#include "records/master/map.hpp"
#include "assets/AssetManager.hpp"
#include "benchmark/Benchmark.hpp"
#include "engine/FrameLoop.hpp"
#include "engine/Scene.hpp"
#include "engine/Template.hpp"
#include "hub/DataManager.hpp"
#include "map/DungeonSelectMapBackData.hpp"
#include "records/master/quest.hpp"
#include "records/user/progress.hpp"
#include "storage/MasterdataManager.hpp"
#include "tests/rules/Rows.hpp"
#include "tests/Widgets.hpp"

#include <stdexcept>

using namespace App;

namespace
{

constexpr int64_t MapId = 1, PlaceCount = 60;

// Places one below the other, each with a road to the next one. The player has come halfway.
Ref<UserData> MakeTown()
{
    const auto user = MakeRef<UserData>();
    user->Maps.push_back(
        MakeRef<Shared::MapData>(Shared::MapData{.MapId = MapId, .Difficulty = MstQuestDifficultyEnum::Origin}));
    std::vector<MstMapPlaceRecord> places;
    std::vector<MstMapRouteRecord> routes;
    std::vector<MstQuestSetRecord> sets;
    std::vector<MstQuestRecord> quests;
    for (int64_t id = 1; id <= PlaceCount; ++id)
    {
        places.push_back({.Id = id,
            .MapId = MapId,
            .PlaceType = id == 1 ? MstMapPlaceTypeEnum::Start : MstMapPlaceTypeEnum::Base,
            .PosX = id % 2 == 0 ? 200.0f : -200.0f,
            .PosY = -float(id) * 100,
            .RouteId = id,
            .QuestSetId = id,
            .MainRouteFlag = 1});
        routes.push_back({.Id = id, .DestNo = 1, .ToPlaceId = id + 1});
        sets.push_back({.Id = id, .SubId = 1, .QuestId = id});
        quests.push_back({.Id = id, .QuestDifficultyType = MstQuestDifficultyEnum::Origin});
        if (id <= PlaceCount / 2)
            user->MapPlaces.push_back(MakeRef<Shared::MapPlaceData>(
                Shared::MapPlaceData{.MapId = MapId, .Difficulty = MstQuestDifficultyEnum::Origin, .PlaceId = id}));
    }
    MasterdataAccessor& master = MasterdataAccessor::Instance();
    Put<MstMapRecord>(master, {{.Id = MapId, .QuestDifficultyType = MstQuestDifficultyEnum::Origin}});
    Put<MstMapPlaceRecord>(master, places);
    Put<MstMapRouteRecord>(master, routes);
    Put<MstQuestSetRecord>(master, sets);
    Put<MstQuestRecord>(master, quests);
    return user;
}

} // namespace

void Benchmark::MeasureMap()
{
    StartWidgets();
    (new SceneObject("Assets"))->Add<AssetManager>();
    auto* hub = new SceneObject("Hub");
    hub->Add<MasterdataManager>();
    hub->Add<DataManager>()->SetDirectUserData(MakeTown(), {});
    auto* canvas = MakeCanvas();
    const auto map = Instantiate<DungeonSelectMapBackData>(Template::Find("map/Map"), canvas);

    const double time = Seconds(
        [&]
        {
            map->Run(map->CreateMapObject(MapId, MstQuestDifficultyEnum::Origin));
            FrameLoop::RunFrame();
            if (map->GetIcons().size() != PlaceCount)
                throw std::runtime_error("the map lacks places");
        });
    Report("a map of 60 places stands, against three frames' time", time / (3 * FrameSeconds), 0.15);

    constexpr int Frames = 30;
    const double rest = Seconds(
        [&]
        {
            for (int i = 0; i < Frames; ++i)
            {
                map->Culling();
                FrameLoop::RunFrame();
            }
        });
    Report("that map at rest, against a frame's time", rest / (Frames * FrameSeconds), 0.001);
    Scene::Clear();
}
