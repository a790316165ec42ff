#include "engine/ui/Layout.hpp"

#include "engine/FrameLoop.hpp"

#include <algorithm>

namespace Engine
{

HOVRA_COMPONENT(LayoutElement)
HOVRA_COMPONENT(LineLayout)
HOVRA_COMPONENT(GridLayout)

namespace
{

int DepthOf(const SceneObject* object)
{
    int depth = 0;
    for (; object; object = object->Parent())
        ++depth;
    return depth;
}

} // namespace

void LayoutGroup::Start() { FrameLoop::AddStep(FrameLoop::Phase::Layout, &LayoutGroup::ArrangeAll); }

void LayoutGroup::ArrangeBelow(const SceneObject* root)
{
    // The innermost say how large they are before the outer ones share out the room.
    std::vector<std::pair<int, LayoutGroup*>> groups;
    for (LayoutGroup* group : _all)
        if (!root || group->GetSceneObject()->IsBelow(root))
            groups.emplace_back(DepthOf(group->GetSceneObject()), group);
    std::stable_sort(groups.begin(), groups.end(), [](const auto& a, const auto& b) { return a.first > b.first; });
    const auto measure = [&groups]
    {
        std::vector<Vector2> sizes;
        for (const auto& [depth, group] : groups)
            for (const SceneObject* child : group->GetSceneObject()->Children())
                if (const RectTransform* rect = child->GetRect())
                    sizes.push_back(rect->GetRect().Size());
        return sizes;
    };
    constexpr int MostRounds = 3;
    std::vector<Vector2> sizes = measure();
    bool isSettled = false;
    for (int round = 0; round < MostRounds && !isSettled; ++round)
    {
        for (const auto& [depth, group] : groups)
        {
            if (!group->FitsWidth && !group->FitsHeight)
                continue;
            const Vector2 wanted = group->PreferredSize();
            if (group->FitsWidth)
                group->GetRect()->SetWidth(wanted.X);
            if (group->FitsHeight)
                group->GetRect()->SetHeight(wanted.Y);
        }
        for (auto i = groups.rbegin(); i != groups.rend(); ++i)
            i->second->Arrange(); // a text that gets another width has another height in the next round
        const std::vector<Vector2> before = std::exchange(sizes, measure());
        isSettled = sizes == before;
    }
}

void LayoutGroup::Bind(SceneFields& fields)
{
    fields.Bind(
        NAMED(PaddingLeft, PaddingRight, PaddingTop, PaddingBottom, Spacing, ChildAnchor, FitsWidth, FitsHeight));
}

std::vector<SceneObject*> LayoutGroup::Members() const
{
    std::vector<SceneObject*> members;
    for (SceneObject* child : GetSceneObject()->Children())
        if (const LayoutElement* element = child->Get<LayoutElement>();
            child->IsActive() && child->GetRect() && !(element && element->IsIgnored))
            members.push_back(child);
    return members;
}

Vector2 LayoutGroup::PreferredSize(const SceneObject* object)
{
    Vector2 size = object->GetRect()->GetRect().Size();
    if (const LayoutGroup* group = object->Get<LayoutGroup>())
        size = group->PreferredSize();
    else if (const Graphic* graphic = object->Get<Graphic>(); graphic && graphic->PreferredSize() != Vector2())
        size = graphic->PreferredSize();
    if (const LayoutElement* element = object->Get<LayoutElement>())
        size = {element->Preferred.X >= 0 ? element->Preferred.X : size.X,
            element->Preferred.Y >= 0 ? element->Preferred.Y : size.Y};
    return size;
}

void LayoutGroup::Place(SceneObject* child, Rect area)
{
    RectTransform* rect = child->GetRect();
    const Vector2 position{area.X + rect->Pivot.X * area.Width, -area.Y - (1 - rect->Pivot.Y) * area.Height};
    rect->SetAnchors({0, 1}, {0, 1});
    rect->Size = area.Size();
    rect->AnchoredPosition = position;
}

void LineLayout::Bind(SceneFields& fields)
{
    LayoutGroup::Bind(fields);
    fields.Bind(NAMED(IsVertical, ControlsWidth, ControlsHeight, ExpandsWidth, ExpandsHeight));
}

Vector2 LineLayout::SizeOf(const SceneObject* child) const
{
    const Vector2 own = child->GetRect()->GetRect().Size();
    if (!ControlsWidth && !ControlsHeight)
        return own;
    const Vector2 wanted = LayoutGroup::PreferredSize(child);
    return {ControlsWidth ? wanted.X : own.X, ControlsHeight ? wanted.Y : own.Y};
}

Vector2 LineLayout::PreferredSize() const
{
    Vector2 sum;
    const auto members = Members();
    for (const SceneObject* child : members)
    {
        const Vector2 size = SizeOf(child);
        sum = IsVertical ? Vector2{std::max(sum.X, size.X), sum.Y + size.Y + Spacing.Y}
                         : Vector2{sum.X + size.X + Spacing.X, std::max(sum.Y, size.Y)};
    }
    if (!members.empty())
        sum -= IsVertical ? Vector2{0, Spacing.Y} : Vector2{Spacing.X, 0};
    return sum + Vector2{PaddingLeft + PaddingRight, PaddingTop + PaddingBottom};
}

void LineLayout::Arrange()
{
    const auto members = Members();
    const Vector2 room = GetRect()->GetRect().Size() - Vector2{PaddingLeft + PaddingRight, PaddingTop + PaddingBottom};
    const Vector2 wanted = PreferredSize() - Vector2{PaddingLeft + PaddingRight, PaddingTop + PaddingBottom};
    const float left = std::max(0.0f, IsVertical ? room.Y - wanted.Y : room.X - wanted.X);

    float shares = 0;
    for (const SceneObject* child : members)
        if (const LayoutElement* element = child->Get<LayoutElement>())
            shares += IsVertical ? element->Flexible.Y : element->Flexible.X;
    const bool expands = IsVertical ? ExpandsHeight : ExpandsWidth;
    const float extra = shares > 0 || members.empty() ? 0 : expands ? left / float(members.size()) : 0;

    float pen = shares > 0 || expands ? 0 : left * (IsVertical ? 1 - ChildAnchor.Y : ChildAnchor.X);
    for (SceneObject* child : members)
    {
        Vector2 size = SizeOf(child);
        float& along = IsVertical ? size.Y : size.X;
        if (const LayoutElement* element = child->Get<LayoutElement>(); element && shares > 0)
            along += left * (IsVertical ? element->Flexible.Y : element->Flexible.X) / shares;
        along += extra;
        if (IsVertical ? ExpandsWidth : ExpandsHeight)
            (IsVertical ? size.X : size.Y) = IsVertical ? room.X : room.Y;
        const float across = IsVertical ? (room.X - size.X) * ChildAnchor.X : (room.Y - size.Y) * (1 - ChildAnchor.Y);
        Place(child,
            {PaddingLeft + (IsVertical ? across : pen), PaddingTop + (IsVertical ? pen : across), size.X, size.Y});
        pen += along + (IsVertical ? Spacing.Y : Spacing.X);
    }
}

void GridLayout::Bind(SceneFields& fields)
{
    LayoutGroup::Bind(fields);
    fields.Bind(NAMED(CellSize, Columns));
}

int GridLayout::ColumnCount() const
{
    if (Columns > 0)
        return Columns;
    const float room = GetRect()->GetRect().Width - PaddingLeft - PaddingRight + Spacing.X;
    return std::max(1, int((room + 0.01f) / std::max(1.0f, CellSize.X + Spacing.X)));
}

Vector2 GridLayout::PreferredSize() const
{
    const int count = int(Members().size()), columns = ColumnCount(), rows = (count + columns - 1) / columns;
    const Vector2 cell = CellSize + Spacing;
    return Vector2{float(std::min(count, columns)) * cell.X, float(rows) * cell.Y} - (count ? Spacing : Vector2())
        + Vector2{PaddingLeft + PaddingRight, PaddingTop + PaddingBottom};
}

void GridLayout::Arrange()
{
    const int columns = ColumnCount();
    const Vector2 cell = CellSize + Spacing, free = GetRect()->GetRect().Size() - PreferredSize();
    const Vector2 start{PaddingLeft + std::max(0.0f, free.X) * ChildAnchor.X,
        PaddingTop + std::max(0.0f, free.Y) * (1 - ChildAnchor.Y)};
    int index = 0;
    for (SceneObject* child : Members())
    {
        Place(child,
            {start.X + float(index % columns) * cell.X, start.Y + float(index / columns) * cell.Y, CellSize.X,
                CellSize.Y});
        ++index;
    }
}

} // namespace Engine
