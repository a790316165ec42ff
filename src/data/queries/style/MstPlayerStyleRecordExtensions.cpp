/*
 * Answers questions about a player style by following the Ids in its master row to other tables:
 * character, role, weapon, magic, motions, panels and images. Functions that take a style Id fetch
 * the row first, and those that take a row start from it directly. The skill lists are left to
 * ClientSkillData and only passed on or sorted here. The functions keep no state, but
 * GetUnlockedImages reads the shared master data and the player's rarity instead of taking them as
 * arguments.
 */
#include "data/queries/style/MstPlayerStyleRecordExtensions.hpp"

#include "data/queries/ability/MstAbilityPanelRecordExtensions.hpp"
#include "data/queries/attribution/MstAttributionEnumExtensions.hpp"
#include "data/queries/chara/MstCharaRecordExtensions.hpp"
#include "data/queries/home/MstHomeTalkRecordExtensions.hpp"
#include "data/queries/motion/MstMotionRecordExtensions.hpp"
#include "data/rules/common/Find.hpp"
#include "data/rules/settings/TextRecords.hpp"
#include "data/rules/style/StarsOfFate.hpp"
#include "data/rules/style/StyleRarity.hpp"
#include "records/Lookups.hpp"
#include "records/master/ability.hpp"
#include "records/master/ability_panel.hpp"
#include "records/master/battle.hpp"
#include "records/master/chara.hpp"
#include "records/master/common.hpp"
#include "records/master/drama_stage.hpp"
#include "records/master/home.hpp"
#include "records/master/model.hpp"
#include "records/master/player.hpp"
#include "records/master/player_style.hpp"
#include "records/master/skill.hpp"
#include "records/master/weapon.hpp"
#include "records/user/chara.hpp"

#include <algorithm>

namespace App
{

namespace
{

Ref<const MstPlayerRoleParamRecord> ParamOf(MstPlayerRoleEnum role, const MasterdataAccessor& master)
{
    return FindBy(master.Get<MstPlayerRoleParamRecord>(), &MstPlayerRoleParamRecord::RoleType, role);
}

Ref<const MstPlayerStyleRecord> StyleOf(int64_t styleId, const MasterdataAccessor& master)
{
    return master.Get<MstPlayerStyleRecord>().Get(styleId);
}

// Id 12 with "BP_" gives "BP_12". Without a style the path is empty rather than a bare prefix.
std::string PathOf(const char* prefix, const MstPlayerStyleRecord* style)
{
    return style ? prefix + std::to_string(style->Id) : "";
}

// The field is chosen by the caller, which lets the normal and the large picture share the folder.
// An empty field gives an empty path, so the folder never comes back alone.
std::string SpinePath(const MstSpineImageRecord* spine, Text MstSpineImageRecord::* field)
{
    const std::string path = FieldOf(spine, field);
    return path.empty() ? "" : "2D/Spine/Chara/Prefab/" + path;
}

// What `get` finds for each panel of the style, in the order of the panels.
template <class T, class F>
List<Ref<const T>> OfAllPanels(const MstPlayerStyleRecord* style, const MasterdataAccessor& master, F&& get)
{
    auto found = List<Ref<const T>>::Empty();
    if (!style)
        return found;
    for (const auto& panel : master.Get<MstAbilityPanelSetRecord>().Each(style->AbilityPanelSetId))
    {
        auto row = get(GetPanelId(&panel, master));
        // A row with Id 0 counts as nothing found. A row that several panels lead to is kept once,
        // at the place of the first of them.
        if (row && row->Id != 0 && std::find(found.begin(), found.end(), row) == found.end())
            found.push_back(std::move(row));
    }
    return found;
}

} // namespace

std::string GetDisplayName(const MasterTable<MstPlayerStyleRecord>& table, int64_t styleId)
{
    return FieldOf(table.Get(styleId), &MstPlayerStyleRecord::DisplayName);
}

std::string GetStyleAndCharaName(const MstPlayerStyleRecord* style, const QueryContext& context)
{
    return JoinNames(
        {FieldOf(style, &MstPlayerStyleRecord::DisplayName), GetDisplayName(GetCharaId(style, context), context)},
        context);
}

std::string GetRoleDisplayName(const MstPlayerStyleRecord* style, const MasterdataAccessor& master)
{
    // The role is read straight from the row, so the style has to be tested here before the lookup
    // by role can start.
    return style ? GetDisplayName(style->Role, master) : "";
}

std::string GetRoleEnglishDisplayName(const MstPlayerStyleRecord* style, const MasterdataAccessor& master)
{
    return style ? FieldOf(ParamOf(style->Role, master), &MstPlayerRoleParamRecord::DisplayEnName) : Text();
}

std::string GetDisplayName(MstPlayerRoleEnum role, const MasterdataAccessor& master)
{
    return FieldOf(ParamOf(role, master), &MstPlayerRoleParamRecord::DisplayName);
}

List<MstPlayerRoleEnum> GetRoleList()
{
    using enum MstPlayerRoleEnum;
    // The order is fixed by this list and not by the enum, and a role added to the enum appears
    // only once it is written here too.
    return {Attacker, Balance, Support, Tank};
}

std::string GetBattlePrefabPath(const MstPlayerStyleRecord* style) { return PathOf("BP_", style); }
std::string GetDungeonPrefabPath(const MstPlayerStyleRecord* style) { return PathOf("DP_", style); }
std::string GetStyleSettingPath(const MstPlayerStyleRecord* style) { return PathOf("P_", style); }

Ref<const MstCharaRecord> GetChara(const MasterdataAccessor& master, int64_t styleId)
{
    // The row of the style is only a step on the way: its key leads on to the wanted table. The
    // three lookups below work the same way.
    return GetCharaId(StyleOf(styleId, master), master);
}

Ref<const MstPlayerStatusParamRecord> GetStatusParam(const MasterdataAccessor& master, int64_t styleId)
{
    return GetStatusParamId(StyleOf(styleId, master), master);
}

Ref<const MstWeaponCategoryRecord> GetWeaponCategory(const MasterdataAccessor& master, int64_t styleId)
{
    return GetWeaponCategoryId(StyleOf(styleId, master), master);
}

Ref<const MstDungeonPlayerParamRecord> GetDungeonPlayerParam(const MasterdataAccessor& master, int64_t styleId)
{
    return GetDungeonPlayerParamId(StyleOf(styleId, master), master);
}

MstBodyEnum GetBody(const MasterTable<MstPlayerStyleRecord>& table, int64_t styleId)
{
    return FieldOf(table.Get(styleId), &MstPlayerStyleRecord::Body);
}

List<Ref<const MstPlayerStyleRecord>> GetStyleRecordsByCharaId(
    const MasterTable<MstPlayerStyleRecord>& table, int64_t charaId)
{
    return FindAllBy(table, &MstPlayerStyleRecord::CharaId, charaId);
}

Ref<const MstPlayerStyleRecord> GetStyleRecordByCharaId(const MasterTable<MstPlayerStyleRecord>& table, int64_t charaId)
{
    // A character can have several styles. This takes the one that FindBy finds, where the
    // function above returns them all.
    return FindBy(table, &MstPlayerStyleRecord::CharaId, charaId);
}

List<int64_t> GetHeroStyles(const MasterdataAccessor& master)
{
    List<int64_t> ids = List<int64_t>::Empty();
    // Whether a style belongs to a hero is decided by its character, so each style costs a lookup.
    // The Ids keep the order of the table, on which GetFirstHeroStyle relies.
    for (const auto& style : master.Get<MstPlayerStyleRecord>())
        if (IsHero(GetCharaId(&style, master)))
            ids.push_back(style.Id);
    return ids;
}

int64_t GetFirstHeroStyle(const MasterdataAccessor& master)
{
    const auto styles = GetHeroStyles(master);
    // 0 means that there is no hero style, so callers have to test for it before they use the Id.
    return styles.empty() ? 0 : styles[0];
}

List<Ref<const MstPlayerStyleRecord>> GetDestinyStyleList(
    const MasterTable<MstPlayerStyleRecord>& table, int64_t worldLayerId)
{
    return table.FindAll(
        [&](const auto& style)
        {
            // Both must hold: a style that joins in the right layer is still left out if its route
            // type is Invalid.
            return style.AddNpcWorldLayer == worldLayerId
                && style.DestinyRouteType != MstDestinyRouteTypeFlags::Invalid;
        });
}

int64_t GetDefaultWeaponId(const MstPlayerStyleRecord* style, const MasterdataAccessor& master)
{
    return FieldOf(GetWeaponCategoryId(style, master), &MstWeaponCategoryRecord::DefaultWeaponId);
}

MstAttributionEnum GetWeaponAttribution(const MstPlayerStyleRecord* style, const MasterdataAccessor& master)
{
    return FieldOf(GetWeaponCategoryId(style, master), &MstWeaponCategoryRecord::MainAttribution);
}

Ref<const MstMagicAttributionRecord> GetMagicAttribution(
    const MstPlayerStyleRecord* style, const MasterdataAccessor& master)
{
    // The list can have gaps, so the first attribution that exists is wanted, which need not be
    // the first entry.
    for (const auto& attribution : GetMagicAttributions(style, master))
        if (attribution)
            return attribution;
    return nullptr;
}

List<Ref<const MstMagicAttributionRecord>> GetMagicAttributions(
    const MstPlayerStyleRecord* style, const MasterdataAccessor& master)
{
    return GetMagicAttributionRecords(GetMagicAttributionSetKeyId(style, master), master);
}

Ref<const MstPlayerRarityRecord> GetRarityRecord(const MasterdataAccessor& master, const PlayerStyleData* style)
{
    // The rarity is worked out from the player's own data for the style, not from the master row
    // alone, so without that data there is none.
    if (!style)
        return nullptr;
    return master.Get<MstPlayerRarityRecord>().Get(CalcRarityId(master.Get<MstPlayerStyleRecord>(), style));
}

Ref<const MstHomeBackgroundRecord> GetHomeBackgroundRecord(
    const MstPlayerStyleRecord* style, const QueryContext& context)
{
    if (!style)
        return nullptr;
    // The set only offers candidates, and the context decides which of them matches. That is why
    // this function takes a whole context and not just the master data.
    return GetMatchHomeBackgroundRecord(
        context.Master.Get<MstHomeBackgroundSetRecord>().GetSet(style->HomeBackgroundSetId), context);
}

int32_t GetHitCount(const MstPlayerStyleRecord* style, const MasterdataAccessor& master, int64_t motionExtraCategoryId)
{
    const auto key = GetMotionKeyId(style, master);
    // The key of the style names a group of extra motions, and the first one of the wanted
    // category decides. The body is passed on because the count is taken for that body. Without a
    // key or a matching motion the count is 0.
    if (key)
        for (const auto& motion : master.Get<MstMotionPlayerExtraRecord>().Each(key->ExtraId))
            if (motion.CategoryId == motionExtraCategoryId)
                return GetHitCount(motion, style->Body);
    return 0;
}

List<Ref<const MstSkillElementRecord>> GetAllSkillEelemtnRecordList(
    const MstPlayerStyleRecord* style, const MasterdataAccessor& master)
{
    // Only the last step differs between this list and that of the abilities: OfAllPanels does the
    // walk and drops repeats, and the lambda says what to take from a panel.
    return OfAllPanels<MstSkillElementRecord>(
        style, master, [&](const auto& panel) { return GetSkillElement(panel, master); });
}

List<Ref<const MstAbilityRecord>> GetAllAbilityList(const MstPlayerStyleRecord* style, const MasterdataAccessor& master)
{
    return OfAllPanels<MstAbilityRecord>(style, master, [&](const auto& panel) { return GetAbilityId(panel, master); });
}

List<Ref<const MstSkillRecord>> GetSkillList(const MstPlayerStyleRecord* style, const SpiritData* spirit,
    const List<Ref<AbilityPanelData>>& abilityPanels, bool disableSpiritSkill, const MasterdataAccessor& master)
{
    // The false leaves out panels that could be opened but aren't, so only skills that the player
    // really has come back.
    auto entries = GetSkillRecordList(style, spirit, abilityPanels, false, disableSpiritSkill, master);
    // Skills put in by a spirit stand at the end of the list. If the slots come as 2, 3, 1 because
    // the spirit replaced the skill in slot 1, this restores 1, 2, 3.
    std::stable_sort(entries.begin(), entries.end(), [](const auto& a, const auto& b) { return a.first < b.first; });
    auto skills = List<Ref<const MstSkillRecord>>::Empty();
    // The slots are lost here, and an empty slot leaves no gap, so an index into the result
    // doesn't tell the slot. The rows can be moved out because the entries are a local copy.
    for (auto& [slot, entry] : entries)
        skills.push_back(std::move(entry.SkillRecord));
    return skills;
}

ClientSkillData::SkillList GetSkillRecordList(const MstPlayerStyleRecord* style, const SpiritData* spirit,
    const List<Ref<AbilityPanelData>>& abilityPanels, bool isContainUnLock, bool disableSpiritSkill,
    const MasterdataAccessor& master)
{
    // Only the Id is handed on, and the row is looked up again by it, so the style has to be in
    // the same master data.
    return ClientSkillData::GetSkillList(
        FieldOf(style, &MstPlayerStyleRecord::Id), spirit, abilityPanels, isContainUnLock, disableSpiritSkill, master);
}

ClientSkillData::SkillList GetDefaultSkillRecordList(
    const MstPlayerStyleRecord* style, const MasterdataAccessor& master)
{
    return ClientSkillData::GetDefaultSkillList(FieldOf(style, &MstPlayerStyleRecord::Id), master);
}

List<Ref<const MstPlayerImageRecord>> GetRecords(const MasterTable<MstPlayerImageRecord>& table, int64_t styleId)
{
    return FindAllBy(table, &MstPlayerImageRecord::StyleId, styleId);
}

List<Ref<const MstPlayerImageRecord>> GetUnlockedImages(int64_t styleId)
{
    auto images = GetRecords(Master().Get<MstPlayerImageRecord>(), styleId);
    const int64_t rarity = GetStyleRarityId(styleId);
    // An image of exactly the player's rarity stays: at rarity 3, images for 1 and 3 are kept and
    // one for 5 goes.
    std::erase_if(images, [rarity](const auto& image) { return image->RarityId > rarity; });
    // Two images look the same if both the spine and the suffix agree, whatever their rarity.
    const auto look = [](const auto& image) { return std::pair(image->SpineId, image->SuffixNo); };
    // Only neighbours are compared, so looks A, A, B, A become A, B, A, and the first of each run
    // stays. This has to follow the filter by rarity: two equal looks with a locked image between
    // them become neighbours only once that image is gone.
    images.erase(std::ranges::unique(images, {}, look).begin(), images.end());
    return images;
}

std::string GetSpineNormalPath(const MstSpineImageRecord* spine)
{
    return SpinePath(spine, &MstSpineImageRecord::NormalPrefabPath);
}

std::string GetSpineLargePath(const MstSpineImageRecord* spine)
{
    return SpinePath(spine, &MstSpineImageRecord::LargePrefabPath);
}

} // namespace App
