#pragma once
#include "drama/stage/DramaPart.hpp"

namespace App
{

// The answers to choose from.
class DramaChoices final : public DramaPart
{
public:
    void SetChoices(const Ref<const DramaCommandChoices>& /*choices*/) {}
    Routine Show(float /*duration*/) { return {}; }
    Routine Hide(float /*duration*/) { return {}; }
    DramaCommandChoices::ItemType GetSelectedItem() const { return {}; } // None until one is tapped
};

} // namespace App
