#pragma once
#include "drama/stage/DramaPart.hpp"

namespace App
{

// Films within a story.
class DramaMovie final : public DramaPart
{
public:
    Routine Play(Ref<const DramaCommandMovie> /*command*/) { return {}; }
    Routine Suspend() { return {}; }
    Routine Resume() { return {}; }
};

} // namespace App
