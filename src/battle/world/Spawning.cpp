/*
 * Finds places for a battle's figures and puts the figures there. A place comes from the battle
 * formation, the field's own spawn points, the free hex cells or, without cells, a row;
 * SpawnEntity then makes the object, and Enter joins it to its status and cameras. Positions
 * inside the battle are relative to Offset(): it is added before asking the navigation mesh, the
 * field or the cells, and taken away again from the positions they give. When cells are needed and
 * none is free, the spawn methods return null.
 */
#include "art/battle/BattleFormation.hpp"
#include "battle/world/BattleCore.hpp"
#include "battle/world/BattleField.hpp"
#include "battle/world/HexArea.hpp"
#include "data/queries/enemy/MstEnemyRecordExtensions.hpp"
#include "data/queries/style/MstPlayerStyleRecordExtensions.hpp"
#include "engine/ground/NavigationMesh.hpp"
#include "records/master/enemy.hpp"
#include "records/master/weapon.hpp"

#include <limits>

namespace App
{

using BattleConstants::EncountType;

namespace
{

constexpr float Apart = BattleFormation::IntervalUnit;

// A row that grows to both sides.
Vector3 PlaceInRow(size_t index, float away)
{
    // Index 0 stands in the middle, 1 and 2 one step to either side, 3 and 4 two steps. For index
    // 3, (3 + 1) / 2 = 2, and being odd puts it on the positive X side.
    const float step = float((index + 1) / 2) * Apart;
    return {index % 2 == 1 ? step : -step, 0, away};
}

} // namespace

// ---- the ground

Vector3 BattleCore::GetEnablePosition(Vector3 position) const
{
    constexpr float Radius = 50;
    // The navigation mesh is asked first, then the field; with neither, the position comes back
    // unchanged.
    if (const auto nearest = NavigationMesh::Nearest(position + Offset(), Radius))
        return *nearest - Offset();
    return Field ? Field->GetColosetPosition(position + Offset()) - Offset() : position;
}

bool BattleCore::IsEnablePosition(Vector3 position) const
{
    constexpr float Tolerance = 0.1f; // square metres
    const Vector3 way = GetEnablePosition(position) - position;
    // Height is left out, so ground above or below the asked position still counts. A shift of 0.3
    // metres gives 0.09 and passes, one of 0.4 gives 0.16 and fails.
    return way.X * way.X + way.Z * way.Z <= Tolerance;
}

Vector3 BattleCore::GetFieldPosition(Vector3 position, float room) const
{
    return Field ? Field->GetColosetPosition(position + Offset(), room) - Offset() : position;
}

bool BattleCore::IsFreePosition(Vector3 position, const EntityActor& who, const EntityActor* target) const
{
    constexpr float ArmsLength = 1.5f, Overlap = 0.1f;
    const auto areApart = [&](const EntityActor& other)
    {
        const bool isClose = !IsSeen() || target == &other; // else there is room for what is seen of both
        const auto radiusOf = [isClose](const EntityActor& figure)
        { return isClose ? figure.ColliderRadius() : figure.BattleModelRadius(); };
        // With collider radii of 2 for the one who moves and 1 for its target, room is 1.5 - 0.1 =
        // 1.4, and the two need a distance of 2.4 instead of 3.
        const float room = std::min(radiusOf(who), ArmsLength) - Overlap; // great ones lean over whom they strike
        return (other.GetPosition() - position).Length() >= room + radiusOf(other);
    };
    // The one who moves, the dead and mere objects don't stand in the way.
    return std::ranges::all_of(_entities, [&](const Handle<EntityActor>& other)
        { return other == &who || !App::IsAlive(other) || other->Status->IsObject() || areApart(*other); });
}

void BattleCore::CreateBattleFormation()
{
    // May end up null; GetPlayerPlace then falls back to the cells or the row.
    _battleFormation = _battleFormationSet ? _battleFormationSet->GetBattleFormation(Setting->GetFormation()) : nullptr;
    if (!_battleFormation)
        return;
    const auto offset = FieldOf(Setting->MstBattleSettingRecord, &MstBattleSettingRecord::FormationOffset);
    const float ahead = offset == MstBattleFormationOffsetEnum::Forward ? 2 * Apart
        : offset == MstBattleFormationOffsetEnum::Rear                  ? -2 * Apart
                                                                        : 0;
    Transform* place = _battleFormation->GetTransform();
    place->SetLocalPosition({0, 0, ahead});
    place->SetLocalRotation(Quaternion::AngleAxis(GetDegrees(Setting->EncountDirection), Up));
}

bool BattleCore::IsFree(Vector3 place, float radius) const
{
    return std::ranges::none_of(GetAllEntityActors(), // also those that came in this frame
        [&](const EntityStatus* status)
        {
            const EntityActor* entity = status->EntityActor();
            return !IsNullOrDead(entity) && entity->TakesRoom() && (entity->GetPosition() - place).Length() < radius;
        });
}

// The first free place, when a field has no cells.
Vector3 BattleCore::GetPlaceInRow(size_t index, float away) const
{
    // Neighbours in the row are exactly Apart from each other, so the radius is a little smaller,
    // lest rounding let a neighbour block the next place. Taken places are passed over, so a
    // figure can end up further out than its index says.
    while (!IsFree(PlaceInRow(index, away), Apart - 0.1f))
        ++index;
    return PlaceInRow(index, away);
}

std::optional<Vector3> BattleCore::GetFreePlace(Vector3 near) const
{
    // Without cells nothing is tested: the asked place is returned even if somebody stands there.
    if (_hexAreas.empty())
        return near;
    const HexArea* area = GetSpawnArea(near + Offset());
    return area ? std::optional(area->GetTransform()->Position() - Offset()) : std::nullopt;
}

HexArea* BattleCore::GetSpawnArea(ActorGroup group, EncountType type)
{
    std::vector<HexArea*> areas;
    // The fitting cells are gathered first so that the draw is among all of them, not the first
    // one found. No fitting cell gives null.
    for (const auto& area : _hexAreas)
        if (area->CanSpawn(group, type, Setting->EncountDirection))
            areas.push_back(area);
    return areas.empty() ? nullptr : areas[size_t(GetRandomRange(0, int32_t(areas.size())))];
}

HexArea* BattleCore::GetSpawnArea(Vector3 place) const
{
    HexArea* nearest = nullptr;
    // This is also the limit of the search: a cell 100 metres away or further isn't taken even if
    // it is the last free one. The argument has to include Offset(), as it is compared with the
    // cells' own positions.
    float least = 100; // metres
    for (const auto& area : _hexAreas)
        if (const float away = (area->GetTransform()->Position() - place).Length(); away < least && area->IsFree())
        {
            least = away;
            nearest = area;
        }
    return nearest;
}

// ---- the figures. A scene without templates has some, too; nobody sees them.

template <class T>
T* BattleCore::SpawnEntity(const Ref<const Template>& source, const std::string& name, Vector3 place, Vector3 ahead)
{
    SceneObject* root = _characterRoot ? static_cast<SceneObject*>(_characterRoot)
                                       : GetSceneObject(); // a fight that nobody sees has no scene
    // Without a template, a bare object with just the component stands in, so the same path serves
    // a fight that nobody sees.
    T* figure =
        source ? static_cast<T*>(Instantiate<T>(source, root)) : (new SceneObject(name, root))->template Add<T>();
    figure->GetSceneObject()->Name = name + ":" + std::to_string(figure->ActorId);
    figure->GetTransform()->SetPosition(place + Offset());
    figure->GetTransform()->SetRotation(Quaternion::LookAt(ahead));
    return figure;
}

template <class T, class S>
T* BattleCore::Enter(T* figure, const Ref<S>& status)
{
    // Players and enemies both come in through here. The figure has its status before the battle
    // gets that status and before the cameras are made for the figure.
    figure->SetStatus(status);
    Add(status);
    status->Reset();
    figure->SelectActorCamera = CreateSelectActorCamara(*figure);
    figure->TpsCamera = CreateTpsCamera(*figure);
    return figure;
}

std::optional<Vector3> BattleCore::GetPlayerPlace(MstPartyUnitPositionEnum position, const ClientPartyUnitData& unit)
{
    const bool isAmbush =
        Setting->EncountType == EncountType::BackAttack || Setting->EncountType == EncountType::SurroundingsAttack;
    // The formation fixes a place by party position and weapon category, without asking whether it
    // is free. Both kinds of ambush pass it by and go on to the cells.
    if (!isAmbush && _battleFormation)
    {
        const auto category = GetWeaponCategory(Master(), unit.Style->StyleId);
        return _battleFormation->GetTransform(position, FieldOf(category, &MstWeaponCategoryRecord::BattlePosition))
                   ->GetTransform()
                   ->Position()
            - Offset();
    }
    if (_hexAreas.empty())
        return GetPlaceInRow(size_t(position), -Apart);
    // A back attack asks for a cell on the players' side, as a normal fight does; a surrounding
    // attack asks for the cells flagged for it.
    const HexArea* area = GetSpawnArea(ActorGroup::Player,
        Setting->EncountType == EncountType::SurroundingsAttack ? Setting->EncountType : EncountType::Normal);
    return area ? std::optional(area->GetTransform()->Position() - Offset()) : std::nullopt;
}

PlayerActor* BattleCore::SpawnPlayer(MstPartyUnitPositionEnum position, const Ref<ClientPartyUnitData>& unit)
{
    if (position > MstPartyUnitPositionEnum::Extra || !unit || !unit->Chara || unit->Chara->CharaId == 0)
        return nullptr;
    const auto place = GetPlayerPlace(position, *unit);
    if (!place)
        return nullptr;
    const Vector3 ahead = Quaternion::AngleAxis(GetDegrees(Setting->EncountDirection), Up) * Forward;
    return Enter(
        SpawnEntity<PlayerActor>(_playerActor, "Player", *place, ahead), MakeRef<PlayerEntityStatus>(position, unit));
}

EnemyActor* BattleCore::SpawnEnemy(const EnemySetData::EnemyData& enemy)
{
    const auto& master = Master();
    const SceneObject* own = nullptr; // where the field has a place for it
    if (Field && IsWallDefense(master.Get<MstEnemyRecord>().Get(enemy.GetEnemyId())))
        own = Field->GetSpawnPos(0);
    // Taken as it is, without looking for a free cell. If the field has no such place, the enemy
    // is placed like the others.
    if (own)
        return SpawnEnemyAt(enemy, own->GetTransform()->Position() - Offset(), Setting->EnemyForwardDirection);
    if (_hexAreas.empty())
        return SpawnEnemyAt(enemy, GetPlaceInRow(0, Apart), Setting->EnemyForwardDirection);

    const auto spawn =
        master.Get<MstBattleSpawnRecord>().Get(FieldOf(enemy.EnemySetRecord, &MstEnemySetRecord::BattleSpawnId));
    const bool isSurrounding = Setting->EncountType == EncountType::SurroundingsAttack;
    if (Field && spawn && !isSurrounding)
        own = Field->GetSpawnPos(int32_t(spawn->Position));
    // The field's spawn point just tells where to look: the nearest free cell to it is used. Its
    // position comes straight from the scene, so Offset() isn't added here.
    const HexArea* area = own
        ? GetSpawnArea(own->GetTransform()->Position())
        : GetSpawnArea(ActorGroup::Enemy, isSurrounding ? EncountType::SurroundingsAttack : EncountType::Normal);
    if (!area)
        return nullptr;
    const Vector3 place = area->GetTransform()->Position() - Offset();
    // Enemies face the middle: from (3, 0, 4) the direction is (-0.6, 0, -0.8). A cell right in
    // the middle has no such direction, and the battle's general one is used.
    const Vector3 inwards = Vector3(-place.X, 0, -place.Z).Normalized();
    return SpawnEnemyAt(enemy, place, inwards == Vector3() ? Setting->EnemyForwardDirection : inwards);
}

EnemyActor* BattleCore::SpawnEnemy(const EnemySetData::EnemyData& enemy, const SceneObject& place)
{
    return SpawnEnemyAt(enemy, place.GetTransform()->Position() - Offset(), Setting->EnemyForwardDirection);
}

EnemyActor* BattleCore::SpawnEnemyAt(const EnemySetData::EnemyData& enemy, Vector3 place, Vector3 ahead)
{
    return Enter(SpawnEntity<EnemyActor>(_enemyActor, "Enemy", place, ahead), MakeRef<EnemyEntityStatus>(enemy));
}

} // namespace App
