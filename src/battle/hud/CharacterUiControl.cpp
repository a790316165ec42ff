#include "battle/hud/CharacterUiControl.hpp"

#include "battle/hud/EntityStatusBar.hpp"
#include "engine/camera/Camera.hpp"
#include "engine/Clock.hpp"
#include "engine/draw/Window.hpp"
#include "engine/ui/Canvas.hpp"

#include <algorithm>
#include <ranges>
#include <utility>

namespace App
{

HOVRA_COMPONENT(CharacterUiControl)

namespace
{

// A name whose owner stands at the window's edge moves inwards until all of it can be read.
void KeepInside(EntityStatusBar* bar, Rect& place)
{
    constexpr float Margin = 12;
    const SceneObject* group = bar->GetSceneObject()->Parent();
    const float left = Canvas::ToLocal(group, {}).X, right = Canvas::ToLocal(group, Window::Size()).X;
    const float middle = place.Centre().X, from = place.X;
    if (middle > left && middle < right)
        place.X = std::max(std::min(from, right - Margin - place.Width), left + Margin);
    bar->Offset2D.X = place.X - from;
}

} // namespace

int CharacterUiControl::CompareCameraDistance(const Entry& a, const Entry& b)
{
    const bool isDead = IsNullOrDead(a.Figure), isOtherDead = IsNullOrDead(b.Figure);
    if (isDead || isOtherDead)
        return int(isDead) - int(isOtherDead);
    const Camera* camera = CharacterUi::WorldCamera();
    if (!camera)
        return 0;
    const Vector3 eye = camera->GetTransform()->Position();
    const auto distance = [eye](const EntityActor& figure)
    {
        const Vector3 way = figure.GetTransform()->Position() - eye;
        return Vector3::Dot(way, way);
    };
    return int(distance(*b.Figure.operator->()) - distance(*a.Figure.operator->()));
}

void CharacterUiControl::EachFrame()
{
    SortMarks();
    PartNames();
}

// Almost equal distances count as equal, which no std::sort stands; from one frame to the next hardly any pair changes.
void CharacterUiControl::SortMarks()
{
    for (size_t i = 1; i < _list.size(); ++i)
        for (size_t at = i; at > 0 && CompareCameraDistance(_list[at - 1], _list[at]) > 0; --at)
            std::swap(_list[at - 1], _list[at]);
    for (size_t i = 0; i < _list.size(); ++i)
        if (SceneObject* group = _list[i].CharacterUi; group && group->SiblingIndex() != int(i))
            group->SetSiblingIndex(int(i));
}

Rect CharacterUiControl::GetKeptFree(const SceneObject* place, const SceneObject* group)
{
    const Rect own = place->GetRect()->GetRect();
    const auto toGroup = [&](Vector2 corner) { return Canvas::ToLocal(group, Canvas::ToScreen(place, corner)); };
    const Vector2 from = toGroup({own.X, own.Y}), to = toGroup({own.X + own.Width, own.Y + own.Height});
    return {from.X, from.Y, to.X - from.X, to.Y - from.Y};
}

// The target's name stays where it is, then those of nearer foes. Others glide above or below them.
void CharacterUiControl::PartNames()
{
    std::vector<EntityStatusBar*> bars;
    for (const Entry& entry : _list | std::views::reverse)
        if (const SceneObject* group = entry.CharacterUi)
            if (const auto bar = group->GetInChildren<EntityStatusBar>(); bar && bar->GetFreePlace().Width > 0)
                bars.push_back(bar);
    std::ranges::stable_partition(bars, &EntityStatusBar::IsActiveTarget);

    const auto isApart = [](const Rect& a, const Rect& b)
    { return a.X >= b.X + b.Width || b.X >= a.X + a.Width || a.Y >= b.Y + b.Height || b.Y >= a.Y + a.Height; };
    std::vector<Rect> taken;
    for (EntityStatusBar* bar : bars)
    {
        Rect place = bar->GetFreePlace();
        KeepInside(bar, place);
        const float foot = place.Y;
        float& shift = bar->Offset2D.Y;
        for (const SceneObject* covered : _keptFree)
            if (covered->IsActiveInTree())
                if (const Rect free = GetKeptFree(covered, bar->GetSceneObject()->Parent()); !isApart(place, free))
                    place.Y = free.Y - place.Height;
        for (const Rect& other : taken)
        {
            const bool isAbove = shift != 0 ? shift > 0 : place.Centre().Y >= other.Centre().Y; // and no jumping about
            if (!isApart(place, other))
                place.Y = isAbove ? other.Y + other.Height : other.Y - place.Height;
        }
        taken.push_back(place);
        const float way = place.Y - foot - shift;
        shift = std::abs(way) < 0.5f ? place.Y - foot : shift + way * std::min(1.0f, 8 * Clock::DeltaTime());
    }
}

} // namespace App
