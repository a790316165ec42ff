/*
 * Moves items in and out of a player's account. Give sends each item through a Gift, which sorts
 * it by type into the right list, counts missions and collects what arrived for the answer; pieces
 * that find no room go to the present box instead. Take and Pay go the other way, and note basic
 * items in TakenItems, which the gem history reads afterwards. Records are copied, altered and
 * handed to Command::Change, not edited in place. Both directions report failure with false and
 * don't undo earlier steps, so a caller should refuse the command then.
 */
#include "server/game/Items.hpp"

#include "data/rules/chara/CalcCharaLv.hpp"
#include "data/rules/common/Find.hpp"
#include "data/rules/common/MstRewardRecordExtensions.hpp"
#include "data/rules/event/EventPeriods.hpp"
#include "data/rules/item/CountedItems.hpp"
#include "data/rules/item/Possession.hpp"
#include "data/rules/player/NewCast.hpp"
#include "data/rules/player/StockDef.hpp"
#include "data/rules/spirit/CalcSpiritLv.hpp"
#include "data/rules/style/CalcPlayerStyle.hpp"
#include "data/rules/weapon/WeaponDraws.hpp"
#include "data/rules/weapon/WeaponStoneSlots.hpp"
#include "data/user/ItemSubParams.hpp"
#include "data/user/UserDataExtensions.hpp"
#include "records/master/chara.hpp"
#include "records/master/dungeon.hpp"
#include "records/master/item.hpp"
#include "records/master/player_style.hpp"
#include "records/master/rescue.hpp"
#include "records/master/spirit.hpp"
#include "records/master/wall_defense.hpp"
#include "records/master/weapon.hpp"
#include "records/protocol/present.hpp"
#include "records/user/party.hpp"
#include "records/user/rescue.hpp"
#include "records/user/wall_defense.hpp"
#include "server/game/Contribution.hpp"
#include "server/game/Maps.hpp"
#include "server/game/Missions.hpp"
#include "server/game/Stamina.hpp"
#include "server/game/StoryTours.hpp"

#include <set>

namespace Server
{

namespace
{

// The second span starts when a present leaves the box, by being received or by expiring, and says
// how long it is still remembered.
constexpr Span PresentTime{365 * TicksPerDay}, // so that whoever comes back after months finds all of them
    GonePresentTime{30 * TicksPerDay};

// One item on its way to the player, used for a single Arrive. It works on its own copy of the
// item, because the count can shrink and sub parameters are added, and the caller's item must stay
// as it was.
class Gift
{
public:
    Gift(Command& command, const ItemModel& item, Gifts& gifts)
        : _command(command),
          _item(MakeRef<ItemModel>(item)),
          _gifts(gifts)
    {
    }

    bool Arrive()
    {
        // This has to be asked before Keep, since afterwards the player has the item and nothing
        // would be new.
        const bool isNew = !GetPossession(&_command.User(), _item);
        if (_item->ItemCount < 1 || !Keep())
            return false;
        SetCommon(*_item, EnumSubParamType::IsNew, isNew);
        // A spirit that went to the present box hasn't reached the player yet, so it doesn't count
        // for the mission. Stills and titles pass isNew as the amount: 1 for the first, 0 for a
        // repeat.
        if (_item->ItemType == MstItemTypeEnum::Spirit && !_isBoxed)
            CountMissions(_command, MstMissionActionTypeEnum::GetSpirit, 1);
        else if (_item->ItemType == MstItemTypeEnum::Still)
            CountMissions(_command, MstMissionActionTypeEnum::StillCollection, isNew);
        else if (_item->ItemType == MstItemTypeEnum::Title)
            CountMissions(_command, MstMissionActionTypeEnum::GetTitle, isNew);
        // Added last, so that the answer shows the item as Keep left it, with its piece number or
        // the exp that was really learned.
        _gifts.push_back(_item);
        return true;
    }

private:
    const MasterdataAccessor& Master() const { return _command.Master(); }

    bool Keep()
    {
        switch (_item->ItemType)
        {
        case MstItemTypeEnum::Chara: return KeepChara(_item->ItemId);
        case MstItemTypeEnum::Style: return KeepStyle();
        case MstItemTypeEnum::ContributionPoint:
            AddContributionPoints(_command,
                {.PointType = ContributionPointData::ContributionPointTypeEnum::Mission, .Point = _item->ItemCount});
            return true;
        case MstItemTypeEnum::Exp: return KeepExp();
        case MstItemTypeEnum::Still: return KeepStill();
        // For stamina the ItemId isn't a row but the kind of stamina to raise.
        case MstItemTypeEnum::Ap: return ChangeStamina(_command, MstStaminaTypeEnum(_item->ItemId), _item->ItemCount);
        case MstItemTypeEnum::Weapon: return KeepPiece(DrawWeapon(), &UserData::Weapons);
        case MstItemTypeEnum::Spirit: return KeepPiece(MakeSpirit(), &UserData::Spirits);
        case MstItemTypeEnum::Accessory: return KeepPiece(MakeAccessory(), &UserData::Accessorys);
        case MstItemTypeEnum::EventItem: CountTourPoints(_command, *_item); return KeepCount();
        case MstItemTypeEnum::DungeonItem: return KeepShells();
        default: return KeepCount();
        }
    }

    bool KeepCount()
    {
        // WithCounted picks the list, a blank record with the item's key and the member that holds
        // the count, so this body serves every counted type. A held record is copied and raised;
        // otherwise the blank becomes the first one.
        return WithCounted(*_item,
            [this](auto list, const auto& blank, auto count)
            {
                const auto held = FindSame(_command.User().*list, blank);
                const auto record = MakeRef<std::decay_t<decltype(blank)>>(held ? *held : blank);
                record.get()->*count += _item->ItemCount;
                // Only the list type known at compile time tells that the record has these fields,
                // so a plain if wouldn't compile for the other types. A title keeps its first
                // GetDateTime and renews UpdateDateTime each time.
                if constexpr (std::is_same_v<decltype(list), List<Ref<TitleData>> UserData::*>)
                {
                    record->UpdateDateTime = _command.Now();
                    if (record->GetDateTime == Time())
                        record->GetDateTime = _command.Now();
                }
                if constexpr (std::is_same_v<decltype(list), List<Ref<MagicStoneData>> UserData::*>)
                    record->LastAddTime = _command.Now();
                _command.Change(list, record);
            });
    }

    bool KeepShells() // for the Salt Gun: they last as long as the storm
    {
        const auto storm = GetPeriodPlayable(Master().Get<MstWdRecord>(), _command.Now());
        const auto held =
            storm ? FindSame(_command.User().WalldefenseInfos, WalldefenseInfo{.EventId = storm->Id}) : nullptr;
        // Shells need a running storm, a record of the player's for that very storm, and the one
        // item id that is known here. Otherwise nothing is kept and the gift fails.
        if (!held || _item->ItemId != int64_t(MstDungeonItemEnum::MercuryCannonball))
            return false;
        const auto info = MakeRef<WalldefenseInfo>(*held);
        info->MercuryCannonballCount += _item->ItemCount;
        _command.Change(&UserData::WalldefenseInfos, info);
        return true;
    }

    bool KeepChara(int64_t charaId)
    {
        _command.Change(&UserData::Charas, CreateCharaData(*_command.Account->UserData, Master(), charaId));
        SettleCrew(_command);
        return true;
    }
    bool KeepStyle() // one that is worn already stays as it is, unless it was only lent
    {
        const auto held = GetStyleData(&_command.User(), _item->ItemId);
        const auto style = held ? MakeRef<PlayerStyleData>(*held)
                                : CreateStyleData(*_command.Account->UserData, Master(), _item->ItemId,
                                      PlayerStyleData::JoinStatus::Permanent);
        if (!style)
            return false;
        // A lent style counts as new when it becomes permanent, and gets a fresh JoinDate. A
        // permanent one keeps its date.
        const bool isNew = !held || held->CurJoinStatus != PlayerStyleData::JoinStatus::Permanent;
        if (isNew)
            style->JoinDate = _command.Now();
        style->CurJoinStatus = PlayerStyleData::JoinStatus::Permanent;
        _command.Change(&UserData::PlayerStyles, style);
        // The character has to be in the account before WaitAtHome, which reads their status to
        // see whether the newcomer is there at all.
        KeepChara(GetRequired(Master().Get<MstPlayerStyleRecord>(), _item->ItemId)->CharaId);
        if (isNew)
            WaitAtHome();
        return true;
    }
    // Everybody but the hero does, until there is no room or the player has chosen who does.
    void WaitAtHome()
    {
        const auto whoIs = [this](const PlayerStyleData& style) // 0: the hero, or somebody who is away
        {
            const auto row = Master().Get<MstPlayerStyleRecord>().Get(style.StyleId);
            const auto chara = row ? Master().Get<MstCharaRecord>().Get(row->CharaId) : nullptr;
            const bool isThere = chara && chara->CharaType != MstCharaTypeEnum::Hero
                && CalcPlayerStyle::IsPartyEditable(style.CurJoinStatus,
                    FieldOf(GetCharaData(&_command.User(), chara->Id), &CharaData::CurCharaStatus));
            return isThere ? chara->Id : 0;
        };
        // Both sets begin with 0, so their sizes compare directly: one number for each person who
        // could be at home, one for each place taken. The newcomer's style is left out of the
        // people, but its place is counted.
        std::set<int64_t> people{0};
        std::set<int32_t> places{0}; // not in a row when the player has moved somebody
        for (const auto& style : _command.User().PlayerStyles)
        {
            if (style->StyleId != _item->ItemId)
                people.insert(whoIs(*style));
            places.insert(style->HomeStyleNo);
        }
        const auto newcomer = MakeRef<PlayerStyleData>(*GetStyleData(&_command.User(), _item->ItemId));
        // Different sizes mean that somebody available has no place, so the player has chosen and
        // nothing is moved. As 0 is in the set, more than HomePlaces entries mean that all places
        // are taken. A newcomer who is the hero, away, or there already in another style is found
        // among the people and stays out.
        if (places.size() != people.size() || places.size() > HomePlaces || people.contains(whoIs(*newcomer)))
            return;
        // Takes the lowest free number, counting up from 0. With A at 1, B at 3 and places {0, 1,
        // 3}, the newcomer goes from 0 past 1 to 2. The size check above leaves at least one
        // number up to HomePlaces free.
        while (places.contains(newcomer->HomeStyleNo))
            ++newcomer->HomeStyleNo;
        _command.Change(&UserData::PlayerStyles, newcomer);
    }
    bool KeepExp() // for the one character that it names, as far as they can learn now
    {
        const auto held = GetCharaData(&_command.User(), GetTargetCharaId(_item));
        // The conversion takes the player's level cap into account, and gives nothing when there
        // is no one to teach; then the gift fails before anything changes.
        const auto before = CalcCharaLv::LvData::Convert(held, GetCharaMaxLv(&_command.User()), _item->ItemCount);
        if (!before)
            return false;
        const auto chara = MakeRef<CharaData>(*held);
        for (const auto& result : CalcCharaLv::CalcLv(Master(), {*before}).ResultLvs)
        {
            result.AfterLvData.Update(*chara);
            // The count becomes what was really added. If 500 was offered and only 200 fits below
            // the cap, the answer says 200; if nothing fits, the gift counts as failed.
            _item->ItemCount = result.AfterLvData.RealAddExp;
        }
        _command.Change(&UserData::Charas, chara);
        return _item->ItemCount > 0;
    }
    bool KeepStill()
    {
        if (!Master().Get<MstStillRecord>().Get(_item->ItemId))
            return false;
        // A picture that is held already is still a success, but keeps its first date.
        if (!GetStillData(&_command.User(), _item->ItemId))
            _command.Change(&UserData::Stills,
                MakeRef<StillData>(StillData{.StillId = _item->ItemId, .GetDateTime = _command.Now()}));
        return true;
    }

    Ref<WeaponData> DrawWeapon() const
    {
        // The abilities and crown are drawn by chance from the game's own generator; an unknown
        // weapon id gives null, which KeepPiece turns into a failure.
        const auto weapon = MakeWeapon(Master(), *_item);
        if (weapon)
            DrawAbilitiesAndCrown(*weapon, Master(), _command.Game.Rand());
        return weapon;
    }
    Ref<SpiritData> MakeSpirit() const
    {
        const auto row = Master().Get<MstSpiritRecord>().Get(_item->ItemId);
        // It starts at level 1, so NextExp is the need for level 2. The rarity at this moment is
        // written down beside it.
        return row ? MakeRef<SpiritData>(SpiritData{.SpiritId = row->Id,
                         .Lv = 1,
                         .NextExp = CalcSpiritLv::GetNeedExp(Master(), row->Id, 2),
                         .InitRarityWhenAcquisition = row->RarityId})
                   : nullptr;
    }
    Ref<AccessoryData> MakeAccessory() const
    {
        return Master().Get<MstAccessoryRecord>().Get(_item->ItemId)
            ? MakeRef<AccessoryData>(AccessoryData{.AccessoryId = _item->ItemId})
            : nullptr;
    }

    // Shared by weapons, spirits and accessories. A null piece means that the master data doesn't
    // know the id.
    template <class T>
    bool KeepPiece(const Ref<T>& piece, List<Ref<T>> UserData::* list)
    {
        if (!piece)
            return false;
        // Without room the item goes to the box and this still counts as success. The piece made
        // above is dropped, so a weapon's abilities are drawn anew when the item is given again.
        if (!HasRoomFor(_command, _item->ItemType))
        {
            _isBoxed = true;
            PutIntoPresentBox(_command, *_item, NoRoom.In(_command.Game.Language()));
            return true;
        }
        // One counter serves all three kinds, so a number isn't shared between, say, a weapon and
        // a spirit: after 41 the next piece of whatever kind is 42.
        piece->StockIdx = piece->UniqueIdx = ++_command.Account->LastStockIdx;
        _command.Change(list, piece);
        Note(*piece);
        return true;
    }
    // The album remembers what the player ever had.
    void Note(const WeaponData& weapon)
    {
        // The gift in the answer carries the number of the new piece.
        SetWeaponIdx(*_item, weapon.UniqueIdx);
        const auto known = MakeRef<WeaponCollectionData>(
            WeaponCollectionData{.WeaponId = weapon.WeaponId, .MaxGrade = weapon.Grade, .GetDateTime = _command.Now()});
        for (const auto& held : _command.User().WeaponCollections)
            if (held->WeaponId == weapon.WeaponId)
            {
                // The first date and the best grade survive: with grade 3 in the album, a new
                // piece of grade 1 leaves 3, and one of grade 4 makes it 4.
                known->GetDateTime = held->GetDateTime;
                known->MaxGrade = std::max(held->MaxGrade, weapon.Grade);
            }
        _command.Change(&UserData::WeaponCollections, known);
    }
    void Note(const SpiritData& spirit)
    {
        SetSpiritIdx(*_item, spirit.UniqueIdx);
        NoteFirst(&UserData::SpiritCollections, &SpiritCollectionData::SpiritId, spirit.SpiritId);
    }
    void Note(const AccessoryData& accessory)
    {
        SetAccessoryIdx(*_item, accessory.UniqueIdx);
        NoteFirst(&UserData::AccessoryCollections, &AccessoryCollectionData::AccessoryId, accessory.AccessoryId);
    }
    template <class T>
    void NoteFirst(List<Ref<T>> UserData::* list, int64_t T::* id, int64_t value)
    {
        // Here the album only knows the first time, so an entry that exists is left untouched.
        if (std::ranges::any_of(_command.User().*list, [&](const auto& held) { return held.get()->*id == value; }))
            return;
        const auto known = MakeRef<T>();
        known.get()->*id = value;
        known->GetDateTime = _command.Now();
        _command.Change(list, known);
    }

    Command& _command;
    const Ref<ItemModel> _item;
    Gifts& _gifts;
    // Set by KeepPiece and read by Arrive after Keep, to tell a boxed spirit from one that was
    // really received.
    bool _isBoxed = false;
};

// Nobody goes on carrying what is gone.
void TakeOff(Command& command, int64_t PartyCharaData::* slot, int64_t uniqueIdx)
{
    // The slot says which of a unit's pieces is meant: weapon, spirit or accessory. The copy of
    // the list is needed because Change works on the original during the loop.
    for (const auto& unit : List<Ref<PartyCharaData>>(command.User().PartyCharas))
        if (unit.get()->*slot == uniqueIdx)
        {
            const auto changed = MakeRef<PartyCharaData>(*unit);
            changed.get()->*slot = 0;
            command.Change(&UserData::PartyCharas, changed);
        }
    if (slot != &PartyCharaData::SpiritUniqueIdx)
        return;
    for (const auto& party : List<Ref<PartyExtraData>>(command.User().PartyExtras)) // a crew has one of its own
        if (party->SpiritUniqueIdx == uniqueIdx)
        {
            const auto changed = MakeRef<PartyExtraData>(*party);
            changed->SpiritUniqueIdx = 0;
            command.Change(&UserData::PartyExtras, changed);
        }
}

template <class T>
bool TakePiece(Command& command, List<Ref<T>> UserData::* list, const Ref<T>& held, int64_t PartyCharaData::* slot)
{
    // Locked pieces, ones marked as gone and ones in use on a running rescue can't be taken.
    if (!held || held->IsLock || held->Delete || IsDownTheShaft(command, slot, held->UniqueIdx))
        return false;
    const auto piece = MakeRef<T>(*held);
    piece->Delete = 1;
    // The order matters: first the units let go of the piece, then Change reports it with its
    // Delete mark, and only then is it erased from the list, since Change puts the record there.
    TakeOff(command, slot, piece->UniqueIdx);
    command.Change(list, piece);
    // The answer tells that it is gone; the player's own list just lacks it.
    std::erase_if(
        (*command.Account->UserData).*list, [&](const auto& other) { return other->UniqueIdx == piece->UniqueIdx; });
    return true;
}

// Only event items are tied to an event; for other types eventId is ignored. Callers have to check
// for null.
Ref<ItemModel> MakeReward(const Command& command, int64_t rewardId, int64_t eventId)
{
    const auto item = CreateItemModel(command.Master().Get<MstRewardRecord>().Get(rewardId));
    if (item && item->ItemType == MstItemTypeEnum::EventItem)
        item->EventId = eventId;
    return item;
}

bool TakeCount(Command& command, const ItemModel& item)
{
    // A negative count would add instead of take, so it is refused along with one that is higher
    // than what is held.
    if (item.ItemCount < 0 || GetPossession(&command.User(), &item) < item.ItemCount)
        return false;
    // NoteGems needs these sums to tell spending from gain when one command does both.
    if (item.ItemType == MstItemTypeEnum::BasicItem)
        command.TakenItems[MstBasicItemIdEnum(item.ItemId)] += item.ItemCount;
    // Taking 0 succeeds at once, as there may be no record to copy. For more than 0 the check
    // above has shown that one is held.
    return !item.ItemCount
        || WithCounted(item,
            [&](auto list, const auto& blank, auto count)
            {
                const auto held = FindSame(command.User().*list, blank);
                const auto record = MakeRef<std::decay_t<decltype(blank)>>(*held);
                record.get()->*count -= item.ItemCount;
                command.Change(list, record);
            });
}

} // namespace

bool Give(Command& command, const ItemModel& item, Gifts* gifts)
{
    Gifts own;
    ItemModel one = item;
    // Each piece needs a number and a roll of its own, so three weapons become three gifts of one.
    // Other items go as a whole: 500 gold is 500 / 500 = 1 gift of 500. A count of 0 or less gives
    // no gift and false.
    if (IsPiece(item.ItemType))
        one.ItemCount = 1;
    for (int64_t count = item.ItemCount / std::max<int64_t>(one.ItemCount, 1); count > 0; --count)
        if (!Gift(command, one, gifts ? *gifts : own).Arrive())
            return false;
    return item.ItemCount > 0;
}

bool Give(Command& command, const List<Ref<ItemModel>>& items, Gifts* gifts)
{
    // Stops at the first item that is null or fails; an empty list is a success.
    return std::ranges::all_of(items, [&](const auto& item) { return item && Give(command, *item, gifts); });
}

ItemModel MakeGold(int64_t count, EnumTagType tag)
{
    return {.ItemType = MstItemTypeEnum::BasicItem,
        .ItemId = int64_t(MstBasicItemIdEnum::Gold),
        .ItemCount = count,
        .Tag = tag};
}

ItemModel MakeQuestTicket(int64_t questId)
{
    return {.ItemType = MstItemTypeEnum::QuestTicket, .ItemId = questId, .ItemCount = 1};
}

bool GiveReward(Command& command, int64_t rewardId, Gifts& gifts, EnumTagType tag, int64_t eventId)
{
    const auto item = MakeReward(command, rewardId, eventId);
    if (!item)
        return false;
    item->Tag = tag;
    return Give(command, *item, &gifts);
}

// What a draw is really worth to this player: a style they have for good is swapped for the
// duplicate reward. A lent style isn't a duplicate, and the drawn item stays when there is no
// reward to swap it for.
Ref<ItemModel> WorthOf(const Command& command, const Ref<ItemModel>& drawn, int64_t duplicateReward)
{
    const auto held =
        drawn->ItemType == MstItemTypeEnum::Style ? GetStyleData(&command.User(), drawn->ItemId) : nullptr;
    const auto reward = held && held->CurJoinStatus == PlayerStyleData::JoinStatus::Permanent
        ? CreateItemModel(command.Master().Get<MstRewardRecord>().Get(duplicateReward))
        : nullptr;
    return reward ? reward : drawn;
}

bool Take(Command& command, const ItemModel& item)
{
    const UserData& user = command.User();
    // Read for any item, but used only for the three kinds of pieces, where the number and not the
    // count says what goes.
    const int64_t piece = UniqueIdxOf(item);
    switch (item.ItemType)
    {
    case MstItemTypeEnum::Weapon:
        return TakePiece(command, &UserData::Weapons, GetWeaponData(&user, piece), &PartyCharaData::WeaponUniqueIdx);
    case MstItemTypeEnum::Spirit:
        return TakePiece(command, &UserData::Spirits, GetSpiritData(&user, piece), &PartyCharaData::SpiritUniqueIdx);
    case MstItemTypeEnum::Accessory:
        return TakePiece(
            command, &UserData::Accessorys, GetAccessoryData(&user, piece), &PartyCharaData::AccessoryUniqueIdx);
    case MstItemTypeEnum::Ap:
        // The sign is turned here, so a negative count is refused first; it would fill stamina up.
        return item.ItemCount >= 0 && ChangeStamina(command, MstStaminaTypeEnum(item.ItemId), -item.ItemCount);
    default: return TakeCount(command, item);
    }
}

bool TakeGems(Command& command, int64_t count)
{
    const auto gems = [&](MstBasicItemIdEnum id, int64_t some)
    {
        return Take(
            command, ItemModel{.ItemType = MstItemTypeEnum::BasicItem, .ItemId = int64_t(id), .ItemCount = some});
    };
    // Free gems go first, and paid ones cover the rest: a price of 300 with 120 free takes 120 and
    // 180. When the free ones are enough, the second step takes 0, which succeeds.
    const int64_t free = std::min(
        count, GetPossession(&command.User(), MstItemTypeEnum::BasicItem, int64_t(MstBasicItemIdEnum::FreeGem)));
    return gems(MstBasicItemIdEnum::FreeGem, free) && gems(MstBasicItemIdEnum::PayGem, count - free);
}

bool Pay(Command& command, const ItemModel& price)
{
    // A price in free gems may be paid with both kinds. One in paid gems goes through Take and
    // accepts only those.
    const bool isForAnyGem =
        price.ItemType == MstItemTypeEnum::BasicItem && price.ItemId == int64_t(MstBasicItemIdEnum::FreeGem);
    return isForAnyGem ? TakeGems(command, price.ItemCount) : Take(command, price);
}

bool Take(Command& command, const List<Ref<ItemModel>>& items)
{
    return std::ranges::all_of(items, [&](const auto& item) { return item && Take(command, *item); });
}

bool IsDownTheShaft(const Command& command, int64_t PartyCharaData::* slot, int64_t uniqueIdx)
{
    const RescuePlayingData* play = command.User().RescuePlayingData;
    const RescueChallengeInfo* challenge = FieldOf(play, &RescuePlayingData::RescueChallengeInfo);
    const auto shaft = GetPeriodPlayable(command.Master().Get<MstRescueRecord>(), command.Now());
    // The challenge is tested first, because play is only read when there is one. A rescue left
    // over from another event doesn't hold its pieces back.
    if (!challenge || !shaft || shaft->Id != play->EventId)
        return false;
    // A spirit can be with a unit or with the crew as a whole, so it is looked for in both.
    return FindFirst(challenge->PartyCharaDatas, [&](const auto& unit) { return unit.*slot == uniqueIdx; })
        || (slot == &PartyCharaData::SpiritUniqueIdx
            && FieldOf(challenge->PartyExtraData, &PartyExtraData::SpiritUniqueIdx) == uniqueIdx);
}

bool HasRoomFor(const Command& command, MstItemTypeEnum itemType)
{
    const UserData& user = command.User();
    const int32_t lv = user.Profile->UserLv;
    switch (itemType)
    {
    // There must be room for one more: with a limit of 100, 99 held pieces pass and 100 don't. The
    // limit follows the player's level.
    case MstItemTypeEnum::Weapon: return int(user.Weapons.size()) < StockDef::GetWeaponMaxNum(command.Master(), lv);
    case MstItemTypeEnum::Spirit: return int(user.Spirits.size()) < StockDef::GetSpiritMaxNum(command.Master(), lv);
    case MstItemTypeEnum::Accessory:
        return int(user.Accessorys.size()) < StockDef::GetAccessoryMaxNum(command.Master(), lv);
    default: return true;
    }
}

Time GetLeaveTime(const PresentInfo& present)
{
    return present.ReceiveDate ? *present.ReceiveDate : present.ExpirationDate;
}

bool IsWaiting(const Command& command, const PresentInfo& present)
{
    // At the very moment of expiry a present is no longer waiting.
    return !present.ReceiveDate && command.Now() < present.ExpirationDate;
}

int64_t CountPresents(const Command& command)
{
    return std::ranges::count_if(
        command.Account->Presents, [&command](const auto& present) { return IsWaiting(command, *present); });
}

void PutIntoPresentBox(Command& command, const ItemModel& item, const Text& message)
{
    auto& presents = command.Account->Presents;
    const auto present = MakeRef<PresentInfo>();
    // The number is taken before old presents are erased. If the last one was 7 and gets erased
    // now, the new one is still 8 and not 1 again.
    present->PresentUniqueIdx = presents.empty() ? 1 : presents.back()->PresentUniqueIdx + 1;
    // A present received today is forgotten after 30 days; one that is never received goes after
    // 365 + 30 = 395.
    std::erase_if(presents, // what has left the box is remembered for a month
        [now = command.Now()](const auto& old) { return GetLeaveTime(*old) + GonePresentTime <= now; });
    present->Message = message;
    present->CreateDate = command.Now();
    present->ExpirationDate = command.Now() + PresentTime;
    present->Item = MakeRef<ItemModel>(item);
    present->Status = PresentStatusEnum::UnReceived;
    presents.push_back(present);
    // Presents are added at the end, so the first waiting one is the oldest and makes room.
    // Received and expired ones don't count towards the limit.
    if (CountPresents(command) > StockDef::GetPresentMaxNum())
        presents.erase(
            std::ranges::find_if(presents, [&command](const auto& old) { return IsWaiting(command, *old); }));
}

Ref<ItemModel> SendReward(Command& command, int64_t rewardId, const Text& message, int64_t eventId)
{
    const auto item = MakeReward(command, rewardId, eventId);
    // Contribution points have no place in the box and are credited at once; the rest waits there
    // with its message. The item is returned so that the caller can tell what was sent, null if
    // there was none.
    if (item && item->ItemType == MstItemTypeEnum::ContributionPoint)
        Give(command, *item);
    else if (item)
        PutIntoPresentBox(command, *item, message);
    return item;
}

Ref<WeaponData> MakeWeapon(const MasterdataAccessor& master, int64_t weaponId)
{
    const auto row = master.Get<MstWeaponRecord>().Get(weaponId);
    if (!row)
        return nullptr;
    const auto weapon = MakeRef<WeaponData>(WeaponData{.WeaponId = weaponId, .Grade = row->DefaultGradeId});
    // Both lists are made empty instead of being left absent; the stone list then gets one entry
    // for each slot that the weapon's row allows.
    weapon->ElementIds = weapon->MagicStoneIds = List<int64_t>::Empty();
    weapon->MagicStoneIds.resize(GetMagicStoneSlotNum(row, master));
    return weapon;
}

Ref<WeaponData> MakeWeapon(const MasterdataAccessor& master, const ItemModel& drawn)
{
    const auto weapon = MakeWeapon(master, drawn.ItemId);
    // A grade named by the item beats the row's default: with a default of 1 and 3 in the item,
    // the weapon has 3. 0 or less means that the item names none.
    if (const int64_t grade = GetWeaponGrade(&drawn); weapon && grade > 0)
        weapon->Grade = grade;
    return weapon;
}

int64_t UniqueIdxOf(const ItemModel& piece)
{
    // Whatever is neither weapon nor spirit is looked up as an accessory, so the caller has to
    // know the type. Without an entry, or with text that isn't a number, the result is 0; pieces
    // are numbered upwards by KeepPiece before they are stored.
    const EnumSubParamType key = piece.ItemType == MstItemTypeEnum::Weapon ? EnumSubParamType::WeaponIdx
        : piece.ItemType == MstItemTypeEnum::Spirit                        ? EnumSubParamType::SpiritIdx
                                                                           : EnumSubParamType::AccessoryIdx;
    const auto found = piece.SubParamDic.find(key);
    return found == piece.SubParamDic.end() ? 0 : std::atoll(found->second.c_str());
}

} // namespace Server
