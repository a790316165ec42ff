/*
 * Applies the component macro to AgreementDialogContent, in one source file.
 */
#include "title/AgreementDialogContent.hpp"

#include "engine/ComponentClass.hpp"

namespace App
{

HOVRA_COMPONENT(AgreementDialogContent)

} // namespace App
