#pragma once
#include "drama/stage/DramaPart.hpp"

namespace App
{

// A word that is known becomes somebody's.
class DramaKeywordUpgrade final : public DramaPart
{
public:
    Routine Show(int64_t /*keywordId*/, int32_t /*beforeLevel*/, int32_t /*afterLevel*/) { return {}; }
    void OnTap() {}
};

} // namespace App
