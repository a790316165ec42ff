#pragma once
#include "core/QelComponent.hpp"
#include "core/StateMachine.hpp"
#include "engine/ClipPlayer.hpp"
#include "engine/ui/Label.hpp"

namespace App
{

// What the chain adds to each blow. It reacts to that alone, not to every link.
class ChainInfoDamage final : public QelComponent
{
public:
    enum class StateDamage
    {
        Wait,
        In,
        PreUp,
        Up,
        Max // from LongChain links on
    };
    static constexpr int32_t LongChain = 15;

    void SetStateWait() { _stateMachineDamage.Next(StateDamage::Wait); }
    void SetDamageRate(int32_t chain, int64_t value); // hundredths of a per cent
    StateDamage CurrentState() const { return _stateMachineDamage.Current(); }

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void EachFrame() override { _stateMachineDamage.Update(); }
    void SetTextDamage(int64_t damageRate);

    Routine UpdateWait();
    Routine UpdateIn();
    Routine UpdatePreUp();
    Routine UpdateUp();
    Routine UpdateMax();
    Routine WaitForChange(StateDamage next);

    Handle<ClipPlayer> _clipPlayerDamage; // on what is seen
    std::vector<Handle<Label>> _textDamages;
    std::string _damageFormat; // "Damage +{0:#,0}%"
    int32_t _chain = -1;
    int64_t _damageRate = 0, _damageRateTemp = 0; // as it is shown, and as it shall be
    StateMachine<StateDamage> _stateMachineDamage{StateDamage::Wait};
};

} // namespace App
