#pragma once
#include "hub/HubBase.hpp"

namespace App
{

// The home: who is there, the badges of its buttons, and its news.
class HomeState : public virtual HubBase
{
};

} // namespace App
