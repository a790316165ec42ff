#pragma once
#include "hub/HubBase.hpp"

namespace App
{

// World layers, their maps and places: which are open, and where the player stands.
class StoryMaps : public virtual HubBase
{
};

} // namespace App
