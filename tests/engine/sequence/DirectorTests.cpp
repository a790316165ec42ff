#include "engine/ClipPlayer.hpp"
#include "engine/Clock.hpp"
#include "engine/Scene.hpp"
#include "engine/sequence/Director.hpp"
#include "engine/space/ParticleSystem.hpp"
#include "engine/Template.hpp"
#include "tests/Frames.hpp"
#include "tests/Main.hpp"
#include "tests/Parse.hpp"

#include <functional>

using namespace Engine;
using Shared::Json;

namespace
{

class DirectorTest : public testing::Test, public Tracked
{
protected:
    void SetUp() override { Clock::Start(true); }
    void TearDown() override
    {
        Director::OnSound = nullptr;
        Clock::SetTimeScale(1);
        Scene::Clear();
    }

    SceneObject* Make(const std::string& tree)
    {
        _root = Instantiate(ParseTemplate(tree));
        _director = _root->Get<Director>();
        if (_director)
            _director->OnMark.Add(
                {this, [this](const SequenceMark& mark) { _told += std::to_string(mark.Tag) + " "; }});
        return _root;
    }
    std::string Told() { return std::exchange(_told, {}); }
    Vector3 PlaceOf(std::string_view name) const
    {
        for (const SceneObject* child : _root->Children())
            if (child->Name == name)
                return child->GetTransform()->LocalPosition();
        return {};
    }

    SceneObject* _root = nullptr;
    Handle<Director> _director;
    std::string _told;
};

} // namespace

TEST_F(DirectorTest, TellsEachMarkOnceAndInOrder)
{
    const std::string marks = R"({"name": "M", "marks": [[0, 1], [0.5, 2], [0.5, 3], [1, 4], [2, 5]]})";
    const std::string loop = R"({"name": "L", "loop": [0.5, 1]})";
    const struct
    {
        const char* Name;
        std::string Tracks;
        float Speed;
        int Frames;
        std::function<void(Director&)> Meanwhile; // after a fifth of a second
        const char* Told;
        double Time; // at the end
    } cases[]{
        {"at its pace", marks, 1, 70, {}, "1 2 3 4 5 ", 2},
        {"a hundred times as fast", marks, 100, 2, {}, "1 2 3 4 5 ", 2},
        {"a loop holds", marks + "," + loop, 1, 52, {}, "1 2 3 4 2 3 4 2 3 ", 0.7},
        {"a loop within one frame", marks + "," + loop, 57, 2, {}, "1 2 3 4 2 3 4 2 3 ", 0.9},
        {"a loop that was cancelled", marks + "," + loop, 1, 70,
            [](Director& d) { d.SetLoopCancelPlayableTrackAll(true); }, "1 2 3 4 5 ", 2},
        {"a loop without length waits", marks + R"(, {"name": "L", "loop": [1, 1]})", 1, 70, {}, "1 2 3 4 ", 1},
        {"a jump ahead tells what it passes", marks, 1, 8, [](Director& d) { d.SetTime(1); }, "1 2 3 4 ", 1 + 1 / 30.0},
        {"a jump back tells nothing, then goes on", marks, 1, 23, [](Director& d) { d.SetTime(0); }, "1 1 2 3 ", 0.53},
        {"a muted track", marks, 1, 70, [](Director& d) { d.SetMute("M", true); }, "1 ", 2},
        {"a track that is cut off", marks, 1, 70, [](Director& d) { d.SetRuntimeMute("M"); }, "1 ", 2},
        {"a muted group silences all below it",
            R"({"name": "G", "tracks": [{"name": "H", "tracks": [)" + marks + "]}]}", 1, 70,
            [](Director& d) { d.SetMuteTrackGroupFromPath("G/H", true); }, "1 ", 2},
        {"stopped", marks, 1, 70, [](Director& d) { d.Stop(); }, "1 ", 0},
        {"a still frame", marks, 1, 70,
            [](Director& d)
            {
                d.Stop();
                d.SetTime(d.Duration());
                d.Evaluate();
            },
            "1 ", 2},
    };
    for (const auto& [name, tracks, speed, frames, meanwhile, told, time] : cases)
    {
        Make(R"({"name": "D", "Director": {"tracks": [)" + tracks + "]}}");
        Clock::SetTimeScale(speed);
        _director->Play();
        if (meanwhile)
        {
            RunFrames(7);
            meanwhile(*_director);
        }
        RunFrames(frames - (meanwhile ? 7 : 0));
        EXPECT_EQ(Told(), told) << name;
        EXPECT_NEAR(_director->Time(), time, 0.034) << name;
        EXPECT_EQ(_director->IsPlaying(), time > 0 && time < 2) << name;
        Scene::Clear();
    }
}

TEST_F(DirectorTest, MovesWhatItsTracksName)
{
    Make(R"({"name": "D", "Director": {"tracks": [
        {"name": "A", "object": "Box", "clips": [[0.1, {".": {"at": [[0, [0, 0, 0]], [0.2, [2, 0, 0]]]}}], [0.5, {".": {"at": [[0, [9, 0, 0]]]}}]]},
        {"name": "B", "object": "Figure", "clips": [[0, "Wait"], [0.3, "Go"]]}]},
        "children": [{"name": "Box", "at": [5, 0, 0]}, {"name": "Other", "at": [7, 0, 0]},
            {"name": "Figure", "children": [{"name": "Arm"}], "ClipPlayer": {"clips": {
                "Wait": {"loop": true, "Arm": {"at": [[0, [1, 0, 0]], [1, [1, 0, 0]]]}},
                "Go": {"events": [[0.1, "step"]], "Arm": {"at": [[0, [0, 0, 0]], [0.4, [4, 0, 0]]]}}}}}]})");
    SceneObject* figure = _root->Children()[2];
    const Transform* arm = figure->Children()[0]->GetTransform();
    figure->Get<ClipPlayer>()->OnEvent.Add({this,
        [this](const ClipEvent& e) { _told += e.Name + " of " + e.Clip + " " + std::to_string(int(e.Left * 10)); }});
    _director->Play();
    RunFrames(1);
    EXPECT_EQ(PlaceOf("Box").X, 5) << "before its first clip it stays";
    EXPECT_EQ(arm->LocalPosition().X, 1);
    RunFrames(6);
    EXPECT_NEAR(PlaceOf("Box").X, 1, 0.01);
    RunFrames(6); // 0.4 s
    EXPECT_NEAR(PlaceOf("Box").X, 2, 0.01) << "after its clip, too";
    EXPECT_NEAR(arm->LocalPosition().X, 1, 0.01);
    EXPECT_EQ(Told(), "step of Go 3");
    _director->SetTime(0.6);
    RunFrames(1);
    EXPECT_EQ(PlaceOf("Box").X, 9);
    _director->SetMute("A", true);
    RunFrames(1);
    EXPECT_EQ(PlaceOf("Box").X, 5) << "a muted track leaves no trace";
    _director->SetMute("A", false);
    _director->BindObject("A", _root->Children()[1]);
    _director->Restart();
    RunFrames(7);
    EXPECT_NEAR(PlaceOf("Other").X, 1, 0.01);
    EXPECT_EQ(PlaceOf("Box").X, 5);
    RunFrames(30);
    EXPECT_FALSE(_director->IsPlaying());
    EXPECT_NEAR(_director->Time(), 0.7, 0.001) << "it rests at its end";
    EXPECT_NEAR(arm->LocalPosition().X, 4, 0.01);
}

TEST_F(DirectorTest, LastsAsLongAsTheClipsOfWhoeverComesToItLater)
{
    Make(R"({"name": "D", "Director": {"tracks": [{"name": "B", "clips": [[0.1, "Go"]]}]},
        "children": [{"name": "Figure", "ClipPlayer": {"clips": {"Go": {"length": 0.5}}}}]})");
    _director->BindObject("B", _root->Children()[0]);
    EXPECT_NEAR(_director->Duration(), 0.6, 0.001);
}

TEST_F(DirectorTest, KeepsAnExchangedClipToItself)
{
    Make(R"({"name": "D", "Director": {"tracks": [{"name": "B", "object": "Figure", "clips": [[0, "Go"]]}]},
        "children": [{"name": "Figure", "ClipPlayer": {"clips": {"Go": {".": {"at": [[0, [1, 0, 0]], [1, [1, 0, 0]]]}}}}}]})");
    _director->SetAnimationClip("B", "Go", ParseClip(R"({".": {"at": [[0, [3, 0, 0]], [1, [3, 0, 0]]]}})"));
    _director->Play();
    RunFrames(2);
    EXPECT_EQ(PlaceOf("Figure").X, 3);
    _director->Stop();
    const auto player = _root->Children()[0]->Get<ClipPlayer>();
    player->Play("Go");
    RunFrames(3);
    EXPECT_EQ(PlaceOf("Figure").X, 1);
}

TEST_F(DirectorTest, LeavesOutWhatThePlayerSkips)
{
    Make(
        R"({"name": "D", "Director": {"length": 3, "tracks": [{"name": "S", "skip": [0.5, 1.5], "number": 2, "waits": true},
        {"name": "M", "marks": [[1, 1], [2, 2]]}]}})");
    int asked = 0;
    bool wants = false, waits = true;
    _director->OnSkip.Add({this, [&](SequenceSkip& skip)
        {
            asked += skip.Number;
            skip.Skip |= wants;
            skip.Waits = waits;
        }});
    _director->Play();
    RunFrames(16);
    EXPECT_EQ(asked, 2) << "in every frame within";
    wants = true;
    RunFrames(1);
    EXPECT_NEAR(_director->Time(), 1.5, 0.001);
    EXPECT_EQ(Told(), "1 ");
    RunFrames(10);
    EXPECT_NEAR(_director->Time(), 1.5, 0.001) << "it waits";
    waits = false;
    RunFrames(30);
    EXPECT_EQ(Told(), "2 ");
}

TEST_F(DirectorTest, SoundsAndWhatIsEndlessComeWithIt)
{
    Director::OnSound = {this, [this](const SequenceSound& sound) { _told += std::to_string(sound.Id) + " "; }};
    Make(
        R"({"name": "D", "Director": {"IgnoresTimeScale": true, "tracks": [{"name": "B", "sound": 76, "at": [0.2, 0.6]},
        {"name": "R", "object": "Rain", "endless": [0.1, 1]}, {"name": "L", "loop": [0.3, 0.8]}]},
        "children": [{"name": "Rain", "ParticleSystem": {"PlaysOnWake": false, "IsLooping": true, "Rate": 30, "Lifetime": 9}}]})");
    const auto rain = _root->Children()[0]->Get<ParticleSystem>();
    Clock::SetTimeScale(0);
    _director->Play();
    RunFrames(3);
    EXPECT_FALSE(rain->IsPlaying());
    RunFrames(40);
    EXPECT_EQ(Told(), "76 76 76 ") << "again in each round, in real time";
    EXPECT_TRUE(rain->IsPlaying());
    Clock::SetTimeScale(1);
    RunFrames(30);
    EXPECT_GT(rain->Count(), 25) << "the loop doesn't begin it anew";
    _director->Stop();
    EXPECT_EQ(rain->Count(), 0);

    auto* other = new SceneObject("Other", _root);
    const Handle<ParticleSystem> paper = other->Add<ParticleSystem>();
    RunFrames(30);
    EXPECT_FALSE(paper->IsPlaying());
    _director->SetControlObject("B", other);
    _director->SetControlObject("R", other);
    _director->Restart();
    RunFrames(10);
    EXPECT_TRUE(paper->IsPlaying());
    EXPECT_FALSE(rain->IsPlaying());
}

TEST_F(DirectorTest, NobodyWaitsForEver)
{
    using End = void (*)(Director&);
    for (const End end :
        {End([](Director& d) { d.Stop(); }), End([](Director& d) { d.GetSceneObject()->SetActive(false); }),
            End([](Director& d) { d.GetSceneObject()->Destroy(); }), End([](Director& d) { d.SetTime(d.Duration()); })})
    {
        Make(R"({"name": "D", "Director": {"tracks": [{"name": "M", "marks": [[9, 1]]}]}})");
        _director->Play();
        Coroutine waiting;
        waiting.Start(Director::WaitForFinished(_director));
        RunFrames(3);
        waiting.Update();
        EXPECT_TRUE(waiting.IsRunning());
        end(*_director);
        RunFrames(2);
        waiting.Update();
        EXPECT_FALSE(waiting.IsRunning());
    }
}
