/*
 * Keeps a client-side board of panels for the styles in the master data and tells which panels are
 * open. A merge that could matter rebuilds the boards from copies of the user data, compares them
 * with the previous table to find panels that have just opened, and then puts the new table in its
 * place. Newly opened panels are added to the preferences, because the marks in the table don't
 * outlive the next rebuild. Upgrades and resets only send a request and leave the boards as they
 * are.
 */
#include "hub/panel/AbilityPanels.hpp"

#include "data/queries/ability/AbilityPanelUtil.hpp"
#include "data/queries/ability/MstAbilityPanelSetRecordExtensions.hpp"
#include "data/rules/style/CalcPlayerStyle.hpp"
#include "data/rules/style/StarsOfFate.hpp"
#include "data/user/UserDataExtensions.hpp"
#include "records/master/ability_panel.hpp"
#include "records/master/player_style.hpp"
#include "storage/AppPrefs.hpp"

#include <algorithm>

namespace App
{

namespace
{

using NgReason = CalcAbilityPanelCondition::EnumPanelNgReason;

// A null update says nothing about what changed, so it counts as a reason to rebuild. Otherwise
// one list that is present is enough, even if it is empty. Data that a panel's condition newly
// depends on has to be added here, or the boards go stale.
bool MayOpenPanels(const UserData* update)
{
    return !update || !update->AbilityPanels.IsAbsent() || !update->CharaBonds.IsAbsent()
        || !update->WorldLayerBonds.IsAbsent() || !update->DramaScenes.IsAbsent() || !update->Charas.IsAbsent()
        || !update->PlayerStyles.IsAbsent() || !update->Quests.IsAbsent() || !update->PanelPointItems.IsAbsent();
}

// Copies the records themselves and not just the references, so the boards don't share them with
// the user data. Grouping them once saves a search through all panels for each style.
std::map<int64_t, List<Ref<AbilityPanelData>>> CloneAbilityPanels(const List<Ref<AbilityPanelData>>& panels)
{
    std::map<int64_t, List<Ref<AbilityPanelData>>> byStyle;
    for (const auto& panel : panels)
        byStyle[panel->StyleId].push_back(MakeRef<AbilityPanelData>(*panel));
    return byStyle;
}

} // namespace

AbilityPanels::AbilityPanels()
{
    _onMerged.Add({this, [this](const UserData* update)
        {
            if (MayOpenPanels(update))
                UpdateClientAbilityPanelAll(true);
        }});
    // The rebuild after this finds no earlier boards to compare with, so it marks no panel as
    // newly opened.
    _onClearWorkData.Add({this, [this] { _clientAbilityPanelTable.Clear(); }});
    // The points are derived from master rows and have to be built again from the new ones.
    _onMasterReload.Add({this, [this] { _cacheAbilityPanelPointTable.reset(); }});
}

bool AbilityPanels::IsUpgradablePanel(int64_t styleId) const
{
    const auto& master = Master();
    if (!AbilityPanelUtil::IsUpgradableAbilityPanel(GetStyleData(&User(), styleId)))
        return false;
    const int64_t rest = AbilityPanelUtil::GetRemainPoint(styleId);
    // One panel is enough. It must be open, below its highest level, and have a next level that
    // costs something the rest can pay: if going from level 2 to 3 takes 30 points, a rest of 45
    // will do and a rest of 20 won't.
    return std::ranges::any_of(GetAbilityPanelList(styleId, false).Panels,
        [&](const Ref<ClientAbilityPanelData>& panel)
        {
            const auto row = GetAbilityPanelSetRecord(master, panel->Panel);
            if (!row || !panel->IsUnlock)
                return false;
            const int32_t level = AbilityPanelUtil::GetPanelLevel(row, styleId, {}, master);
            const int64_t need = GetNeedPoint(*row, master, level, level + 1);
            return need > 0 && need <= rest && level < row->MaxLv;
        });
}

const PointTable& AbilityPanels::GetPanelPointTable()
{
    // Built at the first call and kept until the master data is reloaded. The reload destroys the
    // table, so the returned reference mustn't be kept beyond it.
    if (!_cacheAbilityPanelPointTable)
        _cacheAbilityPanelPointTable.emplace(Master().Get<MstAbilityPanelPointRecord>());
    return *_cacheAbilityPanelPointTable;
}

ClientAbilityPanelList AbilityPanels::GetAbilityPanelList(int64_t styleId, bool addCommon) const
{
    // The list is a copy, so adding to it leaves the stored board as it was, but its panels are
    // the same objects as in the table.
    ClientAbilityPanelList list = _clientAbilityPanelTable.GetList(styleId);
    const auto styles = Master().Get<MstPlayerStyleRecord>();
    const auto style = addCommon ? styles.Get(styleId) : nullptr;
    // For styles 11, 12 and 13 of one character, asking for 11 gives its whole board and then the
    // common panels of 12 and 13. The style itself is skipped, as its common panels are already in
    // the list. A style without a character gets nothing added.
    if (style && style->CharaId > 0)
        for (const auto& other : styles)
            if (other.CharaId == style->CharaId && other.Id != styleId)
                for (const auto& panel : _clientAbilityPanelTable.GetList(other.Id).GetCommons())
                    list.Panels.push_back(panel);
    return list;
}

int64_t AbilityPanels::GetAbilityPanelUsedPoint(int64_t styleId) const
{
    int64_t sum = 0;
    for (const auto& panel : User().AbilityPanels)
        if (panel->StyleId == styleId)
            sum += panel->UsedPoint;
    return sum;
}

// Without the qualifier this would call itself without end.
int64_t AbilityPanels::GetStyleRarityId(int64_t styleId) const { return Shared::GetStyleRarityId(styleId); }

// ---- the boards

void AbilityPanels::UpdateClientAbilityPanelAll(bool writeUnlockLog)
{
    const auto styles = Master().Get<MstPlayerStyleRecord>();
    auto panels = CloneAbilityPanels(User().AbilityPanels);
    const List<int64_t> readDramaSceneIds = GetReadDramaSceneIds(&User());
    ClientAbilityPanelTable table;
    for (const auto& style : styles)
        if (style.Id > 0)
            table.StyleToPanels[style.Id] = CreateAbilityPanelList(style, panels[style.Id], readDramaSceneIds);
    // Has to come before the assignment, which throws away the old boards that the comparison
    // needs.
    table.CheckStatus(_clientAbilityPanelTable);
    _clientAbilityPanelTable = std::move(table);
    if (!writeUnlockLog)
        return;
    for (const auto& [styleId, list] : _clientAbilityPanelTable.StyleToPanels)
        NoteUnlocked(styleId, list);
    AppPrefs::Save();
}

void AbilityPanels::UpdateClientAbilityPanel(int64_t styleId, bool writeUnlockLog)
{
    const auto style = Master().Get<MstPlayerStyleRecord>().Get(styleId);
    ClientAbilityPanelTable table;
    // The table holds just this one style, so the other boards and their marks stay untouched. An
    // unknown style gets an empty board.
    table.StyleToPanels[styleId] = style
        ? CreateAbilityPanelList(
              *style, CloneAbilityPanels(User().AbilityPanels)[styleId], GetReadDramaSceneIds(&User()))
        : ClientAbilityPanelList();
    table.CheckStatus(_clientAbilityPanelTable);
    if (writeUnlockLog)
    {
        NoteUnlocked(styleId, table.GetList(styleId));
        AppPrefs::Save();
    }
    _clientAbilityPanelTable.StyleToPanels[styleId] = table.GetList(styleId);
}

ClientAbilityPanelList AbilityPanels::CreateAbilityPanelList(
    const MstPlayerStyleRecord& style, const PanelDatas& panels, const List<int64_t>& readDramaSceneIds)
{
    const MasterdataAccessor& master = Master();
    // A style that the player doesn't have still gets a board, worked out from the master rows
    // alone. It also serves as the earlier state once the style is gained, so that panels opening
    // then are noticed.
    if (!GetStyleData(&User(), style.Id))
        return CreateEmptyClientAbilityPanelDataList(style);
    auto setting = CalcAbilityPanelCondition::CreateSetting(
        master, User(), style, panels, readDramaSceneIds, GetPanelPointTable());
    for (auto& panel : setting.PanelSettings)
        panel.CheckPanelLv = std::max<int64_t>(panel.CheckPanelLv, 1); // what isn't open yet is asked for

    ClientAbilityPanelList list;
    // A panel that lacks nothing but points counts as unlocked: at level 0 with the reason Point
    // it is open, while another reason at level 0 keeps it closed. From level 1 on it is open
    // whatever the reason.
    for (const auto& [panel, reason] : CalcAbilityPanelCondition::CalcPanelsCondition(master, setting))
    {
        // A panel without a record in the user data gets a new one that has only its key filled
        // in.
        const auto held = std::ranges::find_if(
            panels, [&](const auto& one) { return one->RarityId == panel.RarityId && one->PanelId == panel.PanelId; });
        list.Panels.push_back(MakeRef<ClientAbilityPanelData>(ClientAbilityPanelData{.Panel = held != panels.end()
                ? *held
                : MakeRef<AbilityPanelData>(
                      AbilityPanelData{.StyleId = style.Id, .RarityId = panel.RarityId, .PanelId = panel.PanelId}),
            .IsUnlock = panel.CurrentPanelLv > 0 || reason == NgReason::None || reason == NgReason::Point,
            .NgReason = reason}));
    }
    return list;
}

ClientAbilityPanelList AbilityPanels::CreateEmptyClientAbilityPanelDataList(const MstPlayerStyleRecord& style) const
{
    ClientAbilityPanelList list;
    for (const auto& place : Master().Get<MstAbilityPanelSetRecord>().Each(style.AbilityPanelSetId))
    {
        if (place.Id < 1)
            continue;
        // A start level above 0 opens the panel outright. At 0 it is open only if it has neither a
        // condition nor a linked panel, so InitLv 0 with CondId 5 stays closed, and a negative
        // start level is closed in any case.
        const bool isOpen = place.InitLv > 0 || (place.InitLv == 0 && place.CondId < 1 && place.LinkPanelId < 1);
        list.Panels.push_back(MakeRef<ClientAbilityPanelData>(ClientAbilityPanelData{
            .Panel = MakeRef<AbilityPanelData>(
                AbilityPanelData{.StyleId = style.Id, .RarityId = place.PlayerRarityId, .PanelId = place.PanelId}),
            .IsUnlock = isOpen,
            .NgReason = isOpen ? NgReason::None : NgReason::Error}));
    }
    return list;
}

void AbilityPanels::NoteUnlocked(int64_t styleId, const ClientAbilityPanelList& list) const
{
    for (const auto& [rarityId, panelIds] : list.GetUnlockChangedPanelIds(styleId))
    {
        // Adds to what is already noted, without doubles: 4 and 7 noted with 7 and 9 newly open
        // gives 4, 7, 9. The callers save the preferences once after all their styles are done.
        auto noted = AppPrefs::GetNewAbilityPanels(styleId, rarityId);
        for (const int64_t panelId : panelIds)
            if (std::ranges::find(noted, panelId) == noted.end())
                noted.push_back(panelId);
        AppPrefs::SetNewAbilityPanels(styleId, rarityId, noted, false);
    }
}

// ---- commands

AnswerTo<ProtocolAbilityPanelUsePointRequest> AbilityPanels::SendAbilityPanelUpgrade(List<Ref<AbilityPanelData>> panels)
{
    // Ends here without asking the server, which the caller sees as the same null as a missing
    // answer.
    if (panels.empty())
        return nullptr;
    ProtocolAbilityPanelUsePointRequest request;
    request.UsePointAbilityPanelList = std::move(panels);
    return Ask(std::move(request));
}

AnswerTo<ProtocolAbilityPanelResetPointRequest> AbilityPanels::SendAbilityPanelReset(int64_t styleId)
{
    if (!styleId)
        return nullptr;
    return Ask(ProtocolAbilityPanelResetPointRequest{.ResetStyleId = styleId});
}

} // namespace App
