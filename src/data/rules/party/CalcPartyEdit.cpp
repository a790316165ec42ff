/*
 * Tests edited parties against the player's belongings and the master data, stopping at the first
 * failure. CheckParty runs one PartyCheck for each party number among the members, going from
 * extra data and positions through each member's gear to the main spirit and the name.
 * CheckPartyWallDefense compares the wall parties with one another and doesn't ask what the player
 * owns. Both find sharing by counting: a record counts itself, so a count of one means that nobody
 * else has the value.
 */
#include "data/rules/party/CalcPartyEdit.hpp"

#include "base/Format.hpp"
#include "data/rules/common/Find.hpp"
#include "data/rules/party/MstPartyNoEnumExtensions.hpp"
#include "data/rules/party/MstPartyUnitPositionEnumExtensions.hpp"
#include "data/rules/weapon/WeaponGrowth.hpp"
#include "data/user/UserDataExtensions.hpp"
#include "records/Lookups.hpp"
#include "records/master/battle.hpp"
#include "records/master/chara.hpp"
#include "records/master/item.hpp"
#include "records/master/player_style.hpp"
#include "records/master/spirit.hpp"
#include "records/master/weapon.hpp"
#include "records/user/chara.hpp"
#include "records/user/gear.hpp"
#include "records/user/party.hpp"

#include <algorithm>

namespace Shared::CalcPartyEdit
{

namespace
{

using enum CheckPartyResultEnum;
using Members = List<Ref<PartyCharaData>>;

template <class T, class F>
int32_t Count(const List<Ref<T>>& records, F&& isWanted)
{
    return int32_t(
        std::count_if(records.begin(), records.end(), [&](const auto& record) { return isWanted(*record); }));
}

int64_t CharaIdOf(int64_t styleId, const MasterdataAccessor& master)
{
    const auto style = master.Get<MstPlayerStyleRecord>().Get(styleId);
    return style ? style->CharaId : 0;
}

// Gear flagged as deleted may still be found in the user data. Turning it into null lets the
// checks treat it as gear that the player doesn't own.
template <class T>
Ref<T> NotDeleted(Ref<T> gear)
{
    return gear && gear->Delete < 1 ? gear : nullptr;
}

// One party among those under test.
class PartyCheck
{
public:
    PartyCheck(const MasterdataAccessor& master, const UserData& user, const Members& members, int32_t partyNo)
        : _master(master),
          _user(user),
          _members(members),
          _partyNo(partyNo)
    {
    }

    CheckPartyResultEnum Run(const List<Ref<PartyExtraData>>& extras, const WordCheckUtil& words)
    {
        // Set before the checks, as CheckSpirit and CheckMainSpirit read it without a test for
        // null.
        _extra = FindSingle(extras, [&](const auto& extra) { return extra.PartyNo == _partyNo; });
        if (!_extra)
            return PartyExtraDataNotExist;
        if (const auto result = CheckPositions(); result != Ok)
            return result;
        for (const auto& member : _members)
            if (member->PartyNo == _partyNo)
                if (const auto result = CheckMember(*member); result != Ok)
                    return result;
        if (const auto result = CheckMainSpirit(); result != Ok)
            return result;
        return IsValidPartyName(words, _extra) ? Ok : InvalidPartyName;
    }

private:
    template <class F>
    int32_t CountMembers(F&& isWanted) const
    {
        return Count(_members, [&](const auto& member) { return member.PartyNo == _partyNo && isWanted(member); });
    }
    // True unless exactly one member of this party has the value. Asked about a value of one of
    // its own members, the count is at least 1: two members with weapon 7 give 2. Callers leave
    // out unset gear first, since several members without a weapon would otherwise share the same
    // 0.
    template <class V>
    bool IsShared(V PartyCharaData::* field, V value) const
    {
        return CountMembers([&](const auto& member) { return member.*field == value; }) != 1;
    }

    CheckPartyResultEnum CheckPositions() const
    {
        // The outer count is above 0 as soon as one position of this party occurs twice. Such a
        // position is reported as a duplicate even when it's also out of bounds.
        if (CountMembers(
                [&](const auto& member) { return IsShared(&PartyCharaData::PositionIdx, member.PositionIdx); }))
            return DuplicatePositionIdx;
        if (CountMembers([](const auto& member) { return !IsValid(member.PositionIdx); }))
            return PositionIdxOutOfBounds;
        return Ok;
    }

    CheckPartyResultEnum CheckMember(const PartyCharaData& member) const
    {
        const auto style = _master.Get<MstPlayerStyleRecord>().Get(member.StyleId);
        const auto chara = GetCharaId(style, _master);
        if (!chara)
            return MasterError;
        // An empty place is fine as long as no gear is left on it. The checks below need a style.
        if (member.StyleId < 1)
        {
            const bool isBare =
                member.WeaponUniqueIdx <= 0 && member.AccessoryUniqueIdx <= 0 && member.SpiritUniqueIdx <= 0;
            return isBare ? Ok : EquipmentError;
        }

        if (!GetStyleData(&_user, member.StyleId))
            return NotHaveStyle;
        const auto owned = GetCharaData(&_user, chara->Id);
        if (!owned)
            return NotHaveChara;
        // The same style twice ends here. Two styles of one character pass this and fail the next
        // count: styles 11 and 12 of character 1 make it 2. Places without a style are left out of
        // that count.
        if (IsShared(&PartyCharaData::StyleId, member.StyleId))
            return DuplicateStyle;
        const auto isOfChara = [&](const auto& other)
        { return other.StyleId > 0 && CharaIdOf(other.StyleId, _master) == chara->Id; };
        if (CountMembers(isOfChara) != 1)
            return DuplicateChara;

        if (const auto result = CheckWeapon(member, *style, owned->Lv); result != Ok)
            return result;
        if (const auto result = CheckSpirit(member, *style); result != Ok)
            return result;
        return CheckAccessory(member);
    }

    CheckPartyResultEnum CheckWeapon(
        const PartyCharaData& member, const MstPlayerStyleRecord& style, int32_t charaLv) const
    {
        if (member.WeaponUniqueIdx < 1)
            return Ok;
        const auto owned = NotDeleted(GetWeaponData(&_user, member.WeaponUniqueIdx));
        if (!owned)
            return NotHaveWeapon;
        const auto weapon = _master.Get<MstWeaponRecord>().Get(owned->WeaponId);
        if (!weapon)
            return MasterError;
        if (IsShared(&PartyCharaData::WeaponUniqueIdx, member.WeaponUniqueIdx))
            return DuplicateWeapon;
        if (weapon->CategoryId != style.WeaponCategoryId)
            return WeaponEquipmentCategoryError;

        // Without a row for the grade, level 1 is enough. A grade with EquipLevel 20 fails at
        // level 19 and passes at 20.
        const auto grade =
            GetWeaponGradeBonusRecord(_master.Get<MstWeaponGradeBonusRecord>(), weapon->GradeBonusId, owned->Grade);
        return (grade ? grade->EquipLevel : 1) > charaLv ? WeaponEquipmentGradeError : Ok;
    }

    CheckPartyResultEnum CheckSpirit(const PartyCharaData& member, const MstPlayerStyleRecord& style) const
    {
        if (member.SpiritUniqueIdx < 1)
            return Ok;
        const auto owned = NotDeleted(GetSpiritData(&_user, member.SpiritUniqueIdx));
        if (!owned)
            return NotHaveSpirit;
        const auto spirit = _master.Get<MstSpiritRecord>().Get(owned->SpiritId);
        if (!spirit)
            return MasterError;
        // The party's main spirit lies in the extra data, not among the members, so it has to be
        // compared separately. CheckMainSpirit leaves this clash to the check here.
        if (IsShared(&PartyCharaData::SpiritUniqueIdx, member.SpiritUniqueIdx)
            || member.SpiritUniqueIdx == _extra->SpiritUniqueIdx)
            return DuplicateSpirit;

        // The limits come from the blessing: without one, or with both targets below 1, the spirit
        // fits every style. If both targets are set, both must match; for the magic one, a single
        // row of the style's set is enough.
        const auto blessing = GetBlessingId(spirit, _master);
        if (!blessing)
            return Ok;
        if (blessing->TargetWeaponCategoryId >= 1 && blessing->TargetWeaponCategoryId != style.WeaponCategoryId)
            return SpiritEquipmentCategoryError;
        if (blessing->TargetMagicAttributionId < 1)
            return Ok;
        for (const auto& row : _master.Get<MstMagicAttributionSetRecord>().Each(style.MagicAttributionSetKeyId))
            if (row.MagicAttributionId == blessing->TargetMagicAttributionId)
                return Ok;
        return SpiritEquipmentMagicAttributionError;
    }

    CheckPartyResultEnum CheckAccessory(const PartyCharaData& member) const
    {
        if (member.AccessoryUniqueIdx < 1)
            return Ok;
        const auto owned = NotDeleted(GetAccessoryData(&_user, member.AccessoryUniqueIdx));
        if (!owned)
            return NotHaveAccessory;
        if (!_master.Get<MstAccessoryRecord>().Get(owned->AccessoryId))
            return MasterError;
        return IsShared(&PartyCharaData::AccessoryUniqueIdx, member.AccessoryUniqueIdx) ? DuplicateAccessory : Ok;
    }

    // No main spirit is fine. One that is set must be owned and have at least the InitLv of its
    // rarity; if no rarity is found, the level isn't tested.
    CheckPartyResultEnum CheckMainSpirit() const
    {
        if (_extra->SpiritUniqueIdx < 1)
            return Ok;
        const auto owned = NotDeleted(GetSpiritData(&_user, _extra->SpiritUniqueIdx));
        if (!owned)
            return NotHaveSpirit;
        const auto spirit = _master.Get<MstSpiritRecord>().Get(owned->SpiritId);
        if (!spirit)
            return MasterError;
        const auto rarity = GetRarityId(spirit, _master);
        return rarity && owned->Lv < rarity->InitLv ? SpiritProtectionLvError : Ok;
    }

    const MasterdataAccessor& _master;
    const UserData& _user;
    const Members& _members;
    int32_t _partyNo;
    // Null until Run has found the party's record; not owned.
    const PartyExtraData* _extra = nullptr;
};

} // namespace

CheckPartyResultEnum CheckParty(const MasterdataAccessor& master, const UserData& user,
    const List<Ref<PartyCharaData>>& members, const List<Ref<PartyExtraData>>& extras)
{
    // Built once and shared by the name checks of all parties.
    const WordCheckUtil words(master);
    for (auto member = members.begin(); member != members.end(); ++member)
    {
        const int32_t partyNo = (*member)->PartyNo;
        // Each party is checked at its first member: for party numbers 2, 2, 1 the second member
        // is skipped. Extra data of a party without members is not looked at.
        const bool isChecked =
            std::any_of(members.begin(), member, [&](const auto& earlier) { return earlier->PartyNo == partyNo; });
        if (isChecked)
            continue;
        if (const auto result = PartyCheck(master, user, members, partyNo).Run(extras, words); result != Ok)
            return result;
    }
    return Ok;
}

CheckPartyResultEnum CheckPartyWallDefense(
    const MasterdataAccessor& master, const List<Ref<PartyCharaData>>& members, const List<Ref<PartyExtraData>>& extras)
{
    const auto isOnWall = [](const auto& record) { return IsWdPartyNo(MstPartyNoEnum(record.PartyNo)); };
    // Counts over the wall parties together, so gear used by both the left and the right team
    // gives 2.
    const auto isSharedOnWall = [&](int64_t PartyCharaData::* field, int64_t value)
    { return Count(members, [&](const auto& one) { return isOnWall(one) && one.*field == value; }) != 1; };
    // A member isn't among the extra data, so for a member's spirit one hit is already a clash. A
    // main spirit counts itself and may have 1.
    const auto mainSpirits = [&](int64_t uniqueIdx)
    { return Count(extras, [&](const auto& one) { return isOnWall(one) && one.SpiritUniqueIdx == uniqueIdx; }); };

    const auto checkMember = [&](const PartyCharaData& member)
    {
        const int64_t charaId = member.StyleId != 0 ? CharaIdOf(member.StyleId, master) : 0;
        const auto isOfChara = [&](const auto& one)
        { return isOnWall(one) && one.StyleId > 0 && CharaIdOf(one.StyleId, master) == charaId; };
        if (member.StyleId != 0 && Count(members, isOfChara) != 1)
            return WallDefenseDuplicateChara;
        if (member.WeaponUniqueIdx >= 1 && isSharedOnWall(&PartyCharaData::WeaponUniqueIdx, member.WeaponUniqueIdx))
            return WallDefenseDuplicateWeaponIdx;
        if (member.SpiritUniqueIdx >= 1
            && (isSharedOnWall(&PartyCharaData::SpiritUniqueIdx, member.SpiritUniqueIdx)
                || mainSpirits(member.SpiritUniqueIdx) > 0))
            return WallDefenseDuplicateSpiritIdx;
        if (member.AccessoryUniqueIdx >= 1
            && isSharedOnWall(&PartyCharaData::AccessoryUniqueIdx, member.AccessoryUniqueIdx))
            return WallDefenseDuplicateAccessoryIdx;
        return Ok;
    };

    // Without a record for the wall there's nothing to compare. A single one is enough to require
    // members and extra data for all three teams.
    if (Count(members, isOnWall) == 0 && Count(extras, isOnWall) == 0)
        return Ok;
    for (const auto partyNo : {MstPartyNoEnum::WdLeftteam, MstPartyNoEnum::WdCenterteam, MstPartyNoEnum::WdRightteam})
    {
        const auto isOfParty = [&](const auto& record) { return record.PartyNo == int32_t(partyNo); };
        if (Count(members, isOfParty) == 0)
            return PartyCharaDataNotExist;
        const auto* extra = FindSingle(extras, isOfParty);
        if (!extra)
            return PartyExtraDataNotExist;
        for (const auto& member : members)
            if (isOfParty(*member))
                if (const auto result = checkMember(*member); result != Ok)
                    return result;
        // Only main spirits are compared here. A clash with a member shows up in checkMember when
        // that member's team has its turn.
        if (extra->SpiritUniqueIdx >= 1 && mainSpirits(extra->SpiritUniqueIdx) != 1)
            return WallDefenseDuplicateSpiritIdx;
    }
    return Ok;
}

// Missing extra data and an absent name are refused. A character outside the basic plane takes two
// UTF-16 units, so four of them fill the limit of 8.
bool IsValidPartyName(const WordCheckUtil& words, const PartyExtraData* extra)
{
    return extra && !extra->PartyName.IsAbsent() && CountUtf16(extra->PartyName) <= PartyNameMaxLength
        && words.IsValidWhiteListCheck(extra->PartyName);
}

} // namespace Shared::CalcPartyEdit
