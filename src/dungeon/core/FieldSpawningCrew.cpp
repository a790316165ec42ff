/*
 * Puts the crew on the field: it picks a leader, makes the player's figure from that unit and lets
 * the others who are afoot follow. SpawnPlayer drives this in a fixed order, since the followers
 * take PlayerActor as their target. Each figure gets an entity with a controller, then its model
 * and place, and only then joins ActorEntityList. The two Change methods do the model step alone,
 * on a figure that the caller already has.
 */
#include "base/Log.hpp"
#include "data/queries/style/MstPlayerStyleRecordExtensions.hpp"
#include "dungeon/core/FieldMiniMap.hpp"
#include "dungeon/core/FieldRun.hpp"
#include "dungeon/core/FieldSpawning.hpp"
#include "dungeon/core/FieldWays.hpp"
#include "dungeon/Dungeon.hpp"
#include "dungeon/DungeonManager.hpp"
#include "dungeon/figures/DungeonActorFollowCtrl.hpp"
#include "dungeon/figures/DungeonPartyUnitActor.hpp"
#include "dungeon/figures/DungeonPlayerActor.hpp"
#include "dungeon/figures/DungeonPlayerCtrlManual.hpp"
#include "dungeon/hud/DungeonPlayerStatusIconList.hpp"
#include "dungeon/map/DungeonMap.hpp"
#include "dungeon/things/DungeonLocatorObject.hpp"
#include "records/master/player_style.hpp"

namespace App
{

namespace
{

// A missing weapon and a weapon id of 0 both lead to the default of the unit's style, so Style
// must be set.
int64_t GetWeaponId(const ClientPartyUnitData& unit)
{
    const MasterdataAccessor& master = Master();
    const int64_t weapon = unit.Weapon ? unit.Weapon->WeaponId : 0;
    return weapon > 0 ? weapon
                      : GetDefaultWeaponId(master.Get<MstPlayerStyleRecord>().Get(unit.Style->StyleId), master);
}

bool CanWalk(const ClientPartyUnitData& unit)
{
    // A guest seen only as an icon is turned away before the lookup, so no warning is logged for
    // it.
    if (Dungeon<FieldRun>()->IsIconOnly(unit.Style->StyleId))
        return false;
    if (GetDungeonPlayerParam(Master(), unit.Style->StyleId))
        return true;
    Log::Warning("dungeon", "nothing says how coat ", unit.Style->StyleId, " walks");
    return false;
}

} // namespace

bool FieldSpawning::IsAfoot(const Ref<ClientPartyUnitData>& unit)
{
    // The order matters: CanWalk dereferences the unit and may log a warning, so it is asked only
    // about a unit that exists and has hit points.
    return unit && unit->Status && unit->Status->Hp > 0 && CanWalk(*unit);
}

Ref<ClientPartyUnitData> FieldSpawning::FindLeader(const ClientPartyData& party)
{
    for (const auto& [position, unit] : party.Units)
        if (IsAfoot(unit))
            return unit;
    // The fallback drops the test for hit points but keeps the one for walking. The leader can
    // therefore be a fallen unit, or null, and then SpawnPlayer spawns nobody.
    const auto first = party.GetFirstMainUnit();
    return first && CanWalk(*first) ? first : nullptr;
}

// Null when the source or the parent is missing. As a template defined in a source file, it can be
// instantiated implicitly only from here.
template <class T>
T* FieldSpawning::SpawnActor(const Ref<const Template>& source, SceneObject* parent)
{
    const auto actor = source && parent ? Instantiate(source, parent)->GetInChildren<T>(true) : nullptr;
    return actor;
}

FieldSpawning::Place FieldSpawning::GetStartPoint(bool restart) const
{
    const DungeonLocatorObject* start = _dungeonMap ? _dungeonMap->StartPoint : nullptr;
    // Without a start point even a resumed run gets the default Place; its saved position isn't
    // looked up.
    if (!start)
        return {};
    Place place{start->GetCenter(), start->GetTransform()->Rotation()};
    // Only the position comes from the saved run; the rotation stays that of the start point.
    if (const auto run = restart ? DungeonManager::Instance()->GetExploringData() : nullptr)
        place.Position = {run->PlayerPos.X, run->PlayerPos.Y, run->PlayerPos.Z};
    return place;
}

DungeonPlayerActor* FieldSpawning::SpawnPlayer(
    bool restart, const ClientPartyData& partyData, SceneObject* playerRoot, bool topOnly)
{
    // Loops over a copy of the child list, so the iteration holds even if destroying a child
    // changes the original.
    for (SceneObject* child : std::vector(playerRoot->Children()))
        child->Destroy();
    const auto leader = FindLeader(partyData);
    auto* player = leader ? SpawnActor<DungeonPlayerActor>(_prefabs.PlayerActor, playerRoot) : nullptr;
    // Assigned even when null, so that no earlier figure stays on as the player, and before the
    // followers are spawned, because SpawnPartyUnit reads it.
    PlayerActor = player;
    if (!player)
        return nullptr;
    const auto entity = MakeRef<DungeonActorEntity>(player);
    entity->SetController(DungeonActorEntity::CtrlType::Main, std::make_unique<DungeonPlayerCtrlManual>());
    ChangePlayerModel(*leader, player, GetStartPoint(restart));
    ActorEntityList.AddEntity(entity);
    if (topOnly)
        return player;

    int32_t index = 0;
    // The index rises only for units that pass the test. If the first leads, the second has fallen
    // and the third and fourth are afoot, those two follow as 0 and 1.
    for (const auto& [position, unit] : partyData.Units)
        if (unit != leader && position <= MstPartyUnitPositionEnum::Extra && IsAfoot(unit))
            SpawnPartyUnit(*unit, playerRoot, restart, index++);
    return player;
}

void FieldSpawning::ChangePlayerModel(const ClientPartyUnitData& unit, DungeonPlayerActor* actor, const Place& place)
{
    const MasterdataAccessor& master = Master();
    const auto skills = GetSkillList(master.Get<MstPlayerStyleRecord>().Get(unit.Style->StyleId), unit.BlessingSpirit,
        unit.AbilityPanels, unit.DisableSpiritSkill, master);
    actor->Setup({.CharaId = unit.Chara->CharaId,
        .StyleId = unit.Style->StyleId,
        .WeaponId = GetWeaponId(unit),
        .SkillId = skills.empty() ? 0 : skills.front()->Id,
        .StartPosition = place.Position,
        .StartRotation = place.Rotation});
    // The gauge and the icons come from the mini map; without one the figure is set up but gets
    // neither.
    const auto signs = Dungeon<FieldMiniMap>();
    if (!signs)
        return;
    actor->SetStaminaGauge(signs->CreateStaminaGauge());
    if (auto* icons = signs->CreatePlayerStatusIconList())
    {
        icons->GetSceneObject()->Name = "PlayerStatusIcon_" + std::to_string(unit.Style->StyleId);
        actor->SetStatusInfoObj(icons);
    }
}

DungeonPartyUnitActor* FieldSpawning::SpawnPartyUnit(
    const ClientPartyUnitData& unit, SceneObject* playerRoot, bool restart, int32_t partyIndex)
{
    auto* actor = SpawnActor<DungeonPartyUnitActor>(_prefabs.PartyUnitActor, playerRoot);
    if (!actor)
        return nullptr;
    const auto entity = MakeRef<DungeonActorEntity>(actor);
    auto ctrl = std::make_unique<DungeonActorFollowCtrl>();
    // The target is set while ctrl still owns the controller; after the std::move below the
    // pointer is null.
    ctrl->SetFollowTarget(partyIndex, PlayerActor);
    entity->SetController(DungeonActorEntity::CtrlType::Main, std::move(ctrl));
    ChangePartyUnitModel(unit, actor, GetStartPoint(restart));
    ActorEntityList.AddEntity(entity);
    return actor;
}

void FieldSpawning::ChangePartyUnitModel(
    const ClientPartyUnitData& unit, DungeonPartyUnitActor* actor, const Place& place)
{
    actor->Setup({.CharaId = unit.Chara->CharaId,
        .StyleId = unit.Style->StyleId,
        .WeaponId = GetWeaponId(unit),
        .StartPosition = place.Position,
        .StartRotation = place.Rotation});
}

void FieldSpawning::SetUpAutoRunPath()
{
    const auto ways = Dungeon<FieldWays>();
    if (auto* hand = ways ? ways->GetPlayerController() : nullptr)
        hand->SetGoalPath();
}

} // namespace App
