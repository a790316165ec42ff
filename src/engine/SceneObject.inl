#pragma once
// Included by Component.hpp, when both classes are known.

namespace Engine
{

template <class T>
Handle<T> SceneObject::Get() const
{
    for (Component* component : _components)
        if (T* found = dynamic_cast<T*>(component))
            return {static_cast<const Tracked*>(component), found};
    return nullptr;
}

template <class T>
Handle<T> SceneObject::GetInParents() const
{
    for (const SceneObject* object = this; object; object = object->_parent)
        if (Handle<T> found = object->Get<T>())
            return found;
    return nullptr;
}

template <class T>
Handle<T> SceneObject::GetInChildren(bool withHidden) const
{
    if (!withHidden && !_isActiveInTree)
        return nullptr;
    if (Handle<T> found = Get<T>())
        return found;
    for (const SceneObject* child : _children)
        if (Handle<T> found = child->GetInChildren<T>(withHidden))
            return found;
    return nullptr;
}

template <class T>
std::vector<Handle<T>> SceneObject::GetAllInChildren(bool withHidden) const
{
    std::vector<Handle<T>> all;
    if (!withHidden && !_isActiveInTree)
        return all;
    for (Component* component : _components)
        if (T* found = dynamic_cast<T*>(component))
            all.push_back({static_cast<const Tracked*>(component), found});
    for (const SceneObject* child : _children)
        for (const Handle<T>& found : child->GetAllInChildren<T>(withHidden))
            all.push_back(found);
    return all;
}

template <class Face, class... Parameters, class... Args>
void SceneObject::Send(void (Face::*operation)(Parameters...), const Args&... args)
{
    std::vector<Handle<Face>> faces; // a handler may add or destroy components
    for (Component* component : _components)
        if (Face* face = dynamic_cast<Face*>(component); face && component->IsActiveAndEnabled())
            faces.push_back({static_cast<const Tracked*>(component), face});
    for (const Handle<Face>& handle : faces)
        if (Face* face = handle)
            (face->*operation)(args...);
}

} // namespace Engine
