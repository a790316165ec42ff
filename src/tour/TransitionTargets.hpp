#pragma once
#include "core/App.hpp"
#include "core/SceneDefine.hpp"
#include "records/master/common.hpp"
#include "records/master/story_tour.hpp"

#include <vector>

namespace App
{

class StoryTourAssetPathGetter;

// Where more of a tour's points are had.
enum class TransitionTarget
{
    EventLayer,
    MainStory,
    Rescue,
    Escape,
    WallDefense
};

// In the order of their banners: one other event at most, and the main story when there is nothing else.
std::vector<TransitionTarget> GetTransitionTargets(const MstStoryTourDisplayRecord* display);
std::string GetBannerName(TransitionTarget target);
std::string GetBannerPath(
    const StoryTourAssetPathGetter& pictures, const std::vector<TransitionTarget>& targets, TransitionTarget target);

std::string GetClosedMessage(TransitionTarget target); // why that event can't be played; empty when it can

} // namespace App
