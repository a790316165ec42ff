// What is on offer at Lost Property. How often it may still be drawn is a rule that the server knows, too.
#pragma once
#include "core/App.hpp"
#include "data/queries/shop/GachaOffers.hpp"
#include "draws/GachaManager.hpp"
#include "records/master/player_style_names.hpp"
#include "records/user/item_names.hpp"

#include <string>

namespace App::GachaUtil
{

// ---- what the player has

Ref<GachaData> FindGachaData(int64_t gachaId, const QueryContext& context = {});
int64_t GetBarStamp(int64_t gachaId, const QueryContext& context = {});
int64_t GetGachaTicketNum(const MstGachaTicketRecord* ticket, const QueryContext& context = {});

std::string GetPayTenLimitButtonRibbonMessage(const MstGachaSetRecord* set, const QueryContext& context = {});

// ---- what is on offer

bool ContainsAvailableGachaSet(const MstGachaRecord* gacha, const QueryContext& context = {});
// The set that a button offers: a free one before a ticket's before one for Pearls. `payOnly`: for bought Pearls.
Ref<const MstGachaSetRecord> GetCurrentGacha(
    const GachaSets& sets, MstGachaLotTypeEnum lotType, bool payOnly, const QueryContext& context = {});

List<int64_t> GetPickupStyles(const MstGachaSetRecord* set, const MasterdataAccessor& master);
List<int64_t> GetPickupSpirits(const MstGachaSetRecord* set, const MasterdataAccessor& master);
bool IsKeyCharacter(int64_t gachaId, const MstPlayerStyleRecord* style, const MasterdataAccessor& master);
bool IsIncludedTrialPlayStyle(const GachaSets& sets, const QueryContext& context = {}); // in each of them
int64_t GetImageIdFromStyleId(int64_t styleId, const MasterdataAccessor& master); // with the fewest stars

// Whether a draw has filled the card of stamps. The player is told once for each gacha.
void CheckCollectedBarStamp(GachaManager::OpenSetting& setting, const MasterdataAccessor& master);

} // namespace App::GachaUtil
