#include "battle/flow/BattleManager.hpp"
#include "battle/flow/NormalBattleSystem.hpp"
#include "core/util/SceneObjectExtensions.hpp"
#include "data/rules/common/RandUtil.hpp"
#include "engine/camera/Camera.hpp"
#include "engine/Clock.hpp"
#include "engine/draw/Font.hpp"
#include "engine/FrameLoop.hpp"
#include "engine/Scene.hpp"
#include "engine/ui/Canvas.hpp"
#include "engine/ui/Layout.hpp"
#include "tests/battle/BattleTest.hpp"

using namespace App;

namespace
{

// A whole fight on bare objects: nothing is drawn, and no widget listens but those of the test.
class FightTest : public BattleTest
{
protected:
    void SetUp() override
    {
        Clock::Start(true);
        Make<BattleManager>();
    }
    void TearDown() override
    {
        Scene::Clear();
        FrameLoop::RunFrame();
        LotteryUtil::ClientRand = nullptr;
    }

    template <class T>
    static T* Make()
    {
        return (new SceneObject)->Add<T>();
    }
    template <class F>
    static bool RunUntil(F&& isDone)
    {
        for (int frame = 0; frame < 30 * 600; ++frame)
        {
            if (isDone())
                return true;
            FrameLoop::RunFrame();
        }
        return false;
    }

    static Ref<BattleBasicData> Setting(int32_t crewLevel, int64_t enemySetId, int32_t enemyLevel)
    {
        const auto setting = MakeRef<BattleBasicData>();
        setting->PartyData = MakeRef<ClientPartyData>();
        using enum MstPartyUnitPositionEnum;
        for (const auto& [position, styleId] :
            {std::pair(Main1, Tarry), std::pair(Main2, Gorm), std::pair(Main3, Isaura)})
            setting->PartyData->Units[position] = Member(styleId, crewLevel);
        setting->EnemySetDatas = {EnemySetData::CreateDummyBattle(enemySetId)};
        setting->EnemySetDatas.front().SetLv(enemyLevel);
        return setting;
    }
    static NormalBattleSystem* Begin(const Ref<BattleBasicData>& setting, bool isAuto)
    {
        BattleManager::Instance()->Prepare(setting);
        Make<BattleCore>();
        auto* system = Make<NormalBattleSystem>();
        system->Settings.IsAuto = isAuto;
        EXPECT_TRUE(RunUntil([&] { return system->IsReady() || system->IsFinish(); }));
        system->PlayBattle();
        return system;
    }
    static std::string Fight(uint64_t seed)
    {
        RandUtil rand(seed);
        LotteryUtil::SetRand(rand);
        auto* system = Begin(Setting(5, TicketHall, 3), true);
        EXPECT_TRUE(RunUntil([&] { return system->IsFinish(); }));
        const BattleResultData result = BattleManager::Instance()->GetResult();
        std::string told = std::to_string(int(result.BattleResultEnum)) + ":";
        for (const auto& log : result.BattleCheckLog->BattleActionLogs)
            told += " " + std::to_string(log->SkillId) + "x" + std::to_string(log->Damage);
        for (const auto& [position, status] : result.CharaStatusDatas)
            told += " hp" + std::to_string(status->Hp);
        system->GetSceneObject()->Destroy();
        BattleCore::Instance()->GetSceneObject()->Destroy();
        FrameLoop::RunFrame();
        return told;
    }

    static constexpr int64_t TicketHall = 1000041;
};

} // namespace

TEST_F(FightTest, TheSameSeedGivesTheSameFight)
{
    const std::string first = Fight(7);
    EXPECT_GT(first.size(), 20u) << first;
    EXPECT_EQ(Fight(7), first);
    EXPECT_NE(Fight(8), first);
}

TEST_F(FightTest, ATapBecomesANumber)
{
    RandUtil rand(3);
    LotteryUtil::SetRand(rand);
    int64_t number = 0;
    bool isInput = false;
    BattleNews::OnFlyText.Add({Always, [&](EntityActor*, const FlyTextData& text, Callback<void()> finish)
        {
            number = std::max(number, text.Value);
            finish();
        }});
    BattleNews::OnUserInput.Add({Always, [&](bool isEnabled) { isInput = isEnabled; }});
    auto* system = Begin(Setting(5, TicketHall, 3), false);
    ASSERT_TRUE(RunUntil([&] { return isInput && system->IsCharacterTurnWait(); }));

    CharacterActor* active = system->ActiveCharacter();
    const int32_t beats = active->Status->CurrentBp();
    number = 0;
    system->ReserveSkill(active->Status->GetSkillRecords().front(), active);
    ASSERT_TRUE(RunUntil([&] { return number > 0; }));
    EXPECT_LT(active->Status->CurrentBp(), beats);
    EXPECT_EQ(BattleCore::Instance()->ChainCounter(), 1);
}

TEST_F(FightTest, WhoeverFightsHasMarks)
{
    LayoutGroup::Start();
    Font::Instance().Load(Folders::BuiltIn() + "/font/ipaexg.ttf");
    RandUtil rand(7);
    LotteryUtil::SetRand(rand);
    auto* canvas = new SceneObject("Canvas");
    canvas->Add<Canvas>();
    Instantiate(Template::Find("battle/Marks"), canvas);
    Make<Camera>()->GetTransform()->SetLocalPosition({0, 2, -20});
    const auto* system = Begin(Setting(5, TicketHall, 3), true);

    std::set<std::string> seen;
    const auto look = [&](SceneObject* root, const char* name)
    {
        for (const SceneObject* found : FindTransUtil::FindAllByName(root, name))
            if (found->IsActiveInTree())
                seen.insert(name);
    };
    EXPECT_TRUE(RunUntil(
        [&]
        {
            for (const char* name : {"Switch", "Weak", "FlyText", "BreakGauge"})
                look(canvas, name);
            for (const auto& figure : BattleCore::Instance()->Entities())
                if (figure)
                {
                    figure->SetTargetActive(true);
                    figure->SetHitSignActive(true);
                    for (const char* name : {"Line", "Rings", "Ring"})
                        look(figure->GetSceneObject(), name);
                }
            return system->IsFinish();
        }));
    EXPECT_EQ(seen, (std::set<std::string>{"FlyText", "Line", "Ring", "Rings", "Switch", "Weak"}));
    EXPECT_FALSE(BattleNews::IsHeld(BattleNews::Show::FlyText));
}

TEST_F(FightTest, AFightWithoutAnybodyIsOverAtOnce)
{
    LoadedDice dice;
    const auto setting = Setting(5, TicketHall, 3);
    setting->PartyData->Units.clear();
    const auto* system = Begin(setting, true);
    EXPECT_TRUE(system->IsFinish());
    EXPECT_EQ(BattleManager::Instance()->GetResult().BattleResultEnum, BattleConstants::BattleResultEnum::Lose);
}
