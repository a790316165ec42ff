#pragma once
#include "engine/Gradient.hpp"
#include "engine/Template.hpp"
#include "engine/ui/Label.hpp"
#include "ui/containers/NamedContainer.hpp"

namespace App
{

SceneObject* MakeForever(const std::string& templateName); // null when there is no such template

class ColorContainer : public NamedContainer<Colour>
{
public:
    template <class Key> // a name or a place
    Colour GetColor(Key key) const
    {
        return Get(key);
    }
    bool TryGetColor(std::string_view colorName, Colour& color) const { return TryGet(colorName, color); }
};

// Colours beyond 1, for what glows.
class HdrColorContainer final : public ColorContainer
{
};

class GradientContainer final : public NamedContainer<Gradient>
{
public:
    template <class Key>
    Gradient GetGradient(Key key) const
    {
        return Get(key);
    }
    bool TryGetGradient(std::string_view gradientName, Gradient& gradient) const
    {
        return TryGet(gradientName, gradient);
    }
};

// How a label is drawn: its colour and the rim around its letters.
struct FontMaterial : TextLook
{
    void Bind(SceneFields& fields) { fields.BindOptional(NAMED(Tint, RimTint, Rim)); }
    void ApplyTo(Label* label) const;
};

class MaterialContainer final : public NamedContainer<FontMaterial>
{
public:
    template <class Key>
    FontMaterial GetMaterial(Key key) const
    {
        return Get(key);
    }
    bool TryGetMaterial(std::string_view materialName, FontMaterial& material) const
    {
        return TryGet(materialName, material);
    }
};

// Pictures by name; the empty text is none.
class SpriteContainer final : public NamedContainer<std::string>
{
public:
    template <class Key>
    std::string GetSprite(Key key) const
    {
        return Get(key);
    }
    bool TryGetSprite(std::string_view spriteName, std::string& sprite) const { return TryGet(spriteName, sprite); }
};

// Templates by name.
class PrefabSet final : public NamedContainer<Ref<const Template>>
{
public:
    Ref<const Template> GetPrefab(std::string_view containerName) const { return Get(containerName); }
};

// Several palettes, each with a name of its own.
class ColorContainerList : public NamedContainer<Handle<ColorContainer>>
{
public:
    template <class Container, class Color>
    Colour GetColor(Container container, Color color) const
    {
        const Handle<ColorContainer> colors = Get(container);
        return colors ? colors->GetColor(color) : Colour();
    }
};

class HdrColorContainerList final : public ColorContainerList
{
};

// The component on a built-in template, of which one copy is made when it is first asked for; none without a template.
template <class T>
Handle<T> KeepBuiltIn(const std::string& name)
{
    static Handle<T> kept;
    if (!kept)
        if (SceneObject* object = MakeForever(name))
            kept = object->Get<T>();
    return kept;
}

// The palette that every screen may use: templates/ui/ColorSettings.json.
class ColorSettings final : public Component
{
public:
    static Handle<ColorSettings> Instance() { return KeepBuiltIn<ColorSettings>("ui/ColorSettings"); }
    Handle<ColorContainer> DefaultUIColorChangeContainer() const { return _defaultUIColorChangeContainer; }

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_defaultUIColorChangeContainer)); }

    Handle<ColorContainer> _defaultUIColorChangeContainer;
};

// Gives the image or the label on its object a colour of a palette.
class QelUIColorExchange final : public Component
{
public:
    Handle<ColorContainer> Container() const { return _container; }
    void ChangeColor(int index);
    void ChangeColor(std::string_view colorName);

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_container)); }

    Handle<ColorContainer> _container;
};

} // namespace App
