#include "storage/AppPrefs.hpp"

#include "base/Codec.hpp"
#include "records/user/profile.hpp"
#include "records/user/save.hpp"
#include "storage/FileUtil.hpp"

#include <algorithm>
#include <array>

namespace App
{

namespace
{

constexpr int32_t NoSortType = 28;

constexpr std::array<std::string_view, 26> SortKeys = {"FriendListSortType", "PartyEditStyleSortType",
    "PartyEditProtectionSpiritSortType", "CharaEditWeaponSortType", "CharaEditSpiritSortType",
    "CharaEditAccessorySortType", "AbilityPanelStyleSortType", "RarityBreakStyleSortType", "FavoriteStyleSortType",
    "HomeStyleSortType", "WeaponCustomUpgradeSortType", "WeaponCustomLimitBreakSortType",
    "WeaponCustomLimitBreakMaterialSortType", "WeaponCustomDismantleWeaponSortType",
    "WeaponCustomDismantleAccessorySortType", "WeaponCustomEquipMagicStoneSortType", "MagicStoneSortType",
    "SpiritCustomUpgradeSortType", "SpiritCustomAddMaxLvSortType", "SpiritCustomLimitBreakSortType",
    "SpiritCustomLimitBreakMaterialSortType", "SpiritCustomDismantleSortType", "SpiritCustomEvolveSortType",
    "MonolithSortType", "ShopSortType", "PresentBoxSortType"};

constexpr std::array<std::string_view, 21> FilterKeys = {"PartyEditStyleFilterType",
    "PartyEditProtectionSpiritFilterType", "CharaEditWeaponFilterType", "CharaEditSpiritFilterType",
    "CharaEditAccessoryFilterType", "AbilityPanelStyleFilterType", "RarityBreakStyleFilterType",
    "WeaponCustomUpgradeFilterType", "WeaponCustomLimitBreakFilterType", "WeaponCustomLimitBreakMaterialFilterType",
    "WeaponCustomDismantleWeaponFilterType", "WeaponCustomDismantleAccessoryFilterType",
    "WeaponCustomEquipMagicStoneFilterType", "MagicStoneFilterType", "SpiritCustomUpgradeFilterType",
    "SpiritCustomAddMaxLvFilterType", "SpiritCustomLimitBreakFilterType", "SpiritCustomLimitBreakMaterialFilterType",
    "SpiritCustomDismantleFilterType", "SpiritCustomEvolveFilterType", "ShopFilterType"};

Text PanelKey(int64_t styleId, int64_t rarityId)
{
    return "NewAbilityPanel_" + std::to_string(styleId) + "_" + std::to_string(rarityId);
}
Text NewQuestKey(int64_t eventId) { return "NewPlayableEscapeQuest_" + std::to_string(eventId); }
Text AllClearKey(int64_t eventId) { return "AllClearEscapeQuest_" + std::to_string(eventId); }

AppPrefs::EventValue ReadEventValue(const Text& key)
{
    const List<int64_t> pair = AppPrefs::GetLongList(key);
    return pair.size() == 2 ? AppPrefs::EventValue(pair[0], pair[1]) : AppPrefs::EventValue();
}

void WriteEventValue(const Text& key, int64_t eventId, int64_t value)
{
    AppPrefs::Write(key, AppPrefsUtil::Join({std::max<int64_t>(eventId, 0), std::max<int64_t>(value, 0)}));
}

std::string DungeonKey(DungeonSystemMode mode, const char* what)
{
    switch (mode)
    {
    case DungeonSystemMode::Default: return std::string("DungeonNormal") + what;
    case DungeonSystemMode::Escape: return std::string("DungeonEscape") + what;
    case DungeonSystemMode::Rescue: return std::string("DungeonRescue") + what;
    case DungeonSystemMode::Prologue: break;
    }
    return {};
}

} // namespace

QelPrefs& AppPrefs::AppLog()
{
    static QelPrefs store(FileUtil::GetConfigPath() + "/Ap000");
    return store;
}

void AppPrefs::AddToLongList(const Text& key, int64_t id)
{
    List<int64_t> ids = GetLongList(key);
    ids.push_back(id);
    SetLongList(key, ids);
}

void AppPrefs::DeleteLongList(const Text& key, int64_t id, bool isSaving)
{
    List<int64_t> ids = GetLongList(key);
    std::erase(ids, id);
    SetLongList(key, ids, isSaving);
}

void AppPrefs::SetFileOwnerFriendCode(int64_t code)
{
    if (!AppLog().Has<int64_t>("FileOwnerFriendCode"))
        Write("FileOwnerFriendCode", code);
}

void AppPrefs::SetLatestHeroName(const Text& name)
{
    if (!name.empty())
        Write("LatestHeroName", name);
}

List<MstTutorialTypeEnum> AppPrefs::GetPlayedTutorials()
{
    List<MstTutorialTypeEnum> types = List<MstTutorialTypeEnum>::Empty();
    for (const int64_t type : GetLongList("PlayedTutorials"))
        types.push_back(MstTutorialTypeEnum(type));
    return types;
}

std::optional<int32_t> AppPrefs::GetDeviceSpecSettingRequest()
{
    if (!AppLog().Has<int32_t>("DeviceSpecSettingRequest"))
        return std::nullopt;
    return AppLog().GetInt("DeviceSpecSettingRequest");
}

void AppPrefs::SetDeviceSpecSettingRequest(bool isOn, int32_t level)
{
    if (isOn)
        AppLog().SetInt("DeviceSpecSettingRequest", level);
    else if (AppLog().Has<int32_t>("DeviceSpecSettingRequest"))
        AppLog().Delete<int32_t>("DeviceSpecSettingRequest");
    Save();
}

bool AppPrefs::IsNeedDeviceSpecAdjust(int32_t recommended, int32_t current, int64_t masterValue)
{
    return recommended < current && masterValue > 0 && masterValue != AppLog().GetLong("DeviceSpecAdjust");
}

void AppPrefs::SetDeviceSpecAdjusted(int64_t masterValue)
{
    if (masterValue > 0)
        Write("DeviceSpecAdjust", masterValue);
}

List<int64_t> AppPrefs::GetNewAbilityPanels(int64_t styleId, int64_t rarityId)
{
    return GetLongList(PanelKey(styleId, rarityId));
}

void AppPrefs::SetNewAbilityPanels(int64_t styleId, int64_t rarityId, const List<int64_t>& panelIds, bool isSaving)
{
    SetLongList(PanelKey(styleId, rarityId), panelIds, isSaving);
}

void AppPrefs::DeleteNewAbilityPanel(int64_t styleId, int64_t rarityId, int64_t panelId, bool isSaving)
{
    DeleteLongList(PanelKey(styleId, rarityId), panelId, isSaving);
}

void AppPrefs::DeleteNewAbilityPanelAll(int64_t styleId, int64_t rarityId, bool isSaving)
{
    SetLongList(PanelKey(styleId, rarityId), {}, isSaving);
}

void AppPrefs::DeleteNewOpenWorldMapPlace(int64_t placeId, bool isSaving)
{
    DeleteLongList("NewOpenWorldMapPlace", placeId, isSaving);
}

void AppPrefs::SetNewOpenCampDramas(const List<int64_t>& dramaIds)
{
    List<int64_t> ids = GetNewOpenCampDramas();
    ids.insert(ids.end(), dramaIds.begin(), dramaIds.end());
    SetLongList("NewOpenCampDramas", ids);
}

List<AppPrefs::StyleRarity> AppPrefs::GetCheckedRarityBreakableStyle()
{
    // "7_3,12_4"
    List<StyleRarity> styles = List<StyleRarity>::Empty();
    const Text text = AppLog().GetString("CheckedRarityBreakStyle");
    for (size_t from = 0, to = 0; from < text.size(); from = to + 1)
    {
        to = std::min(text.find(',', from), text.size());
        const List<int64_t> pair = AppPrefsUtil::ToLongs(std::string_view(text).substr(from, to - from), '_');
        if (pair.size() == 2)
            styles.emplace_back(pair[0], pair[1]);
    }
    return styles;
}

void AppPrefs::SetCheckedRarityBreakableStyleList(const List<StyleRarity>& styles)
{
    std::string text;
    for (const auto& [styleId, rarityId] : styles)
        (text += text.empty() ? "" : ",") += AppPrefsUtil::Join({styleId, rarityId}, '_');
    Write("CheckedRarityBreakStyle", Text(text));
}

MstQuestDifficultyEnum AppPrefs::GetLastSelectDifficulty()
{
    return MstQuestDifficultyEnum(AppLog().GetLong("LastSelectDifficulty"));
}

void AppPrefs::SetLastDifficulty(MstQuestDifficultyEnum difficulty)
{
    Write("LastSelectDifficulty", int64_t(difficulty));
}

MstDestinyRouteTypeFlags AppPrefs::GetShownDestinyRoute()
{
    return MstDestinyRouteTypeFlags(AppLog().GetInt("DestinyChoiceRoute"));
}

void AppPrefs::SetShownDestinyRoute(MstDestinyRouteTypeFlags route)
{
    AppLog().SetInt("DestinyChoiceRoute", int32_t(route));
}

void AppPrefs::SetLayerEndingStyle(int64_t first, int64_t second)
{
    AppLog().SetLong("LayerEndingStyle1st", first);
    AppLog().SetLong("LayerEndingStyle2nd", second);
    Save();
}

void AppPrefs::DeleteLayerEndingStyle()
{
    AppLog().Delete<int64_t>("LayerEndingStyle1st");
    AppLog().Delete<int64_t>("LayerEndingStyle2nd");
    Save();
}

int32_t AppPrefs::GetDungeonAutoMode(DungeonSystemMode mode) { return AppLog().GetInt(DungeonKey(mode, "AutoMode")); }

void AppPrefs::SetDungeonAutoMode(DungeonSystemMode mode, int32_t value)
{
    if (const std::string key = DungeonKey(mode, "AutoMode"); !key.empty())
        AppLog().SetInt(key, value);
}

bool AppPrefs::GetDungeonHoldDashMode(DungeonSystemMode mode)
{
    return AppLog().GetBool(DungeonKey(mode, "HoldDashMode"));
}

void AppPrefs::SetDungeonHoldDashMode(DungeonSystemMode mode, bool isOn)
{
    if (const std::string key = DungeonKey(mode, "HoldDashMode"); !key.empty())
        AppLog().SetBool(key, isOn);
}

AppPrefs::EventValue AppPrefs::GetWdHighestRanking() { return ReadEventValue("WdHighestRanking"); }

void AppPrefs::SetWdHighestRanking(int64_t eventId, int64_t rank)
{
    WriteEventValue("WdHighestRanking", eventId, rank);
}

AppPrefs::EventValue AppPrefs::GetProgressWeakLevel() { return ReadEventValue("WdProgressWeakLevel"); }

void AppPrefs::SetWdProgressWeakLevel(int64_t eventId, int64_t level)
{
    WriteEventValue("WdProgressWeakLevel", eventId, level);
}

void AppPrefs::SetRescuerUserInfo(int64_t eventId, int64_t userId, int64_t rankingOrder)
{
    AppLog().SetLong("RescuerInfoEvnetId", eventId);
    AppLog().SetLong("RescuerInfoId", userId);
    AppLog().SetLong("RescuerInfoRankingOrder", rankingOrder);
    Save();
}

void AppPrefs::DeleteRescuerUserInfo()
{
    for (const char* key : {"RescuerInfoEvnetId", "RescuerInfoId", "RescuerInfoRankingOrder"})
        AppLog().Delete<int64_t>(key);
    Save();
}

List<int64_t> AppPrefs::GetNewEscapeQuest(int64_t eventId) { return GetLongList(NewQuestKey(eventId)); }

void AppPrefs::SetNewEscapeQuest(int64_t eventId, const List<int64_t>& levels)
{
    SetLongList(NewQuestKey(eventId), levels);
}

void AppPrefs::DeleteNewEscapeQuest(int64_t eventId, int64_t level) { DeleteLongList(NewQuestKey(eventId), level); }

List<int64_t> AppPrefs::GetAllClearEscapeQuest(int64_t eventId) { return GetLongList(AllClearKey(eventId)); }

void AppPrefs::SetAllClearEscapeQuest(int64_t eventId, const List<int64_t>& ids)
{
    SetLongList(AllClearKey(eventId), ids);
}

void AppPrefs::DeleteAllClearEscapeQuest(int64_t eventId) { DeleteLongList(AllClearKey(eventId), eventId); }

bool AppPrefs::IsSortType(std::string_view key)
{
    return std::find(SortKeys.begin(), SortKeys.end(), key) != SortKeys.end();
}

bool AppPrefs::IsFilterType(std::string_view key)
{
    return std::find(FilterKeys.begin(), FilterKeys.end(), key) != FilterKeys.end();
}

std::pair<int32_t, int32_t> AppPrefs::GetSortType(const Text& key)
{
    const List<int64_t> choice = IsSortType(key) ? GetLongList(key) : List<int64_t>();
    return choice.size() < 2 ? std::pair(NoSortType, 0) : std::pair(int32_t(choice[0]), int32_t(choice[1]));
}

void AppPrefs::SetSortType(const Text& key, int64_t type, int64_t order)
{
    if (IsSortType(key))
        Write(key, AppPrefsUtil::Join({type, order}));
}

Ref<TamloInfo> AppPrefs::GetTamloInfo()
{
    Ref<TamloInfo> info;
    return FromJson(AppLog().GetString("TamloInfoLatest"), info) && info ? info : MakeRef<TamloInfo>();
}

void AppPrefs::SetTamloInfo(const Ref<TamloInfo>& info)
{
    if (info)
        Write("TamloInfoLatest", Text(ToJson(info)));
}

Ref<FilterParam> AppPrefs::GetFilterType(const Text& key)
{
    Ref<FilterParam> filter;
    return IsFilterType(key) && FromJson(AppLog().GetString(key), filter) ? filter : nullptr;
}

void AppPrefs::SetFilterType(const Text& key, const Ref<FilterParam>& filter)
{
    if (IsFilterType(key) && filter)
        Write(key, Text(ToJson(filter)));
}

void AppPrefs::SetPresentBoxFilterType(int32_t type)
{
    if (type >= 0)
        AppLog().SetInt("PresentBoxFilterType", type);
}

void AppPrefs::SetWorldMapQuestFilterType(int32_t type)
{
    if (type >= 0)
        AppLog().SetInt("WorldMapQuestFiltertType", type);
}

} // namespace App
