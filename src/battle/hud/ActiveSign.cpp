/*
 * Hangs a sign at the height of the figure's battle model and colours it by group, anew with each
 * call of Initialize.
 */
#include "battle/hud/ActiveSign.hpp"

namespace App
{

HOVRA_COMPONENT(ActiveSign)

void ActiveSign::Bind(SceneFields& fields)
{
    CharacterUi::Bind(fields);
    fields.Bind(NAMED(_qelUiColorExchangeImage));
}

void ActiveSign::Initialize(App::EntityActor* entityActor)
{
    CharacterUi::Initialize(entityActor, {0, entityActor->BattleModelHeight(), 0});
    _qelUiColorExchangeImage->ChangeColor(entityActor->Group == ActorGroup::Player ? "Player" : "Enemy");
}

} // namespace App
