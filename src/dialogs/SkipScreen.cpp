#include "dialogs/SkipScreen.hpp"

#include "engine/Clock.hpp"
#include "engine/ComponentClass.hpp"

namespace App
{

HOVRA_COMPONENT(SkipScreen)

void SkipScreen::WhenCreated()
{
    UIUtil::AddListener(_button, {this, [this] { _isSkipped = true; }});
}

void SkipScreen::Show()
{
    _isSkipped = false;
    UIUtil::SetDisplay(_button, true);
}

Routine SkipScreen::WaitForClip(Handle<ClipPlayer> player, std::string clip)
{
    UIUtil::Restart(player, clip);
    while (!_isSkipped && !UIUtil::IsFinishedNormalizedTime(player, clip))
        co_yield Frame{};
    if (!_isSkipped || !player || !player->IsPlaying())
        co_return;
    UIUtil::SetNormalizedTime(player, clip, 1);
    player->Sample(); // another clip may take its place at once, and leave alone what this one moved
}

Routine SkipScreen::WaitForSeconds(float seconds)
{
    for (float left = seconds; left > 0 && !_isSkipped; left -= Clock::DeltaTime())
        co_yield Frame{};
}

} // namespace App
