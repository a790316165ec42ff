#pragma once
#include "core/App.hpp"
#include "engine/Callback.hpp"
#include "engine/Template.hpp"

#include <vector>

namespace App
{

// Makes at most so many components from one template and lends them out again and again.
template <class T>
class ObjectPool
{
public:
    // `init` is told of each component that is lent, `sleep` of each that comes back to wait below the pool's root.
    void Initialize(Ref<const Template> source, Handle<SceneObject> poolRoot, int maxNum, Callback<void(T*)> init = {},
        Callback<void(T*)> sleep = {});

    Handle<T> Rent(bool isActive, SceneObject* parent = nullptr); // none when all are lent
    void Return(Handle<T> component);
    bool Clear(bool forceClear = false); // false, and nothing happens, while some are lent; or takes these away too

private:
    void ForgetTheGone() // with their parents; others can be made in their place
    {
        std::erase(_created, nullptr);
        std::erase(_waiting, nullptr);
    }

    Ref<const Template> _template;
    Handle<SceneObject> _poolRoot;
    Callback<void(T*)> _init, _sleep;
    int _maxNum = 0;
    std::vector<Handle<T>> _created, _waiting; // the last one that came back goes first
};

template <class T>
void ObjectPool<T>::Initialize(Ref<const Template> source, Handle<SceneObject> poolRoot, int maxNum,
    Callback<void(T*)> init, Callback<void(T*)> sleep)
{
    _template = std::move(source);
    _poolRoot = poolRoot;
    _init = std::move(init);
    _sleep = std::move(sleep);
    _maxNum = _template ? maxNum : 0;
}

template <class T>
Handle<T> ObjectPool<T>::Rent(bool isActive, SceneObject* parent)
{
    ForgetTheGone();
    Handle<T> component;
    if (!_waiting.empty())
    {
        component = _waiting.back();
        _waiting.pop_back();
        if (parent)
            component->GetSceneObject()->SetParent(parent, false);
    }
    else
    {
        if (int(_created.size()) >= _maxNum)
            return nullptr;
        if (!parent)
            parent = _poolRoot;
        component = Instantiate<T>(_template, parent);
        component->GetSceneObject()->Name = std::to_string(_created.size());
        _created.push_back(component);
    }
    component->GetSceneObject()->SetActive(isActive);
    _init(component);
    return component;
}

template <class T>
void ObjectPool<T>::Return(Handle<T> component)
{
    if (!component)
        return;
    _sleep(component);
    component->GetSceneObject()->SetParent(_poolRoot, false);
    component->GetSceneObject()->SetActive(false);
    _waiting.push_back(component);
}

template <class T>
bool ObjectPool<T>::Clear(bool forceClear)
{
    ForgetTheGone();
    if (!forceClear && _created.size() != _waiting.size())
        return false;
    for (const Handle<T>& component : std::exchange(_created, {}))
        if (component)
            component->GetSceneObject()->Destroy();
    _waiting.clear();
    return true;
}

} // namespace App
