#pragma once
#include "drama/stage/DramaPart.hpp"

namespace App
{

// All that can be tapped during a story.
class DramaUI final : public DramaPart
{
public:
    enum class Mode
    {
        Normal,
        Movie
    };
    void SetVisible(bool /*visible*/) {}
    void SetMode(Mode /*mode*/) {}
    Routine ForceHideOptionLayout() { return {}; } // before a film
    Routine ForceHideOptionMovieLayout() { return {}; } // after it
};

} // namespace App
