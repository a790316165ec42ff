#include "ui/lists/QelUIEndlessGrid.hpp"

#include "ui/layout/TemplateSize.hpp"

#include <algorithm>
#include <cmath>

namespace App
{

HOVRA_COMPONENT(QelUIEndlessGrid)

namespace
{

int FloorDivide(int value, int by) { return by ? int(std::floor(double(value) / by)) : 0; }

} // namespace

void OnItemPositionChanged::AddListener(const Callback<void(int, SceneObject*)>& call)
{
    Add(call);
    if (Grid)
        Grid->ForceUpdateItems();
}

void QelUIEndlessGrid::Bind(SceneFields& fields)
{
    QelUIFixedScrollRect::Bind(fields);
    fields.Bind(NAMED(_itemPrototype));
    fields.BindOptional(
        NAMED(_maxElementX, _maxElementY, _padding, _spacing, _paddingEnd, _childAlignment, _maxItemCount, _loop));
}

void QelUIEndlessGrid::WhenCreated()
{
    ItemSize(); // while the content still has the width that its file gives it
    _defaultMovementType = Movement;
    if (_loop)
        Movement = MovementType::Unrestricted;
    RectTransform& content = *Content->GetRect();
    if (_childAlignment == ChildAlignment::UpperLeft || _childAlignment == ChildAlignment::MiddleLeft)
    {
        content.SetAnchors({0, 1}, {0, 1});
        content.Pivot = {0, 1};
    }
    else if (_childAlignment == ChildAlignment::UpperCenter)
    {
        content.SetAnchors({0.5f, 1}, {0.5f, 1});
        content.Pivot = {0.5f, 1};
    }
    QelUIFixedScrollRect::WhenCreated();
}

Vector2 QelUIEndlessGrid::ItemSize() const
{
    if (!_itemArea && _itemPrototype)
        _itemArea = TemplateSize(_itemPrototype, Content);
    return _itemArea.value_or(Vector2());
}

void QelUIEndlessGrid::WhenStarted()
{
    CalcScrollSize();
    CalcCacheSize();
    ResetPosition();
    _onUpdateItem.Grid = this;
    QelUIFixedScrollRect::WhenStarted();
    if (_reservedFocus)
        Focus(*_reservedFocus);
}

void QelUIEndlessGrid::SetMaxItemCount(int value, bool moveTop)
{
    _maxItemCount = value;
    CalcScrollSize();
    CalcCacheSize();
    if (moveTop)
        ResetPosition();
    else
        ForceUpdateItems();
}

void QelUIEndlessGrid::SetLoop(bool loop)
{
    _loop = loop;
    Movement = loop ? MovementType::Unrestricted : _defaultMovementType;
    SetMaxItemCount(_maxItemCount);
}

void QelUIEndlessGrid::SetCachedItemCount(int count)
{
    if (count <= _cachedItemCount)
        return;
    _cachedItemCount = count;
    BuildCache();
}

void QelUIEndlessGrid::FitLine()
{
    _fitsLine = true;
    const Rect view = GetRect()->GetRect();
    const float room = Vertical ? view.Width - _padding.X + _spacing.X : view.Height + _padding.Y + _spacing.Y;
    const float length = Vertical ? ItemSizeWithSpace().X : ItemSizeWithSpace().Y;
    int& count = Vertical ? _maxElementX : _maxElementY;
    const int fitting = length > 0 ? std::max(1, int(room / length)) : count;
    if (fitting != std::exchange(count, fitting))
        SetMaxItemCount(_maxItemCount, false);
}

float QelUIEndlessGrid::ViewLength() const
{
    const Rect view = GetRect()->GetRect();
    return Vertical ? view.Height : view.Width;
}

float QelUIEndlessGrid::ContentLength() const
{
    const Vector2 size = Content->GetRect()->Size;
    return Vertical ? size.Y : size.X;
}

int QelUIEndlessGrid::DispItemCount() const
{
    const float length = ItemLengthWithSpace();
    return length > 0 ? GetLineElementNum() * int(std::ceil(ViewLength() / length)) : 0;
}

float QelUIEndlessGrid::CalcDiff() const
{
    const float length = ItemLengthWithSpace();
    return length > 0 ? std::fmod(AnchoredPosition() + PaddingVal(), length) : 0;
}

int QelUIEndlessGrid::GetCurrentItemNo() const
{
    const float length = ItemLengthWithSpace();
    return length > 0 ? int(std::floor((AnchoredPosition() + PaddingVal()) / -length)) * GetLineElementNum() : 0;
}

Vector2 QelUIEndlessGrid::PlaceOf(int index) const
{
    const int line = FloorDivide(index, GetLineElementNum()), slot = index - line * GetLineElementNum();
    const Vector2 size = ItemSizeWithSpace();
    return Vertical ? Vector2{size.X * float(slot), -size.Y * float(line)}
                    : Vector2{size.X * float(line), -size.Y * float(slot)};
}

void QelUIEndlessGrid::SetPosition(int index, SceneObject* item) const
{
    Vector2 place = PlaceOf(index);
    const Vector2 size = ItemSizeWithSpace();
    if (Vertical && _childAlignment == ChildAlignment::UpperCenter)
        place.X -= size.X * float(_maxElementX - 1) / 2;
    else if (!Vertical && _childAlignment == ChildAlignment::MiddleLeft)
        place += {size.X * float(_maxElementY - 1) / 2, -size.Y * float(_maxElementY - 1) / 2};
    item->GetRect()->AnchoredPosition = place + _padding;
}

void QelUIEndlessGrid::UpdateItem(int index, SceneObject* item)
{
    const bool isShown = _loop || (index >= 0 && index < _maxItemCount);
    item->SetActive(isShown);
    if (isShown)
        _onUpdateItem(index, item);
}

void QelUIEndlessGrid::SetItemAnchors(RectTransform& rect) const
{
    const float side = _childAlignment == ChildAlignment::UpperCenter ? 0.5f : 0;
    if (_childAlignment != ChildAlignment::UpperLeft && _childAlignment != ChildAlignment::UpperCenter)
        return;
    rect.SetAnchors({side, 1}, {side, 1});
    rect.Pivot = {side, 1};
}

void QelUIEndlessGrid::CalcScrollSize()
{
    const int inLine = GetLineElementNum();
    const int lines = inLine ? (_maxItemCount + inLine - 1) / inLine : 0;
    const float length = ItemLengthWithSpace() * float(lines) + std::abs(PaddingVal()) + std::abs(PaddingEndVal())
        - (Vertical ? _spacing.Y : _spacing.X);
    Vector2& size = Content->GetRect()->Size;
    (Vertical ? size.Y : size.X) = length;
}

void QelUIEndlessGrid::CalcCacheSize()
{
    const int wanted = DispItemCount() + GetLineElementNum();
    SetCachedItemCount(_loop ? wanted : std::min(wanted, _maxItemCount));
}

void QelUIEndlessGrid::BuildCache()
{
    for (const auto& item : _itemList)
        if (item)
            item->Destroy();
    _itemList.clear();
    _lastItemNo = GetCurrentItemNo();
    for (int i = 0; i < _cachedItemCount; ++i)
    {
        SceneObject* item = Instantiate(_itemPrototype, Content);
        item->Name = std::to_string(i);
        SetItemAnchors(*item->GetRect());
        SetPosition(_lastItemNo + i, item);
        _itemList.push_back(item);
        UpdateItem(_lastItemNo + i, item);
    }
}

void QelUIEndlessGrid::ForceUpdateItems()
{
    _lastItemNo = _cachedItemCount < _maxItemCount || _loop ? GetCurrentItemNo() : 0;
    int index = _lastItemNo;
    for (const auto& item : std::list(_itemList))
    {
        SetPosition(index, item);
        UpdateItem(index++, item);
    }
}

void QelUIEndlessGrid::ResetPosition()
{
    SetAnchoredPosition(0);
    ForceUpdateItems();
    Velocity = {};
}

void QelUIEndlessGrid::Clear()
{
    _maxItemCount = _cachedItemCount = 0;
    CalcScrollSize();
    BuildCache();
    ResetPosition();
}

// The player may have given the window another shape.
void QelUIEndlessGrid::FollowView()
{
    if (_fitsLine)
        FitLine();
    const int before = _cachedItemCount;
    CalcCacheSize();
    if (_cachedItemCount != before)
        ForceUpdateItems();
    if (IsHeld && _reservedFocus && std::abs(AnchoredPosition() - GetFocusAnchoredPosition(*_reservedFocus)) > 1)
        Focus(*_reservedFocus);
}

void QelUIEndlessGrid::OnBeginDrag(PointerEvent& event)
{
    if (!IsHeld)
        QelUIFixedScrollRect::OnBeginDrag(event);
}

void QelUIEndlessGrid::OnDrag(PointerEvent& event)
{
    if (!IsHeld)
        QelUIFixedScrollRect::OnDrag(event);
}

void QelUIEndlessGrid::EachFrame()
{
    FollowView();
    Centering();
    if ((!_loop && _cachedItemCount >= _maxItemCount) || _cachedItemCount < 1 || _maxItemCount < 1
        || GetLineElementNum() < 1)
        return;
    const int current = GetCurrentItemNo();
    while (current > _lastItemNo)
        for (int i = 0; i < GetLineElementNum(); ++i)
        {
            const int index = _cachedItemCount + _lastItemNo++;
            _itemList.splice(_itemList.end(), _itemList, _itemList.begin());
            SetPosition(index, _itemList.back());
            UpdateItem(index, _itemList.back());
        }
    while (current < _lastItemNo)
        for (int i = 0; i < GetLineElementNum(); ++i)
        {
            const int index = --_lastItemNo;
            _itemList.splice(_itemList.begin(), _itemList, std::prev(_itemList.end()));
            SetPosition(index, _itemList.front());
            UpdateItem(index, _itemList.front());
        }
}

float QelUIEndlessGrid::GetFocusAnchoredPosition(int index) const
{
    const int inLine = GetLineElementNum();
    const float line = ItemLengthWithSpace() * float(inLine ? index / inLine : 0);
    return -std::clamp(line, 0.0f, std::max(0.0f, ContentLength() - ViewLength()));
}

void QelUIEndlessGrid::Focus(int index)
{
    SetAnchoredPosition(GetFocusAnchoredPosition(index));
    ForceUpdateItems();
    _reservedFocus = index;
}

Vector2 QelUIEndlessGrid::GetFocusItemPosition(int index) const { return _padding + PlaceOf(index) + Offset(); }

} // namespace App
