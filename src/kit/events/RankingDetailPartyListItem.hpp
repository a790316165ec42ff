#pragma once
#include "art/sprites/SpriteManager.hpp"
#include "kit/icons/AttributionIcon.hpp"
#include "kit/icons/WeaponTypeIcon.hpp"
#include "kit/marks/RarityStarList.hpp"
#include "records/user/party_names.hpp"

namespace App
{

// One of the crew with which another player has earned their place: events/RankingPartyMember.json
class RankingDetailPartyListItem final : public QelComponent
{
public:
    struct Setting
    {
        Ref<RankingPartyUnitData> UnitData; // none: nobody stands there
    };

    void Initialize(const Setting& setting);

private:
    void Bind(SceneFields& fields) override;

    Handle<SceneObject> _empty, _parameters;
    Handle<Image> _face;
    Handle<AttributionIcon> _attributionIcon;
    Handle<WeaponTypeIcon> _weaponTypeIcon;
    Handle<RarityStarList> _rarity;
    SpriteManager::LoadInfo _loadInfo;
};

} // namespace App
