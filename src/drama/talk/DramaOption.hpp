#pragma once
#include "drama/stage/DramaPart.hpp"
#include "drama/talk/DramaMeatballMenu.hpp"

namespace App
{

// The menu of a story: speed, log, skip, auto, sharing.
class DramaOption final : public DramaPart
{
public:
    void Open(Handle<DramaMeatballMenu> /*meatball*/, bool /*isRecollection*/) {}
    bool IsClosed() const { return true; }
    void SetSkipDisableConstant(bool /*isDisabled*/) {} // for the whole story
    void SetSnsDisableConstant(bool /*isDisabled*/) {}
    void SetSkipDisable(bool /*isDisabled*/) {} // for now
    void SetSnsDisable(bool /*isDisabled*/) {}
};

} // namespace App
