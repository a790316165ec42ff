/*
 * Works out which gachas to offer from the master table, the player's progress, the time and the
 * tickets held. One pass fills two lists, all offers and those awaiting a redraw, and a single
 * redraw is enough for the second list to replace the first.
 */
#include "data/queries/shop/GachaOffers.hpp"

#include "data/queries/shop/MstShopExchangeRecordExtensions.hpp"
#include "data/rules/common/Find.hpp"
#include "data/rules/map/CalcMapOpen.hpp"
#include "data/rules/quest/QuestConditions.hpp"
#include "data/user/UserDataExtensions.hpp"
#include "records/master/gacha.hpp"
#include "records/master/map.hpp"
#include "records/user/item.hpp"
#include "records/user/progress.hpp"

#include <algorithm>

namespace App::GachaUtil
{

bool IsPaidBy(const MstGachaSetRecord* set, MstGachaPayTypeEnum payType, const MasterdataAccessor& master)
{
    const auto entry = GetEntry(set, master);
    return entry && entry->PayType == payType;
}

int64_t GetGachaTicketNum(const MstGachaSetRecord* set, const QueryContext& context)
{
    const UserData* user = context.User();
    // A ticket belongs to one button: its TicketId is the id of the gacha set, not of the gacha.
    const GachaTicketData* held = set && user
        ? FindFirst(user->GachaTickets, [&](const auto& ticket) { return ticket.TicketId == set->Id; })
        : nullptr;
    return held ? held->ItemCount : 0;
}

CurrentGachas GetCurrentGachaIds(const QueryContext& context)
{
    CurrentGachas all{.Ids = List<int64_t>::Empty()}, redraws{.Ids = List<int64_t>::Empty(), .IsRedraw = true};
    const UserData* user = context.User();
    if (!user)
        return all;
    // Worked out once before the loop, since isReached may consult it for every gacha.
    const auto openMaps = CalcMapOpen::CalcMapOpenExec(context, *user, context.Now());
    const auto isReached = [&](int64_t worldLayerId)
    {
        // A layer id of 0 or below asks for nothing. Otherwise it is enough that the player has
        // data for the layer or that an open map lies in it.
        return worldLayerId <= 0 || GetWorldLayerData(user, worldLayerId)
            || FindFirst(openMaps, [&](const auto& map) { return map.WorldLayerId == worldLayerId; });
    };
    for (const auto& gacha : context.Master.Get<MstGachaRecord>())
    {
        // The table may repeat an id. A repeat is skipped only if an earlier row was accepted, so
        // a later row can still qualify where the first failed.
        if (gacha.Id < 1 || std::ranges::count(all.Ids, gacha.Id) || gacha.TutorialFlag > 0
            || !IsQuestCleared(user, gacha.QuestId) || !isReached(gacha.WorldLayerId)
            || !context.IsWithinPeriod(gacha.Start, gacha.End))
            continue;
        const auto display = context.Master.Get<MstGachaDisplayRecord>().Get(gacha.DisplayId);
        const bool isForced = FieldOf(display, &MstGachaDisplayRecord::ForceDisplayFlag) != 0;
        for (const auto& set : GetRecords(context.Master.Get<MstGachaSetRecord>(), gacha.Id))
        {
            // Buttons paid by ticket need at least one ticket, unless the display record forces
            // them to be shown.
            if (!isForced && IsPaidBy(set, MstGachaPayTypeEnum::GachaTicket, context)
                && GetGachaTicketNum(set, context) < 1)
                continue;
            all.Ids.push_back(gacha.Id);
            if (IsRedraw(set, context))
                redraws.Ids.push_back(gacha.Id);
            // The first usable button settles the gacha, including whether it counts as a redraw.
            // Without this the id would be added once per button.
            break;
        }
    }
    return redraws.Ids.empty() ? all : redraws;
}

} // namespace App::GachaUtil
