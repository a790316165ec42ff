/*
 * Keeps the list of ailments an entity suffers from: takes new ones in, counts their turns, ends
 * them and answers questions about them. Adding, counting and ending all lead to TellAilments,
 * which recalculates the values, sorts the list, chooses which effects are seen and then tells of
 * the change. Because of that sorting, and because ending a Break may run abilities, a place in
 * the list or a pointer to an entry must not be relied on after such a call.
 */
#include "battle/rules/attack/InvokeAbility.hpp"
#include "battle/rules/RuleNews.hpp"
#include "battle/rules/status/EntityStatus.hpp"
#include "data/queries/skill/MstStatusAilmentEnumExtensions.hpp"

#include <algorithm>
#include <set>

namespace App
{

namespace
{

using Ailment = MstStatusAilmentEnum;

// UpdateStatusAilmentData counts an ailment only when this equals its turnStart, so a call with
// true passes over Sleep and one with false passes over Break.
constexpr bool CountsAtTurnStart(MstStatusAilmentEnum ailment)
{
    return ailment == Ailment::Break || ailment == Ailment::Down;
}

} // namespace

// Here the held ailment gives way to the new one; in IsInvalid the new one is refused. The order
// of the arguments matters in both.
bool EntityStatus::IsExclusive(MstStatusAilmentEnum held, MstStatusAilmentEnum added)
{
    return held == Ailment::Attention && added == Ailment::Berserker;
}

bool EntityStatus::IsInvalid(MstStatusAilmentEnum held, MstStatusAilmentEnum added)
{
    return (held == Ailment::Berserker && added == Ailment::Attention)
        || (held == Ailment::Freeze && added == Ailment::Down);
}

void EntityStatus::AddStatusAilmentData(const StatusAilmentData& data)
{
    const auto holds = [&](auto&& relation)
    {
        return std::ranges::any_of(
            _ailments, [&](const auto& held) { return relation(held.StatusAilment, data.StatusAilment); });
    };
    // Asked before anything changes, so a refused ailment leaves the list as it was and shows no
    // text.
    if (holds(IsInvalid))
        return;
    if (holds(IsExclusive))
        RemoveStatusAilmentData(Ailment::Attention);
    _ailments.push_back(data);
    // An ailment that already brings its effect gets no second one. The stored entry is handed
    // over, not the argument, and back() is the new entry only until TellAilments sorts.
    if (!data.VfxObject)
        OnAilment(_ailments.back());
    Show({.Text = GetDisplayName(data.StatusAilment), .Type = FlyTextData::TextType::Debuff});
    TellAilments();
}

void EntityStatus::RemoveStatusAilmentData(MstStatusAilmentEnum ailment)
{
    // A Break can't be taken away here: it ends through EndAilment, which also resets the break
    // points and sets off the recovery abilities.
    if (ailment == Ailment::Break)
        return;
    std::erase_if(_ailments,
        [ailment](StatusAilmentData& held)
        {
            if (held.StatusAilment != ailment)
                return false;
            // The handle goes with the entry, so the effect has to be destroyed first.
            held.DestroyVfx();
            return true;
        });
    TellAilments();
    WhenAilmentEnded(ailment);
}

void EntityStatus::EndAilment(size_t index)
{
    // Kept aside because the entry is gone by the time WhenAilmentEnded needs its kind.
    const MstStatusAilmentEnum ailment = _ailments[index].StatusAilment;
    _ailments[index].DestroyVfx();
    if (ailment == Ailment::Break)
    {
        ResetBreakPoint();
        InvokeAbility(*this, MstAbilityTriggerEnum::BreakRecovery); // may bring or end others
        // The abilities may have moved the entry, so it is looked up again as the Break with no
        // turns left; a new Break with turns of its own is not mistaken for it. If none is found,
        // index becomes the size of the list and nothing is erased.
        const auto ended = std::ranges::find_if(
            _ailments, [](const auto& held) { return held.StatusAilment == Ailment::Break && held.Turn == 0; });
        index = size_t(ended - _ailments.begin());
    }
    if (index < _ailments.size())
        _ailments.erase(_ailments.begin() + std::ptrdiff_t(index));
    TellAilments();
    WhenAilmentEnded(ailment);
}

void EntityStatus::WhenAilmentEnded(MstStatusAilmentEnum ailment)
{
    // With two of them held, the end of the first changes nothing as long as the other is still
    // valid.
    if (ailment == Ailment::InvalidRecovery && !IsStatusAilment(Ailment::InvalidRecovery))
        RuleNews::OnStatusBar(this, 2); // heals work again
}

std::vector<MstStatusAilmentEnum> EntityStatus::UpdateStatusAilmentData(bool turnStart)
{
    std::vector<MstStatusAilmentEnum> ended;
    // Goes from the back, so that erasing an entry doesn't shift those before it, which are still
    // to be counted.
    for (size_t i = _ailments.size(); i-- > 0;)
    {
        // Abilities set off by the end of a Break may have shortened the list, hence the check of
        // the place before it is used.
        if (i >= _ailments.size() || CountsAtTurnStart(_ailments[i].StatusAilment) != turnStart)
            continue;
        StatusAilmentData& ailment = _ailments[i];
        ++ailment.ContinuedTurn;
        // A Turn of 1 reaches 0 and ends below; an endless one of -1 goes to -2, away from 0.
        --ailment.Turn;
        // ContinuedTurn has been raised already, so the first draw for a Stun is made with one
        // turn's worth of the rate, not with 0.
        const bool isAwake = ailment.StatusAilment == Ailment::Stun && ailment.IsRecovery(0);
        const bool isAlone = ailment.StatusAilment == Ailment::Attention && IsNullOrDead(ailment.Sender);
        // Down ends at its first count, however many turns it has left.
        if (isAwake || isAlone || ailment.StatusAilment == Ailment::Down || ailment.Turn == 0)
        {
            // Noted before EndAilment, since the reference no longer stands for this entry
            // afterwards.
            ended.push_back(ailment.StatusAilment);
            EndAilment(i);
        }
        else
            TellAilments();
    }
    return ended;
}

std::vector<MstStatusAilmentEnum> EntityStatus::ResetResistStatusAilment()
{
    std::vector<MstStatusAilmentEnum> ended;
    for (size_t i = _ailments.size(); i-- > 0;)
        if (i < _ailments.size() && _ailments[i].StatusAilment == Ailment::Down)
        {
            // One entry goes into the result for each Down that is ended, so the same kind can
            // appear several times.
            ended.push_back(Ailment::Down);
            EndAilment(i);
        }
    return ended;
}

void EntityStatus::ResetStatusAilmentData()
{
    _ailments.clear();
    TellAilments();
}

void EntityStatus::TellAilments()
{
    // Comes first, so that whatever reacts to OnUpdateStatusAilment finds the new values.
    Calculate();
    UpdateStatusAilmentVfx();
    OnUpdateStatusAilment();
}

void EntityStatus::UpdateStatusAilmentVfx()
{
    constexpr size_t MostShown = 2; // of those that have a priority
    // Highest priority first, because the loop below gives out its places in this order. Being
    // stable, the sort keeps those of equal priority in the order they had.
    std::ranges::stable_sort(
        _ailments, std::greater(), [](const auto& ailment) { return GetVfxPriority(ailment.StatusAilment); });
    std::set<MstStatusAilmentEnum> shown;
    size_t shownByPriority = 0;
    for (const StatusAilmentData& ailment : _ailments)
    {
        const bool hasPriority = GetVfxPriority(ailment.StatusAilment) > 0;
        // The insertion stands last, so an entry that isn't shown for another reason doesn't claim
        // its kind. With priorities 3, 2, 1 and 0 on four different valid kinds, the first two and
        // the last are shown.
        const bool isShown = ailment.IsValid() && (!hasPriority || shownByPriority < MostShown)
            && shown.insert(ailment.StatusAilment).second;
        shownByPriority += isShown && hasPriority;
        if (ailment.VfxObject)
            ailment.VfxObject->SetActive(isShown);
    }
}

// ---- what it suffers from

bool EntityStatus::IsStatusAilment(MstStatusAilmentEnum ailment) const
{
    return std::ranges::any_of(
        _ailments, [ailment](const auto& held) { return held.StatusAilment == ailment && held.IsValid(); });
}

// The highest AddValue wins, and among equals the later in the list. The pointer leads into the
// list and holds only until that changes.
const StatusAilmentData* EntityStatus::GetStatusAilmentData(MstStatusAilmentEnum ailment) const
{
    const StatusAilmentData* strongest = nullptr;
    for (const StatusAilmentData& held : _ailments)
        if (held.StatusAilment == ailment && held.IsValid() && (!strongest || held.AddValue >= strongest->AddValue))
            strongest = &held;
    return strongest;
}

const StatusAilmentData* EntityStatus::GetStatusAilmentDataByTurn(MstStatusAilmentEnum ailment) const
{
    const StatusAilmentData* longest = nullptr;
    for (const StatusAilmentData& held : _ailments)
    {
        if (held.StatusAilment != ailment || !held.IsValid())
            continue;
        // Endless beats any number of turns, and since it is below 0 the comparison further down
        // would rank it last.
        if (held.Turn < 0)
            return &held;
        if (!longest || held.Turn > longest->Turn)
            longest = &held;
    }
    return longest;
}

FixedValueInt64 EntityStatus::GetStatusAilmentParameterInt(MstStatusAilmentEnum ailment) const
{
    // Several of a kind multiply and don't add up; 100 is what comes back when there are none.
    FixedValueInt64 value = 100;
    for (const StatusAilmentData& held : _ailments)
        if (held.StatusAilment == ailment)
            value = value * FixedValueInt64::OfHundredths(held.ParameterInt1) / 100;
    return value;
}

bool EntityStatus::IsSkipTurn() const
{
    return IsStatusAilment(Ailment::Sleep) || IsStatusAilment(Ailment::Freeze) || IsStatusAilment(Ailment::Stun)
        || IsStatusAilment(Ailment::Break);
}

// Down keeps somebody from acting but is not among the reasons to skip a turn.
bool EntityStatus::IsInvalidAction() const { return IsSkipTurn() || IsStatusAilment(Ailment::Down); }
bool EntityStatus::IsOffsetOffByStatusAliment() const
{
    return IsStatusAilment(Ailment::Break) || IsStatusAilment(Ailment::Down);
}

const EntityStatus* EntityStatus::SenderOf(MstStatusAilmentEnum ailment) const
{
    const StatusAilmentData* held = GetStatusAilmentData(ailment);
    return held ? held->Sender : nullptr;
}

} // namespace App
