#pragma once
#include "engine/Coroutine.hpp"
#include "engine/SceneObject.hpp"

#include <memory>

namespace Engine
{

class SceneFields;

// What an object can do. An error that a handler or a routine lets escape ends that step with a log line; the frame
// goes on.
class Component : public Object
{
public:
    SceneObject* GetSceneObject() const { return _owner; }
    Transform* GetTransform() const { return _owner->GetTransform(); }
    RectTransform* GetRect() const { return _owner->GetRect(); }
    template <class T>
    Handle<T> Get() const
    {
        return _owner->Get<T>();
    }

    bool IsEnabled() const { return _isEnabled; }
    void SetEnabled(bool isEnabled);
    bool IsActiveAndEnabled() const { return _isRunning; }

    // Starts a routine of this component, its first step at once. It ends with the component or when its object is
    // hidden; a hidden object starts none.
    void Run(Routine routine);
    void StopRoutines();

    bool IsCanvasElement() const { return _isCanvasElement; } // then it is an Engine::CanvasElement

protected:
    Component() = default;
    explicit Component(bool isCanvasElement) : _isCanvasElement(isCanvasElement) {}

    // Names the fields that a scene file may fill in and the operations that its controls may call.
    virtual void Bind(SceneFields&) {}

    virtual void WhenCreated() {} // once, when its object is first shown
    virtual void WhenEnabled() {}
    virtual void WhenStarted() {} // once, before its first frame
    virtual void EachFixedStep() {}
    virtual void EachFrame() {}
    virtual void AfterFrame() {} // when every component has had its frame and the clips have moved
    virtual void WhenFieldsChanged() {} // a clip has written some of those that Bind names
    virtual void WhenDisabled() {}
    virtual void WhenDestroyed() {} // only if it was created; its own handle already reads as none

private:
    friend class SceneObject;
    friend class SceneFields;
    friend class ClipChannel;
    friend class ComponentLoop;
    void BeforeVanish() override;
    void BeforeDelete() override;
    void Wake();
    void Refresh(); // enables or disables it, as its object is shown or hidden
    void End();

    SceneObject* _owner = nullptr;
    std::vector<std::unique_ptr<Coroutine>> _routines;
    int _tick = -1; // its place in the frame loop's list
    bool _isEnabled = true, _isCreated = false, _isStarted = false, _isRunning = false;
    const bool _isCanvasElement = false;
};

} // namespace Engine

#include "engine/SceneObject.inl"
