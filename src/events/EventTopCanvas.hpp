#pragma once
#include "events/EventBackground.hpp"
#include "events/EventCmnFooter.hpp"
#include "kit/events/EventCmnAp.hpp"
#include "kit/events/EventTopPeriod.hpp"
#include "menus/side/CommonMenuObject.hpp"

namespace App
{

// Base of an event's screen: what stands around it, the ways out, and the windows that every event has. It never leaves
// by itself.
class EventTopCanvas : public Screen
{
public:
    Callback<bool()> IsParentIdle; // whoever leads this screen
    Callback<void()> OnClose, OnTransMission, OnTransTradeShop;
    Callback<void(Way)> OnTransCommonMenu;

    bool IsIdle() const override { return Screen::IsIdle() && IsParentIdle() && _commonMenu->IsClose(); }
    virtual bool IsReady() const { return !_background || _background->IsReady(); }
    virtual void PlayIn();
    void PlayOut() { UIUtil::PlaySafe(_animation, "Out"); }

protected:
    struct Event
    {
        MstEventTypeEnum Type{};
        int64_t Id = 0;
        Text Title;
        Time Start, End;
        std::string Background; // its path
        Text HelpWebUrl;
    };

    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void OnTapBack() override;

    void ShowEvent(Event event);
    virtual void ShowFooter() = 0; // anew after whatever may have changed it
    EventCmnFooter::Setting MakeFooter(); // with the player's place and all buttons that lead somewhere
    // What a button does, unless something is open.
    Callback<void()> Opens(const Callback<Routine()>& window);
    Callback<void()> Leads(Callback<void()> EventTopCanvas::* way);
    virtual void OnRefilled() {}

    Handle<SceneObject> _root, _infoRoot; // all of it; what lies over it
    Handle<EventCmnFooter> _eventCmnFooter;

private:
    Routine ShowRanking();
    Routine ShowHelp();

    Handle<EventBackground> _background;
    Handle<Label> _eventName;
    Handle<EventTopPeriod> _eventTopPeriod;
    std::string _periodTitle; // empty: that it is open
    Handle<EventCmnAp> _eventCmnAp;
    Handle<CommonMenuObject> _commonMenu;
    Handle<ClipPlayer> _animation; // "Default", "Loop", "Out"
    Handle<AppButton> _buttonBack;
    Event _event;
};

} // namespace App
