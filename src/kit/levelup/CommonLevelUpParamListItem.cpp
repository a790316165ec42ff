/*
 * Compares a style's values at two levels and shows a risen value as a row. GetRisenValues makes
 * the list for people, while spirits bring a list of their own, and Initialize writes one entry of
 * either.
 */
#include "kit/levelup/CommonLevelUpParamListItem.hpp"

#include "data/queries/chara/MstCharaRecordExtensions.hpp"
#include "data/queries/style/PlayerStyleStatusParam.hpp"
#include "engine/ComponentClass.hpp"
#include "records/master/common.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(CommonLevelUpParamListItem)

std::vector<RisenValue> GetRisenValues(const PlayerStyleStatusParam& before, const PlayerStyleStatusParam& after)
{
    std::vector<RisenValue> values;
    // This order is also that of the rows. A value that is equal or lower afterwards gets none:
    // 120 to 130 is listed, 120 to 120 is left out.
    for (const auto type :
        {MstCharaStatusTypeEnum::MaxHitPoint, MstCharaStatusTypeEnum::Strength, MstCharaStatusTypeEnum::Agility})
        if (before.Get(type) < after.Get(type))
            values.push_back({GetDisplayName(type), before.Get(type), after.Get(type)});
    return values;
}

void CommonLevelUpParamListItem::Initialize(const RisenValue& value)
{
    UIUtil::SetText(_textParam, value.Name);
    UIUtil::SetText(_textBefore, std::to_string(value.Before));
    UIUtil::SetText(_textAfter, std::to_string(value.After));
    UIUtil::SetText(_textDiff, "+" + std::to_string(value.After - value.Before));
    // GetRisenValues doesn't pass on equal values, but another caller may, and "+0" would then be
    // hidden.
    UIUtil::SetDisplay(_textDiff, value.Before != value.After);
}

} // namespace App
