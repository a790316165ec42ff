#pragma once
#include "hub/HubBase.hpp"

namespace App
{

// The story tour with its lucky box, and what is shared.
class StoryTours : public virtual HubBase
{
};

} // namespace App
