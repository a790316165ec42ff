/*
 * Answers questions about gachas from two sources: the master records, which say what is on offer,
 * and the player's data, which says what has been used or collected. A gacha has several sets, a
 * set leads to its entry, option and rarities, and a rarity leads to the styles or spirits in it.
 * Most functions walk down that chain and only read. CheckCollectedBarStamp is the exception, as
 * it changes the setting and the stored preferences.
 */
#include "draws/GachaUtil.hpp"

#include "data/queries/event/MstTrialPlaySetRecordExtensions.hpp"
#include "data/queries/map/MstWorldLayerRecordExtensions.hpp"
#include "data/queries/shop/MstShopExchangeRecordExtensions.hpp"
#include "data/rules/common/Find.hpp"
#include "data/rules/common/Sorted.hpp"
#include "data/user/UserDataExtensions.hpp"
#include "records/master/gacha.hpp"
#include "records/master/map.hpp"
#include "records/master/message_ids.hpp"
#include "records/master/player_style.hpp"
#include "records/user/item.hpp"
#include "storage/AppPrefs.hpp"

#include <algorithm>
#include <set>

namespace App::GachaUtil
{

namespace
{

// The first record of a list of the player's.
template <class T, class Key>
Ref<T> FindOwn(
    const QueryContext& context, List<Ref<T>> UserData::* list, Key T::* key, std::type_identity_t<Key> value)
{
    // Without a user, as without a match, the result is null, and callers read fields from it
    // through FieldOf.
    if (const UserData* user = context.User())
        for (const auto& record : user->*list)
            if (record && record.get()->*key == value)
                return record;
    return nullptr;
}

// What is featured of one kind: styles or spirits.
template <class RaritySet, class LotSet>
List<int64_t> GetPickups(const MstGachaSetRecord* set, const MasterdataAccessor& master,
    int64_t MstGachaSetRecord::* rarities, int64_t MstGachaOptionConfirmRecord::* confirmedRarities,
    int64_t RaritySet::* lots, int64_t LotSet::* lotId)
{
    // Ids are gathered from the set's own rarities first and then from those of its confirm
    // option. An id that is in both is listed twice, so callers should test for presence and not
    // rely on the size.
    auto ids = List<int64_t>::Empty();
    const auto add = [&](int64_t raritySetId)
    {
        // Rarities are searched by their Id column, since several rows form one rarity set. Rows
        // count only if they are flagged as featured, and an id of 0 adds nothing.
        for (const auto& rarity : master.Get<RaritySet>().Each(&RaritySet::Id, raritySetId))
            if (raritySetId > 0 && rarity.PickupFlag > 0)
                for (const auto& lot : master.Get<LotSet>().Each(rarity.*lots))
                    ids.push_back(lot.*lotId);
    };
    add(FieldOf(set, rarities));
    const int64_t confirmId = FieldOf(GetOption(set, master), &MstGachaOptionRecord::ConfirmId);
    if (confirmId > 0)
        add(FieldOf(master.Get<MstGachaOptionConfirmRecord>().Get(confirmId), confirmedRarities));
    return ids;
}

} // namespace

// ---- what the player has

Ref<GachaData> FindGachaData(int64_t gachaId, const QueryContext& context)
{
    // The player's data is kept by set, not by gacha, so the gacha's sets are tried in turn and
    // the first one with data wins.
    for (const auto& set : GetRecords(context.Master.Get<MstGachaSetRecord>(), gachaId))
        if (auto data = FindOwn(context, &UserData::Gachas, &GachaData::GachaSetId, set->Id))
            return data;
    return nullptr;
}

int64_t GetBarStamp(int64_t gachaId, const QueryContext& context)
{
    return FieldOf(FindOwn(context, &UserData::GachaBarStamps, &GachaBarStampData::GachaId, gachaId),
        &GachaBarStampData::BarStamp);
}

int64_t GetGachaTicketNum(const MstGachaTicketRecord* ticket, const QueryContext& context)
{
    // A ticket shares its id with the set that it pays for, so the id leads straight to that set.
    return ticket ? GetGachaTicketNum(context.Master.Get<MstGachaSetRecord>().Get(ticket->Id), context) : 0;
}

std::string GetPayTenLimitButtonRibbonMessage(const MstGachaSetRecord* set, const QueryContext& context)
{
    const auto entry = GetEntry(set, context);
    const auto limit = GetUseLimit(GetOption(set, context), context);
    const int64_t left = GetRemainGachaCount(set, context);
    // The number left is told only for a draw of ten for bought gems whose total limit is above 1
    // and not used up. With a limit of 3 and 2 left, the text is the remaining count for 2
    // followed by the counting word. With a limit of 1 it is the first-time message.
    if (!entry || entry->LotType != MstGachaLotTypeEnum::Ten || entry->PayType != MstGachaPayTypeEnum::PayGem || !limit
        || limit->LimitType != MstGachaLotLimitTypeEnum::Total || limit->LimitCount <= 1 || left <= 0)
        return context.Message(MstMessageTypeEnum::GachaPayTenLimitFirstTime);
    return context.Message(MstMessageTypeEnum::RemainingCount, {left}) + context.Message(MstMessageTypeEnum::Count);
}

// ---- what is on offer

bool ContainsAvailableGachaSet(const MstGachaRecord* gacha, const QueryContext& context)
{
    return gacha
        && std::ranges::any_of(GetRecords(context.Master.Get<MstGachaSetRecord>(), gacha->Id),
            [&](const auto& set)
            {
                // A set paid by ticket counts even when no draws remain. For the others the test
                // is against 0, not for a positive number.
                return IsPaidBy(set, MstGachaPayTypeEnum::GachaTicket, context)
                    || GetRemainGachaCount(set, context) != 0;
            });
}

Ref<const MstGachaSetRecord> GetCurrentGacha(
    const GachaSets& sets, MstGachaLotTypeEnum lotType, bool payOnly, const QueryContext& context)
{
    using enum MstGachaPayTypeEnum;
    // One slot for each way to pay. The loop fills them in a single pass, and the order of
    // preference is applied at the end, so the order of the sets matters only within a slot.
    Ref<const MstGachaSetRecord> free, ticket, gems, bought, unlimited;
    const auto keepFirst = [](auto& kept, const auto& set)
    {
        if (!kept)
            kept = set;
    };
    for (const auto& set : sets)
    {
        const auto entry = GetEntry(set, context);
        if (!entry || entry->LotType != lotType)
            continue;
        // No continue here: a set that costs nothing can also be the first of its pay type and
        // fill a second slot.
        if (entry->UseCount == 0)
            keepFirst(free, set);
        if (entry->PayType == GachaTicket)
            keepFirst(ticket, set);
        if (entry->PayType == PayOrFreeGem)
            keepFirst(gems, set);
        if (entry->PayType != PayGem)
            continue;
        keepFirst(bought, set);
        if (!payOnly || lotType != MstGachaLotTypeEnum::Ten)
            continue;
        // Matters only for tens with bought gems. Given an unlimited set and then a limited one
        // with 1 draw left, the first is kept aside and the second returned at once. A limited set
        // that is used up is passed over, so the unlimited one comes back.
        if (GetUseCountLimit(set, context) == Unlimited)
            unlimited = set;
        else if (GetRemainGachaCount(set, context) >= 1)
            return set; // goes before those that stay
    }
    // Null if no set fits. For tens, sets without a limit are the only ones that can be left at
    // this point.
    if (payOnly)
        return lotType == MstGachaLotTypeEnum::Ten ? unlimited : bought;
    return free ? free : ticket ? ticket : gems;
}

List<int64_t> GetPickupStyles(const MstGachaSetRecord* set, const MasterdataAccessor& master)
{
    return GetPickups(set, master, &MstGachaSetRecord::StyleRarityLotSetId,
        &MstGachaOptionConfirmRecord::LotSetStyleRarityKeyId, &MstGachaStyleRarityLotSetRecord::StyleLotSetId,
        &MstGachaStyleLotSetRecord::StyleLotId);
}

List<int64_t> GetPickupSpirits(const MstGachaSetRecord* set, const MasterdataAccessor& master)
{
    return GetPickups(set, master, &MstGachaSetRecord::SpiritRarityLotSetId,
        &MstGachaOptionConfirmRecord::LotSetSpiritRarityKeyId, &MstGachaSpiritRarityLotSetRecord::SpiritLotSetId,
        &MstGachaSpiritLotSetRecord::SpiritLotId);
}

bool IsKeyCharacter(int64_t gachaId, const MstPlayerStyleRecord* style, const MasterdataAccessor& master)
{
    // An id below 1 or a missing style ends in null, and so in false, without a lookup.
    const auto gacha = gachaId < 1 || !style ? nullptr : master.Get<MstGachaRecord>().Get(gachaId);
    return gacha && IsWorldLayerKeyCharacter(master, gacha->KeyCharacterWorldLayerId, style->CharaId);
}

bool IsIncludedTrialPlayStyle(const GachaSets& sets, const QueryContext& context)
{
    const MasterdataAccessor& master = context;
    // Gathered once as a set of style ids, so that each lot below needs only one quick search.
    std::set<int64_t> trials;
    for (const auto& step : GetPlayableTrialPlayRecord(context))
        if (const auto trial = master.Get<MstTrialPlaySetRecord>().Get(step->Id))
            trials.insert(trial->StyleId);
    const auto hasTrial = [&](const auto& set)
    {
        for (const auto& rarity : master.Get<MstGachaStyleRarityLotSetRecord>().Each(set->StyleRarityLotSetId))
            for (const auto& lot : master.Get<MstGachaStyleLotSetRecord>().Each(rarity.StyleLotSetId))
                if (trials.contains(lot.StyleLotId))
                    return true;
        return false;
    };
    // all_of is true for an empty list, so no sets at all must be ruled out separately.
    return !trials.empty() && !sets.empty() && std::ranges::all_of(sets, hasTrial);
}

int64_t GetImageIdFromStyleId(int64_t styleId, const MasterdataAccessor& master)
{
    // Sorted by rarity in ascending order, so the front is the image with the lowest one. A style
    // without images gives 0.
    const auto images = Sorted(FindAllBy(master.Get<MstPlayerImageRecord>(), &MstPlayerImageRecord::StyleId, styleId),
        &MstPlayerImageRecord::RarityId);
    return images.empty() ? 0 : images.front()->Id;
}

// Sets BarStampCollected at most once per gacha on this device, as the ids already told are stored
// in AppPrefs.
void CheckCollectedBarStamp(GachaManager::OpenSetting& setting, const MasterdataAccessor& master)
{
    setting.BarStampCollected = false;
    const int64_t gachaId = FieldOf(setting.GachaSetRecord, &MstGachaSetRecord::GachaId);
    const int64_t needed = FieldOf(master.Get<MstGachaRecord>().Get(gachaId), &MstGachaRecord::NeedStamp);
    // A gacha that is missing or needs no stamps stops here. With 10 needed, 9 stamps stop here as
    // well, and 10 or more go on.
    if (needed < 1 || setting.AfterBarStamp < needed)
        return;
    auto told = AppPrefs::GetNoticedBarStampCollectedGachaIds();
    if (std::ranges::count(told, gachaId))
        return;
    // Stored together with raising the flag, not when the message appears. A second call for the
    // same gacha finds the id and leaves the flag false.
    told.push_back(gachaId);
    AppPrefs::SetNoticedBarStampCollectedGachaIds(told);
    setting.BarStampCollected = true;
}

} // namespace App::GachaUtil
