/*
 * Checks the things that lie on the field of a fight: ground that hurts, heals or helps, drums,
 * points, bombs and parts of a foe. The fixture runs a real fight up to the turn of a crew member
 * and keeps that one, a friend and a foe at hand. The tests then create things through the
 * manager, move figures about and read lost hit points or count what is left. Things are added,
 * removed and triggered as frames pass, so a frame has to run between a change and its check.
 */
#include "battle/objects/BattleObjectManager.hpp"
#include "battle/objects/FieldObjects.hpp"
#include "battle/objects/ZoneObjects.hpp"
#include "tests/battle/FightTest.hpp"

using namespace App;

namespace
{

// Things on the field of a fight in which one of the crew has its turn.
class FieldObjectTest : public FightTest
{
protected:
    void SetUp() override
    {
        FightTest::SetUp();
        _objects = Make<BattleObjectManager>();
        _system = Begin(Setting(10, TicketHall, 3), false);
        // Runs the fight until somebody of the crew is active; the second function tells Play when
        // to stop.
        ASSERT_TRUE(Play(_system, [this](CharacterActor* active) { _active = active; }, [this] { return _active; }));
        // With several candidates the last one of each side stays. The active figure is left out,
        // so friend and active are two different figures.
        for (CharacterActor* figure : BattleCore::Instance()->Characters())
            if (figure != _active)
                (figure->Group == ActorGroup::Player ? _friend : _foe) = figure;
    }
    void TearDown() override
    {
        // The things refer to figures and statuses of the fight, so they go before the fight is
        // taken down.
        _objects->GetSceneObject()->Destroy();
        FightTest::TearDown();
    }
    // Runs one frame after the move, since the ground and the points react to where a figure is
    // when the frame runs.
    static void PutAt(EntityActor* figure, Vector3 place)
    {
        figure->GetTransform()->SetPosition(place);
        FrameLoop::RunFrame();
    }
    template <class T>
    static size_t Count()
    {
        // Takes in the things as well as the fighters. Destroyed entries can still be in the list,
        // so the living ones are picked out before their type is asked.
        const auto& all = BattleCore::Instance()->Entities();
        return size_t(std::ranges::count_if(all,
            [](const auto& entity) { return IsAlive(entity) && dynamic_cast<T*>(static_cast<EntityActor*>(entity)); }));
    }
    static int64_t Lost(const EntityActor* figure)
    {
        // Counts from the maximum, so a loss is positive and healing makes it smaller.
        return figure->Status->Get(MstCharaStatusTypeEnum::MaxHitPoint) - figure->Status->Hp();
    }

    static constexpr Vector3 Away{40, 0, 40};

    Handle<BattleObjectManager> _objects;
    Handle<NormalBattleSystem> _system;
    Handle<CharacterActor> _active, _friend, _foe;
};

} // namespace

// Six areas are made and five may stay, so the first one has to go. Of those who begin a turn, the
// active one stands on the ground and is hurt, the foe stands there too but made it, and the
// friend is out of reach. When the maker is broken, its ground goes with it.
TEST_F(FieldObjectTest, GroundHurtsWhoeverBeginsATurnThereButItsMaker)
{
    EntityStatus* owner = _foe->Status.get();
    const Handle<DamageAreaObject> oldest = _objects->CreateDamageAreaObject(Away, owner, 0, 10'000, 1);
    for (int i = 0; i < 5; ++i)
        _objects->CreateDamageAreaObject(_active->GetPosition(), owner, 0, 1'000, 1);
    PutAt(_foe, _active->GetPosition());
    EXPECT_FALSE(oldest); // there is room for five
    EXPECT_EQ(Count<DamageAreaObject>(), 5u);

    const auto begin = [this](CharacterActor* figure)
    {
        Coroutine turn;
        turn.Start(_objects->CheckDamageArea(figure));
        // Read after the start, so the difference holds what the coroutine takes while it is
        // updated to its end.
        const int64_t lost = Lost(figure);
        while (turn.IsRunning())
            turn.Update();
        return Lost(figure) - lost;
    };
    EXPECT_GT(begin(_active), 0);
    EXPECT_EQ(begin(_foe), 0);
    EXPECT_EQ(begin(_friend), 0); // stands elsewhere
    _foe->WhenBroken();
    FrameLoop::RunFrame();
    EXPECT_EQ(Count<DamageAreaObject>(), 0u);
}

TEST_F(FieldObjectTest, GroundHealsItsMakersSideForSomeTurns)
{
    EntityStatus* owner = _active->Status.get();
    _objects->CreateHealAreaObject(Away, owner, 3'000, 5, 1);
    // The second area takes the place of the first. It is wide enough to reach the friend and
    // lasts two turns.
    _objects->CreateHealAreaObject(_active->GetPosition(), owner, 3'000, 2, 50);
    FrameLoop::RunFrame();
    ASSERT_EQ(Count<HealAreaObject>(), 1u);
    for (CharacterActor* figure : {_friend.operator->(), _foe.operator->()})
    {
        // Both are brought down to 10 so that there is something to heal and the gain can be seen.
        figure->Status->SetCurrentHp(10);
        _objects->CheckHealArea(*figure);
        EXPECT_EQ(figure->Status->Hp() > 10, figure == _friend);
    }
    // The turns of the maker count and those of others do not. The area has two: the friend's turn
    // leaves it, the maker's first takes one, the foe's none, and the maker's second ends it.
    for (const auto& [whose, left] : {std::pair(_friend, 1u), {_active, 1u}, {_foe, 1u}, {_active, 0u}})
    {
        _objects->UpdateHealAreaTurn(whose->Status.get());
        FrameLoop::RunFrame();
        EXPECT_EQ(Count<HealAreaObject>(), left);
    }
}

TEST_F(FieldObjectTest, ADrumGivesPointsThreeTimes)
{
    // Keeps the active one away from the drum; otherwise it would pick up the points as they fall
    // and the count would not grow.
    PutAt(_active, {});
    BpProviderObject* drum = _objects->CreateBpProviderObject(Away);
    FrameLoop::RunFrame();
    AttackData blow;
    for (size_t count = 1; count <= 3; ++count)
    {
        drum->ExecAttackData(blow);
        FrameLoop::RunFrame();
        EXPECT_EQ(Count<BpObject>(), count);
    }
    // The third blow uses the drum up, so its pointer must not be used from here on.
    EXPECT_EQ(Count<BpProviderObject>(), 0u);
    PutAt(_foe, Away);
    EXPECT_EQ(Count<BpObject>(), 3u); // not for foes

    // Starts from zero, so that the three at the end are the three that were picked up.
    _active->Status->ClearBp();
    PutAt(_active, Away);
    FrameLoop::RunFrame();
    EXPECT_EQ(Count<BpObject>(), 0u);
    EXPECT_EQ(_active->Status->CurrentBp(), 3);
}

// The attacker stands at 0, the bomb at 1 and the foe at 10 along x. The blow drives the bomb away
// from the attacker by five, so it comes down at 6: four from the foe, who is hurt, and six from
// the attacker, who is not.
TEST_F(FieldObjectTest, ABombHurtsThoseWhereItComesDown)
{
    PutAt(_active, Away);
    PutAt(_foe, Away + Vector3(10, 0, 0));
    BlowBombObject* bomb = _objects->CreateBlowBombObject(Away + Vector3(1, 0, 0));
    FrameLoop::RunFrame();
    AttackData blow{.Input = {.Attacker = _active->Status.get()}};
    bomb->ExecAttackData(blow); // it flies five metres
    // The bomb is gone once it has burst, so the losses are final then.
    RunUntil([] { return Count<BlowBombObject>() == 0; });
    EXPECT_GT(Lost(_foe), 0);
    EXPECT_EQ(Lost(_active), 0);
    EXPECT_EQ(Lost(_friend), 0);
}

TEST_F(FieldObjectTest, GroundMakesBetterAsLongAsOneStandsThere)
{
    const auto accuracy = [](const EntityActor* figure) { return figure->Status->GetAccuracy(); };
    // Both values are taken before the new range exists and serve as the measure for all that
    // follows.
    const int64_t before = accuracy(_active), others = accuracy(_friend);
    const auto range = Make<MoveRangeEffect>();
    PutAt(range, _active->GetPosition());
    PutAt(_friend, _active->GetPosition());
    const Vector3 place = _active->GetPosition();
    // The friend enters and leaves just as the active one does below, and its accuracy stays the
    // same.
    PutAt(_friend, Away);
    EXPECT_EQ(accuracy(_friend), others); // it isn't their turn
    PutAt(_active, Away);
    // Outside the range 20 is missing; back inside the value is what it was before, so going in
    // and out does not add up.
    EXPECT_EQ(accuracy(_active), before - 20);
    PutAt(_active, place);
    EXPECT_EQ(accuracy(_active), before);
}

TEST_F(FieldObjectTest, EveryFewStepsHurt)
{
    const auto floor = Make<DamageAreaObject2>();
    floor->Status = _foe->Status;
    // Large enough that the whole walk of seven metres stays on the floor, so entering it counts
    // once.
    floor->GetTransform()->SetLocalScale({40, 1, 40});
    PutAt(floor, Away);
    int hurt = 0;
    int64_t lost = Lost(_active);
    for (float step = 0; step <= 7; step += 0.5f)
    {
        PutAt(_active, Away + Vector3(step, 0, 0));
        hurt += std::exchange(lost, Lost(_active)) != lost;
    }
    EXPECT_EQ(hurt, 3); // as it came, and after more than three and six metres
    floor->Status = nullptr;
}

// A part answers for the foe it is linked to: the crew reaches it as the other side, its foe as
// itself or its own side. A bomb can be hit by the crew alone, and a point by nobody, not even
// with All.
TEST_F(FieldObjectTest, ThingsSayWhoMayHitThem)
{
    using enum MstSkillTargetEnum;
    const LinkObject* part = _objects->CreateLinkObject(_foe->GetSceneObject(), _foe);
    const BlowBombObject* bomb = _objects->CreateBlowBombObject(Away);
    const BpObject* point = _objects->CreateBpObject(Away);
    struct Case
    {
        const ObjectActor* Object;
        MstSkillTargetEnum Kind;
        bool ByPlayer, ByFoe;
    };
    for (const Case& test : {Case{part, All, true, true}, {part, OtherSide, true, false}, {part, Self, false, true},
             {part, OwnSide, false, true}, {part, Boss, false, false}, {bomb, OtherSide, true, false},
             {bomb, All, true, false}, {bomb, OwnSide, false, false}, {point, All, false, false}})
    {
        EXPECT_EQ(test.Object->Status->IsValidTarget(*_active->Status, test.Kind), test.ByPlayer) << int(test.Kind);
        EXPECT_EQ(test.Object->Status->IsValidTarget(*_foe->Status, test.Kind), test.ByFoe) << int(test.Kind);
    }
}

// Three late foes come in from the same entry of the set, so they ask for the same place. Each
// must end up more than two metres from every other living foe, including those that came just
// before it.
TEST_F(FieldObjectTest, NobodyAppearsOnSomebodyElse)
{
    const auto core = BattleCore::Instance();
    const auto& set = core->Setting->EnemySetDatas.front();
    core->Enemys().front()->SetDead(); // its place is free again, the others are not
    for (int i = 0; i < 3; ++i)
    {
        const EnemyActor* late = core->SpawnEnemy(set.Enemys.front());
        for (const auto& other : core->Enemys())
            if (IsAlive(other) && other != late->Status)
                EXPECT_GT((other->GetPosition() - late->GetPosition()).Length(), 2) << i;
    }
}
