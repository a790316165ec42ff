/*
 * Registers the title component and binds the clip player its routines use.
 */
#include "results/QuestResultTitle.hpp"

#include "engine/ComponentClass.hpp"

namespace App
{

HOVRA_COMPONENT(QuestResultTitle)

void QuestResultTitle::Bind(SceneFields& fields) { fields.Bind(NAMED(_simpleAnim)); }

} // namespace App
