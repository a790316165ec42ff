#pragma once
#include "hub/HubBase.hpp"

namespace App
{

// The Questions and their two answers, bookmarks, and the sign of the Pilot.
class Destinies : public virtual HubBase
{
};

} // namespace App
