#pragma once
#include "core/IStateMachine.hpp"
#include "engine/Coroutine.hpp"

#include <map>
#include <stdexcept>

namespace App
{

// The one state machine of the game. A state is a routine, or an action that its owner's every update calls; both may
// have an action for entering and one for leaving. The first update enters the first state.
template <class Key>
class StateMachine final : public IStateMachine
{
public:
    using Action = Callback<void()>;
    using Body = Callback<Routine()>;

    explicit StateMachine(Key first) : _current(first), _next(first) {}

    // `Register(State::Run, {this, &Dialog::UpdateRun})`
    void Register(Key key, Body body, Action enter = {}, Action exit = {}) { Add(key, {body, enter, {}, exit}); }
    void RegisterActions(Key key, Action enter, Action update, Action exit = {})
    {
        Add(key, {{}, enter, update, exit});
    }
    bool IsRegistered(Key key) const { return _units.contains(key); }

    Key Current() const { return _current; }
    bool IsState(Key key) const { return key == _current || (_isPending && key == _next); }

    void Next(Key key); // at once; the state's routine takes its first step in the next update
    void Next() { Next(Key(int(_current) + 1)); }
    void ReserveNext(Key key); // at the next update
    void ReserveNext() { ReserveNext(Key(int(_current) + 1)); }
    void Restart(); // the routine of the state, from its beginning
    void Update() override;

    Callback<void(Key)> OnChangedState; // after the old state was left and before the new one is entered

private:
    struct Unit
    {
        Body Run;
        Action Enter, Update, Exit;
    };

    void Add(Key key, Unit unit);
    void Change();

    std::map<Key, Unit> _units;
    const Unit* _unit = nullptr; // none while the state is not registered
    Coroutine _coroutine;
    Key _current, _next;
    bool _isPending = true, _isFirst = true;
    int _changes = 0;
};

template <class Key>
void StateMachine<Key>::Add(Key key, Unit unit)
{
    if (!_units.emplace(key, std::move(unit)).second)
        throw std::logic_error("a state was registered twice");
}

template <class Key>
void StateMachine<Key>::Next(Key key)
{
    if (key == _current)
        return;
    _next = key;
    Change();
}

template <class Key>
void StateMachine<Key>::ReserveNext(Key key)
{
    if (key == _current)
        return;
    _next = key;
    _isPending = true;
}

template <class Key>
void StateMachine<Key>::Restart()
{
    _next = _current;
    Change();
}

template <class Key>
void StateMachine<Key>::Update()
{
    if (_isPending)
        Change();
    if (!_unit)
        return;
    _unit->Update();
    _coroutine.Update();
    if (Child)
        Child->Update();
}

template <class Key>
void StateMachine<Key>::Change()
{
    const Key next = _next;
    const bool isSame = next == _current, isFirst = std::exchange(_isFirst, false);
    const int change = ++_changes; // an action below may change the state again, which then settles it
    _isPending = false;
    _coroutine.Stop();
    if (const Unit* left = std::exchange(_unit, nullptr); left && !isSame)
        left->Exit();
    if (change != _changes)
        return;

    Child = nullptr;
    _current = next;
    if (!isSame)
        OnChangedState(_current);
    const auto found = _units.find(_current);
    if (change != _changes || found == _units.end())
        return;

    _unit = &found->second;
    if (!isSame || isFirst)
        _unit->Enter();
    if (change == _changes && _unit->Run)
        _coroutine.Start(_unit->Run());
}

} // namespace App
