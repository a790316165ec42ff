#pragma once
#include "kit/icons/CountedFaceIcon.hpp"

namespace App
{

// What breaks the rarity of one style. The number and the ground are hidden at first.
class StarOfFateIcon final : public CountedFaceIcon
{
public:
    void Initialize(const Handle<SceneObject>& parent, int64_t styleId); // nothing for a missing style
};

} // namespace App
