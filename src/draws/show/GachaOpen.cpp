/*
 * Puts one unit after another on the stage, each in a production made from the template that suits
 * it. Play creates the production and its background, waits until it has run and removes it. Clean
 * can also be called from outside, to cut a presentation short.
 */
#include "draws/show/GachaOpen.hpp"

namespace App
{

HOVRA_COMPONENT(GachaOpen)

void GachaOpen::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_newStyleTemplate, _newStyleSpecialTemplate, _newSpiritTemplate, _newSpiritSpecialTemplate,
        _duplicateTemplate, _barBackgroundTemplate, _spiritBackgroundTemplate, _commonBackgroundTemplate));
}

Routine GachaOpen::Play(Ref<GachaOpenData> unit, bool lookBack)
{
    const auto production = Instantiate<GachaProduction>(GetProduction(*unit), GetSceneObject());
    // Kept as a member because Clean must find it while Play is still waiting.
    _currentProduction = production->GetSceneObject();
    Instantiate(GetBackground(*unit), production->BackgroundParent());
    co_yield production->Play(unit, lookBack);
    Clean();
}

void GachaOpen::Clean()
{
    if (_currentProduction)
        _currentProduction->Destroy();
}

const Ref<const Template>& GachaOpen::GetProduction(const GachaOpenData& unit) const
{
    // Being new is asked first: a duplicate uses one template, whatever its kind and whether or
    // not it is featured.
    if (!unit.IsNew)
        return _duplicateTemplate;
    if (unit.IsStyle())
        return unit.IsPickup ? _newStyleSpecialTemplate : _newStyleTemplate;
    return unit.IsPickup ? _newSpiritSpecialTemplate : _newSpiritTemplate;
}

const Ref<const Template>& GachaOpen::GetBackground(const GachaOpenData& unit) const
{
    // Without a display type all units share the common background; otherwise the kind of unit
    // decides.
    if (DisplayType == MstGachaDisplayTypeEnum::None)
        return _commonBackgroundTemplate;
    return unit.IsStyle() ? _barBackgroundTemplate : _spiritBackgroundTemplate;
}

} // namespace App
