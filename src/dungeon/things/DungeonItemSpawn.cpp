/*
 * Scatters copies of a thing at random walkable places around a spawn point and lets the player
 * take each of them once. InitializeItemSpawn asks WasHereBefore whether a first-time spawn still
 * counts, has FindPlace choose a spot for each copy, numbers it and hands it to FieldSpawning.
 * From then on each DungeonItemObject works alone: OnEnter offers it through OnTouch and, once it
 * is taken, destroys it or shows its effect.
 */
#include "dungeon/things/DungeonItemSpawn.hpp"

#include "art/models/ObjectPoolManager.hpp"
#include "base/Random.hpp"
#include "data/rules/common/RandUtil.hpp"
#include "dungeon/core/FieldRun.hpp"
#include "dungeon/core/FieldSpawning.hpp"
#include "dungeon/Dungeon.hpp"
#include "dungeon/map/DungeonMap.hpp"
#include "engine/ground/NavigationMesh.hpp"
#include "hub/event/EscapeEvents.hpp"
#include "hub/event/RescueEvents.hpp"
#include "hub/quest/QuestEntry.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(DungeonItemObject)
HOVRA_COMPONENT(DungeonItemSpawn)

// ---- a thing

void DungeonItemObject::Bind(SceneFields& fields)
{
    fields.BindOptional(NAMED(_objGetEffect));
    fields.BindOperations(this, NAMED(&DungeonItemObject::OnEnter));
}

void DungeonItemObject::OnAwake()
{
    DungeonLabelActor::OnAwake();
    UIUtil::SetDisplay(_objGetEffect, false);
}

void DungeonItemObject::WhenDisabled() { UIUtil::SetDisplay(_objGetEffect, false); }

void DungeonItemObject::OnEnter(Collider* other)
{
    if (!IsPlayer(other) || !OnTouch(this))
        return;
    // The object lives on while its effect shows, so the callback must go or a second touch would
    // take it again.
    OnTouch = {};
    if (!_objGetEffect)
        return GetSceneObject()->Destroy();
    // Hidden before the effect is shown, so an effect that is itself the first child still
    // appears.
    if (!GetSceneObject()->Children().empty())
        UIUtil::SetDisplay(GetSceneObject()->Children().front(), false);
    UIUtil::SetDisplay(_objGetEffect, true);
}

// ---- where such things are scattered

void DungeonItemSpawn::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(SymbolNo, SpawnRadius, ItemType, ItemNum));
    fields.BindOptional(NAMED(IsFirstTime));
}

bool DungeonItemSpawn::WasHereBefore(const Setting& setting)
{
    // The first kind of run that fits decides: a quest id wins even when event ids are set too.
    if (setting.QuestId > 0)
        return Hub<QuestEntry>()->IsAchieveQuest(setting.QuestId);
    // A rescue needs all three ids; if one is 0 the escape check below decides.
    if (setting.EventId > 0 && setting.RescueLayerId > 0 && setting.RescueFloorId > 0)
        return !Hub<RescueEvents>()->IsRescueFloorFirstClear(setting.RescueLayerId, setting.RescueFloorId);
    const auto spawning = Dungeon<FieldSpawning>();
    // A run of none of these kinds counts as not cleared, so its first-time things do appear.
    return spawning->GetDungeonMap()->IsDungeonEscape() && setting.EventId > 0 && setting.DungeonId > 0
        && Hub<EscapeEvents>()->IsClearedEscapeDungeon(setting.EventId, setting.DungeonId);
}

std::optional<Vector3> DungeonItemSpawn::FindPlace() const
{
    constexpr int tries = 201;
    constexpr float reach = 100; // metres
    // One generator serves all spawn points and is seeded once, at the first call.
    static Random random(uint32_t(RandUtil().NextInt()));
    for (int i = 0; i < tries; ++i)
    {
        // Distance is drawn evenly, not area, so things crowd towards the middle: with a radius of
        // 4, half the throws land within 2, which is a quarter of the area.
        const float distance = random.Between(0, SpawnRadius), angle = random.Between(0, 360);
        const Vector3 way = Quaternion::Euler({0, angle, 0}) * Vector3{0, 0, distance};
        // The nearest walkable point may lie outside SpawnRadius, since the search reaches
        // further; a miss costs one try.
        if (const auto place = NavigationMesh::Nearest(GetTransform()->Position() + way, reach))
            return place;
    }
    return std::nullopt;
}

void DungeonItemSpawn::InitializeItemSpawn(int32_t& symbolNo, const Setting& setting)
{
    const auto spawning = Dungeon<FieldSpawning>();
    // WasHereBefore uses the spawning and its map unchecked, so both tests must stay in front of
    // it.
    if (!spawning || !spawning->GetDungeonMap() || (IsFirstTime && WasHereBefore(setting)))
        return;
    const auto source = ObjectPoolManager::Instance()->GetItemObject(int64_t(ItemType));
    if (!source)
        return;
    for (int32_t i = 0; i < ItemNum; ++i)
    {
        const auto place = FindPlace();
        // Gives up the remaining things; those already placed stay.
        if (!place)
            break;
        SceneObject* const thing = Instantiate(source, Dungeon<FieldRun>()->ObjectRoot());
        thing->GetTransform()->SetPosition(*place);
        if (const auto object = thing->Get<DungeonItemObject>())
        {
            // The caller's counter moves on: starting at 5, three things take 5, 6 and 7, and the
            // next spawn point begins at 8.
            object->SymbolNo = symbolNo++;
            object->ItemKind = ItemType;
            spawning->AddDungeonItemObject(object);
        }
    }
    GetSceneObject()->Destroy();
}

} // namespace App
