/*
 * Reads a cut scene's two optional fields and hangs its overlay on the fight's UI canvas; without
 * an overlay or a canvas nothing is moved.
 */
#include "battle/productions/BattleCutScene.hpp"

#include "battle/world/BattleCore.hpp"

namespace App
{

void BattleCutScene::Bind(SceneFields& fields) { fields.BindOptional(NAMED(_director, _uiRoot)); }

void BattleCutScene::LayOver() const
{
    SceneObject* const canvas = BattleCore::Instance()->UiCanvas();
    if (!_uiRoot || !canvas)
        return;
    _uiRoot->SetParent(canvas, false);
    RectTransform* place = _uiRoot->MakeRect();
    place->AnchoredPosition = place->Size = {}; // all of it
}

} // namespace App
