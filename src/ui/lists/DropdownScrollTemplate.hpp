#pragma once
#include "core/App.hpp"
#include "engine/ui/ScrollRect.hpp"

namespace App
{

// Beside the ScrollRect of a dropdown's list: it opens where the chosen option is, no higher than its options need.
class DropdownScrollTemplate final : public Component
{
    void WhenCreated() override { _sr = Get<ScrollRect>(); }
    void WhenEnabled() override;
    void AfterFrame() override;

    Handle<ScrollRect> _sr;
    bool _isOpening = false; // the options have no places yet
    float _mostHeight = 0; // of the list, as it was made
};

} // namespace App
