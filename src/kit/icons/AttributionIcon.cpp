/*
 * Shows an element's sign with arrows for how well it suits a recommendation, and works out that
 * rating. CalcStatusType is static and touches no icon; its result is meant to be passed to
 * Initialize, which stores it and hands it to the arrows.
 */
#include "kit/icons/AttributionIcon.hpp"

#include "art/sprites/PicturePaths.hpp"
#include "data/queries/attribution/MstAttributionEnumExtensions.hpp"
#include "data/queries/common/ConstantsExtensions.hpp"
#include "records/master/battle.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(AttributionIcon)

void AttributionIcon::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_root, _attributionIconImage));
    fields.BindOptional(NAMED(_colorContainerAttributions, _uiDecorator));
    _arrows.Bind(fields);
}

void AttributionIcon::Initialize(MstAttributionEnum attribution, StatusType type, bool setColor, bool isEnableNone)
{
    _type = type;
    const bool isShown = attribution != MstAttributionEnum::None || isEnableNone;
    UIUtil::SetDisplay(_root, isShown);
    if (isShown)
    {
        _attributionIconImage->Picture = GetPicturePath(attribution);
        if (setColor && _colorContainerAttributions)
            _attributionIconImage->Tint = _colorContainerAttributions->GetColor(GetSpriteContainerName(attribution));
    }
    // Takes away any grey left from an earlier use, so a caller who wants grey must set it after
    // Initialize.
    SetSaturateStrength(0);
    _arrows.Show(type);
}

// Each recommended element that equals the attribution adds 1, or 2 if the weapon has it as well,
// and each one opposite takes 1 away. One match with the weapon gives 2 and Up02; one plain match
// and one opposite give 0 and None; two opposites give -2 and Down02.
StatusType AttributionIcon::CalcStatusType(MstAttributionEnum attribution,
    const List<MstAttributionEnum>& recommendAttributions, MstAttributionEnum weaponAttribution)
{
    if (attribution == MstAttributionEnum::None)
        return StatusType::None;
    int score = 0;
    for (const MstAttributionEnum recommended : recommendAttributions)
    {
        if (recommended == MstAttributionEnum::None)
            continue;
        if (recommended == attribution)
            score += attribution == weaponAttribution ? 2 : 1;
        if (GetResistAttribution(GetResistAttribution(recommended)) == attribution) // across the circle
            --score;
    }
    if (score == 0)
        return StatusType::None;
    if (score > 0)
        return score > 1 ? StatusType::Up02 : StatusType::Up01;
    return score < -1 ? StatusType::Down02 : StatusType::Down01;
}

void AttributionIcon::SetSaturateStrength(float strength)
{
    if (_uiDecorator)
        _uiDecorator->Saturate(strength);
}

// Initialize with `setColor` replaces the whole tint, alpha included, so set the alpha afterwards.
void AttributionIcon::SetIconAlha(float alpha) { _attributionIconImage->Tint.A = alpha; }
void AttributionIcon::SetScale(float x, float y) { GetTransform()->SetLocalScale({x, y, 1}); }

} // namespace App
