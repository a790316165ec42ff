/*
 * Binds the sign's image besides what its base class binds.
 */
#include "battle/hud/DangerSign.hpp"

namespace App
{

HOVRA_COMPONENT(DangerSign)

void DangerSign::Bind(SceneFields& fields)
{
    CharacterUi::Bind(fields);
    fields.Bind(NAMED(_imageBase));
}

} // namespace App
