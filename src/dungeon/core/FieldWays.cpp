/*
 * Answers where the player can go and which events still await them. Movement from afar is checked
 * against the areas walked so far and, unless it is quick, against a path, before the manual
 * controller takes over. Points are first snapped to the navigation mesh, then a path is accepted
 * if it ends close enough. On a restart, the exploring data's battles and read dramas decide which
 * events are over.
 */
#include "dungeon/core/FieldWays.hpp"

#include "data/user/DungeonExploringExtensions.hpp"
#include "dungeon/core/FieldMiniMap.hpp"
#include "dungeon/core/FieldRun.hpp"
#include "dungeon/Dungeon.hpp"
#include "dungeon/DungeonManager.hpp"
#include "dungeon/figures/DungeonPlayerActor.hpp"
#include "dungeon/figures/DungeonPlayerCtrlManual.hpp"
#include "dungeon/map/DungeonMap.hpp"
#include "dungeon/things/DungeonAreaEvent.hpp"
#include "dungeon/things/DungeonStairsObject.hpp"

#include <algorithm>

namespace App
{

namespace
{

// A fight was fought, or a story was read, before the run was left.
template <class IsFought, class IsRead>
bool IsOver(const DungeonExploringData& run, IsFought&& isFought, IsRead&& isRead)
{
    // One fought battle or one read drama is enough to count as over. Empty story entries and a
    // missing drama record are passed over.
    const auto isStoryRead = [&](const auto& story) { return story && isRead(story->DramaSceneId); };
    return std::ranges::any_of(GetEventBattleIds(run.BattleInfo.get()), isFought)
        || (run.DramaResultUnitData && std::ranges::any_of(run.DramaResultUnitData->ReadDramaDatas, isStoryRead));
}

bool IsOver(const DungeonExploringData& run, const DungeonAreaEvent& area)
{
    return IsOver(
        run, [&area](int64_t battle) { return area.CheckAllEventBattle(battle); },
        [&area](int64_t drama) { return area.CheckAllEventDrama(drama); });
}

} // namespace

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
    // The search reaches twice the agent's height around the target: an agent 1.5 high looks
    // within 3. Without an agent there is no result.
    return agent ? NavigationMesh::Nearest(target, agent->Height * 2) : std::nullopt;
}

std::optional<NavigationPath> FieldWays::SampleAndCalculatePath(const NavigationAgent* agent, Vector3 target)
{
    constexpr float missed = 2; // metres: it ends somewhere else
    const auto place = SamplePosition(agent, target);
    if (!place)
        return std::nullopt;
    const NavigationPath path = NavigationMesh::FindPath(agent->GetTransform()->Position(), *place);
    // The mesh may return a path that stops short, so its last corner is measured against the
    // snapped place, not the raw target. Ending 1.9 away passes, exactly 2 does not. A path of
    // fewer than two corners skips the measurement and counts as arrived.
    const bool isThere = path.Corners.size() < 2 || (path.Corners.back() - *place).Length() < missed;
    return path.Status != NavigationPath::State::Invalid && isThere ? std::optional(path) : std::nullopt;
}

bool FieldWays::IsEnemyBlock(Vector3 worldPos) const { return !_dungeonMap || _dungeonMap->IsEnemyBlock(worldPos); }

Vector3 FieldWays::GetExitPos() const
{
    if (!_dungeonMap || _dungeonMap->StairsList.empty())
        return {};
    const auto& all = _dungeonMap->StairsList;
    // Stairs with DestNo 1 are preferred; if there are none, the first entry of the list serves.
    // No map, no stairs or an empty first handle give the zero vector.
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

// ---- the player, from afar

std::optional<Vector3> FieldWays::MovePlayerWithCheck(Vector3 target, bool quick)
{
    const auto mini = Dungeon<FieldMiniMap>();
    if (!_dungeonMap || !PlayerActor || !mini || !mini->IsWalkedArea(target))
        return std::nullopt;
    // A quick move skips the path check but not the walked-area check above. The result is also
    // empty when no manual controller is there to take the order.
    return quick || PlayerActor->CalculatePath(target) ? MovePlayer(target, quick) : std::nullopt;
}

std::optional<Vector3> FieldWays::MovePlayer(Vector3 target, bool quick)
{
    auto* hand = GetPlayerController();
    return hand ? hand->SetAutoToOther(target, quick) : std::nullopt;
}

// ---- places where something happens

Ref<EventRT_Base> FieldWays::GetStartEvent(bool restart) const
{
    const auto event = _dungeonMap ? _dungeonMap->StartEvent() : nullptr;
    // The exploring data is looked up just for a restart that has a start event; otherwise run
    // stays null and the event is returned as it is.
    const auto run = restart && event ? DungeonManager::Instance()->GetExploringData() : nullptr;
    const bool isOver = run
        && IsOver(
            *run, [&event](int64_t battle) { return DungeonAreaEvent::ContainsBattle(event.get(), battle); },
            [&event](int64_t drama) { return DungeonAreaEvent::ContainsDrama(event.get(), drama); });
    return isOver ? nullptr : event;
}

void FieldWays::CheckEnableEventArea(bool restart)
{
    if (!_dungeonMap)
        return;
    const auto run = restart ? DungeonManager::Instance()->GetExploringData() : nullptr;
    for (const auto& area : _dungeonMap->AreaEventList)
    {
        if (!area)
            continue;
        // The usual check comes first and the forced switch-off after it, so that an area already
        // played through ends up inactive whatever its own conditions say.
        area->CheckEnable();
        if (run && IsOver(*run, *area))
            area->SetForceInActive();
    }
}

} // namespace App
