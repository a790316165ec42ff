/*
 * Holds the boards by style and finds out which panels have opened between two states of them.
 * CheckStatus is called on the new table with the previous one, and sets a mark on panels that
 * were locked and no longer are. The marks stay until ClearStatusChanged and can be read in
 * between, for one style or for all. Lists handed out share their panel objects with the table, so
 * a mark cleared there is cleared in them too.
 */
#include "hub/panel/ClientAbilityPanelTable.hpp"

#include "records/master/ability_panel.hpp"
#include "records/master/player_style.hpp"

namespace App
{

namespace
{

// Compares the key only, so a panel with other points is still the same one. A null matches
// nothing, not even another null.
bool IsSame(const AbilityPanelData* one, const AbilityPanelData* other)
{
    return one && other && one->StyleId == other->StyleId && one->RarityId == other->RarityId
        && one->PanelId == other->PanelId;
}

// The panel's place on the board of its style; none when it has gone from there.
Ref<const MstAbilityPanelSetRecord> PlaceOf(const AbilityPanelData* panel, const MasterdataAccessor& master)
{
    // The board is found through the style's set id, and the place on it by rarity and panel id
    // together, as neither is enough alone.
    const auto style = panel ? master.Get<MstPlayerStyleRecord>().Get(panel->StyleId) : nullptr;
    const auto places = master.Get<MstAbilityPanelSetRecord>();
    if (style)
        for (const auto& place : places.Each(style->AbilityPanelSetId))
            if (place.PlayerRarityId == panel->RarityId && place.PanelId == panel->PanelId)
                return places.Of(place);
    return nullptr;
}

} // namespace

bool ClientAbilityPanelData::IsSameKey(const ClientAbilityPanelData& other) const { return IsSame(Panel, other.Panel); }

void ClientAbilityPanelData::CheckStatus(const ClientAbilityPanelData& old)
{
    // Only the step from locked to unlocked sets the mark. Nothing here takes it back, so checking
    // again doesn't lose it.
    if (IsSameKey(old) && IsUnlock && !old.IsUnlock)
        UnlockChanged = true;
}

bool ClientAbilityPanelData::IsCommon(const MasterdataAccessor& master) const
{
    const auto place = PlaceOf(Panel, master);
    return place && place->CommonFlag > 0;
}

List<Ref<AbilityPanelData>> ClientAbilityPanelList::GetPanelDatas() const
{
    auto panels = List<Ref<AbilityPanelData>>::Empty();
    for (const auto& data : Panels)
        panels.push_back(data->Panel);
    return panels;
}

Ref<ClientAbilityPanelData> ClientAbilityPanelList::GetPanelData(
    int64_t styleId, int64_t rarityId, int64_t panelId) const
{
    // A key made up just for the comparison; what is returned is the entry from the list, or null
    // without a match.
    const AbilityPanelData key{.StyleId = styleId, .RarityId = rarityId, .PanelId = panelId};
    for (const auto& data : Panels)
        if (IsSame(data->Panel, &key))
            return data;
    return nullptr;
}

List<Ref<ClientAbilityPanelData>> ClientAbilityPanelList::GetCommons(const MasterdataAccessor& master) const
{
    auto commons = List<Ref<ClientAbilityPanelData>>::Empty();
    for (const auto& data : Panels)
        if (data->IsCommon(master))
            commons.push_back(data);
    return commons;
}

std::map<int64_t, List<int64_t>> ClientAbilityPanelList::GetUnlockChangedPanelIds(int64_t styleId) const
{
    std::map<int64_t, List<int64_t>> ids;
    // The test for the style matters because a list can also carry common panels of other styles,
    // whose ids would otherwise be filed under this one.
    for (const auto& data : Panels)
        if (data->UnlockChanged && data->Panel && data->Panel->StyleId == styleId)
            ids[data->Panel->RarityId].push_back(data->Panel->PanelId);
    return ids;
}

const ClientAbilityPanelList& ClientAbilityPanelTable::GetList(int64_t styleId) const
{
    // Shared by all styles that aren't in the table, so the result can be a reference and a lookup
    // adds no entry.
    static const ClientAbilityPanelList none;
    const auto found = StyleToPanels.find(styleId);
    return found == StyleToPanels.end() ? none : found->second;
}

Ref<ClientAbilityPanelData> ClientAbilityPanelTable::GetData(const AbilityPanelData* panel) const
{
    return panel ? GetList(panel->StyleId).GetPanelData(panel->StyleId, panel->RarityId, panel->PanelId) : nullptr;
}

void ClientAbilityPanelTable::CheckStatus(const ClientAbilityPanelTable& previous)
{
    // Both boards are mostly in the same order, so the search begins where the last one ended.
    for (auto& [styleId, list] : StyleToPanels)
    {
        const auto& old = previous.GetList(styleId).Panels;
        size_t at = 0;
        // With A, B, C, D before and A, C, D now, the search for C starts at A and stops at index
        // 2, and D is found from there in two tries. A panel that is new goes once around, which
        // brings the index back to where it was. An empty old board never enters the inner loop,
        // so there is no division by zero.
        for (const auto& data : list.Panels)
            for (size_t tries = 0; tries < old.size(); ++tries, at = (at + 1) % old.size())
                if (data->IsSameKey(*old[at]))
                {
                    data->CheckStatus(*old[at]);
                    break;
                }
    }
}

void ClientAbilityPanelTable::ClearStatusChanged()
{
    for (auto& [styleId, list] : StyleToPanels)
        for (const auto& data : list.Panels)
            data->UnlockChanged = false;
}

ClientAbilityPanelList ClientAbilityPanelTable::GetUnlockChangedList() const
{
    ClientAbilityPanelList changed;
    for (const auto& [styleId, list] : StyleToPanels)
        for (const auto& data : list.Panels)
            if (data->UnlockChanged)
                changed.Panels.push_back(data);
    return changed;
}

ClientAbilityPanelList ClientAbilityPanelTable::GetUnlockChangedList(
    MstAbilityPanelConditionTypeEnum condType, const MasterdataAccessor& master) const
{
    ClientAbilityPanelList changed = GetUnlockChangedList();
    std::erase_if(changed.Panels,
        [&](const auto& data)
        {
            const auto condition = GetAbilityPanelConditionRecord(data, master);
            // A panel without a condition row is dropped whichever type is asked for.
            return !condition || condition->CondType != condType;
        });
    return changed;
}

Ref<const MstAbilityPanelConditionRecord> ClientAbilityPanelTable::GetAbilityPanelConditionRecord(
    const ClientAbilityPanelData* panel, const MasterdataAccessor& master)
{
    // Goes from the panel to its place and on to the condition named there; a null panel or one
    // that is no longer on its board gives null.
    const auto place = panel ? PlaceOf(panel->Panel, master) : nullptr;
    return place ? master.Get<MstAbilityPanelConditionRecord>().Get(place->CondId) : nullptr;
}

} // namespace App
