/*
 * Finds the scene objects at which people stand, fades the layers that the camera comes close to,
 * and fits a flat rectangle to a camera's view. DramaPosition picks the layers and leaves the slot
 * lookup and the fading to them. DramaRectScaler works on its own rectangle and shares no state
 * with either.
 */
#include "drama/stage/DramaPosition.hpp"

#include "engine/ui/CanvasGroup.hpp"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace App
{

HOVRA_COMPONENT(DramaPosition)
HOVRA_COMPONENT(Drama3DLayer)
HOVRA_COMPONENT(DramaRectScaler)

void DramaPosition::Bind(SceneFields& fields) { fields.Bind(NAMED(_layers)); }

Handle<SceneObject> DramaPosition::GetPosition(LayerType layer, LayerPositionType position)
{
    const auto found =
        std::ranges::find_if(_layers, [layer](const auto& one) { return one && one->LayerType() == layer; });
    return found == _layers.end() ? nullptr : (*found)->GetPosition(position);
}

void DramaPosition::MakeWay(Vector3 camera)
{
    for (const auto& layer : _layers)
        if (layer)
            layer->MakeWay(camera);
}

Vector2 DramaPosition::CalcLogicalPos(LayerType layer, LayerPositionType position, Vector2 gridSize)
{
    return {gridSize.X * float(ToX(position)), gridSize.Y * float(ToY(layer))};
}

Handle<SceneObject> Drama3DLayer::GetPosition(DramaPosition::LayerPositionType position) const
{
    // A position past the end of the list gives null; a negative one turns into a huge size_t and
    // fails the same test.
    const Handle<SceneObject> anchor = size_t(position) < _positions.size() ? _positions[size_t(position)] : nullptr;
    if (anchor && !anchor->IsActiveInTree())
    {
        anchor->SetActive(true);
        // The anchor would stay unseen while its layer is off, so both are switched on.
        GetSceneObject()->SetActive(true);
    }
    return anchor;
}

void Drama3DLayer::MakeWay(Vector3 camera) const
{
    constexpr float Near = 2.5f, Far = 4.5f; // metres
    const float distance = GetTransform()->Position().Z - camera.Z;
    // At 3.5 metres the opacity is (3.5 - 2.5) / 2 = 0.5; it is 0 up to 2.5 metres and behind the
    // camera, and 1 from 4.5 on.
    if (const auto people = Get<CanvasGroup>())
        people->Opacity = std::clamp((distance - Near) / (Far - Near), 0.0f, 1.0f);
}

void DramaRectScaler::SetScale(const Camera* camera)
{
    RectTransform* rect = _rect ? _rect->GetRect() : nullptr;
    if (!camera || !rect || rect->Size.X <= 0 || rect->Size.Y <= 0)
        return;
    const float depth = std::abs(rect->Position().Z - camera->GetTransform()->Position().Z);
    const float height = 2 * depth * std::tan(camera->FieldOfView / 2 * std::numbers::pi_v<float> / 180);
    const Vector2 pixels = camera->PixelSize();
    const float x = height * pixels.X / pixels.Y / rect->Size.X;
    // A view of 16 by 9 over a rectangle of 8 by 6 gives x = 2, but y = 9 / 6 = 1.5.
    rect->SetLocalScale({x, std::min(x, height / rect->Size.Y), 1});
}

} // namespace App
