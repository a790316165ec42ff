#pragma once
#include "tools/content/stories/StoryNames.hpp"

#include <string>
#include <vector>

namespace Content
{

// What a story says wrongly, each with its file and line. The packer relies on a story without faults.
std::vector<std::string> CheckStory(const Shared::Json& story, int64_t id, const StoryNames& names);

} // namespace Content
