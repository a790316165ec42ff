/*
 * Sets the sort order of a background's canvas, where there is one, and can hide its particles.
 */
#include "kit/marks/CommonBackground.hpp"

#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(CommonBackground)

void CommonBackground::SetSortOrder(int order)
{
    if (_canvas)
        _canvas->Order = order;
}

void CommonBackground::HideParticle() { UIUtil::SetDisplay(_objParticle, false); }

} // namespace App
