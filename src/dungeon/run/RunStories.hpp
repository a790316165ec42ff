#pragma once
#include "dungeon/run/RunBase.hpp"

namespace App
{

// Stories and lessons on the way, and the words that were learned.
class RunStories : public virtual RunBase
{
public:
    Routine UpdateDramaWait(int64_t dramaSceneId, bool isPlayDeactive) override;
    Routine UpdateTutorialWait(MstTutorialTypeEnum tutorial) override;

    static bool CheckShowKeywordList(bool firstClear, const CampData* camp, int64_t dungeonId, int64_t worldLayerId);
    Routine UpdateShowKeyword();
};

} // namespace App
