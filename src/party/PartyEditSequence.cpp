#include "party/PartyEditSequence.hpp"

#include "engine/ComponentClass.hpp"

namespace App
{

HOVRA_COMPONENT(PartyEditSequence)

void PartyEditSequence::WhenStarted()
{
    _partyEdit->Initialize(
        GetSceneObject(), {.RootCanvas = _nullRootCanvas, .ExtraUnit = std::exchange(ExtraUnit, {})});
}

void PartyEditSequence::ClosePartyEdit() { Screen::GoTo(std::exchange(BackScene, SceneDefine::StaticScene::Home)); }

} // namespace App
