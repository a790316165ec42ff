/*
 * Drives the two checks of a party setup, one for normal parties and one for the parties of the
 * wall defense, by changing shared fixture data and asking again. Each check reports a single
 * result, so the long test starts with many faults at once and removes them one at a time. That
 * pins down the order in which faults are reported as well as the faults themselves, and moving a
 * step changes what the following lines expect.
 */
#include "data/rules/party/CalcPartyEdit.hpp"
#include "records/master/battle.hpp"
#include "records/master/chara.hpp"
#include "records/master/item.hpp"
#include "records/master/player_style.hpp"
#include "records/master/spirit.hpp"
#include "records/master/text.hpp"
#include "records/master/weapon.hpp"
#include "records/user/chara.hpp"
#include "records/user/gear.hpp"
#include "records/user/party.hpp"
#include "records/user/user_data.hpp"
#include "tests/Main.hpp"
#include "tests/rules/Rows.hpp"

using namespace Shared;
using enum CalcPartyEdit::CheckPartyResultEnum;
using Position = MstPartyUnitPositionEnum;

namespace
{

// Both checks read the same members and extras, but the one for the wall takes no user data, so
// ownership plays no part in it. A new fixture is made for every test, so nothing carries over
// between them.
class CalcPartyEditTest : public testing::Test
{
protected:
    auto Check() { return CalcPartyEdit::CheckParty(_master, _user, _members, _extras); }
    auto CheckWall() { return CalcPartyEdit::CheckPartyWallDefense(_master, _members, _extras); }

    MasterdataAccessor _master;
    UserData _user;
    List<Ref<PartyCharaData>> _members;
    List<Ref<PartyExtraData>> _extras;
};

} // namespace

TEST_F(CalcPartyEditTest, PartyIsMendedStepByStep)
{
    EXPECT_EQ(Check(), Ok) << "nobody, nothing wrong";
    // The third member copies the first one's style and gear on purpose, and the second is an
    // empty slot that still holds weapon 1. These clashes stay hidden behind earlier faults until
    // their turn comes below.
    _members = Records<PartyCharaData>({
        {.PartyNo = 1,
            .PositionIdx = Position::Main2,
            .StyleId = 101,
            .WeaponUniqueIdx = 1,
            .AccessoryUniqueIdx = 1,
            .SpiritUniqueIdx = 1},
        {.PartyNo = 1, .PositionIdx = Position::Main2, .WeaponUniqueIdx = 1},
        {.PartyNo = 1,
            .PositionIdx = Position::Max,
            .StyleId = 101,
            .WeaponUniqueIdx = 1,
            .AccessoryUniqueIdx = 1,
            .SpiritUniqueIdx = 1},
    });
    // These refer to the records inside the list, so a change made through them is seen by the
    // next Check. Replacing _members later would cut that link.
    PartyCharaData &first = *_members[0], &second = *_members[1], &third = *_members[2];
    EXPECT_EQ(Check(), PartyExtraDataNotExist);
    _extras = Records<PartyExtraData>({{.PartyNo = 1, .PartyName = {"くらげ隊!"}, .SpiritUniqueIdx = 1}});
    EXPECT_EQ(Check(), DuplicatePositionIdx);
    second.PositionIdx = Position::Main3;
    EXPECT_EQ(Check(), PositionIdxOutOfBounds);
    third.PositionIdx = Position::Sub2;

    EXPECT_EQ(Check(), MasterError);
    // The empty slot has style 0, hence the rows with Id 0 for style and character. Styles 101 and
    // 102 share character 10, so swapping one for the other cures the duplicate style but not the
    // duplicate character.
    Put<MstPlayerStyleRecord>(_master,
        {{.Id = 0}, {.Id = 101, .CharaId = 10, .MagicAttributionSetKeyId = 3, .WeaponCategoryId = 2},
            {.Id = 102, .CharaId = 10, .WeaponCategoryId = 2}, {.Id = 111, .CharaId = 11, .WeaponCategoryId = 2}});
    Put<MstCharaRecord>(_master, {{.Id = 0}, {.Id = 10}, {.Id = 11}});
    EXPECT_EQ(Check(), NotHaveStyle);
    // Style 0 is not among the owned styles, and the check still moves on, so an empty slot needs
    // no ownership.
    _user.PlayerStyles = Records<PlayerStyleData>({{.StyleId = 101}, {.StyleId = 102}, {.StyleId = 111}});
    EXPECT_EQ(Check(), NotHaveChara);
    _user.Charas = Records<CharaData>({{.CharaId = 10, .Lv = 20}, {.CharaId = 11, .Lv = 1}});
    EXPECT_EQ(Check(), DuplicateStyle);
    third.StyleId = 102;
    EXPECT_EQ(Check(), DuplicateChara);
    third.StyleId = 111;

    _user.Weapons = Records<WeaponData>(
        {{.UniqueIdx = 1, .WeaponId = 7, .Grade = 2, .Delete = 1}, {.UniqueIdx = 2, .WeaponId = 8}});
    EXPECT_EQ(Check(), NotHaveWeapon) << "deleted";
    _user.Weapons[0]->Delete = 0;
    EXPECT_EQ(Check(), MasterError);
    // Weapon 7 is given the wrong category at first, yet the duplicate is reported before it. Its
    // owned copy has grade 2, whose row asks for level 21, while character 10 is at level 20.
    Put<MstWeaponRecord>(_master, {{.Id = 7, .CategoryId = 1, .GradeBonusId = 5}, {.Id = 8, .CategoryId = 2}});
    Put<MstWeaponGradeBonusRecord>(
        _master, {{.Id = 5, .Grade = 1, .EquipLevel = 1}, {.Id = 5, .Grade = 2, .EquipLevel = 21}});
    EXPECT_EQ(Check(), DuplicateWeapon);
    third.WeaponUniqueIdx = 2;
    EXPECT_EQ(Check(), DuplicateWeapon) << "the empty slot carries it too";
    // There is no owned weapon 3, but the empty slot isn't blamed for that. It is reported further
    // down, simply for carrying something.
    second.WeaponUniqueIdx = 3;
    EXPECT_EQ(Check(), WeaponEquipmentCategoryError);
    Put<MstWeaponRecord>(_master, {{.Id = 7, .CategoryId = 2, .GradeBonusId = 5}, {.Id = 8, .CategoryId = 2}});
    EXPECT_EQ(Check(), WeaponEquipmentGradeError);
    // Level 21 is exactly what the grade asks for, so the limit itself is enough.
    _user.Charas[0]->Lv = 21;

    EXPECT_EQ(Check(), NotHaveSpirit);
    // Three copies of the same spirit: duplicates are judged by UniqueIdx, not by SpiritId, so the
    // party may carry all three.
    _user.Spirits = Records<SpiritData>({{.UniqueIdx = 1, .SpiritId = 40}, {.UniqueIdx = 2, .SpiritId = 40, .Lv = 9},
        {.UniqueIdx = 3, .SpiritId = 40, .Lv = 9}});
    EXPECT_EQ(Check(), MasterError);
    Put<MstSpiritRecord>(_master, {{.Id = 40, .RarityId = 4, .BlessingId = 6}});
    EXPECT_EQ(Check(), DuplicateSpirit);
    third.SpiritUniqueIdx = 2;
    EXPECT_EQ(Check(), DuplicateSpirit) << "it also protects the party";
    // Copy 1 is now left to the party's extra data alone, copy 2 to the third member and copy 3 to
    // the first.
    first.SpiritUniqueIdx = 3;
    Put<MstSpiritBlessingRecord>(_master, {{.Id = 6, .TargetWeaponCategoryId = 1, .TargetMagicAttributionId = 9}});
    EXPECT_EQ(Check(), SpiritEquipmentCategoryError);
    Put<MstSpiritBlessingRecord>(_master, {{.Id = 6, .TargetWeaponCategoryId = 2, .TargetMagicAttributionId = 9}});
    EXPECT_EQ(Check(), SpiritEquipmentMagicAttributionError);
    // Style 101 points to set 3, which holds 8 and 9. One match with the blessing's 9 is enough.
    Put<MstMagicAttributionSetRecord>(
        _master, {{.Id = 3, .MagicAttributionId = 8}, {.Id = 3, .MagicAttributionId = 9}});

    EXPECT_EQ(Check(), NotHaveAccessory);
    _user.Accessorys =
        Records<AccessoryData>({{.UniqueIdx = 1, .AccessoryId = 70}, {.UniqueIdx = 2, .AccessoryId = 70}});
    EXPECT_EQ(Check(), MasterError);
    Put<MstAccessoryRecord>(_master, {{.Id = 70}});
    EXPECT_EQ(Check(), DuplicateAccessory);
    third.AccessoryUniqueIdx = 2;

    // Members are judged in turn. The second one's fault shows up only now that the first is in
    // order, and the third one's, which has been there since the blessing was added, comes after
    // that.
    EXPECT_EQ(Check(), EquipmentError) << "an empty slot that still carries a weapon";
    second.WeaponUniqueIdx = 0;
    EXPECT_EQ(Check(), SpiritEquipmentMagicAttributionError) << "the third member's style has no attribution";
    third.SpiritUniqueIdx = 0;

    // Rarity 4 starts at level 5, and the spirit protecting the party has not reached it. Level 5
    // itself passes.
    Put<MstSpiritRarityRecord>(_master, {{.Id = 4, .InitLv = 5}});
    EXPECT_EQ(Check(), SpiritProtectionLvError);
    _user.Spirits[0]->Lv = 5;
    EXPECT_EQ(Check(), InvalidPartyName) << "no letters are known";
    // The entry is read as a range from あ to ん plus the single letter 隊. The name is still refused
    // because of its "!".
    Put<MstWordUsableListRecord>(_master, {{.Id = 1, .CheckCharacter = {"あ-ん隊"}}});
    EXPECT_EQ(Check(), InvalidPartyName);
    _extras[0]->PartyName = {"くらげのくらげ隊ん"};
    EXPECT_EQ(Check(), InvalidPartyName) << "nine letters";
    // All letters of this name and the one before are allowed, so length alone decides: nine are
    // refused and eight accepted.
    _extras[0]->PartyName = {"くらげのくらげ隊"};
    EXPECT_EQ(Check(), Ok);
}

TEST_F(CalcPartyEditTest, PartiesOnTheWallShareNothing)
{
    Put<MstPlayerStyleRecord>(
        _master, {{.Id = 101, .CharaId = 10}, {.Id = 102, .CharaId = 10}, {.Id = 111, .CharaId = 11}});
    _members = Records<PartyCharaData>({{.PartyNo = 1, .StyleId = 101, .WeaponUniqueIdx = 1}});
    EXPECT_EQ(CheckWall(), Ok) << "other parties don't matter";

    // The wall parties are 1001 to 1003. As soon as one of them has a member, all three need
    // members and extra data.
    const PartyCharaData left{
        .PartyNo = 1001, .StyleId = 101, .WeaponUniqueIdx = 1, .AccessoryUniqueIdx = 1, .SpiritUniqueIdx = 1};
    _members.push_back(MakeRef<PartyCharaData>(left));
    _extras = Records<PartyExtraData>({{.PartyNo = 1001, .SpiritUniqueIdx = 5}});
    EXPECT_EQ(CheckWall(), PartyCharaDataNotExist);
    _members.push_back(MakeRef<PartyCharaData>(PartyCharaData{.PartyNo = 1002}));
    // Party 1003 has no members yet, but the missing extra data of 1002 is reported first, so the
    // parties are gone through in order.
    EXPECT_EQ(CheckWall(), PartyExtraDataNotExist);
    _members.push_back(MakeRef<PartyCharaData>(PartyCharaData{.PartyNo = 1003}));
    _extras.push_back(MakeRef<PartyExtraData>(PartyExtraData{.PartyNo = 1002}));
    _extras.push_back(MakeRef<PartyExtraData>(PartyExtraData{.PartyNo = 1003}));
    // Party 1 uses the same style and weapon as party 1001 without a clash, and the zeros in the
    // two empty parties don't count as shared gear.
    EXPECT_EQ(CheckWall(), Ok);

    struct Case
    {
        PartyCharaData Right;
        int64_t MainSpirit;
        CalcPartyEdit::CheckPartyResultEnum Result;
    };
    // Party 1003 is set against 1001, which has character 10, gear number 1 throughout and main
    // spirit 5. Style 102 differs from 101 but belongs to the same character. Spirits clash across
    // both roles: a main spirit 1 meets the one a member of 1001 carries, and a main spirit 5
    // meets the other main spirit.
    for (const auto& [right, mainSpirit, result] : {Case{{.StyleId = 102}, 0, WallDefenseDuplicateChara},
             {{.StyleId = 111, .WeaponUniqueIdx = 1}, 0, WallDefenseDuplicateWeaponIdx},
             {{.SpiritUniqueIdx = 1}, 0, WallDefenseDuplicateSpiritIdx}, {{}, 1, WallDefenseDuplicateSpiritIdx},
             {{}, 5, WallDefenseDuplicateSpiritIdx}, {{.AccessoryUniqueIdx = 1}, 0, WallDefenseDuplicateAccessoryIdx},
             {{.StyleId = 111, .WeaponUniqueIdx = 2, .SpiritUniqueIdx = 2}, 3, Ok}})
    {
        *_members.back() = right;
        // The cases leave PartyNo unset, so copying one wipes it. Without this line the member
        // would drop out of the wall parties.
        _members.back()->PartyNo = 1003;
        _extras.back()->SpiritUniqueIdx = mainSpirit;
        EXPECT_EQ(CheckWall(), result) << int(result);
    }
}
