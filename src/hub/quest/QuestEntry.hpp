#pragma once
#include "data/rules/quest/CalcQuest.hpp"
#include "hub/HubBase.hpp"
#include "records/master/common.hpp"
#include "records/protocol/quest.hpp"
#include "records/user/dungeon_run_names.hpp"

#include <string>

namespace App
{

// Whether a quest can be played, and the way into it.
class QuestEntry : public virtual HubBase
{
public:
    using CheckResult = CalcQuest::QuestPlayableCheckResultEnum;

    // Enters a quest with the current party, or with its own; the run that the server has drawn is then under way.
    // Hands back what was drawn, none without a run.
    Reply<std::pair<Ref<DungeonLotteryData>, CheckResult>> SendQuestEntry(
        int64_t questId, Ref<ContributionBonus> contributionBonus);
    Reply<std::pair<Ref<ProtocolQuestEntryResponse>, CheckResult>> SendQuestEntryBase(
        int64_t questId, int32_t partyNo, Ref<ContributionBonus> contributionBonus);
    // Tells the player why a quest can't be played. What should never have been offered leads back to the title.
    Reply<CheckResult> CheckQuestEntry(int64_t questId);
    static std::string GetQuestPlayableCheckErrorString(CheckResult result);
    static bool IsQuestPlayableCheckFatalError(CheckResult result);

    AnswerTo<ProtocolUseSkipTicketRequest> SendUseSkipTicket(
        int64_t questId, int32_t partyNo, int64_t useCount, Ref<ContributionBonus> contributionBonus);
    Routine SendMapOpen(int64_t mapId, MstQuestDifficultyEnum difficulty);

    // ---- which quests there are

    int64_t GetQuestClearCount(int64_t questId) const;
    bool IsAchieveQuest(int64_t questId) const { return GetQuestClearCount(questId) > 0; }
    bool IsAchieveWorldMapTutorialQuest() const;
    List<int64_t> GetPlayableQuestList(int64_t questSetId) const;
    List<Ref<const MstQuestRecord>> GetPlayableDailyQuest() const;
    static List<Ref<const MstQuestRecord>> GetRarityBreakQuest(int64_t styleId, int64_t rarityId);
};

} // namespace App
