#pragma once
#include "hub/HubBase.hpp"

namespace App
{

// How close people have come: between characters, within a crew, and what that brings.
class Bonds : public virtual HubBase
{
};

} // namespace App
