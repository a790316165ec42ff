#include "stage/StartsWith.hpp"

namespace App
{

HOVRA_COMPONENT(StartsWith)

void StartsWith::WhenStarted()
{
    const auto player = Get<ClipPlayer>();
    player->Play(_clip);
    player->SetNormalizedTime(_clip, _from);
}

} // namespace App
