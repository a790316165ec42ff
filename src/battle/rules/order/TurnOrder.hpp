#pragma once
#include "battle/rules/status/EntityStatus.hpp"

namespace App
{

// Whose turn it is, and who comes next. There are no rounds: whoever has gathered enough turn points may act, and pays
// for it.
class TurnOrder
{
public:
    using List = std::vector<Handle<EntityStatus>>;

    void Set(List fighters); // sorted
    const List& Fighters() const { return _fighters; }
    List ActiveOrder() const; // whoever acts comes first
    EntityStatus* Active() const { return _active; } // none between two turns
    EntityStatus* First() const { return _fighters.empty() ? nullptr : _fighters.front(); }
    void EndTurn() { _active = nullptr; }

    void Sort();
    static bool IsBefore(const EntityStatus& a, const EntityStatus& b);
    // Lets turn points run until somebody can act; none when nobody is left.
    EntityStatus* ExecTurnPoint();
    // The place that somebody will have after acting, from 0 on.
    int32_t GetNextOrder(const EntityStatus* fighter) const;
    // Somebody was broken, or the party has come back: everybody on the player's side can act, no enemy can.
    void SetBreak();

private:
    List _fighters;
    Handle<EntityStatus> _active;
};

} // namespace App
