/*
 * Checks how edits to parties move members, weapons, spirits and accessories about, and what
 * counts as changed or faulty. The fixture edits clones of the hub's parties and begins with a
 * known party 1, so each test can follow a few numbers through its steps. The last tests build
 * their own EditedPartys with a shared pool, where a team also takes from the other teams.
 */
#include "data/user/Clone.hpp"
#include "hub/party/PartyStore.hpp"
#include "party/EditedPartys.hpp"
#include "tests/party/CrewTest.hpp"

using namespace App;

namespace
{

using enum MstPartyUnitPositionEnum;
using Result = CalcPartyEdit::CheckPartyResultEnum;

class EditedPartysTest : public CrewTest
{
protected:
    void SetUp() override
    {
        CrewTest::SetUp();
        Parties stored;
        // Clones go in, so that an edit can't reach the parties the hub holds.
        for (const auto& party : _hub->Partys())
            stored.push_back(Clone(party));
        _partys.emplace(stored);
        // Party 1 is emptied first, because whatever was stored in it would otherwise mix with the
        // three members and the gear put in below.
        _partys->Replace(1, {}, 0);
        for (const auto& [place, style] : {std::pair{Main1, 1101000}, {Main2, 1101100}, {Main3, 1101200}})
            _partys->SetStyle(1, place, style);
        _partys->SetWeapon(1, Main1, 101);
        _partys->SetSpirit(1, Main1, 201);
    }
    // The unit is used without a null check, so the position has to be one that GetUnit() knows in
    // party 1; an empty place reads "0 0 0".
    std::string Shown(MstPartyUnitPositionEnum position) const // "1101000 101 201"
    {
        const auto unit = _partys->GetUnit(1, position);
        return std::to_string(unit->StyleId) + " " + std::to_string(unit->WeaponUniqueIdx) + " "
            + std::to_string(unit->SpiritUniqueIdx);
    }

    std::optional<EditedPartys> _partys;
};

} // namespace

TEST_F(EditedPartysTest, WhoeverIsThereAlreadyChangesPlacesWithTheirGear)
{
    // 1101000 stands on Main1 with weapon 101 and spirit 201. Setting it on Main2 swaps the two
    // places, so 1101100 goes to Main1 with its own empty gear.
    _partys->SetStyle(1, Main2, 1101000);
    EXPECT_EQ(Shown(Main2), "1101000 101 201");
    EXPECT_EQ(Shown(Main1), "1101100 0 0");

    _partys->SetStyle(1, Sub1, 1101000); // nobody there
    EXPECT_EQ(Shown(Sub1), "1101000 101 201");
    EXPECT_EQ(Shown(Main2), "0 0 0");

    _partys->SetStyle(1, Main4, 1101201); // another coat of whoever stands on the third place
    EXPECT_EQ(Shown(Main3), "0 0 0");
    EXPECT_EQ(Shown(Main4), "1101201 0 0");
}

TEST_F(EditedPartysTest, ANewMemberBringsNothingAlong)
{
    _partys->SetAccessory(1, Main1, 7);
    // 1101400 was nowhere in the party, so this is a replacement and no swap: weapon 101, spirit
    // 201 and accessory 7 all leave the place.
    _partys->SetStyle(1, Main1, 1101400);
    EXPECT_EQ(Shown(Main1), "1101400 0 0");
    EXPECT_EQ(_partys->GetUnit(1, Main1)->AccessoryUniqueIdx, 0);

    _partys->SetAccessory(1, Main3, 7); // another coat on the same place keeps what suits it
    _partys->SetWeapon(1, Main3, 101);
    _partys->SetStyle(1, Main3, 1101201);
    EXPECT_EQ(_partys->GetUnit(1, Main3)->WeaponUniqueIdx, 0);
    EXPECT_EQ(_partys->GetUnit(1, Main3)->AccessoryUniqueIdx, 7);
    // The character moves from Main3 to Main2 and changes from 1101201 to 1101200 in one step; in
    // that case accessory 7 is lost, though it outlived the change of coat on the same place.
    _partys->SetStyle(1, Main2, 1101200); // but it isn't changed on the way to somebody else's
    EXPECT_EQ(_partys->GetUnit(1, Main2)->AccessoryUniqueIdx, 0);
    _partys->SetStyle(1, Main1, 0);
    EXPECT_EQ(Shown(Main1), "0 0 0");
    // An emptied place is still a unit with its own position.
    EXPECT_EQ(_partys->GetUnit(1, Main1)->PositionIdx, Main1);
}

TEST_F(EditedPartysTest, GearAndSpiritsAreWithOneOfThemAtATime)
{
    _partys->SetDisableSpiritSkill(1, Main1, true);
    // Spirit 201 leaves Main1 for Main2, and the disabled skill on Main1 is reset with it, so the
    // flag can't hit the next spirit there.
    _partys->SetSpirit(1, Main2, 201);
    EXPECT_EQ(Shown(Main1), "1101000 101 0");
    EXPECT_FALSE(_partys->GetUnit(1, Main1)->DisableSpiritSkill);
    EXPECT_EQ(Shown(Main2), "1101100 0 201");

    _partys->SetMainSpirit(1, 201); // now it is with all of them
    EXPECT_EQ(Shown(Main2), "1101100 0 0");
    // It works the other way too: a member who takes the main spirit leaves the party with 0 in
    // that place.
    _partys->SetSpirit(1, Main3, 201);
    EXPECT_EQ(_partys->Get(1)->MainSpiritUniqueIdx, 0);
}

TEST_F(EditedPartysTest, WhatIsAsItWasNeedsNoSaving)
{
    const auto stored = _hub->GetPartyData(2);
    // SetUp() has already edited party 1, so the test compares with this count and not with zero.
    const auto before = _partys->GetChanged().size();
    const std::string name = stored->PartyName;
    _partys->SetName(2, "Late");
    ASSERT_EQ(_partys->GetChanged().size(), before + 1);
    EXPECT_NE(stored->PartyName, "Late") << "the stored one is nobody's to change";
    // Changes are found by comparing with the stored state, so putting the old name back takes
    // party 2 off the list again.
    _partys->SetName(2, name);
    EXPECT_EQ(_partys->GetChanged().size(), before);
}

TEST_F(EditedPartysTest, AFaultInAnyPartyIsFound)
{
    EXPECT_EQ(_partys->Check(), Result::Ok);
    // Spirit 202 is at level 1 in the crew.
    _partys->SetMainSpirit(3, 202); // too young to protect anybody
    EXPECT_EQ(_partys->Check(), Result::SpiritProtectionLvError);
    // Party 3 has to be in order again, or its fault could hide the one that party 1 gets next.
    _partys->SetMainSpirit(3, 0);
    // No weapon 999 is in the crew; DropMissing() takes out such gear.
    _partys->SetWeapon(1, Main1, 999);
    EXPECT_EQ(_partys->Check(), Result::NotHaveWeapon);
    _partys->DropMissing();
    EXPECT_EQ(_partys->Check(), Result::Ok);
}

// ---- teams that fight at the same time

TEST_F(EditedPartysTest, TeamsOnTheWallTakeFromEachOther)
{
    Parties stored;
    for (const auto& team : _hub->WallDefensePartys())
        stored.push_back(Clone(team));
    EditedPartys teams(stored, EditedPartys::Pool::Shared);
    for (const int32_t no : {1001, 1002, 1003})
        teams.Replace(no, {}, 0);
    const auto styleAt = [&teams](int32_t no, MstPartyUnitPositionEnum place)
    { return teams.GetUnit(no, place)->StyleId; };
    teams.SetStyle(1001, Main1, 1101000);
    teams.SetWeapon(1001, Main1, 101);
    teams.SetStyle(1001, Main2, 1101200);
    teams.SetSpirit(1001, Main2, 201);

    // The first argument is the team that asks: 11010 is in 1001, which is elsewhere for 1002 but
    // not for 1001 itself.
    EXPECT_TRUE(teams.FindElsewhere(1002, 11010));
    EXPECT_FALSE(teams.FindElsewhere(1001, 11010));
    teams.SetStyle(1002, Main3, 1101000); // comes along with their gear
    EXPECT_EQ(styleAt(1001, Main1), 0);
    EXPECT_EQ(teams.GetUnit(1002, Main3)->WeaponUniqueIdx, 101);
    // A single weapon can be taken across teams as well, without its bearer: 101 goes from 1002
    // back to 1001.
    teams.SetWeapon(1001, Main2, 101);
    EXPECT_EQ(teams.GetUnit(1002, Main3)->WeaponUniqueIdx, 0);
    teams.SetWeapon(1001, Main2, 0);
    teams.SetDisableSpiritSkill(1001, Main2, true);
    // Spirit 201 and its disabled skill travel together to the other team.
    teams.SetStyle(1002, Main1, 1101200);
    EXPECT_EQ(teams.GetUnit(1002, Main1)->SpiritUniqueIdx, 201);
    EXPECT_TRUE(teams.GetUnit(1002, Main1)->DisableSpiritSkill);
    teams.SetStyle(1001, Main2, 1101200);

    const GearPiece glim(201, &PartyUnitData::SpiritUniqueIdx);
    // The second argument says who is asking. Team 1003 learns that 1101200 has the spirit, while
    // the holder itself gets no answer, as it has nobody to take it from.
    EXPECT_EQ(teams.FindHolder(glim, {.PartyNo = 1003})->StyleId, 1101200);
    EXPECT_FALSE(teams.FindHolder(glim, {1001, 1101200})) << "it is theirs";
    teams.SetMainSpirit(1003, 201);
    EXPECT_EQ(teams.GetUnit(1001, Main2)->SpiritUniqueIdx, 0);
    EXPECT_EQ(teams.FindHolder(glim, {1001, 1101200})->PartyNo, 1003);
    teams.SetStyle(1003, Main1, 1101000);
    EXPECT_EQ(styleAt(1002, Main3), 0);
    EXPECT_EQ(teams.Check(), Result::Ok);
    EXPECT_EQ(teams.GetChanged().size(), 3u) << "they are only saved together";
}

TEST_F(EditedPartysTest, ATeamThatTakesNothingFromOthersNeedsNoQuestion)
{
    EditedPartys teams(_hub->WallDefensePartys(), EditedPartys::Pool::Shared);
    for (const int32_t no : {1001, 1002, 1003})
        teams.Replace(no, {}, 0);
    teams.SetStyle(1001, Main1, 1101200);
    teams.SetWeapon(1001, Main1, 101);
    teams.SetMainSpirit(1001, 201);
    // Proposes a team of one member for 1002 and asks, before anything is changed, whether 1001
    // would lose something by it.
    const auto wouldTake = [&teams](PartyUnitData member, int64_t mainSpirit)
    { return teams.WouldTakeFromOthers(1002, {MakeRef<PartyUnitData>(member)}, mainSpirit); };
    EXPECT_FALSE(wouldTake({.CharaId = 11012, .StyleId = 1101201}, 0)) << "another coat";
    EXPECT_TRUE(wouldTake({.CharaId = 11012, .StyleId = 1101200}, 0));
    // The member is free here, but weapon 101 is in use in 1001.
    EXPECT_TRUE(wouldTake({.WeaponUniqueIdx = 101, .CharaId = 11010, .StyleId = 1101000}, 0));
    EXPECT_TRUE(wouldTake({.CharaId = 11010, .StyleId = 1101000}, 201));
    EXPECT_FALSE(wouldTake({.CharaId = 11010, .StyleId = 1101000}, 202));
    // _partys was made without the shared pool, so the same member may stand in party 1 and party
    // 2.
    EXPECT_FALSE(_partys->WouldTakeFromOthers(2, {_partys->GetUnit(1, Main1)}, 0)) << "these never fight together";
}
