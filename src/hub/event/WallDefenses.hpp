#pragma once
#include "hub/battle/BattleBasicData.hpp"
#include "hub/event/WallDefenseTargetData.hpp"
#include "hub/HubBase.hpp"
#include "records/protocol/wall_defense.hpp"
#include "storage/AppPrefs.hpp"

#include <map>

namespace App
{

// The wall, and the great foes before it: found by one, fought by all, with three parties.
class WallDefenses : public virtual HubBase
{
public:
    static int64_t GetCurrentWallDefenseEventId(); // announced, or still with rewards; 0 for none
    static int64_t GetPlayableWallDefenseEventId();
    Ref<WalldefenseInfo> GetWalldefenseInfo(int64_t eventId) const;
    // The bosses among the weak foes, as they come.
    static List<Ref<const MstWdEnemyRecord>> GetWallDefenseWeakSpecialBossRecords(int64_t eventId);

    // Whether the log of rewards has to be fetched again.
    static void SetUpdateWdRewardLog(bool flag) { AppPrefs::SetUpdateWdRewardLog(flag); }
    static bool GetUpdateWdRewardLog() { return AppPrefs::GetUpdateWdRewardLog(); }

    // ---- the parties

    int64_t GetOverDrivePoint(int64_t eventId, int64_t styleId) const;
    Map<MstBattleExtraPointTypeEnum, int64_t> GetExtraPointDic(int64_t eventId, int64_t styleId) const;
    Ref<ClientPartyData> GetWallDefenseClientPartyData(int32_t partyNo) const; // with these points; none between events
    // Shells that spirits bring: one spirit, all of a kind in the three parties or in one, and all spirits there.
    static int64_t GetWallDefenseSpiritBonusNum(int64_t wdId, const SpiritData& spiritData);
    static int64_t GetWallDefenseSpiritBonusNum(int64_t wdId, int64_t spiritId);
    static int64_t GetWallDefenseSpiritBonusNum(const ClientPartyData& clientPartyData, int64_t wdId, int64_t spiritId);
    static int64_t GetWallDefenseSpiritBonusNum(int64_t wdId);
    static int64_t GetWallDefenseSpiritBonusNum(const ClientPartyData& clientPartyData, int64_t wdId);
    static std::optional<StatusBonus> GetWallDefenseAdditionalValue(); // what all three lend to each fighter

    // ---- the fight

    static float GetWallDefenseBattleTime(bool isFullAttack); // seconds
    static int64_t GetWallDefenseBattleTurn(bool isFullAttack);
    // None when there is nothing to fight, or nobody to do so.
    Ref<BattleBasicData> CreateWallDefenseBattleBasicData(const Ref<WallDefenseTargetData>& wallDefenseTargetData,
        bool isFullAttack, int64_t specialItemCount, bool isWave) const;

    // ---- commands

    using Foes = List<Ref<WalldefenseHelpDisplayData>>;
    using Targets = List<Ref<WallDefenseTargetData>>;
    using Notifications = List<Ref<WalldefenseHelpNotification>>;
    static void SetHelpList(Targets& targetDatas, int64_t eventId, const Foes& myEnemyDataList,
        const Foes& helpDisplayDataList, const Foes& attackedDisplayDataList);

    struct WalldefenseNews // nothing of it but the code when the server has refused to tell
    {
        int32_t ResCode = 0;
        Notifications HelpNotifications = Notifications::Empty();
        List<Ref<ItemModel>> AddItemList = List<Ref<ItemModel>>::Empty();
        Targets TargetDatas = Targets::Empty();
        int64_t WaveNum = 0;
    };
    Reply<WalldefenseNews> SendWalldefenseGetInfo(int64_t eventId, bool onlyWaveNotification);
    AnswerTo<ProtocolWalldefenseReloadEnemyRequest> SendWalldefenseReloadEnemy(
        const Ref<WalldefenseHelpDisplayData>& walldefenseHelpDisplayData);
    AnswerTo<ProtocolWalldefenseEntryRequest> SendWalldefenseEntry(ProtocolWalldefenseEntryRequest requestData);
    AnswerTo<ProtocolWalldefenseResultRequest> SendWalldefenseResult(BattleConstants::BattleResultEnum resultTypeEnum,
        int64_t damageValue, int64_t chainValue, Ref<BattleCheckLog> battleCheckLog,
        List<Ref<CharaStatusData>> statusDatas, List<int64_t> wantProfileDataUserIds);
    AnswerTo<ProtocolWalldefenseGetRewardLogRequest> SendWalldefenseGetRewardLog();

private:
    Ref<WalldefenseStyleExtraData> GetStyleExtraData(int64_t eventId, int64_t styleId) const;
};

} // namespace App
