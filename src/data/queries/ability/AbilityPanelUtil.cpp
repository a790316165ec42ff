/*
 * Works out which panels a style can use, how far they are raised, and which skill elements and
 * abilities follow from that. The sets of a style are gathered first, then a panel is picked from
 * them, its spent points are found in the player's data and turned into a level, and that level
 * decides what is open and how large the bonuses are. The list of raised panels is handed through
 * all these steps: an absent one means the current player's, while an empty one means that nothing
 * is raised. Nothing is kept between calls.
 */
#include "data/queries/ability/AbilityPanelUtil.hpp"

#include "data/queries/ability/MstAbilityPanelSetRecordExtensions.hpp"
#include "data/queries/ability/MstAbilityRecordExtensions.hpp"
#include "data/queries/skill/MstSkillRecordExtensions.hpp"
#include "data/queries/user/UserStyleDataExtensions.hpp"
#include "data/rules/common/Find.hpp"
#include "data/rules/common/Sorted.hpp"
#include "data/rules/panel/CalcAbilityPanelPoint.hpp"
#include "data/rules/panel/PointTable.hpp"
#include "data/rules/style/CalcPlayerStyle.hpp"
#include "data/rules/style/StarsOfFate.hpp"
#include "records/Lookups.hpp"
#include "records/master/ability.hpp"
#include "records/master/player_style.hpp"
#include "records/user/chara.hpp"
#include "records/user/progress.hpp"
#include "records/user/user_data.hpp"

namespace App::AbilityPanelUtil
{

namespace
{

// Takes the first set that fits, in the order of GetAllAbilityPanelSetRecords, and passes over
// sets whose panel row is missing. Without a style that list is empty, so callers may hand on a
// failed style lookup unchecked.
template <class F>
Ref<const MstAbilityPanelSetRecord> FindPanel(
    const MstPlayerStyleRecord* style, const MasterdataAccessor& master, F&& isWanted)
{
    for (const auto& set : GetAllAbilityPanelSetRecords(style, master))
        if (const auto panel = master.Get<MstAbilityPanelRecord>().Get(set->PanelId); panel && isWanted(*panel))
            return set;
    return {};
}

} // namespace

bool IsUpgradableAbilityPanel(const PlayerStyleData* style) { return IsPartyEditable(style) || IsGuest(style); }

PanelSets GetAllAbilityPanelSetRecords(const MstPlayerStyleRecord* style, const MasterdataAccessor& master)
{
    // An empty list rather than an absent one, also when there is no style.
    auto sets = PanelSets::Empty();
    if (!style)
        return sets;
    const auto rows = master.Get<MstAbilityPanelSetRecord>();
    // Goes through all styles of the character, the asked one among them. Its own rows all count,
    // those of the others only with CommonFlag above 0: with 5 own rows and a sibling that has 4,
    // one of them common, the result has 6. The order is that of the style rows, so a sibling's
    // common panel can come before the style's own.
    for (const auto& sibling : master.Get<MstPlayerStyleRecord>().Each(&MstPlayerStyleRecord::CharaId, style->CharaId))
        for (const auto& row : rows.Each(sibling.AbilityPanelSetId))
            if (sibling.Id == style->Id || row.CommonFlag > 0)
                sets.push_back(rows.Of(row));
    return sets;
}

Ref<const MstAbilityPanelSetRecord> GetAbilityPanelSetRecord(
    const MstSkillRecord* skill, int64_t styleId, const MasterdataAccessor& master)
{
    if (!skill)
        return {};
    return FindPanel(master.Get<MstPlayerStyleRecord>().Get(styleId), master,
        [skill](const MstAbilityPanelRecord& panel) { return panel.SkillId == skill->Id; });
}

Ref<const MstAbilityPanelSetRecord> GetAbilityPanelSetRecord(
    const MstAbilityRecord* ability, int64_t styleId, const MasterdataAccessor& master)
{
    if (!ability)
        return {};
    return FindPanel(master.Get<MstPlayerStyleRecord>().Get(styleId), master,
        [ability](const MstAbilityPanelRecord& panel) { return panel.AbilityId == ability->Id; });
}

Ref<const MstAbilityPanelSetRecord> GetAbilityPanelSetRecord(
    const MstPlayerStyleRecord* style, MstPlayerSkillSlotEnum skillSlot, const MasterdataAccessor& master)
{
    // The type has to be checked along with the slot, because only a SkillUp panel is meant here;
    // one of another type with the same slot is passed over.
    return FindPanel(style, master, [skillSlot](const MstAbilityPanelRecord& panel)
        { return panel.PanelType == MstAbilityPanelTypeEnum::SkillUp && panel.SkillSlot == skillSlot; });
}

List<Ref<const MstAbilityPanelPointRecord>> GetPointRecords(
    const MstAbilityPanelSetRecord& panel, const MasterdataAccessor& master)
{
    return Sorted(master.Get<MstAbilityPanelPointRecord>().GetSet(panel.PointId), &MstAbilityPanelPointRecord::Lv);
}

Ref<AbilityPanelData> GetAbilityPanelData(
    const MstAbilityPanelSetRecord* panel, const PlayerPanels& abilityPanels, const MasterdataAccessor& master)
{
    // The player's own panels are read only when the list is absent. With an empty list nothing is
    // found, even if the player has raised the panel.
    const UserData* player = abilityPanels.IsAbsent() ? QueryContext(master).User() : nullptr;
    // Spent points are stored under the style that owns the set, not under the one that borrows
    // it. So a common panel raised through one style has the same level for its siblings. Owner,
    // rarity and panel must all match, as the same panel can be stored for several of them. The
    // panel is dereferenced only behind this check, so an absent one has to give owner 0.
    if (const int64_t ownerId = GetStyle(panel, master); ownerId != 0)
        for (const auto& data : player ? player->AbilityPanels : abilityPanels)
            if (data->StyleId == ownerId && data->RarityId == panel->PlayerRarityId && data->PanelId == panel->PanelId)
                return data;
    return {};
}

int32_t GetPanelLevel(const MstAbilityPanelSetRecord* panel, int64_t styleId, const PlayerPanels& abilityPanels,
    const MasterdataAccessor& master)
{
    // The style id is only a check that there is a style at all; whose points count is decided by
    // the owner of the set.
    if (!panel || styleId < 1)
        return 0;
    const auto data = GetAbilityPanelData(panel, abilityPanels, master);
    // A panel without stored data isn't an error: it counts as one with 0 points spent.
    return Shared::GetPanelLevel(*panel, GetPointRecords(*panel, master), data ? data->UsedPoint : 0);
}

int32_t GetPanelLevelBySkillSlot(const MstPlayerStyleRecord* style, MstPlayerSkillSlotEnum skillSlot,
    const PlayerPanels& abilityPanels, const MasterdataAccessor& master)
{
    const auto panel = GetAbilityPanelSetRecord(style, skillSlot, master);
    // A panel is found only when there is a style, so reading the style's id is fine after this
    // check.
    return panel ? GetPanelLevel(panel, style->Id, abilityPanels, master) : 0;
}

int32_t GetAllPanelLevel(
    const MstPlayerStyleRecord* style, const PlayerPanels& abilityPanels, const MasterdataAccessor& master)
{
    int32_t sum = 0;
    // Common panels of siblings are in the sum too, with the points stored under their owners.
    for (const auto& set : GetAllAbilityPanelSetRecords(style, master))
        sum += GetPanelLevel(set, style->Id, abilityPanels, master);
    return sum;
}

List<Ref<const MstAbilityRecord>> GetAbilityList(
    const MstPlayerStyleRecord* style, const PlayerPanels& abilityPanels, const MasterdataAccessor& master)
{
    auto abilities = List<Ref<const MstAbilityRecord>>::Empty();
    for (const auto& set : GetAllAbilityPanelSetRecords(style, master))
    {
        const auto panel = GetPanelId(set, master);
        // Panels that raise skills or open elements are left out, even if they have a level.
        if (!panel || panel->PanelType != MstAbilityPanelTypeEnum::AbilityUp)
            continue;
        auto ability = GetAbilityId(panel, master);
        if (ability && GetPanelLevel(set, style->Id, abilityPanels, master) > 0)
            abilities.push_back(std::move(ability));
    }
    return abilities;
}

List<SkillElementData> GetSkillElementDatas(const MstAbilityPanelSetRecord* set, const MasterdataAccessor& master,
    int64_t styleId, const PlayerPanels& abilityPanels, int32_t addLevel)
{
    const auto panel = set ? master.Get<MstAbilityPanelRecord>().Get(set->PanelId) : nullptr;
    const auto skill = panel ? master.Get<MstSkillRecord>().Get(panel->SkillId) : nullptr;
    // Absent here, whereas a skill whose elements are all locked gives an empty list. Callers can
    // tell the two apart.
    if (!skill)
        return {};
    const auto style = master.Get<MstPlayerStyleRecord>().Get(styleId);
    const int32_t panelLevel = GetPanelLevel(set, styleId, abilityPanels, master);
    auto datas = List<SkillElementData>::Empty();
    for (const auto& container : GetSkillContainerRecords(skill, master))
    {
        const auto element = GetRequired(master.Get<MstSkillElementRecord>(), container->SkillElementId);
        // Looks for the panel that opens just this element of the skill: it must name both the
        // skill and the sub id of the container, since sub ids alone don't tell skills apart.
        const auto opener = FindPanel(style, master,
            [&](const MstAbilityPanelRecord& other)
            {
                return other.PanelType == MstAbilityPanelTypeEnum::SkillElementOpen && other.SkillId == skill->Id
                    && other.SkillContainerOpenSubId == container->SubId;
            });
        // Three cases: -1 when no panel opens the element, so it is there from the start; 0 when
        // its panel isn't raised yet; above 0 when the player has opened it. Only the last counts
        // as released.
        const int32_t openLevel = opener ? GetPanelLevel(opener, styleId, abilityPanels, master) : -1;
        if (openLevel == 0)
            continue; // still locked
        SkillElementData data{.SkillElementId = element->Id, .IsReleased = openLevel > 0};
        // An opened element grows with the panel that opened it, the others with the skill's
        // panel. With the skill's panel at 3, an opener at 2 and an extra level of 1, the opened
        // element gets the bonus of level 3 and the others that of level 4. Extra levels never
        // open a locked element, as it was skipped above.
        if (container->LvEffectFlag != 0)
            data.AdditionalValue = GetLevelBonus(*element, (openLevel > 0 ? openLevel : panelLevel) + addLevel);
        datas.push_back(data);
    }
    return datas;
}

List<AbilityElementData> GetAbilityElementList(const MstAbilityPanelSetRecord* set, const MasterdataAccessor& master,
    int64_t styleId, const PlayerPanels& abilityPanels, int32_t addLevel)
{
    const auto ability = GetAbilityId(GetPanelId(set, master), master);
    const int32_t panelLevel = GetPanelLevel(set, styleId, abilityPanels, master);
    // Extra levels are enough by themselves: a panel at 0 with 1 extra level gives the elements
    // with the bonus of level 1.
    if (!ability || (addLevel == 0 && panelLevel == 0))
        return {};
    // App:: names the function that lists the elements of an ability row; this namespace has one
    // of the same name for panels.
    auto datas = GetAbilityElementDatas(App::GetAbilityElementList(ability, master), ability);
    for (AbilityElementData& data : datas)
        data.AdditionalValue = GetLevelBonus(*data.GetAbilityElementRecord(master), panelLevel + addLevel);
    return datas;
}

int64_t GetRemainPoint(int64_t styleId, int64_t level, const QueryContext& context)
{
    const auto style = styleId > 0 ? context.Master.Get<MstPlayerStyleRecord>().Get(styleId) : nullptr;
    // Without a style or a user there is nothing to count, and both are dereferenced below.
    if (!style || !context.User())
        return 0;
    return CalcAbilityPanelPoint::GetRemainPoint(
        context.Master, *context.User(), *style, GetStyleRarityId(styleId, context), level);
}

int64_t GetRemainPoint(int64_t styleId, const QueryContext& context)
{
    const auto chara = GetCharaDataByStyleId(styleId, context);
    // Without data for the character, the points are worked out for level 0.
    return GetRemainPoint(styleId, chara ? chara->Lv : 0, context);
}

} // namespace App::AbilityPanelUtil
