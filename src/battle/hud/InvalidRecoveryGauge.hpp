#pragma once
#include "battle/rules/status/EntityStatus.hpp"
#include "core/QelComponent.hpp"
#include "engine/ClipPlayer.hpp"
#include "ui/QelUIGauge.hpp"

namespace App
{

// The part of somebody's hit points that can't be healed for now.
class InvalidRecoveryGauge final : public QelComponent
{
public:
    void Initialize(EntityStatus* entityActor, bool isStatusBar); // whose end is heard

private:
    void Bind(SceneFields& fields) override;
    void EachFrame() override;
    Routine Live();
    Routine Play(std::string main, std::string effect);
    bool IsBlocked() const
    {
        return _entityActor && _entityActor->IsStatusAilment(MstStatusAilmentEnum::InvalidRecovery);
    }

    Handle<QelUIGauge> _invalidRecoveryGauge;
    Handle<ClipPlayer> _clipPlayer, _clipPlayerEff;
    Handle<EntityStatus> _entityActor;
    bool _isStatusBar = false;
    Coroutine _life; // goes on where it was when it is shown again
};

} // namespace App
