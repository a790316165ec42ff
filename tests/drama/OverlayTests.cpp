/*
 * Checks what is laid over the stage: pictures, props and cut-in panels, with the time they take,
 * what they leave in the result and the log, and how a picture moves. Begin starts the written
 * story and then hands the loaded templates to its parts, so that commands with the ids 1 to 4
 * have something to show. The stories are compared by the seconds at which their lines are told.
 * The scroll, shake and zoom of a picture are tested without a story, on an object of their own
 * that is updated by hand.
 */
#include "drama/overlay/DramaCutIn.hpp"
#include "drama/overlay/DramaOverlayImage.hpp"
#include "drama/overlay/DramaProps.hpp"
#include "engine/draw/Window.hpp"
#include "records/master/drama_stage.hpp"
#include "records/master/item.hpp"
#include "tests/drama/StoryFixture.hpp"

namespace
{

using ImageControl = DramaCommandOverlayImage::ControlType;
using PropsControl = DramaCommandProps::ControlType;
using CutInControl = DramaCommandCutIn::ControlType;

// Stories whose pictures, props and panels are all there, by the ids 1 to 4.
class OverlayTest : public StoryFixture
{
protected:
    void SetUp() override
    {
        StoryFixture::SetUp();
        // Still 71 belongs to overlay picture 1. Picture 2 has no still, so showing it must not
        // add one to the result.
        Put<MstStillRecord>(MasterdataAccessor::Instance(),
            {{.Id = 71, .StillMediaType = MstStillMediaTypeEnum::Photo, .StillMediaTypeValue = 1}});
        Put<MstDramaOverlayImageRecord>(MasterdataAccessor::Instance(), {{.Id = 1}, {.Id = 2}});
    }

    // This hides the Play of the base class, which is why that one has to be called by its full
    // name below.
    std::string Play(const Commands& commands)
    {
        Write(commands);
        Begin();
        return StoryFixture::Play();
    }
    void Begin()
    {
        Start();
        const auto drama = DramaSystem::Instance();
        // The resources belong to the parts of the running drama, so they are given after Start.
        // An id outside this list, such as 9, stays without a template, and its command is passed
        // over.
        for (const int64_t id : {1, 2, 3, 4})
        {
            Give(drama->DramaOverlayImage()->Resource, id, "templates/still/1000001");
            Give(drama->DramaProps()->Resource, id, "templates/prop/TallyBook");
            Give(drama->DramaCutIn()->PrefabResource, id, id == 2 ? "templates/cutin/Whisper" : "templates/cutin/Hand");
        }
    }

    static Ref<DramaCommandData> Picture(ImageControl control, int64_t id, float duration = 0)
    {
        return Make(DramaCommandType::OverlayImage,
            DramaCommandOverlayImage{.ImageId = id, .Control = control, .Duration = duration});
    }
    static Ref<DramaCommandData> Prop(PropsControl control, int64_t id)
    {
        return Make(DramaCommandType::Props, DramaCommandProps{.PropsId = id, .Control = control});
    }
    static Ref<DramaCommandData> Panel(CutInControl control, int64_t id, const char* line = "")
    {
        // A panel given a line is a talking one. The fade and the interval are fixed, so the
        // expected times can be worked out.
        return Make(DramaCommandType::CutIn,
            DramaCommandCutIn{.Control = control,
                .CutInId = id,
                .Replace = *line ? DramaCommandCutIn::ReplaceType::Talk : DramaCommandCutIn::ReplaceType::Simple,
                .TalkMessage = Text(line),
                .FadeDuration = 0.3f,
                .LineInterval = 0.2f});
    }
};

} // namespace

TEST_F(OverlayTest, TakesItsTime)
{
    // A picture that comes while another is shown first waits for that one to fade: b at 0.5, c
    // only at 1.6. The same picture once more costs nothing. The second Out with id 0 finds
    // nothing to take away and costs nothing either. A panel differs from a picture: it goes and
    // comes again even with the same id, so c is 0.4 after b.
    struct
    {
        const char* What;
        Commands Played;
        const char* Told;
    } const cases[] = {
        {"a picture goes before the next one comes",
            {Say("a"), Picture(ImageControl::In, 1, 0.5f), Say("b"), Picture(ImageControl::In, 2, 0.5f), Say("c")},
            "a 0.0, b 0.5, c 1.6"},
        {"one that is there stays",
            {Say("a"), Picture(ImageControl::In, 1, 0.5f), Say("b"), Picture(ImageControl::In, 1, 0.5f), Say("c")},
            "a 0.0, b 0.5, c 0.5"},
        {"0 is whichever is there",
            {Say("a"), Picture(ImageControl::In, 1), Picture(ImageControl::Out, 0, 0.5f), Say("b"),
                Picture(ImageControl::Out, 0, 0.5f), Say("c")},
            "a 0.0, b 0.5, c 0.5"},
        {"a prop goes before the next one comes",
            {Say("a"), Prop(PropsControl::In, 1), Say("b"), Prop(PropsControl::In, 2), Say("c"),
                Prop(PropsControl::Out, 0), Say("d")},
            "a 0.0, b 0.4, c 1.3, d 1.7"},
        {"a panel goes before the next one comes", // 0.17 seconds to come, 0.2 to go
            {Say("a"), Panel(CutInControl::In, 1), Say("b"), Panel(CutInControl::In, 1), Say("c"),
                Panel(CutInControl::Out, 0), Say("d")},
            "a 0.0, b 0.2, c 0.6, d 0.8"},
        {"a line rises, then the other one",
            {Say("a"), Panel(CutInControl::In, 2, "After you.\nNo, after you."), Say("b")}, "a 0.0, b 1.3"},
        {"nobody has made it", {Say("a"), Picture(ImageControl::In, 9, 1), Prop(PropsControl::In, 9), Say("b")},
            "a 0.0, b 0.0"},
    };
    for (const auto& [what, played, told] : cases)
    {
        Restart();
        EXPECT_EQ(Play(played), told) << what;
    }
}

TEST_F(OverlayTest, RemembersWhatThePlayerHasSeen)
{
    for (const bool skips : {false, true})
    {
        // Picture 1 comes twice, but its still is reported once. The result has to be the same
        // whether the story is played or skipped.
        Write({Picture(ImageControl::In, 2), Picture(ImageControl::In, 1), Picture(ImageControl::Out, 1),
            Picture(ImageControl::In, 1), Panel(CutInControl::In, 2, "Psst.")});
        Begin();
        if (skips)
            DramaSystem::Instance()->GetSetting()->Skip();
        StoryFixture::Play();
        EXPECT_EQ(DramaManager::Instance()->GetResult()->StillIds, List<int64_t>{71}) << "skipped: " << skips;
        EXPECT_EQ(DramaSystem::Instance()->GetDramaLogger().GetLog().size(), 1u) << "what a panel says";
        Restart();
    }
}

TEST_F(OverlayTest, APictureCoversTheWindowHoweverThatIsPulled)
{
    Play({Picture(ImageControl::In, 1)});
    const Handle<DramaOverlayImage> part = DramaSystem::Instance()->DramaOverlayImage();
    const Handle<Image> picture = part->GetSceneObject()->GetInChildren<Image>();
    // The usual size is kept and stands last in the list, so the window is left as it was for the
    // tests that follow.
    const Vector2 usual = Window::Size();
    // The first size is narrower (4 to 3) and the second much wider (4 to 1), so a different side
    // of the picture is the tight one.
    for (const Vector2 window : {Vector2{960, 720}, Vector2{2400, 600}, usual})
    {
        Window::SetSize(window);
        FrameLoop::RunFrame();
        FrameLoop::RunFrame();
        const Vector2 room = part->GetRect()->GetRect().Size();
        // The scale sits on the object above the picture, and the picture's own rect doesn't
        // contain it. The size that is seen is the product of both.
        const float scale = picture->GetSceneObject()->Parent()->GetTransform()->LocalScale().X;
        const Vector2 size = picture->GetRect()->GetRect().Size() * scale;
        EXPECT_TRUE(size.X >= room.X && size.Y >= room.Y) << window.X << " by " << window.Y;
    }
}

TEST_F(OverlayTest, MovesAPictureAsItIsTold)
{
    auto* object = new SceneObject("Picture", _canvas);
    object->MakeRect()->Size = {1840, 720};
    const Handle<Image> image = object->Add<Image>();
    const auto place = [&] { return Vector2(object->GetTransform()->LocalPosition()); };

    DramaImageScroll scroll;
    // The picture ends at 100 after two seconds and is at 50 after one: a negative share moves it
    // to the right. Its height hides nothing, so the share given for Y has no effect.
    scroll.Start(image, {-50, 100}, 2);
    scroll.Update(1);
    EXPECT_EQ(place(), Vector2(50, 0)) << "half the way to the half of what is hidden";
    scroll.Update(1);
    EXPECT_EQ(place(), Vector2(100, 0)) << "and none where nothing is hidden";
    EXPECT_TRUE(scroll.IsFinished());

    DramaImageShake shake;
    shake.Start(image, {.Strength = {4, 2}, .Interval = 0.1f, .Randomness = 1});
    // Ended by force and started anew, the shake has to begin from the middle again, as the
    // leading 0 below shows.
    shake.FinishForce();
    shake.Start(image, {.Strength = {4, 2}, .Interval = 0.1f, .Randomness = 1});
    std::string ways;
    // Randomness 1 gives the full strength each time, 4 to either side, so the places can be
    // written down exactly.
    for (int i = 0; i < 6; ++i)
    {
        shake.Update(0.1f);
        ways += std::to_string(int(place().X)) + " ";
    }
    EXPECT_EQ(ways, "0 4 4 -4 -4 4 ") << "from side to side, every interval";
    // A stopped shake runs out over the time given and is finished only when that has passed, with
    // the picture back in its place.
    shake.Stop(image, 0.5f);
    EXPECT_FALSE(shake.IsFinished());
    shake.Update(0.5f);
    EXPECT_TRUE(shake.IsFinished());
    EXPECT_EQ(place(), Vector2());

    // Each jump is at least the strength times the randomness, and no place is farther out than
    // the strength. With 0.9 that is 9 or more from one place to the next, within 10 of the
    // middle.
    for (const float randomness : {0.0f, 0.5f, 0.9f})
    {
        shake.Start(image, {.Strength = {10, 10}, .Randomness = randomness});
        for (int i = 0; i < 100; ++i)
        {
            const float before = place().X;
            shake.Update(0.1f);
            EXPECT_LE(std::abs(place().X), 10);
            EXPECT_GE(std::abs(place().X - before), 10 * randomness - 0.001f);
        }
        shake.Stop(image, 1);
        // The strength shrinks evenly over the second: after the first step of 0.1 at most 9 is
        // left, after the ninth at most 1.
        for (int left = 9; left > 0; --left)
        {
            shake.Update(0.1f);
            EXPECT_LE(std::abs(place().X), float(left) + 0.001f);
        }
        // The loop above ends a tenth of a second early, so the rest is cut off before the next
        // round starts.
        shake.FinishForce();
    }

    DramaImageZoom zoom;
    // Scale and place go together: halfway to 1.5 is 1.25, and halfway to the point is -50. The
    // picture moves against the point it is given, so the final place is -100.
    zoom.Start(image, 1.5f, {100, 0}, 1);
    zoom.Update(0.5f);
    EXPECT_EQ(object->GetTransform()->LocalScale(), Vector3(1.25f, 1.25f, 1));
    EXPECT_EQ(place(), Vector2(-50, 0));
    zoom.Update(0.5f);
    EXPECT_EQ(object->GetTransform()->LocalScale(), Vector3(1.5f, 1.5f, 1));
    EXPECT_EQ(place(), Vector2(-100, 0));
}
