#pragma once
#include "drama/stage/DramaPart.hpp"

namespace App
{

// A knot is tied a little tighter.
class DramaBondPointUp final : public DramaPart
{
public:
    Routine ShowBondPointUp(int64_t /*bondId*/) { return {}; }
};

} // namespace App
