#include "stage/Skirmish.hpp"

namespace App
{

HOVRA_COMPONENT(Skirmish)

void Skirmish::Bind(SceneFields& fields) { fields.Bind(NAMED(_fighter, _foe, _sparks, _rig, _pause)); }

void Skirmish::WhenStarted()
{
    _fighter->OnEvent.Add({this, &Skirmish::Hit});
    Run(Fight());
}

Routine Skirmish::Fight()
{
    for (;;)
    {
        _fighter->CrossFade("Idle", 0.15f);
        co_yield Seconds{_pause};
        _fighter->CrossFade("Attack", 0.07f);
        do
            co_yield Frame{};
        while (!_fighter->IsFinished("Attack"));
    }
}

void Skirmish::Hit(const ClipEvent& event)
{
    constexpr int hitEvent = 50;
    if (event.Number != hitEvent)
        return;
    _foe->CrossFade("KnockBack", 0.03f);
    _foe->PlayQueued("Idle", ClipPlayer::QueueMode::CompleteOthers);
    _sparks->Play();
    _rig->Push({0.6f, 0.4f, 0}, 0.4f);
}

} // namespace App
