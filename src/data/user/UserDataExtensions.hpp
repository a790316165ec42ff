// Reading and changing single records of the player's data. The lists keep their order; the first match counts.
#pragma once
#include "records/master/common_names.hpp"
#include "records/user/user_data.hpp"

namespace Shared
{

// Gives every list and single record that is absent a new, empty one.
void CreateBlank(UserData& user);

// None when the record, its list or the user is missing.
Ref<CharaData> GetCharaData(const UserData* user, int64_t charaId);
Ref<WorldLayerBondData> GetWorldLayerBondData(const UserData* user, int64_t charaId, int64_t worldLayerId);
Ref<CharaBondData> GetCharaBondData(const UserData* user, int64_t charaId);
Ref<PlayerStyleData> GetStyleData(const UserData* user, int64_t styleId);
Ref<StaminaData> GetStaminaData(const UserData* user, int64_t id);
Ref<WeaponData> GetWeaponData(const UserData* user, int64_t uniqueIdx);
Ref<WeaponMaterialData> GetWeaponMaterialData(const UserData* user, int64_t materialId);
Ref<FriendData> GetFriendData(const UserData* user, int64_t friendId);
Ref<WorldLayerData> GetWorldLayerData(const UserData* user, int64_t worldLayerId);
Ref<DungeonData> GetDungeonData(const UserData* user, int64_t dungeonId);
Ref<KeywordData> GetKeywordData(const UserData* user, int64_t keywordId);
Ref<DramaFlagData> GetDramaFlagData(const UserData* user, int64_t dramaFlagId);
Ref<DungeonEventFlagData> GetDungeonEventFlagData(const UserData* user, int64_t dungeonId, int64_t dungeonEventFlagId);
Ref<DramaSceneData> GetDramaSceneData(const UserData* user, int64_t dramaSceneId);
Ref<DestinyData> GetDestinyData(const UserData* user, int64_t destinyId);
Ref<TemporaryDestinyData> GetTemporaryDestinyData(const UserData* user, int64_t destinyId);
Ref<AccessoryData> GetAccessoryData(const UserData* user, int64_t uniqueIdx);
Ref<SpiritData> GetSpiritData(const UserData* user, int64_t uniqueIdx);
Ref<QuestData> GetQuestData(const UserData* user, int64_t questId);
Ref<MissionData> GetMissionData(const UserData* user, int64_t missionId);
Ref<StillData> GetStillData(const UserData* user, int64_t stillId);
Ref<ExchangeData> GetShopExchangeData(const UserData* user, int64_t exchangeId, int64_t subId);
Ref<StarOfFateData> GetStarOfFateData(const UserData* user, int64_t styleId);
Ref<MapPlaceData> GetMapPlaceData(
    const UserData* user, int64_t mapId, int64_t placeId, MstQuestDifficultyEnum difficulty);
Ref<MapData> GetMapData(const UserData* user, int64_t mapId, MstQuestDifficultyEnum difficulty);
Ref<SpiritMaterialData> GetSpiritMaterialData(const UserData* user, int64_t spiritMaterialId);
Ref<SpiritAddMaxLvMaterialData> GetSpiritAddMaxLvMaterialData(const UserData* user, int64_t spiritMaterialId);
Ref<MonolithData> GetMonolithData(const UserData* user, int64_t monolithId);
Ref<TrialPlayData> GetTrialPlayData(const UserData* user, int64_t trialPlayId);
Ref<EventGachaData> GetEventGachaData(const UserData* user, int64_t eventGachaId);
Ref<ContributionData> GetContributionData(const UserData* user, int64_t contributionEventId);
Ref<PanelPointItemData> GetPanelPointItemData(const UserData* user, int64_t charaId);

// Puts the record in the place of the held one with its key, or at the end; none has no effect. The two flags are
// stored as copies.
void SetCharaData(UserData& user, const Ref<CharaData>& record);
void SetStyleData(UserData& user, const Ref<PlayerStyleData>& record);
void SetWeaponData(UserData& user, const Ref<WeaponData>& record);
void SetSpiritData(UserData& user, const Ref<SpiritData>& record);
void SetCharaBondData(UserData& user, const Ref<CharaBondData>& record);
void SetWorldLayerBondData(UserData& user, const Ref<WorldLayerBondData>& record);
void SetKeywordData(UserData& user, const Ref<KeywordData>& record);
void SetDramaSceneData(UserData& user, const Ref<DramaSceneData>& record);
void SetDramaFlagData(UserData& user, const Ref<DramaFlagData>& record);
void SetDungeonEventFlagData(UserData& user, const Ref<DungeonEventFlagData>& record);
void SetPanelPointItemData(UserData& user, const Ref<PanelPointItemData>& record);

// The held record, or a new one that is now held.
Ref<WorldLayerBondData> CreateWorldLayerBondData(UserData& user, int64_t charaId, int64_t worldLayerId);
Ref<CharaBondData> CreateCharaBondData(UserData& user, int64_t charaId);
Ref<KeywordData> CreateKeywordData(UserData& user, int64_t keywordId);
Ref<DramaSceneData> CreateDramaSceneData(UserData& user, int64_t dramaSceneId);
Ref<PanelPointItemData> CreatePanelPointItemData(UserData& user, int64_t charaId);

Text GetUserName(const UserData* user); // empty without one
Text GetHeroName(const UserData* user);
bool IsPrologueFinish(const UserData* user);
int64_t GetGold(const UserData* user);
int32_t GetCharaMaxLv(const UserData* user);
bool IsValidCamp(const CampData* camp);
bool IsValidCamp(const UserData* user);
int64_t GetCharaTotalBondPoint(const UserData* user, int64_t charaId); // in all world layers, and beyond them
List<int64_t> GetReadDramaSceneIds(const UserData* user);
bool IsAchievedDramaFlag(const UserData* user, int64_t dramaFlagId);
bool IsAchievedDungeonEventFlag(const UserData* user, int64_t dungeonId, int64_t dungeonEventFlagId);

} // namespace Shared
