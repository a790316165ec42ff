/*
 * Destroys objects through handles and clears the handles, so that a second call does nothing, and
 * lets a routine wait for a worker task.
 */
#pragma once
#include "core/App.hpp"
#include "engine/Component.hpp"
#include "engine/WorkerTask.hpp"

namespace App::CommonUtil
{

template <class T>
void SafeDestroy(Handle<T>& object)
{
    if (object)
        object->Destroy();
    object = nullptr;
}

template <class T>
void SafeDestroySceneObject(Handle<T>& component)
{
    if (component)
        component->GetSceneObject()->Destroy();
    component = nullptr;
}

// The task is taken by value, so the suspended routine keeps its own.
template <class T>
Routine WaitForCompleted(WorkerTask<T> task)
{
    while (!task.IsDone())
        co_yield Frame{};
}

} // namespace App::CommonUtil
