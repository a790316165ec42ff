// Feeds files that nobody vouches for to whatever reads what the content server sends: pictures, films, sounds,
// stories.
#include "base/SafeFile.hpp"
#include "drama/file/DramaSceneData.hpp"
#include "engine/draw/Png.hpp"
#include "engine/movie/Movie.hpp"
#include "engine/sound/VorbisReader.hpp"

#include <cstdio>
#include <fstream>
#include <string>
#include <unistd.h>

using namespace Engine;

// Runs the same bytes through the film and the sound reader, as one file may hold both.
static void Play(std::string_view bytes)
{
    // The process id keeps fuzzers that run side by side in one directory from overwriting each
    // other's file.
    static const std::string path = "fuzzed-" + std::to_string(getpid()) + ".ogg"; // both read from the disk
    // The stream is a temporary and closes at the end of this statement, so the file is complete
    // before it is read.
    std::ofstream(path, std::ios::binary) << bytes;
    if (const auto movie = Movie::Read(path))
    {
        std::vector<uint8_t> pixels;
        // Goes to the very end and then back, so that rewinding is tried too.
        for (const double seconds : {0.0, 0.5, movie->Seconds(), 0.1})
            movie->Draw(seconds, pixels);
    }
    std::vector<float> samples(4096);
    for (size_t sound = 0; sound < VorbisReader::Lengths(path).size(); ++sound)
        if (const auto reader = VorbisReader::Open(path, sound))
            for (const size_t frame : {size_t(0), size_t(3000), size_t(-1)})
            {
                // The last frame is the largest size_t, far beyond the end of a sound.
                reader->Seek(frame);
                reader->Read(samples);
            }
    std::remove(path.c_str());
}

// The first bytes choose the reader, and whatever is not recognised goes to the picture decoder.
extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size)
{
    const std::string_view bytes(reinterpret_cast<const char*>(data), size);
    if (bytes.starts_with("OggS"))
        Play(bytes);
    else if (bytes.starts_with("{"))
    {
        if (const auto story = App::DramaSceneData::FromText(bytes))
        {
            story->Clean();
            story->ToFile();
        }
    }
    else
        DecodePng(bytes);
    return 0;
}
