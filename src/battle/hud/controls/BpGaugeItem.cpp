/*
 * Animates one point of the gauge through a state machine. SetType turns the wanted look into a
 * state change that depends on the current state, and the Update routines play the matching clip
 * and move on to the resting state Off or On. Initialize has to run first, because it registers
 * the routines and puts the item back to Wait.
 */
#include "battle/hud/controls/BpGaugeItem.hpp"

#include "ui/UIUtil.hpp"

namespace App
{

using BpState = EntityStatus::BpState;

HOVRA_COMPONENT(BpGaugeItem)

void BpGaugeItem::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_nullOn, _clipPlayer));
    fields.BindOptional(NAMED(_nullEffOn, _nullEffOnSp, _nullEffUse, _nullEffUsed, _colorExchangeImage, _isStatusBar));
}

void BpGaugeItem::Initialize(int index)
{
    using Self = BpGaugeItem;
    if (!_stateMachine.IsRegistered(State::Wait)) // it may not have been seen yet
    {
        _stateMachine.Register(State::Wait, {this, &Self::UpdateWait});
        _stateMachine.Register(State::WaitToOff, {this, &Self::UpdateWaitToOff});
        _stateMachine.Register(State::WaitToOn, {this, &Self::UpdateWaitToOn});
        _stateMachine.Register(State::Off, {this, &Self::UpdateOff});
        _stateMachine.Register(State::On, {this, &Self::UpdateOn});
        _stateMachine.Register(State::OffToOn, {this, &Self::UpdateOffToOn});
        _stateMachine.Register(State::OnToOff, {this, &Self::UpdateOnToOff});
    }
    _index = index;
    UIUtil::Restart(_clipPlayer, "Wait");
    UIUtil::SetDisplay(_nullOn, false);
    ShowEffects(false, BpState::Normal);
    _stateMachine.Next(State::Wait);
}

// Turning on picks one of the two presence effects and leaves the spending effects alone; turning
// off clears all four.
void BpGaugeItem::ShowEffects(bool isOn, BpState bpState) const
{
    UIUtil::SetDisplay(_nullEffOn, isOn && bpState == BpState::Normal);
    UIUtil::SetDisplay(_nullEffOnSp, isOn && bpState != BpState::Normal);
    if (isOn)
        return;
    UIUtil::SetDisplay(_nullEffUse, false);
    UIUtil::SetDisplay(_nullEffUsed, false);
}

void BpGaugeItem::SetType(Type type, BpState bpState)
{
    // None merely hides the item; its state stays, and a later type continues from there.
    UIUtil::SetDisplay(_clipPlayer, type != Type::None);
    if (type == Type::Off)
        SetOff();
    else if (type != Type::None)
        SetOn(type == Type::Use, bpState);
}

void BpGaugeItem::SetOff()
{
    using enum State;
    const State state = _stateMachine.Current();
    // From Wait, a status bar item goes straight to Off, while others first play their entrance.
    // An item already off or on its way there is left alone, so its clip isn't restarted.
    if (state == Wait)
        _stateMachine.Next(_isStatusBar ? Off : WaitToOff);
    else if (state != WaitToOff && state != Off)
        _stateMachine.Next(OnToOff);
}

void BpGaugeItem::SetOn(bool isUse, BpState bpState)
{
    using enum State;
    // Kept for UpdateOn, which applies it when the item arrives at On, perhaps well after this
    // call.
    _isUse = isUse;
    if (isUse || !_isStatusBar)
        ShowEffects(true, bpState);
    for (const auto& image : _colorExchangeImage)
        image->ChangeColor(bpState == BpState::Normal ? "Normal" : "SP");
    const State state = _stateMachine.Current();
    // An item that is on, or becoming so, just switches its spending mark. One that is off, or
    // going off, has to play the change to On.
    if (state == Wait)
        _stateMachine.Next(_isStatusBar ? On : WaitToOn);
    else if (state == WaitToOn || state == On || state == OffToOn)
        UIUtil::SetDisplay(_nullEffUse, isUse);
    else
        _stateMachine.Next(OffToOn);
}

Routine BpGaugeItem::UpdateWait()
{
    UIUtil::SetDisplay(_clipPlayer, false);
    co_return;
}

Routine BpGaugeItem::ComeIn(State state)
{
    constexpr float Delay = 0.1f; // seconds from one to the next
    // Staggers the row by place: index 0 waits 0 seconds, index 3 waits 0.3.
    co_yield Seconds(float(_index) * Delay);
    co_yield UIUtil::WaitForPlayAnimation(_clipPlayer, "In");
    _stateMachine.Next(state);
}

Routine BpGaugeItem::UpdateOff()
{
    UIUtil::SetDisplay(_nullOn, false);
    ShowEffects(false, BpState::Normal);
    UIUtil::Restart(_clipPlayer, "Loop");
    co_return;
}

Routine BpGaugeItem::UpdateOn()
{
    UIUtil::SetDisplay(_nullOn, true);
    UIUtil::SetDisplay(_nullEffUse, _isUse);
    UIUtil::Restart(_clipPlayer, "Loop");
    co_return;
}

Routine BpGaugeItem::UpdateOffToOn()
{
    constexpr float AbilityDelay = 0.5f;
    // SetOn has already shown the effects by now, so an active special effect gets half a second
    // before the clip starts. The point itself stays hidden until UpdateOn.
    if (_nullEffOnSp && _nullEffOnSp->IsActive())
        co_yield Seconds(AbilityDelay);
    co_yield UIUtil::WaitForPlayAnimation(_clipPlayer, "Action");
    _stateMachine.Next(State::On);
}

Routine BpGaugeItem::UpdateOnToOff()
{
    // The point stays visible under this effect during the clip; UpdateOff then hides both.
    UIUtil::SetDisplay(_nullEffUsed, true);
    co_yield UIUtil::WaitForPlayAnimation(_clipPlayer, "Action");
    _stateMachine.Next(State::Off); // which hides all the rest
}

} // namespace App
