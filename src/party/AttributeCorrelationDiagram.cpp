/*
 * Shows the circle of elements and a row of weapon kinds, with those that help in the quest
 * standing out. Initialize gathers the recommended elements, lets ShowWeapons fill the weapon
 * icons, then goes over the element icons twice: first to give them a status, then to style them.
 * Two passes are needed because an icon is made pale only if something in the diagram is
 * recommended, which is known after the last one.
 */
#include "party/AttributeCorrelationDiagram.hpp"

#include "data/queries/attribution/MstAttributionEnumExtensions.hpp"
#include "data/queries/weapon/MstWeaponRecordExtensions.hpp"
#include "records/master/battle.hpp"
#include "records/master/weapon.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(AttributeCorrelationDiagram)

void AttributeCorrelationDiagram::Initialize(const PartyEditQuestInfo* questInfo)
{
    List<MstAttributionEnum> recommended;
    if (questInfo && questInfo->IsValid())
    {
        const auto [first, further] = questInfo->GetRecommendAttributions();
        recommended.push_back(first);
        std::ranges::copy(further, std::back_inserter(recommended));
    }
    bool isCompatibility = ShowWeapons(questInfo);
    // The icons get their elements by position: the first is Fire, and each next one is what
    // GetResistAttribution returns for the one before. Reordering _attributionIcons in the scene
    // therefore changes which element stands where.
    MstAttributionEnum attribution = MstAttributionEnum::Fire;
    for (const auto& icon : _attributionIcons)
    {
        icon->Initialize(attribution,
            recommended.empty() ? StatusType::None : AttributionIcon::CalcStatusType(attribution, recommended));
        isCompatibility |= icon->GetStatusType() != StatusType::None;
        attribution = GetResistAttribution(attribution);
    }
    // What helps stands out against the others.
    for (const auto& icon : _attributionIcons)
    {
        const StatusType status = icon->GetStatusType();
        // Without a recommendation nothing is pale and the icons keep scale 0.8. As soon as one
        // exists, those with a status other than Up01 or Up02 shrink to 0.7.
        const bool isPale = isCompatibility && status != StatusType::Up01 && status != StatusType::Up02;
        icon->SetSaturateStrength(isPale ? 0.3137255f : 0);
        icon->SetScale(isPale ? 0.7f : 0.8f, isPale ? 0.7f : 0.8f);
        icon->SetIconAlha(isPale ? 0.39215687f : 1);
    }
}

bool AttributeCorrelationDiagram::ShowWeapons(const PartyEditQuestInfo* questInfo)
{
    List<Ref<const MstWeaponCategoryRecord>> categories;
    if (questInfo)
    {
        auto [first, blows] = questInfo->GetRecommendAttributions();
        // A physical first recommendation replaces the further ones; otherwise the physical ones
        // among those are used.
        if (IsPhysicsAttribution(first))
            blows = {first};
        const auto& table = Master().Get<MstWeaponCategoryRecord>();
        for (const MstAttributionEnum blow : blows)
            if (IsPhysicsAttribution(blow))
                std::ranges::copy(GetRecordByAttribution(table, blow), std::back_inserter(categories));
    }
    // With 2 categories and 4 icons, icons 0 and 1 are filled and 2 and 3 hidden. Categories
    // beyond the last icon are dropped.
    for (size_t i = 0; i < _weaponTypeIcons.size(); ++i)
    {
        UIUtil::SetDisplay(_weaponTypeIcons[i], i < categories.size());
        if (i < categories.size())
            _weaponTypeIcons[i]->Initialize(categories[i]->Id, StatusType::Up01);
    }
    return !categories.empty() && !_weaponTypeIcons.empty();
}

std::string AttributeCorrelationDiagram::GetContainerName(int64_t rarityId)
{
    return rarityId >= 1 && rarityId <= 6 ? "Base0" + std::to_string(rarityId) : "";
}

} // namespace App
