#pragma once
#include "dialogs/DialogContent.hpp"
#include "engine/Reply.hpp"
#include "quest/detail/SkipTicketDialogContent.hpp"
#include "wall/fight/WallDefenseAttackCard.hpp"

namespace App
{

// Before a fight at the wall: how many shells go into the gun, and how hard to strike:
// wall/WallDefenseConfirmDialogContent.json
class WallDefenseConfirmDialogContent final : public DialogContent
{
public:
    struct Choice
    {
        int64_t Shells = 0;
        int64_t Stamina = 0; // 0: the player would rather not
    };

    static Reply<Choice> Ask(int64_t shellMax); // the most that the gun takes
    void Initialize(int64_t shellMax, const Answer<Choice>& choice);
    void Click(Dialog::ButtonType type) override;

private:
    void Bind(SceneFields& fields) override;
    void ShowShells();
    void Choose(int64_t stamina);

    Handle<QuestDetailSliderBar> _shells;
    Handle<Label> _textSpecialItemTitle, _textSpecialItemNumMax, _textSpecialItemNum, _textFullMessage;
    Handle<WallDefenseAttackCard> _normalAttack, _fullAttack;
    Answer<Choice> _choice;
    int64_t _currentSpecialItemNum = 0;
};

} // namespace App
