#include "data/user/UserDataExtensions.hpp"
#include "party/AutoEditWindow.hpp"
#include "party/AutoEquip.hpp"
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
        setting.CurrentParty = _hub->GetCurrentPartyData();
        setting.LocalPartys = {setting.CurrentParty};
        return *PartyAutoEdit::Run(setting);
    }
    static std::string PlacesOf(const PartyAutoEdit::Result& party)
    {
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
    EXPECT_EQ(PlacesOf(party), "012356") << "the guest's place stays free";
    std::set<int64_t> people, weapons, spirits;
    for (const auto& unit : party.Units)
    {
        people.insert(unit->CharaId);
        if (unit->WeaponUniqueIdx > 0)
            EXPECT_TRUE(weapons.insert(unit->WeaponUniqueIdx).second);
        if (unit->SpiritUniqueIdx > 0)
            EXPECT_TRUE(spirits.insert(unit->SpiritUniqueIdx).second);
    }
    EXPECT_EQ(people.size(), 6u);
    EXPECT_EQ(party.MainSpiritUniqueIdx, 201) << "the only one that is old enough to protect a party";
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
        const auto& old = before->Units[size_t(unit->PositionIdx)];
        EXPECT_EQ(unit->StyleId, old->StyleId);
        EXPECT_EQ(unit->SpiritUniqueIdx, old->SpiritUniqueIdx);
    }
}

TEST_F(AutoEditTest, AMemberGetsTheBestThatNobodyElseWears)
{
    const auto style = GetStyleData(&_hub->User(), 1101000);
    const auto party = _hub->GetCurrentPartyData();
    const auto chosen = AutoEquip(style, {}, party.get(), nullptr, nullptr);
    ASSERT_TRUE(chosen.Weapon);
    EXPECT_EQ(chosen.Weapon->UniqueIdx, 102);
    ASSERT_TRUE(chosen.Spirit);

    AutoEditParam param;
    param.EquipModes = {AutoEditParam::AutoEquipMode::Spirit};
    EXPECT_FALSE(AutoEquip(style, param, party.get(), nullptr, nullptr).Weapon);
    EXPECT_FALSE(AutoEquip(nullptr, {}, party.get(), nullptr, nullptr).Style);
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
        EXPECT_EQ(param.Important, one.Important) << &one - cases;
        EXPECT_EQ(param.WorldLayers, one.Layers) << &one - cases;
        EXPECT_EQ(param.IsTargetParty(), one.IsTargetParty) << &one - cases;
    }
}
