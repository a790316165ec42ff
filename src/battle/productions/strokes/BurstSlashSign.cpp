/*
 * Shows saved strokes as lit points on a skill's button and swaps between a normal and a charged
 * look. Both states refresh the points on update and change over when IsReady does. Initialize
 * supplies the actor and reserves the first state.
 */
#include "battle/productions/strokes/BurstSlashSign.hpp"

#include "battle/figures/CharacterActor.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(BurstSlashSign)

void BurstSlashSign::WhenCreated()
{
    _stateMachine.RegisterActions(State::Loop, {this, [this] { ShowCharge(false); }},
        {this, [this]
            {
                // Has to come before IsReady, which compares the value stored here and not the
                // actor's own.
                UpdateValue();
                if (IsReady())
                    _stateMachine.Next(State::Charge);
            }});
    _stateMachine.RegisterActions(State::Charge, {this, [this] { ShowCharge(true); }},
        {this, [this]
            {
                UpdateValue();
                if (!IsReady())
                    _stateMachine.Next(State::Loop);
            }});
}

void BurstSlashSign::Initialize(CharacterActor* characterActor)
{
    _characterActor = characterActor;
    _stateMachine.ReserveNext(State::Loop); // the button may still be hidden
}

void BurstSlashSign::ShowCharge(bool isCharged) const
{
    UIUtil::SetDisplay(_nullNormal, !isCharged);
    UIUtil::SetDisplay(_nullCharge, isCharged);
}

int64_t BurstSlashSign::GetValue() const
{
    return _characterActor ? _characterActor->Status->GetExtraPoint(MstBattleExtraPointTypeEnum::BurstSlash) : 0;
}

void BurstSlashSign::UpdateValue()
{
    const int64_t value = GetValue();
    // _value starts at -1, so the first count is shown even if it is 0. A count of 2 lights
    // indices 0 and 1.
    if (std::exchange(_value, value) == value)
        return;
    for (size_t i = 0; i < _nullValue.size(); ++i)
        UIUtil::SetDisplay(_nullValue[i], int64_t(i) < value);
}

} // namespace App
