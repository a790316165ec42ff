#pragma once
#include "dungeon/foes/DungeonEnemySpawn.hpp"
#include "dungeon/things/DungeonLabelActor.hpp"
#include "engine/Template.hpp"
#include "records/user/item_model.hpp"

namespace App
{

class DungeonTreasureEffect;
class DungeonTreasureItem;
class DungeonTreasureStatusIcon;
class TreasureLook;

// A place for a chest. What stands there, and whether anything does, the server draws for each run.
class DungeonTreasureObject final : public DungeonLabelActor
{
public:
    int32_t SymbolNo = 0;
    bool IsAutoTarget = false, IsSearchTarget = false;
    int32_t AutoRunNo = 0;
    bool IsExcludeStarMission = false; // it needn't be opened for three stars
    std::string SpriteContainerName; // of its icon
    std::vector<DungeonEnemySpawn::EnemySummon> SummonList; // foes that come out when it is opened
    bool IsOpenTreasure = false;
    Callback<void(DungeonTreasureObject*)> OnTouch; // at every touch until it is cancelled or opened

    void SetModel(const Ref<const Template>& source);
    void SetIconSprite(std::string containerName) { SpriteContainerName = std::move(containerName); }
    void SetUpItemIcon(DungeonTreasureStatusIcon* icon, const Ref<ItemModel>& item); // takes the sign over
    bool IsRemain() const { return _modelObj && !IsOpenTreasure; }
    SceneObject* ModelNode() const { return _modelNode; }
    void TouchCancel() { _latch.Cancel(_collider); }
    void ResumeTouchCancel() { _latch.Resume(); }

    // ---- how it is opened; its trigger stays off afterwards

    void StartGetEffect(bool disp3DItem);
    void StartGetItem();
    void StartGetRescueRecover();
    void StartGetRescuePowerUp();

private:
    void Bind(SceneFields& fields) override;
    void OnEnter(Collider* other);
    void PlaceSign();
    TreasureLook* Open(TreasureLook* look); // none when this isn't how it looks

    Handle<SceneObject> _modelNode, _modelObj;
    Handle<DungeonTreasureEffect> _modelScript; // of a chest
    Handle<DungeonTreasureItem> _itemModelScript; // of a thing that lies there
    Handle<DungeonTreasureStatusIcon> _statusIcon;
    Handle<Collider> _collider;
    TouchLatch _latch;
};

} // namespace App
