#pragma once
#include "drama/stage/DramaPart.hpp"
#include "drama/talk/DramaMeatballMenu.hpp"

namespace App
{

// All that can be tapped during a story: the three dots, and the menu that they open.
class DramaUI final : public DramaPart
{
public:
    enum class Mode
    {
        Normal,
        Movie // the dots open the film's menu
    };
    void SetVisible(bool visible);
    void SetMode(Mode mode) { _mode = mode; }
    Routine ForceHideOptionLayout(); // before a film
    Routine ForceHideOptionMovieLayout(); // after it

private:
    void Bind(SceneFields& fields) override;
    void OnStart() override;
    void OpenOption();

    std::vector<Handle<SceneObject>> _fullscreenTops, _uiObjects;
    Handle<DramaMeatballMenu> _uiButton;
    Mode _mode = Mode::Normal;
};

} // namespace App
