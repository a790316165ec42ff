/*
 * Fills a window with what a skill is and does at the level its panels give it. Initialize finds
 * the panel, works out the level and writes all the labels and icons. InitializeByOpenElement
 * shows a state the player may not have reached: it builds a list of panels with one of them
 * raised and passes that to Initialize, so the preview and the real state are drawn alike.
 */
#include "kit/skills/CharaInfoSkillWindow.hpp"

#include "data/queries/ability/AbilityPanelUtil.hpp"
#include "data/queries/ability/MstAbilityPanelSetRecordExtensions.hpp"
#include "data/queries/skill/MstSkillRecordExtensions.hpp"
#include "data/user/Clone.hpp"
#include "kit/skills/SkillFacts.hpp"
#include "records/master/ability_panel.hpp"
#include "records/master/player_style.hpp"
#include "records/master/skill.hpp"
#include "records/user/chara.hpp"
#include "records/user/user_data.hpp"
#include "ui/UIUtil.hpp"

#include <algorithm>

namespace App
{

HOVRA_COMPONENT(CharaInfoSkillWindow)

void CharaInfoSkillWindow::Bind(SceneFields& fields)
{
    InformationWindow::Bind(fields);
    fields.Bind(NAMED(_skillName, _skillSlot, _skillLevel, _bpNum, _description, _attackAreaIcon, _skillIcon,
        _weaponAttributionIcon));
}

void CharaInfoSkillWindow::Initialize(const Closed& callback, const Handle<SceneObject>& parent,
    const Ref<const MstSkillRecord>& skill, MstPlayerSkillSlotEnum slot, int64_t styleId,
    const List<Ref<AbilityPanelData>>& abilityPanels, int32_t addLevel, bool isSpiritSkillChange)
{
    Open(callback, parent);
    UIUtil::SetText(_skillName, skill ? skill->DisplayName : Text::Empty());
    // Emptied before the return below, so a window without a skill shows no description.
    UIUtil::SetText(_description, "");
    UIUtil::SetDisplay(_attackAreaIcon, bool(skill));
    ShowWeaponAttribution(_weaponAttributionIcon, skill);
    if (!skill)
        return;

    const auto& master = Master();
    const auto style = master.Get<MstPlayerStyleRecord>().Get(styleId);
    // A skill put there by a spirit is found by its slot in the style, any other by its own
    // record.
    const auto panel = isSpiritSkillChange ? AbilityPanelUtil::GetAbilityPanelSetRecord(style, slot, master)
                                           : AbilityPanelUtil::GetAbilityPanelSetRecord(skill, styleId, master);
    // No panel gives 0, which the label shows as "1". With a panel at level 2 and an `addLevel` of
    // 1 the label reads "3", but for a spirit's skill it stays "2", since `addLevel` is not
    // counted there.
    int32_t level = panel ? AbilityPanelUtil::GetPanelLevel(panel, styleId, abilityPanels, master) : 0;
    if (panel && !isSpiritSkillChange)
        level += addLevel;

    UIUtil::SetText(_skillSlot, GetSlotText(slot));
    UIUtil::SetText(_skillLevel, std::to_string(std::max(level, 1)));
    UIUtil::SetText(_bpNum, std::to_string(skill->Cost));
    _attackAreaIcon->Initialize(GetAttackArea(skill));
    UIUtil::SetText(_description, GetDescription(skill, {}, styleId, abilityPanels, slot, addLevel));
    _skillIcon->Initialize({skill, GetSkillElements(skill, {}, styleId, abilityPanels, slot, addLevel)});
}

void CharaInfoSkillWindow::InitializeByOpenElement(
    const Closed& callback, const Handle<SceneObject>& parent, const Ref<const MstAbilityPanelSetRecord>& panel)
{
    const auto& master = Master();
    const auto what = panel ? master.Get<MstAbilityPanelRecord>().Get(panel->PanelId) : nullptr;
    const int64_t styleId = GetStyle(panel, master);
    // Only a panel that opens a skill element, and whose style is known, gets any further. Open is
    // called later, in Initialize, so nothing has been set up when this returns.
    if (!what || what->PanelType != MstAbilityPanelTypeEnum::SkillElementOpen || styleId <= 0)
        return;
    const auto skill = master.Get<MstSkillRecord>().Get(what->SkillId);
    if (!skill)
        return;

    // The player's own panels stay as they are.
    auto panels = List<Ref<AbilityPanelData>>::Empty();
    // Only the panels of this style are copied, and as clones, because the points of one of them
    // are changed below. Without a user the list stays empty.
    if (const UserData* user = QueryContext().User())
        for (const auto& own : user->AbilityPanels)
            if (own->StyleId == styleId)
                panels.push_back(Clone(own));
    // The style need not be compared, as the list holds only panels of this one.
    const auto isThisOne = [&](const auto& own)
    { return own->RarityId == panel->PlayerRarityId && own->PanelId == panel->PanelId; };
    // If the player has no such panel yet, a new one is added and `raised` points to it, so it is
    // valid either way. Its points are then lifted to what is needed, never lowered: with 3
    // needed, 1 becomes 3 and 5 stays 5.
    auto raised = std::ranges::find_if(panels, isThisOne);
    if (raised == panels.end())
        raised = panels.insert(panels.end(),
            MakeRef<AbilityPanelData>(
                AbilityPanelData{.StyleId = styleId, .RarityId = panel->PlayerRarityId, .PanelId = panel->PanelId}));
    (*raised)->UsedPoint = std::max((*raised)->UsedPoint, GetNeedPoint(*panel, master, 0, 2));
    // `addLevel` is 0 because the raise is already in `panels` and would otherwise count twice.
    Initialize(callback, parent, skill, what->SkillSlot, styleId, panels, 0, false);
}

} // namespace App
