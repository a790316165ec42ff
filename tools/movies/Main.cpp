// hovra-movies LIST OUTPUT-FOLDER MOVIE
// Films the scene that the list names for the movie. Several can be filmed at once.
#include "base/SafeFile.hpp"
#include "engine/draw/Window.hpp"
#include "engine/FrameLoop.hpp"
#include "engine/Program.hpp"
#include "engine/Scene.hpp"
#include "movies/MovieWriter.hpp"
#include "sounds/Loudness.hpp"
#include "sounds/Score.hpp"
#include "sounds/VorbisWriter.hpp"

#include <iostream>

namespace
{

using Engine::Bitmap;
using Shared::Json;

constexpr int Width = 960, Height = 480; // drawn at twice that, which smooths the edges
constexpr int FramesPerSecond = 30;
constexpr float Loudness = -20; // LUFS

Bitmap Halved(const Bitmap& picture)
{
    Bitmap half{picture.Width / 2, picture.Height / 2, {}};
    half.Pixels.reserve(picture.Pixels.size() / 4);
    const size_t row = size_t(picture.Width) * 4;
    for (size_t y = 0; y < size_t(half.Height); ++y)
        for (size_t x = 0; x < row; x += 8)
        {
            const uint8_t* pixel = &picture.Pixels[y * 2 * row + x];
            for (size_t i = 0; i < 4; ++i)
                half.Pixels.push_back(uint8_t((pixel[i] + pixel[i + 4] + pixel[i + row] + pixel[i + row + 4] + 2) / 4));
        }
    return half;
}

void Film(const Json& movie, const std::string& folder)
{
    Engine::SoundWave sound = Sounds::PlayScore(movie);
    Sounds::Amplify(sound, Loudness - Sounds::LoudnessOf(sound));
    Movies::MovieWriter writer({.Width = Width,
        .Height = Height,
        .FramesPerSecond = FramesPerSecond,
        .Quality = 22,
        .Sound = Sounds::EncodeVorbis(sound, 0.1f, 1)});

    const auto scene = Engine::Scene::Load("film/" + movie.Find("name")->Text());
    while (!scene->IsDone())
        Engine::FrameLoop::RunFrame();
    const size_t frames = sound.Frames() * FramesPerSecond / Engine::SoundWave::Rate;
    for (size_t frame = 0; frame < frames; ++frame)
    {
        Engine::Program::DrawFrame();
        writer.Add(Halved(Engine::Window::Capture()));
        Engine::FrameLoop::RunFrame();
    }
    const std::string path = folder + "/" + movie.Key() + ".usm";
    if (!Shared::WriteFileSafely(path, writer.Finish()))
        throw std::runtime_error("can't write " + path);
}

} // namespace

int main(int count, char** arguments)
{
    if (count != 4)
    {
        std::cerr << "hovra-movies LIST OUTPUT-FOLDER MOVIE\n";
        return 2;
    }
    try
    {
        const Json list = Json::Parse(Shared::ReadWholeFile(arguments[1]).value(), arguments[1]);
        if (!Engine::Program::Start({.IsHeadless = true, .Capture = "-", .Width = Width * 2, .Height = Height * 2}))
            return 1;
        const Json* movie = list.Find(arguments[3]);
        if (!movie)
            list.Fail("there is no such movie");
        Film(*movie, arguments[2]);
        Engine::Scene::Clear();
        Engine::Window::Close();
        return 0;
    }
    catch (const std::exception& error)
    {
        std::cerr << "hovra-movies: " << error.what() << "\n";
        return 1;
    }
}
