#pragma once
#include "dungeon/things/DungeonLabelActor.hpp"
#include "records/master/dungeon.hpp"
#include "records/user/dungeon_run.hpp"

namespace App
{

// Something that lies on the ground.
class DungeonItemObject final : public DungeonLabelActor
{
public:
    int32_t SymbolNo = 0;
    MstDungeonItemKindEnum ItemKind{};
    Callback<bool(DungeonItemObject*)> OnTouch; // whether it was taken

private:
    void Bind(SceneFields& fields) override;
    void OnAwake() override;
    void WhenDisabled() override;
    void OnEnter(Collider* other);

    Handle<SceneObject> _objGetEffect;
};

// Scatters such things around itself when a run begins.
class DungeonItemSpawn final : public DungeonLabelActor
{
public:
    struct Setting
    {
        bool IsRestart = false;
        Ref<DungeonExploringData> ExploringData;
        int64_t QuestId = 0, DungeonId = 0, RescueLayerId = 0, RescueFloorId = 0, EventId = 0;
    };

    int32_t SymbolNo = 0;
    float SpawnRadius = 0;
    MstDungeonItemKindEnum ItemType{};
    int32_t ItemNum = 0;
    bool IsFirstTime = false; // not after the first clear

    void InitializeItemSpawn(int32_t& symbolNo, const Setting& setting); // each thing takes the next number

private:
    void Bind(SceneFields& fields) override;
    static bool WasHereBefore(const Setting& setting);
    std::optional<Vector3> FindPlace() const; // where somebody can walk
};

} // namespace App
