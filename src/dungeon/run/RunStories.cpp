#include "dungeon/run/RunStories.hpp"

namespace App
{

Routine RunStories::UpdateDramaWait(int64_t, bool) { return {}; } // to come
Routine RunStories::UpdateTutorialWait(MstTutorialTypeEnum) { return {}; } // to come
bool RunStories::CheckShowKeywordList(bool, const CampData*, int64_t, int64_t) { return {}; } // to come
Routine RunStories::UpdateShowKeyword() { return {}; } // to come

} // namespace App
