#include "dungeon/core/FieldWays.hpp"

#include "dungeon/core/FieldRun.hpp"
#include "dungeon/Dungeon.hpp"
#include "dungeon/figures/DungeonPlayerActor.hpp"
#include "dungeon/figures/DungeonPlayerCtrlManual.hpp"
#include "dungeon/map/DungeonMap.hpp"
#include "dungeon/things/DungeonStairsObject.hpp"

#include <algorithm>

namespace App
{

DungeonPlayerCtrlManual* FieldWays::GetPlayerController() const
{
    const auto entity = ActorEntityList.GetEntity(PlayerActor);
    return entity ? entity->GetController<DungeonPlayerCtrlManual>() : nullptr;
}

void FieldWays::PlayerStop()
{
    if (auto* hand = GetPlayerController())
        hand->Pause(true);
}

std::optional<Vector3> FieldWays::SamplePosition(const NavigationAgent* agent, Vector3 target)
{
    return agent ? NavigationMesh::Nearest(target, agent->Height * 2) : std::nullopt;
}

std::optional<NavigationPath> FieldWays::SampleAndCalculatePath(const NavigationAgent* agent, Vector3 target)
{
    constexpr float missed = 2; // metres: it ends somewhere else
    const auto place = SamplePosition(agent, target);
    if (!place)
        return std::nullopt;
    const NavigationPath path = NavigationMesh::FindPath(agent->GetTransform()->Position(), *place);
    const bool isThere = path.Corners.size() < 2 || (path.Corners.back() - *place).Length() < missed;
    return path.Status != NavigationPath::State::Invalid && isThere ? std::optional(path) : std::nullopt;
}

bool FieldWays::IsEnemyBlock(Vector3 worldPos) const { return !_dungeonMap || _dungeonMap->IsEnemyBlock(worldPos); }

Vector3 FieldWays::GetExitPos() const
{
    if (!_dungeonMap || _dungeonMap->StairsList.empty())
        return {};
    const auto& all = _dungeonMap->StairsList;
    const auto first = std::ranges::find_if(all, [](const auto& stairs) { return stairs && stairs->DestNo == 1; });
    const DungeonStairsObject* stairs = first == all.end() ? all.front() : *first;
    return stairs ? stairs->GetIconPos() : Vector3();
}

FixedValueInt64 FieldWays::GetActionParamValue(
    MstDungeonActionParamCategoryEnum category, MstDungeonActionParamTypeEnum type) const
{
    const auto run = Dungeon<FieldRun>();
    return run && run->System() ? run->System()->GetActionParamValue(category, type) : FixedValueInt64();
}

void FieldWays::CheckEnableEventArea(bool) {} // to come
std::optional<Vector3> FieldWays::MovePlayerWithCheck(Vector3, bool) { return {}; } // to come
std::optional<Vector3> FieldWays::MovePlayer(Vector3, bool) { return {}; } // to come

} // namespace App
