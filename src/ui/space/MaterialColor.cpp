#include "ui/space/MaterialColor.hpp"

namespace App
{

void MaterialColor::Initialize(SceneObject* root, std::string propertyName)
{
    _root = root;
    _propertyName = std::move(propertyName);
    SearchRenderer();
}

void MaterialColor::SearchRenderer()
{
    _found.clear();
    if (!_root)
        return;
    for (const Handle<MeshRenderer>& renderer : _root->GetAllInChildren<MeshRenderer>(true))
        if (const Colour* colour = renderer->Paint.FindColour(_propertyName))
            _found.push_back({renderer, *colour});
}

void MaterialColor::SetMaterialColor(Colour col) const
{
    for (const Found& found : _found)
        if (found.Renderer)
            *found.Renderer->Paint.FindColour(_propertyName) = col;
}

void MaterialColor::ResetMaterialColor() const
{
    for (const Found& found : _found)
        if (found.Renderer)
            *found.Renderer->Paint.FindColour(_propertyName) = found.Before;
}

void MaterialColor::SetFloat(std::string_view name, float value) const
{
    for (const Found& found : _found)
        if (float* number = found.Renderer ? found.Renderer->Paint.FindNumber(name) : nullptr)
            *number = value;
}

} // namespace App
