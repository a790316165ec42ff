#pragma once
#include "engine/movie/Movie.hpp"
#include "engine/sound/Voice.hpp"
#include "engine/ui/Image.hpp"
#include "engine/WorkerTask.hpp"

namespace Engine
{

// Plays a movie in the Image of its object. Its time passes whether or not anybody sees or hears it, also while the
// game stands still; one that can't be played is over at once.
class MovieController final : public CanvasElement
{
public:
    enum class Status
    {
        Stop,
        Preparing,
        Ready, // the first picture can be seen
        Playing,
        PlayEnd, // the last one stays
        Error
    };

    ~MovieController() override { Stop(); }

    void Prepare(std::string path); // stops the movie before it; from here on the image is transparent
    void Play(float volume); // once it is ready
    void Pause(bool isPaused);
    void Stop(); // and lets go of the movie

    Status GetStatus() const;
    double PlayedSeconds() const;

    void Enter(CanvasState& state) override;

private:
    std::shared_ptr<Movie> GetMovie() const
    {
        return !_path.empty() && _reading.IsDone() ? _reading.Result() : nullptr;
    }
    void ShowTexture(int width, int height); // a transparent one

    std::string _path;
    WorkerTask<std::shared_ptr<Movie>> _reading;
    std::shared_ptr<Texture> _texture;
    std::vector<uint8_t> _pixels;
    std::shared_ptr<Voice> _voice;
    bool _isPlaying = false, _isPaused = false;
    double _start = 0, _pauseStart = 0; // real time; pauses move the start on
};

} // namespace Engine
