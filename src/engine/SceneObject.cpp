#include "engine/SceneObject.hpp"

#include "engine/Scene.hpp"

#include <algorithm>

namespace Engine
{

SceneObject::SceneObject(std::string name, SceneObject* parent)
    : Name(std::move(name)),
      _transform(std::make_unique<Transform>(this))
{
    if (parent && parent->GetRect())
        _transform = std::make_unique<RectTransform>(this);
    SetParent(parent, false);
}

SceneObject::~SceneObject()
{
    for (Component* component : _components)
        delete component;
    for (SceneObject* child : _children)
        delete child;
}

RectTransform* SceneObject::MakeRect()
{
    if (!GetRect())
    {
        auto rect = std::make_unique<RectTransform>(this);
        rect->SetLocalRotation(_transform->LocalRotation());
        rect->SetLocalScale(_transform->LocalScale());
        rect->SetLocalPosition(_transform->LocalPosition());
        _transform = std::move(rect);
    }
    return GetRect();
}

void SceneObject::SetActive(bool isActive)
{
    if (_isActive == isActive || HasVanished())
        return;
    _isActive = isActive;
    UpdateActive();
    Refresh({this});
}

void SceneObject::UpdateActive()
{
    const bool isActive = _isActive && (_parent ? _parent->_isActiveInTree : _scene != nullptr);
    if (isActive == _isActiveInTree)
        return;
    _isActiveInTree = isActive;
    for (SceneObject* child : _children)
        child->UpdateActive();
}

void SceneObject::Refresh(const std::vector<SceneObject*>& objects)
{
    if (_isAssembling)
        return;
    // First everything wakes, then everything is enabled: a handler finds its neighbours set up. Handlers may move,
    // add or destroy objects, so the components are named before the first one runs.
    std::vector<Handle<Component>> all;
    const auto collect = [&all](const auto& self, SceneObject* object) -> void
    {
        for (Component* component : object->_components)
            all.push_back(component);
        for (SceneObject* child : object->_children)
            self(self, child);
    };
    for (SceneObject* object : objects)
        collect(collect, object);
    for (const auto& component : all)
        if (component && component->_owner->_isActiveInTree)
            component->Wake();
    for (const auto& component : all)
        if (component)
            component->Refresh();
}

void SceneObject::SetParent(SceneObject* parent, bool keepsWorldPlace)
{
    if (parent && parent->IsBelow(this))
        return; // nobody stands below itself
    const Matrix world = _transform->World();
    const Quaternion rotation = _transform->Rotation();

    Detach();
    _parent = parent;
    _scene = parent ? parent->_scene : Scene::_building ? Scene::_building : Scene::Active();
    (parent ? parent->_children : _scene->_roots).push_back(this);
    const auto settle = [](const auto& self, SceneObject* object) -> void
    {
        for (SceneObject* child : object->_children)
        {
            child->_scene = object->_scene;
            self(self, child);
        }
    };
    settle(settle, this);

    if (keepsWorldPlace)
    {
        _transform->SetPosition(world.Position());
        _transform->SetRotation(rotation);
    }
    const bool wasActive = _isActiveInTree;
    UpdateActive();
    if (wasActive != _isActiveInTree)
        Refresh({this});
}

void SceneObject::Detach()
{
    if (_parent)
        std::erase(_parent->_children, this);
    else if (_scene)
        std::erase(_scene->_roots, this);
}

int SceneObject::SiblingIndex() const
{
    const auto& siblings = _parent ? _parent->_children : _scene->_roots;
    return int(std::find(siblings.begin(), siblings.end(), this) - siblings.begin());
}

void SceneObject::SetSiblingIndex(int index)
{
    auto& siblings = _parent ? _parent->_children : _scene->_roots;
    std::erase(siblings, this);
    siblings.insert(siblings.begin() + std::clamp(index, 0, int(siblings.size())), this);
}

bool SceneObject::IsBelow(const SceneObject* ancestor) const
{
    for (const SceneObject* object = this; object; object = object->_parent)
        if (object == ancestor)
            return true;
    return false;
}

void SceneObject::Attach(Component* component)
{
    component->_owner = this;
    _components.push_back(component);
    if (_isActiveInTree && !_isAssembling)
    {
        component->Wake();
        component->Refresh();
    }
}

SceneObject* SceneObject::Assemble(const std::function<SceneObject*()>& make)
{
    const bool isInner = std::exchange(_isAssembling, true);
    SceneObject* object = nullptr;
    try
    {
        object = make();
    }
    catch (...)
    {
        _isAssembling = isInner;
        throw;
    }
    _isAssembling = isInner;
    if (object)
        Refresh({object});
    return object;
}

void SceneObject::BeforeVanish()
{
    Detach(); // nobody finds it below its parent any more; it still knows whose it was
    VanishBelow();
}

void SceneObject::VanishBelow()
{
    _isActiveInTree = false;
    for (Component* component : _components)
        component->Vanish();
    for (SceneObject* child : _children)
    {
        child->VanishBelow();
        child->Vanish();
    }
}

void SceneObject::BeforeDelete()
{
    for (Component* component : _components)
        component->End();
    for (SceneObject* child : _children)
        child->BeforeDelete();
}

} // namespace Engine
