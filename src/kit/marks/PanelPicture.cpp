/*
 * Chooses the sprite for an ability panel by its type, and for skills by slot, then puts it on an
 * image. ShowPanelPicture asks GetPanelSpriteContainerName for the name and looks that up in the
 * container.
 */
#include "kit/marks/PanelPicture.hpp"

#include "data/queries/ability/MstAbilityPanelSetRecordExtensions.hpp"
#include "records/Lookups.hpp"
#include "records/master/ability_panel.hpp"
#include "records/master/common.hpp"

namespace App
{

std::string GetPanelSpriteContainerName(const MstAbilityPanelSetRecord* panelSet)
{
    const auto panel = GetPanelId(panelSet);
    if (!panel)
        return "";
    // Tested before the type, so a common panel gets this one patch whatever its PanelType is.
    if (IsCommon(panelSet))
        return "Panel05_SP01";
    switch (panel->PanelType)
    {
    case MstAbilityPanelTypeEnum::StatusUp: return "Panel01_Status01";
    case MstAbilityPanelTypeEnum::AbilityUp: return "Panel04_Passive01";
    case MstAbilityPanelTypeEnum::SkillUp:
    case MstAbilityPanelTypeEnum::SkillElementOpen:
        return panel->SkillSlot == MstPlayerSkillSlotEnum::Slot4 ? "Panel02_OD01" : "Panel03_Skill01";
    default: return "";
    }
}

void ShowPanelPicture(Image* image, const SpriteContainer* pictures, const MstAbilityPanelSetRecord* panelSet)
{
    // When the lookup fails the image keeps the picture it had, which matters for a reused row.
    if (std::string picture; pictures->TryGetSprite(GetPanelSpriteContainerName(panelSet), picture))
        image->Picture = picture;
}

} // namespace App
