#pragma once
#include "audio/movie/MoviePlayer.hpp"
#include "drama/stage/DramaPart.hpp"

namespace App
{

// Films within a story.
class DramaMovie final : public DramaPart
{
public:
    Routine Play(Ref<const DramaCommandMovie> command); // ends with the film
    void Suspend() { _moviePlayer.Pause(true); }
    void Resume() { _moviePlayer.Pause(false); }
    Routine ForceHide(bool immediately) override;
    void Clean() override { _moviePlayer.Clean(); }

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_movieUiObject)); }
    void WhenDestroyed() override;
    void OnDrawBegin() { SetStageVisible(false); }
    void OnStopBegin() { SetStageVisible(true); }
    static void SetStageVisible(bool isVisible); // the controls and the colours over the stage

    Handle<SceneObject> _movieUiObject;
    MoviePlayer _moviePlayer;
};

} // namespace App
