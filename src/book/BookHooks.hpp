#pragma once
#include "core/App.hpp"

namespace App
{

void JoinBook(); // opens the record book over whichever screen asks for it, from start-up on

} // namespace App
