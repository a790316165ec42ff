#pragma once
#include "battle/hud/ClipMark.hpp"

namespace App
{

// Controls that are there only while the player may do something.
class UserInputArea final : public ClipMark
{
private:
    void WhenCreated() override;
};

} // namespace App
