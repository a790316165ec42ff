#pragma once
#include "base/Enum.hpp"
#include "engine/Template.hpp"
#include "ui/layout/ChildAlignment.hpp"
#include "ui/lists/QelUIFixedScrollRect.hpp"

#include <list>
#include <optional>

namespace App
{

class QelUIEndlessGrid;

// Asks for an item's contents: the index of its data, and the object that shows it now.
class OnItemPositionChanged final : public Event<int, SceneObject*>
{
public:
    Handle<QelUIEndlessGrid> Grid; // once that has started

    void AddListener(const Callback<void(int, SceneObject*)>& call); // a running grid shows all its items again
};

// A list of any length that has only as many objects as can be seen, and a line to spare. What leaves at one end comes
// back at the other, with other contents.
class QelUIEndlessGrid final : public QelUIFixedScrollRect
{
public:
    // No finger pulls it, and the item that it was led to stays in sight, whatever shape the window gets.
    bool IsHeld = false;

    int MaxItemCount() const { return _maxItemCount; }
    void SetMaxItemCount(int value, bool moveTop = true);
    bool Loop() const { return _loop; }
    void SetLoop(bool loop);
    int CachedItemCount() const { return _cachedItemCount; }
    void SetCachedItemCount(int count); // grows only
    OnItemPositionChanged& OnUpdateItem() { return _onUpdateItem; }
    const std::list<Handle<SceneObject>>& GetItemList() const { return _itemList; } // in the order of their indices

    void ForceUpdateItems(); // after the data have changed
    void ResetPosition();
    void Clear();
    void Focus(int index) override; // also before the grid has started
    float GetFocusAnchoredPosition(int index) const;
    Vector2 GetFocusItemPosition(int index) const; // in the view
    int GetCurrentItemNo() const; // the first one of the first line in the view
    void FitLine(); // as many in a line as there is room for, from now on
    int GetLineElementNum() const { return Vertical ? _maxElementX : _maxElementY; }

    Vector2 ItemSize() const;
    Vector2 ItemSizeWithSpace() const { return ItemSize() + _spacing; }
    float ItemLengthWithSpace() const override { return Vertical ? ItemSizeWithSpace().Y : ItemSizeWithSpace().X; }
    float PaddingVal() const { return Vertical ? -_padding.Y : _padding.X; }
    float PaddingEndVal() const { return Vertical ? _paddingEnd.Y : _paddingEnd.X; }
    int DispItemCount() const;
    float CalcDiff() const override;

    void OnBeginDrag(PointerEvent& event) override;
    void OnDrag(PointerEvent& event) override;

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void WhenStarted() override;
    void EachFrame() override;
    void WhenDestroyed() override { _onUpdateItem.Clear(); }

    float ViewLength() const;
    float ContentLength() const;
    Vector2 PlaceOf(int index) const; // without padding and alignment
    void SetPosition(int index, SceneObject* item) const;
    void UpdateItem(int index, SceneObject* item);
    void SetItemAnchors(RectTransform& rect) const;
    void CalcScrollSize();
    void CalcCacheSize();
    void FollowView();
    void BuildCache();

    Ref<const Template> _itemPrototype;
    int _maxElementX = 1, _maxElementY = 1; // in a line across, or downwards
    Vector2 _padding, _spacing, _paddingEnd;
    ChildAlignment _childAlignment = ChildAlignment::UpperLeft;
    int _maxItemCount = 0;
    bool _loop = false, _fitsLine = false;
    OnItemPositionChanged _onUpdateItem;

    mutable std::optional<Vector2> _itemArea; // once it is measured
    std::list<Handle<SceneObject>> _itemList;
    int _cachedItemCount = 0, _lastItemNo = 0; // of the first object
    std::optional<int> _reservedFocus;
    MovementType _defaultMovementType = MovementType::Elastic;
};

} // namespace App
