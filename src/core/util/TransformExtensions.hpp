#pragma once
#include "core/App.hpp"
#include "engine/SceneObject.hpp"

namespace App
{

// Edits a node's place by its axes; none is left alone. For Position, LocalPosition, LocalScale and LocalEulerAngles:
//   SetPosition(node, x, y, z)    SetPositionX(node, x)    SetPositionY(node, y)    SetPositionZ(node, z)
//   AddPosition(node, x, y, z)    AddPositionX(node, x)    AddPositionY(node, y)    AddPositionZ(node, z)
#define EDIT_OPERATION(Name, Verb, Assign, Axis) \
    inline void Verb##Name##Axis(Transform* node, float value) \
    { \
        if (!node) \
            return; \
        Vector3 all = node->Name(); \
        all.Axis Assign value; \
        node->Set##Name(all); \
    }
#define EDIT_OPERATIONS(Name, Verb, Assign) \
    inline void Verb##Name(Transform* node, float x, float y, float z) \
    { \
        if (!node) \
            return; \
        Vector3 all = node->Name(); \
        all Assign Vector3(x, y, z); \
        node->Set##Name(all); \
    } \
    EDIT_OPERATION(Name, Verb, Assign, X) \
    EDIT_OPERATION(Name, Verb, Assign, Y) \
    EDIT_OPERATION(Name, Verb, Assign, Z)

EDIT_OPERATIONS(Position, Set, =)
EDIT_OPERATIONS(Position, Add, +=)
EDIT_OPERATIONS(LocalPosition, Set, =)
EDIT_OPERATIONS(LocalPosition, Add, +=)
EDIT_OPERATIONS(LocalScale, Set, =)
EDIT_OPERATIONS(LocalScale, Add, +=)
EDIT_OPERATIONS(LocalEulerAngles, Set, =)
EDIT_OPERATIONS(LocalEulerAngles, Add, +=)

#undef EDIT_OPERATIONS
#undef EDIT_OPERATION

inline void Identity(Transform* node)
{
    SetLocalPosition(node, 0, 0, 0);
    SetLocalEulerAngles(node, 0, 0, 0);
    SetLocalScale(node, 1, 1, 1);
}

inline void RemoveAllChildren(Transform* node)
{
    if (node)
        for (SceneObject* child : std::vector(node->GetSceneObject()->Children()))
            child->Destroy();
}

} // namespace App
