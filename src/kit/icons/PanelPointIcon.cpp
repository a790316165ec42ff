/*
 * Shows a character's face for panel points; a style is first resolved to its character. Either
 * way the ground and number end up hidden, so call SetBase and SetNum afterwards.
 */
#include "kit/icons/PanelPointIcon.hpp"

#include "data/master/MasterdataAccessor.hpp"
#include "records/master/player_style.hpp"

namespace App
{

HOVRA_COMPONENT(PanelPointIcon)

void PanelPointIcon::InitializeByCharaId(const Handle<SceneObject>& parent, int64_t charaId)
{
    _charaIcon->InitializeByCharaId(parent, charaId);
    SetNum(false, 0);
    SetBase(false);
}

void PanelPointIcon::InitializeByStyleId(const Handle<SceneObject>& parent, int64_t styleId)
{
    if (const auto style = Master().Get<MstPlayerStyleRecord>().Get(styleId))
        InitializeByCharaId(parent, style->CharaId);
}

} // namespace App
