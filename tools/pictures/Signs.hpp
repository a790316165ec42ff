#pragma once
#include "pictures/Drawing.hpp"

namespace Pictures
{

void DrawIcon(Drawing& drawing); // {"icon": "menu"}, white, to be tinted
void DrawToken(Drawing& drawing); // the same cut from coloured paper: {"icon": "pearl", "colour": "paper"}
void DrawEmblem(Drawing& drawing); // {"element": "fire"}
void DrawLogo(Drawing& drawing); // the game's name
void DrawWave(Drawing& drawing); // one sheet of sea: {"colour": "#2F8592", "width": 90, "sag": 12}

} // namespace Pictures
