#include "engine/ui/RectMask.hpp"

namespace Engine
{

HOVRA_COMPONENT(RectMask)

void RectMask::Enter(CanvasState& state) { state.Clip = CanvasState::Within(state.Clip, state.OnScreen()); }

} // namespace Engine
