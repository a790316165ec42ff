#pragma once
#include "battle/hud/ClipMark.hpp"

namespace App
{

// Controls that are there only while it is the player's turn to do something.
class UserInputArea final : public ClipMark
{
private:
    void WhenCreated() override;
    void EachFrame() override;

    bool _isTurn = false, _isUserInput = false;
};

} // namespace App
