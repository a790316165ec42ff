#pragma once
#include "battle/figures/CharacterActor.hpp"
#include "engine/ui/Label.hpp"
#include "ui/AppButton.hpp"

namespace App
{

// Leaves the turn to the next one, and says how many Beats come back then. A finger that rests there only reads that.
class TurnEndButton final : public QelComponent
{
public:
    void SetCharacter(CharacterActor* characterActor);
    void PlayAnimation(const char* stateName) const;

private:
    void Bind(SceneFields& fields) override
    {
        fields.Bind(NAMED(_button, _textBp, _clipPlayer, _whatText, _keepsText));
    }
    void WhenCreated() override;
    void EachFrame() override { _button->Interactable = IsEnable(); }
    static bool IsEnable();
    void OnTap();
    void Explain();

    Handle<AppButton> _button;
    Handle<Label> _textBp;
    Handle<ClipPlayer> _clipPlayer;
    std::string _whatText, _keepsText; // what it does, and what becomes of the Beats
    bool _isRead = false; // by the press under way
};

} // namespace App
