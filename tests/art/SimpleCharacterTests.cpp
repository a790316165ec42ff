#include "art/models/ObjectPoolManager.hpp"
#include "art/models/SimpleCharacter.hpp"
#include "engine/Clock.hpp"
#include "engine/Scene.hpp"
#include "tests/art/Shelf.hpp"
#include "tests/DesignData.hpp"
#include "tests/Frames.hpp"
#include "tests/Main.hpp"
#include "tests/Parse.hpp"

using namespace App;

TEST(SimpleCharacterTest, PlaysOneMotionAtATimeAndIsIdleAgain)
{
    Clock::Start(true);
    Shelf::Start();
    Shelf::Make = [](const std::string& path) -> std::vector<Asset>
    {
        if (path.find("/Motion/") == std::string::npos)
            return {{path, ParseTemplate(R"({"name": "Model", "ClipPlayer": {}})")}};
        const auto json = Json::Parse(R"({".": {"at": [[0, [0, 0, 0]], [1, [0, 1, 0]]]}})", "test");
        return {{path, MakeRef<const Clip>(std::make_shared<const Json>(json))}};
    };
    LoadDesignData(MasterdataAccessor::Instance());

    auto* figure = (new SceneObject("Character"))->Add<SimpleCharacter>();
    figure->Initialize(1101200, 3000);
    RunSeconds(0.2f);
    figure->PlayAnimation(MstMotionStyleTypeEnum::Behavior);
    EXPECT_FALSE(figure->IsIdle()) << "it is being loaded";
    Shelf::Open();
    RunSeconds(0.2f);
    EXPECT_TRUE(figure->IsIdle());
    ASSERT_TRUE(figure->AnimationTrans());

    const std::string name = figure->GetAnimStateName(MstMotionStyleTypeEnum::Behavior);
    EXPECT_TRUE(name.starts_with("style"));
    figure->PlayAnimation("nothing of this name");
    EXPECT_TRUE(figure->IsIdle());
    figure->PlayAnimation(name);
    RunSeconds(0.9f);
    EXPECT_FALSE(figure->IsIdle());
    RunSeconds(0.3f);
    EXPECT_TRUE(figure->IsIdle());
    Scene::Clear();
}

TEST(SimpleXformTest, MovesForAWhile)
{
    Clock::Start(true);
    SceneObject* object =
        Instantiate(ParseTemplate(R"({"name": "Coin", "SimpleXform": {"wait": 1, "sec": 2, "offset": [0, 1, 0]}})"));
    float now = 0;
    for (const auto& [until, height] : {std::pair(0.9f, 0.0f), {2.0f, 1.0f}, {4.0f, 2.0f}})
    {
        RunSeconds(until - std::exchange(now, until));
        EXPECT_NEAR(object->GetTransform()->LocalPosition().Y, height, 0.1f) << until;
    }
    Scene::Clear();
}
