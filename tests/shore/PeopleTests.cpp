#include "engine/Clock.hpp"
#include "engine/Scene.hpp"
#include "shore/people/RecoPlayerActor.hpp"
#include "tests/art/Shelf.hpp"
#include "tests/DesignData.hpp"
#include "tests/ErrorAnswers.hpp"
#include "tests/Frames.hpp"
#include "tests/Main.hpp"
#include "tests/Parse.hpp"

using namespace App;

namespace
{

using Motion = MstMotionMainTypeEnum;

// Every figure is an empty one, and every motion but standing takes a second.
std::vector<Asset> MakeAsset(const std::string& path)
{
    if (path.find("/Motion/") == std::string::npos)
        return {{path, ParseTemplate(R"({"name": "Model", "ClipPlayer": {}})")}};
    const std::string loop = path.find("/Idle_") == std::string::npos ? "false" : "true";
    const auto json =
        Json::Parse(R"({"loop": )" + loop + R"(, ".": {"at": [[0, [0, 0, 0]], [1, [0, 1, 0]]]}})", "test");
    return {{path, MakeRef<const Clip>(std::make_shared<const Json>(json))}};
}

class ShorePeopleTest : public testing::Test
{
protected:
    void SetUp() override
    {
        Clock::Start(true);
        Shelf::Start();
        Shelf::Make = &MakeAsset;
        Shelf::IsOpen = true;
        LoadDesignData(MasterdataAccessor::Instance());
        _actor = Instantiate<RecoPlayerActor>(ParseTemplate(R"({"name": "Actor", "RecoPlayerActor": {
            "modelRoot": "Model", "replaceRoot": "Before"}, "children": [{"name": "Model"}, {"name": "Before"}]})"));
    }
    void TearDown() override { Scene::Clear(); }

    std::string Plays() const
    {
        for (const auto& state : _actor->SimpleAnim()->States())
            if (state.IsPlaying)
                return state.Name;
        return "";
    }

    Handle<RecoPlayerActor> _actor;
};

} // namespace

TEST_F(ShorePeopleTest, ATapShowsTheNextMotionAndEachEndsInStanding)
{
    std::vector<Motion> ignored;
    for (const auto& [name, type] : ValuesOf<Motion>())
        if (name != "Idle" && name != "Defend")
            ignored.push_back(Motion(type));
    _actor->Setup({.CharaId = 11010, .StyleId = 1101000, .IgnoreMotionMainTypes = ignored});
    RunSeconds(1);
    ASSERT_TRUE(_actor->IsReady());
    const std::string standing = Plays();
    EXPECT_TRUE(standing.starts_with("M_Idle_")) << standing;

    _actor->ChangeAnim();
    RunSeconds(0.5f);
    EXPECT_TRUE(Plays().starts_with("M_Defend_")) << Plays();
    RunSeconds(0.8f);
    EXPECT_EQ(Plays(), standing);
    _actor->ChangeAnim(); // goes on behind the last one
    RunSeconds(0.1f);
    EXPECT_TRUE(Plays().starts_with("S_Behavior_")) << Plays();
    _actor->ChangeAnim();
    RunSeconds(0.1f);
    EXPECT_EQ(Plays(), standing);
}

TEST_F(ShorePeopleTest, NobodyWaitsForWhoeverHasNoFigure)
{
    _actor->Setup({.StyleId = 77});
    EXPECT_FALSE(_actor->IsLoading() || _actor->IsReady()) << "no such coat";

    Shelf::Make = [](const std::string& path)
    { return path.find("/Prefab/") == std::string::npos ? MakeAsset(path) : std::vector<Asset>(); };
    ErrorAnswers errors;
    errors.Begin();
    _actor->Setup({.CharaId = 11010, .StyleId = 1101000});
    EXPECT_TRUE(_actor->IsLoading());
    RunSeconds(1);
    EXPECT_FALSE(_actor->IsLoading() || _actor->IsReady()) << "its bundle is gone";
}
