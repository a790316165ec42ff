#pragma once
#include "platform/WebPagesDialogContent.hpp"

namespace App
{

// The legal pages of the game, and who made it.
class UserSupportMenuDialogContent final : public WebPagesDialogContent
{
public:
    static Routine Show();
};

} // namespace App
