#pragma once
#include "drama/stage/DramaPart.hpp"

namespace App
{

// A word is written into the book.
class DramaKeywordCollect final : public DramaPart
{
public:
    Routine StartUiControl(Ref<const MstKeywordRecord> /*keyword*/, int32_t /*level*/) { return {}; }
    void OnTap() {}
};

} // namespace App
