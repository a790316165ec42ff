#include "engine/movie/MovieController.hpp"

#include "engine/Clock.hpp"
#include "engine/draw/Texture.hpp"
#include "engine/sound/Mixer.hpp"
#include "engine/sound/VorbisReader.hpp"

#include <algorithm>

namespace Engine
{

void MovieController::Prepare(std::string path)
{
    Stop();
    _path = std::move(path);
    _reading = WorkerTask<std::shared_ptr<Movie>>::Start([path = _path] { return Movie::Read(path); });
    ShowTexture(1, 1);
}

void MovieController::Play(float volume)
{
    if (!GetMovie())
        return;
    _isPlaying = true;
    _start = Clock::RealTime();
    if (std::unique_ptr<SoundReader> sound = VorbisReader::Open(_path))
    {
        _voice = Mixer::Instance().Play(std::move(sound));
        _voice->Fade(volume, 0);
    }
}

void MovieController::Pause(bool isPaused)
{
    if (isPaused == _isPaused)
        return;
    if (isPaused)
        _pauseStart = Clock::RealTime();
    else
        _start += Clock::RealTime() - _pauseStart;
    _isPaused = isPaused;
    if (_voice)
        _voice->IsPaused = isPaused;
}

void MovieController::Stop()
{
    if (_voice)
        _voice->Stop();
    _voice = nullptr;
    _reading = {};
    _texture = nullptr;
    _pixels = {};
    _path.clear();
    _isPlaying = _isPaused = false;
}

MovieController::Status MovieController::GetStatus() const
{
    if (_path.empty())
        return Status::Stop;
    if (!_reading.IsDone())
        return Status::Preparing;
    const std::shared_ptr<Movie> movie = GetMovie();
    if (!movie)
        return Status::Error;
    if (!_isPlaying)
        return Status::Ready;
    return PlayedSeconds() < movie->Seconds() ? Status::Playing : Status::PlayEnd;
}

double MovieController::PlayedSeconds() const
{
    const std::shared_ptr<Movie> movie = GetMovie();
    if (!movie || !_isPlaying)
        return 0;
    return std::min((_isPaused ? _pauseStart : Clock::RealTime()) - _start, movie->Seconds());
}

// Pictures are unpacked only when somebody sees them.
void MovieController::Enter(CanvasState&)
{
    const std::shared_ptr<Movie> movie = GetMovie();
    if (!movie || !movie->Draw(PlayedSeconds(), _pixels))
        return;
    if (_texture->Width() != movie->Width() || _texture->Height() != movie->Height())
        ShowTexture(movie->Width(), movie->Height());
    _texture->Write(0, 0, movie->Width(), movie->Height(), _pixels.data());
}

void MovieController::ShowTexture(int width, int height)
{
    _texture = std::make_shared<Texture>(width, height, std::vector<uint8_t>());
    const Rect all{0, 0, float(width), float(height)};
    if (const auto image = Get<Image>())
        image->SetPicture(std::make_shared<Picture>(Picture{.Pixels = {_texture, all}, .Size = all.Size()}));
}

} // namespace Engine
