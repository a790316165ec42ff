#pragma once
#include "core/QelComponent.hpp"

#include <functional>

namespace App
{

class DungeonMap;

// What the field asks of a widget that only an escape has. It comes with that event; until then the scene has none, and
// whoever would tell it something goes on without.

class DungeonEscapeTime : public QelComponent // how close the line is
{
public:
    virtual void SetUp(const DungeonMap* map) = 0;
    virtual void SetInitDisp() = 0;
    virtual void SetTime(float time) = 0;
    virtual void SetStopTime(float stopTime) = 0;
    virtual void SetDisplayMessage(bool isShown) = 0;
    virtual void SetDisplayAlert(bool isShown) = 0;
    virtual void HideAlert() = 0;
    virtual void HideDanger() = 0;
    virtual void StopLoopSe() = 0;
    virtual void RequestConnectAnimation() = 0;
};

template <class Widget, class Operation, class... Args>
void Tell(const Handle<Widget>& widget, Operation operation, Args&&... args)
{
    if (Widget* there = widget)
        std::invoke(operation, there, std::forward<Args>(args)...);
}

} // namespace App
