#pragma once
#include "growth/styles/StyleSelectSort.hpp"
#include "ui/lists/QelUIEndlessGrid.hpp"

namespace App
{

// The player's coats, to be picked from: growth/StyleSelectList.json. What a screen may do with the one that was
// picked is the screen's own matter.
class StyleSelectList final : public QelComponent
{
public:
    using Mode = StyleSelectListItem::Mode;
    using Picked = Callback<void(Ref<PlayerStyleData>)>;

    struct Setting
    {
        StyleSelectList::Mode Mode = StyleSelectList::Mode::ImageSelect;
        Picked OnTapItem, OnPressItem;
        Callback<bool()> OnOpenSortFilter; // false: not now
        Callback<void()> OnCloseSortFilter;
    };

    void Initialize(Setting setting);
    void Refresh(); // after changes of what the player has
    Routine PlayIn();
    Routine PlayOut() { return UIUtil::WaitForPlayAnimation(_animation, "Out"); }
    void Open() { UIUtil::SetDisplay(_root, true); }
    void Close() { UIUtil::SetDisplay(_root, false); }
    void Focus(int64_t styleId);
    void ResetPosition() { _endlessGrid->ResetPosition(); }
    const List<Ref<PlayerStyleData>>& GetCurrentList() const { return _sort->CurrentList(); }
    bool IsIdle() const { return _sort->IsIdle(); } // no dialog of its own is open

    // For lessons: leaves only this coat to be tapped. None when it isn't in view.
    Handle<AppButton> SetButtonForTutorial(int64_t targetStyleId);
    void ResetButton();
    void SetScrollEnable(bool isOn) { _endlessGrid->IsHeld = !isOn; }

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void CollectStyles();
    void ShowItems();
    void OnUpdateItem(int index, SceneObject* cell);

    Handle<StyleSelectSort> _sort;
    Handle<SceneObject> _root, _emptyText;
    Handle<QelUIEndlessGrid> _endlessGrid;
    Handle<ClipPlayer> _animation; // "In", "Default", "Out"
    Setting _setting;
};

} // namespace App
