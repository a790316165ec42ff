#pragma once
#include "core/QelComponent.hpp"
#include "engine/camera/Camera.hpp"
#include "engine/ui/Canvas.hpp"

namespace App
{

class DungeonAdvLoading;

// What stands in the scene of a run, and where new things go.
class DungeonBasicRoot final : public QelComponent
{
public:
    Handle<SceneObject> PlayerRoot, EnemyRoot, ObjectRoot, EffectRoot, MiniMapRoot, EncountRoot;
    Handle<SceneObject> VarnelRoot, CutInRoot, WindowRoot; // the record book, panels, windows
    Handle<SceneObject> DisplayRoot; // all that stands in space
    Handle<SceneObject> CanvasRoot;
    Handle<Camera> MainCamera, UICamera;
    Handle<Canvas> UICanvas, UICameraCanvas;
    Handle<SceneObject> ScreenBg; // covers the screen
    Handle<DungeonAdvLoading> AdvLoading;
    Handle<SceneObject> TransformUICamaraCanvasSafeAreaBack;

private:
    void Bind(SceneFields& fields) override;
};

} // namespace App
