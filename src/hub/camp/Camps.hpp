#pragma once
#include "hub/camp/CampSetting.hpp"
#include "hub/drama/StoryProgress.hpp"
#include "hub/HubBase.hpp"
#include "records/user/item.hpp"
#include "records/user/rules.hpp"

namespace App
{

// The camp after a dungeon: its stories, and its pot.
class Camps : public virtual HubBase
{
public:
    Ref<CampSetting> CreateCampSetting(
        const Ref<CampData>& campData, List<int64_t> unlockDramaSceneIds, int64_t findFoodNum) const; // none: no camp
    bool IsForceCamp(int64_t worldLayerId) const; // the map waits: a page of the record book hasn't been read
    bool ExistUnreadDrama(MstDramaSceneTypeEnum sceneType, int64_t worldLayerId) const;
    List<Ref<FoodData>> GetHavingFoodDatas(int64_t worldLayerId) const;

    // What the story changes here is taken back when the server refuses.
    Reply<std::pair<Ref<StoryProgress::UnlockDramaResult>, Ref<CalcBond::Result>>> SendCampResult(
        Ref<DramaResult> dramaResult);
    Reply<Ref<CalcBond::Result>> SendCampCookingResult(int64_t cookingId, List<int64_t> charaIds);
};

} // namespace App
