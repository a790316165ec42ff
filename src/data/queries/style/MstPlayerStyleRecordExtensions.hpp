// Styles: names, gear, looks, and what their panels hold.
#pragma once
#include "core/App.hpp"
#include "data/queries/style/ClientSkillData.hpp"
#include "data/rules/QueryContext.hpp"
#include "records/master/chara_names.hpp"
#include "records/master/dungeon_names.hpp"
#include "records/master/home_names.hpp"
#include "records/master/model_names.hpp"
#include "records/master/player_style_names.hpp"
#include "records/master/weapon_names.hpp"

namespace App
{

// Declares the lookups that start from a style, given as a record or as an id, and lead to its
// names, paths, related master records, skills and images. They are free functions whose
// declarations hold no state: the caller hands in the table or the accessor to read, and some fall
// back on MasterdataAccessor::Instance() or on a default QueryContext. Functions that share a
// name, such as GetDisplayName, are told apart by their arguments alone.
std::string GetDisplayName(const MasterTable<MstPlayerStyleRecord>& table, int64_t styleId);
std::string GetStyleAndCharaName(const MstPlayerStyleRecord* style, const QueryContext& context = {});
std::string GetRoleDisplayName(const MstPlayerStyleRecord* style, const MasterdataAccessor& master);
std::string GetRoleEnglishDisplayName(const MstPlayerStyleRecord* style, const MasterdataAccessor& master);
// Needs a role but no style, so it also serves for roles picked from GetRoleList.
std::string GetDisplayName(MstPlayerRoleEnum role, const MasterdataAccessor& master = MasterdataAccessor::Instance());
List<MstPlayerRoleEnum> GetRoleList();

std::string GetBattlePrefabPath(const MstPlayerStyleRecord* style); // "BP_1101000"
std::string GetDungeonPrefabPath(const MstPlayerStyleRecord* style);
std::string GetStyleSettingPath(const MstPlayerStyleRecord* style);

// ---- what the id of a style leads to; none for a style that doesn't exist

Ref<const MstCharaRecord> GetChara(const MasterdataAccessor& master, int64_t styleId);
Ref<const MstPlayerStatusParamRecord> GetStatusParam(const MasterdataAccessor& master, int64_t styleId);
Ref<const MstWeaponCategoryRecord> GetWeaponCategory(const MasterdataAccessor& master, int64_t styleId);
Ref<const MstDungeonPlayerParamRecord> GetDungeonPlayerParam(const MasterdataAccessor& master, int64_t styleId);
// Returns a plain enum value, so unlike the lookups above it has no empty reference with which to
// report a missing style.
MstBodyEnum GetBody(const MasterTable<MstPlayerStyleRecord>& table, int64_t styleId);

// ---- whose they are

List<Ref<const MstPlayerStyleRecord>> GetStyleRecordsByCharaId(
    const MasterTable<MstPlayerStyleRecord>& table, int64_t charaId);
// Gives a single record although a character can have several styles; use the list above where
// each of them matters.
Ref<const MstPlayerStyleRecord> GetStyleRecordByCharaId(
    const MasterTable<MstPlayerStyleRecord>& table, int64_t charaId);
List<int64_t> GetHeroStyles(const MasterdataAccessor& master); // default members or not
// As 0 means that there is none, test the result before using it as a style id.
int64_t GetFirstHeroStyle(const MasterdataAccessor& master); // 0 for none
List<Ref<const MstPlayerStyleRecord>> GetDestinyStyleList(
    const MasterTable<MstPlayerStyleRecord>& table, int64_t worldLayerId);

// ---- what belongs to a style

int64_t GetDefaultWeaponId(const MstPlayerStyleRecord* style, const MasterdataAccessor& master);
MstAttributionEnum GetWeaponAttribution(const MstPlayerStyleRecord* style, const MasterdataAccessor& master);
Ref<const MstMagicAttributionRecord> GetMagicAttribution(
    const MstPlayerStyleRecord* style, const MasterdataAccessor& master);
List<Ref<const MstMagicAttributionRecord>> GetMagicAttributions(
    const MstPlayerStyleRecord* style, const MasterdataAccessor& master);
// Takes PlayerStyleData, not the master record that its neighbours take, so an
// MstPlayerStyleRecord alone isn't enough to call it.
Ref<const MstPlayerRarityRecord> GetRarityRecord(const MasterdataAccessor& master, const PlayerStyleData* style);
Ref<const MstHomeBackgroundRecord> GetHomeBackgroundRecord(
    const MstPlayerStyleRecord* style, const QueryContext& context = {});
int32_t GetHitCount(const MstPlayerStyleRecord* style, const MasterdataAccessor& master, int64_t motionExtraCategoryId);

// What the panels of a style can raise, each once.
List<Ref<const MstSkillElementRecord>> GetAllSkillEelemtnRecordList(
    const MstPlayerStyleRecord* style, const MasterdataAccessor& master);
List<Ref<const MstAbilityRecord>> GetAllAbilityList(
    const MstPlayerStyleRecord* style, const MasterdataAccessor& master);

// The skills of the style with these panels and this spirit: by their slots, or each with its slot and its elements.
List<Ref<const MstSkillRecord>> GetSkillList(const MstPlayerStyleRecord* style, const SpiritData* spirit,
    const List<Ref<AbilityPanelData>>& abilityPanels, bool disableSpiritSkill,
    const MasterdataAccessor& master = MasterdataAccessor::Instance());
// The two flags stand side by side and are both bool, so swapping them still compiles; check their
// order at each call.
ClientSkillData::SkillList GetSkillRecordList(const MstPlayerStyleRecord* style, const SpiritData* spirit,
    const List<Ref<AbilityPanelData>>& abilityPanels, bool isContainUnLock, bool disableSpiritSkill,
    const MasterdataAccessor& master = MasterdataAccessor::Instance());
// Takes neither a spirit nor panels, so a caller can't make the result reflect what a player has
// equipped or unlocked through its arguments.
ClientSkillData::SkillList GetDefaultSkillRecordList(
    const MstPlayerStyleRecord* style, const MasterdataAccessor& master = MasterdataAccessor::Instance());

// ---- images

List<Ref<const MstPlayerImageRecord>> GetRecords(const MasterTable<MstPlayerImageRecord>& table, int64_t styleId);
// Only the id is passed in, so the stars come from shared player state, and the same id can give a
// longer list once the player has more of them.
List<Ref<const MstPlayerImageRecord>> GetUnlockedImages(int64_t styleId); // by the player's stars; once each look
std::string GetSpineNormalPath(const MstSpineImageRecord* spine);
std::string GetSpineLargePath(const MstSpineImageRecord* spine);

} // namespace App
