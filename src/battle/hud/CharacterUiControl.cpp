#include "battle/hud/CharacterUiControl.hpp"

#include "battle/hud/EntityStatusBar.hpp"
#include "engine/camera/Camera.hpp"
#include "engine/Clock.hpp"
#include "engine/draw/Window.hpp"
#include "engine/ui/Canvas.hpp"

#include <algorithm>
#include <cmath>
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

bool IsApart(const Rect& a, const Rect& b)
{
    constexpr float Touch = 0.1f;
    return a.X + Touch >= b.X + b.Width || b.X + Touch >= a.X + a.Width || a.Y + Touch >= b.Y + b.Height
        || b.Y + Touch >= a.Y + a.Height;
}

// How far a name goes up or down to the nearest height at which nothing covers it: rather up, for below are the
// figures. It stays on the side where it is until the other one is clearly nearer: no jumping about.
float FindFreeWay(const Rect& place, const float shift, const std::vector<Rect>& taken)
{
    constexpr float Nearer = 40, Below = 3;
    std::vector<float> ways{0};
    for (const Rect& other : taken)
    {
        ways.push_back(other.Y + other.Height - place.Y);
        ways.push_back(other.Y - place.Height - place.Y);
    }
    const auto cost = [shift](const float way)
    { return std::abs(way) * (way < 0 ? Below : 1) + (way * shift < 0 ? Nearer : 0); };
    std::ranges::stable_sort(ways, {}, cost);
    const auto isFree = [&](const float way)
    {
        const Rect there{place.X, place.Y + way, place.Width, place.Height};
        return std::ranges::all_of(taken, [&there](const Rect& other) { return IsApart(there, other); });
    };
    return *std::ranges::find_if(ways, isFree); // below all of them it always is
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
    return int(distance(*b.Figure) - distance(*a.Figure));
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

    constexpr float Endless = 10000;
    std::vector<Rect> names;
    for (EntityStatusBar* bar : bars)
    {
        Rect place = bar->GetFreePlace();
        KeepInside(bar, place);
        float& shift = bar->Offset2D.Y;
        std::vector<Rect> taken = names;
        for (const SceneObject* covered : _keptFree)
            if (covered->IsActiveInTree())
            {
                taken.push_back(GetKeptFree(covered, bar->GetSceneObject()->Parent()));
                taken.back().Height += Endless; // it hangs from the window's top, and no name goes beyond
            }
        for (const SceneObject* note : _notes)
            if (note->IsActiveInTree())
                taken.push_back(GetKeptFree(note, bar->GetSceneObject()->Parent()));
        const float wanted = FindFreeWay(place, shift, taken), way = wanted - shift;
        place.Y += wanted;
        names.push_back(place);
        shift = std::abs(way) < 0.5f ? wanted : shift + way * std::min(1.0f, 8 * Clock::DeltaTime());
    }
}

} // namespace App
