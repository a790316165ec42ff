#pragma once
#include "data/master/MasterdataAccessor.hpp"
#include "drama/file/DramaSceneData.hpp"
#include "records/protocol/story.hpp"

namespace Content
{

// The most that a player can report of a story, whichever ways were gone: every picture, flag, event, word with its
// highest level, and each knot as often as it is named. The server believes no more than that.
Shared::Ref<Shared::ProtocolReadDramaRequest> GetFullestReport(
    int64_t sceneId, const App::DramaSceneData& story, const Shared::MasterdataAccessor& master);

} // namespace Content
