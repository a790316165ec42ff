#pragma once
#include "data/rules/quest/CalcQuest.hpp"
#include "hub/event/EscapeResultData.hpp"
#include "hub/HubBase.hpp"
#include "records/master/ability_names.hpp"
#include "records/master/escape.hpp"
#include "records/protocol/escape.hpp"
#include "records/user/escape.hpp"
#include "records/user/party.hpp"

#include <utility>

namespace App
{

struct ClientPartyData;

// Caves that are open for minutes. Feathers found there make the next try longer and quicker, and so do some spirits.
class EscapeEvents : public virtual HubBase
{
public:
    static int64_t GetCurrentEscapeEventId(); // announced, or still with rewards; 0 for none
    static int64_t GetPlayableEscapeEventId();

    // ---- what the player has done there; none or 0 without

    Ref<EscapeInfo> GetEscapeInfo(int64_t eventId) const;
    List<Ref<EscapeData>> GetEscapeDataList(int64_t eventId) const;
    Ref<EscapeData> GetEscapeData(int64_t eventId, int64_t dungeonId) const;
    int64_t GetEscapeEventItemNum(int64_t eventId) const;
    bool IsClearedEscapeDungeon(int64_t eventId, int64_t dungeonId) const;
    static MstEscapeClearRankTypeEnum GetEscapeClearRank(
        int64_t eventId, int64_t dungeonId, int64_t clearTime); // in ms

    // ---- what feathers bring, and with `isSpiritBonus` the current party's spirits

    int64_t GetEscapeDungeonStaminaBonus(int64_t eventId, int64_t dungeonId, bool isSpiritBonus) const;
    int64_t GetEscapeDungeonStaminaBonus(const EscapeData* escapeData, bool isSpiritBonus) const;
    bool IsEscapeStaminaMax(int64_t eventId, int64_t dungeonId) const;
    static bool IsEscapeDungeonStaminaMax(const EscapeData* escapeData);
    static int64_t GetDashCountMax(int64_t eventId, int64_t dungeonId); // feathers that still help
    int64_t GetEscapeDungeonSpeedBonusStep(int64_t eventId, int64_t dungeonId, bool isSpiritBonus) const;
    static int64_t GetEscapeDungeonSpeedBonusStep(const EscapeData* escapeData);
    bool IsEscapeFeatherMax(int64_t eventId, int64_t dungeonId) const;
    // How fast the party runs, and how fast it tires; in per cent.
    std::pair<int64_t, int64_t> GetEscapeDungeonSpeedBonusRate(int64_t eventId, int64_t dungeonId) const;
    Ref<const MstAbilityRecord> GetEscapeDungeonFeatherAbility(int64_t eventId, int64_t dungeonId) const;
    // Points (100 changes nothing) and stamina, in per cent.
    std::pair<int64_t, int64_t> GetEscapeSpiritBonusSum(int64_t eventId, int64_t partyNo, bool ignoreMain) const;
    bool IsPartyEquipSpirit(
        int64_t spiritId, const PartyData* partyData, bool ignoreMain) const; // none: the current one

    // ---- the run

    using CheckResult = CalcQuest::QuestPlayableCheckResultEnum;
    // Hand back none when the server didn't let the player in.
    Reply<std::pair<Ref<DungeonLotteryData>, CheckResult>> SendEscapeEntry(int64_t eventId, int64_t dungeonId);
    Reply<std::pair<Ref<ProtocolEscapeEntryResponse>, CheckResult>> SendEscapeEntryBase(
        int64_t eventId, int64_t dungeonId);
    // Reports the run and forgets it; without an answer it goes on. `clearTime` is in seconds. Unless it was won and
    // the server agrees, nothing that it has changed here stays.
    Reply<std::pair<Ref<EscapeResultData>, int32_t>> SendEscapeDungeonResult(
        int64_t eventId, DungeonExploringResultType resultType, float clearTime, Ref<ClientPartyData> partyData);

private:
    static void MarkNewQuests(int64_t eventId, int64_t dungeonId);
};

} // namespace App
