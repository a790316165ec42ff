#pragma once
#include "core/QelComponent.hpp"
#include "dungeon/figures/DungeonCharaActor.hpp"
#include "records/master/dungeon.hpp"
#include "records/user/rescue.hpp"

#include <functional>

namespace App
{

class DungeonMap;

// What the field asks of those widgets that only an escape or a rescue has. They come with these events; until then
// the scene has none, and whoever would tell them something goes on without.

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

class DungeonRescueeList : public QelComponent // who waits on this floor
{
public:
    virtual void Setup(const List<Ref<RescueRequestUserDisplayData>>& rescuees) = 0;
    virtual void Open(const List<int64_t>& rescuedUserIds) = 0;
    virtual Routine DisplayInfo() = 0;
    virtual void ForceClose() = 0;
};

class DungeonRescueeInfoButton : public QelComponent // how many are safe
{
public:
    Callback<void()> OnClickCallbak;
    virtual void UpdateRescuedNum(int32_t num) = 0;
};

class DungeonRescueSuccess : public QelComponent
{
public:
    struct Setting
    {
        Ref<RescueRequestUserDisplayData> UserDisplayData;
        int64_t RescueId = 0, LayerId = 0;
        int64_t CurrentEffectPercent = 0;
        int32_t CurrentProofNum = 0, UserIndex = 0;
    };
    virtual void Setup(const Setting& setting) = 0;
    virtual bool IsPlayable() const = 0; // somebody was saved and hasn't been shown yet
    virtual Routine Play(bool exit) = 0;
};

template <class Stock>
class RescueStockButton : public QelComponent // counts what helps, and opens a list of it
{
public:
    struct Setting
    {
        Stock Held;
        Callback<void()> OnClick;
        Callback<void(bool)> OnClose;
    };
    virtual void Setup(const Setting& setting) = 0;
    virtual void UpdateInfos(const Stock& held) = 0;
    virtual void ShowDetail() = 0;
    virtual void ForceClose() = 0;
};
class RescueProof : public RescueStockButton<List<Ref<RescueItemModel>>>
{
};

class DungeonRescueeActor : public DungeonCharaActor // somebody who waits in a room
{
public:
    using DungeonCharaActor::DungeonCharaActor;
    virtual int64_t GetUserId() const = 0;
    virtual void SetDisplayRescueeIcon(bool isShown) = 0;
};

template <class Widget, class Operation, class... Args>
void Tell(const Handle<Widget>& widget, Operation operation, Args&&... args)
{
    if (Widget* there = widget)
        std::invoke(operation, there, std::forward<Args>(args)...);
}

} // namespace App
