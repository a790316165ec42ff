/*
 * Keeps the time of an escape and shows it as text. SetUp comes first, since without a map that is
 * an escape SetTime switches the object off and SetStopTime does nothing.
 */
#include "dungeon/hud/DungeonEscapeClock.hpp"

#include "base/Format.hpp"
#include "ui/UIUtil.hpp"

#include <cmath>

namespace App
{

HOVRA_COMPONENT(DungeonEscapeClock)

void DungeonEscapeClock::Bind(SceneFields& fields) { fields.Bind(NAMED(_clockRoot, _timeText)); }

void DungeonEscapeClock::SetUp(const Setting& setting)
{
    _dungeonMap = setting.DungeonMap;
    GetSceneObject()->SetActive(IsValid());
    UIUtil::SetDisplay(_clockRoot, setting.IsDispTime);
    SetTime(0);
}

void DungeonEscapeClock::SetTime(float time)
{
    if (!IsValid())
        return GetSceneObject()->SetActive(false);
    _dispTime = time;
    const int64_t ms = std::llround(double(time) * 1000);
    // 83.456 seconds become 83456 ms and read 1'23"456. Minutes wrap at 60.
    UIUtil::SetText(_timeText, Format("{0}'{1:D2}\"{2:D3}", {ms / 60000 % 60, ms / 1000 % 60, ms % 1000}));
}

void DungeonEscapeClock::SetStopTime(float stopTime)
{
    if (IsValid())
        _stopTime = stopTime;
}

} // namespace App
