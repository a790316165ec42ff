/*
 * Works out the level and the price of one panel from its confirmed points plus the planned ones.
 * Raising and lowering both end in Plan, which recomputes the panel, tells its listener and passes
 * on to the child. Whether a panel is open is asked up the chain of parents, so a change at the
 * top can open or close panels further down.
 */
#include "growth/panels/AbilityPanelWorkData.hpp"

#include "data/queries/ability/AbilityPanelUtil.hpp"
#include "data/queries/ability/MstAbilityPanelSetRecordExtensions.hpp"
#include "data/rules/panel/PointTable.hpp"
#include "data/user/UserDataExtensions.hpp"
#include "records/Lookups.hpp"
#include "records/user/chara.hpp"

#include <algorithm>

namespace App
{

// The members are set in the order of their declaration: _set first, as _panel and _points need
// it, and _data after them, as it takes panelData away.
AbilityPanelWorkData::AbilityPanelWorkData(Ref<ClientAbilityPanelData> panelData, bool isCommon)
    : _set(GetAbilityPanelSetRecord(Master(), panelData->Panel)),
      _panel(GetPanelId(_set)),
      _points(AbilityPanelUtil::GetPointRecords(*_set, Master())),
      _data(std::move(panelData)),
      _isCommon(isCommon)
{
    if (const auto child = GetLinkChildAbilityPanelSetRecord(_set, Master()))
        _childOpenLevel = child->LinkPanelLevel;
    _willLevel = GetCurrentLevel();
}

void AbilityPanelWorkData::Link(AbilityPanelWorkData& parent, AbilityPanelWorkData& child)
{
    parent._child = &child;
    child._parent = &parent;
}

int32_t AbilityPanelWorkData::LevelFor(int64_t plannedPoint) const
{
    return GetPanelLevel(*_set, _points, _data->Panel->UsedPoint + plannedPoint);
}

bool AbilityPanelWorkData::IsOpen() const
{
    if (_data->IsUnlock && (!_isCommon || GetStyleData(QueryContext().User(), _data->Panel->StyleId)))
        return true;
    return _parent && _parent->IsLinkChildPanelOpen();
}

int64_t AbilityPanelWorkData::GetNextNeedPoint() const
{
    return IsMax() ? 0 : GetNeedPoint(*_set, Master(), _willLevel, _willLevel + 1);
}

int64_t AbilityPanelWorkData::GetPrevReturnPoint() const
{
    // If the last planned level cost 10, this is -10, which LevelDown adds to the plan.
    return _willLevel <= GetCurrentLevel() ? 0 : -GetNeedPoint(*_set, Master(), _willLevel - 1, _willLevel);
}

bool AbilityPanelWorkData::CheckLevelUp(int64_t useablePoint) const
{
    return !IsMax() && !_isCommon && IsOpen() && useablePoint >= GetNextNeedPoint();
}

bool AbilityPanelWorkData::LevelUp(int64_t useablePoint)
{
    const int64_t need = GetNextNeedPoint();
    if (IsMax() || need > useablePoint)
        return false;
    Plan(_willUsePoint + need, true);
    return true;
}

bool AbilityPanelWorkData::LevelDown()
{
    const int64_t points = _willUsePoint + GetPrevReturnPoint();
    if (GetCurrentLevel() >= _willLevel || points < 0)
        return false;
    Plan(points, false);
    return true;
}

void AbilityPanelWorkData::ResetWorkData(Ref<ClientAbilityPanelData> panelData)
{
    // Changed before Clear, which works out the level from the new confirmed points.
    _data = std::move(panelData);
    Clear();
}

void AbilityPanelWorkData::Plan(int64_t points, bool isLevelUp)
{
    _willUsePoint = IsOpen() ? points : 0; // what has closed again needs none
    _willLevel = LevelFor(_willUsePoint);
    OnChangeValue(isLevelUp);
    // The child keeps its own points if it is still open and drops them if not, and so on down;
    // its listener hears false even when the parent rose.
    if (_child)
        _child->Plan(_child->_willUsePoint, false);
}

} // namespace App
