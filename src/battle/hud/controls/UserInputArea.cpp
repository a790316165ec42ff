/*
 * Keeps two flags from the battle news and is active only while both hold; they start false, so it
 * begins hidden.
 */
#include "battle/hud/controls/UserInputArea.hpp"

#include "battle/BattleNews.hpp"

namespace App
{

HOVRA_COMPONENT(UserInputArea)

void UserInputArea::WhenCreated()
{
    ClipMark::WhenCreated();
    BattleNews::OnTurn.Add({this, [this](bool isIn) { _isTurn = isIn; }});
    BattleNews::OnUserInput.Add({this, [this](bool isEnabled) { _isUserInput = isEnabled; }});
}

void UserInputArea::EachFrame()
{
    SetActive(_isTurn && _isUserInput);
    ClipMark::EachFrame();
}

} // namespace App
