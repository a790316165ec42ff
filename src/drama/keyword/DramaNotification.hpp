#pragma once
#include "drama/stage/DramaPart.hpp"

namespace App
{

// Short notices that come one after the other.
class DramaNotification final : public DramaPart
{
public:
    void AddNotification(const Ref<const DramaCommandNotification>& /*notification*/) {}
};

} // namespace App
