/*
 * Binds and fills what the tappable rows about a fighter share. The tap goes to OnClick(), which
 * reads _text at that moment, so a derived row has to set it.
 */
#include "battle/hud/sheet/CharacterInfoItem.hpp"

#include "core/Message.hpp"
#include "engine/SceneFields.hpp"
#include "records/master/message_ids.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

void CharacterInfoItem::Bind(SceneFields& fields) { fields.Bind(NAMED(_button, _nullTextInfo, _nullTurn, _textTurn)); }

void CharacterInfoItem::WhenCreated() { UIUtil::AddListener(_button, {this, &CharacterInfoItem::OnClick}); }

void CharacterInfoItem::SetTurn(int64_t turn, bool isShown)
{
    UIUtil::SetText(_textTurn, Message::Get(MstMessageTypeEnum::RestTurn, {turn}));
    // The text is written even when the turn display is hidden.
    UIUtil::SetDisplay(_nullTurn, isShown);
}

} // namespace App
