#pragma once
#include "core/App.hpp"
#include "records/user/item_model.hpp"
#include "records/user/profile.hpp"
#include "records/user/rescue.hpp"

namespace App
{

// What came of a rescue.
struct RescueResultData
{
    bool IsUpdateBestRanking = false;
    int64_t EventId = 0;
    int64_t ClearLayerId = 0, ClearFloorId = 0;
    Ref<RescueInfo> Info; // of the event, afterwards
    Ref<RescuePointDetail> PointDetail;
    List<Ref<RescueRequestUserDisplayData>> RescueeUserDisplayDatas; // who waited there
    List<Ref<ProfileDisplayData>> ProfileDisplayDatas; // of the rescued
    List<int64_t> RescuedUserIds;
    List<Ref<ItemModel>> RewardItemModels;
    Ref<Shared::ActivityData> ActivityData;

    List<Ref<ItemModel>> GetItemList(EnumTagType tagType) const;
    List<Ref<ItemModel>> GetDungeonRewardItemList() const; // what was found on the floor
    int64_t GetDungeonRewardGold() const; // in it
};

} // namespace App
