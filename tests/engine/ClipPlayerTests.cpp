#include "engine/ClipPlayer.hpp"
#include "engine/Clock.hpp"
#include "engine/Scene.hpp"
#include "tests/Frames.hpp"
#include "tests/Main.hpp"
#include "tests/Parse.hpp"

using namespace Engine;
using Shared::Json;

namespace
{

std::string Told;

struct Lamp : Component
{
    Colour Tint;
    int Level = 0;
    std::string Text;
    int Changes = 0;
    void Bind(SceneFields& fields) override
    {
        fields.Bind(NAMED(Tint, Level, Text));
        fields.BindOperations(this, NAMED(&Lamp::Flash));
    }
    void Flash(const ClipEvent& event) { Told += "flash" + std::to_string(event.Number) + " "; }
    void WhenFieldsChanged() override { ++Changes; }
};

HOVRA_COMPONENT(Lamp)

struct Guest : Component // brings a clip of its own
{
    Handle<ClipPlayer> Host;
    void WhenCreated() override
    {
        Host->AddClip(
            "Bow", ParseClip(R"({"Part": {"scale": [[0, 2]], "size": [[0, [3, 4]]], "rotation": [[0, 5]]}})"));
    }
};

class ClipPlayerTest : public testing::Test
{
protected:
    SceneObject* Root = nullptr;
    SceneObject* Part = nullptr;
    ClipPlayer* Player = nullptr;

    void SetUp() override
    {
        Clock::Start(true);
        Told.clear();
        Root = new SceneObject("Root");
        Root->MakeRect();
        Part = new SceneObject("Part", Root);
        Part->GetRect()->AnchoredPosition = {10, 20};
        Part->Add<Lamp>();
        Player = Root->Add<ClipPlayer>();
        Root->Add<Lamp>();
    }
    void TearDown() override { Scene::Clear(); }

    void Add(const char* name, const char* clip) { Player->AddClip(name, ParseClip(clip)); }
    Vector2 Place() const { return Part->GetRect()->AnchoredPosition; }
};

} // namespace

TEST_F(ClipPlayerTest, MovesWhatItNames)
{
    Add("In", R"({"Part": {"shift": [[0, [0, 30]], [0.1, [0, 0]]], "scale": [[0, 2], [0.1, 1]], "rotation": [[0, 90]],
                           "Lamp.Tint": [[0, "#000000"], [0.1, "#FFFFFF"]], "Lamp.Level": [[0, 0], [0.1, 30]],
                           "Lamp.Text": [[0, "dim"], [0.1, "bright"]]},
                  ".": {"active": [[0, true]], "size": [[0, [50, 60]]]}})");
    const Lamp* lamp = Part->Get<Lamp>();
    Player->Play("In");
    RunFrames(1);
    EXPECT_EQ(Place(), Vector2(10, 50)) << "the first moment is seen";
    EXPECT_EQ(lamp->Text, "dim");
    RunFrames(1);
    EXPECT_NEAR(Place().Y, 40, 0.01);
    EXPECT_NEAR(Part->GetTransform()->LocalScale().X, 1.667, 0.01);
    EXPECT_NEAR(Part->GetTransform()->LocalEulerAngles().Z, 90, 0.01);
    EXPECT_EQ(lamp->Level, 10);
    EXPECT_FALSE(Player->IsFinished("In"));
    RunFrames(3);
    EXPECT_TRUE(Player->IsFinished("In"));
    EXPECT_EQ(Place(), Vector2(10, 20));
    EXPECT_EQ(lamp->Tint, Colour());
    EXPECT_EQ(lamp->Text, "bright");
    EXPECT_EQ(Root->GetRect()->Size, Vector2(50, 60));
    const int changes = lamp->Changes;
    RunFrames(3);
    EXPECT_EQ(lamp->Changes, changes);

    Player->Sample();
    EXPECT_EQ(lamp->Level, 0) << "with nothing playing the authored pose comes back";
}

TEST_F(ClipPlayerTest, FiresEveryEventInOrder)
{
    Player->OnEvent.Add({Always, [](const ClipEvent& event) { Told += event.Name + " "; }});
    Add("Once", R"({"length": 0.1, "events": [[0.1, "end"], [0, "start"], [0.05, "Flash", 3]]})");
    Add("Round", R"({"loop": true, "length": 0.02, "events": [[0, "a"], [0.01, "b"]]})");
    Player->Play("Once");
    RunFrames(1);
    EXPECT_EQ(std::exchange(Told, {}), "start ");
    RunFrames(5);
    EXPECT_EQ(std::exchange(Told, {}), "Flash flash3 end ");
    Player->Play("Round");
    RunFrames(4); // a tenth of a second
    EXPECT_EQ(std::exchange(Told, {}), "a b a b a b a b a b a ");
}

TEST_F(ClipPlayerTest, MayShowSomebodyWhoBringsAnotherClip)
{
    auto* guest = new SceneObject("Guest", Root);
    guest->SetActive(false);
    guest->Add<Guest>()->Host = Player;
    Add("In", R"({"Guest": {"active": [[0, true]]}, "Part": {"at": [[0, [5, 6]]]}})");
    Player->Play("In");
    RunFrames(2);
    EXPECT_TRUE(Player->Find("Bow"));
    EXPECT_EQ(Place(), (Vector2{5, 6})) << "what the clip moves besides";
}

TEST_F(ClipPlayerTest, QueuesBehindTheOthers)
{
    Add("In", R"({"length": 0.1})");
    Add("Loop", R"({"length": 0.1, "loop": true})");
    Add("Out", R"({"length": 0.1})");
    const auto playing = [this]
    {
        for (const char* name : {"In", "Loop", "Out"})
            if (Player->Find(name)->IsPlaying)
                return std::string(name);
        return std::string();
    };
    Player->Play("In");
    Player->PlayQueued("Loop", ClipPlayer::QueueMode::CompleteOthers);
    RunFrames(2);
    EXPECT_EQ(playing(), "In");
    RunFrames(6);
    EXPECT_EQ(playing(), "Loop");
    Player->PlayQueued("Out", ClipPlayer::QueueMode::CompleteOthers);
    RunFrames(1);
    EXPECT_EQ(playing(), "Loop");
    RunFrames(3);
    EXPECT_EQ(playing(), "Out") << "a loop ends its round";
    RunFrames(5);
    EXPECT_EQ(playing(), "");
}

TEST_F(ClipPlayerTest, NobodyWaitsForEver)
{
    Add("Loop", R"({"length": 1, "loop": true})");
    Add("Empty", "{}");
    Add("Long", R"({"length": 100})");
    for (const char* name : {"Loop", "Empty", "None"})
    {
        Player->Play(name);
        RunFrames(1);
        EXPECT_TRUE(Player->IsFinished(name)) << name;
    }
    Player->Play("Long");
    EXPECT_FALSE(Player->IsFinished("Long"));
    Player->SetNormalizedTime("Long", 0.999f);
    EXPECT_FALSE(Player->IsFinished("Long"));
    Player->SetNormalizedTime("Long", 1);
    EXPECT_TRUE(Player->IsFinished("Long"));
    Player->Stop();
    Player->Play("Long");
    Root->SetActive(false);
    EXPECT_TRUE(Player->IsFinished("Long"));
}

TEST_F(ClipPlayerTest, NamesTheLineOfAFault)
{
    ExpectErrors();
    const std::pair<const char*, const char*> cases[] = {
        {R"({"Part": {"height": [[0, 1]]}})", "test:1: an object has no \"height\""},
        {R"({"None": {"at": [[0, [0, 1]]]}})", "test:1: Root has no object None"},
        {R"({"Part": {"Lamp.None": [[0, 1]]}})", "test:1: Part has no Lamp.None"},
    };
    for (const auto& [clip, fault] : cases)
    {
        TakeErrors();
        Player->AddClip("X", ParseClip(clip));
        EXPECT_NE(TakeErrors().find(fault), std::string::npos) << clip;
        Player->Play("X");
        RunFrames(2);
    }
}

TEST_F(ClipPlayerTest, ClipsOfAHigherLayerLieOverTheOthers)
{
    const auto still = [](const char* part, int x, int y)
    {
        const std::string at = "[" + std::to_string(x) + ", " + std::to_string(y) + "]";
        return std::string(R"({"loop": true, "length": 1, ")") + part + R"(": {"at": [[0, )" + at + "]]}}";
    };
    auto* other = new SceneObject("Other", Root);
    Add("Walk", R"({"loop": true, "length": 1, "Part": {"at": [[0, [100, 0]]]}, "Other": {"at": [[0, [7, 0]]]}})");
    Add("Wave", still("Part", 200, 0).c_str());
    Player->Play("Walk");
    Player->Play("Wave", 1);
    Player->SetWeight("Wave", 0.25f);
    Player->SetSpeed("Walk", 2);
    RunFrames(4); // the first one shows the beginning
    EXPECT_NEAR(Place().X, 125, 0.01);
    EXPECT_NEAR(other->GetRect()->AnchoredPosition.X, 7, 0.01);
    EXPECT_NEAR(Player->Find("Walk")->Time, 0.2, 0.001);
    EXPECT_NEAR(Player->Find("Wave")->Time, 0.1, 0.001);
    Add("Run", still("Part", 0, 0).c_str());
    Player->CrossFade("Run", 0.2f);
    RunFrames(3);
    EXPECT_NEAR(Place().X, 50 * 0.75 + 50, 0.01) << "half way, and the layer above stays";
    EXPECT_NEAR(other->GetRect()->AnchoredPosition.X, 3.5, 0.01) << "on its way back to rest";
    RunFrames(4);
    EXPECT_NEAR(Place().X, 50, 0.01);
    Player->RemoveClip("Wave");
    RunFrames(1);
    EXPECT_NEAR(Place().X, 0, 0.01);
}
