/*
 * Builds the account with which a player starts: ids and random texts, blank user data with a
 * profile, then gold, gems, weapons and styles from the game's NewPlayer settings. The user data
 * has to be in place before Give, OpenMaps and AddPlayerExp work on it through the Command.
 * Weapons are given before styles, because each member of the first party takes a weapon from the
 * player's list.
 */
#include "server/game/NewPlayer.hpp"

#include "data/user/UserDataExtensions.hpp"
#include "records/master/item.hpp"
#include "records/master/player.hpp"
#include "records/master/player_style.hpp"
#include "records/master/tutorial.hpp"
#include "records/user/chara.hpp"
#include "records/user/gear.hpp"
#include "records/user/item.hpp"
#include "records/user/item_model.hpp"
#include "records/user/party.hpp"
#include "records/user/profile.hpp"
#include "server/game/Items.hpp"
#include "server/game/Maps.hpp"
#include "server/game/People.hpp"
#include "server/game/Stamina.hpp"

namespace Server
{

namespace
{

Ref<ProfileData> MakeProfile(const GameServer& game, int64_t userId, int64_t friendCode)
{
    auto profile = MakeRef<ProfileData>();
    profile->UserId = userId;
    profile->UserLv = 1;
    profile->CharaMaxLv = game.NewPlayer().CharaMaxLv;
    profile->UserName = Text::Empty();
    profile->HeroName = Text::Empty();
    profile->FriendCode = int32_t(friendCode);
    profile->HashTags = List<Text>::Empty();
    profile->TitleId = game.NewPlayer().TitleId;
    // With no styles set, the favourite stays at its default.
    if (!game.NewPlayer().Styles.empty())
        profile->PublicFavoriteStyle = game.NewPlayer().Styles.front();
    profile->BackgroundId = game.NewPlayer().BackgroundId;
    profile->OptionData = MakeRef<OptionData>();
    // The default flags of all options are merged bit by bit: 1 and 4 give 5.
    for (const auto& option : game.Design().Master().Get<MstOptionDefaultRecord>())
        profile->OptionData->OptionFlag |= int64_t(option.DefaultFlag);
    profile->PrologueStep = MstPrologueStepEnum::Opening;
    profile->CreateTime = profile->LastLoginTime = game.Now();
    return profile;
}

} // namespace

Ref<ServerAccount> MakeNewPlayer(GameServer& game)
{
    auto account = MakeRef<ServerAccount>();
    account->UserId = game.Accounts().NextUserId();
    // Derived from the user id, so it has to follow it.
    account->FriendCode = FriendCodeOf(account->UserId);
    account->AccountId = game.RandomText(32);
    account->Uuid = game.RandomText(32);
    account->TransferId = game.RandomText(10); // as many letters as the game takes
    account->CreateTime = game.Now();
    account->UserData = MakeRef<UserData>();
    UserData& user = *account->UserData;
    CreateBlank(user);
    user.Profile = MakeProfile(game, account->UserId, account->FriendCode);
    const MasterdataAccessor& master = game.Design().Master();

    Command command(game, account);
    const auto give = [&](MstItemTypeEnum type, int64_t id, int64_t count)
    { return Give(command, ItemModel{.ItemType = type, .ItemId = id, .ItemCount = count}); };
    give(MstItemTypeEnum::BasicItem, int64_t(MstBasicItemIdEnum::Gold), game.NewPlayer().Gold);
    give(MstItemTypeEnum::BasicItem, int64_t(MstBasicItemIdEnum::FreeGem), game.NewPlayer().FreeGem);
    for (const int64_t weaponId : game.NewPlayer().Weapons)
        give(MstItemTypeEnum::Weapon, weaponId, 1);
    for (const int64_t styleId : game.NewPlayer().Styles)
    {
        if (!give(MstItemTypeEnum::Style, styleId, 1))
            continue; // the design data doesn't know that coat yet
        auto unit = MakeRef<PartyCharaData>();
        unit->PartyNo = 1;
        // The size before the push is the next free position, so a style that was skipped leaves
        // no gap. With three styles of which the second is unknown, the first and third stand at 0
        // and 1 and take the first and second weapon.
        unit->PositionIdx = MstPartyUnitPositionEnum(user.PartyCharas.size());
        unit->CharaId = master.Get<MstPlayerStyleRecord>().Get(styleId)->CharaId;
        unit->StyleId = styleId;
        // There may be more members than weapons; those beyond the list keep the default
        // WeaponUniqueIdx.
        if (user.PartyCharas.size() < user.Weapons.size())
            unit->WeaponUniqueIdx = user.Weapons[user.PartyCharas.size()]->UniqueIdx;
        user.PartyCharas.push_back(unit);
    }
    // Each kind of stamina in the design data gets its record here.
    for (const MstStaminaRecord& row : master.Get<MstStaminaRecord>())
    {
        auto stamina = MakeRef<StaminaData>();
        stamina->MstStaminaId = row.Id;
        stamina->StaminaRefillTime = game.Now(); // full
        user.Staminas.push_back(stamina);
    }
    OpenMaps(command);
    AddPlayerExp(command, 0); // how much is missing to the next rank
    return account;
}

} // namespace Server
