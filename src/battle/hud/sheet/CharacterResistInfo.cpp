/*
 * Lists one row for each attribution in the master data and shows how the fighter resists it. The
 * rate is read when Initialize() runs, so a later change shows after the next call.
 */
#include "battle/hud/sheet/CharacterResistInfo.hpp"

#include "battle/rules/status/EntityStatus.hpp"
#include "data/queries/attribution/MstAttributionEnumExtensions.hpp"
#include "ui/UIUtil.hpp"

#include <cstdlib>

namespace App
{

HOVRA_COMPONENT(CharacterResistInfo)
HOVRA_COMPONENT(CharacterResistInfoItem)

void CharacterResistInfo::Initialize(const EntityStatus& fighter)
{
    _list.Show(_prefab, _layoutGroup, GetAllList(Master().Get<MstAttributionParamRecord>()),
        [&](CharacterResistInfoItem* item, MstAttributionEnum attribution)
        { item->Initialize(attribution, fighter.GetResistRate(attribution, 0)); });
}

void CharacterResistInfoItem::Initialize(MstAttributionEnum attribution, int64_t rate)
{
    _attributionIcon->Initialize(attribution, StatusType::None, true);
    UIUtil::SetText(_text, GetText(rate));
}

std::string CharacterResistInfoItem::GetText(int64_t rate)
{
    // The rate says how much more damage is taken, so the sign turns round for a resistance: 2500
    // gives "-25" and -5000 gives "+50".
    const char* sign = rate > 0 ? "-" : rate < 0 ? "+" : "";
    return sign + std::to_string(std::abs(rate) / 100);
}

} // namespace App
