/*
 * Turns a kind of gear into the caption of its filter tab: the scene supplies the kind, and the
 * text is looked up from it at start.
 */
#include "workshop/dismantle/WeaponDismantleFilterToggle.hpp"

#include "core/Message.hpp"
#include "records/master/message_ids.hpp"

namespace App
{

HOVRA_COMPONENT(WeaponDismantleFilterToggle)

std::string WeaponDismantleFilterToggle::GetText(DismantleType kind)
{
    return Message::Get(kind == DismantleType::Weapon ? MstMessageTypeEnum::Weapon : MstMessageTypeEnum::Accessory);
}

void WeaponDismantleFilterToggle::Bind(SceneFields& fields)
{
    ValueTabToggle::Bind(fields);
    fields.Bind("kind", _value);
    fields.Bind(NAMED(_text));
}

} // namespace App
