#pragma once
#include "engine/Component.hpp"
#include "engine/draw/DrawTarget.hpp"
#include "engine/draw/Painter.hpp"
#include "engine/SceneFields.hpp"
#include "engine/space/SpacePainter.hpp"

namespace Engine
{

// Shows what stands in space, from where its object stands and the way it looks. Screen cameras draw before the
// canvases; those with a target draw into that one.
class Camera final : public Component
{
public:
    float FieldOfView = 40; // upright, in degrees
    float Near = 0.3f, Far = 200;
    float FlatHeight = 0; // above 0: without perspective, that many metres high
    uint32_t Layers = 0x7FFFFFFF; // a bit for each layer that it shows; the last one is a stage of its own
    int Order = 0; // later ones draw over earlier ones
    bool IsOverlay = false; // draws only in another camera's stack, over what is there
    std::vector<Handle<Camera>> Stack; // overlays, the last one on top
    Colour Background = Colour::Of(0x102337);
    std::string Backdrop; // a picture far behind everything, turning with the camera
    std::shared_ptr<DrawTarget> Target; // none: the screen
    bool HasPostProcessing = false; // what Volumes say changes its picture
    bool AllowsMultiSampling = true; // in targets made for it

    bool DrawsToScreen() const { return !Target && !IsOverlay; }
    Vector2 PixelSize() const;
    void DrawNow(); // into its target, whether or not it is shown

    // Pixels from the lower left; Z is the depth in metres along the camera's way, below 0 behind it.
    Vector3 ToScreen(Vector3 world) const;
    Vector3 ToWorld(Vector3 screen) const;
    Vector3 WayThrough(Vector2 pixel) const; // of length 1, from the camera (or its plane, without perspective)

    static const std::vector<Camera*>& All() { return _all; } // that are shown
    static Camera* Main(); // the uppermost that draws to the screen; null when none does
    static void DrawTargets(Painter& painter);
    static void DrawScreen(Painter& painter); // the painter has begun
    static void Forget(); // what was made for drawing

    static inline SpacePainter::Costs LastCosts; // of all cameras of the last frame

private:
    void Bind(SceneFields& fields) override;
    void WhenEnabled() override { _all.push_back(this); }
    void WhenDisabled() override { std::erase(_all, this); }

    Matrix View() const; // from the world to the camera
    Matrix Lens(Vector2 pixels) const;
    bool Sees(const MeshRenderer& renderer, const Matrix& view, float aspect) const;
    void Draw(Painter& painter, bool isFirst);
    void DrawBackdrop(Painter& painter) const;
    void DrawSpace(Painter& painter, Vector2 pixels, int samples);
    void DrawSolid(const Matrix& view, Vector2 pixels, int samples);

    static std::vector<Camera*> Sorted();
    static inline std::vector<Camera*> _all;
    static inline std::unique_ptr<SpacePainter> _space;
    static inline std::unique_ptr<DrawTarget> _smooth; // the screen's, at another quality than the canvas
};

} // namespace Engine
