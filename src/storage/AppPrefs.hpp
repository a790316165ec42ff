/*
 * Reads and writes single remembered values in the one preference store that AppLog() returns. The
 * templates Read and Write pick the stored form by type: lists of ids and times go through
 * AppPrefsUtil as text, other types go straight to the store. Simple values get a getter and a
 * setter from the PREF macros, while composed keys, lists edited by id and grouped values have
 * functions of their own. The key is the only link between a getter, its setter and its deleter,
 * so they must spell it alike, and a changed key leaves what is already stored unread.
 */
#pragma once
#include "records/master/tutorial_names.hpp"
#include "storage/AppPrefsUtil.hpp"
#include "storage/DungeonSystemMode.hpp"

#include <optional>
#include <utility>

// What the app remembers on the device about the player's use of it, each thing under its own key.
namespace App::AppPrefs
{

QelPrefs& AppLog(); // the store
// Writes the store as a whole, not one key: changes that earlier calls left unsaved go out with
// it.
inline void Save() { AppLog().Save(); }

// ---- what all of them are made of: flags, numbers, texts, times and lists of ids

template <class T>
T Read(const Text& key, const T& otherwise = {})
{
    // The branch is chosen while compiling, so the store's own Get isn't compiled for lists and
    // times. Those two ignore otherwise: a missing list reads as empty and a missing time as the
    // zero time, which is why their PREF lines give {}.
    if constexpr (std::is_same_v<T, List<int64_t>>)
        return AppPrefsUtil::GetLongList(AppLog(), key);
    else if constexpr (std::is_same_v<T, Time>)
        return AppPrefsUtil::GetLogTime(AppLog(), key);
    else
        return AppLog().Get(key, otherwise);
}
// T decides the stored form and must be the T that Read uses for the same key. A bare literal
// brings its own type, so Write(key, 0) would store an int even where the getter reads an int64_t;
// name the type or pass a typed variable.
template <class T>
void Write(const Text& key, const T& value, bool isSaving = true)
{
    // Lists and times hand isSaving on, because the AppPrefsUtil functions save by themselves;
    // another Save() here would write the file twice.
    if constexpr (std::is_same_v<T, List<int64_t>>)
        AppPrefsUtil::SetLongList(AppLog(), key, value, isSaving);
    else if constexpr (std::is_same_v<T, Time>)
        AppPrefsUtil::SetLogTime(AppLog(), key, value, isSaving);
    else
    {
        AppLog().Set(key, value);
        // With false the store already holds the new value, but the file stays as it was until
        // something saves.
        if (isSaving)
            Save();
    }
}
// T has to be the type that lies in the store, not the one the getter returns: lists and times lie
// there as Text. Afterwards the getter gives its otherwise value again.
template <class T>
void Delete(const Text& key, bool isSaving = true)
{
    AppLog().Delete<T>(key);
    if (isSaving)
        Save();
}

inline List<int64_t> GetLongList(const Text& key) { return Read<List<int64_t>>(key); }
// Replaces the whole list; AddToLongList and DeleteLongList are for single ids. The ids 5, 3, 5
// are stored as "5,3", and an empty list removes the key.
inline void SetLongList(const Text& key, const List<int64_t>& ids, bool isSaving = true) { Write(key, ids, isSaving); }
void AddToLongList(const Text& key, int64_t id);
void DeleteLongList(const Text& key, int64_t id, bool isSaving = true);
// Deletes as Text because a list is stored as one joined string; List<int64_t> is a type that
// Write never hands to the store.
inline void DeleteLongListAll(const Text& key) { Delete<Text>(key); }

// PREF(bool, BattleAuto, "IsBattleAuto", false) makes GetBattleAuto() and SetBattleAuto(value); the last is what is
// read while nothing is stored. The setter writes the file at once, that of a PREF_LATER leaves it to the next Save().
#define PREF(Type, Name, Key, Otherwise) PREF_AS(Type, Name, Key, Otherwise, true)
// The same pair of functions, except that the setter passes false to Write. As all keys share one
// store, a later SetBattleAuto(true) also writes a WorldMapPinchScale that was still waiting.
#define PREF_LATER(Type, Name, Key, Otherwise) PREF_AS(Type, Name, Key, Otherwise, false)
// Both functions name the Type, so a plain 0 or 2 as Otherwise becomes an int64_t or a float
// instead of making T an int. With PREF(int64_t, WdWaveId, "WdWaveId", 0), GetWdWaveId() is 0
// until SetWdWaveId(7) stores 7. The preprocessor splits arguments at commas, so a type such as
// std::pair<int64_t, int64_t> needs an alias before it can be passed. The macros are undefined at
// the end of the header, which keeps their short names out of the files that include it.
#define PREF_AS(Type, Name, Key, Otherwise, isSaving) \
    inline Type Get##Name() { return Read<Type>(Key, Otherwise); } \
    inline void Set##Name(const Type& value) { Write<Type>(Key, value, isSaving); }

// ---- start, terms, account

PREF(Text, TosVersion, "TosVersion", "")
PREF(Text, DisclaimerVersion, "DisclaimerVersion", "")
PREF(Text, SnsVersion, "SnsVersion", "")
PREF(bool, IntroductionMovieFlag, "IntroductionMovieFlag", false)
PREF(bool, DrellLogoSkipFlag, "DrellLogoSkipFlag", false)
PREF(bool, AttributionNeedRegisterUserFlag, "AttributionNeedRegisterUserFlag", false)
PREF(bool, StoreReviewGuidanceFlag, "StoreReviewGuidanceFlag", false)
PREF(bool, SkipTwitterMoveCheck, "SkipTwitterMoveCheck", false)
PREF(int64_t, RecollectionLastHomeStyleId, "RecollectionLastHomeStyleId", 0)
PREF(Time, OperatorInfoLastCheckTime, "OperatorInfoLastCheckTime", {})
PREF(Time, SnsPortalLastCheckTime, "SnsPortalLastCheckTime", {})
PREF(Time, HomeTalkLastLoginTime, "HomeTalkLastLoginTime", {})

void SetFileOwnerFriendCode(int64_t code); // the first one stays
// Empty while no name is stored. As the setter ignores an empty name, a name once kept can be
// replaced by it but not blanked.
inline Text GetLatestHeroName() { return Read<Text>("LatestHeroName"); }
void SetLatestHeroName(const Text& name); // an empty one changes nothing
// True as long as the key is absent; SetDisableRecommendChangeUserName stores the false that ends
// it. Both literals are bool, so Read and Write agree on the type.
inline bool GetRecommendChangeUserName() { return Read("RecommendChangeUseName", true); }
inline void SetDisableRecommendChangeUserName() { Write("RecommendChangeUseName", false); }
List<MstTutorialTypeEnum> GetPlayedTutorials();
// The enum's number is what gets stored, so the values of MstTutorialTypeEnum must not be
// renumbered: ids already on a device would then stand for other tutorials.
inline void SetPlayedTutorial(MstTutorialTypeEnum type) { AddToLongList("PlayedTutorials", int64_t(type)); }

// ---- what the device can do; the levels are those of OptionData::Graphic

PREF(bool, DeviceSpecCheckFlag, "DeviceSpecCheckFlag", false)
std::optional<int32_t> GetDeviceSpecSettingRequest(); // the level asked for at the next start
void SetDeviceSpecSettingRequest(bool isOn, int32_t level);
// Whether the design data ask, with a value not yet heeded, to go down to the recommended level.
bool IsNeedDeviceSpecAdjust(int32_t recommended, int32_t current, int64_t masterValue);
void SetDeviceSpecAdjusted(int64_t masterValue);

// ---- new things that the player hasn't seen yet

PREF(List<int64_t>, NewKeywordIds, "NewKeywordIds", {})
PREF(List<int64_t>, NewOpenWorldMapPlace, "NewOpenWorldMapPlace", {})
PREF(List<int64_t>, NewPlayableWorldQuest, "NewPlayableWorldQuest", {})
PREF(List<int64_t>, OpenedWorldMapPlace, "OpenedWorldMapPlace", {})
PREF(List<int64_t>, OpenedPlayableWorldQuest, "OpenedPlayableWorldQuest", {})
PREF(bool, WeaponCustomBalloon, "WeaponCustomBalloon", false)
PREF(bool, WorldQuestInfoBalloon, "WorldQuestInfoBalloon", false)
void DeleteNewOpenWorldMapPlace(int64_t placeId, bool isSaving);
// Empties the list that GetNewOpenWorldMapPlace reads, by removing its key. OpenedWorldMapPlace
// has a key of its own and stays.
inline void DeleteNewOpenWorldMapPlaceAll() { DeleteLongListAll("NewOpenWorldMapPlace"); }
// Takes one id off the list that SetNewPlayableWorldQuest stores as a whole, and saves at once by
// the default of DeleteLongList.
inline void DeleteNewPlayableWorldQuest(int64_t questId) { DeleteLongList("NewPlayableWorldQuest", questId); }
// Without the key the getter is back at false, its value while nothing is stored.
inline void DeleteWeaponCustomBalloon() { Delete<bool>("WeaponCustomBalloon"); }
inline void DeleteWorldQuestInfoBalloon() { Delete<bool>("WorldQuestInfoBalloon"); }

List<int64_t> GetNewAbilityPanels(int64_t styleId, int64_t rarityId);
void SetNewAbilityPanels(int64_t styleId, int64_t rarityId, const List<int64_t>& panelIds, bool isSaving);
void DeleteNewAbilityPanel(int64_t styleId, int64_t rarityId, int64_t panelId, bool isSaving);
void DeleteNewAbilityPanelAll(int64_t styleId, int64_t rarityId, bool isSaving);

// The list grows with each SetNewOpenCampDramas, which adds to it, until DeleteNewOpenCampDramas
// drops it as a whole.
inline List<int64_t> GetNewOpenCampDramas() { return GetLongList("NewOpenCampDramas"); }
void SetNewOpenCampDramas(const List<int64_t>& dramaIds); // besides those that are there
inline void DeleteNewOpenCampDramas() { DeleteLongListAll("NewOpenCampDramas"); }

using StyleRarity = std::pair<int64_t, int64_t>;
List<StyleRarity> GetCheckedRarityBreakableStyle();
void SetCheckedRarityBreakableStyleList(const List<StyleRarity>& styles);

// These setters add one id.
inline List<int64_t> GetNewOpenMapIdList() { return GetLongList("NewOpenMapList"); }
// Unlike the list setters made by PREF, this takes an id and keeps those already there;
// DeleteNewOpenMapIdList takes off that id alone. To replace the list, use SetLongList with the
// key.
inline void SetNewOpenMapIdList(int64_t mapId) { AddToLongList("NewOpenMapList", mapId); }
inline void DeleteNewOpenMapIdList(int64_t mapId) { DeleteLongList("NewOpenMapList", mapId); }
inline List<int64_t> GetNewMarkHardMap() { return GetLongList("NewMarkHardMap"); }
inline void SetNewMarkHardMap(int64_t mapId) { AddToLongList("NewMarkHardMap", mapId); }
inline void DeleteNewMarkHardMap(int64_t mapId) { DeleteLongList("NewMarkHardMap", mapId); }
inline List<int64_t> GetNewEffectMapPlaceList() { return GetLongList("NewEffectMapPlaceList"); }
inline void SetNewEffectMapPlaceList(int64_t placeId) { AddToLongList("NewEffectMapPlaceList", placeId); }
inline void DeleteNewEffectMapPlaceList(int64_t placeId) { DeleteLongList("NewEffectMapPlaceList", placeId); }
inline List<int64_t> GetNewOpenKeySinPlaceIdList() { return GetLongList("NewOpenKeySinPlaceList"); }
// The getter, this setter and DeleteNewOpenPlaceKeySinPlaceIdList belong together by the key
// "NewOpenKeySinPlaceList", although their names differ.
inline void SetNewOpenKeySinPlaceIdList(int64_t placeId) { AddToLongList("NewOpenKeySinPlaceList", placeId); }
inline void DeleteNewOpenPlaceKeySinPlaceIdList(int64_t placeId) { DeleteLongList("NewOpenKeySinPlaceList", placeId); }

// ---- where the player was

PREF(int64_t, LastSelectMapId, "LastSelectMapId", 0)
PREF(int64_t, LastSelectPlaceId, "LastSelectPlaceId", 0)
PREF_LATER(float, WorldMapPinchScale, "WorldMapPinchScale", 2)
PREF_LATER(int64_t, DestinyId, "DestinyChoiceLayerId", 0)
inline void DeleteLasSelectPlaceId() { Delete<int64_t>("LastSelectPlaceId"); }
MstQuestDifficultyEnum GetLastSelectDifficulty();
void SetLastDifficulty(MstQuestDifficultyEnum difficulty);
MstDestinyRouteTypeFlags GetShownDestinyRoute();
void SetShownDestinyRoute(MstDestinyRouteTypeFlags route); // later
// The two styles lie under separate keys, and each reads as 0 while its key is absent, so 0 can't
// serve as a real style id here.
inline int64_t GetLayerEndingStyle1st() { return Read<int64_t>("LayerEndingStyle1st"); }
inline int64_t GetLayerEndingStyle2nd() { return Read<int64_t>("LayerEndingStyle2nd"); }
void SetLayerEndingStyle(int64_t first, int64_t second);
void DeleteLayerEndingStyle();

// ---- parties and growth

PREF(List<int64_t>, WeaponAutoDismantleRarityList, "WeaponAutoDismantleRarity", {})
PREF(List<int64_t>, AccessoryAutoDismantleRarityList, "AccessoryAutoDismantleRarity", {})
PREF(List<int64_t>, SpiritAutoDismantleRarityList, "SpiritAutoDismantleRarity", {})
PREF(int32_t, WeaponLimitBreakMaterialMode, "WeaponLimitBreakMaterialMode", 0)
PREF(int64_t, SpiritLimitBreakMaterialMode, "SpiritLimitBreakMaterialMode", 0)
inline int32_t GetCurrentPartyNo(int32_t otherwise) { return Read("CurrentPartyNo", otherwise); }
inline void SetCurrentPartyNo(int32_t partyNo) { Write("CurrentPartyNo", partyNo); }
// Without the key, GetCurrentPartyNo returns whatever its caller passes. Passing false lets
// several deletions share one save, as in DeleteCurrentPartyNo(false) followed by
// DeleteCurrentWdPartyNo(true).
inline void DeleteCurrentPartyNo(bool isSaving) { Delete<int32_t>("CurrentPartyNo", isSaving); }
// The key says Ed where the functions say Wd. All three use it, and altering it would lose the
// number stored on the device.
inline int32_t GetCurrentWdPartyNo(int32_t otherwise) { return Read("CurrentEdPartyNo", otherwise); }
inline void SetCurrentWdPartyNo(int32_t partyNo) { Write("CurrentEdPartyNo", partyNo); }
inline void DeleteCurrentWdPartyNo(bool isSaving) { Delete<int32_t>("CurrentEdPartyNo", isSaving); }

// ---- battles, dungeons, stories

PREF(int32_t, BattleSpeedAuto, "BattleSpeedAuto", 0)
PREF(int32_t, BattleSpeedManual, "BattleSpeedManual", 0)
PREF(bool, BattleAuto, "IsBattleAuto", false)

// The mode is "Normal", "Rescue", "Escape" or "WallDefense".
inline int32_t GetBattleTarget(const Text& mode, int32_t otherwise) { return Read("BattleTarget" + mode, otherwise); }
// The mode is appended to the key, so each mode keeps its own target: "Rescue" is stored under
// "BattleTargetRescue" and leaves "BattleTargetNormal" alone. The text isn't checked, and a
// misspelt mode would just open another key.
inline void SetBattleTarget(const Text& mode, int32_t target) { Write("BattleTarget" + mode, target); }
// The caller supplies the value for a mode that has nothing stored, so two callers passing
// different fallbacks can see different answers until the first set.
inline bool GetBattleBossAuto(const Text& mode, bool otherwise) { return Read("IsBattleBossAuto" + mode, otherwise); }
inline void SetBattleBossAuto(const Text& mode, bool isOn) { Write("IsBattleBossAuto" + mode, isOn); }
// Holds a number although the key begins with Is; read and write it as int32_t. It is 0 for a mode
// without a stored value.
inline int32_t GetAutoOverDrive(const Text& mode) { return Read<int32_t>("IsAutoOverDrive" + mode); }
inline void SetAutoOverDrive(const Text& mode, int32_t value) { Write("IsAutoOverDrive" + mode, value); }
inline int32_t GetSkipOverDrive(const Text& mode) { return Read<int32_t>("IsSkipOverDrive" + mode); }
inline void SetSkipOverDrive(const Text& mode, int32_t value) { Write("IsSkipOverDrive" + mode, value); }
inline bool GetUseCorrectedMove(const Text& mode, bool otherwise)
{
    return Read("IsUseCorrectedMove" + mode, otherwise);
}
// Has to build its key exactly as GetUseCorrectedMove does, prefix first and then the mode.
inline void SetUseCorrectedMove(const Text& mode, bool isOn) { Write("IsUseCorrectedMove" + mode, isOn); }

// Later; the prologue remembers nothing.
int32_t GetDungeonAutoMode(DungeonSystemMode mode);
void SetDungeonAutoMode(DungeonSystemMode mode, int32_t value);
bool GetDungeonHoldDashMode(DungeonSystemMode mode);
void SetDungeonHoldDashMode(DungeonSystemMode mode, bool isOn);

// The drama settings from here on wait for the next Save(), so changing several of them costs one
// write. Three of the switches below read true while nothing is stored, so a fresh device starts
// with them on.
PREF_LATER(int32_t, DramaTextSpeedIndex, "DramaTextSpeedIndex", 0)
PREF_LATER(bool, DramaAuto, "IsDramaAuto", false)
PREF_LATER(bool, DramaSkipAll, "DramaSkipAll", true)
PREF_LATER(bool, DramaOptionClosed, "DramaOptionClosed", true)
PREF_LATER(bool, DramaFastForwardByLongTapScreen, "DramaFastForwardByScreenLongPress", true)
inline void DeleteDramaTextSpeedIndex() { Delete<int32_t>("DramaTextSpeedIndex", false); }
// Returns the getter to true, not to false, since true is its value without a key. Like the
// setters of this group it leaves the writing for later.
inline void DeleteDramaFastForwardByLongTapScreen() { Delete<bool>("DramaFastForwardByScreenLongPress", false); }

// ---- events

PREF(bool, UpdateWdRewardLog, "UpdateWdRewardLog", false)
PREF(int64_t, WdRecordId, "WdRecordId", 0)
PREF(int64_t, WdWaveId, "WdWaveId", 0)
PREF(int32_t, WdLastDestroyCount, "WdLastDestroyCount", 0)
PREF(Time, WdLastEffectTime, "WdLastGaugeEffectTime", {})
PREF(List<int64_t>, NoticedBarStampCollectedGachaIds, "NoticedBarStampCollectedGachaIds", {})
PREF(bool, GachaPresentBoxOverflowWarning, "GachaOverflowPresentBoxWarning", false)
PREF_LATER(int64_t, StoryTourHelpShownEventId, "StoryTourHelpShownEventId", 0)
PREF_LATER(int64_t, SeasonChallengeLatestEventId, "SeasonChallengeLatestEventId", 0)
PREF(Time, SeasonChallengeProgressDisplayTime, "SeasonChallengeProgressDisplayTime", {})
PREF(int64_t, ContributionEventNavigateStyle, "ContributionEventNavigateStyle", 0)
inline void DeleteContributionEventNavigateStyle() { Delete<int64_t>("ContributionEventNavigateStyle"); }

using EventValue = std::pair<int64_t, int64_t>; // an event's id and what is remembered of it
EventValue GetWdHighestRanking();
void SetWdHighestRanking(int64_t eventId, int64_t rank);
EventValue GetProgressWeakLevel();
void SetWdProgressWeakLevel(int64_t eventId, int64_t level);

inline int64_t GetRescueLayerFirstClear() { return Read<int64_t>("RescueLayerFirstClear"); }
// Keeps a single layer id, so a second call replaces the first. The getter gives 0 once
// DeleteRescueLayerFirstClear has removed the key.
inline void SetRescueLayerFirstFistClear(int64_t layerId) { Write("RescueLayerFirstClear", layerId); }
inline void DeleteRescueLayerFirstClear() { Delete<int64_t>("RescueLayerFirstClear"); }
// The rescuer's event, user and ranking order are read from three keys, each 0 while absent.
// SetRescuerUserInfo takes them together, in this order; check the event id before using the other
// two.
inline int64_t GetRescuerEventId() { return Read<int64_t>("RescuerInfoEvnetId"); }
inline int64_t GetRescuerUserId() { return Read<int64_t>("RescuerInfoId"); }
inline int64_t GetRescuerUserRankingOrder() { return Read<int64_t>("RescuerInfoRankingOrder"); }
void SetRescuerUserInfo(int64_t eventId, int64_t userId, int64_t rankingOrder);
void DeleteRescuerUserInfo();

List<int64_t> GetNewEscapeQuest(int64_t eventId);
void SetNewEscapeQuest(int64_t eventId, const List<int64_t>& levels);
void DeleteNewEscapeQuest(int64_t eventId, int64_t level);
List<int64_t> GetAllClearEscapeQuest(int64_t eventId);
void SetAllClearEscapeQuest(int64_t eventId, const List<int64_t>& ids);
void DeleteAllClearEscapeQuest(int64_t eventId); // takes the event's own id off its list

// ---- lists; their screens name the keys, and other keys are ignored

bool IsSortType(std::string_view key);
bool IsFilterType(std::string_view key);
std::pair<int32_t, int32_t> GetSortType(const Text& key); // type and order; (28, 0) while nothing is chosen
void SetSortType(const Text& key, int64_t type, int64_t order);
Ref<TamloInfo> GetTamloInfo(); // never none
void SetTamloInfo(const Ref<TamloInfo>& info);

Ref<FilterParam> GetFilterType(const Text& key); // none while nothing is chosen
void SetFilterType(const Text& key, const Ref<FilterParam>& filter);

// Later; a negative number changes nothing.
inline int32_t GetPresentBoxFilterType() { return Read<int32_t>("PresentBoxFilterType"); }
// As negative numbers are ignored, 0 is the lowest type that can be kept. It is also what the
// getter returns with nothing stored, so the two cases look the same to a caller.
void SetPresentBoxFilterType(int32_t type);
// The key's spelling is part of the stored data and has to match the one
// SetWorldMapQuestFilterType writes.
inline int32_t GetWorldMapQuestFilterType() { return Read<int32_t>("WorldMapQuestFiltertType"); }
void SetWorldMapQuestFilterType(int32_t type);

#undef PREF
#undef PREF_LATER
#undef PREF_AS

} // namespace App::AppPrefs
