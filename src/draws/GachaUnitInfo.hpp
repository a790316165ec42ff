#pragma once
#include "core/QelComponent.hpp"
#include "draws/GachaOpenData.hpp"
#include "engine/ui/Label.hpp"
#include "kit/icons/AttributionIcon.hpp"
#include "kit/icons/EmblemKnightIcon.hpp"
#include "kit/icons/WeaponTypeIcon.hpp"
#include "kit/marks/RarityStarList.hpp"

namespace App
{

// What is written beside a coat or a Glim. A place may leave out any of it but the stars.
class GachaUnitInfo final : public QelComponent
{
public:
    void Initialize(const GachaOpenData& unit);

private:
    void Bind(SceneFields& fields) override;
    void ShowStyle(const GachaOpenData& unit);

    Handle<Label> _title, _name; // a coat and who wears it, or what a Glim is called besides and its name
    Handle<RarityStarList> _stars;
    Handle<EmblemKnightIcon> _emblemIcon;
    Handle<WeaponTypeIcon> _weaponTypeIcon;
    Handle<AttributionIcon> _attributionIcon;
    Handle<SceneObject> _spiritEmblem, _new, _keyCharacter; // the first one in the place of an emblem
    Handle<Label> _keyCharacterWorldLayerText;
    bool _showsTarget = false; // whom a Glim suits
};

} // namespace App
