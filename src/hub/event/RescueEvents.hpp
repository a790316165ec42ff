#pragma once
#include "data/rules/common/FixedValueInt64.hpp"
#include "hub/event/RescueResultData.hpp"
#include "hub/HubBase.hpp"
#include "records/master/dungeon_names.hpp"
#include "records/protocol/rescue.hpp"
#include "records/user/dungeon_run.hpp"

#include <map>
#include <vector>

namespace App
{

struct ClientPartyData;
struct ClientPartyUnitData;

// Crews that wait on deep floors. Who goes down for them keeps one party, with whatever it has lost, from floor to
// floor; whoever falls there waits for somebody else.
class RescueEvents : public virtual HubBase
{
public:
    static int64_t GetCurrentRescueEventId(); // announced, or still with rewards; 0 for none
    static int64_t GetPlayableRescueEventId();

    // ---- on this floor

    const List<int64_t>& RescuedUserIds() const { return _rescuedUserIds; }
    bool AddRescuedUserId(int64_t userId); // false for somebody who is safe already
    void ClearRescuedList() { _rescuedUserIds.clear(); }
    Ref<RescueRequestUserDisplayData> GetRescueeDisplayData(int64_t userId) const;

    // ---- the way down, from the first floor on; none without one

    Ref<RescueChallengeInfo> GetRescueChallengeInfo() const;
    List<Ref<RescueItemModel>> GetCurrentRescueItemList() const; // with what those rescued on this floor gave
    int64_t GetProofHpEffectAddRate() const; // what these add to hit points, in per cent
    static int64_t CalcRescueBufUnitHp(int64_t srcHp, FixedValueInt64 buffRate);
    bool IsRescuePartyFixed() const;
    bool IsRescueFirstOrResetFirst() const;
    bool IsNeedHpInitialized() const; // the server doesn't know yet how the party is
    Ref<CharaStatusData> GetRentalStatusData() const; // of the member on loan
    // As they are now; none for a party that is yet to be chosen, and without anybody on loan.
    Ref<ClientPartyData> CreateChallengeParty() const;
    Ref<ClientPartyUnitData> CreateRentalUnit() const;

    // ---- layers and floors

    List<Ref<RescueClearData>> GetRescueLayerClearDatas(int64_t layerId) const; // by their floor
    bool IsRescueLayerCleared(int64_t layerId) const;
    bool IsRescueFloorFirstClear(int64_t layerId, int64_t floorId) const;

    enum class RescueLayerPlayStatus : int32_t
    {
        NotPlay,
        Playing,
        Clear
    };
    struct RescueLayerPlayData
    {
        int64_t LayerId = 0;
        int32_t Step = 0; // its place among the event's layers
        RescueLayerPlayStatus Status{};
        bool IsActive = false; // the one to go on with
        bool IsLocked = false;
        std::string LockInfo;
    };
    static RescueLayerPlayStatus CheckLayerPlayStatus(int64_t layerId, const List<Ref<RescueClearData>>& allClearDatas);
    std::vector<RescueLayerPlayData> CreateLayerPlayDatas(int64_t rescueId, int64_t challengingLayerId) const;

    // ---- commands

    // With `isHpInitialized` the party tells how it is.
    Reply<std::pair<Ref<DungeonLotteryData>, int32_t>> SendRescueEntry(
        int64_t partyNo, int64_t layerId, int64_t floorId, bool isHpInitialized);
    // Unless the floor was won and the server agrees, nothing that the run has changed here stays.
    Reply<std::pair<Ref<RescueResultData>, int32_t>> SendRescueResult(int64_t rescueId, int64_t layerId,
        int64_t floorId, DungeonExploringResultType dungeonResultType, Ref<ClientPartyData> partyData,
        RescueMopUpTypeEnum mopupType, std::map<MstDungeonItemEnum, int64_t> holdGimmickDict);
    AnswerTo<ProtocolRescueResetRequest> SendRescueReset();
    Reply<Ref<ProfileDisplayData>> SendRescueConfirm(); // who has come for the player, if anybody

    struct RescueHistoryData
    {
        int64_t RescueeNum = 0, RescuerNum = 0;
        List<Ref<FriendData>> RescueeList = List<Ref<FriendData>>::Empty();
        List<Ref<FriendData>> RescuerList = List<Ref<FriendData>>::Empty();
    };
    Reply<RescueHistoryData> SendRescueHistory();
    // Calls from below; they are good for ten minutes, whatever the floor.
    Reply<List<Ref<RescueRequestAppeal>>> SendRescueRequestAppeal(int64_t eventId, int64_t layerId, int64_t floorIdx);

protected:
    RescueEvents();

private:
    struct CachedRescueAppealData
    {
        Time LastUpdateTime;
        List<Ref<RescueRequestAppeal>> RescueRequestAppeals = List<Ref<RescueRequestAppeal>>::Empty();
    };

    void KeepAppeals(const List<Ref<RescueRequestAppeal>>& appeals);

    List<int64_t> _rescuedUserIds = List<int64_t>::Empty();
    CachedRescueAppealData _cachedRescueAppealData;
};

} // namespace App
