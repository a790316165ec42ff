#include "tests/hub/commands/CommandTest.hpp"

using namespace App;

namespace
{

Ref<AbilityPanelData> Panel(int64_t panelId, int64_t usedPoint, int64_t rarityId = 1)
{
    return MakeRef<AbilityPanelData>(
        AbilityPanelData{.StyleId = 1101000, .RarityId = rarityId, .PanelId = panelId, .UsedPoint = usedPoint});
}

const std::vector<CommandCase> Cases = {
    {"api/abilitypanel/UsePoint", "everything goes into one whose first level is free", "{}",
        [](DataManager& hub) { return hub.SendAbilityPanelUpgrade({Panel(11010001, 12)}); },
        "AbilityPanels 1101000 1 11010001 UsedPoint 0 > 12, Missions UsePanelPt 1 Count 0 > 12, Missions UsePanelPt 1 "
        "State 0 > 1",
        [](DataManager& hub) { return hub.SendAbilityPanelUpgrade({Panel(11010009, 5, 3)}); }},
};

} // namespace

COMMAND_CASES(AbilityPanels, Cases)
