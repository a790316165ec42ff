#pragma once
#include "records/protocol/player.hpp"
#include "records/user/item_names.hpp"
#include "server/game/GameServer.hpp"

namespace Server
{

// The day's gifts for having come, into the present box; the next login of the day brings none. What the player is
// shown.
List<Ref<LoginBonusData>> GiveLoginBonuses(Command& command);
// The first stamp of the sheet that belongs to the player's rank in a new season, as the client is to hear of it; none
// when the rank has no sheet.
Ref<ItemModel> BeginSheetOfRank(Command& command);
// The next day of a pack that brings something every day: once a day, into the present box.
void GiveDayOfPack(Command& command, const PurchaseData& held);
// The title of a sheet, a pack, an event or a month of many hands, which lies with each gift, in the language that is
// asked for now. Any other text stays as it is.
Text TitleInLanguageOf(const GameServer& game, const Text& title);

} // namespace Server
