/*
 * Tests the automatic choice of party members and their gear. Build runs the whole-party choice on
 * the stored party, AutoEquip picks for one style, and GetFirstParam supplies the settings the
 * window opens with. The checks are mostly about limits: nobody and nothing is used twice, parts
 * that weren't asked for stay as they were, and gear worn in other teams is respected when those
 * teams are targets. Expected numbers such as weapon 102 come from the fixture's player data.
 */
#include "data/user/Clone.hpp"
#include "data/user/UserDataExtensions.hpp"
#include "hub/party/PartyStore.hpp"
#include "party/AutoEditWindow.hpp"
#include "party/AutoEquip.hpp"
#include "party/EditedPartys.hpp"
#include "party/PartyAutoEdit.hpp"
#include "records/master/quest.hpp"
#include "records/master/rescue.hpp"
#include "records/user/party.hpp"
#include "tests/party/CrewTest.hpp"

using namespace App;

namespace
{

using Mode = AutoEditParam::AutoEditMode;

class AutoEditTest : public CrewTest
{
protected:
    PartyAutoEdit::Result Build(PartyAutoEdit::Setting setting = {})
    {
        // The current party is also the one local party, whatever the caller put there. The result
        // is read without a check, so a setting that yields no party can't be tested through this.
        setting.CurrentParty = _hub->GetCurrentPartyData();
        setting.LocalPartys = {setting.CurrentParty};
        return *PartyAutoEdit::Run(setting);
    }
    static std::string PlacesOf(const PartyAutoEdit::Result& party)
    {
        // The set sorts the places and merges equal ones, so two units on one place would show as
        // a missing digit.
        std::set<int> places;
        for (const auto& unit : party.Units)
            places.insert(int(unit->PositionIdx));
        std::string text;
        for (const int place : places)
            text += std::to_string(place);
        return text;
    }
};

} // namespace

TEST_F(AutoEditTest, APartyOfSixHasNobodyTwice)
{
    const auto party = Build();
    ASSERT_EQ(party.Units.size(), 6u);
    // Place 4 is left out for the guest; with five main members it is filled, and places 5 and 6
    // are empty.
    EXPECT_EQ(PlacesOf(party), "012356") << "the guest's place stays free";
    std::set<int64_t> people, weapons, spirits;
    for (const auto& unit : party.Units)
    {
        people.insert(unit->CharaId);
        // An index of 0 or less means nothing is worn, and several units may have that. For real
        // items a failed insert reveals one worn twice.
        if (unit->WeaponUniqueIdx > 0)
            EXPECT_TRUE(weapons.insert(unit->WeaponUniqueIdx).second);
        if (unit->SpiritUniqueIdx > 0)
            EXPECT_TRUE(spirits.insert(unit->SpiritUniqueIdx).second);
    }
    EXPECT_EQ(people.size(), 6u);
    EXPECT_EQ(party.MainSpiritUniqueIdx, 201) << "the only one that is old enough to protect a party";
    // The spirit that protects the party isn't worn by a member as well.
    EXPECT_FALSE(spirits.contains(201));

    EXPECT_EQ(PlacesOf(Build({.IsFiveMain = true})), "01234");
}

TEST_F(AutoEditTest, OnlyWhatIsAskedForChanges)
{
    const auto before = _hub->GetCurrentPartyData();
    PartyAutoEdit::Setting setting;
    setting.Param.EditModes = {Mode::Weapon};
    const auto party = Build(setting);
    EXPECT_EQ(party.MainSpiritUniqueIdx, before->MainSpiritUniqueIdx);
    for (const auto& unit : party.Units)
    {
        // The place serves as an index here, which relies on the stored party keeping its units in
        // the order of their places.
        const auto& old = before->Units[size_t(unit->PositionIdx)];
        EXPECT_EQ(unit->StyleId, old->StyleId);
        EXPECT_EQ(unit->SpiritUniqueIdx, old->SpiritUniqueIdx);
    }
}

TEST_F(AutoEditTest, AMemberGetsTheBestThatNobodyElseWears)
{
    const auto style = GetStyleData(&_hub->User(), 1101000);
    const auto party = _hub->GetCurrentPartyData();
    const auto chosen = AutoEquip(style, {}, party.get(), {party}, nullptr, nullptr);
    ASSERT_TRUE(chosen.Weapon);
    EXPECT_EQ(chosen.Weapon->UniqueIdx, 102);
    ASSERT_TRUE(chosen.Spirit);

    // The party is cloned so that the change doesn't reach the one passed to the first choice.
    const auto guarded = Clone(party);
    guarded->MainSpiritUniqueIdx = chosen.Spirit->UniqueIdx;
    EXPECT_EQ(AutoEquip(style, {}, guarded.get(), {guarded}, nullptr, nullptr).Spirit, chosen.Spirit)
        << "also when it protects the whole party";

    AutoEditParam param;
    // Naming the spirit alone leaves the weapon unchosen, although the same style got one above.
    param.EquipModes = {AutoEditParam::AutoEquipMode::Spirit};
    EXPECT_FALSE(AutoEquip(style, param, party.get(), {party}, nullptr, nullptr).Weapon);
    // Without a style nothing is chosen, and the call still returns a result.
    EXPECT_FALSE(AutoEquip(nullptr, {}, party.get(), {party}, nullptr, nullptr).Style);
}

TEST_F(AutoEditTest, WhatAnotherTeamHasOnTheScreenStaysThere)
{
    EditedPartys teams(_hub->WallDefensePartys(), EditedPartys::Pool::Shared);
    for (const int32_t no : {1001, 1002, 1003})
        teams.Replace(no, {}, 0);
    // Chooses a weapon for team 1001 while the other teams are as they stand on the screen; 0
    // means that none was found.
    const auto choose = [&](List<int64_t> targets)
    {
        const auto weapon = AutoEquip(GetStyleData(&_hub->User(), 1101000), {.TargetParties = targets},
            teams.Get(1001).get(), teams.GetAll(), nullptr, nullptr)
                                .Weapon;
        return weapon ? weapon->UniqueIdx : 0;
    };
    // Nobody wears weapon 102 yet, so it is free even with a target given.
    EXPECT_EQ(choose({1}), 102);
    teams.SetStyle(1002, MstPartyUnitPositionEnum::Main1, 1101000);
    teams.SetWeapon(1002, MstPartyUnitPositionEnum::Main1, 102);
    // Team 1002 now wears 102. With target 1 that team keeps it and another weapon is chosen; with
    // no targets, 102 is taken as before.
    EXPECT_NE(choose({1}), 102);
    EXPECT_EQ(choose({}), 102);
}

TEST_F(AutoEditTest, TheWindowBeginsWithWhatHelpsInTheQuest)
{
    using enum AutoEditParam::AutoEditImportant;
    using InitType = AutoEditWindow::InitType;
    const auto& master = MasterdataAccessor::Instance();
    const PartyEditQuestInfo story{
        .EventType = MstEventTypeEnum::Normal, .QuestRecord = master.Get<MstQuestRecord>().Get(1000011)},
        rescue{.EventType = MstEventTypeEnum::Rescue, .RescueRecord = master.Get<MstRescueRecord>().Get(201)},
        defence{.EventType = MstEventTypeEnum::WallDefense};
    // Each row gives a quest and a window type with the settings expected from them. For wall
    // defence the window type decides what matters most, a bonus for one character or the
    // attribute for a party, and both rows aim at target parties.
    const struct
    {
        const PartyEditQuestInfo* Quest;
        InitType Type;
        AutoEditParam::AutoEditImportant Important;
        std::vector<int64_t> Layers;
        bool IsTargetParty;
    } cases[] = {
        {nullptr, InitType::PartyEdit, None, {}, false},
        {&story, InitType::PartyEdit, KeyCharacter, {1000}, false},
        {&rescue, InitType::CharacterEdit, EventBonus, {}, false}, // its layer isn't reached yet
        {&defence, InitType::WallDefenseCharacterEdit, EventBonus, {}, true},
        {&defence, InitType::WallDefensePartyEdit, EventAttribution, {}, true},
    };
    for (const auto& one : cases)
    {
        const AutoEditParam param = AutoEditWindow::GetFirstParam(one.Type, one.Quest);
        // The difference of the pointers is the row's index, printed on failure to show which case
        // it was.
        EXPECT_EQ(param.Important, one.Important) << &one - cases;
        EXPECT_EQ(param.WorldLayers, one.Layers) << &one - cases;
        EXPECT_EQ(param.IsTargetParty(), one.IsTargetParty) << &one - cases;
    }
}
