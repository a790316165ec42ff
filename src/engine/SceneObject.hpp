#pragma once
#include "engine/Handle.hpp"
#include "engine/Object.hpp"
#include "engine/Transform.hpp"

#include <functional>
#include <string>
#include <string_view>
#include <vector>

namespace Engine
{

class Component;
class Scene;

// A node of a scene's tree: a name, a place, children and components. A new one stands in the active scene.
class SceneObject final : public Object
{
public:
    explicit SceneObject(std::string name = {}, SceneObject* parent = nullptr);

    std::string Name;
    int Layer = 0; // 0 to 31
    std::string Tag; // what it is to others

    // Hidden objects and everything below them neither tick nor draw. Their components wake when they are first shown.
    bool IsActive() const { return _isActive; }
    bool IsActiveInTree() const { return _isActiveInTree; }
    void SetActive(bool isActive);

    Transform* GetTransform() const { return _transform.get(); }
    RectTransform* GetRect() const { return dynamic_cast<RectTransform*>(_transform.get()); } // null off the canvas
    RectTransform* MakeRect();

    SceneObject* Parent() const { return _parent; }
    const std::vector<SceneObject*>& Children() const { return _children; }
    Scene* GetScene() const { return _scene; }
    // Null for a root of the active scene. Keeps the place in the world, or the one relative to the parent.
    void SetParent(SceneObject* parent, bool keepsWorldPlace = true);
    int SiblingIndex() const;
    void SetSiblingIndex(int index);
    bool IsBelow(const SceneObject* ancestor) const; // also the ancestor itself

    // Adds a component; its created handler has run when this returns, unless the object is hidden.
    template <class T>
    T* Add()
    {
        T* component = new T;
        Attach(component);
        return component;
    }
    void Attach(Component* component);
    // Puts an object together with everything below it; no component wakes before all of it stands.
    static SceneObject* Assemble(const std::function<SceneObject*()>& make);

    // The first component that is a T; T may be an interface. None when there is none.
    template <class T>
    Handle<T> Get() const;
    template <class T>
    Handle<T> GetInParents() const; // nearest first, this object included
    template <class T>
    Handle<T> GetInChildren(bool withHidden = false) const; // this object included
    template <class T>
    std::vector<Handle<T>> GetAllInChildren(bool withHidden = false) const;
    const std::vector<Component*>& Components() const { return _components; }

    // Calls every active component of this object that has the interface: object->Send(&IMessage::OnTap, 3)
    template <class Face, class... Parameters, class... Args>
    void Send(void (Face::*operation)(Parameters...), const Args&... args);

private:
    friend class Component;
    friend class Scene;
    ~SceneObject() override;
    void BeforeVanish() override;
    void BeforeDelete() override;
    void VanishBelow();
    void Detach();
    void UpdateActive();
    // Wakes, enables or disables the components of these objects and below, after a change.
    static void Refresh(const std::vector<SceneObject*>& objects);

    static inline bool _isAssembling = false;

    SceneObject* _parent = nullptr;
    std::vector<SceneObject*> _children;
    std::vector<Component*> _components;
    std::unique_ptr<Transform> _transform;
    Scene* _scene = nullptr;
    bool _isActive = true, _isActiveInTree = false;
};

} // namespace Engine

#include "engine/Component.hpp"
