#pragma once
#include "drama/stage/DramaPart.hpp"
#include "drama/talk/DramaMeatballMenu.hpp"

namespace App
{

// The menu while a film plays.
class DramaOptionMovie final : public DramaPart
{
public:
    void Open(Handle<DramaMeatballMenu> /*meatball*/, bool /*isRecollection*/) {}
    bool IsClosed() const { return true; }
    void SetSnsDisable(bool /*isDisabled*/) {}
};

} // namespace App
