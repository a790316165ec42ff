/*
 * Keeps the fighters sorted by who acts next and picks whose turn it is. ExecTurnPoint takes a
 * fighter that is ready or lets turn points run until one is, and that one stays active until
 * EndTurn clears it. Set, Sort and SetBreak put the list in order but ExecTurnPoint doesn't, so
 * whoever reads places after points have moved has to sort first.
 */
#include "battle/rules/order/TurnOrder.hpp"

#include "battle/rules/BattleWorld.hpp"
#include "battle/rules/RuleNews.hpp"

#include <algorithm>

namespace App
{

namespace
{

bool CanAct(const EntityStatus* fighter) { return fighter && fighter->IsMaxTurnPoint(); }

} // namespace

void TurnOrder::Set(List fighters)
{
    _fighters = std::move(fighters);
    Sort();
}

TurnOrder::List TurnOrder::ActiveOrder() const
{
    // Between two turns the first entry is null, so readers have to skip it as GetNextOrder does.
    List order{_active};
    std::ranges::copy_if(
        _fighters, std::back_inserter(order), [this](const auto& fighter) { return fighter != _active; });
    return order;
}

// Whoever has waited longest, then whoever needs the fewest ticks, then whose last turn lies farthest back.
bool TurnOrder::IsBefore(const EntityStatus& a, const EntityStatus& b)
{
    if (a.TurnPointMaxCount() != b.TurnPointMaxCount())
        return a.TurnPointMaxCount() > b.TurnPointMaxCount();
    if (a.GetOrderRate() != b.GetOrderRate())
        return a.GetOrderRate() < b.GetOrderRate();
    if (a.TurnCount != b.TurnCount)
        return a.TurnCount > b.TurnCount;
    return a.ActorId < b.ActorId;
}

void TurnOrder::Sort()
{
    // IsBefore takes references, so empty handles have to go first.
    std::erase(_fighters, nullptr);
    std::ranges::sort(_fighters, [](const auto& a, const auto& b) { return IsBefore(*a, *b); });
}

EntityStatus* TurnOrder::ExecTurnPoint()
{
    std::erase(_fighters, nullptr);
    if (!_active)
        if (const auto ready = std::ranges::find_if(_fighters, CanAct); ready != _fighters.end())
            _active = *ready;
    while (!_active && !_fighters.empty())
        for (const auto& fighter : _fighters) // all of them, whoever is ready first
        {
            fighter->UpdateTurnPoint();
            if (!_active && CanAct(fighter))
                _active = fighter;
        }
    return _active;
}

int32_t TurnOrder::GetNextOrder(const EntityStatus* fighter) const
{
    if (!fighter)
        return 0;
    // Counts the living whose rate isn't above the new one, itself included, hence the -1: with a
    // new rate of 30, itself at 0 and others at 20, 30 and 45, three count and the place is 2.
    const float next = fighter->GetNextOrderRate(true);
    int32_t before = 0;
    for (const auto& other : ActiveOrder())
    {
        if (IsNullOrDead(other))
            continue;
        if (other->GetOrderRate() > next)
            break;
        ++before;
    }
    return before - 1;
}

void TurnOrder::SetBreak()
{
    const auto* world = BattleWorld::Current();
    if (!world)
        return;
    const EntityStatus* first = _active ? Active() : First();
    for (EntityStatus* player : world->GetAllEntityByGroup(ActorGroup::Player))
        player->AddTurnPointToValue(EntityStatus::RequiredTurnPoint + (player == first ? 1 : 0));

    const auto enemies = world->GetAllEntityByGroup(ActorGroup::Enemy);
    int32_t most = 0;
    for (const EntityStatus* enemy : enemies)
        most = std::max(most, enemy->CurrentTurnPoint());
    // The same amount is taken from each enemy: if the highest has 4 points more than required, 5
    // go, which leaves it one short.
    const int32_t excess = std::max(0, most - (EntityStatus::RequiredTurnPoint - 1));
    for (EntityStatus* enemy : enemies)
    {
        enemy->AddTurnPoint(-excess);
        RuleNews::OnMark(enemy, RuleNews::Mark::Break);
    }
    Sort();
    RuleNews::OnOrder();
}

} // namespace App
