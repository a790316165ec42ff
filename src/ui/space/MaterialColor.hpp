#pragma once
#include "core/App.hpp"
#include "engine/space/MeshRenderer.hpp"

#include <string>
#include <vector>

namespace App
{

// One colour of everything that stands below an object: changes it everywhere, and gives back what was there.
class MaterialColor
{
public:
    void Initialize(SceneObject* root, std::string propertyName); // "_EmissionColor"; see Engine::Material
    void SearchRenderer(); // anew

    void SetMaterialColor(Colour col) const;
    void ResetMaterialColor() const;
    void SetFloat(std::string_view name, float value) const; // another property of the same materials

private:
    struct Found
    {
        Handle<MeshRenderer> Renderer;
        Colour Before;
    };
    Handle<SceneObject> _root;
    std::string _propertyName;
    std::vector<Found> _found;
};

} // namespace App
