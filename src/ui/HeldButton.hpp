#pragma once
#include "ui/AppButton.hpp"

namespace App
{

// For a button that counts on while it is held: a long press, after which letting go is no tap.
void AddListenerHold(AppButton* button, const Callback<void()>& onHold);

} // namespace App
