#include "server/game/NewPlayer.hpp"

#include "data/rules/player/NewCast.hpp"
#include "data/user/UserDataExtensions.hpp"
#include "records/master/item.hpp"
#include "records/master/player.hpp"
#include "records/master/player_style.hpp"
#include "records/master/tutorial.hpp"
#include "records/master/weapon.hpp"
#include "records/user/chara.hpp"
#include "records/user/gear.hpp"
#include "records/user/item.hpp"
#include "records/user/party.hpp"
#include "records/user/profile.hpp"
#include "server/game/Maps.hpp"

namespace Server
{

namespace
{

constexpr int PartyCount = 6;

Ref<ProfileData> MakeProfile(const GameServer& game, int64_t userId, int64_t friendCode)
{
    auto profile = MakeRef<ProfileData>();
    profile->UserId = userId;
    profile->UserLv = 1;
    profile->UserName = Text::Empty();
    profile->HeroName = Text::Empty();
    profile->FriendCode = int32_t(friendCode);
    profile->HashTags = List<Text>::Empty();
    profile->TitleId = game.NewPlayer().TitleId;
    profile->BackgroundId = game.NewPlayer().BackgroundId;
    profile->OptionData = MakeRef<OptionData>();
    profile->PrologueStep = MstPrologueStepEnum::Opening;
    profile->CreateTime = profile->LastLoginTime = game.Now();
    return profile;
}

void AddItem(UserData& user, MstBasicItemIdEnum id, int64_t count)
{
    auto item = MakeRef<BasicItemData>();
    item->ItemId = id;
    item->ItemCount = count;
    user.BasicItems.push_back(item);
}

} // namespace

Ref<ServerAccount> MakeNewPlayer(GameServer& game)
{
    auto account = MakeRef<ServerAccount>();
    account->UserId = game.Accounts().NextUserId();
    account->FriendCode = 100'000'000 + account->UserId * 7919 % 900'000'000;
    account->AccountId = game.RandomText(32);
    account->Uuid = game.RandomText(32);
    account->TransferId = game.RandomText(10); // as many letters as the game takes
    account->CreateTime = game.Now();
    account->UserData = MakeRef<UserData>();
    UserData& user = *account->UserData.get();
    CreateBlank(user);
    user.Profile = MakeProfile(game, account->UserId, account->FriendCode);
    AddItem(user, MstBasicItemIdEnum::Gold, game.NewPlayer().Gold);
    AddItem(user, MstBasicItemIdEnum::FreeGem, game.NewPlayer().FreeGem);

    const MasterdataAccessor& master = game.Design().Master();
    for (const int64_t weaponId : game.NewPlayer().Weapons)
    {
        auto weapon = MakeRef<WeaponData>();
        weapon->StockIdx = weapon->UniqueIdx = ++account->LastStockIdx;
        weapon->WeaponId = weaponId;
        if (const auto row = master.Get<MstWeaponRecord>().Get(weaponId))
            weapon->Grade = row->DefaultGradeId; // without a grade nobody can hold it
        weapon->ElementIds = weapon->MagicStoneIds = List<int64_t>::Empty();
        user.Weapons.push_back(weapon);
    }
    for (const int64_t styleId : game.NewPlayer().Styles)
    {
        const auto style = CreateStyleData(user, master, styleId, PlayerStyleData::JoinStatus::Permanent);
        if (!style)
            continue; // the design data doesn't know that coat yet
        style->JoinDate = game.Now();
        const int64_t charaId = master.Get<MstPlayerStyleRecord>().Get(styleId)->CharaId;
        CreateCharaData(user, master, charaId);

        auto unit = MakeRef<PartyCharaData>();
        unit->PartyNo = 1;
        unit->PositionIdx = MstPartyUnitPositionEnum(user.PartyCharas.size());
        unit->CharaId = charaId;
        unit->StyleId = styleId;
        if (user.PartyCharas.size() < user.Weapons.size())
            unit->WeaponUniqueIdx = user.Weapons[user.PartyCharas.size()]->UniqueIdx;
        user.PartyCharas.push_back(unit);
    }
    for (int no = 1; no <= PartyCount; ++no)
    {
        auto extra = MakeRef<PartyExtraData>();
        extra->PartyNo = no;
        extra->PartyName = Text::Empty();
        user.PartyExtras.push_back(extra);
    }
    for (const MstStaminaRecord& row : master.Get<MstStaminaRecord>())
    {
        auto stamina = MakeRef<StaminaData>();
        stamina->MstStaminaId = row.Id;
        stamina->StaminaRefillTime = game.Now(); // full
        user.Staminas.push_back(stamina);
    }
    OpenMaps(master, user, game.Now());
    return account;
}

} // namespace Server
