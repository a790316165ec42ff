/*
 * Draws a stamina bar over a target, coloured by whether isCool is set, with an optional number
 * beside it. It begins hidden, and nothing in the class turns it on, so its user has to do that.
 */
#include "dungeon/hud/DungeonStaminaGauge.hpp"

#include "dungeon/hud/PlaceOver.hpp"
#include "kit/marks/CombineText.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(DungeonStaminaGauge)

void DungeonStaminaGauge::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_slider, _imgGauge, _on, _off));
    fields.BindOptional(NAMED(_numText));
}

void DungeonStaminaGauge::WhenCreated()
{
    UIUtil::SetDisplay(_numText, false);
    UIUtil::SetDisplay(this, false);
}

void DungeonStaminaGauge::SetPos(const Camera* targetCamera, const SceneObject* target)
{
    PlaceOver(GetSceneObject(), targetCamera, target);
}

void DungeonStaminaGauge::SetValue(float value, bool isCool)
{
    UIUtil::SetGaugeValue(_slider, value);
    UIUtil::SetColor(_imgGauge, isCool ? _on : _off);
}

void DungeonStaminaGauge::SetNum(int num)
{
    // A count of 3 reads "3", while 1 and 0 hide the number.
    UIUtil::SetDisplay(_numText, num >= 2);
    // The label is bound as optional, so it may be missing.
    if (num >= 2 && _numText)
        _numText->SetText(std::to_string(num), true, false);
}

} // namespace App
