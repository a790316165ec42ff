/*
 * Turns a walk through a dungeon into lasting changes of the player's data. BeginRun draws the
 * whole lottery, puts it with a fresh key into the account's run and hands both to the client.
 * PayRun later takes the client's account of what happened, looks it up in that stored lottery and
 * pays fights, chests and picked up things through GiveLoot, which caps gold and dismantles
 * weapons. Experience goes through PayExp, which works on the crew that GetCrew puts together.
 * SetOut has to come before the paying, since it fixes the levels and the shared RunLimit that
 * gold and spirit experience are taken from.
 */
#include "server/game/Runs.hpp"

#include "data/rules/chara/CalcBond.hpp"
#include "data/rules/chara/CalcCharaLv.hpp"
#include "data/rules/common/BitUtil.hpp"
#include "data/rules/common/FieldOf.hpp"
#include "data/rules/common/Find.hpp"
#include "data/rules/common/MstRewardRecordExtensions.hpp"
#include "data/rules/dungeon/CalcDungeonLottery.hpp"
#include "data/rules/dungeon/DungeonRewards.hpp"
#include "data/rules/event/ContributionRanks.hpp"
#include "data/rules/item/ItemModelExtensions.hpp"
#include "data/rules/item/Possession.hpp"
#include "data/rules/item/Prices.hpp"
#include "data/rules/map/DestinyEndings.hpp"
#include "data/rules/party/FixedParty.hpp"
#include "data/rules/player/NewCast.hpp"
#include "data/rules/spirit/CalcSpiritLv.hpp"
#include "data/rules/weapon/CalcWeaponDismantle.hpp"
#include "data/rules/weapon/WeaponGrowth.hpp"
#include "data/user/DungeonExploringExtensions.hpp"
#include "data/user/UserDataExtensions.hpp"
#include "records/Lookups.hpp"
#include "records/master/chara.hpp"
#include "records/master/destiny.hpp"
#include "records/master/dungeon.hpp"
#include "records/master/dungeon_drop.hpp"
#include "records/master/event.hpp"
#include "records/master/item.hpp"
#include "records/master/map.hpp"
#include "records/master/player_style.hpp"
#include "records/master/quest.hpp"
#include "records/master/weapon.hpp"
#include "records/user/chara.hpp"
#include "records/user/gear.hpp"
#include "records/user/item.hpp"
#include "records/user/party.hpp"
#include "records/user/rescue.hpp"
#include "server/game/Missions.hpp"

#include <algorithm>
#include <set>

namespace Server
{

namespace
{

constexpr size_t MostSpots = 64; // of one dungeon where something lies about; more than any has

// Weapons of few stars are taken apart where they are found, if the player wants that in this town.
List<Ref<ItemModel>> GetAutoDismantled(const Command& command, const Battleground& where, const ItemModel& found)
{
    const int64_t rarity =
        FieldOf(GetWorldLayerData(&command.User(), where.WorldLayerId), &WorldLayerData::AutoDismantleWeaponRarityId);
    // Anything but a weapon leaves this empty, and the empty list returned below tells GiveLoot to
    // hand the thing over as it is.
    const auto weapon =
        found.ItemType == MstItemTypeEnum::Weapon ? MakeWeapon(command.Master(), found) : Ref<WeaponData>();
    // The player's setting is the highest rarity still taken apart: with 2, a weapon of rarity 2
    // becomes scrap and one of 3 is kept.
    if (!weapon || GetWeaponRecord(weapon, command.Master())->RarityId > rarity)
        return {};
    const auto scrap = CalcWeaponDismantle::GetResult(command.Master(), {weapon});
    for (const auto& item : scrap)
    {
        // The scrap was worked out for a single weapon, so a find of 3 that yield 5 pieces each
        // has to bring 15.
        item->ItemCount *= found.ItemCount;
        item->Tag = EnumTagType::AutoDismantleAddItem;
    }
    return scrap;
}

// As much of it as the dungeon still gives.
int64_t TakeFrom(const Ref<RunLimit>& limit, int64_t RunLimit::* kind, int64_t wanted)
{
    // Without a limit nothing is capped or counted down.
    if (!limit)
        return wanted;
    // With 100 left, a wish for 70 gives 70, the next for 50 gives the remaining 30, and later
    // ones give 0.
    const int64_t given = std::min(wanted, limit.get()->*kind);
    // The limit sits behind a Ref, so copies of a Battleground count down the same amount, even
    // where they are passed as const.
    limit.get()->*kind -= given;
    return given;
}

void GiveLoot(Command& command, const Battleground& where, const ItemModel* item, Gifts& gifts)
{
    // Gold goes first and by itself, because it alone is capped by the dungeon's limit here. The
    // count is lowered on a copy, so the drawn item keeps its own.
    if (IsGold(item))
    {
        ItemModel gold = *item;
        gold.ItemCount = TakeFrom(where.Limit, &RunLimit::Gold, gold.ItemCount);
        return GiveFound(command, &gold, gifts);
    }
    const auto scrap = item ? GetAutoDismantled(command, where, *item) : List<Ref<ItemModel>>();
    // Empty scrap stands for several cases: no item, no weapon, a weapon too rare to be
    // dismantled, or one that yields nothing. All of them go on to GiveFound, which ignores a
    // missing item.
    if (scrap.empty())
        return GiveFound(command, item, gifts);
    Give(command, scrap, &gifts);
}

int64_t GetGuest(const DungeonExploringBattleData& battle, const Battleground& where)
{
    const auto guest = battle.Units.find(MstPartyUnitPositionEnum::Extra);
    const int64_t styleId =
        guest == battle.Units.end() ? 0 : FieldOf(guest->second, &DungeonExploringBattleUnitData::StyleId);
    // The client's word for the guest counts only if this run allows that style. Otherwise the
    // result is 0, which means that nobody fights along.
    return where.GuestStyleIds.contains(styleId) ? styleId : 0;
}

void PayFights(Command& command, Battleground where, const DungeonExploringData& told, const DungeonLotteryData& drawn,
    Gifts& gifts)
{
    // Holds the drawn enemies by address, so a fight that the client lists twice is paid and
    // counted once.
    std::set<const EnemyData*> won;
    for (const auto& battle : told.BattleInfo ? told.BattleInfo->Battles : List<Ref<DungeonExploringBattleData>>())
    {
        // Symbol fights are looked up by their symbol number, the others by their event battle id,
        // both in what was drawn when the run began.
        const auto enemies = !battle ? nullptr
            : battle->CurrentType == DungeonExploringBattleData::BattleType::Symbol
            ? GetEnemyData(&drawn, battle->SymbolNo)
            : GetEventEnemyData(&drawn, battle->EventBattleId);
        // Skips fights that the draw doesn't know as well as repeated ones; insert reports false
        // in its second member if the address was already there.
        if (!enemies || !won.insert(enemies.get()).second)
            continue;
        where.GuestStyleId = GetGuest(*battle, where);
        PayFight(command, where, *enemies, gifts);
    }
    CountMissions(command, MstMissionActionTypeEnum::WinBattle, int64_t(won.size()));
}

// The player may not have met a guest before.
Ref<CharaData> GetMember(Command& command, const Battleground& where, const PartyCharaData& unit)
{
    const MasterdataAccessor& master = command.Master();
    // The test for less than 1 matters when there is no guest: GuestStyleId is 0 then, and a unit
    // without a style would otherwise match it and be looked up as a guest.
    if (unit.StyleId < 1 || unit.StyleId != where.GuestStyleId)
        return GetCharaData(&command.User(), unit.CharaId);
    return CreateGuestChara(*command.Account->UserData, master, *master.Get<MstPlayerStyleRecord>().Get(unit.StyleId),
        FieldOf(master.Get<MstQuestRecord>().Get(where.QuestId), &MstQuestRecord::QuestDifficultyType));
}

void PayChests(Command& command, const Battleground& where, const DungeonExploringData& told,
    const DungeonLotteryData& drawn, Gifts& gifts)
{
    // The set drops repeated numbers. OpenChest alone wouldn't stop them for chests that relocate,
    // as it doesn't mark those as opened.
    for (const int32_t symbolNo : std::set<int32_t>(told.HoldTreasureSymbols.begin(), told.HoldTreasureSymbols.end()))
        if (const auto chest = GetTreasureData(&drawn, symbolNo))
        {
            OpenChest(command, where, *chest, gifts);
            CountMissions(command, MstMissionActionTypeEnum::GetTreasure, 1);
        }
}

} // namespace

List<Ref<PartyCharaData>> GetCrew(const Command& command, const Battleground& where)
{
    const auto quest = command.Master().Get<MstQuestRecord>().Get(where.QuestId);
    auto crew = List<Ref<PartyCharaData>>::Empty();
    for (const FixedMember& one : GetFixedParty(FieldOf(quest, &MstQuestRecord::FixedPartyId), command.Master()))
        crew.push_back(MakeRef<PartyCharaData>(
            PartyCharaData{.PositionIdx = one.Position, .CharaId = one.CharaId, .StyleId = one.StyleId}));
    // A quest's fixed party replaces everything else: neither the player's own party, nor that of
    // a challenge, nor a guest is looked at.
    if (!crew.empty())
        return crew;
    crew = where.Challenge ? where.Challenge->PartyCharaDatas : command.User().PartyCharas;
    // The list holds units of several parties, so those with another number are dropped from this
    // local copy.
    std::erase_if(crew, [&where](const auto& unit) { return unit->PartyNo != where.PartyNo; });
    const auto guest =
        where.GuestStyleId > 0 ? command.Master().Get<MstPlayerStyleRecord>().Get(where.GuestStyleId) : nullptr;
    // A guest whose character already walks in the party isn't added again, or PayExp would go
    // through that character twice.
    if (guest && !FindFirst(crew, [&guest](const auto& unit) { return unit.CharaId == guest->CharaId; }))
        crew.push_back(MakeRef<PartyCharaData>(PartyCharaData{
            .PositionIdx = MstPartyUnitPositionEnum::Extra, .CharaId = guest->CharaId, .StyleId = guest->Id}));
    return crew;
}

Ref<DungeonLotteryData> DrawRun(Command& command, const MstDungeonRecord& dungeon, const Battleground& where)
{
    // Rates count in ten-thousandths, so this is a factor of one.
    constexpr int32_t Once = 10'000;
    const int32_t thanks = FieldOf(GetCurrentContributionRankSetting(command.Context()), // of the harbour
        &MstContributionRankSettingRecord::KeycharaBonusSuccessRateCoef);
    const auto crew = GetCrew(command, where);
    auto keyCharas = List<Ref<KeyCharaBonusData>>::Empty();
    const auto town = command.Master().Get<MstWorldLayerRecord>().Get(where.WorldLayerId);
    // A row counts if its character is in the crew and its rate is above 0. With a rate of 500 and
    // thanks of 12'000 it becomes 500 * 12'000 / 10'000 = 600; without thanks it stays 500.
    // Multiplying first keeps the integer division from cutting the factor down to 1.
    for (const auto& row : GetKeyCharaRecord(GetDestinyId(town, command.Master()), command.Master()))
        if (row->DropGradeAddRate > 0
            && FindFirst(crew, [&row](const auto& unit) { return unit.CharaId == row->CharaId; }))
            keyCharas.push_back(MakeRef<KeyCharaBonusData>(KeyCharaBonusData{
                .charaId = row->CharaId, .rate = row->DropGradeAddRate * (thanks > 0 ? thanks : Once) / Once}));
    const auto campaign = GetEnableCampaign(command.Master(), command.Now());
    return MakeRef<DungeonLotteryData>(CalcDungeonLottery::GetDungeonLotteryData(
        command.Master(), dungeon, command.Game.Rand(), keyCharas, where.EventId, campaign ? campaign->Id : 0));
}

Ref<DungeonExploringData> BeginRun(Command& command, const MstDungeonRecord& dungeon, const Battleground& where)
{
    // The account must already have a run here, as it is filled in place and not created.
    ServerRun& run = *command.Account->Run;
    run.DungeonId = dungeon.Id;
    // PayRun compares this key with the one the client sends back, so a result that belongs to
    // another run is refused.
    run.VerifyKey = command.Game.RandomText(32);
    run.Lottery = DrawRun(command, dungeon, where);
    // On a first visit the dungeon's row has to be made now: PayRun refuses a run without it, and
    // OpenChest reads it without asking.
    if (!GetDungeonData(&command.User(), dungeon.Id))
    {
        // A default object lends its bit arrays, so that the new row starts with arrays of the
        // size that exploring data uses.
        const DungeonExploringData untouched;
        command.Change(&UserData::Dungeons,
            MakeRef<DungeonData>(DungeonData{.DungeonId = dungeon.Id,
                .WalkedAreaBits = untouched.WalkedAreaBits,
                .DisableTreasureBits = untouched.DisableTreasureBits}));
    }
    return CreateExploringData(
        where.WorldLayerId, where.QuestId, dungeon.Id, where.PartyNo, run.Lottery, run.VerifyKey);
}

void OpenChest(Command& command, const Battleground& where, const TreasureData& chest, Gifts& gifts)
{
    // The row must exist, since it is dereferenced right away. BeginRun creates it and PayRun
    // checks for it before any chest is opened.
    const auto held = GetDungeonData(&command.User(), where.DungeonId);
    BitUtil::ArrayLong opened{held->DisableTreasureBits};
    if (opened.IsOn(chest.SymbolNo))
        return;
    GiveLoot(command, where, chest.TreasureItemModel, gifts);
    // A chest that relocates is paid but not marked, so it can pay again in a later run.
    if (chest.IsRelocation)
        return;
    // A stored array that can't be used is replaced by the default one before the bit is set.
    if (!opened.IsValid())
        opened.BitArray = DungeonExploringData().DisableTreasureBits;
    opened.Set(chest.SymbolNo, true);
    const auto dungeon = MakeRef<DungeonData>(*held);
    dungeon->DisableTreasureBits = opened.BitArray;
    command.Change(&UserData::Dungeons, dungeon);
}

List<Ref<ItemModel>> GetPicked(const Command& command, const DungeonExploringData& told)
{
    const auto dungeon = command.Master().Get<MstDungeonRecord>().Get(told.DungeonId);
    // One entry for each thing that lies about in the dungeon's scene; entries are used up below
    // as they are matched.
    auto left = command.Game.GetFinds(FieldOf(dungeon, &MstDungeonRecord::ScenePath));
    auto picked = List<Ref<ItemModel>>::Empty();
    for (const auto& [symbolNo, item] : told.PickedItemModels)
        for (const MstDungeonItemKindParamRecord& kind : command.Master().Get<MstDungeonItemKindParamRecord>())
        {
            const auto found = CreateItemModel(command.Master().Get<MstRewardRecord>().Get(kind.RewardId));
            const auto spot = std::ranges::find(left, kind.Kind);
            // Type, id and exact amount must agree with a kind still left. If the reward is 2 and
            // the kind's count 3, only a told amount of 6 matches.
            if (!item || !found || spot == left.end() || found->ItemType != item->ItemType
                || found->ItemId != item->ItemId || found->ItemCount * kind.Count != item->ItemCount)
                continue;
            // Uses up one spot, so if the scene has two of a kind, a third one told brings
            // nothing.
            left.erase(spot);
            // The result is built from the master's reward, and the told amount was just found
            // equal to what that kind gives.
            found->ItemCount = item->ItemCount;
            found->Tag = EnumTagType::AddDungeonPickedItem;
            picked.push_back(found);
            break;
        }
    return picked;
}

bool PayRun(Command& command, const ElementDungeonResult& result, Battleground where, Gifts& gifts)
{
    const auto run = command.Account->Run;
    const DungeonExploringData* told = result.ExploringData;
    const auto held = run ? GetDungeonData(&command.User(), run->DungeonId) : nullptr;
    // Everything is checked before the first change, so a refused result leaves the player's data
    // as they were. The sizes are bounded because these lists come from the client.
    if (!told || !held || !run->Lottery || told->DungeonId != run->DungeonId || told->VerifyKey != run->VerifyKey
        || told->PickedItemModels.size() > MostSpots || told->CharaStatusDatas.size() > MostStatuses
        || (result.DungeonData
            && result.DungeonData->WalkedAreaBits.size() > DungeonExploringData().WalkedAreaBits.size()))
        return false;
    where = SetOut(command, std::move(where));
    // Continues are charged before any loot is given, so the cap in TakeContinues looks at what
    // the player held before this payout.
    TakeContinues(command, told);
    PayFights(command, where, *told, *run->Lottery, gifts);
    if (result.DungeonData)
    {
        // This copy starts from the row read before any chest was opened. It is written ahead of
        // PayChests, so that OpenChest reads the new walked area and adds its bits to it.
        const auto dungeon = MakeRef<DungeonData>(*held);
        dungeon->WalkedAreaBits = result.DungeonData->WalkedAreaBits;
        dungeon->WaledAreaRate = result.DungeonData->WaledAreaRate;
        dungeon->GimmickSwitchBit = result.DungeonData->GimmickSwitchBit;
        command.Change(&UserData::Dungeons, dungeon);
    }
    PayChests(command, where, *told, *run->Lottery, gifts);
    for (const auto& found : GetPicked(command, *told))
    {
        // The find was made from a plain reward, so an event item learns here which event it
        // belongs to.
        if (found->ItemType == MstItemTypeEnum::EventItem)
            found->EventId = where.EventId;
        GiveLoot(command, where, found, gifts);
    }
    // A flag is kept if it is achieved, belongs to this dungeon, is known to the master data and
    // isn't already achieved by the player.
    for (const auto& flag : result.DungeonEventFlags)
        if (flag && flag->Achieved && flag->DungeonId == run->DungeonId
            && command.Master().Get<MstDungeonEventFlagRecord>().Get(flag->DungeonEventFlagId)
            && !IsAchievedDungeonEventFlag(&command.User(), flag->DungeonId, flag->DungeonEventFlagId))
            command.Change(&UserData::DungeonEventFlags, flag);
    // Ends the run: with the lottery gone, telling the same result again fails the check at the
    // top and returns false.
    run->DungeonId = 0;
    run->Lottery = nullptr;
    return true;
}

void TakeContinues(Command& command, const DungeonExploringData* told)
{
    const DungeonExploringBattleInfo* battles = told ? told->BattleInfo.get() : nullptr;
    if (!battles)
        return;
    const int64_t spent = GetContinuePrice(GetTotalContinueNum(battles), command.Master());
    const auto held = [&command](MstBasicItemIdEnum id)
    { return GetPossession(&command.User(), MstItemTypeEnum::BasicItem, int64_t(id)); };
    // Takes no more than the free and paid gems together: at a price of 300 with 120 held, 120 are
    // taken and the run still counts.
    if (spent > 0)
        TakeGems(command, std::min(spent, held(MstBasicItemIdEnum::FreeGem) + held(MstBasicItemIdEnum::PayGem)));
}

void GiveFound(Command& command, const ItemModel* item, Gifts& gifts)
{
    if (item)
        Give(command, *item, &gifts);
}

Battleground SetOut(const Command& command, Battleground where)
{
    // PayFight raises levels while the run is being paid. Keeping those of the start gives later
    // fights the same basis for their bonus as the first.
    for (const auto& chara : command.User().Charas)
        where.CharaLvs[chara->CharaId] = chara->Lv;
    const MasterdataAccessor& master = command.Master();
    const auto dungeon = master.Get<MstDungeonRecord>().Get(where.DungeonId);
    // Each call makes a full new limit, so calling this once per fight would lift the cap on the
    // run.
    if (const auto limit = dungeon ? master.Get<MstDungeonItemLimitRecord>().Get(dungeon->ItemLimitId) : nullptr)
        where.Limit = MakeRef<RunLimit>(RunLimit{.Gold = limit->MaxGold, .SpiritExp = limit->MaxSpiritExp});
    return where;
}

Lessons PayFight(Command& command, const Battleground& where, const EnemyData& enemies, Gifts& gifts)
{
    int64_t exp = 0;
    // Gold is summed over all enemies and given as one item, so it goes through the limit in one
    // step.
    ItemModel gold = MakeGold(0, EnumTagType::AddEnemyGain);
    for (const auto& enemy : enemies.BattleEnemyDataList)
    {
        exp += GetExp(enemy->GainItemModelList);
        gold.ItemCount += GetGold(enemy->GainItemModelList);
        GiveLoot(command, where, enemy->DropItemModel, gifts);
    }
    GiveLoot(command, where, &gold, gifts);
    for (const auto& reward : enemies.BattleRewardList)
        GiveLoot(command, where, reward, gifts);
    return PayExp(command, where, exp);
}

Lessons PayExp(Command& command, const Battleground& where, int64_t exp)
{
    const MasterdataAccessor& master = command.Master();
    const UserData& user = command.User();
    const int32_t targetLv =
        CalcCharaLv::GetExpBonusTargetLv(master, where.QuestId, where.EventType, where.EventId, where.DungeonId);
    // Taken from the limit once for the fight, not once per spirit; each spirit raised below gets
    // this whole amount.
    const int64_t spiritExp =
        TakeFrom(where.Limit, &RunLimit::SpiritExp, CalcSpiritLv::GetBattleExp(master, where.EventType));
    Lessons lessons{.Exp = exp, .SpiritExp = spiritExp};
    // Shared by characters and spirits: `before` carries the level data with the new experience,
    // and an empty one changes nothing. The outcome is written into a copy of `held`, which
    // command.Change then stores.
    const auto raise = [&](auto list, const auto& held, const auto& before)
    {
        if (!before)
            return;
        const auto changed = MakeRef<std::decay_t<decltype(*held)>>(*held);
        for (const auto& result : CalcLv(master, List<std::decay_t<decltype(*before)>>{*before}).ResultLvs)
            result.AfterLvData.Update(*changed);
        command.Change(list, changed);
    };
    const auto raiseSpirit = [&](int64_t uniqueIdx)
    {
        if (const auto spirit = GetSpiritData(&user, uniqueIdx))
            raise(&UserData::Spirits, spirit, CalcSpiritLv::LvData::Convert(master, spirit, spiritExp));
    };
    for (const auto& unit : GetCrew(command, where))
    {
        const auto chara = GetMember(command, where, *unit);
        if (!chara)
            continue;
        // Somebody without a level from the start, such as a guest met on the way, counts with the
        // present one.
        const auto lv = where.CharaLvs.find(chara->CharaId);
        const int64_t bonus =
            CalcCharaLv::GetExpBonus(master, targetLv, lv == where.CharaLvs.end() ? chara->Lv : lv->second, exp);
        // With 100 experience and a bonus of 20 the character gets 120, while the lessons tell the
        // 100 and the 20 apart.
        raise(&UserData::Charas, chara, CalcCharaLv::LvData::Convert(chara, GetCharaMaxLv(&user), exp + bonus));
        lessons.BonusExps[chara->CharaId] = bonus;
        raiseSpirit(unit->SpiritUniqueIdx);
    }
    // Besides those of the units, the party as a whole can carry a spirit. For a challenge it
    // comes from the challenge's own data, like the crew.
    const PartyExtraData* party = where.Challenge
        ? where.Challenge->PartyExtraData.get()
        : FindFirst(user.PartyExtras, [&](const auto& extra) { return extra.PartyNo == where.PartyNo; });
    if (party)
        raiseSpirit(party->SpiritUniqueIdx);
    return lessons;
}

void RaiseBattleBond(
    Command& command, const List<int64_t>& charaIds, int64_t questId, int64_t worldLayerId, CalcBond::Result& gains)
{
    const MasterdataAccessor& master = command.Master();
    const MstBondTypeEnum type = CalcBondBattle::GetBattleBondType(master, questId, worldLayerId);
    // Only the first id counts, so the caller has to put the one who ended most fights in front.
    const int64_t charaId = charaIds.empty() ? 0 : charaIds.front();
    if (!GetCharaData(&command.User(), charaId) || type == MstBondTypeEnum::Invalid)
        return;
    const int32_t points = CalcBond::GetBattleBondPoint(master);
    // Sub raises the bond with the character alone; any other valid type raises the one kept for
    // character and town together.
    if (type == MstBondTypeEnum::Sub)
    {
        const auto gain =
            CalcBond::AddCharaBond(master, CreateCharaBondData(*command.Account->UserData, charaId), points);
        command.Change(&UserData::CharaBonds, gain->CharaBondData);
        // Missions count the points really added, which can differ from the points offered.
        CountMissions(command, MstMissionActionTypeEnum::Bond, gain->RealAddSubPoint);
        CalcBond::Add(gains, gain);
    }
    else
    {
        const auto gain = CalcBond::AddWorldLayerBond(
            master, CreateWorldLayerBondData(*command.Account->UserData, charaId, worldLayerId), points);
        command.Change(&UserData::WorldLayerBonds, gain->WorldLayerBondData);
        CountMissions(command, MstMissionActionTypeEnum::Bond, gain->RealAddMainPoint);
        // Adds to what `gains` already holds, so a caller can collect several results in it.
        CalcBond::Add(gains, gain);
    }
}

} // namespace Server
