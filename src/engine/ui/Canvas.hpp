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

    static void PaintAll(Painter& painter);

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
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(Order)); }
    void WhenCreated() override;
    void WhenEnabled() override;
    void WhenDisabled() override;
    void Fit(); // takes the screen's size

    static std::vector<Canvas*> Sorted();
    static inline std::vector<Canvas*> _all;
};

} // namespace Engine
