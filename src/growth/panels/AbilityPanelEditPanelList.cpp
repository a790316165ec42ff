/*
 * Shows one tab of a coat's plan in a set of cells that is made once and refilled. Initialize
 * builds the plan, UpdateDisp looks up the panel for each place on the shown tab, and taps and tab
 * changes go out through callbacks. The selection is kept as a pointer into the plan, which is why
 * Initialize forgets it along with the old plan.
 */
#include "growth/panels/AbilityPanelEditPanelList.hpp"

#include "engine/ComponentClass.hpp"
#include "hub/panel/AbilityPanels.hpp"

namespace App
{

HOVRA_COMPONENT(AbilityPanelEditPanelList)

void AbilityPanelEditPanelList::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_tabs, _tabBadges, _scroll, _emptyTextObj, _cell));
}

void AbilityPanelEditPanelList::WhenCreated()
{
    // Toggles count from 0 and tabs from 1: index 1 stands for Tab(2), and the way back subtracts
    // 1. A refused change turns the toggle of the shown tab on again, so it keeps matching the
    // cells.
    for (size_t i = 0; i < _tabs.size(); ++i)
        UIUtil::AddListener(_tabs[i],
            {this, [this, tab = Tab(i + 1)](bool isOn)
                {
                    if (isOn && MayChangeTab())
                        ChangeTapTab(tab);
                    else if (isOn)
                        _tabs[size_t(_dispTab) - 1]->SetIsOn(true, false);
                }});
}

void AbilityPanelEditPanelList::Initialize(int64_t styleId)
{
    _styleId = styleId;
    _selected = nullptr;
    _plan = AbilityPanelPlan(styleId);
    // The places don't depend on the coat, so a later coat finds its cells ready.
    if (_cells.empty())
        for (const int64_t place : GetPanelLayoutIds())
        {
            _cells.emplace_back(place, Instantiate<Cell>(_cell, _scroll->Content));
            _cells.back().second->OnTapItem = {this, &AbilityPanelEditPanelList::OnTapItem};
        }
    _dispTab = Tab::Normal;
    UpdateDisp();
    // The first place may be empty; then nothing is framed.
    OnTapItem(_cells.empty() ? nullptr : static_cast<Cell*>(_cells.front().second));
}

void AbilityPanelEditPanelList::UpdateDisp()
{
    _tabs[size_t(_dispTab) - 1]->SetIsOn(true, false);
    size_t used = 0; // places, up to the last panel
    // Gaps before the last panel stay as empty places. With 12 cells and the last panel at index
    // 6, used is 7 and cells 7 to 11 are hidden.
    for (size_t i = 0; i < _cells.size(); ++i)
    {
        const auto& [place, cell] = _cells[i];
        cell->GetSceneObject()->SetActive(true);
        cell->Initialize(_plan.Find(_dispTab, place));
        // Without the first test an empty place would match an empty selection.
        cell->SetSelected(cell->PanelWorkData && cell->PanelWorkData == _selected);
        if (cell->PanelWorkData)
            used = i + 1;
    }
    for (size_t i = used; i < _cells.size(); ++i)
        _cells[i].second->GetSceneObject()->SetActive(false); // nothing to scroll to
    UIUtil::SetDisplay(_emptyTextObj, used == 0);
    UIUtil::SetDisplay(_scroll, used > 0);
    _scroll->SetNormalizedPosition({0, 1});
}

void AbilityPanelEditPanelList::ChangeTapTab(Tab tab)
{
    if (tab == _dispTab)
        return;
    _dispTab = tab;
    UpdateDisp();
    // Comes last, because the listener works on the refilled cells.
    OnOpenTab(tab);
}

void AbilityPanelEditPanelList::ReInitialize(bool showEffect)
{
    // The flash depends on the planned points, so it is started before Reset takes over the new
    // state.
    for (const auto& [place, cell] : _cells)
        if (showEffect && cell->PanelWorkData && cell->PanelWorkData->GetWillUsePoint() > 0)
            cell->PlayEffect(Cell::EffectType::Fix);
    _plan.Reset(Hub<AbilityPanels>()->GetAbilityPanelList(_styleId, false));
}

void AbilityPanelEditPanelList::Clear()
{
    // Cells let go of their panels before the plan that holds them is replaced.
    for (const auto& [place, cell] : _cells)
        cell->Clear();
    _plan = {};
}

void AbilityPanelEditPanelList::SetComBadge(int64_t useablePoint)
{
    for (size_t i = 0; i < _tabBadges.size(); ++i)
        UIUtil::SetDisplay(_tabBadges[i],
            std::ranges::any_of(_plan.GetPanels(Tab(i + 1)),
                [useablePoint](const auto* panel) { return panel->CheckLevelUp(useablePoint); }));
    for (const auto& [place, cell] : _cells)
        cell->SetComBadge(cell->PanelWorkData && cell->PanelWorkData->CheckLevelUp(useablePoint));
}

void AbilityPanelEditPanelList::OnTapItem(Cell* cell)
{
    if (!cell)
        return;
    _selected = cell->PanelWorkData;
    for (const auto& [place, other] : _cells)
        other->SetSelected(other == cell && _selected);
    OnTapPanelListItem(cell);
}

std::vector<AbilityPanelEditPanelList::Cell*> AbilityPanelEditPanelList::GetPanelListItem(
    const List<int64_t>& layoutIds) const
{
    std::vector<Cell*> cells;
    // Cells come in board order, whatever the order of the ids; a repeated id gives its cell once,
    // an unknown one gives none.
    for (const auto& [place, cell] : _cells)
        if (std::ranges::find(layoutIds, place) != layoutIds.end())
            cells.push_back(cell);
    return cells;
}

void AbilityPanelEditPanelList::SetButtons(bool isOn)
{
    for (const auto& [place, cell] : _cells)
        cell->SetButton(isOn);
}

} // namespace App
