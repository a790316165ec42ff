#pragma once
#include "pictures/Drawing.hpp"

namespace Pictures
{

// Paper that holds texts and takes taps. `ground` is "lamp", "night" or "paper", `state` "normal", "pressed",
// "disabled" or "selected"; a widget has the states that make sense for it.
void DrawButton(Drawing& drawing);
void DrawTab(Drawing& drawing);
void DrawRow(Drawing& drawing);
void DrawPanel(Drawing& drawing);
void DrawDialog(Drawing& drawing);
void DrawHeader(Drawing& drawing);
void DrawPaperSheet(Drawing& drawing); // for talk: {"radius": 8}, {"tail": "left"}
void DrawNotice(Drawing& drawing);
void DrawNamePlate(Drawing& drawing);
void DrawChoice(Drawing& drawing); // {"side": "left"}
void DrawPlate(Drawing& drawing);
void DrawField(Drawing& drawing); // to type in
void DrawGaugeBed(Drawing& drawing); // {"lean": -1} for a foe's
void DrawGaugeFill(Drawing& drawing); // {"top": "#94EAB4", "bottom": "#46B583"}
void DrawBeat(Drawing& drawing); // {"colour": "lamp"}
void DrawBadge(Drawing& drawing);
void DrawFlag(Drawing& drawing);
void DrawFrame(Drawing& drawing); // a lamp-coloured line and its halo around whatever is selected
void DrawHoles(Drawing& drawing); // a row, as long as the widget
void DrawDisc(Drawing& drawing); // under signs and numbers; {"line": "edge"}
void DrawChip(
    Drawing& drawing); // small and punched: {"top": "lampHigh", "bottom": "lampLow", "line": "#8C7A93", "halo": 0.4}
void DrawTurn(Drawing& drawing); // below a foe's face in the order of turns: it points down
void DrawBar(Drawing& drawing); // {"colour": "lamp"}, round ends, to scroll and slide
void DrawFade(Drawing& drawing); // from nothing down to ink
void DrawBlots(Drawing& drawing); // grey clouds that go on at their edges, for what burns

} // namespace Pictures
