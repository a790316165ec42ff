/*
 * Builds the board of one coat from master data and the player's panels, and keeps what is planned
 * on it until it is sent. The constructor settles which panel stands on a place and links parents
 * to children; lookups, sums and the request then read that same list. AutoAssign plans through
 * the panels' own LevelUp, so its levels add to whatever is already planned. Reset swaps the data
 * inside the panels, so pointers handed out by Find and GetPanels stay valid.
 */
#include "growth/panels/AbilityPanelPlan.hpp"

#include "core/time/TimeUtil.hpp"
#include "data/queries/ability/MstAbilityPanelSetRecordExtensions.hpp"
#include "data/rules/style/CalcPlayerStyle.hpp"
#include "hub/panel/AbilityPanels.hpp"
#include "records/master/player_style.hpp"

#include <algorithm>

namespace App
{

namespace
{

constexpr size_t PanelsInRow = 4;

// The places that other coats of the same person have lent to this one. Those of coats that can't be had end them.
std::vector<Ref<ClientAbilityPanelData>> GetLentPanels(int64_t styleId, const ClientAbilityPanelList& list)
{
    const auto& master = Master();
    const CalcPlayerStyle::Setting player(master, Hub()->User(), TimeUtil::ServerTime());
    const auto styles = CalcPlayerStyle::GetJoindAndJoinOrderableStyleDatas(master, player);
    std::vector<Ref<ClientAbilityPanelData>> lent;
    for (const auto& panel : list.GetCommons())
    {
        const int64_t ownerId = panel->Panel ? panel->Panel->StyleId : 0;
        if (ownerId == styleId || std::ranges::find(styles, ownerId, &PlayerStyleData::StyleId) == styles.end())
            break;
        lent.push_back(panel);
    }
    return lent;
}

// Of those that can grow, the lowest; between equal ones the first.
AbilityPanelWorkData* GetTargetUpgradablePanel(const AbilityPanelPlan::Panels& panels, bool getOnly)
{
    // The planned level is compared, so repeated calls even the panels out: from 2, 1, 1 the
    // second is raised, then the third. With getOnly a panel drops out once it has level 1.
    AbilityPanelWorkData* target = nullptr;
    for (AbilityPanelWorkData* panel : panels)
        if (panel->IsOpen() && !panel->IsMax() && !panel->IsCommonByAnotherStyle() && !(getOnly && panel->IsGet())
            && (!target || panel->GetWillLevel() < target->GetWillLevel()))
            target = panel;
    return target;
}

} // namespace

List<int64_t> GetPanelLayoutIds()
{
    auto ids = List<int64_t>::Empty();
    for (const auto& place : Master().Get<MstAbilityPanelLayoutRecord>())
        if (place.Id > 0)
            ids.push_back(place.Id);
    std::ranges::sort(ids);
    return ids;
}

AbilityPanelPlan::AbilityPanelPlan(int64_t styleId)
{
    const auto& master = Master();
    const auto style = master.Get<MstPlayerStyleRecord>().Get(styleId);
    if (!style)
        return;
    const auto list = Hub<AbilityPanels>()->GetAbilityPanelList(styleId, true);
    // The first row that has panel data takes a place; later rows for the same tab and layout are
    // passed over.
    for (const auto& row : master.Get<MstAbilityPanelSetRecord>().GetSet(style->AbilityPanelSetId))
        if (auto panel = list.GetPanelData(styleId, row->PlayerRarityId, row->PanelId);
            panel && !Find(row->PanelTab, row->LayoutId))
            _panels.push_back(std::make_unique<AbilityPanelWorkData>(std::move(panel), false));
    if (_panels.empty())
        return;

    for (const auto& panel : GetLentPanels(styleId, list))
        if (const auto row = GetAbilityPanelSetRecord(master, panel->Panel))
        {
            // The place is looked up once, before anything is erased. On an empty place covered is
            // null, which matches no panel, and the lent one is simply added.
            std::erase_if(_panels,
                [covered = Find(row->PanelTab, row->LayoutId)](const auto& own) { return own.get() == covered; });
            _panels.push_back(std::make_unique<AbilityPanelWorkData>(panel, true));
        }

    // Links come last, when no more panels are replaced. A child must lie on the same tab and in
    // this coat's own set; a lent panel can be a parent but not a child.
    for (const auto& panel : _panels)
        if (const auto row = GetLinkChildAbilityPanelSetRecord(panel->SetRecord(), master);
            row && row->PanelTab == panel->SetRecord()->PanelTab && row->Id == style->AbilityPanelSetId)
            if (AbilityPanelWorkData* child = Find(row->PanelTab, row->LayoutId);
                child && !child->IsCommonByAnotherStyle())
                AbilityPanelWorkData::Link(*panel, *child);
}

AbilityPanelWorkData* AbilityPanelPlan::Find(Tab tab, int64_t layoutId) const
{
    for (const auto& panel : _panels)
        if (panel->SetRecord()->PanelTab == tab && panel->SetRecord()->LayoutId == layoutId)
            return panel.get();
    return nullptr;
}

AbilityPanelPlan::Panels AbilityPanelPlan::GetPanels(Tab tab) const
{
    Panels panels;
    for (const auto& panel : _panels)
        if (panel->SetRecord()->PanelTab == tab)
            panels.push_back(panel.get());
    // AutoAssign cuts this list into rows by position, so it relies on this order.
    std::ranges::stable_sort(panels, {}, [](const auto* panel) { return panel->SetRecord()->LayoutId; });
    return panels;
}

int64_t AbilityPanelPlan::GetWillUsePoint() const
{
    int64_t sum = 0;
    for (const auto& panel : _panels)
        sum += panel->GetWillUsePoint();
    return sum;
}

int AbilityPanelPlan::GetWillUseCount() const
{
    return int(std::ranges::count_if(_panels, [](const auto& panel) { return panel->GetWillUsePoint() > 0; }));
}

void AbilityPanelPlan::Clear()
{
    for (const auto& panel : _panels)
        panel->Clear();
}

void AbilityPanelPlan::Reset(const ClientAbilityPanelList& list)
{
    for (const auto& panel : _panels)
    {
        // Panels absent from the answer keep their old data and their plan.
        const AbilityPanelData& key = *panel->PanelData()->Panel;
        if (auto data = list.GetPanelData(key.StyleId, key.RarityId, key.PanelId))
            panel->ResetWorkData(std::move(data));
    }
}

List<Ref<AbilityPanelData>> AbilityPanelPlan::GetRequest() const
{
    auto request = List<Ref<AbilityPanelData>>::Empty();
    for (const Tab tab : {Tab::Normal, Tab::Rare, Tab::Extra})
        for (const AbilityPanelWorkData* panel : GetPanels(tab))
            if (!panel->IsCommonByAnotherStyle())
            {
                // A copy is raised, so the board keeps the confirmed points until the answer
                // comes. The request holds totals, not additions: 30 used and 20 planned are sent
                // as 50, and untouched panels go along with what they have.
                auto data = MakeRef<AbilityPanelData>(*panel->PanelData()->Panel);
                data->UsedPoint += panel->GetWillUsePoint();
                request.push_back(std::move(data));
            }
    return request;
}

int AbilityPanelPlan::AutoAssign(int64_t remainPoint)
{
    int count = 0;
    for (const Tab tab : {Tab::Extra, Tab::Rare, Tab::Normal})
        if (!AutoAssign(GetPanels(tab), remainPoint, tab != Tab::Normal, count))
            break;
    return count;
}

// False when the points were not enough for a panel that leads on: then the other tabs have to wait.
bool AbilityPanelPlan::AutoAssign(const Panels& panels, int64_t remainPoint, bool getOnly, int& count)
{
    const size_t places = GetPanelLayoutIds().size();
    if (places < 1)
        return false;
    // remainPoint does not know of the plan: with 100 left and 30 already planned, by hand or on
    // an earlier tab, 70 can be spent.
    int64_t useable = remainPoint - GetWillUsePoint();
    const auto raise = [&](AbilityPanelWorkData* panel)
    {
        const int64_t need = panel->GetNextNeedPoint();
        if (need < 1 || !panel->LevelUp(useable))
            return false;
        useable -= need;
        ++count;
        return true;
    };

    // 12 places give (12 - 1) / 4 = 2 leading rows, 13 give 3; 4 or fewer give none.
    const size_t rows = places > PanelsInRow ? (places - 1) / PanelsInRow : 0; // the last one leads nowhere
    // Top to bottom, because a parent planned far enough opens its child, which can then lead on
    // itself when its row comes.
    for (size_t row = 0; row < rows; ++row)
    {
        Panels leading;
        for (size_t i = row * PanelsInRow; i < std::min((row + 1) * PanelsInRow, panels.size()); ++i)
            if (!panels[i]->IsCommonByAnotherStyle() && panels[i]->IsOpen() && panels[i]->LinkChild()
                && !panels[i]->LinkChild()->IsOpen())
                leading.push_back(panels[i]);
        while (true)
        {
            // Once its child opens, a parent leaves this pass, so no more is spent on it here than
            // the link needs.
            std::erase_if(leading, [](const auto* panel) { return panel->IsLinkChildPanelOpen(); });
            AbilityPanelWorkData* target = GetTargetUpgradablePanel(leading, getOnly);
            if (!target)
                break;
            if (!raise(target))
                return false;
        }
    }
    // Running out here still returns true, so the next tab gets its turn with whatever is left.
    while (AbilityPanelWorkData* target = GetTargetUpgradablePanel(panels, getOnly))
        if (!raise(target))
            break;
    return true;
}

} // namespace App
