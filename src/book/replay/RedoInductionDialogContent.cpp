/*
 * Holds just the component macro; the dialog content's methods are inline in its header.
 */
#include "book/replay/RedoInductionDialogContent.hpp"

#include "engine/ComponentClass.hpp"

namespace App
{

HOVRA_COMPONENT(RedoInductionDialogContent)

} // namespace App
