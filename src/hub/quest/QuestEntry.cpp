/*
 * Checks whether a quest can be played, asks the server for entry and hands the dungeon it returns
 * to PlayingQuest. SendQuestEntry wraps SendQuestEntryBase, which starts with CheckQuestEntry, so
 * a quest that fails the check never reaches the server by this path. The check itself shows its
 * error, and a fatal result also sends the player back to the title. The remaining methods spend
 * skip tickets, open maps and list quests, with StoryMaps deciding what is playable.
 */
#include "hub/quest/QuestEntry.hpp"

#include "base/Log.hpp"
#include "core/Message.hpp"
#include "data/queries/settings/MstTutorialParamRecordExtensions.hpp"
#include "data/rules/common/Find.hpp"
#include "data/rules/common/ResCodes.hpp"
#include "data/rules/style/StyleRarity.hpp"
#include "data/user/UserDataExtensions.hpp"
#include "engine/Platform.hpp"
#include "hub/HubHooks.hpp"
#include "hub/map/StoryMaps.hpp"
#include "hub/party/PartyStore.hpp"
#include "hub/quest/PlayingQuest.hpp"
#include "hub/TellRefusal.hpp"
#include "net/api/ApiHooks.hpp"
#include "net/api/ResCode.hpp"
#include "records/master/message_ids.hpp"
#include "records/master/player_style.hpp"
#include "records/master/quest.hpp"
#include "records/master/tutorial.hpp"

#include <algorithm>

namespace App
{

using enum QuestEntry::CheckResult;

// ---- the way in

Reply<std::pair<Ref<DungeonLotteryData>, QuestEntry::CheckResult>> QuestEntry::SendQuestEntry(
    int64_t questId, Ref<ContributionBonus> contributionBonus)
{
    // A quest with a fixed party is entered with party number 0, others with the player's current
    // one: a FixedPartyId of 7 sends 0, a FixedPartyId of 0 sends GetCurrentPartyNo().
    const bool hasOwnParty = FieldOf(Master().Get<MstQuestRecord>().Get(questId), &MstQuestRecord::FixedPartyId) > 0;
    const auto [response, result] = co_await SendQuestEntryBase(
        questId, hasOwnParty ? 0 : PartyStore::GetCurrentPartyNo(), std::move(contributionBonus));
    // For any result but Playable, CheckQuestEntry has already shown an error, so a second one
    // here would be too much.
    if (result == Playable && !IsSuccess(response))
        co_yield HubHooks::OpenErrorModal(Message::GetByResCode(CodeOf(response)));
    const Ref<DungeonExploringData> run = response ? response->DungeonExploring : nullptr;
    if (run)
    {
        PlayingQuest& playing = *Hub<PlayingQuest>();
        // The order matters: SaveDungeonData writes nothing until there is a run with a cache and
        // a file name. The name is read after the answer, from the player's data.
        playing.BeginDungeonExploring(run);
        playing.SetExploringSaveFileName(FieldOf(User().PlayingQuestData, &PlayingQuestData::ExploringFileName));
        playing.SaveDungeonData(); // it is paid for, and the app may end while the dungeon loads
    }
    // The result stays Playable when the server refuses, so a caller must also test the lottery
    // data for null before going on.
    co_return {run ? run->LotteryData : nullptr, result};
}

// A null response with a result other than Playable means that nothing was sent. With Playable,
// the response is the server's answer, which may still be a failure.
Reply<std::pair<Ref<ProtocolQuestEntryResponse>, QuestEntry::CheckResult>> QuestEntry::SendQuestEntryBase(
    int64_t questId, int32_t partyNo, Ref<ContributionBonus> contributionBonus)
{
    const CheckResult check = co_await CheckQuestEntry(questId);
    if (check != Playable)
        co_return {nullptr, check};
    ProtocolQuestEntryRequest request;
    request.QuestId = questId;
    request.PartyNo = partyNo;
    request.AppVersion = std::string(AppFacts::Version());
    request.AssetBundleVersion = HubHooks::GetAssetBundleVersion();
    request.ContributionBonus = std::move(contributionBonus);
    co_return {co_await Ask(std::move(request)), Playable};
}

Reply<QuestEntry::CheckResult> QuestEntry::CheckQuestEntry(int64_t questId)
{
    const CheckResult result = Hub<StoryMaps>()->CheckQuestPlayable(questId).first;
    if (result == Playable)
        co_return result;
    Log::Info("hub", "quest ", questId, " can't be played: ", NameOf(result));
    // Waits for the error window before the way to the title is taken, so that the player learns
    // the reason first.
    co_yield HubHooks::OpenErrorModal(GetQuestPlayableCheckErrorString(result));
    if (IsQuestPlayableCheckFatalError(result))
    {
        ApiHooks::ReturnToTitle({});
        co_yield Frame{};
    }
    co_return result; // also on the way to the title, so that nobody goes on as if all were well
}

std::string QuestEntry::GetQuestPlayableCheckErrorString(CheckResult result)
{
    // The shared code for fatal results, which have no message of their own. Results that are
    // neither listed nor fatal give an empty string.
    constexpr int32_t ResCodeUnplayable = 1002;
    switch (result)
    {
    case OverTime: return Message::GetByResCode(ResCodeOver);
    case PlayCntLimit: return Message::Get(MstMessageTypeEnum::MsgPlayCntLimit);
    case PlayCntLimitParDay: return Message::Get(MstMessageTypeEnum::MsgPlayCntLimitPerDay);
    case TargetStyleNotPartyEditable: return Message::Get(MstMessageTypeEnum::SuspendStyleError);
    default: return IsQuestPlayableCheckFatalError(result) ? Message::GetByResCode(ResCodeUnplayable) : std::string();
    }
}

bool QuestEntry::IsQuestPlayableCheckFatalError(CheckResult result)
{
    // The range relies on the order of the enumerators: a result inserted between MapOpenError and
    // NotWorldMapAreaRelease becomes fatal and leads to the title.
    return result == MasterError || (MapOpenError <= result && result <= NotWorldMapAreaRelease);
}

// Sends the request without calling CheckQuestEntry, and leaves it to the caller to deal with a
// refusal.
AnswerTo<ProtocolUseSkipTicketRequest> QuestEntry::SendUseSkipTicket(
    int64_t questId, int32_t partyNo, int64_t useCount, Ref<ContributionBonus> contributionBonus)
{
    ProtocolUseSkipTicketRequest request;
    request.PartyNo = partyNo;
    request.QuestId = questId;
    request.UseCount = int32_t(useCount);
    request.ContributionBonus = std::move(contributionBonus);
    return Ask(std::move(request));
}

Routine QuestEntry::SendMapOpen(int64_t mapId, MstQuestDifficultyEnum difficulty)
{
    ProtocolMapOpenRequest request;
    request.MapId = mapId;
    request.Difficulty = difficulty;
    // The answer itself isn't handed back; a caller who needs the outcome has to look at the
    // player's data afterwards.
    co_yield TellRefusal(co_await Ask(std::move(request)));
}

// ---- which quests there are

int64_t QuestEntry::GetQuestClearCount(int64_t questId) const
{
    // A quest that the player has no record of counts as cleared 0 times.
    return FieldOf(GetQuestData(&User(), questId), &QuestData::ClearCnt);
}

bool QuestEntry::IsAchieveWorldMapTutorialQuest() const
{
    const auto tutorial =
        GetRecord(Master().Get<MstTutorialParamRecord>(), MstTutorialTypeEnum::WorldQuestIntroduction);
    // The first condition that names a quest decides, and later ones aren't looked at. Without
    // such a condition the answer is false.
    for (const auto& condition : GetConditionRecords(tutorial, Master()))
        if (condition->PlayableQuestId > 0)
            return IsAchieveQuest(condition->PlayableQuestId);
    return false;
}

// Keeps the order of the set's rows. A set with nothing playable gives an empty list, not an
// absent one.
List<int64_t> QuestEntry::GetPlayableQuestList(int64_t questSetId) const
{
    auto ids = List<int64_t>::Empty();
    for (const MstQuestSetRecord& row : Master().Get<MstQuestSetRecord>().Each(questSetId))
        if (Hub<StoryMaps>()->IsPlayable(row.QuestId))
            ids.push_back(row.QuestId);
    return ids;
}

List<Ref<const MstQuestRecord>> QuestEntry::GetPlayableDailyQuest() const
{
    return Master().Get<MstQuestRecord>().FindAll(
        [](const MstQuestRecord& quest)
        {
            // The cheap tests come first, so StoryMaps is asked about daily quests alone.
            return quest.Id > 0 && quest.QuestType == MstQuestTypeEnum::Daily && Hub<StoryMaps>()->IsPlayable(quest.Id);
        });
}

// Goes through three tables: style and rarity lead to a PayStarOfFate condition, that condition to
// the sets containing it, and each set to the quests that it opens. A step that finds nothing
// leaves the list empty.
List<Ref<const MstQuestRecord>> QuestEntry::GetRarityBreakQuest(int64_t styleId, int64_t rarityId)
{
    auto quests = List<Ref<const MstQuestRecord>>::Empty();
    const auto style = Master().Get<MstPlayerStyleRecord>().Get(styleId);
    if (!style || (rarityId <= style->InitRarityId && rarityId >= GetMaxRarity(style, Master())))
        return quests;
    const auto condition = Master().Get<MstQuestConditionRecord>().Find(
        [&](const MstQuestConditionRecord& row)
        {
            return row.QuestConditionType == MstQuestConditionTypeEnum::PayStarOfFate
                && row.QuestConditionValue == styleId && row.AdditionalValue == rarityId;
        });
    if (!condition)
        return quests;
    std::vector<int64_t> setIds;
    // A set may have several rows, so its id is kept once. If set 9 appeared twice, its quests
    // would otherwise be listed twice.
    for (const MstQuestConditionSetRecord& row : Master().Get<MstQuestConditionSetRecord>())
        if (row.QuestCondition == condition->Id && std::ranges::find(setIds, row.Id) == setIds.end())
            setIds.push_back(row.Id);
    for (const int64_t setId : setIds)
        std::ranges::copy(FindAllBy(Master().Get<MstQuestRecord>(), &MstQuestRecord::QuestOpenConditionSetId, setId),
            std::back_inserter(quests));
    return quests;
}

} // namespace App
