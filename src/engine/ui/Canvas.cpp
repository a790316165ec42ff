#include "engine/ui/Canvas.hpp"

#include "engine/draw/Window.hpp"

#include <algorithm>

namespace Engine
{

HOVRA_COMPONENT(Canvas)

namespace
{

Affine Turned(const Transform& transform, Vector2 place)
{
    const Quaternion turn = transform.LocalRotation();
    const Vector3 scale = transform.LocalScale();
    if (turn == Quaternion())
        return {scale.X, 0, 0, scale.Y, place.X, place.Y};
    return Affine::Of(Matrix::Place(place, turn, scale));
}

// The state of an object below one whose state is known.
CanvasState StateOf(const SceneObject* object, const CanvasState& parent)
{
    CanvasState state = parent;
    if (const RectTransform* rect = object->GetRect())
    {
        state.Area = rect->RectIn(parent.Area);
        state.Place = parent.Place * Turned(*rect, rect->PivotIn(parent.Area));
    }
    else
    {
        state.Area = {};
        state.Place = parent.Place * Turned(*object->GetTransform(), Vector2(object->GetTransform()->LocalPosition()));
    }
    for (Component* component : object->Components())
        if (component->IsCanvasElement() && component->IsActiveAndEnabled())
            static_cast<CanvasElement*>(component)->Enter(state);
    return state;
}

CanvasState Screen()
{
    const Vector2 size = Window::Size();
    const float scale = Canvas::Scale();
    return {.Place = {scale, 0, 0, scale, size.X / 2, size.Y / 2},
        .Area = {-size.X / scale / 2, -size.Y / scale / 2, size.X / scale, size.Y / scale}};
}

// From the screen down to the object.
CanvasState Chain(const SceneObject* object) { return object ? StateOf(object, Chain(object->Parent())) : Screen(); }

template <class F>
void Walk(const SceneObject* object, const CanvasState& parent, F&& visit)
{
    if (!object->IsActive() || (object->Parent() && object->Get<Canvas>()))
        return; // a canvas within another is painted in its own turn
    const CanvasState state = StateOf(object, parent);
    visit(object, state);
    for (const SceneObject* child : object->Children())
        Walk(child, state, visit);
}

// A canvas within another lies above it, also above what cuts that one off.
CanvasState RootState(const SceneObject* root)
{
    CanvasState around = Chain(root->Parent());
    around.Clip = around.TouchClip = std::nullopt;
    return StateOf(root, around);
}

template <class F>
void WalkCanvas(const Canvas* canvas, F&& visit)
{
    const SceneObject* root = canvas->GetSceneObject();
    CanvasState state = canvas->IsInSpace ? CanvasState{.Area = canvas->GetRect()->GetRect()} : RootState(root);
    if (canvas->IsInSpace)
        for (Component* component : root->Components())
            if (component->IsCanvasElement() && component->IsActiveAndEnabled())
                static_cast<CanvasElement*>(component)->Enter(state);
    visit(root, state);
    for (const SceneObject* child : root->Children())
        Walk(child, state, visit);
}

void PaintBent(Painter& painter, const SceneObject* object, CanvasElement& graphic, const CanvasState& state)
{
    static std::vector<PaintQuad> quads; // keeps its room
    CanvasState alone = state;
    alone.Tint = alone.GroupTint = {};
    painter.KeepIn(&quads);
    graphic.Paint(painter, alone);
    painter.KeepIn(nullptr);
    if (quads.empty())
        return;

    const auto eachCorner = [](auto change)
    {
        for (PaintQuad& quad : quads)
            for (PaintQuad::Corner& corner : quad.Corners)
                change(corner);
    };
    eachCorner([back = state.Place.Inverse()](PaintQuad::Corner& corner) { corner.Place = back * corner.Place; });
    for (Component* component : object->Components())
        if (component->IsCanvasElement() && component->IsActiveAndEnabled())
            if (auto* element = static_cast<CanvasElement*>(component); element->Bends())
                element->Bend(quads, state);
    eachCorner(
        [&state, tint = state.Tint * state.GroupTint](PaintQuad::Corner& corner)
        {
            corner.Place = state.Place * corner.Place;
            corner.Tint = corner.Tint * tint;
        });
    for (const PaintQuad& quad : quads)
        painter.Add(quad);
    quads.clear();
}

} // namespace

float Canvas::Scale()
{
    const Vector2 share = Window::Size() * Vector2{1 / ReferenceSize.X, 1 / ReferenceSize.Y};
    return std::max(std::min(share.X, share.Y), 0.01f);
}

void Canvas::WhenCreated()
{
    GetSceneObject()->MakeRect();
    Fit();
}

void Canvas::WhenEnabled()
{
    _all.push_back(this);
    Fit();
}

void Canvas::WhenDisabled() { std::erase(_all, this); }

void Canvas::Fit()
{
    if (IsInSpace || (GetSceneObject()->Parent() && GetSceneObject()->Parent()->GetRect()))
        return;
    RectTransform* rect = GetRect();
    rect->Size = Window::Size() / Scale();
    rect->SetAnchors({0.5f, 0.5f}, {0.5f, 0.5f});
}

std::vector<Canvas*> Canvas::Sorted()
{
    std::vector<Canvas*> sorted;
    std::copy_if(_all.begin(), _all.end(), std::back_inserter(sorted), [](const Canvas* c) { return !c->IsInSpace; });
    std::stable_sort(
        sorted.begin(), sorted.end(), [](const Canvas* a, const Canvas* b) { return a->Order < b->Order; });
    return sorted;
}

void Canvas::PaintAll(Painter& painter)
{
    for (Canvas* canvas : Sorted())
    {
        canvas->Fit();
        canvas->Paint(painter);
    }
}

void Canvas::PaintInSpace(Painter& painter, const Matrix& toScreen, Vector3 eye, uint32_t layers)
{
    std::vector<std::pair<float, const Canvas*>> seen;
    for (const Canvas* canvas : _all)
        if (canvas->IsInSpace && layers >> canvas->GetSceneObject()->Layer & 1)
            seen.emplace_back((canvas->GetTransform()->Position() - eye).Length(), canvas);
    std::stable_sort(seen.begin(), seen.end(), [](const auto& a, const auto& b)
        { return a.second->Order != b.second->Order ? a.second->Order < b.second->Order : a.first > b.first; });
    for (const auto& [distance, canvas] : seen)
    {
        painter.SetPlane(toScreen * canvas->GetTransform()->World());
        canvas->Paint(painter);
    }
}

void Canvas::Paint(Painter& painter) const
{
    WalkCanvas(this,
        [this, &painter](const SceneObject* object, const CanvasState& state)
        {
            if (state.Tint.A <= 0)
                return;
            PaintLook look;
            if (!IsInSpace)
                painter.SetClip(state.Clip);
            else if (state.Clip) // a turned one can't be clipped by the screen's pixels
            {
                const Vector2 half = state.Clip->Size() / 2, centre = state.Clip->Centre();
                const Vector2 scale{1 / std::max(half.X, 0.01f), 1 / std::max(half.Y, 0.01f)};
                look.Soft = {.Shift = -centre * scale, .Scale = scale, .Edge = half};
            }
            bool isBent = false;
            for (const Component* component : object->Components())
                if (component->IsCanvasElement() && component->IsActiveAndEnabled())
                {
                    const auto* element = static_cast<const CanvasElement*>(component);
                    element->Decorate(look, state);
                    isBent = isBent || element->Bends();
                }
            painter.SetLook(look);
            for (Component* component : object->Components())
                if (component->IsCanvasElement() && component->IsActiveAndEnabled())
                {
                    auto* element = static_cast<CanvasElement*>(component);
                    if (isBent)
                        PaintBent(painter, object, *element, state);
                    else
                        element->Paint(painter, state);
                }
        });
}

Canvas::Hit Canvas::Find(Vector2 pixel)
{
    Hit hit;
    for (Canvas* canvas : Sorted())
    {
        canvas->Fit(); // the window may have changed since the last picture
        WalkCanvas(canvas,
            [&](const SceneObject* object, const CanvasState& state)
            {
                if (!state.TakesTouches || (state.Clip && !state.Clip->Contains(pixel))
                    || (state.TouchClip && !state.TouchClip->Contains(pixel)))
                    return;
                const Vector2 local = state.Place.Inverse() * pixel;
                for (const Component* component : object->Components())
                    if (component->IsCanvasElement() && component->IsActiveAndEnabled()
                        && static_cast<const CanvasElement*>(component)->IsHit(local, state.Area))
                        hit = {const_cast<SceneObject*>(object), state.IsInteractable};
            });
    }
    return hit;
}

Vector2 Canvas::ToLocal(const SceneObject* object, Vector2 pixel) { return Chain(object).Place.Inverse() * pixel; }
Vector2 Canvas::ToScreen(const SceneObject* object, Vector2 local) { return Chain(object).Place * local; }
bool Canvas::IsInteractable(const SceneObject* object) { return Chain(object).IsInteractable; }

} // namespace Engine
