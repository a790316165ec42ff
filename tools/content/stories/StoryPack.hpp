#pragma once
#include "drama/file/DramaSceneData.hpp"
#include "tools/content/stories/StoryNames.hpp"

namespace Content
{

// A story as people write it, as the commands that play it. Throws with file and line where it makes no sense;
// hovra-content check finds what it can say wrongly besides.
Shared::Ref<App::DramaSceneData> PackStory(
    const Shared::Json& story, int64_t id, const StoryNames& names, const std::string& language);

} // namespace Content
