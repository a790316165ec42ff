#pragma once
#include "engine/ui/CanvasElement.hpp"

namespace Engine
{

// The root of what lies flat on the screen: 1440 × 720 units in its middle, more where the screen is longer. Canvases
// with a higher order lie above.
class Canvas : public Component
{
public:
    static constexpr Vector2 ReferenceSize{1440, 720};

    int Order = 0;
    bool IsInSpace = false; // a flat picture there, a unit its scale long; cameras draw it, touches don't reach it

    static void PaintAll(Painter& painter);
    static void PaintInSpace(Painter& painter, const Matrix& toScreen, Vector3 eye, uint32_t layers);

    struct Hit
    {
        Handle<SceneObject> Object;
        bool IsInteractable = true;
    };
    static Hit Find(Vector2 pixel); // the topmost thing there that takes touches

    static float Scale(); // pixels a unit
    // A place on the screen, seen from the object's pivot.
    static Vector2 ToLocal(const SceneObject* object, Vector2 pixel);
    static Vector2 ToScreen(const SceneObject* object, Vector2 local = {});
    static bool IsInteractable(const SceneObject* object); // as the groups around it say

private:
    void Bind(SceneFields& fields) override
    {
        fields.Bind(NAMED(Order));
        fields.BindOptional(NAMED(IsInSpace));
    }
    void WhenCreated() override;
    void WhenEnabled() override;
    void WhenDisabled() override;
    void Fit(); // takes the screen's size

    static std::vector<Canvas*> Sorted();
    void Paint(Painter& painter) const;
    static inline std::vector<Canvas*> _all;
};

} // namespace Engine
