#pragma once
#include "engine/ui/Image.hpp"
#include "records/master/ability_panel_names.hpp"
#include "ui/containers/Containers.hpp"

namespace App
{

// Which patch a panel is on the board of a coat: a name in templates/ui/PanelPictures. Empty for an unknown panel.
std::string GetPanelSpriteContainerName(const MstAbilityPanelSetRecord* panelSet);
void ShowPanelPicture(Image* image, const SpriteContainer* pictures, const MstAbilityPanelSetRecord* panelSet);

} // namespace App
