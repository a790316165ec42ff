#include "tests/battle/FightTest.hpp"

using namespace App;

namespace
{

// What the crew does when nobody plays it.
class AutoTest : public FightTest
{
protected:
    using Slot = MstPlayerSkillSlotEnum;

    void TearDown() override
    {
        End();
        FightTest::TearDown();
    }

    void BeginAuto(std::initializer_list<int64_t> enemySets, bool isEffective = false)
    {
        End();
        const auto setting = Setting(5, *enemySets.begin(), 3);
        setting->UseEffectiveSkill = isEffective;
        setting->SpawnType = BattleConstants::SpawnType::Wave;
        setting->EnemySetDatas.clear();
        for (const int64_t id : enemySets)
            setting->EnemySetDatas.push_back(EnemySetData::CreateDummyBattle(id));
        _system = Begin(setting, true);
    }
    static CharacterActor* Figure(int64_t styleId) { return FigureOf(BattleWorld::Current()->GetPlayerActor(styleId)); }
    static void GiveBeats(EntityStatus& fighter, int32_t beats)
    {
        fighter.ClearBp();
        fighter.AddBp(beats, EntityStatus::BpState::Normal);
    }
    static Slot Choice(const CharacterActor& figure)
    {
        const auto skill = figure.GetEffectiveSkill(figure.LockOnTarget());
        return skill ? figure.Status->GetSkillSlotEnum(*skill) : Slot::None;
    }

    NormalBattleSystem* _system = nullptr;

private:
    void End()
    {
        if (_system)
            for (SceneObject* object : {_system->GetSceneObject(), BattleCore::Instance()->GetSceneObject()})
                object->Destroy();
        _system = nullptr;
        FrameLoop::RunFrame();
    }
};

} // namespace

// Full lungs are worth a Second Wind where the player allows it; the first skill does for everything else.
TEST_F(AutoTest, TheFirstSkillIsUsedAndTheSecondWindAsAllowed)
{
    using enum BattleSettings::AutoOverDriveEnum;
    const struct
    {
        const char* Name;
        std::initializer_list<int64_t> EnemySets;
        int32_t Beats;
        bool IsReady, IsBerserk;
        BattleSettings::AutoOverDriveEnum Allowed;
        Slot Expected;
    } cases[] = {
        {"all Beats", {TicketHall}, 5, false, false, Enable, Slot::Slot1},
        {"one Beat", {TicketHall}, 1, false, false, Enable, Slot::Slot1},
        {"out of breath", {TicketHall}, 0, false, false, Enable, Slot::None},
        {"full lungs", {TicketHall}, 3, true, false, Enable, Slot::Slot4},
        {"full lungs, no Beat", {TicketHall}, 0, true, false, Enable, Slot::Slot4},
        {"never", {TicketHall}, 3, true, false, Disable, Slot::Slot1},
        {"nobody great", {TicketHall}, 3, true, false, EnableOnlyBoss, Slot::Slot1},
        {"somebody great", {FerryThatLeftAnyway}, 3, true, false, EnableOnlyBoss, Slot::Slot4},
        {"somebody great in the next wave", {TicketHall, FerryThatLeftAnyway}, 3, true, false, EnableOnlyBoss,
            Slot::Slot4},
        {"out of their mind", {TicketHall}, 3, true, true, Enable, Slot::Slot1},
    };
    for (const auto& one : cases)
    {
        BeginAuto(one.EnemySets);
        _system->Settings.AutoOverDrive = one.Allowed;
        const CharacterActor& tarry = *Figure(Tarry);
        GiveBeats(*tarry.Status, one.Beats);
        tarry.Status->SetOverDrivePoint(one.IsReady ? tarry.Status->GetOverDriveMax() : 0);
        if (one.IsBerserk)
            tarry.Status->AddStatusAilmentData({.StatusAilment = MstStatusAilmentEnum::Berserker, .Turn = 2});
        EXPECT_EQ(Choice(tarry), one.Expected) << one.Name;
    }
}

// At the wall everybody takes what strikes hardest for its Beats.
TEST_F(AutoTest, AtTheWallASkillHasToBeWorthItsBeats)
{
    const struct
    {
        const char* Name;
        int64_t StyleId;
        int32_t Beats, Chain;
        bool IsReady;
        Slot Expected;
    } cases[] = {
        {"a line is worth as much as a full stop, and comes first", Tarry, 3, 0, false, Slot::Slot1},
        {"a full stop behind a long chain", Tarry, 3, 6, false, Slot::Slot3},
        {"a long chain, but too few Beats", Tarry, 2, 6, false, Slot::Slot1},
        {"three Beats at once", Isaura, 3, 0, false, Slot::Slot3},
        {"two Beats", Isaura, 2, 0, false, Slot::Slot1},
        {"what costs nothing is always worth it", Isaura, 3, 0, true, Slot::Slot4},
        {"out of breath", Isaura, 0, 0, false, Slot::None},
    };
    BeginAuto({TicketHall}, true);
    for (const auto& one : cases)
    {
        const CharacterActor& figure = *Figure(one.StyleId);
        GiveBeats(*figure.Status, one.Beats);
        figure.Status->SetOverDrivePoint(one.IsReady ? figure.Status->GetOverDriveMax() : 0);
        BattleWorld::Current()->SetChainCount(one.Chain);
        EXPECT_EQ(Choice(figure), one.Expected) << one.Name;
    }
    EXPECT_FALSE(Figure(Tarry)->GetEffectiveSkill(nullptr)) << "nobody can be hurt";
}

TEST_F(AutoTest, TheCrewGoesForWhomThePlayerChose)
{
    using enum BattleSettings::BattleTarget;
    BeginAuto({TicketHall});
    const auto& foes = BattleWorld::Current()->Enemys();
    const auto quickest =
        *std::ranges::min_element(foes, [](const auto& a, const auto& b) { return TurnOrder::IsBefore(*a, *b); });
    const auto other = *std::ranges::find_if(foes, [&](const auto& foe) { return foe.get() != quickest.get(); });
    CharacterActor& tarry = *Figure(Tarry);
    for (const auto& [target, expected] : {std::pair(Fast, quickest), {Same, other}, {Boss, quickest}})
    {
        _system->SetCommonLockOnTarget(other->EntityActor());
        _system->Settings.Target = target;
        tarry.SetAutoLockOnTarget();
        EXPECT_EQ(tarry.LockOnTarget(), expected->EntityActor()) << int(target);
    }
}
