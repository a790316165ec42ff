#pragma once
#include "hub/party/PartyEditQuestInfo.hpp"
#include "kit/icons/AttributionIcon.hpp"
#include "kit/icons/WeaponTypeIcon.hpp"

namespace App
{

// Which element beats which, round and round, and what the quest at hand recommends.
class AttributeCorrelationDiagram final : public QelComponent
{
public:
    void Initialize(const PartyEditQuestInfo* questInfo);
    static std::string GetContainerName(int64_t rarityId); // empty when there is no such rarity

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_attributionIcons, _weaponTypeIcons)); }
    bool ShowWeapons(const PartyEditQuestInfo* questInfo);

    std::vector<Handle<AttributionIcon>> _attributionIcons;
    std::vector<Handle<WeaponTypeIcon>> _weaponTypeIcons;
};

} // namespace App
