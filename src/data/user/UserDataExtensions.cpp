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

// FindBy(list, &Record::Key, value, &Record::Key2, value2)
template <class T>
bool HasKeys(const T&)
{
    return true;
}
template <class T, class K, class V, class... Rest>
bool HasKeys(const T& record, K T::* key, const V& value, const Rest&... rest)
{
    return record.*key == value && HasKeys(record, rest...);
}
template <class T, class... Keys>
Ref<T> FindBy(const List<Ref<T>>& list, const Keys&... keys)
{
    const auto found = std::find_if(
        list.begin(), list.end(), [&](const Ref<T>& record) { return HasKeys(*record.operator->(), keys...); });
    return found == list.end() ? nullptr : *found;
}

template <class T, class... Keys>
void Place(List<Ref<T>>& list, const Ref<T>& record, Keys T::*... keys)
{
    if (!record)
        return;
    const auto same = std::find_if(
        list.begin(), list.end(), [&](const Ref<T>& held) { return ((held->*keys == record->*keys) && ...); });
    if (same != list.end())
        *same = record;
    else
        list.push_back(record);
}

} // namespace

Ref<CharaData> GetCharaData(const UserData* user, int64_t charaId)
{
    return user ? FindBy(user->Charas, &CharaData::CharaId, charaId) : nullptr;
}

Ref<WorldLayerBondData> GetWorldLayerBondData(const UserData* user, int64_t charaId, int64_t worldLayerId)
{
    return user ? FindBy(user->WorldLayerBonds, &WorldLayerBondData::CharaId, charaId,
                      &WorldLayerBondData::WorldLayerId, worldLayerId)
                : nullptr;
}

Ref<CharaBondData> GetCharaBondData(const UserData* user, int64_t charaId)
{
    return user ? FindBy(user->CharaBonds, &CharaBondData::CharaId, charaId) : nullptr;
}

Ref<PlayerStyleData> GetStyleData(const UserData* user, int64_t styleId)
{
    return user ? FindBy(user->PlayerStyles, &PlayerStyleData::StyleId, styleId) : nullptr;
}

Ref<StaminaData> GetStaminaData(const UserData* user, int64_t id)
{
    return user ? FindBy(user->Staminas, &StaminaData::MstStaminaId, id) : nullptr;
}

Ref<WeaponData> GetWeaponData(const UserData* user, int64_t uniqueIdx)
{
    return user ? FindBy(user->Weapons, &WeaponData::UniqueIdx, uniqueIdx) : nullptr;
}

Ref<WeaponMaterialData> GetWeaponMaterialData(const UserData* user, int64_t materialId)
{
    return user ? FindBy(user->WeaponMaterials, &WeaponMaterialData::MaterialId, materialId) : nullptr;
}

Ref<FriendData> GetFriendData(const UserData* user, int64_t friendId)
{
    return user ? FindBy(user->Friends, &FriendData::FriendId, friendId) : nullptr;
}

Ref<WorldLayerData> GetWorldLayerData(const UserData* user, int64_t worldLayerId)
{
    return user ? FindBy(user->WorldLayers, &WorldLayerData::WorldLayerId, worldLayerId) : nullptr;
}

Ref<DungeonData> GetDungeonData(const UserData* user, int64_t dungeonId)
{
    return user ? FindBy(user->Dungeons, &DungeonData::DungeonId, dungeonId) : nullptr;
}

Ref<KeywordData> GetKeywordData(const UserData* user, int64_t keywordId)
{
    return user ? FindBy(user->Keywords, &KeywordData::KeywordId, keywordId) : nullptr;
}

Ref<DramaFlagData> GetDramaFlagData(const UserData* user, int64_t dramaFlagId)
{
    return user ? FindBy(user->DramaFlags, &DramaFlagData::DramaFlagId, dramaFlagId) : nullptr;
}

Ref<DungeonEventFlagData> GetDungeonEventFlagData(const UserData* user, int64_t dungeonId, int64_t dungeonEventFlagId)
{
    return user ? FindBy(user->DungeonEventFlags, &DungeonEventFlagData::DungeonId, dungeonId,
                      &DungeonEventFlagData::DungeonEventFlagId, dungeonEventFlagId)
                : nullptr;
}

Ref<DramaSceneData> GetDramaSceneData(const UserData* user, int64_t dramaSceneId)
{
    return user ? FindBy(user->DramaScenes, &DramaSceneData::DramaSceneId, dramaSceneId) : nullptr;
}

Ref<DestinyData> GetDestinyData(const UserData* user, int64_t destinyId)
{
    return user ? FindBy(user->Destinys, &DestinyData::DestinyId, destinyId) : nullptr;
}

Ref<TemporaryDestinyData> GetTemporaryDestinyData(const UserData* user, int64_t destinyId)
{
    return user ? FindBy(user->TemporaryDestinys, &TemporaryDestinyData::DestinyId, destinyId) : nullptr;
}

Ref<AccessoryData> GetAccessoryData(const UserData* user, int64_t uniqueIdx)
{
    return user ? FindBy(user->Accessorys, &AccessoryData::UniqueIdx, uniqueIdx) : nullptr;
}

Ref<SpiritData> GetSpiritData(const UserData* user, int64_t uniqueIdx)
{
    return user ? FindBy(user->Spirits, &SpiritData::UniqueIdx, uniqueIdx) : nullptr;
}

Ref<QuestData> GetQuestData(const UserData* user, int64_t questId)
{
    return user ? FindBy(user->Quests, &QuestData::QuestId, questId) : nullptr;
}

Ref<MissionData> GetMissionData(const UserData* user, int64_t missionId)
{
    return user ? FindBy(user->Missions, &MissionData::MissionId, missionId) : nullptr;
}

Ref<StillData> GetStillData(const UserData* user, int64_t stillId)
{
    return user ? FindBy(user->Stills, &StillData::StillId, stillId) : nullptr;
}

Ref<ExchangeData> GetShopExchangeData(const UserData* user, int64_t exchangeId, int64_t subId)
{
    return user ? FindBy(user->Exchanges, &ExchangeData::ExchangeId, exchangeId, &ExchangeData::SubId, subId) : nullptr;
}

Ref<StarOfFateData> GetStarOfFateData(const UserData* user, int64_t styleId)
{
    return user ? FindBy(user->StarOfFates, &StarOfFateData::StyleId, styleId) : nullptr;
}

Ref<MapPlaceData> GetMapPlaceData(
    const UserData* user, int64_t mapId, int64_t placeId, MstQuestDifficultyEnum difficulty)
{
    return user ? FindBy(user->MapPlaces, &MapPlaceData::MapId, mapId, &MapPlaceData::PlaceId, placeId,
                      &MapPlaceData::Difficulty, difficulty)
                : nullptr;
}

Ref<MapData> GetMapData(const UserData* user, int64_t mapId, MstQuestDifficultyEnum difficulty)
{
    return user ? FindBy(user->Maps, &MapData::MapId, mapId, &MapData::Difficulty, difficulty) : nullptr;
}

Ref<SpiritMaterialData> GetSpiritMaterialData(const UserData* user, int64_t spiritMaterialId)
{
    return user ? FindBy(user->SpiritMaterials, &SpiritMaterialData::MaterialId, spiritMaterialId) : nullptr;
}

Ref<SpiritAddMaxLvMaterialData> GetSpiritAddMaxLvMaterialData(const UserData* user, int64_t spiritMaterialId)
{
    return user ? FindBy(user->SpiritAddMaxLvMaterials, &SpiritAddMaxLvMaterialData::MaterialId, spiritMaterialId)
                : nullptr;
}

Ref<MonolithData> GetMonolithData(const UserData* user, int64_t monolithId)
{
    return user ? FindBy(user->Monoliths, &MonolithData::MonolithId, monolithId) : nullptr;
}

Ref<TrialPlayData> GetTrialPlayData(const UserData* user, int64_t trialPlayId)
{
    return user ? FindBy(user->TrialPlayDatas, &TrialPlayData::TrialPlayId, trialPlayId) : nullptr;
}

Ref<EventGachaData> GetEventGachaData(const UserData* user, int64_t eventGachaId)
{
    return user ? FindBy(user->EventGachaDatas, &EventGachaData::EventGachaId, eventGachaId) : nullptr;
}

Ref<ContributionData> GetContributionData(const UserData* user, int64_t contributionEventId)
{
    return user ? FindBy(user->ContributionDatas, &ContributionData::ContributionEventId, contributionEventId)
                : nullptr;
}

Ref<PanelPointItemData> GetPanelPointItemData(const UserData* user, int64_t charaId)
{
    return user ? FindBy(user->PanelPointItems, &PanelPointItemData::CharaId, charaId) : nullptr;
}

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

Ref<WorldLayerBondData> CreateWorldLayerBondData(UserData& user, int64_t charaId, int64_t worldLayerId)
{
    if (const auto held = GetWorldLayerBondData(&user, charaId, worldLayerId))
        return held;
    auto bond = MakeRef<WorldLayerBondData>();
    bond->CharaId = charaId;
    bond->WorldLayerId = worldLayerId;
    SetWorldLayerBondData(user, bond);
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
    keyword->Lv = 1;
    SetKeywordData(user, keyword);
    return keyword;
}

Ref<DramaSceneData> CreateDramaSceneData(UserData& user, int64_t dramaSceneId)
{
    if (const auto held = GetDramaSceneData(&user, dramaSceneId))
        return held;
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

void CreateBlank(UserData& user)
{
    for (const FieldInfo& field : RecordOf<UserData>::Info.Fields)
        if (field.Type->Count(field.In(&user)) == TypeInfo::Absent)
        {
            if (field.Type->Kind == TypeKind::List)
                field.Type->Clear(field.In(&user));
            else
                field.Type->Add(field.In(&user), nullptr);
        }
}

Text GetUserName(const UserData* user)
{
    return user && user->Profile ? Text(std::string(user->Profile->UserName)) : Text::Empty();
}

Text GetHeroName(const UserData* user)
{
    return user && user->Profile ? Text(std::string(user->Profile->HeroName)) : Text::Empty();
}

bool IsPrologueFinish(const UserData* user)
{
    return user && user->Profile && user->Profile->PrologueStep >= MstPrologueStepEnum::Finish;
}

int64_t GetGold(const UserData* user)
{
    int64_t gold = 0;
    if (user)
        for (const auto& item : user->BasicItems)
            if (item && item->ItemId == MstBasicItemIdEnum::Gold)
                gold += item->ItemCount;
    return gold;
}

int32_t GetCharaMaxLv(const UserData* user) { return user && user->Profile ? user->Profile->CharaMaxLv : 0; }

int64_t GetCharaTotalBondPoint(const UserData* user, int64_t charaId)
{
    int64_t total = 0;
    for (const auto& bond : user ? user->WorldLayerBonds : List<Ref<WorldLayerBondData>>())
        total += bond->CharaId == charaId ? bond->MainPoint : 0;
    for (const auto& bond : user ? user->CharaBonds : List<Ref<CharaBondData>>())
        total += bond->CharaId == charaId ? bond->SubPoint : 0;
    return total;
}

List<int64_t> GetReadDramaSceneIds(const UserData* user)
{
    auto ids = List<int64_t>::Empty();
    for (const auto& scene : user ? user->DramaScenes : List<Ref<DramaSceneData>>())
        if (scene->CurStatus == DramaSceneData::Status::Read)
            ids.push_back(scene->DramaSceneId);
    return ids;
}

bool IsValidCamp(const UserData* user)
{
    return user && user->Camp
        && (user->Camp->State == MstCampControlTypeEnum::Approval
            || user->Camp->State == MstCampControlTypeEnum::NotRest);
}

bool IsAchievedDramaFlag(const UserData* user, int64_t dramaFlagId)
{
    const auto flag = GetDramaFlagData(user, dramaFlagId);
    return flag && flag->Achieved;
}

bool IsAchievedDungeonEventFlag(const UserData* user, int64_t dungeonId, int64_t dungeonEventFlagId)
{
    const auto flag = GetDungeonEventFlagData(user, dungeonId, dungeonEventFlagId);
    return flag && flag->Achieved;
}

} // namespace Shared
