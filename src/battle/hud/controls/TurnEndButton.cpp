/*
 * Ends the player's turn on a tap, and shows with a plus sign how many battle points the active
 * character gets back. One press runs through three listeners: pointer down clears _isRead, a long
 * press sets it and shows the explanation, and the tap ends the turn only if it is still clear. So
 * a finger that has read the text can lift without ending anything.
 */
#include "battle/hud/controls/TurnEndButton.hpp"

#include "battle/flow/BattleTutorialSystem.hpp"
#include "battle/flow/NormalBattleSystem.hpp"
#include "battle/hud/controls/SkillListItem.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(TurnEndButton)

void TurnEndButton::WhenCreated()
{
    UIUtil::AddListener(_button, {this, &TurnEndButton::OnTap});
    _button->OverrideLongPressTime = SkillListItem::LongTapLength;
    _button->AddListenerOnPointerDown({this, [this] { _isRead = false; }});
    _button->AddListenerOnLongPress({this, &TurnEndButton::Explain});
    BattleNews::OnSetUp.Add(
        {this, [this] { UIUtil::SetDisplay(this, !BattleTutorialSystem::IsPrologueBattle()); }}); // turns end there
    BattleNews::OnActiveCharacter.Add({this, &TurnEndButton::SetCharacter});
    BattleNews::OnTurn.Add({this, [this](bool isIn) { PlayAnimation(isIn ? "Default" : "Out"); }});
}

void TurnEndButton::SetCharacter(CharacterActor* characterActor)
{
    // Without a character the last number stays.
    if (characterActor)
        UIUtil::SetText(_textBp,
            "<voffset=0.1em><size=20>+</size></voffset>"
                + std::to_string(characterActor->Status->GetRecoverBattlePoint()));
}

void TurnEndButton::PlayAnimation(const char* stateName) const
{
    if (GetSceneObject()->IsActive()) // what it hangs below may come later in the turn
        UIUtil::Restart(_clipPlayer, stateName);
}

bool TurnEndButton::IsEnable()
{
    const auto system = NormalBattleSystem::Instance();
    return system && system->IsCharacterTurnWait();
}

void TurnEndButton::OnTap()
{
    // Asked again here, since Interactable is only as fresh as the last EachFrame.
    if (!_isRead && IsEnable())
        NormalBattleSystem::Instance()->FinishTurn();
}

void TurnEndButton::Explain()
{
    _isRead = true;
    BattleNews::OnInfo(_keepsText, _whatText, BattleNews::InfoColor::Normal);
}

} // namespace App
