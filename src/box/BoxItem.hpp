#pragma once
#include "core/App.hpp"
#include "records/master/event.hpp"
#include "records/user/item.hpp"
#include "records/user/item_model.hpp"

#include <vector>

namespace App
{

// A prize of a lucky box.
struct BoxItem
{
    Ref<const MstEventGachaLotSetRecord> LotSetRecord;
    Ref<App::ItemModel> ItemModel;
    int64_t RemainCount = 0;
};

// What the player's box holds.
std::vector<BoxItem> GetBoxItems(const MstEventGachaRecord* gacha, const EventGachaData& player);
// The same for any kind of box: none are left in one that was opened before, all in one that is still to come.
std::vector<BoxItem> GetBoxItems(
    const MstEventGachaRecord* gacha, const EventGachaData& player, const MstEventGachaBoxPatternRecord& pattern);

std::string GetCurrentCountText(const EventGachaData& player); // "Box 3"

// The kinds of boxes in their order, and which of them the player has now; past the last one for none.
struct BoxPatterns
{
    List<Ref<const MstEventGachaBoxPatternRecord>> Patterns;
    size_t Current = 0;
};
BoxPatterns GetBoxPatterns(const MstEventGachaRecord* gacha, int64_t boxCount);

} // namespace App
