#pragma once
#include "drama/player/DramaLogger.hpp"
#include "drama/stage/DramaPart.hpp"

namespace App
{

// All that was said so far.
class DramaLogWindow final : public DramaPart
{
public:
    void Initialize() {}
    void Show(const std::vector<DramaLogger::LogUnit>& /*logUnits*/) {}
};

} // namespace App
