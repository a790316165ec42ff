// The tailor over another screen: opens on one style, and ends with it.
//   co_yield RarityBreakUtil::ShowCanvas({.Root = _root, .CanvasRoot = _canvasRoot, .StyleId = style->StyleId});
#pragma once
#include "core/App.hpp"
#include "engine/Routine.hpp"
#include "engine/SceneObject.hpp"

namespace App::RarityBreakUtil
{

struct CanvasSetting
{
    Handle<SceneObject> Root; // hidden meanwhile
    Handle<SceneObject> CanvasRoot; // above the tailor; without one it stands in the scene by itself
    int64_t StyleId = 0;
};

Routine ShowCanvas(CanvasSetting setting);
Routine TellNotEditable(); // whoever hasn't joined for good keeps their coat as it is

} // namespace App::RarityBreakUtil
