/*
 * Runs the present box and the draws. Presents are filtered, copied for display and, when
 * received, replaced in the account by a record with a date. A draw goes through RunDraw, which
 * takes the price, lets Draw pick and give each lot, adds bonuses, counts uses and stamps, and
 * last checks the box. Sets that may be drawn again pass through LookOrTake first: a look runs on
 * a clone of the account with a remembered seed, and taking it replays that seed on the real one.
 * The remaining commands trade stamps and old tickets, open draws and tell the rates.
 */
#include "data/rules/common/FixedValueInt64.hpp"
#include "data/rules/common/LotteryUtil.hpp"
#include "data/rules/common/MstRewardRecordExtensions.hpp"
#include "data/rules/common/RandUtil.hpp"
#include "data/rules/common/ResCodes.hpp"
#include "data/rules/item/Prices.hpp"
#include "data/rules/player/StockDef.hpp"
#include "data/rules/quest/QuestConditions.hpp"
#include "data/rules/shop/GachaUtil.hpp"
#include "data/rules/time/SharedAppTimeUtil.hpp"
#include "data/user/Clone.hpp"
#include "data/user/ItemSubParams.hpp"
#include "records/master/common.hpp"
#include "records/master/gacha.hpp"
#include "records/master/item.hpp"
#include "records/protocol/gacha.hpp"
#include "records/protocol/present.hpp"
#include "records/user/chara.hpp"
#include "records/user/item.hpp"
#include "records/user/item_model.hpp"
#include "records/user/progress.hpp"
#include "server/game/Events.hpp"
#include "server/game/Items.hpp"
#include "server/game/LoginBonuses.hpp"

#include <algorithm>
#include <functional>
#include <set>

namespace Server
{

namespace
{

// ---- the present box

List<Ref<PresentInfo>> PresentsWaiting(const Command& command)
{
    // Holds the account's own records, not copies: ReceivePresents finds the entry to replace by
    // comparing with them, so they must not be altered.
    auto presents = List<Ref<PresentInfo>>::Empty();
    std::ranges::copy_if(command.Account->Presents, std::back_inserter(presents),
        [&command](const auto& present) { return IsWaiting(command, *present); });
    return presents;
}

// As the player reads them today: in another language perhaps, and with coppers for the money of an event that is over.
List<Ref<PresentInfo>> Translated(const Command& command, const List<Ref<PresentInfo>>& presents)
{
    auto translated = List<Ref<PresentInfo>>::Empty();
    for (const auto& present : presents)
    {
        // Message and item are changed on a copy, so the account keeps the present as it was sent.
        const auto& copy = translated.emplace_back(MakeRef<PresentInfo>(*present));
        copy->Message = TitleInLanguageOf(command.Game, present->Message);
        // What has been received is shown as it was then, since ReceivePresents stored its worth
        // of that day.
        if (copy->Item && !copy->ReceiveDate)
            copy->Item = MakeRef<ItemModel>(WorthNow(command, *copy->Item));
    }
    return translated;
}

void ListPresents(Command& command, const ProtocolGetPresentListRequest&, ProtocolGetPresentListResponse& response)
{
    response.PresentList = Translated(command, PresentsWaiting(command));
}

// Also what nobody took in time. What has left the box last stands first.
void ListReceived(
    Command& command, const ProtocolGetPresentHistoryRequest&, ProtocolGetPresentHistoryResponse& response)
{
    auto gone = command.Account->Presents;
    std::erase_if(gone, [&command](const auto& present) { return IsWaiting(command, *present); });
    // Stable, so presents that left at the same moment keep the order they have in the box.
    std::ranges::stable_sort(gone, std::greater(), [](const auto& present) { return GetLeaveTime(*present); });
    response.PresentList = Translated(command, gone);
    // These are the copies made by Translated; the status in the account isn't touched.
    for (const auto& present : response.PresentList)
        if (!present->ReceiveDate)
            present->Status = PresentStatusEnum::Expiration;
}

// Gear for which there is no room waits in the box, and so does what nobody can have just now, such as shells between
// two storms.
void ReceivePresents(
    Command& command, const ProtocolReceivePresentRequest& request, ProtocolReceivePresentResponse& response)
{
    response.ReceivedPresentList = List<Ref<PresentInfo>>::Empty();
    // Walks a list of its own, because the account's presents are replaced within the loop. An id
    // that isn't waiting, such as one received before, is passed over without a refusal.
    for (const auto& waiting : PresentsWaiting(command))
    {
        // The room is asked for again with each present, as those taken earlier in this loop may
        // have filled it.
        if (std::ranges::find(request.PresentUniqueIdxList, waiting->PresentUniqueIdx)
                == request.PresentUniqueIdxList.end()
            || !waiting->Item || !HasRoomFor(command, waiting->Item->ItemType))
            continue;
        const auto received = MakeRef<PresentInfo>(*waiting);
        received->Item = MakeRef<ItemModel>(WorthNow(command, *waiting->Item));
        // What can't be given now is left as it is and still waits; only after success is it
        // marked as received.
        if (!Give(command, *received->Item))
            continue;
        received->Status = PresentStatusEnum::Received;
        received->ReceiveDate = command.Now();
        // A new record takes the place of the old one, which stays unaltered for whoever still
        // holds it.
        std::ranges::replace(command.Account->Presents, waiting, received);
        response.ReceivedPresentList.push_back(received);
    }
    response.ReceivedPresentList = Translated(command, response.ReceivedPresentList);
    // Read again after the loop, so that it no longer holds what was just received.
    response.LatestPresentList = Translated(command, PresentsWaiting(command));
}

// ---- draws

// One draw: first how rare it is, then which.
class Draw
{
public:
    // One Draw serves a whole purchase: Run is called once for each lot, and Hits and Added grow
    // from call to call. Only references are kept, so the command, the set and the luck must
    // outlive it.
    Draw(Command& command, const MstGachaSetRecord& set, IRand& luck) : _command(command), _set(set), _luck(luck) {}

    List<Ref<ItemModel>> Hits = List<Ref<ItemModel>>::Empty(); // as the film shows them
    List<Ref<ItemModel>> Added = List<Ref<ItemModel>>::Empty(); // what came of them

    bool Run()
    {
        const MasterdataAccessor& master = _command.Master();
        // Coats and Glims share one pot. With weights of 10 and 40 for two sets of coats and 50
        // for one of Glims, half the draws bring a Glim. The SubId keeps the item type, which
        // tells below in which table the chosen id is to be looked up.
        std::vector<CommonWeightLotteryWithSubId> rarities;
        for (const auto& row : master.Get<MstGachaStyleRarityLotSetRecord>().Each(_set.StyleRarityLotSetId))
            rarities.push_back({{{row.Weight}, row.StyleLotSetId}, int64_t(MstItemTypeEnum::Style)});
        for (const auto& row : master.Get<MstGachaSpiritRarityLotSetRecord>().Each(_set.SpiritRarityLotSetId))
            rarities.push_back({{{row.Weight}, row.SpiritLotSetId}, int64_t(MstItemTypeEnum::Spirit)});
        if (rarities.empty())
            return false;
        // Each Run asks the luck twice, first here and then for the lot. A replayed seed gives the
        // same hits only as long as this order stays.
        const auto rarity = LotteryUtil::WeightLottery(rarities, _luck);
        // Here the SubId means something else: the reward for a duplicate, which only coats have.
        std::vector<CommonWeightLotteryWithSubId> lots;
        if (MstItemTypeEnum(rarity.SubId) == MstItemTypeEnum::Style)
            for (const auto& row : master.Get<MstGachaStyleLotSetRecord>().Each(rarity.Id))
                lots.push_back({{{row.Weight}, row.StyleLotId}, row.DuplicateReward});
        else
            for (const auto& row : master.Get<MstGachaSpiritLotSetRecord>().Each(rarity.Id))
                lots.push_back({{{row.Weight}, row.SpiritLotId}, 0});
        // Without lots there is nothing to choose from; RunDraw then refuses the whole draw.
        if (lots.empty())
            return false;
        const auto lot = LotteryUtil::WeightLottery(lots, _luck);
        return Take(MstItemTypeEnum(rarity.SubId), lot.Id, lot.SubId);
    }

private:
    bool Take(MstItemTypeEnum type, int64_t id, int64_t duplicateReward)
    {
        Hits.push_back(MakeRef<ItemModel>(ItemModel{.ItemType = type, .ItemId = id, .ItemCount = 1}));
        // The number is taken after the push, so the first hit is 1. Whatever comes of a hit gets
        // the same number, which ties the entries of Added to their hit even where the two lists
        // differ in length.
        const auto link = [number = int64_t(Hits.size())](ItemModel& item)
        { SetCommon(item, EnumSubParamType::GachaLinkNumber, number); };
        link(*Hits.back());
        Gifts gifts;
        // Hits keeps what was drawn, while WorthOf settles what is really given for it; `gifts`
        // gathers that.
        if (!Give(_command, *WorthOf(_command, Hits.back(), duplicateReward), &gifts))
            return false;
        for (const auto& item : gifts)
        {
            link(*item);
            Added.push_back(item);
        }
        return true;
    }

    Command& _command;
    const MstGachaSetRecord& _set;
    // The server's own, or one made from a seed when the draw can be repeated.
    IRand& _luck;
};

// A copy, so that callers can count on it and hand it to Change. A set never used or opened gets a
// fresh record that opens now; one that exists keeps its first OpenDateTime.
Ref<GachaData> UsesOf(const Command& command, int64_t gachaSetId) // a copy
{
    for (const auto& held : command.User().Gachas)
        if (held->GachaSetId == gachaSetId)
            return MakeRef<GachaData>(*held);
    return MakeRef<GachaData>(GachaData{.GachaSetId = gachaSetId, .OpenDateTime = command.Now()});
}

// What the prologue draws is free, and settled without the server.
bool IsOpen(const Command& command, const MstGachaRecord* gacha)
{
    // The start belongs to the time and the end doesn't: with an End of 12:00, a draw at exactly
    // 12:00 comes too late. A null gacha counts as closed.
    return gacha && gacha->TutorialFlag < 1 && gacha->Start <= command.Now() && command.Now() < gacha->End
        && IsQuestCleared(&command.User(), gacha->QuestId)
        && GachaUtil::GetGachaConditionResult(command.Master(), gacha->Id, &command.User())
        == GachaConditionResult::Valid;
}

// What comes on top: with the step that is next, with the payment, and with some coats.
bool GiveBonuses(Command& command, const MstGachaSetRecord& set, ProtocolCmdAppGachaMsgResponse& response)
{
    const MasterdataAccessor& master = command.Master();
    const auto option = GachaUtil::GetOption(&set, master);
    response.BonusItemList = List<Ref<ItemModel>>::Empty();
    // A set without options simply has nothing on top, which is no failure.
    if (!option)
        return true;
    const auto add = [&](int64_t rewardId)
    { response.BonusItemList.push_back(CreateItemModel(master.Get<MstRewardRecord>().Get(rewardId))); };
    // RunDraw calls this before it counts the new uses, so the next step is still the one that
    // this draw makes.
    const int64_t next = GachaUtil::GetStepUpInfo(&set, command.Context()).NextStepUpSubId;
    for (const auto& step : GachaUtil::GetStepUpRecords(option, master))
        if (step->SubId == next && step->RewardSetId > 0)
            for (const auto& row : master.Get<MstGachaOptionRewardSetRecord>().Each(step->RewardSetId))
                add(row.RewardId);
    for (const auto& row : master.Get<MstGachaOptionPurchaseBonusRecord>())
        if (row.Id == option->PurchaseBonusId)
            add(row.RewardId);
    // Goes by the hits, not by what came of them, so a coat that was turned into something else
    // still earns its bonus, and one drawn twice earns it twice.
    for (const auto& hit : response.GachaHitItemList)
        for (const auto& row : master.Get<MstGachaOptionObtainedBonusRecord>())
            if (row.Id == option->ObtainedBonusId && hit->ItemType == MstItemTypeEnum::Style
                && hit->ItemId == row.StyleId)
                add(row.RewardId);
    return Give(command, response.BonusItemList);
}

// `isForced` lifts just the refusal for a full present box at the end; time, price and the number
// of uses are checked regardless.
void RunDraw(Command& command, const MstGachaSetRecord& set, IRand& luck, bool isForced,
    ProtocolCmdAppGachaMsgResponse& response)
{
    const MasterdataAccessor& master = command.Master();
    const auto lastPresent = [&command]
    { return command.Account->Presents.empty() ? 0 : command.Account->Presents.back()->PresentUniqueIdx; };
    // Both are taken before anything is given, to tell at the end how many presents this draw has
    // put into the box.
    const int64_t before = lastPresent(), waiting = CountPresents(command);
    const auto entry = master.Get<MstGachaEntryRecord>().Get(set.EntryId);
    const auto gacha = master.Get<MstGachaRecord>().Get(set.GachaId);
    // IsOpen would turn this down too, but the player is to be told that the draw is over, with a
    // code of its own.
    if (gacha && gacha->End <= command.Now())
        return command.Refuse("the draw is over", ResCodeOver);
    // Pay stands last, so nothing is taken unless the draw exists, is open and has uses left.
    if (!entry || !IsOpen(command, gacha) || !GachaUtil::GetRemainGachaCount(&set, command.Context())
        || !Pay(command, *GetDrawPrice(set, master)))
        return command.Refuse("the draw isn't open, or can't be paid");
    Draw draw(command, set, luck);
    for (int32_t i = 0; i < GetLotCount(entry->LotType); ++i)
        if (!draw.Run())
            return command.Refuse("there is nothing to draw");
    response.GachaHitItemList = draw.Hits;
    response.AddItemList = draw.Added;
    if (!GiveBonuses(command, set, response))
        return command.Refuse("what comes on top can't be given");
    const auto uses = UsesOf(command, set.Id);
    // UseCount is for one day, TotalUseCount for good. After 10 yesterday and 30 in total, a draw
    // of ten lots today leaves 10 and 40.
    if (!SharedAppTimeUtil(command.Now()).IsTodayOrigin(uses->LastUseDateTime))
        uses->UseCount = 0;
    // Lots are counted, not purchases.
    uses->UseCount += GetLotCount(entry->LotType);
    uses->TotalUseCount += GetLotCount(entry->LotType);
    uses->LastUseDateTime = command.Now();
    command.Change(&UserData::Gachas, uses);
    if (set.BarStamp > 0)
    {
        // Stamps are held per GachaId, so the sets of one draw fill the same card. They are added
        // once per purchase, whatever the number of lots: 4 held and 2 from the set make 6.
        const auto stamps = MakeRef<GachaBarStampData>(GachaBarStampData{.GachaId = set.GachaId});
        for (const auto& held : command.User().GachaBarStamps)
            if (held->GachaId == set.GachaId)
                stamps->BarStamp = held->BarStamp;
        stamps->BarStamp += set.BarStamp;
        command.Change(&UserData::GachaBarStamps, stamps);
    }
    // Comes after the uses and stamps were changed, so that the answer includes them.
    response.UserData = command.Update();
    // New presents stand at the end with rising numbers: if the last was 41 and is now 44, three
    // were boxed.
    const int64_t boxed = lastPresent() - before;
    // With 98 waiting and room for 100, two more fit and three are refused. A draw that boxes
    // nothing passes even if the box is overfull.
    if (boxed > 0 && waiting + boxed > StockDef::GetPresentMaxNum() && !isForced)
        command.Refuse("the present box can't hold it", ResCodePresentBoxFull);
}

// Some may be drawn again and again: the player only looks, and the last luck counts once it is taken.
void LookOrTake(Command& command, const MstGachaSetRecord& set, const ProtocolCmdAppGachaMsgRequest& request,
    ProtocolCmdAppGachaMsgResponse& response)
{
    auto& redraws = command.Account->Redraws;
    if (request.ReDrawConfirm)
    {
        const auto last = redraws.find(set.Id);
        if (last == redraws.end())
            return command.Refuse("nothing was drawn yet");
        // The seed is read before the entry is erased, and erased before the draw, so that one
        // look can be taken once.
        RandUtil luck{uint64_t(last->second)};
        redraws.erase(last);
        return RunDraw(command, set, luck, true, response); // a full present box was told with the look
    }
    // Overwrites the seed of the look before. The luck is then made from the stored value, just as
    // it is when the draw is taken, so both start alike.
    redraws[set.Id] = command.Game.Rand().NextInt();
    RandUtil luck{uint64_t(redraws[set.Id])};
    // Price, gifts and uses fall on the clone; of a look, the player's account keeps only the
    // seed.
    Command look(command.Game, Clone(command.Account));
    RunDraw(look, set, luck, request.Force, response);
    // This tells of changes to the clone, which the player must not see as their own.
    response.UserData = nullptr;
    // A price that can't be paid or a full box thus shows with the look, before anything is taken.
    if (look.ResCode != ResCodeSuccess)
        command.Refuse(look.Refusal, look.ResCode);
}

void DrawGacha(Command& command, const ProtocolCmdAppGachaMsgRequest& request, ProtocolCmdAppGachaMsgResponse& response)
{
    const auto set = command.Master().Get<MstGachaSetRecord>().Get(request.GachaSetId);
    if (!set)
        return command.Refuse("no such draw");
    // Only sets marked for it are looked at first; the others are drawn for good at once, with the
    // server's own luck.
    if (GachaUtil::IsRedraw(set, command.Master()))
        return LookOrTake(command, *set, request, response);
    RunDraw(command, *set, command.Game.Rand(), request.Force, response);
}

void ExchangeStamps(
    Command& command, const ProtocolBarStampExchangeRequest& request, ProtocolBarStampExchangeResponse& response)
{
    const MasterdataAccessor& master = command.Master();
    const auto gacha = master.Get<MstGachaRecord>().Get(request.ExchangeId);
    // ExchangeId names the draw and its list of prizes alike; ExchangeSubId picks one from that
    // list.
    const auto prize = master.Get<MstGachaBarStampRecord>().Find(
        [&](const auto& row) { return row.Id == request.ExchangeId && row.SubId == request.ExchangeSubId; });
    const auto held = std::ranges::find_if(
        command.User().GachaBarStamps, [&](const auto& stamps) { return stamps->GachaId == request.ExchangeId; });
    // A draw without NeedStamp has no card to trade in; its prizes would otherwise cost nothing.
    if (!gacha || !prize || gacha->NeedStamp < 1 || held == command.User().GachaBarStamps.end()
        || (*held)->BarStamp < gacha->NeedStamp)
        return command.Refuse("no such prize, or too few stamps");
    // Copied before Change, which may replace the record that `held` points to. What is left over
    // stays: 12 stamps at a price of 10 leave 2.
    const auto stamps = MakeRef<GachaBarStampData>(*held->get());
    stamps->BarStamp -= gacha->NeedStamp;
    command.Change(&UserData::GachaBarStamps, stamps);

    const bool isStyle = prize->StyleId > 0;
    const auto item =
        MakeRef<ItemModel>(ItemModel{.ItemType = isStyle ? MstItemTypeEnum::Style : MstItemTypeEnum::Spirit,
            .ItemId = isStyle ? prize->StyleId : prize->SpiritId,
            .ItemCount = 1});
    Gifts gifts;
    if (!Give(command, *WorthOf(command, item, prize->StyleDuplicateReward), &gifts))
        return command.Refuse("the prize can't be given");
    // As with a draw, the prize itself is told apart from what really came of it, which may be the
    // reward for a duplicate.
    response.ExchangeItemList = {item};
    response.AddItemList = gifts;
}

// Tickets of draws that are over turn into others, or go.
void ExchangeExpiredTickets(
    Command& command, const ProtocolGachaTicketExchangeRequest&, ProtocolGachaTicketExchangeResponse& response)
{
    const MasterdataAccessor& master = command.Master();
    response.ExchangeItemList = List<Ref<ItemModel>>::Empty();
    // Goes through a copy of the list, because Take and Give change the tickets while it runs.
    for (const auto& held : List<Ref<GachaTicketData>>(command.User().GachaTickets))
    {
        const auto ticket = master.Get<MstGachaTicketRecord>().Get(held->TicketId);
        // The set with the same id as the ticket leads to the draw whose end decides whether the
        // ticket is old.
        const auto set = master.Get<MstGachaSetRecord>().Get(held->TicketId);
        const auto gacha = set ? master.Get<MstGachaRecord>().Get(set->GachaId) : nullptr;
        // Left alone are tickets whose draw is unknown or still to end, and those that have
        // neither a successor nor the flag to be deleted.
        if (!ticket || !gacha || command.Now() < gacha->End || held->ItemCount < 1
            || (!ticket->ExpiredTicketDeleteFlag && ticket->ExchangeTicketId <= 0))
            continue;
        const ItemModel old{
            .ItemType = MstItemTypeEnum::GachaTicket, .ItemId = held->TicketId, .ItemCount = held->ItemCount};
        if (!Take(command, old))
            return command.Refuse("an old ticket can't be taken");
        // No successor: the ticket is gone with nothing in return. Where there is one, it is given
        // whether or not the flag is set.
        if (ticket->ExchangeTicketId <= 0)
            continue;
        // The count is carried over, one for one: three old tickets become three new ones.
        const auto fresh = MakeRef<ItemModel>(old);
        fresh->ItemId = ticket->ExchangeTicketId;
        if (!Give(command, *fresh))
            return command.Refuse("a new ticket can't be given");
        response.ExchangeItemList.push_back(fresh);
    }
}

void OpenGachas(Command& command, const ProtocolGachaOpenRequest& request, ProtocolGachaOpenResponse&)
{
    // All are checked before the first record is written, so one closed draw stops the whole
    // request.
    for (const int64_t gachaId : request.GachaIdsList)
        if (!IsOpen(command, command.Master().Get<MstGachaRecord>().Get(gachaId)))
            return command.Refuse("a draw isn't open");
    for (const auto& set : command.Master().Get<MstGachaSetRecord>())
        if (std::ranges::find(request.GachaIdsList, set.GachaId) != request.GachaIdsList.end())
            command.Change(&UserData::Gachas, UsesOf(command, set.Id));
}

template <class Row>
int64_t SumOfWeights(const MasterTable<Row>& table, int64_t keyId)
{
    int64_t sum = 0;
    for (const auto& row : table.Each(keyId))
        sum += row.Weight;
    return sum;
}

// How likely each rarity is, in per cent with two decimals. Coats and Glims lie in one pot, of which `sum` is the
// whole.
template <class Row, class LotSet>
void AddRates(GachaConfirmInfo& info, const MasterTable<Row>& table, int64_t keyId, int64_t sum, MstItemTypeEnum type,
    LotSet lotSet)
{
    // Divides in whole numbers and so rounds down: a weight of 3 in a sum of 200 gives 150, which
    // is 1.50. Three equal weights give 33.33 each, 99.99 together. The column comes as a pointer
    // to member, as the two tables name it differently.
    for (const auto& row : table.Each(keyId))
        info.LotRarityInfoList.push_back(MakeRef<GachaLotRarityInfo>(GachaLotRarityInfo{.ItemType = type,
            .LotSetId = row.*lotSet,
            .RateStr = FixedValueInt64::OfHundredths(row.Weight * 10'000 / sum).ToString()}));
}

void ConfirmRates(
    Command& command, const ProtocolGachaConfirmInfoRequest& request, ProtocolGachaConfirmInfoResponse& response)
{
    const MasterdataAccessor& master = command.Master();
    response.GachaConfirmInfoList = List<Ref<GachaConfirmInfo>>::Empty();
    // The set merges ids asked for twice and sorts them, so the answers come in rising order of
    // ConfirmId, not as requested.
    for (const int64_t confirmId : std::set(request.ConfirmIds.begin(), request.ConfirmIds.end()))
    {
        const auto row = master.Get<MstGachaOptionConfirmRecord>().Get(confirmId);
        if (!row)
            return command.Refuse("no such rates");
        const auto info = MakeRef<GachaConfirmInfo>(GachaConfirmInfo{.ConfirmId = confirmId});
        // Taken over both tables before either is listed. With coats of 10 and 20 and Glims of 70,
        // the rates are 10, 20 and 70; a sum for each table alone would make each add up to 100.
        const int64_t sum = SumOfWeights(master.Get<MstGachaStyleRarityLotSetRecord>(), row->LotSetStyleRarityKeyId)
            + SumOfWeights(master.Get<MstGachaSpiritRarityLotSetRecord>(), row->LotSetSpiritRarityKeyId);
        AddRates(*info, master.Get<MstGachaStyleRarityLotSetRecord>(), row->LotSetStyleRarityKeyId, sum,
            MstItemTypeEnum::Style, &MstGachaStyleRarityLotSetRecord::StyleLotSetId);
        AddRates(*info, master.Get<MstGachaSpiritRarityLotSetRecord>(), row->LotSetSpiritRarityKeyId, sum,
            MstItemTypeEnum::Spirit, &MstGachaSpiritRarityLotSetRecord::SpiritLotSetId);
        response.GachaConfirmInfoList.push_back(info);
    }
}

} // namespace

void AddGachaCommands(GameServer& game)
{
    game.ForPlayers(ListPresents, ListReceived, ReceivePresents, DrawGacha, ExchangeStamps, ExchangeExpiredTickets,
        OpenGachas, ConfirmRates);
}

} // namespace Server
