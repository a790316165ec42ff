#pragma once
#include "dungeon/core/FieldBase.hpp"
#include "records/user/rescue.hpp"

namespace App
{

class DungeonRescueeActor;

// What a rescue shows: who waits on this floor, what helps, and who was saved.
class FieldRescue : public virtual FieldBase
{
public:
    void SetupRescueeList();
    void OpenRescueeList();
    Routine DisplayRescueeInfo();
    void CloseRescueeDetail();
    void SetupRescueeButton(const Callback<void()>& onClick);
    void UpdateRescueeButton(int32_t rescuedNum);
    void SetDisplayRescueeButton(bool isShown);
    DungeonRescueeActor* SpawnRescueeActor(SceneObject* parent);
    Ref<const Template> GetRescueStartEffPrefab() const { return _eventPrefabs.RescueStartEff; }
    Ref<const Template> GetRescueSuccessEffPrefab() const { return _eventPrefabs.RescueSuccessEff; }
    void UpdateRescuedInfo(int64_t rescueId, int64_t layerId, int64_t floorIdx);
    bool IsPlayableRescueSuccess() const;
    Routine PlayRescueSuccess(bool exit);
    void RecoverUnitsHp(int64_t recoverRate); // per cent
    void AddUnitsOdPoint(int64_t addRate);
    void SetupRescueCaptureScreenButton(int64_t rescueId, int64_t layerId, int64_t floorIdx, int64_t remainBattleNum,
        const Ref<ClientPartyData>& partyData);
};

} // namespace App
