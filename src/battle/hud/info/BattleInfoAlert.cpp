/*
 * Shows or hides its clip mark as the battle's alert news turns on and off.
 */
#include "battle/hud/info/BattleInfoAlert.hpp"

#include "battle/BattleNews.hpp"

namespace App
{

HOVRA_COMPONENT(BattleInfoAlert)

void BattleInfoAlert::WhenCreated()
{
    ClipMark::WhenCreated();
    BattleNews::OnAlert.Add({this, [this](bool isShown) { SetActive(isShown); }});
}

} // namespace App
