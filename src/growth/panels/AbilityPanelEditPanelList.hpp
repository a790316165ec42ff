#pragma once
#include "engine/ui/ScrollRect.hpp"
#include "growth/panels/AbilityPanelEditPanelLIstItem.hpp"
#include "growth/panels/AbilityPanelPlan.hpp"
#include "ui/AppToggle.hpp"

namespace App
{

// The board of a coat: one tab at a time, a cell for every place, made once.
class AbilityPanelEditPanelList final : public QelComponent
{
public:
    using Cell = AbilityPanelEditPanelLIstItem;
    using Tab = MstAbilityPanelTabTypeEnum;

    Callback<void(Cell*)> OnTapPanelListItem;
    Callback<void(Tab)> OnOpenTab;
    Callback<bool()> MayChangeTab; // while nothing else is going on

    void Initialize(int64_t styleId); // on its first tab, with its first place selected
    void ReInitialize(bool showEffect); // the server has answered
    void Clear();
    void ChangeTapTab(Tab tab);
    void SetComBadge(int64_t useablePoint); // on whatever these points can raise
    void OnTapItem(Cell* cell);

    AbilityPanelPlan& Plan() { return _plan; }
    std::vector<Cell*> GetPanelListItem(const List<int64_t>& layoutIds) const; // of the tab that is shown
    void SetScrollEnable(bool isOn) { _scroll->Vertical = isOn; }
    void SetButtons(bool isOn); // of all panels

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void UpdateDisp();

    std::vector<Handle<AppToggle>> _tabs; // Normal, Rare, Extra
    std::vector<Handle<SceneObject>> _tabBadges;
    Handle<ScrollRect> _scroll;
    Handle<SceneObject> _emptyTextObj;
    Ref<const Template> _cell;

    AbilityPanelPlan _plan;
    std::vector<std::pair<int64_t, Handle<Cell>>> _cells; // by the ids of their places
    const AbilityPanelWorkData* _selected = nullptr; // also while another tab is shown
    int64_t _styleId = 0;
    Tab _dispTab = Tab::Normal;
};

} // namespace App
