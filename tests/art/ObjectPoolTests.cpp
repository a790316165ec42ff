#include "art/models/ActorModelUtil.hpp"
#include "art/models/AnimationCallback.hpp"
#include "art/models/ObjectPoolManager.hpp"
#include "core/util/StringExtensions.hpp"
#include "engine/Clock.hpp"
#include "records/master/dungeon.hpp"
#include "records/master/dungeon_drop.hpp"
#include "records/master/enemy.hpp"
#include "records/master/player_style.hpp"
#include "records/master/weapon.hpp"
#include "tests/art/Shelf.hpp"
#include "tests/DesignData.hpp"
#include "tests/ErrorAnswers.hpp"
#include "tests/Frames.hpp"
#include "tests/GameAssets.hpp"
#include "tests/Main.hpp"

#include <set>

using namespace App;

namespace
{

class ObjectPoolTest : public testing::Test, public Tracked
{
protected:
    void SetUp() override
    {
        Clock::Start(true);
        Shelf::Start();
        Shelf::Make = [](const std::string& path)
        {
            if (path.ends_with("broken"))
                return std::vector<Asset>();
            return std::vector<Asset>{{path, MakeRef<const Template>(nullptr)}};
        };
        _pool = ObjectPoolManager::Instance();
        FrameLoop::RunFrame();
    }
    void TearDown() override
    {
        _pool->ReleaseRefAll();
        Scene::Clear();
    }

    // Templates by path: what holds for one kind holds for all.
    void Load(const std::string& path) const { _pool->LoadSkillDamageCollision(path); }
    bool Has(const std::string& path) const { return _pool->GetSkillDamageCollision(path) != nullptr; }

    void Answer(bool triesAgain) // to whatever has failed
    {
        _errors.IsRetry = triesAgain;
        _errors.Begin();
        RunFrames(5);
    }

    Handle<ObjectPoolManager> _pool;
    ErrorAnswers _errors;
};

} // namespace

TEST_F(ObjectPoolTest, KeepsWhatWasAskedForUntilItsKindIsReleased)
{
    EXPECT_TRUE(_pool->IsLoadFinished());
    Load("fan");
    Load("fan");
    Load("");
    EXPECT_EQ(Shelf::Loads, 1);
    EXPECT_FALSE(_pool->IsLoadFinished() || Has("fan"));
    Shelf::Open();
    EXPECT_TRUE(_pool->IsLoadFinished() && Has("fan"));

    AssetManager::Instance()->Clear(true, false);
    Load("fan");
    EXPECT_EQ(Shelf::Loads, 1) << "an ordinary clear leaves what is in use";
    _pool->ReleaseRefVfxPrefab();
    EXPECT_TRUE(Has("fan"));
    _pool->ReleaseRefSkillCollision();
    EXPECT_FALSE(Has("fan"));
    AssetManager::Instance()->Clear(true, false);
    Load("fan");
    EXPECT_EQ(Shelf::Loads, 2) << "nothing else had kept it";
    FrameLoop::RunFrame();
    AssetManager::Instance()->ForceClear(true, false);
    EXPECT_FALSE(Has("fan"));
}

TEST_F(ObjectPoolTest, ReleasedWhileItLoadsItCanBeAskedForAgain)
{
    Load("fan");
    _pool->ReleaseRefAll();
    EXPECT_TRUE(_pool->IsLoadFinished());
    Load("fan");
    Shelf::Open();
    EXPECT_TRUE(Has("fan"));
    _pool->ReleaseRefAll();
    AssetManager::Instance()->Clear(true, false);
    Load("fan");
    EXPECT_EQ(Shelf::Loads, 2) << "both references were given back";
}

TEST_F(ObjectPoolTest, NobodyWaitsForWhatWasGivenUp)
{
    for (const char* path : {"broken", "elsewhere"})
    {
        Load(path);
        Shelf::Open();
        Answer(false);
        EXPECT_TRUE(_pool->IsLoadFinished()) << path;
        EXPECT_FALSE(Has(path));
    }
    Shelf::Make = [](const std::string& path) { return std::vector<Asset>{{path, MakeRef<const Template>(nullptr)}}; };
    AssetManager::Instance()->Clear(true, false);
    Load("broken");
    FrameLoop::RunFrame();
    EXPECT_TRUE(Has("broken")) << "somebody has mended it";
}

TEST_F(ObjectPoolTest, WhatTheSecondTryBringsIsThere)
{
    Load("broken");
    Shelf::Open();
    FrameLoop::RunFrame();
    EXPECT_FALSE(_pool->IsLoadFinished()) << "the player is asked";
    Shelf::Make = [](const std::string& path) { return std::vector<Asset>{{path, MakeRef<const Template>(nullptr)}}; };
    Answer(true);
    EXPECT_TRUE(_pool->IsLoadFinished() && Has("broken"));
}

// Under the paths that the pool makes of the design data.
TEST_F(ObjectPoolTest, WhateverTheDesignDataNameIsInABundle)
{
    auto& master = MasterdataAccessor::Instance();
    LoadDesignData(master);
    const auto list = ListGameAssets("Ja");
    std::string missing;
    Shelf::Make = [&](const std::string& path)
    {
        if (!list->Map.contains(Text(StringExtensions::ToLower(path))))
            missing += path + "\n";
        return std::vector<Asset>();
    };

    const auto load = [this](const ActorModelUtil::MotionPaths& motions)
    {
        EXPECT_FALSE(motions.empty());
        for (const auto& motion : motions)
            _pool->LoadCharaMotion(motion.Path);
    };
    for (const auto& style : master.Get<MstPlayerStyleRecord>())
        if (style.Id > 0)
        {
            _pool->LoadBattlePlayer(style.Id);
            _pool->LoadDungeonPlayer(style.Id);
            _pool->LoadStyleSetting(style.Id);
            load(ActorModelUtil::GetPlayerMainMotionPaths(style.Id));
            load(ActorModelUtil::GetPlayerStyleMotionPaths(style.Id));
            load(ActorModelUtil::GetPlayerActMotionPaths(style.Id));
            load(ActorModelUtil::GetPlayerExtraMotionPaths(style.Id));
        }
    for (const auto& enemy : master.Get<MstEnemyRecord>())
    {
        _pool->LoadBattleEnemy(enemy.Id);
        _pool->LoadDungeonEnemy(enemy.Id);
        load(ActorModelUtil::GetEnemyMainMotionPaths(enemy.Id));
        load(ActorModelUtil::GetEnemyExtraMotionPaths(enemy.Id));
    }
    for (const auto& model : master.Get<MstTreasureModelRecord>())
    {
        if (model.ModelType != MstTreasureModelTypeEnum::Item) // what lies open on a floor falls in no fight
            _pool->LoadBattleTreasure(model.Id);
        _pool->LoadDungeonTreasure(model.Id);
    }
    for (const auto& weapon : master.Get<MstWeaponRecord>())
        _pool->LoadWeapon(weapon.Id);
    for (const auto& item : master.Get<MstDungeonItemKindParamRecord>())
        _pool->LoadItemObject(item.Id);
    for (const auto& vfx : master.Get<MstVfxRecord>())
        _pool->LoadVfx(vfx.Id);
    EXPECT_GT(Shelf::Loads, 200);
    Shelf::Open();
    EXPECT_EQ(missing, "");
}

// Those of the game's own weapons: nobody need see how a blow is recovered from.
TEST_F(ObjectPoolTest, AfterItsLastBlowAMotionLetsTheNextSkillBegin)
{
    auto& master = MasterdataAccessor::Instance();
    LoadDesignData(master);
    (new SceneObject("Bundles"))->Add<AssetBundleManager>();
    OpenGameAssets("En");
    std::set<std::string> paths;
    for (const auto& style : master.Get<MstPlayerStyleRecord>())
        if (style.Id > 0)
            for (const auto& motion : ActorModelUtil::GetPlayerExtraMotionPaths(style.Id))
                paths.insert(motion.Path);
    EXPECT_GT(paths.size(), 40u);
    for (const std::string& path : paths)
        _pool->LoadCharaMotion(path);
    while (!_pool->IsLoadFinished())
        FrameLoop::RunFrame();
    for (const std::string& path : paths)
    {
        const auto clip = _pool->GetCharaMotionAnim(path);
        ASSERT_TRUE(clip) << path;
        bool isStruck = false, isOpen = false;
        for (const ClipEvent& event : clip->Events())
        {
            const auto told = AnimationCallback::GetEvent(event);
            if (const auto* hit = std::get_if<AnimEvent::HitData>(&told))
                isStruck = hit->Last;
            else if (std::holds_alternative<AnimEvent::InfoData>(told))
                isOpen = isStruck && event.Time < clip->Length();
        }
        EXPECT_TRUE(isOpen) << path;
    }
}
