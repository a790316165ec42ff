#pragma once
#include "tools/content/stories/StoryNames.hpp"

#include <string>
#include <vector>

namespace Content
{

struct StoryReport // each with its file and line
{
    std::vector<std::string> Faults; // the packer relies on a story without any
    std::vector<std::string> Notes; // what may bore
};
StoryReport CheckStory(const Shared::Json& story, int64_t id, const StoryNames& names);

} // namespace Content
