#include "wall/WallDefenseSequence.hpp"

#include "ui/UIUtil.hpp"

namespace App
{

void WallDefenseSequence::Bind(SceneFields&) {}
void WallDefenseSequence::WhenCreated() {}
void WallDefenseSequence::WhenEnabled() {}
void WallDefenseSequence::Initialize() {}
void WallDefenseSequence::RequestGetInfo() {}
void WallDefenseSequence::SetDisplayOverlayCanvas(bool enable) { UIUtil::SetDisplay(_uiOverlayCanvas, enable); }

} // namespace App
