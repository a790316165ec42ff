/*
 * Fills one card for a normal or a full attack, and keeps its stamina preview up to date.
 * Initialize sets the fixed texts and the cost that EachFrame then subtracts.
 */
#include "wall/fight/WallDefenseAttackCard.hpp"

#include "base/Format.hpp"
#include "core/Message.hpp"
#include "data/rules/player/StaminaOfPlayer.hpp"
#include "engine/ComponentClass.hpp"
#include "records/master/message_ids.hpp"
#include "records/master/player.hpp"
#include "ui/UIUtil.hpp"
#include "wall/WallDefenseSystem.hpp"

namespace App
{

HOVRA_COMPONENT(WallDefenseAttackCard)

void WallDefenseAttackCard::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_textLabel, _textUseAp, _textAp, _textTime, _textTurn, _button));
}

void WallDefenseAttackCard::Initialize(bool isFullAttack, const Callback<void()>& onTap)
{
    // Until this is set the cost is 0, and the preview would show no loss.
    _useStamina = isFullAttack ? WallDefenseSystem::StaminaFullAttack : WallDefenseSystem::StaminaNormalAttack;
    UIUtil::SetText(
        _textLabel, Message::Get(isFullAttack ? MstMessageTypeEnum::FullAttack : MstMessageTypeEnum::NormalAttack));
    UIUtil::SetText(_textUseAp, std::to_string(_useStamina));
    UIUtil::SetText(_textTime, Format("{0}", {WallDefenses::GetWallDefenseBattleTime(isFullAttack)}));
    UIUtil::SetText(_textTurn, std::to_string(WallDefenses::GetWallDefenseBattleTurn(isFullAttack)));
    UIUtil::AddListener(_button, onTap);
}

void WallDefenseAttackCard::EachFrame()
{
    // Read anew each frame, so the card follows changes while it is open. With 2 stamina and a
    // cost of 3 it shows 2 → -1, the latter in the warning colour; the button is not locked here.
    const int64_t stamina = GetCurrentStamina(MstStaminaTypeEnum::WallDefense);
    const int64_t left = stamina - _useStamina;
    UIUtil::SetText(_textAp, Format(left < 0 ? "{0} → <color=onPaperBad>{1}</color>" : "{0} → {1}", {stamina, left}));
}

} // namespace App
