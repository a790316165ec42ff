#pragma once
#include "battle/BattleNews.hpp"
#include "dialogs/DialogContent.hpp"

namespace App
{

// What it costs to go on after a lost fight, and what is left of the player's Pearls then. Nothing is spent here.
//   co_yield BattleContinueDialogContent::Ask(offer);
class BattleContinueDialogContent final : public DialogContent
{
public:
    static Routine Ask(ContinueOffer offer); // the offer takes the answer

    void Initialize(ContinueOffer offer);
    void Click(Dialog::ButtonType type) override;

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;

    Handle<Label> _message, _messageSub;
    Handle<Label> _beforePayNum, _afterPayNum, _beforeFreeNum, _afterFreeNum;
    Handle<SceneObject> _afterPayShort, _afterFreeShort; // in place of what would be left
    Handle<AppButton> _buttonLaw;
    ContinueOffer _offer;
    int64_t _useFreeGem = 0, _usePayGem = 0;
};

} // namespace App
