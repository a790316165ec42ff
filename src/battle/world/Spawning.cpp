#include "battle/world/BattleCore.hpp"

namespace App
{

namespace
{

constexpr float Apart = 2.3f; // metres between two who stand side by side

// A row that grows to both sides, towards the other one.
Vector3 PlaceInRow(size_t index, float away)
{
    const float step = float((index + 1) / 2) * Apart;
    return {index % 2 == 1 ? step : -step, 0, away};
}

} // namespace

// A scene without templates has figures, too; nobody sees them.
template <class T>
T* BattleCore::SpawnEntity(const Ref<const Template>& source, const std::string& name, Vector3 place, Vector3 ahead)
{
    T* figure = source ? static_cast<T*>(Instantiate<T>(source, _characterRoot))
                       : (new SceneObject(name, _characterRoot))->template Add<T>();
    figure->GetSceneObject()->Name = name + ":" + std::to_string(figure->ActorId);
    figure->GetTransform()->SetPosition(place + Offset());
    figure->GetTransform()->SetRotation(Quaternion::LookAt(ahead));
    return figure;
}

PlayerActor* BattleCore::SpawnPlayer(MstPartyUnitPositionEnum position, const Ref<ClientPartyUnitData>& unit)
{
    if (position > MstPartyUnitPositionEnum::Extra || !unit || !unit->Chara || unit->Chara->CharaId == 0)
        return nullptr;
    auto* figure = SpawnEntity<PlayerActor>(_playerActor, "Player", PlaceInRow(size_t(position), -Apart), Forward);
    const auto status = MakeRef<PlayerEntityStatus>(position, unit, figure);
    figure->Status = status;
    Add(status);
    status->Reset();
    return figure;
}

EnemyActor* BattleCore::SpawnEnemy(const EnemySetData::EnemyData& enemy)
{
    return SpawnEnemyAt(enemy, PlaceInRow(size_t(GetEnemyNum()), Apart));
}

EnemyActor* BattleCore::SpawnEnemy(const EnemySetData::EnemyData& enemy, const SceneObject& place)
{
    return SpawnEnemyAt(enemy, place.GetTransform()->Position() - Offset());
}

EnemyActor* BattleCore::SpawnEnemyAt(const EnemySetData::EnemyData& enemy, Vector3 place)
{
    auto* figure = SpawnEntity<EnemyActor>(_enemyActor, "Enemy", place, Setting->EnemyForwardDirection);
    const auto status = MakeRef<EnemyEntityStatus>(enemy, figure);
    figure->Status = status;
    Add(status);
    status->Reset();
    return figure;
}

} // namespace App
