// What the crew has become, and what it carries.
#include "core/Message.hpp"
#include "data/queries/chara/MstCharaRecordExtensions.hpp"
#include "data/queries/gear/MstSpiritRecordExtensions.hpp"
#include "data/queries/user/UserWeaponDataExtensions.hpp"
#include "data/rules/common/FieldOf.hpp"
#include "data/rules/party/MstPartyNoEnumExtensions.hpp"
#include "data/user/UserDataExtensions.hpp"
#include "hub/HubBase.hpp"
#include "hub/party/PartyStore.hpp"
#include "hub/party/TeamName.hpp"
#include "records/master/ability.hpp"
#include "records/master/chara.hpp"
#include "records/master/magic_stone.hpp"
#include "records/master/message_ids.hpp"
#include "records/master/player_style.hpp"
#include "records/master/spirit.hpp"
#include "records/master/weapon.hpp"
#include "records/user/gear.hpp"
#include "records/user/item_model.hpp"
#include "records/user/party.hpp"
#include "sns/SnsContentsBuilder.hpp"

namespace App::SnsContents
{

using Kind = MstSnsMessageEnum;

namespace
{

// Works for any record type with a DisplayName member; another type fails to compile.
template <class Row>
std::string GetName(int64_t id)
{
    return FieldOf(Master().Get<Row>().Get(id), &Row::DisplayName);
}

// Goes to GetDisplayName directly, because SnsNames::GetCharaName would put "you" in the hero's
// place. An unknown style gives an empty string.
std::string GetWearerName(int64_t styleId) // the hero's own name
{
    const auto style = Master().Get<MstPlayerStyleRecord>().Get(styleId);
    return style ? GetDisplayName(Master().Get<MstCharaRecord>().Get(style->CharaId)) : "";
}

// With units 5 and 7 and 9 as Extra, an ordinary party names 5 and 7, and a season challenge party
// names all three. A null party gives an empty string, which the callers still pass on as an
// argument.
std::string JoinParty(const PartyData* party) // without the guest, who counts only before the whale
{
    auto charaIds = List<int64_t>::Empty();
    if (party)
        for (const auto& unit : party->Units)
            if (unit->PositionIdx != MstPartyUnitPositionEnum::Extra
                || IsSeasonChallengePartyNo(MstPartyNoEnum(party->PartyNo)))
                charaIds.push_back(unit->CharaId);
    return SnsNames::JoinCharas(charaIds);
}

// The order of the tests matters: a Wd party takes its team name, a season challenge party the
// name stored with it, and whatever remains is called by its number, so party 3 puts 3 into the
// message.
std::string GetPartyLabel(const PartyData& party)
{
    const auto partyNo = MstPartyNoEnum(party.PartyNo);
    return IsWdPartyNo(partyNo)             ? GetTeamName(partyNo)
        : IsSeasonChallengePartyNo(partyNo) ? std::string(party.PartyName)
                                            : Message::Get(MstMessageTypeEnum::PartyNumberName, {party.PartyNo});
}

} // namespace

// The message can use only {0}, the name, while the tags can also use {1}, the rarity's id as a
// plain number. Design data that ask for more need another argument here.
Data GetStyleRarityBreak(int64_t styleId, int64_t rarityId)
{
    const std::string name = GetWearerName(styleId);
    return SnsContentsBuilder(Kind::StyleRarityBreak).Say({name}).AddTags1({name, rarityId}).Build();
}

// The name is looked up once and serves both templates; the ability is known to the tags alone, as
// {1}.
Data GetDramaResultAbilityPanelUnlock(int64_t styleId, int64_t abilityId)
{
    const std::string name = GetWearerName(styleId);
    return SnsContentsBuilder(Kind::DramaResultAbilityPanelUnlock)
        .Say({name})
        .AddTags1({name, GetName<MstAbilityRecord>(abilityId)})
        .Build();
}

// The rate goes in just as the caller has it, without scaling or rounding here, and only the tags
// get it.
Data GetWeaponUpgradeSuccess(int64_t recipeId, float successRate)
{
    return SnsContentsBuilder(Kind::WeaponUpgradeSuccess)
        .Say({GetName<MstWeaponUpgradeRecipeRecord>(recipeId)})
        .AddTags1({successRate})
        .Build();
}

// The names are joined by "_" into one argument, so stones A and B become "A_B" within a single
// tag. Null entries, other kinds of items and ids below 1 are skipped, and if nothing is left the
// argument is empty.
Data GetMagicStoneGenerateSuccess(int64_t recipeId, const List<Ref<ItemModel>>& stones)
{
    std::string names;
    for (const auto& stone : stones)
        if (stone && stone->ItemType == MstItemTypeEnum::MagicStone && stone->ItemId > 0)
            names += (names.empty() ? "" : "_") + GetName<MstMagicStoneRecord>(stone->ItemId);
    return SnsContentsBuilder(Kind::MagicStoneGenerate)
        .Say({GetName<MstMagicStoneGenerateRecipeRecord>(recipeId)})
        .AddTags1({names})
        .Build();
}

Data GetMagicStoneRecycleSuccess(int64_t recipeId, int64_t magicStoneId, int64_t materialId)
{
    SnsContentsBuilder text(Kind::MagicStoneRecycle);
    text.Say({GetName<MstMagicStoneRecycleRecipeRecord>(recipeId)})
        .AddTags1({GetName<MstMagicStoneRecord>(magicStoneId)});
    // The second group of tags exists for the material, so without one it is left out instead of
    // being filled with an empty name.
    if (materialId > 0)
        text.AddTags2({GetName<MstMagicStoneMaterialRecord>(materialId)});
    return text.Build();
}

// ---- looked at by itself

Data GetCharacterInfoImage(int64_t styleId)
{
    // Names the style together with its wearer, unlike GetWearerName, which leaves the style out.
    const std::string name = SnsNames::GetStyleName(styleId);
    return SnsContentsBuilder(Kind::StyleDetail).Say({SnsNames::GetUserName(), name}).AddTags1({name}).Build();
}

Data GetWeaponInfoImage(int64_t weaponUniqueIndex)
{
    SnsContentsBuilder text(Kind::WeaponDetail);
    // If the player has no such weapon nothing is said, and Build returns only the kind. The
    // message and the tag ask for the name with different flags, so the two spellings needn't
    // agree.
    if (const auto weapon = GetWeaponData(&Hub()->User(), weaponUniqueIndex))
        text.Say({SnsNames::GetUserName(), GetWeaponName(weapon, Master(), true, true),
                     GetGradeString(weapon, Master())})
            .AddTags1({GetWeaponName(weapon, Master(), false, false)});
    return text.Build();
}

Data GetSpiritInfoImage(int64_t spiritUniqueIndex)
{
    SnsContentsBuilder text(Kind::SpiritDetail);
    // Looked up by the player's own index for this spirit, not by the SpiritId, which is read from
    // the entry found and leads to the record with the name.
    if (const auto spirit = GetSpiritData(&Hub()->User(), spiritUniqueIndex))
    {
        const std::string name = GetAnotherAndName(Master().Get<MstSpiritRecord>().Get(spirit->SpiritId));
        text.Say({SnsNames::GetUserName(), name}).AddTags1({name});
    }
    return text.Build();
}

// ---- parties

Data GetPartyEditHomeImage(int64_t partyNo)
{
    SnsContentsBuilder text(Kind::PartyEditHome);
    // The test comes before GetPartyLabel, which takes a reference; an unknown number leaves only
    // the kind.
    if (const auto party = Hub<PartyStore>()->GetPartyData(partyNo))
        text.Say({SnsNames::GetUserName(), GetPartyLabel(*party)}).AddTags1({JoinParty(party)});
    return text.Build();
}

// A null party is allowed here, unlike in GetPartyEditHomeImage: the message needs only the quest,
// so it is still said, and the tags get an empty list of names.
Data GetPartyEditDungeonImage(const PartyData* party, const SnsQuestData& quest)
{
    return SnsContentsBuilder(Kind::PartyEditDungeon)
        .Say({SnsNames::GetUserName(), quest.TitleName, quest.QuestName})
        .AddTags1({JoinParty(party)})
        .Build();
}

// Takes the characters as the caller lists them, so the rule about guests in JoinParty doesn't
// apply; ids below 1 are still dropped by JoinCharas.
Data GetPartyEditQuestReadyImage(const SnsQuestData& quest, const List<int64_t>& charaIds)
{
    return SnsContentsBuilder(Kind::PartyEditQuestReady)
        .Say({SnsNames::GetUserName(), quest.TitleName, quest.QuestName})
        .AddTags1({SnsNames::JoinCharas(charaIds)})
        .Build();
}

} // namespace App::SnsContents
