#pragma once
#include "core/App.hpp"
#include "engine/Reply.hpp"
#include "records/user/item_model.hpp"

namespace App
{

// After something was given: when a ticket for a quest of the coast was among it, offers to go there at once, or tells
// when it can be played. 0 unless the player wants to.
Reply<int64_t> OfferTicketQuest(List<Ref<ItemModel>> items);

} // namespace App
