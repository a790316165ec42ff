/*
 * Adds the appeal object to the inherited icon parts, which still have to be bound through the
 * base class first.
 */
#include "camp/icons/CampTalkIcon.hpp"

#include "camp/icons/CampPotIcon.hpp"
#include "engine/ComponentClass.hpp"

namespace App
{

HOVRA_COMPONENT(CampTalkIcon)
HOVRA_COMPONENT(CampPotIcon)

void CampTalkIcon::Bind(SceneFields& fields)
{
    CampOfferIcon::Bind(fields);
    fields.Bind(NAMED(_objAppeal));
}

} // namespace App
