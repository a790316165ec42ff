#include "battle/hud/controls/UserInputArea.hpp"

#include "battle/BattleNews.hpp"

namespace App
{

HOVRA_COMPONENT(UserInputArea)

void UserInputArea::WhenCreated()
{
    ClipMark::WhenCreated();
    BattleNews::OnUserInput.Add({this, [this](bool isEnabled) { SetActive(isEnabled); }});
}

} // namespace App
