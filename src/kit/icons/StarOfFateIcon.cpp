/*
 * Shows the face that goes with a style, without number or base.
 */
#include "kit/icons/StarOfFateIcon.hpp"

#include "data/master/MasterdataAccessor.hpp"
#include "records/master/player_style.hpp"

namespace App
{

HOVRA_COMPONENT(StarOfFateIcon)

void StarOfFateIcon::Initialize(const Handle<SceneObject>& parent, int64_t styleId)
{
    // A style without a row leaves the icon as it was, number and base included.
    if (!Master().Get<MstPlayerStyleRecord>().Get(styleId))
        return;
    _charaIcon->InitializeByStyleId(parent, styleId);
    SetBase(false);
    SetNum(false, 0);
}

} // namespace App
