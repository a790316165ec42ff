// Exchanges whose price rises with each one made.
#pragma once
#include "core/App.hpp"
#include "data/rules/QueryContext.hpp"
#include "records/master/gacha_names.hpp"
#include "records/master/shop_names.hpp"

namespace App
{

int64_t GetNeedNum(
    const MasterTable<MstShopExchangeRateRecord>& table, int64_t rateId, int64_t exchangedCount); // of the next one
int64_t GetExchangeableCount(const MasterTable<MstShopExchangeRateRecord>& table, int64_t rateId, int64_t haveCount,
    int64_t exchangedCount); // how many more it pays for

// Where a style can be had for stardust now.
Ref<const MstShopExchangeItemRecord> GetStarDustExchangeRecord(int64_t styleId, const QueryContext& context = {});

// Where what is found in an event is traded; 0 for nowhere.
int64_t GetExchangeId(const MasterTable<MstShopExchangeRecord>& table, MstEventTypeEnum eventType, int64_t eventId);

// The buttons of a gacha.
List<Ref<const MstGachaSetRecord>> GetRecords(const MasterTable<MstGachaSetRecord>& table, int64_t gachaId);

} // namespace App
