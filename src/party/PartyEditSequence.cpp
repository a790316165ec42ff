#include "party/PartyEditSequence.hpp"

#include "dialogs/NowLoading.hpp"
#include "engine/ComponentClass.hpp"

namespace App
{

HOVRA_COMPONENT(PartyEditSequence)

void PartyEditSequence::WhenStarted()
{
    _partyEdit->OnClose = {this, [](const Ref<PartyData>&, const Ref<ClientPartyData>&)
        { Screen::GoTo(std::exchange(BackScene, SceneDefine::StaticScene::Home)); }};
    _partyEdit->Initialize({.ExtraUnit = std::exchange(ExtraUnit, {})});
    NowLoading::Instance()->Hide();
}

} // namespace App
