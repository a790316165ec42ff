/*
 * Switches scene objects on and off, sets layers and finds nodes in a tree. Most of it hands a
 * visitor to one depth-first walk, which the visitor can stop. FindFirstByName() recurses by
 * itself, since it has to skip what lies below a match and still go on to the siblings.
 */
#include "core/util/SceneObjectExtensions.hpp"

namespace App
{

namespace
{

// Visits the object and everything below it, each one before its children, until the visitor wants no more.
template <class F>
bool Walk(SceneObject* object, F&& visit)
{
    // A missing object counts as a finished walk, so callers with no root simply find nothing.
    if (!object)
        return true;
    if (!visit(object))
        return false;
    // A stop is passed up through each level; otherwise the siblings further up would still be
    // visited.
    for (SceneObject* child : object->Children())
        if (!Walk(child, visit))
            return false;
    return true;
}

// The visitor never stops the walk, so matches below other matches are found too, parents before
// their children.
template <class F>
std::vector<SceneObject*> FindAll(SceneObject* root, F&& isWanted)
{
    std::vector<SceneObject*> found;
    Walk(root,
        [&](SceneObject* object)
        {
            if (isWanted(*object))
                found.push_back(object);
            return true;
        });
    return found;
}

} // namespace

void SetSceneObjectActive(SceneObject* object, bool isActive)
{
    if (object)
        object->SetActive(isActive);
}

void SetSceneObjectActive(Component* component, bool isActive)
{
    if (component)
        component->GetSceneObject()->SetActive(isActive);
}

void SetLayerRecursively(SceneObject* object, int layer)
{
    Walk(object,
        [layer](SceneObject* each)
        {
            each->Layer = layer;
            return true;
        });
}

SceneObject* FindObjectInChildren(SceneObject* object, std::string_view name)
{
    SceneObject* found = nullptr;
    Walk(object,
        [&](SceneObject* each)
        {
            // The walk ends at the first match, so no later object can overwrite it.
            found = each->Name == name ? each : nullptr;
            return !found;
        });
    return found;
}

SceneObject* FindTransUtil::FindFirstByName(SceneObject* root, std::string_view name)
{
    if (!root || name.empty())
        return nullptr;
    if (root->Name == name)
        return root;
    SceneObject* found = nullptr;
    // A later child's match replaces an earlier one: with matches below the first and the third
    // child, the third's is returned.
    for (SceneObject* child : root->Children())
        if (SceneObject* match = FindFirstByName(child, name))
            found = match;
    return found;
}

std::vector<SceneObject*> FindTransUtil::FindAllByName(SceneObject* root, std::string_view name)
{
    // An empty name is ruled out here, as it would otherwise match each object without a name.
    return FindAll(root, [name](const SceneObject& object) { return !name.empty() && object.Name == name; });
}

std::vector<SceneObject*> FindTransUtil::FindAllByLayer(SceneObject* root, int layer)
{
    return FindAll(root, [layer](const SceneObject& object) { return object.Layer == layer; });
}

} // namespace App
