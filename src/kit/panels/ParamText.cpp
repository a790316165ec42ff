/*
 * Fills rows made of a title and a value, where the value has one label for each look and Show
 * displays the chosen one. An accessory row is handed its number, while a spirit row works it out
 * from the spirit and a status record it keeps. ShowStatusUps spreads a list of such records over
 * the rows a scene has.
 */
#include "kit/panels/ParamText.hpp"

#include "data/queries/chara/MstCharaRecordExtensions.hpp"
#include "data/queries/user/UserSpiritDataExtensions.hpp"
#include "records/master/common.hpp"
#include "records/master/spirit.hpp"
#include "records/user/gear.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(CharaEditAccessoryParamText)
HOVRA_COMPONENT(CharaEditSpiritInfoParamText)

namespace
{

// Decides only whether the percent mark appears; the number is written as it is either way.
bool IsShare(MstCharaStatusTypeEnum statusType)
{
    switch (statusType)
    {
    case MstCharaStatusTypeEnum::Critical:
    case MstCharaStatusTypeEnum::CriticalDamage:
    case MstCharaStatusTypeEnum::Guard:
    case MstCharaStatusTypeEnum::GuardEffect:
    case MstCharaStatusTypeEnum::BarrierMaxRate:
    case MstCharaStatusTypeEnum::SpellRate: return true;
    default: return false;
    }
}

} // namespace

void ParamText::SetTitle(MstCharaStatusTypeEnum statusType) { UIUtil::SetText(_titleText, GetDisplayName(statusType)); }

void ParamText::Show(MstCharaStatusTypeEnum statusType, int64_t value, Type type)
{
    // The type must be Normal, Up or Down: Max is the number of looks and would index past the
    // arrays. Up, for example, shows index 1 and hides 0 and 2.
    for (size_t look = 0; look < Looks; ++look)
        UIUtil::SetDisplay(_nullRoot[look], look == size_t(type));
    UIUtil::SetText(_value[size_t(type)], std::to_string(value));
    UIUtil::SetDisplay(_percent[size_t(type)], IsShare(statusType));
}

void ParamText::SetEmpty()
{
    UIUtil::SetText(_titleText, "");
    for (size_t look = 0; look < Looks; ++look)
    {
        UIUtil::SetDisplay(_nullRoot[look], false);
        UIUtil::SetText(_value[look], "");
        UIUtil::SetDisplay(_percent[look], false);
    }
}

void CharaEditAccessoryParamText::Initialize(MstCharaStatusTypeEnum statusType, int64_t value, Type type)
{
    SetTitle(statusType);
    Show(statusType, value, type);
}

void CharaEditSpiritInfoParamText::Initialize(
    const Ref<const MstSpiritStatusUpRecord>& statusUp, const Ref<SpiritData>& spirit, Type type)
{
    // Kept even when null, so that a later SetValue does not go on with the record of an earlier
    // spirit.
    _spiritStatusUp = statusUp;
    if (!statusUp || !spirit)
    {
        SetEmpty();
        return;
    }
    SetTitle(statusUp->TargetParam);
    SetValue(spirit, type);
}

// Leaves the title alone, so Initialize must have set it; without a record nothing changes.
void CharaEditSpiritInfoParamText::SetValue(const SpiritData* spirit, Type type)
{
    if (_spiritStatusUp)
        Show(_spiritStatusUp->TargetParam, GetSpiritLvStatusValue(spirit, _spiritStatusUp, Master()), type);
}

void ShowStatusUps(const std::vector<Handle<CharaEditSpiritInfoParamText>>& rows,
    const List<Ref<const MstSpiritStatusUpRecord>>& statusUps, const Ref<SpiritData>& spirit)
{
    for (size_t i = 0; i < rows.size(); ++i)
    {
        UIUtil::SetDisplay(rows[i], i < statusUps.size());
        // With two records and three rows, the third row is hidden and also emptied by the null
        // record. Records beyond the last row are not shown.
        rows[i]->Initialize(i < statusUps.size() ? statusUps[i] : nullptr, spirit);
    }
}

} // namespace App
