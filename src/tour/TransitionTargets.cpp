/*
 * Decides which ways to more points a tour offers, and gives each its name, picture and reason for
 * being closed. GetTransitionTargets picks the ways from the display periods; the canvas then
 * passes that list to GetBannerPath, as a picture depends on how many ways there are.
 * GetClosedMessage answers with an empty text for an open way, and both the banner locks and the
 * taps rely on that.
 */
#include "tour/TransitionTargets.hpp"

#include "core/Message.hpp"
#include "core/time/AppTimeUtil.hpp"
#include "hub/event/EventWindows.hpp"
#include "hub/event/FunctionLocks.hpp"
#include "records/master/message_ids.hpp"
#include "tour/StoryTourAssetPathGetter.hpp"

#include <algorithm>

namespace App
{

using enum TransitionTarget;

namespace
{

MstEventTypeEnum GetEvent(TransitionTarget target) // Invalid for stories
{
    switch (target)
    {
    case Rescue: return MstEventTypeEnum::Rescue;
    case Escape: return MstEventTypeEnum::Escape;
    case WallDefense: return MstEventTypeEnum::WallDefense;
    default: return MstEventTypeEnum::Invalid;
    }
}

} // namespace

// The order is fixed: EventLayer, MainStory, then one event at most. If the periods of both Rescue
// and Escape are open, only Rescue is added, so the list never exceeds three. Without a display
// row, or with no period open, MainStory stands alone, so the list is never empty.
std::vector<TransitionTarget> GetTransitionTargets(const MstStoryTourDisplayRecord* display)
{
    std::vector<TransitionTarget> targets;
    if (display)
    {
        const MstStoryTourDisplayRecord& row = *display;
        const auto isOpen = [](Time start, Time end) { return AppTimeUtil::IsWithinPeriod(start, end); };
        if (isOpen(row.EventLayerButtonDisplayStart, row.EventLayerButtonDisplayEnd))
            targets.push_back(EventLayer);
        if (isOpen(row.MainStoryButtonDisplayStart, row.MainStoryButtonDisplayEnd))
            targets.push_back(MainStory);
        if (isOpen(row.RescueButtonDisplayStart, row.RescueButtonDisplayEnd))
            targets.push_back(Rescue);
        else if (isOpen(row.EscapeButtonDisplayStart, row.EscapeButtonDisplayEnd))
            targets.push_back(Escape);
        else if (isOpen(row.WallDefenseButtonDisplayStart, row.WallDefenseButtonDisplayEnd))
            targets.push_back(WallDefense);
    }
    return targets.empty() ? std::vector{MainStory} : targets;
}

std::string GetBannerName(TransitionTarget target)
{
    switch (target)
    {
    case EventLayer: return Message::Get(MstMessageTypeEnum::EventStory);
    case MainStory: return Message::Get(MstMessageTypeEnum::MainStory);
    case Rescue: return Message::Get(MstMessageTypeEnum::RescueEvent);
    case Escape: return Message::Get(MstMessageTypeEnum::EscapeEvent);
    case WallDefense: return Message::Get(MstMessageTypeEnum::WallDefenseEvent);
    }
    return "";
}

std::string GetBannerPath(
    const StoryTourAssetPathGetter& pictures, const std::vector<TransitionTarget>& targets, TransitionTarget target)
{
    const std::string size = "0" + std::to_string(std::min<size_t>(targets.size(), 3));
    // Only the main story picture uses the position, and only when there are two ways. With
    // EventLayer and MainStory it gets "02" and "R"; with MainStory and Rescue it comes first and
    // gets "02" and "L".
    const std::string position = targets.size() != 2 ? "" : targets.front() == EventLayer ? "R" : "L";
    switch (target)
    {
    case EventLayer: return pictures.GetEventLayerBannerSpritePath(size);
    case MainStory: return pictures.GetMainStoryBannerSpritePath(size, position);
    case Rescue: return pictures.GetRescueBannerSpritePath(size);
    case Escape: return pictures.GetEscapeBannerSpritePath(size);
    case WallDefense: return pictures.GetWallDefenseBannerSpritePath(size);
    }
    // Reached only for a value outside the enumerators, as each of them returns above.
    return "";
}

std::string GetClosedMessage(TransitionTarget target)
{
    if (target == EventLayer) // its stories lie on the coast
        return Hub<FunctionLocks>()->IsFunctionLock(MstLockFunctionEnum::PlayWorldQuest).Message;
    const MstEventTypeEnum event = GetEvent(target);
    // Of the targets that get this far, only MainStory has no event, and it is never closed.
    if (event == MstEventTypeEnum::Invalid)
        return "";
    // The lock is checked before the schedule, so a player who hasn't unlocked the event is told
    // about that, whatever its dates are.
    if (const auto lock = Hub<FunctionLocks>()->IsFunctionLock(event))
        return lock.Message;
    const auto times = EventWindows::GetEventTimeInfoList(false).GetInfoToRewardEndList(event);
    // The empty check must come first, since front() on an empty list is undefined. No entry at
    // all reads the same as an event that is announced but can't be played yet.
    if (times.empty() || times.front().IsInfoToPlay())
        return Message::Get(MstMessageTypeEnum::NotPlayableEventInfo);
    return times.front().IsPlayEndToRewardEnd() ? Message::Get(MstMessageTypeEnum::EventFinished) : "";
}

} // namespace App
