/*
 * Copies a look to a label, makes lasting copies of built-in templates and colours graphics from a
 * palette.
 */
#include "ui/containers/Containers.hpp"

#include "engine/assets/BuiltInAssets.hpp"
#include "engine/Scene.hpp"
#include "engine/Template.hpp"

namespace App
{

HOVRA_COMPONENT(ColorContainer)
HOVRA_COMPONENT(HdrColorContainer)
HOVRA_COMPONENT(GradientContainer)
HOVRA_COMPONENT(MaterialContainer)
HOVRA_COMPONENT(SpriteContainer)
HOVRA_COMPONENT(PrefabSet)
HOVRA_COMPONENT(ColorContainerList)
HOVRA_COMPONENT(HdrColorContainerList)
HOVRA_COMPONENT(ColorSettings)
HOVRA_COMPONENT(QelUIColorExchange)

void FontMaterial::ApplyTo(Label* label) const
{
    if (!label)
        return;
    label->Tint = Tint;
    label->RimTint = RimTint;
    label->Rim = Rim;
}

// Only the first asset counts, and it has to be a Template. KeepBuiltIn holds on to the result and
// asks again if it was null.
SceneObject* MakeForever(const std::string& templateName)
{
    const std::vector<Asset> assets = LoadBuiltIn(templateName);
    const auto source = assets.empty() ? nullptr : assets.front().As<Template>();
    if (!source)
        return nullptr;
    SceneObject* object = Instantiate(source);
    Scene::KeepForever(object);
    return object;
}

// An index out of range still changes the graphic: it gets the default colour, as the container
// returns T{} for it.
void QelUIColorExchange::ChangeColor(int index)
{
    if (Graphic* graphic = Get<Graphic>(); graphic && _container)
        graphic->Tint = _container->GetColor(index);
}

// An unknown name gives the default colour too.
void QelUIColorExchange::ChangeColor(std::string_view colorName)
{
    if (Graphic* graphic = Get<Graphic>(); graphic && _container)
        graphic->Tint = _container->GetColor(colorName);
}

} // namespace App
