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
    {"api/abilitypanel/UsePoint", "two panels rise, one of them twice",
        R"({"Player": {"PanelPointItems": [{"CharaId": 11010, "PanelPointItemCount": 9}]}})",
        [](DataManager& hub) { return hub.SendAbilityPanelUpgrade({Panel(11010001, 2), Panel(11010005, 2)}, {}); },
        "AbilityPanels 1101000 1 11010001 UsedPoint 0 > 2, AbilityPanels 1101000 1 11010005 UsedPoint 0 > 2, "
        "Missions 0 92000089 1 Count 0 > 4, Missions 0 92000302 1 Count 0 > 4",
        [](DataManager& hub) { return hub.SendAbilityPanelUpgrade({Panel(11010009, 5, 3)}, {}); }},
};

} // namespace

COMMAND_CASES(AbilityPanels, Cases)
