#pragma once
#include "engine/SceneFields.hpp"
#include "kit/icons/AttributionIcon.hpp"
#include "kit/icons/WeaponTypeIcon.hpp"
#include "kit/Rows.hpp"
#include "records/master/season_challenge_names.hpp"

namespace App
{

// What helps against the whale of a day: an element, and weapons of all kinds: season/WeakSigns.json
class SeasonChallengeWeakSigns final : public QelComponent
{
public:
    void Show(const MstSeasonChallengeBattleSettingRecord* battle);

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_attributionRoot, _attributionIcon, _weaponTypeIcon)); }

    Handle<SceneObject> _attributionRoot;
    Ref<const Template> _attributionIcon, _weaponTypeIcon;
    Rows<AttributionIcon> _attributionIcons;
    Rows<WeaponTypeIcon> _weaponTypeIcons;
};

} // namespace App
