/*
 * Gives the sort choices of the player's lists their names, their order per list and their place
 * on the device. A name set by the caller goes before the default one, which comes from the
 * message table or, for statuses, from the master data. Load and Save are a pair: they agree on
 * the number of the type and on a 0 for ascending, so one can't be changed without the other.
 */
#include "data/queries/lists/SortParam.hpp"

#include "core/Message.hpp"
#include "data/queries/chara/MstCharaRecordExtensions.hpp"
#include "data/rules/QueryContext.hpp"
#include "records/master/common.hpp"
#include "records/master/message_ids.hpp"
#include "storage/AppPrefs.hpp"

#include <algorithm>

namespace App
{

namespace
{

std::string NameOfStatus(MstCharaStatusTypeEnum status) { return GetDisplayName(status, Master()); }

// The switch has no default branch, so that a compiler can warn about a new type without a name;
// Max and values outside the enum fall through to the empty string.
std::string DefaultName(SortParam::Type type)
{
    using enum SortParam::Type;
    switch (type)
    {
    case Lv: return Message::Get(MstMessageTypeEnum::Level);
    case Hp: return Message::Get(MstMessageTypeEnum::HP);
    case Index: return Message::Get(MstMessageTypeEnum::ObtainOrder);
    case Rarity: return Message::Get(MstMessageTypeEnum::Rarerity);
    case Attack: return NameOfStatus(MstCharaStatusTypeEnum::Attack);
    case Defense: return NameOfStatus(MstCharaStatusTypeEnum::Defense);
    case LimitBreak: return Message::Get(MstMessageTypeEnum::LimitBreak);
    case AddMaxLv: return Message::Get(MstMessageTypeEnum::AddMaxLv);
    case Bond: return Message::Get(MstMessageTypeEnum::Bond);
    case AlphabeticalOrder: return Message::Get(MstMessageTypeEnum::AlphabeticalOrder);
    case PanelPoint: return Message::Get(MstMessageTypeEnum::PanelPoint);
    case StarOfFate: return Message::Get(MstMessageTypeEnum::StarOfFate);
    case Attribution: return Message::Get(MstMessageTypeEnum::Attribution);
    case WeaponCategory: return Message::Get(MstMessageTypeEnum::WeaponCategory);
    case Identifier: return Message::Get(MstMessageTypeEnum::Default);
    case Agility: return NameOfStatus(MstCharaStatusTypeEnum::Agility);
    case Might: return Message::Get(MstMessageTypeEnum::Might);
    // The only name put together from two messages; Unread comes first, without a separator.
    case Camp: return Message::Get(MstMessageTypeEnum::Unread) + Message::Get(MstMessageTypeEnum::Camp);
    case ExchangeNeedNum: return Message::Get(MstMessageTypeEnum::NeedCount);
    case Strength: return NameOfStatus(MstCharaStatusTypeEnum::Strength);
    case Vitality: return NameOfStatus(MstCharaStatusTypeEnum::Vitality);
    case Accuracy: return NameOfStatus(MstCharaStatusTypeEnum::Accuracy);
    case Evasion: return NameOfStatus(MstCharaStatusTypeEnum::Evasion);
    case Grade: return Message::Get(MstMessageTypeEnum::Grade);
    case UpgradeCount: return Message::Get(MstMessageTypeEnum::UpgradeCount);
    case PossessionNum: return Message::Get(MstMessageTypeEnum::PossessionNum);
    case Ascending: return Message::Get(MstMessageTypeEnum::AscendingOrder);
    case Descending: return Message::Get(MstMessageTypeEnum::DescendingOrder);
    case Max: break;
    }
    return "";
}

} // namespace

// Searches a fixed list, so a new status type has to be added here to count as a character
// parameter.
bool SortParam::IsCharacterParameter() const
{
    using enum Type;
    constexpr Type parameters[] = {Hp, Attack, Defense, Agility, Might, Strength, Vitality, Accuracy, Evasion};
    return std::ranges::find(parameters, SortType) != std::end(parameters);
}

// An entry in the map wins even if its text is empty; DefaultName is asked just when there is no
// entry.
std::string SortParam::GetDispName(Type type) const
{
    const auto custom = _customNames->find(type);
    return custom == _customNames->end() ? DefaultName(type) : custom->second;
}

// Max and numbers outside the enum are ignored. The map sits behind a Ref that copies share,
// whereas SetDefault and a newly constructed SortParam begin with an empty map of their own.
void SortParam::SetCustomSortParamName(Type type, std::string name)
{
    if (type >= Type::Lv && type < Type::Max)
        (*_customNames)[type] = std::move(name);
}

// The spans refer to static arrays and therefore outlive the call. The arrays hold what is offered
// and in which order; they don't limit which type a SortParam can carry.
std::span<const SortParam::Type> SortParam::GetSortTypes(SortMode mode)
{
    using enum Type;
    static constexpr Type Characters[] = {
        Lv, Rarity, Might, Hp, Attack, Defense, Agility, Camp, Index, AlphabeticalOrder, Bond};
    static constexpr Type Weapons[] = {Rarity, Grade, UpgradeCount, LimitBreak, Attack, Index};
    static constexpr Type Albums[] = {Index, AlphabeticalOrder};
    static constexpr Type Spirits[] = {Lv, Rarity, LimitBreak, AddMaxLv, Hp, Strength, Vitality, Agility, Index};
    // The choices for spirits with Accuracy and Evasion added before Index.
    static constexpr Type Protections[] = {
        Lv, Rarity, LimitBreak, AddMaxLv, Hp, Strength, Vitality, Agility, Accuracy, Evasion, Index};
    static constexpr Type Panels[] = {Index, Lv, Rarity, PanelPoint, AlphabeticalOrder, Attribution, WeaponCategory};
    // Differs from the panels in one place: StarOfFate stands where they have PanelPoint.
    static constexpr Type RarityBreaks[] = {
        Index, Lv, Rarity, StarOfFate, AlphabeticalOrder, Attribution, WeaponCategory};
    static constexpr Type Favourites[] = {Index, Rarity, AlphabeticalOrder};
    static constexpr Type Goods[] = {Identifier, AlphabeticalOrder, ExchangeNeedNum};
    static constexpr Type Accessories[] = {Rarity, Attack, Defense, Index};
    static constexpr Type Stones[] = {Rarity, PossessionNum, Index};
    switch (mode)
    {
    case SortMode::Character: return Characters;
    case SortMode::Weapon: return Weapons;
    case SortMode::Album: return Albums;
    case SortMode::Spirit: return Spirits;
    case SortMode::ProtectionSpirit: return Protections;
    case SortMode::AbilityPanel: return Panels;
    case SortMode::RarityBreak: return RarityBreaks;
    case SortMode::FavoriteStyle: return Favourites;
    case SortMode::Shop: return Goods;
    case SortMode::Accessory: return Accessories;
    case SortMode::MagicStone: return Stones;
    // No list, no choices: the result is an empty span.
    case SortMode::None:
    case SortMode::Max: break;
    }
    return {};
}

SortParam SortParam::Load(const Text& key, const SortParam& otherwise)
{
    const auto [type, order] = AppPrefs::GetSortType(key);
    // A number outside the enum, for example a negative one, gives a copy of `otherwise`, custom
    // names included. A valid one builds a new SortParam, which has no custom names yet.
    return type < 0 || type >= int32_t(Type::Max) ? otherwise : SortParam(Type(type), order == 0);
}

// Rarity descending is stored as 3 and 1, and Load turns that back into Rarity with Ascending
// false. Since the position in the enum is what is stored, inserting a type in the middle would
// change the meaning of choices already saved; new ones belong behind the existing ones.
void SortParam::Save(const Text& key) const { AppPrefs::SetSortType(key, int64_t(SortType), Ascending ? 0 : 1); }

} // namespace App
