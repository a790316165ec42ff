#pragma once
#include "core/QelComponent.hpp"
#include "engine/ui/Label.hpp"
#include "ui/AppButton.hpp"

namespace App
{

// A way to attack: what it takes, and how long it may last: wall/AttackCard.json
class WallDefenseAttackCard final : public QelComponent
{
public:
    void Initialize(bool isFullAttack, const Callback<void()>& onTap);

private:
    void Bind(SceneFields& fields) override;
    void EachFrame() override;

    Handle<Label> _textLabel, _textUseAp, _textAp, _textTime, _textTurn;
    Handle<AppButton> _button;
    int64_t _useStamina = 0;
};

} // namespace App
