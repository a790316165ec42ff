#pragma once
#include "core/App.hpp"
#include "engine/Coroutine.hpp"
#include "records/user/item_model.hpp"

namespace App
{

// After something was given: when a ticket for a quest of the coast was among it, offers to go there at once, or tells
// when it can be played. `questId` stays 0 unless the player wants to.
Routine OfferTicketQuest(List<Ref<ItemModel>> items, Answer<int64_t> questId);

} // namespace App
