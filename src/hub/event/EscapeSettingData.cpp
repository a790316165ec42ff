/*
 * Tells where the line's steps begin, which step a time falls in, and when the line reaches a
 * place. Searches run front to back, so steps must be in order of time.
 */
#include "hub/event/EscapeSettingData.hpp"

namespace App
{

void EscapeSettingData::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(StartLine, TimeLimit, LineDataList));
    fields.BindOptional(NAMED(IsVertical));
}

int32_t EscapeSettingData::GetPreviousGoal(size_t step) const
{
    return step == 0 ? StartLine : LineDataList[step - 1].GoalLine;
}

// A step that ends exactly at `time` counts as over. `from` skips the steps before it unseen.
size_t EscapeSettingData::FindStep(float time, size_t from) const
{
    size_t step = from;
    while (step < LineDataList.size() && float(LineDataList[step].EndTime()) <= time)
        ++step;
    return step;
}

int32_t EscapeSettingData::GetReachTime(float way) const
{
    for (size_t i = 0; i < LineDataList.size(); ++i)
    {
        const auto& step = LineDataList[i];
        const auto from = float(GetPreviousGoal(i)), goal = float(step.GoalLine);
        // Moving from 10 to 20, starting at 30 and taking 5, the line reaches 14 at 30 + 4 * 5 /
        // 10 = 32; the cast drops fractions.
        if (from < way && way < goal)
            return step.StartTime + int32_t((way - from) * float(step.MoveTime) / (goal - from));
    }
    return 0;
}

} // namespace App
