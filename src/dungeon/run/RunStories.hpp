#pragma once
#include "dungeon/run/RunBase.hpp"
#include "hub/drama/DramaSetting.hpp"
#include "hub/dungeon/DungeonRewards.hpp"

namespace App
{

// Stories and lessons on the way, and the words that were learned.
class RunStories : public virtual RunBase
{
public:
    Routine UpdateDramaWait(int64_t dramaSceneId, bool isPlayDeactive) override; // nothing for an unknown one
    Routine UpdateTutorialWait(MstTutorialTypeEnum tutorial) override;

    // Only a first visit leads to the list, and not once the town is done.
    static bool CheckShowKeywordList(bool firstClear, const CampData* camp, int64_t dungeonId, int64_t worldLayerId);
    Routine UpdateShowKeyword();

private:
    Reply<Ref<DramaResult>> PlayDrama(Ref<DramaSetting> setting);
    void RecoverParty(int64_t addHpRate, int64_t addOdValue); // in hundredths of all hit points, and in points
    Routine TellOfBonds(DungeonRewards::DungeonDramaResult gained, Ref<DramaResult> result);
};

} // namespace App
