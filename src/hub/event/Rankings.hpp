#pragma once
#include "hub/HubBase.hpp"

namespace App
{

// Rankings as they were last fetched.
class Rankings : public virtual HubBase
{
};

} // namespace App
