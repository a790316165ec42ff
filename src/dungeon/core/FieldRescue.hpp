/*
 * Declares the field's side of a rescue: widgets for those who wait and for what helps, bonuses
 * for the crew, and the display after somebody is saved. The prefabs come from FieldBase, which is
 * inherited virtually, so a class that joins several such parts holds them once.
 */
#pragma once
#include "dungeon/core/FieldBase.hpp"
#include "dungeon/hud/RescueDungeonItem.hpp"
#include "kit/rescue/RescueProof.hpp"

namespace App
{

class DungeonRescueeActor;

// What a rescue shows: who waits on this floor, what helps, and who was saved.
class FieldRescue : public virtual FieldBase
{
public:
    // ---- who waits

    void SetupRescueeList();
    void OpenRescueeList();
    Routine DisplayRescueeInfo();
    void CloseRescueeDetail();
    void SetupRescueeButton(const Callback<void()>& onClick);
    void UpdateRescueeButton(int32_t rescuedNum);
    void SetDisplayRescueeButton(bool isShown);
    DungeonRescueeActor* SpawnRescueeActor(SceneObject* parent);

    // ---- what helps

    void SetupRescueProofButton(const RescueProof::Setting& setting);
    void UpdateRescueProofButton(const List<Ref<RescueItemModel>>& items);
    void ShowProofDetail();
    void CloseRescueProofDetail();
    void SetDisplayProofButton(bool isShown);
    void SetupRescueDungeonItemButton(const RescueDungeonItem::Setting& setting);
    void UpdateRescueDungeonItemButton(const DungeonItemStock& items);
    void ShowRescueDungeonItemDetail();
    void CloseRescueDungeonItemDetail();
    void SetDisplayRescueDungeonItemButton(bool isShown);
    void RecoverUnitsHp(int64_t recoverRate); // per cent; also those who have fallen
    // Per cent of the highest overdrive, with the sum held to that maximum; units without a status
    // are passed over.
    void AddUnitsOdPoint(int64_t addRate);

    // ---- who was saved

    Ref<const Template> GetRescueStartEffPrefab() const { return _eventPrefabs.RescueStartEff; }
    Ref<const Template> GetRescueSuccessEffPrefab() const { return _eventPrefabs.RescueSuccessEff; }
    // Takes in at most one newly saved user per call. It comes before the two methods below,
    // because it sets up the display that they ask about and play.
    void UpdateRescuedInfo(int64_t rescueId, int64_t layerId, int64_t floorIdx); // after a room
    bool IsPlayableRescueSuccess() const;
    Routine PlayRescueSuccess(bool exit);
    void SetupRescueCaptureScreenButton(int64_t rescueId, int64_t layerId, int64_t floorIdx, int64_t remainBattleNum,
        const Ref<ClientPartyData>& partyData);
};

} // namespace App
