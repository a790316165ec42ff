#pragma once
#include "pictures/Drawing.hpp"

namespace Pictures
{

// Salvage: {"gear": "sword", "id": 1000, "rarity": 1}. The id picks metal, grip, inlay, holes and cut; "metal", "grip",
// "inlay" (colours), "element" and "variant" (from 0) say otherwise.
void DrawGear(Drawing& drawing);

// Glims and trinkets: {"from": "glims", "what": "stove", "colours": {"body": "#B0663A", "trim": "#E8A04A"}}.
void DrawThing(Drawing& drawing);
void DrawThing(Canvas& canvas, const Value& shapes, const Value& wish, const Matrix& place); // around (0, 0)

void DrawFoe(Drawing& drawing); // its square portrait: {"foe": "crab"}
void DrawBeast(Drawing& drawing); // the same without a ground; {"from": "folk", "foe": "tuck"} for who is no foe

void DrawBeast(Drawing& drawing, const Matrix& place); // 200 wide and high where nothing scales it

void DrawCard(Drawing& drawing); // what lies below a card's picture: {"rarity": 3}
void DrawCardFrame(Drawing& drawing); // what lies above it, with that many buttons on its foot
void DrawMember(Drawing& drawing); // frame of a member's card

} // namespace Pictures
