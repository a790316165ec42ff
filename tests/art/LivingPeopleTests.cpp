#include "art/living/DisplayOffsetLoader.hpp"
#include "art/living/SpineCharaAnimation.hpp"
#include "art/living/SpineManager.hpp"
#include "engine/Clock.hpp"
#include "records/master/model.hpp"
#include "records/master/player_style.hpp"
#include "tests/art/Shelf.hpp"
#include "tests/CanvasFixture.hpp"
#include "tests/Parse.hpp"
#include "tests/rules/Rows.hpp"

using namespace App;
using Face = MstDramaCharaFaceTypeEnum;

namespace
{

// Somebody who can smile, and whose face can't do anything else. Three seconds lie between their blinks.
class LivingPeopleTest : public CanvasFixture
{
protected:
    void SetUp() override
    {
        CanvasFixture::SetUp();
        Clock::Start(true);
        auto& master = MasterdataAccessor::Instance();
        Put<MstSpineBodyAnimationNameRecord>(master, {{.Id = 2, .AnimationName = "Nod"}});
        Put<MstSpineFaceAnimationNameRecord>(master,
            {{.Id = 1, .AnimationName = "Default", .FaceType = Face::Default},
                {.Id = 2, .AnimationName = "Smile", .FaceType = Face::Smile},
                {.Id = 3, .AnimationName = "Cry", .FaceType = Face::Cry}});
        Put<MstPlayerImageRecord>(master, {{.Id = 5, .SpineId = 7}, {.Id = 6}});
        Put<MstSpineImageRecord>(master, {{.Id = 7, .NormalPrefabPath = "7_Normal"}});

        const auto person = ParseTemplate(R"({"name": "Person", "size": [10, 20],
            "AppSkeletalWidget": {"pictures": "tarry", "body": "Body", "face": "Face", "clips": "Person"},
            "SpineCharaAnimation": {"appBody": "Person", "blinkIntervalMin": 3, "blinkIntervalMax": 3},
            "ClipPlayer": {"clips": {
                "Nod": {"loop": true, "Body": {"rotation": [[0, 0], [1, 5]]}},
                "Blink00": {"length": 1, ".": {"AppSkeletalWidget.Mood": [[0, "closed"], [0.5, ""]]}},
                "Default": {".": {"AppSkeletalWidget.Mood": [[0, ""]]}},
                "Smile": {".": {"AppSkeletalWidget.Mood": [[0, "smile"]]}}
            }},
            "children": [{"name": "Body", "Image": {}, "children": [{"name": "Face", "Image": {}}]}]})");
        SceneObject* object = Instantiate(person, _canvas);
        _person = object->Get<SpineCharaAnimation>();
        _widget = object->Get<AppSkeletalWidget>();
    }
    std::string MoodAfter(float seconds) const
    {
        for (int frame = 0; frame < int(seconds * Clock::FramesPerSecond) + 1; ++frame)
            FrameLoop::RunFrame();
        return _widget->Mood;
    }

    Handle<SpineCharaAnimation> _person;
    Handle<AppSkeletalWidget> _widget;
};

} // namespace

TEST_F(LivingPeopleTest, BlinkAndLookAsTheyAreTold)
{
    EXPECT_EQ(MoodAfter(1.2f), "closed") << "the first blink comes after a second";
    EXPECT_EQ(MoodAfter(1), "");
    const struct
    {
        Face Wanted;
        bool IsReset;
        std::string_view AtOnce, Later;
    } cases[] = {
        {Face::Smile, true, "smile", ""}, {Face::Smile, false, "smile", "smile"},
        {Face::Cry, false, "", ""}, // a face that they can't make
        {Face::Pain, false, "", ""}, // one without a row
    };
    for (const auto& one : cases)
    {
        _person->PlayFaceAnim(Face::Default);
        _person->PlayFaceAnim(one.Wanted, one.IsReset);
        EXPECT_EQ(MoodAfter(0), one.AtOnce) << NameOf(one.Wanted);
        EXPECT_EQ(MoodAfter(10.6f), one.Later) << NameOf(one.Wanted);
    }

    _person->Play(2, 99, false);
    EXPECT_EQ(MoodAfter(0), "") << "an unknown face is the usual one";
    _person->Play(99, 2, false);
    EXPECT_EQ(MoodAfter(0), "") << "without the body the face stays, too";
}

TEST_F(LivingPeopleTest, OnlyWhoeverAskedLastGetsThem)
{
    Shelf::Start();
    Shelf::Make = [](const std::string& path)
    { return std::vector<Asset>{{path, ParseTemplate(R"({"name": "Person"})")}}; };
    SpineManager::LoadInfo slot;
    EXPECT_TRUE(slot.IsDone());
    std::string told;
    const auto tell = [&told](const char* name)
    {
        return SpineManager::Loaded(
            Always, [&told, name](const SpineManager::Load& load) { told += load ? name : "none"; });
    };
    SpineManager::LoadSpineByImageId(5, SpineManager::Type::Normal, slot, tell("first"));
    SpineManager::LoadSpineByImageId(5, SpineManager::Type::Normal, slot, tell("second"));
    EXPECT_EQ(slot.LoadRequests.size(), 1u);
    EXPECT_FALSE(slot.IsDone());
    Shelf::Open();
    EXPECT_EQ(told, "second");
    for (const auto& [image, type] : {std::pair(5, SpineManager::Type::Large), {6, SpineManager::Type::Normal}})
    {
        told.clear();
        SpineManager::LoadSpineByImageId(image, type, slot, tell("somebody"));
        EXPECT_EQ(told, "none") << image;
    }
    EXPECT_EQ(slot.LoadRequests.size(), 1u);
}

TEST_F(LivingPeopleTest, StandWhereTheListSays)
{
    Shelf::Start();
    Shelf::IsOpen = true;
    Shelf::Make = [](const std::string& path) -> std::vector<Asset>
    {
        return {{path,
            ParseTemplate(R"({"name": "List", "DisplayOffsetList": {"datas": [{"Name": "S_1001", "Pos": [0, 1, 0]},
            {"Name": "", "Pos": [9, 9, 9]}, {"Name": "S_1001", "Pos": [0, 2, 0]}]}})")}};
    };
    DisplayOffsetLoader loader;
    EXPECT_EQ(loader.GetTable().GetByStyleId(1001).Name, "");
    Coroutine loading;
    loading.Start(loader.Load());
    for (int i = 0; i < 3; ++i)
    {
        FrameLoop::RunFrame();
        loading.Update();
    }
    EXPECT_EQ(loader.GetTable().GetByStyleId(1001).Pos, Vector3(0, 2, 0)) << "the later one counts";
    EXPECT_EQ(loader.GetTable().GetByCharaId(1001).Pos, Vector3());
    EXPECT_EQ(loader.GetTable().Get("").Pos, Vector3());
}
