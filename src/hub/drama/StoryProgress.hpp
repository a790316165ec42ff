#pragma once
#include "hub/HubBase.hpp"

namespace App
{

// Which stories can be read, were read, and what reading them has opened.
class StoryProgress : public virtual HubBase
{
};

} // namespace App
