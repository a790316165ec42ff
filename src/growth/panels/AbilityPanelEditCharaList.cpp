/*
 * Keeps a row of styles that pass the upgradable check and feeds it to an endless grid. Initialize
 * settles the list and the place of the shown style in it, from which Focus and GetNeighbour then
 * work. The grid asks OnUpdateItem to fill each cell from that list.
 */
#include "growth/panels/AbilityPanelEditCharaList.hpp"

#include "data/queries/ability/AbilityPanelUtil.hpp"
#include "engine/ComponentClass.hpp"
#include "growth/styles/StyleSelectSort.hpp"
#include "hub/HubBase.hpp"
#include "kit/cells/PersonItem.hpp"

namespace App
{

HOVRA_COMPONENT(AbilityPanelEditCharaList)

void AbilityPanelEditCharaList::WhenCreated()
{
    _endlessGrid->OnUpdateItem().AddListener({this, &AbilityPanelEditCharaList::OnUpdateItem});
}

void AbilityPanelEditCharaList::Initialize(int64_t selectedStyleId, List<Ref<PlayerStyleData>> styles)
{
    // Only an absent list is replaced by the player's own styles and sorted; a given one keeps its
    // order.
    if (styles.IsAbsent())
    {
        styles = Hub()->User().PlayerStyles;
        StyleSelectSort::SortImpl(SortParam::Type::Rarity, styles, false, StyleSelectSort::Mode::AbilityPanel);
    }
    // Filtered before the index is taken, so that _currentIndex counts places in the list that the
    // grid shows.
    std::erase_if(styles, [](const auto& style) { return !AbilityPanelUtil::IsUpgradableAbilityPanel(style); });
    _styleList = std::move(styles);
    _selectedStyleId = selectedStyleId;
    const auto selected = std::ranges::find(_styleList, selectedStyleId, &PlayerStyleData::StyleId);
    _currentIndex = selected == _styleList.end() ? -1 : int(selected - _styleList.begin());
    UpdateEndlessGrid();
}

void AbilityPanelEditCharaList::UpdateEndlessGrid()
{
    _endlessGrid->SetMaxItemCount(int(_styleList.size()), false);
    _endlessGrid->ForceUpdateItems();
}

void AbilityPanelEditCharaList::Focus()
{
    if (_currentIndex >= 0)
        _endlessGrid->Focus(_currentIndex);
}

Ref<PlayerStyleData> AbilityPanelEditCharaList::GetNeighbour(int step) const
{
    // From the last of 5 styles, a step of 1 gives index 5 and so null. If the shown style isn't
    // listed, -1 plus 1 gives the first entry.
    const int index = _currentIndex + step;
    return index >= 0 && index < int(_styleList.size()) ? _styleList[size_t(index)] : nullptr;
}

void AbilityPanelEditCharaList::OnUpdateItem(int index, SceneObject* cell)
{
    const auto item = cell->Get<PersonItem>();
    if (!item || index < 0 || index >= int(_styleList.size()))
        return;
    const auto& style = _styleList[size_t(index)];
    item->OnTap = {this, [this](const Ref<PlayerStyleData>& tapped) { OnTapItem(tapped->StyleId); }};
    item->OnPress = OnPressItem;
    item->Initialize(style, SortParam::Type::PanelPoint);
    item->SetSelected(style->StyleId == _selectedStyleId);
}

} // namespace App
