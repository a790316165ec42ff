#pragma once
#include "dialogs/DialogContent.hpp"

namespace App
{

// Asks once what the game is worth to the player, and leads to the store's review or to those who make the game.
class StoreReviewDialogContent final : public DialogContent
{
public:
    static Routine Show(); // unless the player was asked before

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_reviewButton, _closeButton, _contactButton)); }
    void WhenCreated() override;
    Routine Review();

    Handle<AppButton> _reviewButton, _closeButton, _contactButton;
};

} // namespace App
