#pragma once
#include "art/living/DisplayOffsetLoader.hpp"
#include "core/actor/SerializedSingletonActor.hpp"
#include "hub/event/WallDefenses.hpp"
#include "records/user/profile_names.hpp"
#include "wall/NotificationParam.hpp"

#include <utility>

namespace App
{

class ResultItemGetWd;
class WallDefenseFieldSetting;
class WallDefenseSequence;

// The storm at the wall: its foes as the server last told them, its waves, and the rules that only the client works
// out. It is there as long as the scene WallDefense, whose driver it starts.
class WallDefenseSystem final : public SerializedSingletonActor<WallDefenseSystem>
{
public:
    using WallDefenseTargetData = App::WallDefenseTargetData;
    using Targets = WallDefenses::Targets;
    using Notifications = WallDefenses::Notifications;
    using Items = List<Ref<ItemModel>>;

    static constexpr int64_t StaminaNormalAttack = 1, StaminaFullAttack = 3;
    static constexpr float ReloadSingleInterval = 30, ReloadWholeInterval = 30; // seconds

    WallDefenseSystem() : SerializedSingletonActor(ActorGroup::System) {}

    const Ref<const MstWdRecord>& WdRecord() const { return _wdRecord; } // none between storms
    int64_t GetEventId() const { return _wdRecord ? _wdRecord->Id : 0; }
    Ref<WalldefenseInfo> GetInfo() const; // the player's part in it; none before the first answer
    void SetDisplayOverlayCanvas(bool isActive);
    Handle<App::WallDefenseFieldSetting> WallDefenseFieldSetting; // of the field that was loaded last

    // How far somebody's picture is moved to look right beside others.
    Routine LoadOffsetData();
    float GetOffset(int64_t styleId) const;

    // ---- as the server last told it

    Targets WallDefenseTargetDatas;
    Notifications HelpNotifications; // what has happened, until it was shown
    Items AddItemList; // that came with it
    List<int64_t> HelpRequestFriendUserIds;
    Ref<ProfileDisplayData> SearcherDisplayData, TmpMvpDisplayData;

    // ---- after a fight: fight/WallDefenseSystemResult.cpp

    Routine WaitForResult(); // tells the server, whose answer is in the lists above
    List<Ref<ProfileDisplayData>> WantedProfiles; // of those who have passed foes on
    Routine UpdateResultItemGet(Items items); // shows them, until the player taps
    void SafeDestroyItemGet(); // whoever has asked for that is gone

    // Of other players, for an hour; none for somebody unknown.
    Ref<ProfileDisplayData> GetProfileDisplayData(int64_t userId) const;
    void AddProfileDisplayData(const Ref<ProfileDisplayData>& profile);
    static Ref<ProfileDisplayData> GetProfileDisplayData(const List<Bytes>& serialized, int64_t userId);

    // ---- for the next fight

    int64_t UseSpecialItemCount = 0; // shells
    int64_t UseStamina = 0;
    bool IsFullAttack() const { return UseStamina == StaminaFullAttack; }
    int64_t GetSpecialItemCount() const; // shells that are there

    // ---- foes

    Ref<WallDefenseTargetData> GetData(int64_t id) const { return GetTargetData(WallDefenseTargetDatas, id); }
    static Ref<WallDefenseTargetData> GetTargetData(const Targets& targets, int64_t id); // or none
    Targets GetOwnTargetData(MstWdEnemyTypeEnum type) const; // that are still there
    bool IsExistEnemyTypeAll(MstWdEnemyTypeEnum type) const;
    Ref<WallDefenseTargetData> GetFieldTargetData() const; // that stands on the field; or none
    static Ref<WallDefenseTargetData> SelectTargetData(const Targets& candidates);
    List<int64_t> GetFriendRequestList() const; // who has passed foes on; absent for nobody

    // ---- what has happened

    static void CheckHelpNotifications(const Notifications& notifications);
    // The hardest hit first, then the player's, those of friends, and all others. Absent when there is none.
    static List<Ref<WalldefenseDamageInfo>> GetDamageInfoList(const WalldefenseHelpNotification* notification);
    Items GetItemModelList(const WalldefenseHelpNotification* notification) const; // absent before the first answer

    // ---- chores, counted on from what the player had before the last answer

    void InitMissionProgressData();
    void AddMissionProgressData(const NotificationParam& notification);
    std::pair<int64_t, int64_t> GetMissionProgressCount( // and what the next step asks for
        MstMissionActionTypeEnum action, MstWdEnemyTypeEnum enemyType) const;
    static Ref<MissionData> GetWallDefenseMissionData(
        const List<Ref<MissionData>>& missions, int64_t eventId, int64_t missionId);

    // ---- waves

    int64_t WaveId() const { return _waveId; } // below 1 between waves, -1 before the first answer
    void SetWaveId(int64_t id) { _waveId = id; }
    bool IsArrivedWave() const { return _waveId > 0; }
    Ref<const MstWdWaveScheduleRecord> GetWaveScheduleRecord() const; // of this wave, or of the next one
    Ref<const MstWdWaveScheduleRecord> GetLastWaveScheduleRecord(bool waveEnd) const;
    static std::string GetWaveNumString(int64_t num);

    // ---- how strong the player's side is

    static int64_t GetSubMight(const ClientPartyData& party, const MightSetting* setting); // of those who stand behind
    // Per cent: those of them whom the foe dislikes count for more.
    static FixedValueInt64 GetSubMightRate(
        const ClientPartyData& party, const List<MstAttributionEnum>& attributions, int64_t param);
    // What the shells do before the first turn. The lottery is in per cent.
    static int64_t GetInitialDamage(int64_t graceCount, int64_t specialItemCount, const ClientPartyData& party,
        const List<MstAttributionEnum>& attributions, int32_t chainNum, int64_t lottery);
    int64_t GetStyleBonusNum() const; // links that certain coats add to the chain, in all three parties
    int64_t GetStyleBonusNum(const ClientPartyData* party) const;
    static std::string GetPartyName(int64_t partyNo);

    // ---- the server is asked again only after a while

    bool CanReloadSingle() const { return _reloadSingleTimer <= 0; }
    bool CanReloadWhole() const { return _reloadWholeTimer <= 0; }
    void ResetReloadSingle() { _reloadSingleTimer = ReloadSingleInterval; }
    void ResetReloadWhole() { _reloadWholeTimer = ReloadWholeInterval; }

private:
    void Bind(SceneFields& fields) override;
    void OnStart() override;
    void Update();

    int64_t GetMissionCount(MstMissionActionTypeEnum action, MstWdEnemyTypeEnum enemyType) const; // on the server

    Handle<WallDefenseSequence> _wallDefenseSequence;
    Ref<const MstWdRecord> _wdRecord;
    DisplayOffsetLoader _offsets;
    bool _hasOffsets = false;
    std::map<std::pair<MstWdEnemyTypeEnum, MstMissionActionTypeEnum>, int64_t> _missionCounts;
    Handle<ResultItemGetWd> _resultItemGet;
    std::map<int64_t, std::pair<Ref<ProfileDisplayData>, App::Time>> _profiles; // and until when they count
    int64_t _waveId = -1;
    float _reloadSingleTimer = 0, _reloadWholeTimer = 0;
};

} // namespace App
