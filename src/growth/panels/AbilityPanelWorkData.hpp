#pragma once
#include "engine/Callback.hpp"
#include "engine/Handle.hpp"
#include "hub/panel/ClientAbilityPanelTable.hpp"
#include "records/master/ability_panel.hpp"

namespace App
{

// A panel as the player plans it: how many points it is about to get. Nothing of it is sent before it is confirmed.
class AbilityPanelWorkData final : public Tracked
{
public:
    // `isCommon`: it belongs to another coat of the same person, and is only seen here.
    AbilityPanelWorkData(Ref<ClientAbilityPanelData> panelData, bool isCommon);

    const Ref<const MstAbilityPanelSetRecord>& SetRecord() const { return _set; }
    const Ref<const MstAbilityPanelRecord>& PanelRecord() const { return _panel; }
    const Ref<ClientAbilityPanelData>& PanelData() const { return _data; }
    bool IsCommonByAnotherStyle() const { return _isCommon; }

    int32_t GetCurrentLevel() const { return LevelFor(0); }
    int32_t GetWillLevel() const { return _willLevel; }
    int64_t GetWillUsePoint() const { return _willUsePoint; }
    bool IsOpen() const; // also when the panel above it is about to open it
    bool IsGet() const { return _willLevel >= 1 && IsOpen(); }
    bool IsMax() const { return _willLevel >= _set->MaxLv; }
    bool IsLinkChildPanelOpen() const { return _willLevel >= _childOpenLevel && IsOpen(); }
    const AbilityPanelWorkData* LinkChild() const { return _child; }

    int64_t GetNextNeedPoint() const; // 0 at its highest level
    int64_t GetPrevReturnPoint() const; // below 0; 0 when nothing is planned
    bool CheckLevelUp(int64_t useablePoint) const;
    bool LevelUp(int64_t useablePoint);
    bool LevelDown(); // as far as what is confirmed
    void Clear() { Plan(0, false); }
    void ResetWorkData(Ref<ClientAbilityPanelData> panelData); // the server has answered

    Callback<void(bool isLevelUp)> OnChangeValue; // of this one, or of the panel that opens it

    static void Link(AbilityPanelWorkData& parent, AbilityPanelWorkData& child);

private:
    int32_t LevelFor(int64_t plannedPoint) const;
    void Plan(int64_t points, bool isLevelUp);

    Ref<const MstAbilityPanelSetRecord> _set;
    Ref<const MstAbilityPanelRecord> _panel;
    List<Ref<const MstAbilityPanelPointRecord>> _points; // what its levels cost
    Ref<ClientAbilityPanelData> _data;
    Handle<AbilityPanelWorkData> _parent, _child;
    int32_t _childOpenLevel = 0;
    int32_t _willLevel = 0;
    int64_t _willUsePoint = 0;
    bool _isCommon;
};

} // namespace App
