/*
 * Drives the overlays frame by frame: one that catches taps, one that cuts clips short, a fading
 * cover and a notice that hides itself. The cases make an overlay from its template, ask it to
 * show or hide, let frames pass and then look at activity, images and opacity in the scene tree.
 * Routines run on a small helper component wait for an overlay, so a case can also see when its
 * waiter goes on. Time moves through RunFrames, so the frame counts in a case add up and depend on
 * each other.
 */
#include "core/util/SceneObjectExtensions.hpp"
#include "dialogs/CoverScreen.hpp"
#include "dialogs/SimpleInformation.hpp"
#include "dialogs/SkipScreen.hpp"
#include "dialogs/TapScreen.hpp"
#include "engine/Clock.hpp"
#include "engine/Template.hpp"
#include "engine/ui/CanvasGroup.hpp"
#include "engine/ui/EventSystem.hpp"
#include "tests/Frames.hpp"
#include "tests/Main.hpp"
#include "tests/Parse.hpp"

using namespace App;

namespace
{

class OverlayTest : public testing::Test, public Tracked
{
protected:
    static void SetUpTestSuite() { EventSystem::Start(); }
    void SetUp() override { Clock::Start(true); }
    void TearDown() override
    {
        Scene::Clear();
        // The hook is static, so it is emptied here lest a handler set in one case be called in
        // the next.
        UiHooks::ShowBackKeyRefused = {};
    }

    static SceneObject* Find(const Component* overlay, const char* name)
    {
        return FindObjectInChildren(overlay->GetSceneObject(), name);
    }
    static void Tap()
    {
        EventSystem::MoveTo({300, 300});
        EventSystem::Press();
        EventSystem::Release();
        // Move, press and release happen with no frame between them; the frames after give
        // handlers and waiting routines the chance to notice the tap.
        RunFrames(2);
    }
};

struct Waiting : QelComponent
{
    bool IsOver = false;
    Routine Wait(Handle<TapScreen> screen)
    {
        co_yield screen->WaitForTap();
        IsOver = true;
    }
    // The loop starts once the wait for "In" is over, whether the clip ran out or a tap cut it
    // short.
    Routine PlayBoth(Handle<SkipScreen> screen, Handle<ClipPlayer> player)
    {
        co_yield screen->WaitForClip(player, "In");
        player->Play("Loop");
    }
};

} // namespace

TEST_F(OverlayTest, ATapAnywhereGoesOn)
{
    const auto screen = Instantiate<TapScreen>(Template::Find("dialogs/TapScreen"));
    auto* waiting = (new SceneObject("Screen"))->Add<Waiting>();
    // Three taps follow before this is checked: one before Show, one while the screen is shown and
    // one after Dismiss(false). Just the middle one may count.
    int taps = 0;
    Tap();
    screen->Show({.EnableCover = true, .HideTapTop = true, .OnTapScreen = {this, [&] { ++taps; }}});
    screen->Show(); // changes nothing
    // Both are still as the first call asked. The default options would give the opposite, as the
    // Show after the dismissal proves.
    EXPECT_TRUE(Find(screen, "Cover")->Get<Image>()->IsEnabled());
    EXPECT_FALSE(Find(screen, "Prompt")->IsActive());
    waiting->Run(waiting->Wait(screen));
    RunFrames(2);
    EXPECT_FALSE(waiting->IsOver);
    Tap();
    EXPECT_TRUE(waiting->IsOver);
    screen->Dismiss(false);
    Tap();
    EXPECT_EQ(taps, 1);

    screen->Show();
    EXPECT_TRUE(Find(screen, "Prompt")->IsActive());
    EXPECT_FALSE(Find(screen, "Cover")->Get<Image>()->IsEnabled());
    waiting->IsOver = false;
    waiting->Run(waiting->Wait(screen));
    RunFrames(2);
    EXPECT_FALSE(waiting->IsOver) << "the old tap doesn't count";

    screen->PreCaptureExec();
    EXPECT_FALSE(Find(screen, "Prompt")->IsActive());
    screen->PostCaptureExec();
    EXPECT_TRUE(Find(screen, "Prompt")->IsActive());
    screen->Dismiss(false);
    RunFrames(2);
    EXPECT_TRUE(waiting->IsOver) << "nobody can tap it any more";
    // With true the object itself is destroyed, so the handle turns false; with false it stayed
    // and could be shown again.
    screen->Dismiss(true);
    EXPECT_FALSE(screen);
}

TEST_F(OverlayTest, WhatATapCutsShortStandsAsAtItsEnd)
{
    SceneObject* panel = Instantiate(ParseTemplate(R"({"name": "Panel", "Canvas": {}, "CanvasGroup": {}, "ClipPlayer": {
        "clips": {
            "In": {".": {"CanvasGroup.Opacity": [[0, 0], [1, 1]]}},
            "Loop": {"loop": true, ".": {"rotation": [[0, -4], [1, 4]]}}
        }
    }})"));
    const auto screen = Instantiate<SkipScreen>(Template::Find("dialogs/SkipScreen"), panel);
    screen->Show();
    auto* waiting = (new SceneObject("Screen"))->Add<Waiting>();
    waiting->Run(waiting->PlayBoth(screen, panel->Get<ClipPlayer>()));
    RunFrames(5);
    Tap();
    // "Loop" has keys for the rotation alone, so an opacity of 1 after these few frames means that
    // "In" was taken to its last key and not left where the tap met it.
    EXPECT_EQ(panel->Get<CanvasGroup>()->Opacity, 1);
}

TEST_F(OverlayTest, ACoverFinishesWhatItBegan)
{
    const auto cover = Instantiate<CoverScreen>(Template::Find("dialogs/CoverScreen"));
    const Image* image = Find(cover, "Cover")->Get<Image>();
    EXPECT_TRUE(cover->IsFadeInit() && cover->IsOut());
    cover->Show();
    RunFrames(15);
    EXPECT_NEAR(image->Tint.A, 0.5f, 0.05f);
    // The fade takes about 30 frames: half opaque after 15, done by 15 + 18 = 33. A Hide in its
    // midst neither turns it round nor is kept for later, so the cover ends opaque and needs a
    // second Hide.
    cover->Hide();
    EXPECT_TRUE(cover->IsIn());
    EXPECT_FALSE(cover->IsFadeFinished());
    RunFrames(18);
    EXPECT_TRUE(cover->IsFadeFinished());
    EXPECT_EQ(image->Tint.A, 1);
    cover->Hide();
    RunFrames(33);
    EXPECT_TRUE(cover->IsFadeFinished() && cover->IsOut());
    EXPECT_FALSE(image->IsEnabled());
}

TEST_F(OverlayTest, HiddenOverlaysDoWhatTheyWereAskedFor)
{
    auto* panel = new SceneObject("Panel");
    // Switched off before the overlays are made under it, so both Show calls reach objects that
    // are inactive in the tree.
    panel->SetActive(false);
    const auto screen = Instantiate(Template::Find("dialogs/TapScreen"), panel)->Get<TapScreen>();
    const auto cover = Instantiate(Template::Find("dialogs/CoverScreen"), panel)->Get<CoverScreen>();
    screen->Show();
    cover->Show();
    EXPECT_TRUE(cover->IsFadeFinished() && cover->IsIn()) << "nobody sees it fade";
    panel->SetActive(true);
    EXPECT_TRUE(Find(screen, "Prompt")->IsActiveInTree());
    EXPECT_TRUE(Find(cover, "Cover")->Get<Image>()->IsEnabled());

    cover->Hide();
    RunFrames(5);
    // Five frames into a fade of about 30, switching the parent off has to bring the fade to its
    // end at once, as no frame runs before the check.
    panel->SetActive(false);
    EXPECT_TRUE(cover->IsFadeFinished() && cover->IsOut()) << "whoever waits for it goes on";
}

TEST_F(OverlayTest, ANoticeGoesByItself)
{
    // No notice has been made in this case yet, so Clear and IsBusy have to work without one.
    SimpleInformation::Clear();
    EXPECT_FALSE(SimpleInformation::IsBusy());
    const auto information = Instantiate<SimpleInformation>(Template::Find("dialogs/SimpleInformation"));
    const SceneObject* notice = Find(information, "Notice");
    EXPECT_FALSE(notice->IsActive());

    information->SetDispMessage("a");
    RunFrames(20);
    information->SetDispMessage("b");
    RunFrames(20);
    EXPECT_EQ(Find(information, "Message")->Get<Label>()->Text, "b");
    EXPECT_TRUE(notice->IsActive()) << "it has a time of its own";
    // This makes 60 frames since "b" but 80 since "a". The fade is under way 78 frames after a
    // message, so full opacity here shows that "b" started the time anew.
    RunFrames(40);
    EXPECT_EQ(notice->Get<CanvasGroup>()->Opacity, 1) << "a sentence can be read";
    RunFrames(18);
    EXPECT_LT(notice->Get<CanvasGroup>()->Opacity, 1);
    information->SetDispMessage("c"); // while it goes
    RunFrames(20);
    EXPECT_EQ(notice->Get<CanvasGroup>()->Opacity, 1);
    RunFrames(70);
    EXPECT_FALSE(notice->IsActive() || SimpleInformation::IsBusy());

    information->SetDispMessage("d");
    // No frame runs between the message and the check: Clear takes effect at once.
    SimpleInformation::Clear();
    EXPECT_FALSE(notice->IsActive() || SimpleInformation::IsBusy());
}
