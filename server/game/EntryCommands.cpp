/*
 * Lets a player start a quest, skip a dungeon with tickets, or open a map. Entering and skipping
 * share one gate, Admit, which checks the quest and the party and then takes the price. Entering
 * keeps that price in the account's Run, from which ReturnPrice can give it back, and then writes
 * the quest's progress and the record of the quest being played. Skipping stores no Run: it draws
 * each run, pays its fights and chests at once and reports the sum of it all.
 */
#include "data/rules/map/CalcMapOpen.hpp"
#include "data/rules/party/MstPartyNoEnumExtensions.hpp"
#include "data/rules/player/StockDef.hpp"
#include "data/rules/quest/CalcQuest.hpp"
#include "data/rules/quest/QuestConditions.hpp"
#include "data/rules/time/SharedAppTimeUtil.hpp"
#include "data/user/ItemSubParams.hpp"
#include "data/user/UserDataExtensions.hpp"
#include "records/master/dungeon.hpp"
#include "records/master/item.hpp"
#include "records/master/map.hpp"
#include "records/master/quest.hpp"
#include "records/protocol/quest.hpp"
#include "records/user/party.hpp"
#include "server/game/Events.hpp"
#include "server/game/Maps.hpp"
#include "server/game/Missions.hpp"
#include "server/game/Runs.hpp"
#include "server/game/Stamina.hpp"
#include "server/game/StoryTours.hpp"

#include <algorithm>
#include <set>

namespace Server
{

namespace
{

constexpr size_t MostVersions = 1000; // bytes, of all that a client says it is; far more than any does

// Whoever only reads a story may have left the party empty that was looked at last.
bool NeedsParty(const MstQuestRecord& quest, const MasterdataAccessor& master)
{
    // A quest with neither a dungeon nor a battle among its elements, or with no elements at all,
    // gives false, and Admit then accepts an empty party.
    return std::ranges::any_of(GetQuestElements(&quest, master),
        [](const auto& element)
        {
            return element->ElementType == MstQuestElementTypeEnum::Dungeon
                || element->ElementType == MstQuestElementTypeEnum::Battle;
        });
}

// A cost of 0 succeeds without touching the stamina at all. Any other count is passed on negated,
// so callers give the cost as a positive number.
bool TakeBreath(Command& command, int64_t count)
{
    return !count || ChangeStamina(command, MstStaminaTypeEnum::Main, -count);
}

// Some quests cost a ticket of their own.
bool CostsTicket(const Command& command, const MstQuestRecord& quest)
{
    // The ticket may be asked for by either of the quest's two condition sets, the one for opening
    // or the one for playing. One of them is enough, and a ticket asked for by both is still taken
    // once.
    const auto isAsked = [&command](int64_t setId)
    {
        return FirstOfType(
            GetQuestConditionRecords(command.Master(), setId), MstQuestConditionTypeEnum::HaveQuestTicket);
    };
    return isAsked(quest.QuestOpenConditionSetId) || isAsked(quest.QuestPlayableConditionSetId);
}

// Breath comes first: if there is too little, the ticket isn't touched.
bool TakePrice(Command& command, const MstQuestRecord& quest)
{
    return TakeBreath(command, quest.UseStamina)
        && (!CostsTicket(command, quest) || Take(command, MakeQuestTicket(quest.Id)));
}

// Empty when that party can play the quest now, and has paid for it; else why not.
std::string Admit(Command& command, int64_t questId, int32_t partyNo)
{
    const auto quest = command.Master().Get<MstQuestRecord>().Get(questId);
    const auto check = CalcQuest::QuestPlayableCheck(command.Master(), questId, command.User(), command.Now()).first;
    if (!quest || check != CalcQuest::QuestPlayableCheckResultEnum::Playable)
        return std::string(NameOf(check));
    // NeedsParty dereferences the quest, so this has to stay below the null check.
    const bool isReady = HasMembers(command, partyNo) || !NeedsParty(*quest, command.Master());
    // The conditional covers the whole line: a quest with a fixed party accepts only party number
    // 0 and skips the check for members, while any other needs a normal party number and a party
    // that is ready. With FixedPartyId 7, party 0 passes and party 1 is refused.
    if (quest->FixedPartyId > 0 ? partyNo != 0 : !IsNormalPartyNo(MstPartyNoEnum(partyNo)) || !isReady)
        return "nobody is in that party";
    // Paying is the last step, so a quest or party that is turned down above has cost nothing.
    return TakePrice(command, *quest) ? "" : "too little Breath, or no ticket";
}

// Gives a copy of the player's record, or a new one for a quest never entered. Nothing is stored
// until the caller passes it to Change.
Ref<QuestData> QuestOfToday(const Command& command, int64_t questId)
{
    const auto held = GetQuestData(&command.User(), questId);
    const auto quest = MakeRef<QuestData>(held ? *held : QuestData{.QuestId = questId});
    // The daily count starts over with the first entry of a day: 3 clears from yesterday become 0,
    // while a second entry today keeps its count. The entry time may be overwritten only after
    // this comparison, or the count would never be reset.
    if (!SharedAppTimeUtil(command.Now()).IsTodayOrigin(quest->LastEntryDateTime))
        quest->ClearCntPerDay = 0;
    quest->LastEntryDateTime = command.Now();
    return quest;
}

void Enter(Command& command, const ProtocolQuestEntryRequest& request, ProtocolQuestEntryResponse& response)
{
    // Both strings are stored in the player's record below, so their joint length is limited
    // first: 1000 bytes still pass, 1001 don't.
    if (request.AppVersion.size() + request.AssetBundleVersion.size() > MostVersions)
        return command.Refuse("versions that are too long");
    ReturnPrice(command); // of what was under way: it may pay for this
    if (const auto why = Admit(command, request.QuestId, request.PartyNo); !why.empty())
        return command.Refuse(why);
    const auto quest = command.Master().Get<MstQuestRecord>().Get(request.QuestId);
    // ReturnPrice reads these fields when the quest is left. TicketQuestId stays 0 if no ticket
    // was paid, and EventType decides which stamina gets the Breath back.
    command.Account->Run = MakeRef<ServerRun>(ServerRun{.Breath = quest->UseStamina,
        .TicketQuestId = CostsTicket(command, *quest) ? quest->Id : 0,
        .EventType = MstEventTypeEnum::Normal});
    const auto played = QuestOfToday(command, quest->Id);
    // When no element follows the one reached last, the quest has been played through and begins
    // again from the front. This must come before the search for a dungeon ahead, which compares
    // with the same number.
    if (!GetNextElement(quest, played->ElementSubId, command.Master()))
        played->ElementSubId = 0;
    // Only a dungeon that is still to come starts a run. With ElementSubId at 2, a dungeon at 3
    // counts and one at 2 doesn't, so a player who continues behind the dungeon gets no new one.
    const auto isAhead = [&played](const auto& element)
    {
        return element->ElementType == MstQuestElementTypeEnum::Dungeon && element->ElementSubId > played->ElementSubId;
    };
    if (const auto dungeon = GetDungeonRecord(quest, command.Master());
        dungeon && std::ranges::any_of(GetQuestElements(quest, command.Master()), isAhead))
    {
        const auto map = GetMapMasterRecord(quest, command.Master()).first;
        response.DungeonExploring = BeginRun(command, *dungeon,
            {.PartyNo = request.PartyNo,
                .QuestId = quest->Id,
                .WorldLayerId = FieldOf(map, &MstMapRecord::WorldLayerId)});
    }
    command.Change(&UserData::Quests, played);
    // The master version is the server's own, while the other two are what the client claims.
    // RunCount is raised before use, so each entry gets a new file name: after a count of 4 comes
    // "run5".
    command.Change(&UserData::PlayingQuestData,
        MakeRef<PlayingQuestData>(PlayingQuestData{.QuestId = quest->Id,
            .ElementSubId = played->ElementSubId,
            .Enable = true,
            .PartyNo = request.PartyNo,
            .MasterVersion = std::to_string(command.Game.Design().Version()),
            .AppVersion = request.AppVersion,
            .AssetBundleVersion = request.AssetBundleVersion,
            .EntryDateTime = command.Now(),
            .ExploringFileName = "run" + std::to_string(++command.Account->RunCount)}));
}

// Whom the crew meets on its way to the end: of the fights that follow an answer, one.
List<Ref<EnemyData>> GetFights(const Command& command, int64_t dungeonId, const DungeonLotteryData& run)
{
    using enum MstDungeonEventBattleTypeEnum;
    auto fights = List<Ref<EnemyData>>::Empty();
    std::set<MstDungeonEventBattleTypeEnum> answered;
    for (const auto& enemies : run.EnemyDataList)
    {
        // The row must belong to this dungeon as well. If none does, the fight is kept below like
        // a normal one.
        const auto battle = command.Master().Get<MstDungeonEventBattleRecord>().Find(
            [&](const auto& row) { return row.Id == enemies->EventBattleId && row.DungeonId == dungeonId; });
        // insert tells whether the battle type is new, so the first fight of each type other than
        // Normal stays and later ones drop out. Normal, A, A, B, Normal becomes Normal, A, B,
        // Normal.
        if (!battle || battle->BattleType == Normal || answered.insert(battle->BattleType).second)
            fights.push_back(enemies);
    }
    return fights;
}

// After a played fight the client knows by itself what was learned.
void TellLessons(const Lessons& lessons, Gifts& gifts)
{
    // Returns the item already in the list, so that the caller can still add sub-parameters to it.
    const auto tell = [&gifts](MstItemExpTargetEnum learner, int64_t exp) -> ItemModel&
    {
        gifts.push_back(MakeRef<ItemModel>(
            ItemModel{.ItemType = MstItemTypeEnum::Exp, .ItemId = int64_t(learner), .ItemCount = exp}));
        return *gifts.back();
    };
    // The count includes the bonus, which is also told separately: Exp 100 with a bonus of 20
    // gives an item of 120 and a CharaBonusExp of 20. Only charas with an entry in BonusExps are
    // told of.
    for (const auto& [charaId, bonus] : lessons.BonusExps)
    {
        ItemModel& item = tell(MstItemExpTargetEnum::Chara, lessons.Exp + bonus);
        SetCommon(item, EnumSubParamType::TargetCharaId, charaId);
        SetCommon(item, EnumSubParamType::CharaBonusExp, bonus);
    }
    tell(MstItemExpTargetEnum::Spirit, lessons.SpiritExp);
}

// As if the dungeon had been played to its end, with every fight won and every chest opened.
void Skip(Command& command, const ProtocolUseSkipTicketRequest& request, ProtocolUseSkipTicketResponse& response)
{
    const auto quest = command.Master().Get<MstQuestRecord>().Get(request.QuestId);
    // Each missing link makes the next one null, so the single test of explored below also covers
    // an unknown quest, one that can't be skipped and a dungeon never explored.
    const auto dungeon = quest && quest->UseableSkipTicket ? GetDungeonRecord(quest, command.Master()) : nullptr;
    const auto explored = dungeon ? GetDungeonData(&command.User(), dungeon->Id) : nullptr;
    const ItemModel tickets{.ItemType = MstItemTypeEnum::BasicItem,
        .ItemId = int64_t(MstBasicItemIdEnum::SkipTicket),
        .ItemCount = request.UseCount};
    // Take stands last, so tickets go only when everything else holds, and it never sees a count
    // below 1.
    if (!explored || explored->StarMissionResult < AllStars || request.UseCount < 1
        || request.UseCount > StockDef::GetSkipTicketUseMaxNum(command.Master()) || !Take(command, tickets))
        return command.Refuse("not all stars of the dungeon, or too few tickets");

    Gifts gifts;
    const auto map = GetMapMasterRecord(quest, command.Master()).first;
    const Battleground where{.PartyNo = request.PartyNo,
        .QuestId = quest->Id,
        .DungeonId = dungeon->Id,
        .WorldLayerId = FieldOf(map, &MstMapRecord::WorldLayerId)};
    Lessons all;
    for (int32_t i = 0; i < request.UseCount; ++i)
    {
        // Every repetition is admitted and paid for on its own. The check therefore sees the clear
        // counts that the previous pass has written.
        if (const auto why = Admit(command, quest->Id, request.PartyNo); !why.empty())
            return command.Refuse(why);
        const auto run = DrawRun(command, *dungeon, where);
        const Battleground start = SetOut(command, where);
        for (const auto& enemies : GetFights(command, dungeon->Id, *run))
        {
            const Lessons lessons = PayFight(command, start, *enemies, gifts);
            // Lessons are added up over all fights and passes and told once at the end. Two fights
            // with Exp 50 and a bonus of 5 for one chara end as a single item of 110.
            all.Exp += lessons.Exp;
            all.SpiritExp += lessons.SpiritExp;
            for (const auto& [charaId, bonus] : lessons.BonusExps)
                all.BonusExps[charaId] += bonus;
        }
        for (const auto& chest : run->TreasureDataList)
            OpenChest(command, start, *chest, gifts);
        GiveTourPoints(command, quest->UseStamina, gifts);
        const auto played = QuestOfToday(command, quest->Id);
        ++played->ClearCnt;
        ++played->ClearCntPerDay;
        command.Change(&UserData::Quests, played);
    }
    // Each point of Breath spent gives one point of player experience: 3 skips of a quest that
    // costs 10 give 30. The cast keeps the product from overflowing 32 bits.
    response.UserExp = int64_t(quest->UseStamina) * request.UseCount;
    AddPlayerExp(command, response.UserExp);
    CountMissions(command, MstMissionActionTypeEnum::UseSkipTicket, request.UseCount);
    TellLessons(all, gifts);
    response.ItemModels = gifts;
}

void OpenOneMap(Command& command, const ProtocolMapOpenRequest& request, ProtocolMapOpenResponse&)
{
    const auto isAsked = [&request](const auto& map)
    { return map.Id == request.MapId && map.QuestDifficultyType == request.Difficulty; };
    const auto map = command.Master().Get<MstMapRecord>().Find(isAsked);
    const auto opening = CalcMapOpen::CalcMapOpenExec(command.Master(), command.User(), command.Now());
    // A map that the player already has is accepted too, so asking for it again isn't refused.
    // Otherwise it must be among those that CalcMapOpenExec lists for this moment, with the same
    // difficulty.
    if (!map
        || (!GetMapData(&command.User(), request.MapId, request.Difficulty)
            && std::ranges::none_of(opening, [&isAsked](const auto& one) { return isAsked(*one); })))
        return command.Refuse("the map doesn't open yet");
    OpenMap(command, *map);
}

} // namespace

void AddEntryCommands(GameServer& game) { game.ForPlayers(Enter, Skip, OpenOneMap); }

} // namespace Server
