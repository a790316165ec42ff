#pragma once
#include "core/App.hpp"
#include "data/master/MasterdataAccessor.hpp"
#include "records/master/common_names.hpp"
#include "records/user/item_model_names.hpp"

namespace App
{

// What a party carries out of a dungeon, as far as it has come.
struct DungeonRewardInfo
{
    struct TreasureNumInfo
    {
        int64_t TreasureModelId = 0; // the chest that stands for it
        int64_t ItemId = 0;
        int32_t Num = 0;
        MstItemTypeEnum ItemType{};
    };
    struct TreasureInfo // weapons count together by their chest, other things by their kind as well
    {
        List<TreasureNumInfo> NumInfos;

        void Add(int64_t treasureModelId, const ItemModel& item, int32_t num,
            const MasterdataAccessor& master = MasterdataAccessor::Instance());
        int32_t GetTotalNum() const; // of weapons
        int32_t GetNum(MstItemTypeEnum itemType) const;
        // Of those of that kind, the chest that is shown first; 0 without any.
        int64_t GetMaxDisplayOrderModelId(
            MstItemTypeEnum itemType, const MasterdataAccessor& master = MasterdataAccessor::Instance()) const;
    };

    TreasureInfo Treasure;
    int64_t FreeGold = 0; // picked up
    int64_t EventItemNum = 0;
};

} // namespace App
