/*
 * Carries out what players do with weapons, spirits, trinkets and magic stones. A handler
 * typically looks the piece up in command.User(), takes the costs with Take and hands an altered
 * copy to command.Change, which puts it into both the account and the answer. The account is
 * itself a copy that GameServer drops when the command is refused, so a handler may refuse after
 * it has already taken or changed something, and several checks below do come after the payment.
 * What must hold is that each failure ends in Refuse. AddGearCommands at the end registers the
 * handlers.
 */
#include "data/rules/common/Find.hpp"
#include "data/rules/common/LotsOf.hpp"
#include "data/rules/item/ItemModelExtensions.hpp"
#include "data/rules/item/Possession.hpp"
#include "data/rules/item/Prices.hpp"
#include "data/rules/spirit/CalcSpiritDismantle.hpp"
#include "data/rules/spirit/CalcSpiritLv.hpp"
#include "data/rules/spirit/SpiritGrowth.hpp"
#include "data/rules/weapon/CalcWeaponDismantle.hpp"
#include "data/rules/weapon/WeaponGrowth.hpp"
#include "data/rules/weapon/WeaponStoneSlots.hpp"
#include "data/user/Clone.hpp"
#include "data/user/UserDataExtensions.hpp"
#include "records/Lookups.hpp"
#include "records/master/common.hpp"
#include "records/master/item.hpp"
#include "records/master/magic_stone.hpp"
#include "records/master/spirit.hpp"
#include "records/master/weapon.hpp"
#include "records/protocol/gear.hpp"
#include "records/protocol/growth.hpp"
#include "records/user/gear.hpp"
#include "records/user/item_model.hpp"
#include "records/user/party.hpp"
#include "server/game/Items.hpp"
#include "server/game/Missions.hpp"

namespace Server
{

namespace
{

// Changes a copy of the piece that the item names, in the player's data and in the answer. False when it isn't there.
template <class F>
bool ChangePiece(Command& command, const ItemModel& item, F&& change)
{
    // Generic over the three kinds of pieces, so the caller's change has to compile for weapons,
    // spirits and accessories alike.
    const auto run = [&](auto list, const auto& held)
    {
        if (!held)
            return false;
        // Cloned first, so the held record stays as it was when change returns false.
        const auto piece = Clone(held);
        if (!change(*piece))
            return false;
        command.Change(list, piece);
        return true;
    };
    const int64_t id = UniqueIdxOf(item);
    switch (item.ItemType)
    {
    case MstItemTypeEnum::Weapon: return run(&UserData::Weapons, GetWeaponData(&command.User(), id));
    case MstItemTypeEnum::Spirit: return run(&UserData::Spirits, GetSpiritData(&command.User(), id));
    case MstItemTypeEnum::Accessory: return run(&UserData::Accessorys, GetAccessoryData(&command.User(), id));
    // Things that are merely counted, such as materials, have no single piece to change.
    default: return false;
    }
}

void Lock(Command& command, const ProtocolLockRequest& request, ProtocolLockResponse&)
{
    // All or nothing: when the third piece is missing, the refusal also undoes the first two.
    for (const auto& item : request.LockItems)
        if (!item
            || !ChangePiece(command, *item,
                [&](auto& piece)
                {
                    piece.IsLock = request.Lock;
                    return true;
                }))
            return command.Refuse("a piece isn't there");
}

bool IsTooRareToGo(const WeaponData& weapon, const MasterdataAccessor& master)
{
    // The rarity comes from the weapon's design record; a restriction above 0 keeps it from being
    // dismantled.
    const auto rarity = GetRarityId(master.Get<MstWeaponRecord>().Get(weapon.WeaponId), master);
    return FieldOf(rarity, &MstWeaponRarityRecord::DismantleRestriction) > 0;
}
bool IsTooRareToGo(const SpiritData& spirit, const MasterdataAccessor& master)
{
    // Goes by the rarity noted on the spirit when it was acquired, not by that of its design
    // record.
    const auto rarity = master.Get<MstSpiritRarityRecord>().Get(spirit.InitRarityWhenAcquisition);
    return FieldOf(rarity, &MstSpiritRarityRecord::InitRarityDismantleRestriction) > 0;
}

// What goes away comes back as materials; trinkets are sold.
void Dismantle(Command& command, const ProtocolItemDismantleRequest& request, ProtocolItemDismantleResponse& response)
{
    const MasterdataAccessor& master = command.Master();
    List<Ref<WeaponData>> weapons;
    auto spirits = List<Ref<SpiritData>>::Empty();
    int64_t gold = 0;
    for (const auto& item : request.DismantleItems)
    {
        // A null item counts as Invalid and is refused below, before *item is read for Take.
        const MstItemTypeEnum type = item ? item->ItemType : MstItemTypeEnum::Invalid;
        const int64_t piece = item ? UniqueIdxOf(*item) : 0;
        // The lookup has to come before Take, which removes the piece. The references kept here
        // still serve afterwards for rarity and yield.
        if (type == MstItemTypeEnum::Weapon)
            weapons.push_back(GetWeaponData(&command.User(), piece));
        else if (type == MstItemTypeEnum::Spirit)
            spirits.push_back(GetSpiritData(&command.User(), piece));
        else if (type != MstItemTypeEnum::Accessory)
            return command.Refuse("a piece that can't be taken apart");
        else if (const auto accessory = GetAccessoryData(&command.User(), piece))
            gold += GetRequired(master.Get<MstAccessoryRecord>(), accessory->AccessoryId)->SellingPrice;
        // Runs for all three kinds, and since it removes the piece, naming the same one twice
        // fails at the second.
        if (!Take(command, *item))
            return command.Refuse("a piece isn't there, or is locked");
    }
    // Applies to weapons and spirits; trinkets have no such limit here. That the pieces are
    // already taken does no harm, as the refusal brings them back.
    const auto isTooRare = [&master](const auto& piece) { return IsTooRareToGo(*piece, master); };
    if (std::ranges::any_of(weapons, isTooRare) || std::ranges::any_of(spirits, isTooRare))
        return command.Refuse("a piece is too rare to be taken apart");
    auto items = CalcWeaponDismantle::GetResult(master, weapons);
    // Absent stands for a failure, unlike a list that is merely empty.
    if (items.IsAbsent())
        return command.Refuse("a weapon can't be taken apart");
    for (const auto& item : CalcSpiritDismantle::CalcResult(master, spirits))
        items.push_back(item);
    // One entry for all trinkets: two that sell for 300 and 500 give 800 gold. Without trinkets
    // there is no entry of 0.
    if (gold)
        items.push_back(MakeRef<ItemModel>(MakeGold(gold)));
    if (!Give(command, items))
        return command.Refuse("the materials can't be given");
    response.UpdateItemList = items;
    // Counts pieces, not requests: three weapons in one go count as three. Trinkets don't count
    // for either mission.
    CountMissions(command, MstMissionActionTypeEnum::WeaponDis, int64_t(weapons.size()));
    CountMissions(command, MstMissionActionTypeEnum::SpiritDis, int64_t(spirits.size()));
}

// ---- weapons

// A steady hand makes sure that it succeeds, and isn't needed for what can't fail. A failure costs as much.
void UpgradeWeapon(
    Command& command, const ProtocolWeaponUpgradeRequest& request, ProtocolWeaponUpgradeResponse& response)
{
    const MasterdataAccessor& master = command.Master();
    const auto held = GetWeaponData(&command.User(), request.WeaponUniqueIndex);
    const auto recipe = master.Get<MstWeaponUpgradeRecipeRecord>().Get(request.RecipeId);
    // The client names the recipe, so it has to be the one for the weapon's present step: a weapon
    // at 3 needs a recipe whose WeaponUpgradeCnt is 3, and comes to 4. Otherwise the cheap recipe
    // of an early step would do for a late one.
    if (!held || !recipe || recipe->WeaponUpgradeCnt != held->UpgradeCnt || IsMaxUpgradeCnt(held, master))
        return command.Refuse("no such weapon or recipe");
    // In percent, with the player's bonus included, so support is decided by the rate that really
    // applies.
    const float rate = GetSuccessRateWithRankBonus(*recipe, command.Context());
    const bool isSupported = request.UseSupport && rate < 100;
    response.UseItemModels = GetUpgradeCosts({recipe});
    if (isSupported)
        response.UseItemModels.push_back(MakeRef<ItemModel>(
            ItemModel{.ItemType = MstItemTypeEnum::WeaponUpgradeSupport, .ItemId = 1, .ItemCount = 1}));
    // Costs of 0 are dropped, so that neither Take nor the answer meets an empty entry.
    std::erase_if(response.UseItemModels, [](const auto& item) { return item->ItemCount < 1; });
    // Paid before the draw, so that success and failure share the same payment.
    if (!Take(command, response.UseItemModels))
        return command.Refuse("it can't be paid");
    using Result = ProtocolWeaponUpgradeResponse::WeaponUpgradeResult;
    // At a rate of 40 a draw of 0.39 gives 39 and succeeds, while 0.5 gives 50 and fails. With
    // support nothing is drawn at all, so the generator doesn't move on.
    const bool isSuccess = isSupported || command.Game.Rand().NextDouble() * 100 < double(rate);
    response.UpgradeResult = isSuccess ? Result::UpgradeSuccess : Result::UpgradeFailed;
    if (isSuccess)
    {
        // A copy, because held is the record in the player's data; Change then puts the new one
        // in.
        const auto weapon = MakeRef<WeaponData>(*held);
        ++weapon->UpgradeCnt;
        command.Change(&UserData::Weapons, weapon);
        // A failed attempt counts for neither mission.
        CountMissions(command, MstMissionActionTypeEnum::WeaponUpgradeSuccess, 1);
        CountMissions(command, MstMissionActionTypeEnum::WeaponCategoryUpgradeSuccess, 1,
            FieldOf(GetWeaponRecord(held, master), &MstWeaponRecord::CategoryId));
    }
}

// Takes the pieces that the items name, which have to be different ones and not the one that they are spent on.
template <class T, class Find>
std::optional<List<Ref<T>>> TakeAll(
    Command& command, MstItemTypeEnum type, const List<Ref<ItemModel>>& items, int64_t base, Find find)
{
    auto pieces = List<Ref<T>>::Empty();
    for (const auto& item : items)
    {
        // The type is compared first, because the index is looked up among pieces of one kind
        // only.
        const auto piece = item && item->ItemType == type ? find(&command.User(), UniqueIdxOf(*item)) : nullptr;
        // Without the comparison with base a piece could be used up for its own improvement. Take
        // removes each piece at once, so the same one named again isn't found any more.
        if (!piece || piece->UniqueIdx == base || !Take(command, *item))
            return std::nullopt;
        pieces.push_back(piece);
    }
    // May be an empty list when no items were named, which callers have to test apart from
    // nullopt. After nullopt some pieces may already be gone, so the caller has to refuse.
    return pieces;
}

void BreakWeaponLimit(
    Command& command, const ProtocolWeaponLimitBreakRequest& request, ProtocolWeaponLimitBreakResponse&)
{
    const auto held = GetWeaponData(&command.User(), request.LimitBreakWeaponIdx);
    // Beyond the last limit twins still bring their upgrades.
    const bool isAtBest = IsMaxLimitBreakCnt(held) && IsMaxUpgradeCnt(held, command.Master());
    // Nothing is taken when the weapon is missing or can't gain any more, and both cases end in
    // the refusal below.
    const auto spent = held && !isAtBest
        ? TakeAll<WeaponData>(command, MstItemTypeEnum::Weapon, request.UseItemModels, held->UniqueIdx,
              [](const UserData* user, int64_t idx) { return GetWeaponData(user, idx); })
        : std::nullopt;
    // An empty list is refused, or the mission would count without a weapon being spent. Whether
    // the others are fit as material is checked after they were taken, which the refusal undoes.
    // held can be read here because spent has a value only if it exists.
    if (!spent || spent->empty()
        || !std::ranges::all_of(*spent, [&](const auto& weapon) { return IsLimitBreakMaterial(*held, *weapon); }))
        return command.Refuse("no such weapon, or others than its twins");
    // The result is worked out from all spent weapons together, yet the mission counts one,
    // however many they were.
    command.Change(&UserData::Weapons, GetLimitBroken(*held, *spent, command.Master()));
    CountMissions(command, MstMissionActionTypeEnum::WeaponLimitBreak, 1);
}

// ---- spirits

void UpgradeSpirit(Command& command, const ProtocolSpiritUpgradeRequest& request, ProtocolSpiritUpgradeResponse&)
{
    const MasterdataAccessor& master = command.Master();
    const auto held = GetSpiritData(&command.User(), request.UniqIdx);
    int64_t exp = 0, gold = 0;
    for (const auto& item : request.UseUpgradeMaterialList)
    {
        // The count is tested before it is used, since a negative one would take away experience
        // and gold cost.
        const auto material = item && item->ItemType == MstItemTypeEnum::SpiritMaterial && item->ItemCount >= 1
            ? master.Get<MstSpiritMaterialRecord>().Get(item->ItemId)
            : nullptr;
        if (!material || !Take(command, *item)) // which also bounds the count
            return command.Refuse("no such food");
        // Three of a food with 200 and two of one with 500 make 600 + 1000 = 1600. The gold adds
        // up alongside and is paid once, below.
        exp += material->Exp * item->ItemCount;
        gold += GetFeedingGold(*item, master);
    }
    const auto before = CalcSpiritLv::LvData::Convert(master, held, exp);
    // Without experience, or at the highest level, there is no result, so food isn't used up for
    // nothing.
    const auto after = before && exp && !before->IsLvMax() ? CalcSpiritLv::CalcLv(master, *before) : std::nullopt;
    // The gold is taken last, when it is clear that the spirit grows; if it doesn't suffice, the
    // refusal gives the food back, too.
    if (!after || !Take(command, MakeGold(gold)))
        return command.Refuse("it can't grow, or can't be paid");
    const auto spirit = MakeRef<SpiritData>(*held);
    // Writes the result into the copy, so the held spirit stays untouched until Change.
    after->Update(*spirit);
    command.Change(&UserData::Spirits, spirit);
    CountMissions(command, MstMissionActionTypeEnum::SpiritUpgradeSuccess, 1);
}

void BreakSpiritLimit(
    Command& command, const ProtocolSpiritLimitBreakRequest& request, ProtocolSpiritLimitBreakResponse&)
{
    const auto held = GetSpiritData(&command.User(), request.BaseSpiritIdx);
    // As with weapons, a spirit at its last limit spends nothing; here there is no exception for
    // what twins might still bring.
    const auto spent = held && !IsMaxLimitBreakCount(held)
        ? TakeAll<SpiritData>(command, MstItemTypeEnum::Spirit, request.MaterialSpiritIdxList, held->UniqueIdx,
              [](const UserData* user, int64_t idx) { return GetSpiritData(user, idx); })
        : std::nullopt;
    // Twins have the same SpiritId and haven't evolved: one with an EvolutionCnt of 1 is refused,
    // which keeps evolved spirits from being used up by mistake.
    if (!spent || spent->empty()
        || !std::ranges::all_of(
            *spent, [&](const auto& spirit) { return spirit->SpiritId == held->SpiritId && spirit->EvolutionCnt < 1; }))
        return command.Refuse("no such Glim, or others than its twins");
    // One limit break for the mission, whatever the number of spirits spent.
    command.Change(&UserData::Spirits, GetLimitBroken(*held, *spent, command.Now(), command.Master()));
    CountMissions(command, MstMissionActionTypeEnum::SpiritLimitBreak, 1);
}

void EvolveSpirit(Command& command, const ProtocolSpiritEvolutionRequest& request, ProtocolSpiritEvolutionResponse&)
{
    const MasterdataAccessor& master = command.Master();
    const auto held = GetSpiritData(&command.User(), request.BaseSpiritIdx);
    // The request names the stage to reach, not a number of steps. A stage at or below the present
    // one is refused, so the loop below runs at least once.
    if (!held || request.EvolutionCnt <= held->EvolutionCnt)
        return command.Refuse("no such Glim, or it has grown so far");
    const auto spirit = MakeRef<SpiritData>(*held);
    // Pays step by step: from 1 to 3 it takes the costs of stage 2 and then those of stage 3. A
    // stage without costs doesn't exist, which also ends the loop for a target that is far too
    // high. If the second step can't be paid, the first is undone with it.
    while (spirit->EvolutionCnt < request.EvolutionCnt)
    {
        const auto costs = GetEvolutionCosts(*spirit, spirit->EvolutionCnt + 1, master);
        if (costs.empty() || !Take(command, costs))
            return command.Refuse("no such step, or it can't be paid");
        ++spirit->EvolutionCnt;
    }
    // Put back once, after the last step, so the stages between don't reach the player's data.
    command.Change(&UserData::Spirits, spirit);
}

void RaiseSpiritMaxLv(Command& command, const ProtocolSpiritAddMaxLvRequest& request, ProtocolSpiritAddMaxLvResponse&)
{
    const MasterdataAccessor& master = command.Master();
    const auto held = GetSpiritData(&command.User(), request.BaseSpiritIdx);
    // One value for both the lookup and the payment, so what is checked is what gets taken.
    const ItemModel material{.ItemType = MstItemTypeEnum::SpiritAddMaxLvMaterial,
        .ItemId = request.UseMaterialId,
        .ItemCount = request.UseMaterialCnt};
    // The conditions are tested from left to right, and the two that take something come last. The
    // count has to be from 1 up to what the spirit can still gain: with room for three, a request
    // for four is refused rather than cut down. The gold depends on the material and its count.
    if (!held || !GetSpiritAddMaxLvMaterial(&material, master) || request.UseMaterialCnt < 1
        || request.UseMaterialCnt > GetCanAddMaxLvCount(held, command.Now(), master) || !Take(command, material)
        || !Take(command, MakeGold(GetFeedingGold(material, master))))
        return command.Refuse("it can't rise so far, or can't be paid");
    const auto spirit = Clone(held);
    // One step for each material: a spirit at 2 that is given 3 comes to 5.
    spirit->AddMaxLvCount += request.UseMaterialCnt;
    command.Change(&UserData::Spirits, spirit);
}

// ---- magic stones. The player's count of a kind holds those that are set into weapons, too.

int64_t CountSet(const UserData& user, int64_t stoneId)
{
    // Counts slots, not weapons: a stone that is in two slots of one weapon and in one of another
    // makes 3.
    int64_t count = 0;
    for (const auto& weapon : user.Weapons)
        count += std::ranges::count(weapon->MagicStoneIds, stoneId);
    return count;
}

// One of several rows, by their weights; 0 without any.
template <class Row>
int64_t Draw(Command& command, const MasterRowSet<Row>& rows, int64_t Row::* id)
{
    // Uses the game's generator, so a fixed luck or seed from a fault decides these draws as well.
    // The member pointer says which column of the row is the prize.
    const auto lots = LotsOf(rows, id);
    return lots.empty() ? 0 : LotteryUtil::WeightLottery(lots, command.Game.Rand()).Id;
}

// One more of a kind that is drawn.
Ref<ItemModel> GiveStone(Command& command, int64_t lotteryId)
{
    const int64_t stoneId = Draw(command, command.Master().Get<MstMagicStoneLotteryRecord>().Each(lotteryId),
        &MstMagicStoneLotteryRecord::MagicStoneId);
    const auto stone =
        MakeRef<ItemModel>(ItemModel{.ItemType = MstItemTypeEnum::MagicStone, .ItemId = stoneId, .ItemCount = 1});
    // 0 means that nothing was drawn, and then Give isn't tried. Callers have to turn null into a
    // refusal.
    return stoneId && Give(command, *stone) ? stone : nullptr;
}

void GenerateStones(
    Command& command, const ProtocolGenerateMagicStoneRequest& request, ProtocolGenerateMagicStoneResponse& response)
{
    // Limits the number of draws, and the length of the answer, that a single request can cause.
    constexpr int64_t MostAtOnce = 99;
    const auto recipe = command.Master().Get<MstMagicStoneGenerateRecipeRecord>().Get(request.RecipeId);
    if (!recipe || request.Count < 1 || request.Count > MostAtOnce)
        return command.Refuse("no such recipe, or too many at once");
    // The whole count is paid at once, before the first draw.
    if (!Take(command, GetStoneCosts(recipe, request.Count, command.Master())))
        return command.Refuse("it can't be paid");
    // Each stone is drawn by itself and gets its own entry with a count of 1, even if two are
    // alike. One that can't be given refuses the whole request, and so brings the payment back.
    for (int64_t i = 0; i < request.Count; ++i)
        if (const auto stone = GiveStone(command, recipe->LotteryId))
            response.GetItemList.push_back(stone);
        else
            return command.Refuse("a stone can't be given");
}

void RecycleStones(
    Command& command, const ProtocolRecycleMagicStoneRequest& request, ProtocolRecycleMagicStoneResponse& response)
{
    const MasterdataAccessor& master = command.Master();
    const auto recipe = master.Get<MstMagicStoneRecycleRecipeRecord>().Get(request.RecipeId);
    // The number has to fit exactly, so surplus stones aren't swallowed.
    if (!recipe || int64_t(request.MagicStoneDatas.size()) != recipe->ConsumeMagicStoneCount)
        return command.Refuse("no such recipe, or another number of stones");
    for (const auto& stone : request.MagicStoneDatas) // a copy each; its count is what the player had
    {
        const auto kind = stone ? master.Get<MstMagicStoneRecord>().Get(stone->MagicStoneId) : nullptr;
        // Takes one stone, then checks that enough are left for the slots. With three of a kind
        // and two of them set, the first leaves 2, which is enough; a second would leave 1 for two
        // slots and is refused. Going one by one lets the same kind come several times in a
        // request.
        if (!kind || kind->RarityId != recipe->ConsumeMagicStoneRarityId
            || !Take(command, ItemModel{.ItemType = MstItemTypeEnum::MagicStone, .ItemId = kind->Id, .ItemCount = 1})
            || GetPossession(&command.User(), MstItemTypeEnum::MagicStone, kind->Id)
                < CountSet(command.User(), kind->Id))
            return command.Refuse("a stone of another kind, or one that is in use");
    }
    if (!Take(command, *GetMeltingPrice(*recipe)))
        return command.Refuse("it can't be paid");
    // Two draws: the first picks a lottery from the recipe's set, the second, in GiveStone, picks
    // the stone from that lottery.
    const int64_t lottery = Draw(command, master.Get<MstMagicStoneLotterySetRecord>().Each(recipe->StoneLotterySetId),
        &MstMagicStoneLotterySetRecord::LotteryId);
    const auto stone = GiveStone(command, lottery);
    if (!stone)
        return command.Refuse("the stone can't be given");
    response.GetItemList = {stone};
    // Compares the ids of the rarities, so these have to rise with the rarity.
    const bool isBetter =
        master.Get<MstMagicStoneRecord>().Get(stone->ItemId)->RarityId > recipe->ConsumeMagicStoneRarityId;
    // A stone of the same or a lower rarity than those melted comes with some material as
    // compensation, if the recipe has any.
    if (recipe->CompensateMaterialCount > 0 && !isBetter)
    {
        const auto rest = MakeRef<ItemModel>(ItemModel{.ItemType = MstItemTypeEnum::MagicStoneMaterial,
            .ItemId = recipe->CompensateMaterialId,
            .ItemCount = recipe->CompensateMaterialCount});
        if (!Give(command, *rest))
            return command.Refuse("the rest can't be given");
        // Goes after the stone, so the stone stays the first entry of the answer.
        response.GetItemList.push_back(rest);
    }
}

void SetStones(Command& command, const ProtocolSetMagicStoneRequest& request, ProtocolSetMagicStoneResponse&)
{
    const MasterdataAccessor& master = command.Master();
    for (const auto& setting : request.MagicStoneSettings)
    {
        const auto held = setting ? GetWeaponData(&command.User(), setting->WeaponUniqueIndex) : nullptr;
        const auto kind = held ? master.Get<MstWeaponRecord>().Get(held->WeaponId) : nullptr;
        // The list has to cover the slots exactly: a weapon with three slots needs three ids, with
        // 0 for a slot that stays empty. A weapon that is down the shaft can't be changed.
        if (!kind || int(setting->MagicStoneIds.size()) != GetMagicStoneSlotNum(kind, master)
            || IsDownTheShaft(command, &PartyCharaData::WeaponUniqueIdx, held->UniqueIdx))
            return command.Refuse("no such weapon up here, or another number of stones");
        // A stone that stays where it is isn't tested against the slot's categories, so other
        // slots can be changed around it. The comparison with the size covers weapons whose list
        // is shorter than their slots.
        for (size_t slot = 0; slot < setting->MagicStoneIds.size(); ++slot)
            if (const int64_t stoneId = setting->MagicStoneIds[slot]; stoneId
                && (slot >= held->MagicStoneIds.size() || held->MagicStoneIds[slot] != stoneId) // not a new one
                && !TakesMagicStone(GetCanEquipMagicStoneCategoryIds(kind, int32_t(slot), master), stoneId, master))
                return command.Refuse("a stone of another kind than the slot's");
        const auto weapon = MakeRef<WeaponData>(*held);
        weapon->MagicStoneIds = setting->MagicStoneIds;
        // Takes effect at once for the lookups that follow, so when a weapon is named twice, the
        // later setting stands.
        command.Change(&UserData::Weapons, weapon);
    }
    // Checked after the loop, because a stone may move from one weapon to another: if the receiver
    // comes first, a single stone is counted twice for a moment. Possession includes stones that
    // are set, so it can be compared with the slots directly. Kinds that the request doesn't set
    // can't have become more, and need no check.
    for (const auto& setting : request.MagicStoneSettings) // once all have changed hands
        for (const int64_t stoneId : setting->MagicStoneIds)
            if (stoneId
                && CountSet(command.User(), stoneId)
                    > GetPossession(&command.User(), MstItemTypeEnum::MagicStone, stoneId))
                return command.Refuse("more stones than the player has");
    // True when the request holds no settings. Setting the same stones again does count as a
    // change.
    if (!command.Update())
        command.Refuse("nothing changes");
}

} // namespace

void AddGearCommands(GameServer& game)
{
    // The request type of each function decides its path, so a new handler needs just its name
    // here and the same form of signature. ForPlayers makes the server check the session first, so
    // command.Account is there when they run.
    game.ForPlayers(Lock, Dismantle, UpgradeWeapon, BreakWeaponLimit, UpgradeSpirit, BreakSpiritLimit, EvolveSpirit,
        RaiseSpiritMaxLv, GenerateStones, RecycleStones, SetStones);
}

} // namespace Server
