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

using Shared::Json;

constexpr int Width = 1440, Height = 720;
constexpr int FramesPerSecond = 30;
constexpr float Loudness = -20; // LUFS

void Film(const Json& movie, const std::string& folder)
{
    Engine::SoundWave sound = Sounds::PlayScore(movie);
    Sounds::Amplify(sound, Loudness - Sounds::LoudnessOf(sound));
    Movies::MovieWriter writer({.Width = Width,
        .Height = Height,
        .FramesPerSecond = FramesPerSecond,
        .Quality = 40,
        .Sound = Sounds::EncodeVorbis(sound, 0.1f, 1)});

    const auto scene = Engine::Scene::Load("film/" + movie.Find("name")->Text());
    while (!scene->IsDone())
        Engine::FrameLoop::RunFrame();
    const size_t frames = sound.Frames() * FramesPerSecond / Engine::SoundWave::Rate;
    for (size_t frame = 0; frame < frames; ++frame)
    {
        Engine::Program::DrawFrame();
        writer.Add(Engine::Window::Capture());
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
        if (!Engine::Program::Start({.IsHeadless = true, .Capture = "-", .Width = Width, .Height = Height}))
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
