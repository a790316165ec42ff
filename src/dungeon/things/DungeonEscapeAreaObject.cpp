/*
 * Holds only the component macro; the class's one method is in its header.
 */
#include "dungeon/things/DungeonEscapeAreaObject.hpp"

namespace App
{

HOVRA_COMPONENT(DungeonEscapeAreaObject)

} // namespace App
