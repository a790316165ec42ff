#pragma once
#include "dungeon/things/DungeonLabelActor.hpp"
#include "engine/Template.hpp"

namespace App
{

class DungeonEventModelController;
class SendOnTrigger;

// A place where something happens: an event of the map when the crew walks in, another one when it leaves. Somebody or
// something may stand there to show it.
class DungeonAreaEvent final : public DungeonLabelActor
{
public:
    int64_t SymbolNo = 0;
    bool IsAutoTarget = false, IsSearchTarget = false;
    int32_t AutoRunNo = 0;
    int64_t EventModelId = 0;
    DungeonEventSystem::RunType GetRunType() const { return _runType; }
    SceneObject* EventSymbolNode() const { return _eventSymbolNode; }

    void SetModel(const Ref<const Template>& source);
    void SetRandomDrama(int64_t dramaId); // the run's, for those events that wait for one
    void SetClearLabel(const Ref<const Template>& source, SceneObject* root);

    // ---- whether it is there

    void CheckEnable(); // as its events can start
    void SetForceInActive(); // for good

    // ---- what it leads to

    static bool ContainsBattle(const EventRT_Base* event, int64_t eventBattleId); // that one, or one of its chain
    static bool ContainsDrama(const EventRT_Base* event, int64_t dramaId);
    bool CheckAllEventBattle(int64_t eventBattleId) const;
    bool CheckAllEventDrama(int64_t dramaId) const;
    bool ContainsEnableBattle() const;

    // ---- somebody who waits for help there

    int64_t RescueeUserId = 0;
    int32_t RescueeIndexNo = 0;
    SceneObject* GetRescueeRoot() const;
    void SetRescueeInfo(int64_t userId, int32_t index, Callback<void(int64_t userId)> callback);
    void RescueBossEffectStart();

private:
    void Bind(SceneFields& fields) override;
    void OnStart() override;
    void WhenEnabled() override { _isEnter = false; }
    void WhenDisabled() override { _isEnter = false; }
    void WhenDestroyed() override;
    void OnEnter(Collider* other);
    void OnExit(Collider* other);
    Ref<EventRT_Base> Find(const NamedEvent& event) const; // which then knows this place
    bool ChangeModel() const; // whether whoever stood here has vanished
    void UpdateClearLabel();

    DungeonEventSystem::RunType _runType{};
    NamedEvent _inEventGUID, _outEventGUID;
    std::string _tag; // only these may come in; empty for all
    Handle<SceneObject> _colliderBodyNode, _eventSymbolNode;
    Handle<SendOnTrigger> _triggerNode;
    Handle<SceneObject> _modelObj, _clearLabel;
    Handle<DungeonEventModelController> _modelController;
    bool _isEnter = false, _isForceInactive = false;
};

} // namespace App
