/*
 * Writes the wave as current and maximum, such as "2/5", whenever BattleNews::OnWave fires, with
 * the numbers as they come.
 */
#include "battle/hud/WaveInfoWindow.hpp"

#include "base/Format.hpp"
#include "battle/BattleNews.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(WaveInfoWindow)

void WaveInfoWindow::WhenCreated() { BattleNews::OnWave.Add({this, &WaveInfoWindow::SetWave}); }
void WaveInfoWindow::SetWave(int32_t current, int32_t max)
{
    UIUtil::SetText(_textWave, Format("{0}/{1}", {current, max}));
}

} // namespace App
