#pragma once
#include "book/VarnelCanvas.hpp"

// The record book over another screen, until the player closes it.
namespace App::VarnelUtil
{

struct CanvasSetting
{
    Handle<SceneObject> Parent; // shown again when the player is through with somebody's stories
    Handle<SceneObject> Root; // hidden meanwhile
    Handle<SceneObject> CanvasRoot; // below which the book opens; none: in the active scene
    VarnelCanvas::Setting Canvas;
};
Routine ShowCanvas(CanvasSetting setting);

} // namespace App::VarnelUtil
