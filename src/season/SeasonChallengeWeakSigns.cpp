/*
 * Turns the recommendations for a battle setting into icons under one common root: the element, if
 * there is one, and the weapon categories whose main attribution is among the recommended blows.
 */
#include "season/SeasonChallengeWeakSigns.hpp"

#include "data/queries/event/MstSeasonChallengeRecordExtensions.hpp"
#include "data/rules/common/Find.hpp"
#include "records/master/battle.hpp"
#include "records/master/weapon.hpp"

namespace App
{

HOVRA_COMPONENT(SeasonChallengeWeakSigns)

void SeasonChallengeWeakSigns::Show(const MstSeasonChallengeBattleSettingRecord* battle)
{
    const auto& master = Master();
    const auto [element, blows] = GetRecommendAttributions(battle, master);
    std::vector<MstAttributionEnum> elements;
    if (element != MstAttributionEnum::None)
        elements.push_back(element);
    std::vector<int64_t> weapons;
    // One blow can bring several categories, and they keep the order of the blows. None has to be
    // dropped, or it would match the categories that have no main attribution and recommend them.
    for (const MstAttributionEnum blow : blows)
        for (const auto& category :
            FindAllBy(master.Get<MstWeaponCategoryRecord>(), &MstWeaponCategoryRecord::MainAttribution, blow))
            if (category->Id >= 1 && blow != MstAttributionEnum::None)
                weapons.push_back(category->Id);
    _attributionIcons.Show(_attributionIcon, _attributionRoot, elements,
        [](auto* icon, MstAttributionEnum shown) { icon->Initialize(shown, StatusType::Up01, true); });
    _weaponTypeIcons.Show(_weaponTypeIcon, _attributionRoot, weapons,
        [](auto* icon, int64_t category) { icon->Initialize(category, StatusType::Up01); });
}

} // namespace App
