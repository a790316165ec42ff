/*
 * Fills the labels of a stone with its name, its ability's short and full texts and its value.
 * Stone and ability share one id; without a stone the ability isn't looked up, so the name becomes
 * empty and the text helpers get a null ability.
 */
#include "workshop/stones/StoneTexts.hpp"

#include "data/queries/ability/MstAbilityElementRecordExtensions.hpp"
#include "kit/panels/AbilityValue.hpp"
#include "records/master/ability.hpp"
#include "records/master/magic_stone.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

void ShowStoneTexts(int64_t magicStoneId, const StoneLabels& labels)
{
    const MasterdataAccessor& master = Master();
    const auto stone = master.Get<MstMagicStoneRecord>().Get(magicStoneId);
    const auto ability = stone ? master.Get<MstAbilityElementRecord>().Get(magicStoneId) : nullptr;
    const AbilityValue value(GetValueText(ability));
    UIUtil::SetText(labels.Name, stone ? stone->DisplayName : Text::Empty());
    UIUtil::SetText(labels.Ability, GetShortText(ability));
    UIUtil::SetText(labels.Value, value.Number + (value.IsPercent ? "%" : ""));
    UIUtil::SetText(labels.Information, GetFullText(ability));
}

} // namespace App
