#pragma once
#include "core/App.hpp"
#include "engine/SceneObject.hpp"

#include <string_view>
#include <vector>

namespace App
{

// Shows or hides an object, or the one that carries a component; none is left alone.
void SetSceneObjectActive(SceneObject* object, bool isActive);
void SetSceneObjectActive(Component* component, bool isActive);

void SetLayerRecursively(SceneObject* object, int layer);
SceneObject* FindObjectInChildren(SceneObject* object, std::string_view name); // the first one, itself included

// Searches for the nodes of models and stages by their names. A missing root or name finds none.
namespace FindTransUtil
{

// The last match, in spite of its name. What lies below a match isn't searched.
SceneObject* FindFirstByName(SceneObject* root, std::string_view name);
std::vector<SceneObject*> FindAllByName(SceneObject* root, std::string_view name);
std::vector<SceneObject*> FindAllByLayer(SceneObject* root, int layer);

} // namespace FindTransUtil
} // namespace App
