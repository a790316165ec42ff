/*
 * Fills the live user data from the design tables, so that the prologue works on the same kind of
 * records as a real player's. InitUserData wipes all but the profile and builds up what a step
 * grants: a home style, keywords and rewards. CreateFixedPartyDummyUserData replaces weapons and
 * parties by those of a fixed party. Both write straight to LiveUser() and must end with
 * PostProcessUserData.
 */
#include "hub/prologue/ProloguePlayer.hpp"

#include "data/queries/user/UserWeaponDataExtensions.hpp"
#include "data/rules/chara/CalcCharaLv.hpp"
#include "data/rules/common/Find.hpp"
#include "data/rules/common/MstRewardRecordExtensions.hpp"
#include "data/rules/party/FixedParty.hpp"
#include "data/rules/player/MstPrologueStepParamRecordExtensions.hpp"
#include "data/rules/player/NewCast.hpp"
#include "data/user/UserDataExtensions.hpp"
#include "hub/item/Belongings.hpp"
#include "hub/party/ClientParties.hpp"
#include "hub/party/PartyStore.hpp"
#include "records/master/common.hpp"
#include "records/master/item.hpp"
#include "records/master/player_style.hpp"
#include "records/master/quest.hpp"
#include "records/master/weapon.hpp"
#include "records/user/gear.hpp"
#include "records/user/item.hpp"
#include "records/user/party.hpp"
#include "records/user/progress.hpp"

namespace App
{

namespace
{

constexpr int32_t PartyNo = 1;

} // namespace

void ProloguePlayer::InitUserData(MstPrologueStepEnum step)
{
    const auto& master = Master();
    // Taken before the wipe below, which would otherwise lose the profile along with the rest.
    const auto profile = User().Profile;
    LiveUser() = UserData();
    CreateBlank(LiveUser());
    LiveUser().Profile = profile;

    const auto isAtHome = FindBy(master.Get<MstPlayerStyleRecord>(), &MstPlayerStyleRecord::DefaultHomeStyleNo, 1);
    CreatePrologueStyle(FieldOf(isAtHome, &MstPlayerStyleRecord::Id));
    for (const int64_t id : GetKeywordIds(master.Get<MstPrologueStepParamRecord>(), step))
        CreateKeywordData(LiveUser(), id)->Lv = 1;
    for (const auto& row : GetPrologueStepRewardSetRecords(master, step))
        AddReward(*row);
    PostProcessUserData();
}

// Panel points add up over several rows, experience goes to the character that the row names, and
// gold passes through Belongings. A reward of another kind, or one without a record, is skipped.
void ProloguePlayer::AddReward(const MstPrologueStepRewardSetRecord& row)
{
    const auto& master = Master();
    const auto reward = master.Get<MstRewardRecord>().Get(row.RewardId);
    if (!reward)
        return;
    if (reward->ItemType == MstItemTypeEnum::PanelPointItem)
        CreatePanelPointItemData(LiveUser(), reward->ItemId)->PanelPointItemCount += reward->ItemCnt;
    else if (reward->ItemType == MstItemTypeEnum::Exp)
    {
        const auto chara = CreateCharaData(LiveUser(), master, row.CharaId);
        // When Convert yields nothing the character stays as created. CalcLv works on a list, so
        // with one entry sent in, the front result is this character's.
        if (const auto lv = CalcCharaLv::LvData::Convert(chara, GetCharaMaxLv(&User()), reward->ItemCnt))
            CalcCharaLv::CalcLv(master, {*lv}).ResultLvs.front().AfterLvData.Update(*chara);
    }
    else if (reward->ItemType == MstItemTypeEnum::BasicItem && reward->ItemId == int64_t(MstBasicItemIdEnum::Gold))
        Hub<Belongings>()->SetBasicItem(*CreateItemModel(reward));
}

// CreateStyle has to come first, because the style is looked up right after it and used without a
// check. An unknown id changes nothing.
void ProloguePlayer::CreatePrologueStyle(int64_t styleId)
{
    const auto row = Master().Get<MstPlayerStyleRecord>().Get(styleId);
    if (!row || styleId < 1)
        return;
    Hub<ClientParties>()->CreateStyle(styleId, PlayerStyleData::JoinStatus::Permanent);
    const auto style = GetStyleData(&User(), styleId);
    style->CurJoinStatus = PlayerStyleData::JoinStatus::Permanent; // who was a guest until now
    style->HomeStyleNo = row->DefaultHomeStyleNo;
    PostProcessUserData();
}

void ProloguePlayer::CreateFixedPartyDummyUserData(int64_t fixedPartyId)
{
    const auto sent = GetFixedParty(fixedPartyId, Master());
    if (sent.empty())
        return;
    PartyStore::SetCurrentPartyNo(PartyNo);
    UserData& user = LiveUser();
    // The old party rows go together with the weapons they refer to, and the numbering below
    // starts again at 1.
    user.Weapons.clear();
    user.PartyCharas.clear();
    user.PartyExtras.clear();
    for (const FixedMember& one : sent)
    {
        CreatePrologueStyle(one.StyleId);
        const auto member = MakeRef<PartyCharaData>();
        member->PartyNo = PartyNo;
        member->PositionIdx = one.Position;
        member->CharaId = one.CharaId;
        member->StyleId = one.StyleId;
        // A member whose weapon isn't in the master data still joins, with no weapon assigned.
        if (Master().Get<MstWeaponRecord>().Get(one.WeaponId))
        {
            const auto weapon = CreateDummyWeaponData(one.WeaponId, true, 0, 0);
            // Numbered before it is added: the first weapon gets 0 + 1 = 1, the second 1 + 1 = 2.
            // The member finds its weapon by this number, so it must be unique within the list.
            weapon->StockIdx = weapon->UniqueIdx = int64_t(user.Weapons.size()) + 1;
            user.Weapons.push_back(weapon);
            member->WeaponUniqueIdx = weapon->UniqueIdx;
        }
        user.PartyCharas.push_back(member);
    }
    PostProcessUserData();
}

} // namespace App
