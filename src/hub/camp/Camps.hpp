#pragma once
#include "hub/HubBase.hpp"

namespace App
{

// The camp after a dungeon: people, food and talk.
class Camps : public virtual HubBase
{
};

} // namespace App
