#pragma once
#include "assets/LoadState.hpp"
#include "core/App.hpp"
#include "engine/movie/MovieController.hpp"
#include "engine/Reply.hpp"

#include <string>

namespace App
{

// Plays one movie at a time in an image of a screen. The owner calls Clean when it is done with it.
//   co_yield _moviePlayer.Play(_image, movieId);
class MoviePlayer final : public Tracked
{
public:
    bool EnableAutoStop = true; // else the last picture stays after Play until Stop

    static std::string GetAppLoadPath(int64_t movieId); // empty when there is no such movie

    // Ends when the first picture can be seen. None when nothing can be played.
    Reply<Handle<MovieController>> PlayStart(Handle<SceneObject> attachObj, std::string path);
    Reply<Handle<MovieController>> PlayStart(Handle<SceneObject> attachObj, int64_t movieId);
    // Ends with the movie. Neither callback hears of one that can't be played.
    Routine Play(Handle<SceneObject> attachObj, int64_t movieId, Callback<void()> onDrawBegin = {},
        Callback<void()> onStopBegin = {});
    void Stop(); // hides the image
    void Pause(bool sw);
    void Clean();

    static bool IsStop(const MovieController* controller); // or can't be played
    static double GetPlayingSec(const MovieController* controller);

private:
    Handle<MovieController> GetController() const;
    void Unload();

    Handle<SceneObject> _attachObj;
    Ref<LoadState<std::string>> _loadState;
};

} // namespace App
