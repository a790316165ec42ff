#include "ui/lists/FreeSizeScrollView.hpp"

#include "engine/Clock.hpp"
#include "ui/layout/TemplateSize.hpp"

#include <algorithm>
#include <cmath>

namespace App
{

HOVRA_COMPONENT(FreeSizeScrollView)

namespace
{

constexpr float ViewMargin = 10; // rows this near to the view have an object, too
constexpr double AuditInterval = 1; // second that a free object lives at most, roughly
constexpr float ScrollRateStep = 0.1f;

} // namespace

// ---- setting up

void FreeSizeScrollView::Initialize(bool autoCreateDataId, AlignType alignType)
{
    Terminate();
    _autoCreateDataId = autoCreateDataId;
    _alignType = alignType;
}

void FreeSizeScrollView::Terminate()
{
    _items.clear();
    for (const auto& [id, kind] : _kinds)
        for (const PoolData& entry : kind.Pool)
            if (entry.Object)
                entry.Object->Destroy();
    _kinds.clear();
    _maxItemNum = 0;
    _layout = _setting;
    _lastViewRange = {};
    _forceUpdateView = _autoScrollBottom = false;
    _scrollTarget.reset();
    _autoCreateDataId = true;
    _lastDataId = InvalidDataId;
    OnDisplayItem.Clear();
    OnChangeHide.Clear();
    OnPopItem.Clear();
}

void FreeSizeScrollView::WhenDestroyed() { Terminate(); }

void FreeSizeScrollView::SetMaxItemNum(int num)
{
    if (num > 0 && _items.empty())
        _maxItemNum = num;
}

void FreeSizeScrollView::SetItemPaddingY(float top, float bottom)
{
    _layout.PaddingTop = top;
    _layout.PaddingBottom = bottom;
}

void FreeSizeScrollView::RegisterTemplateObj(int32_t templateId, const Ref<const Template>& source)
{
    if (source && !_kinds.contains(templateId))
        _kinds[templateId] = {source, TemplateSize(source, GetSceneObject()), {}};
}

void FreeSizeScrollView::WhenStarted()
{
    _lastAudit = Clock::RealTime();
    MeasureView();
}

SceneObject* FreeSizeScrollView::Content() const
{
    const Handle<ScrollRect> view = GetScrollRect();
    return view ? view->Content : nullptr;
}

void FreeSizeScrollView::MeasureView()
{
    if (!_itemViewMinHeight && Content())
        _itemViewMinHeight = Content()->GetRect()->GetRect().Height;
}

// ---- rows

size_t FreeSizeScrollView::IndexOf(int64_t dataId) const
{
    return size_t(std::ranges::find(_items, dataId, &ItemData::DataId) - _items.begin());
}

const FreeSizeScrollView::ItemData* FreeSizeScrollView::Find(int64_t dataId) const
{
    const size_t index = IndexOf(dataId);
    return index < _items.size() ? &_items[index] : nullptr;
}

bool FreeSizeScrollView::AddItem(int64_t dataId, int32_t templateId)
{
    return !_autoCreateDataId && AddItemImpl(dataId, templateId);
}

int64_t FreeSizeScrollView::AddItem(int32_t templateId)
{
    return _autoCreateDataId && AddItemImpl(CreateDataId(), templateId) ? _lastDataId : InvalidDataId;
}

int64_t FreeSizeScrollView::CreateDataId()
{
    if (_autoCreateDataId)
        _lastDataId = _lastDataId == INT64_MAX ? 0 : _lastDataId + 1;
    return _lastDataId;
}

bool FreeSizeScrollView::AddItemImpl(int64_t dataId, int32_t templateId)
{
    if (!IsValidDataId(dataId) || !_kinds.contains(templateId))
        return false;
    MeasureView();
    const bool isTop = _alignType == AlignType::Top;
    _items.insert(isTop ? _items.end() : _items.begin(), {dataId, templateId, {}, {}});
    if (_maxItemNum > 0 && int(_items.size()) > _maxItemNum)
    {
        const int64_t oldest = (isTop ? _items.front() : _items.back()).DataId;
        OnPopItem(oldest);
        DelItem(oldest);
    }
    ChangeRows();
    return true;
}

void FreeSizeScrollView::ChangeRows()
{
    _forceUpdateView = true;
    _scrollTarget.reset();
    _scrollRate = 0;
}

void FreeSizeScrollView::DelItem(int64_t dataId)
{
    const size_t index = IndexOf(dataId);
    if (index == _items.size())
        return;
    ReleasePool(_items[index], true);
    _items.erase(_items.begin() + ptrdiff_t(index));
    ChangeRows();
}

void FreeSizeScrollView::ClearItemAll()
{
    for (ItemData& item : _items)
        ReleasePool(item, true);
    _items.clear();
    ChangeRows();
}

void FreeSizeScrollView::MoveItem(int64_t dataId, int moveValue)
{
    const auto count = std::ssize(_items), from = ptrdiff_t(IndexOf(dataId));
    if (from == count || !moveValue)
        return;
    const ptrdiff_t to = std::clamp<ptrdiff_t>(from + moveValue, 0, count - 1);
    const auto item = _items.begin() + from;
    if (to < from)
        std::rotate(_items.begin() + to, item, item + 1);
    else
        std::rotate(item, item + 1, _items.begin() + to + 1);
    ChangeRows();
}

// ---- scrolling

void FreeSizeScrollView::ScrollTo(float share)
{
    if (const Handle<ScrollRect> view = GetScrollRect())
        view->SetNormalizedPosition({view->NormalizedPosition().X, share});
}

void FreeSizeScrollView::MoveScrollBar(int64_t dataId, bool smooth, float offsetY)
{
    const ItemData* item = Find(dataId);
    if (!item || !Content() || Content()->GetRect()->GetRect().Height <= 0)
        return;
    const float target = item->Place.MinY + offsetY;
    if (smooth)
        _scrollTarget = target;
    else
        GetScrollRect()->SetOffset({GetScrollRect()->Offset().X, target});
}

void FreeSizeScrollView::UpdateScrollMove()
{
    if (!_scrollTarget || !Content())
        return;
    const Vector2 offset = GetScrollRect()->Offset();
    GetScrollRect()->SetOffset({offset.X, Lerp(offset.Y, *_scrollTarget, std::min(_scrollRate, 1.0f))});
    _scrollRate += ScrollRateStep;
    if (_scrollRate >= 1)
    {
        _scrollTarget.reset();
        _scrollRate = 0;
    }
}

bool FreeSizeScrollView::IsScrollBarBottom() const
{
    if (_items.empty())
        return true;
    const float height = Content() ? Content()->GetRect()->GetRect().Height : 0;
    return height > 0 && GetScrollRect()->Offset().Y >= height - _itemViewMinHeight.value_or(0);
}

bool FreeSizeScrollView::IsVisibleTopItem(int64_t dataId, float rangeY) const
{
    const ItemData* item = Find(dataId);
    return item && Content() && Content()->GetRect()->GetRect().Height > 0
        && std::abs(item->Place.MinY - GetScrollRect()->Offset().Y) <= rangeY;
}

int64_t FreeSizeScrollView::GetVisibleTopItem(float rangeY) const
{
    for (const ItemData& item : _items)
        if (item.ItemObj && IsVisibleTopItem(item.DataId, rangeY))
            return item.DataId;
    return InvalidDataId;
}

// ---- what is shown

void FreeSizeScrollView::EachFrame()
{
    const ViewRange view = CalcViewRange();
    const bool hasMoved = int(view.MinY) != int(_lastViewRange.MinY) || int(view.MaxY) != int(_lastViewRange.MaxY);
    if (_forceUpdateView || hasMoved)
    {
        CalcItemPosition();
        if (_forceUpdateView && _autoScrollBottom)
            MoveScrollBarBottom();
        UpdateVisibleItem(CalcViewRange());
        _forceUpdateView = false;
    }
    UpdateScrollMove();
    AuditPool();
    if (OnDisplayItem.IsEmpty())
        return;
    for (size_t i = 0; i < _items.size(); ++i) // a handler may change them
    {
        ItemData& item = _items[i];
        if (item.ItemObj && item.ItemObj->IsActive())
            OnDisplayItem(item.DataId, item.TemplateId, item.ItemObj, std::exchange(item.IsSameOwner, true));
    }
}

void FreeSizeScrollView::CalcItemPosition()
{
    if (!Content())
        return;
    Vector2 size{0, _layout.PaddingTop + _layout.PaddingBottom};
    for (const ItemData& item : _items)
    {
        const Vector2 row = _kinds.at(item.TemplateId).Size;
        size = {std::max(size.X, row.X), size.Y + row.Y + _layout.ItemSpace};
    }
    size.Y = std::max(size.Y, _itemViewMinHeight.value_or(0));
    Content()->GetRect()->SetWidth(size.X);
    Content()->GetRect()->SetHeight(size.Y);

    const bool isTop = _alignType == AlignType::Top;
    float place = isTop ? _layout.PaddingTop : size.Y - _layout.PaddingBottom;
    for (ItemData& item : _items)
    {
        const float height = _kinds.at(item.TemplateId).Size.Y, step = height + _layout.ItemSpace;
        item.Place.MinY = isTop ? place : place - height;
        item.Place.MaxY = item.Place.MinY + height;
        place += isTop ? step : -step;
    }
}

FreeSizeScrollView::ViewRange FreeSizeScrollView::CalcViewRange() const
{
    if (!Content())
        return {};
    const float top = GetScrollRect()->Offset().Y;
    return {top - ViewMargin, top + GetRect()->GetRect().Height + ViewMargin};
}

void FreeSizeScrollView::UpdateVisibleItem(const ViewRange& view)
{
    _lastViewRange = view;
    for (ItemData& item : _items) // first, so that others can have their objects
        if (item.Place.MinY > view.MaxY || item.Place.MaxY < view.MinY)
        {
            if (item.ItemObj && item.ItemObj->IsActive())
                OnChangeHide(item.DataId);
            ReleasePool(item, false);
        }
    for (ItemData& item : _items)
    {
        if (item.Place.MinY > view.MaxY || item.Place.MaxY < view.MinY)
            continue;
        item.ItemObj = GetPool(item);
        if (!item.ItemObj)
            continue;
        const float middle = (item.Place.MinY + item.Place.MaxY) / 2;
        item.ItemObj->GetRect()->AnchoredPosition = {
            _layout.PaddingLeft, Content()->GetRect()->GetRect().Height / 2 - middle};
        item.ItemObj->SetActive(true);
        item.ItemObj->SetSiblingIndex(0);
    }
}

SceneObject* FreeSizeScrollView::GetPool(ItemData& item)
{
    RowKind& kind = _kinds.at(item.TemplateId);
    const auto own = std::ranges::find(kind.Pool, item.DataId, &PoolData::OwnerDataId);
    const auto found = own != kind.Pool.end() ? own : std::ranges::find(kind.Pool, true, &PoolData::IsFree);
    if (found != kind.Pool.end())
    {
        item.IsSameOwner = found == own;
        found->OwnerDataId = item.DataId;
        found->IsFree = false;
        return found->Object;
    }
    if (!Content())
        return nullptr;
    SceneObject* object = Instantiate(kind.Source, Content());
    object->Name = "Item" + std::to_string(item.DataId);
    RectTransform& rect = *object->GetRect();
    rect.SetAnchors({0.5f, 0.5f}, {0.5f, 0.5f});
    rect.Pivot = {0.5f, 0.5f};
    rect.Size = kind.Size;
    item.IsSameOwner = false;
    kind.Pool.push_back({item.DataId, false, object});
    return object;
}

void FreeSizeScrollView::ReleasePool(ItemData& item, bool forgets)
{
    item.ItemObj = nullptr;
    for (PoolData& entry : _kinds.at(item.TemplateId).Pool)
        if (entry.OwnerDataId == item.DataId)
        {
            entry.IsFree = true;
            if (forgets)
                entry.OwnerDataId = InvalidDataId;
            entry.Object->SetActive(false);
        }
}

void FreeSizeScrollView::AuditPool()
{
    if (Clock::RealTime() - _lastAudit <= AuditInterval)
        return;
    _lastAudit = Clock::RealTime();
    for (auto& [id, kind] : _kinds)
        std::erase_if(kind.Pool,
            [](const PoolData& entry)
            {
                if (entry.IsFree)
                    entry.Object->Destroy();
                return entry.IsFree;
            });
}

} // namespace App
