#pragma once
#include "engine/Component.hpp"

namespace Engine
{

// Calls the handlers of every shown component, in the order in which they woke. Errors end here, with a log line.
class ComponentLoop
{
public:
    static void RunFixedStep();
    static void RunStarts(); // also of those that are made by one that starts
    static void RunFrame();
    static void RunRoutines();
    static void RunAfterFrame();

    template <class F>
    static void Guard(const char* what, const Component& component, F&& step)
    {
        try
        {
            step();
        }
        catch (const std::exception& error)
        {
            Report(what, component, error.what());
        }
        catch (...)
        {
            Report(what, component, "an unknown error");
        }
    }

private:
    friend class Component;
    static void Add(Component* component);
    static void Remove(Component* component);
    static void Report(const char* what, const Component& component, const char* error);
    template <class F>
    static void ForEach(const char* what, F&& call);

    static inline std::vector<Component*> _components; // null where one left
    static inline int _empty = 0;
    static inline std::vector<Handle<Component>> _starting;
};

} // namespace Engine
