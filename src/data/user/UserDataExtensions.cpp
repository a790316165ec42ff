/*
 * Looks up, stores and creates single records in the lists of a player's data, and derives a few
 * values from them. The getters hand their key fields to FindBy, and the setters pass theirs to
 * Place, which replaces or appends. The Create functions join both: they look first, and store a
 * new record only when there is none. Records are mostly shared and not copied, so a change made
 * through a returned Ref shows in the player's data. Both searches walk a list from its start, so
 * their cost grows with its length.
 */
#include "data/user/UserDataExtensions.hpp"

#include "data/user/Clone.hpp"
#include "records/master/camp.hpp"
#include "records/master/item.hpp"
#include "records/master/tutorial.hpp"
#include "records/user/chara.hpp"
#include "records/user/escape.hpp"
#include "records/user/gear.hpp"
#include "records/user/item.hpp"
#include "records/user/mission.hpp"
#include "records/user/party.hpp"
#include "records/user/profile.hpp"
#include "records/user/progress.hpp"
#include "records/user/ranking.hpp"
#include "records/user/rescue.hpp"
#include "records/user/wall_defense.hpp"

#include <algorithm>

namespace Shared
{

namespace
{

// FindBy(user, &UserData::List, &Record::Key, value, &Record::Key2, value2)
template <class T>
bool HasKeys(const T&)
{
    // Reached when no pair of key and value is left, which means that all pairs before it matched.
    return true;
}
// Takes one pair of key and value off the front and passes the rest on. The && stops at the first
// difference, so for the keys MapId 3 and PlaceId 7 a record of map 4 is dismissed without a look
// at its place.
template <class T, class K, class V, class... Rest>
bool HasKeys(const T& record, K T::* key, const V& value, const Rest&... rest)
{
    return record.*key == value && HasKeys(record, rest...);
}
// Keys must come in pairs, a member pointer and then the wanted value, or HasKeys doesn't compile.
// Entries are dereferenced without a test, so the lists searched here must hold no empty Ref.
template <class T, class... Keys>
Ref<T> FindBy(const UserData* user, List<Ref<T>> UserData::* list, const Keys&... keys)
{
    if (user)
        for (const Ref<T>& record : user->*list)
            if (HasKeys(*record, keys...))
                return record;
    return nullptr;
}

// Takes only member pointers, since the wanted values come from the record itself. Its key fields
// must therefore be filled in before the call.
template <class T, class... Keys>
void Place(List<Ref<T>>& list, const Ref<T>& record, Keys T::*... keys)
{
    if (!record)
        return;
    // The fold demands that all keys agree. A bond of character 5 in layer 2 replaces just the
    // entry with both of these numbers; if only layer 3 is held for that character, the bond is
    // appended.
    const auto same = std::find_if(
        list.begin(), list.end(), [&](const Ref<T>& held) { return ((held->*keys == record->*keys) && ...); });
    // Only the Ref in the list is exchanged, and its position stays. A Ref to the former record
    // that was fetched earlier still refers to that one, which is no longer part of the player's
    // data.
    if (same != list.end())
        *same = record;
    else
        list.push_back(record);
}

} // namespace

Ref<CharaData> GetCharaData(const UserData* user, int64_t charaId)
{
    return FindBy(user, &UserData::Charas, &CharaData::CharaId, charaId);
}

// The pair of character and layer is the key, so one character can have a bond in each of several
// layers.
Ref<WorldLayerBondData> GetWorldLayerBondData(const UserData* user, int64_t charaId, int64_t worldLayerId)
{
    return FindBy(user, &UserData::WorldLayerBonds, &WorldLayerBondData::CharaId, charaId,
        &WorldLayerBondData::WorldLayerId, worldLayerId);
}

// Keyed by the character alone, apart from the bonds of the world layers.
Ref<CharaBondData> GetCharaBondData(const UserData* user, int64_t charaId)
{
    return FindBy(user, &UserData::CharaBonds, &CharaBondData::CharaId, charaId);
}

Ref<PlayerStyleData> GetStyleData(const UserData* user, int64_t styleId)
{
    return FindBy(user, &UserData::PlayerStyles, &PlayerStyleData::StyleId, styleId);
}

Ref<StaminaData> GetStaminaData(const UserData* user, int64_t id)
{
    return FindBy(user, &UserData::Staminas, &StaminaData::MstStaminaId, id);
}

Ref<WeaponData> GetWeaponData(const UserData* user, int64_t uniqueIdx)
{
    return FindBy(user, &UserData::Weapons, &WeaponData::UniqueIdx, uniqueIdx);
}

Ref<WeaponMaterialData> GetWeaponMaterialData(const UserData* user, int64_t materialId)
{
    return FindBy(user, &UserData::WeaponMaterials, &WeaponMaterialData::MaterialId, materialId);
}

Ref<FriendData> GetFriendData(const UserData* user, int64_t friendId)
{
    return FindBy(user, &UserData::Friends, &FriendData::FriendId, friendId);
}

Ref<WorldLayerData> GetWorldLayerData(const UserData* user, int64_t worldLayerId)
{
    return FindBy(user, &UserData::WorldLayers, &WorldLayerData::WorldLayerId, worldLayerId);
}

Ref<DungeonData> GetDungeonData(const UserData* user, int64_t dungeonId)
{
    return FindBy(user, &UserData::Dungeons, &DungeonData::DungeonId, dungeonId);
}

Ref<KeywordData> GetKeywordData(const UserData* user, int64_t keywordId)
{
    return FindBy(user, &UserData::Keywords, &KeywordData::KeywordId, keywordId);
}

Ref<DramaFlagData> GetDramaFlagData(const UserData* user, int64_t dramaFlagId)
{
    return FindBy(user, &UserData::DramaFlags, &DramaFlagData::DramaFlagId, dramaFlagId);
}

// A flag id counts only together with its dungeon, so the same id under another dungeon is a
// different flag.
Ref<DungeonEventFlagData> GetDungeonEventFlagData(const UserData* user, int64_t dungeonId, int64_t dungeonEventFlagId)
{
    return FindBy(user, &UserData::DungeonEventFlags, &DungeonEventFlagData::DungeonId, dungeonId,
        &DungeonEventFlagData::DungeonEventFlagId, dungeonEventFlagId);
}

Ref<DramaSceneData> GetDramaSceneData(const UserData* user, int64_t dramaSceneId)
{
    return FindBy(user, &UserData::DramaScenes, &DramaSceneData::DramaSceneId, dramaSceneId);
}

Ref<DestinyData> GetDestinyData(const UserData* user, int64_t destinyId)
{
    return FindBy(user, &UserData::Destinys, &DestinyData::DestinyId, destinyId);
}

// Searches a list of its own and doesn't fall back to Destinys, so the same id can be found by one
// getter and not by the other.
Ref<TemporaryDestinyData> GetTemporaryDestinyData(const UserData* user, int64_t destinyId)
{
    return FindBy(user, &UserData::TemporaryDestinys, &TemporaryDestinyData::DestinyId, destinyId);
}

Ref<AccessoryData> GetAccessoryData(const UserData* user, int64_t uniqueIdx)
{
    return FindBy(user, &UserData::Accessorys, &AccessoryData::UniqueIdx, uniqueIdx);
}

Ref<SpiritData> GetSpiritData(const UserData* user, int64_t uniqueIdx)
{
    return FindBy(user, &UserData::Spirits, &SpiritData::UniqueIdx, uniqueIdx);
}

Ref<QuestData> GetQuestData(const UserData* user, int64_t questId)
{
    return FindBy(user, &UserData::Quests, &QuestData::QuestId, questId);
}

Ref<MissionData> GetMissionData(const UserData* user, int64_t missionId)
{
    return FindBy(user, &UserData::Missions, &MissionData::MissionId, missionId);
}

Ref<StillData> GetStillData(const UserData* user, int64_t stillId)
{
    return FindBy(user, &UserData::Stills, &StillData::StillId, stillId);
}

Ref<ExchangeData> GetShopExchangeData(const UserData* user, int64_t exchangeId, int64_t subId)
{
    return FindBy(user, &UserData::Exchanges, &ExchangeData::ExchangeId, exchangeId, &ExchangeData::SubId, subId);
}

Ref<StarOfFateData> GetStarOfFateData(const UserData* user, int64_t styleId)
{
    return FindBy(user, &UserData::StarOfFates, &StarOfFateData::StyleId, styleId);
}

// Difficulty is part of the key: the same place on the same map has a separate record for each
// difficulty.
Ref<MapPlaceData> GetMapPlaceData(
    const UserData* user, int64_t mapId, int64_t placeId, MstQuestDifficultyEnum difficulty)
{
    return FindBy(user, &UserData::MapPlaces, &MapPlaceData::MapId, mapId, &MapPlaceData::PlaceId, placeId,
        &MapPlaceData::Difficulty, difficulty);
}

Ref<MapData> GetMapData(const UserData* user, int64_t mapId, MstQuestDifficultyEnum difficulty)
{
    return FindBy(user, &UserData::Maps, &MapData::MapId, mapId, &MapData::Difficulty, difficulty);
}

Ref<SpiritMaterialData> GetSpiritMaterialData(const UserData* user, int64_t spiritMaterialId)
{
    return FindBy(user, &UserData::SpiritMaterials, &SpiritMaterialData::MaterialId, spiritMaterialId);
}

// Shares the key name MaterialId with the getter above but reads another list, so an id is looked
// up in just one of the two.
Ref<SpiritAddMaxLvMaterialData> GetSpiritAddMaxLvMaterialData(const UserData* user, int64_t spiritMaterialId)
{
    return FindBy(user, &UserData::SpiritAddMaxLvMaterials, &SpiritAddMaxLvMaterialData::MaterialId, spiritMaterialId);
}

Ref<MonolithData> GetMonolithData(const UserData* user, int64_t monolithId)
{
    return FindBy(user, &UserData::Monoliths, &MonolithData::MonolithId, monolithId);
}

Ref<TrialPlayData> GetTrialPlayData(const UserData* user, int64_t trialPlayId)
{
    return FindBy(user, &UserData::TrialPlayDatas, &TrialPlayData::TrialPlayId, trialPlayId);
}

Ref<EventGachaData> GetEventGachaData(const UserData* user, int64_t eventGachaId)
{
    return FindBy(user, &UserData::EventGachaDatas, &EventGachaData::EventGachaId, eventGachaId);
}

Ref<ContributionData> GetContributionData(const UserData* user, int64_t contributionEventId)
{
    return FindBy(user, &UserData::ContributionDatas, &ContributionData::ContributionEventId, contributionEventId);
}

Ref<PanelPointItemData> GetPanelPointItemData(const UserData* user, int64_t charaId)
{
    return FindBy(user, &UserData::PanelPointItems, &PanelPointItemData::CharaId, charaId);
}

// The given Ref itself is stored, so what the caller changes in the record afterwards also changes
// the player's data.
void SetCharaData(UserData& user, const Ref<CharaData>& record) { Place(user.Charas, record, &CharaData::CharaId); }

void SetStyleData(UserData& user, const Ref<PlayerStyleData>& record)
{
    Place(user.PlayerStyles, record, &PlayerStyleData::StyleId);
}

void SetWeaponData(UserData& user, const Ref<WeaponData>& record)
{
    Place(user.Weapons, record, &WeaponData::UniqueIdx);
}

void SetSpiritData(UserData& user, const Ref<SpiritData>& record)
{
    Place(user.Spirits, record, &SpiritData::UniqueIdx);
}

void SetCharaBondData(UserData& user, const Ref<CharaBondData>& record)
{
    Place(user.CharaBonds, record, &CharaBondData::CharaId);
}

// Both key fields must be set, as a record that differs in either one is appended as a new bond.
void SetWorldLayerBondData(UserData& user, const Ref<WorldLayerBondData>& record)
{
    Place(user.WorldLayerBonds, record, &WorldLayerBondData::CharaId, &WorldLayerBondData::WorldLayerId);
}

void SetKeywordData(UserData& user, const Ref<KeywordData>& record)
{
    Place(user.Keywords, record, &KeywordData::KeywordId);
}

void SetDramaSceneData(UserData& user, const Ref<DramaSceneData>& record)
{
    Place(user.DramaScenes, record, &DramaSceneData::DramaSceneId);
}

// As a copy is stored, changing Achieved in the caller's record later has no effect here; call
// this again to carry the change over.
void SetDramaFlagData(UserData& user, const Ref<DramaFlagData>& record)
{
    Place(user.DramaFlags, Clone(record), &DramaFlagData::DramaFlagId);
}

void SetDungeonEventFlagData(UserData& user, const Ref<DungeonEventFlagData>& record)
{
    Place(user.DungeonEventFlags, Clone(record), &DungeonEventFlagData::DungeonId,
        &DungeonEventFlagData::DungeonEventFlagId);
}

void SetPanelPointItemData(UserData& user, const Ref<PanelPointItemData>& record)
{
    Place(user.PanelPointItems, record, &PanelPointItemData::CharaId);
}

// Calling this again with the same ids returns the record from the first call, with its points
// kept.
Ref<WorldLayerBondData> CreateWorldLayerBondData(UserData& user, int64_t charaId, int64_t worldLayerId)
{
    if (const auto held = GetWorldLayerBondData(&user, charaId, worldLayerId))
        return held;
    auto bond = MakeRef<WorldLayerBondData>();
    // Both ids go in before the bond is stored, because Place compares by them. Without them it
    // would look for the default ids and could replace an unrelated bond.
    bond->CharaId = charaId;
    bond->WorldLayerId = worldLayerId;
    SetWorldLayerBondData(user, bond);
    // This is the Ref that the list now holds, so the caller can add points to it without storing
    // it again.
    return bond;
}

Ref<CharaBondData> CreateCharaBondData(UserData& user, int64_t charaId)
{
    if (const auto held = GetCharaBondData(&user, charaId))
        return held;
    auto bond = MakeRef<CharaBondData>();
    bond->CharaId = charaId;
    SetCharaBondData(user, bond);
    return bond;
}

Ref<KeywordData> CreateKeywordData(UserData& user, int64_t keywordId)
{
    if (const auto held = GetKeywordData(&user, keywordId))
        return held;
    auto keyword = MakeRef<KeywordData>();
    keyword->KeywordId = keywordId;
    // A new keyword starts at level 1. The other Create functions set nothing but the key fields.
    keyword->Lv = 1;
    SetKeywordData(user, keyword);
    return keyword;
}

Ref<DramaSceneData> CreateDramaSceneData(UserData& user, int64_t dramaSceneId)
{
    if (const auto held = GetDramaSceneData(&user, dramaSceneId))
        return held;
    // CurStatus keeps its default here; a caller that wants another status sets it on the returned
    // record.
    auto scene = MakeRef<DramaSceneData>();
    scene->DramaSceneId = dramaSceneId;
    SetDramaSceneData(user, scene);
    return scene;
}

Ref<PanelPointItemData> CreatePanelPointItemData(UserData& user, int64_t charaId)
{
    if (const auto held = GetPanelPointItemData(&user, charaId))
        return held;
    auto item = MakeRef<PanelPointItemData>();
    item->CharaId = charaId;
    SetPanelPointItemData(user, item);
    return item;
}

// Walks the field table of the record type instead of naming the lists, so a field that is added
// to that table is covered without a change here.
void CreateBlank(UserData& user)
{
    // Absent is not the same as a count of 0: a list that is present but empty is left as it is,
    // like one with entries.
    for (const FieldInfo& field : RecordOf<UserData>::Info.Fields)
        if (field.Type->Count(field.In(&user)) == TypeInfo::Absent)
        {
            // Clear turns an absent list into an empty one, while an absent field of another kind
            // gets its value through Add.
            if (field.Type->Kind == TypeKind::List)
                field.Type->Clear(field.In(&user));
            else
                field.Type->Add(field.In(&user), nullptr);
        }
}

// The name is copied into a string of its own, so the result doesn't change with the profile.
Text GetUserName(const UserData* user)
{
    return user && user->Profile ? Text(std::string(user->Profile->UserName)) : Text::Empty();
}

Text GetHeroName(const UserData* user)
{
    return user && user->Profile ? Text(std::string(user->Profile->HeroName)) : Text::Empty();
}

// Steps beyond Finish count as finished too, and a player without a profile counts as not
// finished.
bool IsPrologueFinish(const UserData* user)
{
    return user && user->Profile && user->Profile->PrologueStep >= MstPrologueStepEnum::Finish;
}

// Adds up all entries with the gold id and doesn't stop at the first: 300 and 200 in two entries
// give 500. Empty entries are skipped.
int64_t GetGold(const UserData* user)
{
    int64_t gold = 0;
    if (user)
        for (const auto& item : user->BasicItems)
            if (item && item->ItemId == MstBasicItemIdEnum::Gold)
                gold += item->ItemCount;
    return gold;
}

// Without a user or a profile the level is 0.
int32_t GetCharaMaxLv(const UserData* user) { return user && user->Profile ? user->Profile->CharaMaxLv : 0; }

// Layer bonds contribute their MainPoint and the character's own bond its SubPoint. With 100 and
// 50 in two layers and a SubPoint of 30 the total is 180.
int64_t GetCharaTotalBondPoint(const UserData* user, int64_t charaId)
{
    int64_t total = 0;
    // Without a user the loop runs over a default list and adds nothing. The conditional yields a
    // temporary List, which the range-based for keeps alive until the loop ends.
    for (const auto& bond : user ? user->WorldLayerBonds : List<Ref<WorldLayerBondData>>())
        total += bond->CharaId == charaId ? bond->MainPoint : 0;
    for (const auto& bond : user ? user->CharaBonds : List<Ref<CharaBondData>>())
        total += bond->CharaId == charaId ? bond->SubPoint : 0;
    return total;
}

// The ids come in the order of DramaScenes, and scenes with any status but Read are left out.
// Without a user the result is an empty list.
List<int64_t> GetReadDramaSceneIds(const UserData* user)
{
    auto ids = List<int64_t>::Empty();
    for (const auto& scene : user ? user->DramaScenes : List<Ref<DramaSceneData>>())
        if (scene->CurStatus == DramaSceneData::Status::Read)
            ids.push_back(scene->DramaSceneId);
    return ids;
}

// Just these two states count as valid; another state, or no camp, gives false.
bool IsValidCamp(const CampData* camp)
{
    return camp && (camp->State == MstCampControlTypeEnum::Approval || camp->State == MstCampControlTypeEnum::NotRest);
}

bool IsValidCamp(const UserData* user) { return user && IsValidCamp(user->Camp.get()); }

// A flag that has no record is treated like one that is recorded but not achieved.
bool IsAchievedDramaFlag(const UserData* user, int64_t dramaFlagId)
{
    const auto flag = GetDramaFlagData(user, dramaFlagId);
    return flag && flag->Achieved;
}

// Both ids must match, so a flag achieved in one dungeon says nothing about another dungeon.
bool IsAchievedDungeonEventFlag(const UserData* user, int64_t dungeonId, int64_t dungeonEventFlagId)
{
    const auto flag = GetDungeonEventFlagData(user, dungeonId, dungeonEventFlagId);
    return flag && flag->Achieved;
}

} // namespace Shared
