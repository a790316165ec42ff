#pragma once
#include "core/actor/ActorGroup.hpp"
#include "data/queries/ability/AbilityElementData.hpp"
#include "data/queries/battle/StatusParam.hpp"
#include "hub/battle/BattleConstants.hpp"
#include "hub/battle/BattleModeData.hpp"
#include "hub/battle/EnemySetData.hpp"
#include "hub/dungeon/DungeonRewardInfo.hpp"
#include "hub/party/ClientPartyData.hpp"
#include "hub/sns/SnsQuestData.hpp"
#include "records/master/tutorial_names.hpp"

namespace App
{

struct ClientPartyBattleResult;

// Damage that is done before the first turn.
struct InitialDamage
{
    enum class DisplayType : int32_t
    {
        None,
        MercuryCannonNormal,
        MercuryCannonCritical,
        MercuryCannonSpecial
    };

    int64_t DamageValue = 0;
    int32_t DamageRate = 0; // of the most hit points, per ten thousand
    DisplayType DispType{};
};

struct InitialStatusEffect
{
    enum class DisplayType : int32_t
    {
        None
    };

    int32_t ActivateTurn = 0;
    MstCharaStatusTypeEnum StatusType{};
    int64_t RateValue = 0; // per ten thousand
    int64_t AddValue = 0;
    int32_t Turn = 0;
    DisplayType DispType{};
};

// What is lost by giving up a battle in a dungeon.
struct RetreatInfo
{
    App::DungeonRewardInfo DungeonRewardInfo;
    Map<int32_t, Ref<ItemModel>> PicItemModels; // picked up, by their spot on the map
    int64_t BondNum = 0;
    int64_t FoodNum = 0;
};

// All that a battle needs to know. Each mode fills in what it has, and hands it over to the fight.
struct BattleBasicData
{
    enum class BossHpInfoType : int32_t
    {
        None,
        DiffHpValue, // what the leader has lost
        TotalDamage
    };
    // An ability that the mode gives to a side, or to those of one style.
    static constexpr int64_t EscapeTag = 1; // what light feet bring, which a fight of an escape begins with
    struct SystemAbilityData
    {
        int64_t StyleId = 0;
        bool OnlyOwned = false; // nobody on loan
        App::ActorGroup ActorGroup = App::ActorGroup::Max; // no side
        std::string DisplayName;
        List<AbilityElementData> AbilityElementDatas;
        int64_t Tag = 0;
    };

    std::string PlayerName;
    int64_t WeaponPlaceBonusSetId = 0;
    int64_t WorldLayerId = 0;
    Ref<ClientPartyData> PartyData;
    Ref<ClientPartyData> FullPartyData; // of a run: those who can step in
    Ref<const Shared::MstBattleSettingRecord> MstBattleSettingRecord;
    int64_t BattleCutsceneId = 0;
    int64_t BattleBgmId = 0; // 0 for the setting's
    BattleConstants::VictoryConditions VictoryConditions{};
    BattleConstants::SpawnType SpawnType{};
    BattleConstants::EncountType EncountType{};
    BattleConstants::EncountDirection EncountDirection{};
    List<EnemySetData> EnemySetDatas;
    Vector3 EnemyForwardDirection{0, 0, -1};
    bool ValidPreemptiveAction = false; // the player struck first
    std::optional<App::MightSetting> MightSetting;
    App::SnsQuestData SnsQuestData;
    MstEventTypeEnum EventType{};
    bool ValidRetry = false;
    bool ValidContinue = false;
    int64_t ContinueCount = 0; // before this battle
    bool IsDungeon = false;
    float TimeLimit = 0; // seconds; 0 for none
    int64_t TurnLimit = 0; // 0 for none
    float OffsetY = 0;
    MstTutorialTypeEnum Tutorial{};
    int32_t InitialChain = 0;
    bool IsContinuousChain = false;
    bool InvalidRandomDamage = false;
    bool InvalidRandomTurn = false;
    bool InvalidOverDrive = false;
    bool InvalidMoveRange = false;
    bool InvalidEvasion = false;
    bool InvalidCritical = false;
    bool InvalidLevelCorrect = false;
    bool InvalidWaitForFlyText = false;
    BossHpInfoType BossHpInfo{};
    bool UseChainDamageSizeL = false;
    bool UseBossDefeatProduction = false;
    bool UseAutoBattleResult = false; // goes on by itself
    bool UseEffectiveSkill = false; // on auto
    List<InitialDamage> InitialDamages;
    List<InitialStatusEffect> InitialStatusEffects;
    int64_t SpecialFirstAttackStyleId = 0; // drawn at the start
    StatusBonus AdditionalValue; // for everybody on the player's side
    bool UseExtraToMyCharacter = false; // a guest counts as the player's own
    List<SystemAbilityData> SystemAbilityDatas = List<SystemAbilityData>::Empty();
    Ref<App::ClientPartyBattleResult> ClientPartyBattleResult; // what victory brings
    std::optional<App::RetreatInfo> RetreatInfo;
    std::optional<App::BattleRarityBreakSetting> BattleRarityBreakSetting;

    // At most one of them: what kind of battle it is.
    std::optional<App::BattleEscapeData> BattleEscapeData;
    std::optional<App::BattleRescueData> BattleRescueData;
    std::optional<App::BattleSeasonChallengeData> BattleSeasonChallengeData;
    std::optional<App::BattleWallDefenseData> BattleWallDefenseData;

    bool IsSeasonChallengeBattle() const { return BattleSeasonChallengeData.has_value(); }
    bool IsEscapeBattle() const { return BattleEscapeData.has_value(); }
    bool IsRescueBattle() const { return BattleRescueData.has_value(); }
    bool IsWallDefenseBattle() const { return BattleWallDefenseData.has_value(); }

    // ---- where, and by which rules

    std::string GetFieldPath() const; // of the scene
    int64_t GetBgmId() const; // 0 without a setting
    int64_t GetEnemyId() const; // of the first one; 0 without any
    Ref<const MstBattleFormationRecord> GetFormation() const; // the main spirit's; none without
    bool UseBossHpInfo() const { return BossHpInfo != BossHpInfoType::None; }
    bool IsBreakPointEnemy() const; // somebody can be broken
    Ref<const MstBattleBreakConditionRecord> GetBreakCondition() const; // none when nobody can
    int64_t GetInitialDamageSum() const;

    // ---- abilities that the mode gives

    // Nothing for an unknown ability. A value other than 0 takes the place of the elements' own.
    void AddAbility(int64_t id, int64_t value, ActorGroup actorGroup, int64_t styleId, bool onlyOwned, int64_t tag,
        const MasterdataAccessor& master = MasterdataAccessor::Instance());
    List<SystemAbilityData> GetSystemAbilityDatas(int64_t tag) const;
    // Who struck first may have somebody whose coat makes something of it in this layer.
    void LotterySpecialFirstAttack();

    // ---- a continue: everybody stands up again, and those behind fill the places of those in front

    static void RecoveryUnitData(const ClientPartyUnitData* unit);
    void CreateContinuePartyData();
    bool IsContainUnit(const ClientPartyUnitData* unit) const; // among those who fight
    Ref<ClientPartyUnitData> GetNewClientPartyUnitData() const; // the first of the full party who doesn't yet
};

} // namespace App
