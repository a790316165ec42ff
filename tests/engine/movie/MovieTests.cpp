/*
 * Encodes a short movie in memory, writes it to a folder of the test's own and checks reading,
 * drawing and playing it. Each picture has one even grey that grows with its number, so a single
 * pixel tells which one was drawn. Sound is checked by asking the mixer for samples directly, and
 * the controller moves on with the frames that the tests run.
 */
#include "base/SafeFile.hpp"
#include "engine/Clock.hpp"
#include "engine/FrameLoop.hpp"
#include "engine/movie/MovieController.hpp"
#include "engine/Platform.hpp"
#include "engine/Scene.hpp"
#include "engine/sound/Mixer.hpp"
#include "movies/MovieWriter.hpp"
#include "tests/Frames.hpp"
#include "tests/OwnFolder.hpp"

#include <gtest/gtest.h>

using namespace Engine;

namespace
{

constexpr int Frames = 90, FramesPerSecond = 30;

// Three seconds that turn from dark to light, with a short tone.
std::string MakeMovie()
{
    const std::string sound = Shared::ReadWholeFile("tests/engine/sound/sheets/Tones.awb").value();
    Movies::MovieWriter writer({.Width = 64, .Height = 32, .FramesPerSecond = FramesPerSecond, .Sound = sound});
    // The grey is twice the frame number, at most 89 * 2 = 178, so it fits into a byte.
    for (int frame = 0; frame < Frames; ++frame)
        writer.Add({64, 32, std::vector<uint8_t>(64 * 32 * 4, uint8_t(frame * 2))});
    return writer.Finish();
}

// Takes the samples out of the mixer, so each call hears the stretch after the last one. Two
// samples make a frame, one for each side. The number must be above zero, as an empty buffer has
// no largest element.
float LoudestOf(size_t frames) // of what is heard next
{
    std::vector<float> samples(frames * 2);
    Mixer::Instance().Mix(samples);
    return *std::max_element(samples.begin(), samples.end());
}

class MovieTest : public testing::Test
{
protected:
    void SetUp() override
    {
        Clock::Start(true);
        LoudestOf(10'000); // what another test has stopped fades away
        ASSERT_TRUE(Shared::WriteFileSafely(_path, _bytes));
    }
    void TearDown() override { Scene::Clear(); }

    // Made once, before the tests run, and shared by them. The sound sheet is read at that time by
    // a relative path, so the program has to be started in the folder that holds tests/.
    static inline const std::string _bytes = MakeMovie();
    // Must stay above _path, which is built from it: members are initialised in the order of
    // declaration.
    const OwnFolder _folder;
    const std::string _path = _folder + "/movie";
};

} // namespace

TEST_F(MovieTest, ShowsThePictureOfEachMoment)
{
    const auto movie = Movie::Read(_path);
    ASSERT_TRUE(movie);
    EXPECT_EQ(movie->Width(), 64);
    EXPECT_EQ(movie->Height(), 32);
    EXPECT_EQ(movie->Seconds(), 3);

    std::vector<uint8_t> pixels;
    for (const int frame : {0, 1, 80, 89, 20, 500}) // forwards, backwards and beyond
    {
        // Half a frame is added to aim at the middle of a picture's time, where rounding cannot
        // lead to its neighbour.
        EXPECT_TRUE(movie->Draw((frame + 0.5) / FramesPerSecond, pixels)) << frame;
        ASSERT_EQ(pixels.size(), 64u * 32 * 4);
        // The first channel in row 16, column 32, the middle of the picture. Frame 500 lies beyond
        // the end and shows the last picture, 178. The tolerance allows for the loss of encoding.
        EXPECT_NEAR(pixels[64 * 16 * 4 + 128], std::min(frame, Frames - 1) * 2, 6) << frame;
    }
    EXPECT_FALSE(movie->Draw(9, pixels)) << "the last one stands already";
}

TEST_F(MovieTest, RefusesWhatIsNoMovie)
{
    EXPECT_FALSE(Movie::Read(_path + ".missing"));
    // Cuts the file where an Ogg page begins, at or after byte 5000, so that whole pages remain
    // but the movie is incomplete.
    const std::string headers = _bytes.substr(0, _bytes.find("OggS", 5000));
    for (const std::string& bytes : {std::string(), std::string("OggS"), std::string(9999, 'x'), headers})
    {
        ASSERT_TRUE(Shared::WriteFileSafely(_path, bytes));
        EXPECT_FALSE(Movie::Read(_path)) << bytes.size();
    }
}

// Any byte may be wrong: the movie is refused or shows something else, and ends.
TEST_F(MovieTest, BearsDamage)
{
    // The step gives at most 30 places spread over the file, whatever its size. Inverting all bits
    // makes sure that the byte really changes.
    for (size_t at = 0; at < _bytes.size(); at += _bytes.size() / 30 + 1)
    {
        std::string damaged = _bytes;
        damaged[at] = char(~damaged[at]);
        ASSERT_TRUE(Shared::WriteFileSafely(_path, damaged));
        std::vector<uint8_t> pixels;
        if (const auto movie = Movie::Read(_path))
            for (int frame = 0; frame < Frames; ++frame)
                movie->Draw(frame / 30.0, pixels);
    }
}

TEST_F(MovieTest, PlaysToItsEndWhetherSeenHeardOrNot)
{
    using Status = MovieController::Status;
    const auto controller = (new SceneObject)->Add<MovieController>();
    EXPECT_EQ(controller->GetStatus(), Status::Stop);
    controller->Prepare(_path);
    while (controller->GetStatus() == Status::Preparing)
        FrameLoop::RunFrame();
    EXPECT_EQ(controller->GetStatus(), Status::Ready);

    controller->Play(0.5f);
    EXPECT_NEAR(LoudestOf(1000), 0.25f, 0.05f);
    RunFrames(60);
    EXPECT_NEAR(controller->PlayedSeconds(), 2, 0.01);
    controller->Pause(true);
    // A paused movie is silent but its status remains Playing. The 60 frames that follow are more
    // than the one second left, so it would reach its end if the pause did not hold it.
    EXPECT_EQ(LoudestOf(1000), 0);
    RunFrames(60);
    EXPECT_EQ(controller->GetStatus(), Status::Playing);
    controller->Pause(false);
    // One second is left, which is 30 frames, and one more lets the controller notice the end.
    RunFrames(31);
    EXPECT_EQ(controller->GetStatus(), Status::PlayEnd);

    // A missing file ends the preparation like any other; after Play the status is Error.
    controller->Prepare(_path + ".missing");
    while (controller->GetStatus() == Status::Preparing)
        FrameLoop::RunFrame();
    controller->Play(1);
    EXPECT_EQ(controller->GetStatus(), Status::Error);
}
