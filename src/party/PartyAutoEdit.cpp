/*
 * Puts a party together from what the player owns, within the choices made in AutoEditParam. Run
 * makes a Builder for one pass: it gathers the free gear, settles the party's spirit, lines up
 * candidates and places them one after another, each taking gear out of common lists so that
 * nobody else gets it. Afterwards members move to the places that the spirit protects, and spirits
 * and accessories still free go to whoever has none. The order matters, since later steps work on
 * what earlier ones left. The current party isn't changed; the outcome is a Result with units of
 * its own.
 */
#include "party/PartyAutoEdit.hpp"

#include "data/queries/attribution/MstAttributionEnumExtensions.hpp"
#include "data/queries/gear/MstAccessoryRecordExtensions.hpp"
#include "data/queries/gear/MstSpiritRecordExtensions.hpp"
#include "data/queries/map/MstWorldLayerRecordExtensions.hpp"
#include "data/queries/style/MstPlayerStyleRecordExtensions.hpp"
#include "data/queries/user/UserSpiritDataExtensions.hpp"
#include "data/queries/user/UserStyleDataExtensions.hpp"
#include "data/queries/user/UserWeaponDataExtensions.hpp"
#include "data/rules/spirit/SpiritGrowth.hpp"
#include "data/rules/style/CalcPlayerStyle.hpp"
#include "data/user/PartyDataExtensions.hpp"
#include "hub/panel/AbilityPanels.hpp"
#include "hub/party/CharacterParameter.hpp"
#include "kit/lists/FilterTest.hpp"
#include "records/master/ability.hpp"
#include "records/master/battle.hpp"
#include "records/master/item.hpp"
#include "records/master/map.hpp"
#include "records/master/player_style.hpp"
#include "records/master/spirit.hpp"
#include "records/master/weapon.hpp"

#include <tuple>

namespace App
{

namespace
{

using Mode = AutoEditParam::AutoEditMode;
using Important = AutoEditParam::AutoEditImportant;
using Styles = std::vector<Ref<const MstPlayerStyleRecord>>;

// Marks a unit whose weapon is yet to be chosen. It stays in the result if no weapon fits, as
// ShareOutTheRest gives out accessories and spirits only.
constexpr int64_t NoOwnWeapon = -1;

// Compares ids, so a style that comes up twice keeps its first place in the order.
void AddOnce(Styles& styles, const Ref<const MstPlayerStyleRecord>& style)
{
    if (std::ranges::none_of(styles, [&](const auto& other) { return other->Id == style->Id; }))
        styles.push_back(style);
}

// Good for a single Run, since the lists shrink and _result grows on the way. It refers to the
// Setting instead of copying it, so the Setting has to outlive it.
class Builder
{
public:
    explicit Builder(const PartyAutoEdit::Setting& setting)
        : _setting(setting),
          _param(setting.Param),
          _master(Master()),
          _gear(_param, setting.MightSetting, setting.QuestInfo, setting.CurrentParty->PartyNo, setting.LocalPartys)
    {
        if (setting.QuestInfo)
        {
            _bonusStyles = setting.QuestInfo->GetEventBonusStyleId();
            const auto [element, blows] = setting.QuestInfo->GetRecommendAttributions();
            _recommended = blows;
            // One list holds the element and the blows, because Ranked looks up both kinds in it.
            _recommended.insert(_recommended.begin(), element);
        }
    }

    PartyAutoEdit::Result Run()
    {
        _weapons = _gear.Weapons();
        // With no categories chosen, every weapon stays.
        std::erase_if(_weapons, [&](const auto& weapon)
            { return !_param.WeaponCategories.empty() && !IsListed(_param.WeaponCategories, CategoryOf(*weapon)); });
        if (_param.IsTarget(Mode::SpiritBlessing) || _param.IsTarget(Mode::SpiritProtection))
            _spirits = FreeSpirits();
        if (_param.IsTarget(Mode::Accessory))
            _accessories = _gear.Accessories();
        // Comes before anybody is placed: the chosen spirit leaves _spirits, so no member can wear
        // it as well.
        _result.MainSpiritUniqueIdx = ChooseMainSpirit();
        for (const auto& unit : Candidates())
            Place(unit);
        MoveToProtectedPlaces();
        ShareOutTheRest();
        return _result;
    }

private:
    // ---- spirits

    List<Ref<SpiritData>> FreeSpirits() const
    {
        auto spirits = _gear.Spirits();
        const PartyData& party = *_setting.CurrentParty;
        // Whatever isn't to be edited keeps its spirit. If only the blessings are, the party's own
        // spirit is held back; if only the protection is, those worn by its members are.
        std::erase_if(spirits,
            [&](const auto& spirit)
            {
                const bool isWorn = std::ranges::any_of(
                    party.Units, [&](const auto& unit) { return unit->SpiritUniqueIdx == spirit->UniqueIdx; });
                return (!_param.IsTarget(Mode::SpiritBlessing) && isWorn)
                    || (!_param.IsTarget(Mode::SpiritProtection) && party.MainSpiritUniqueIdx == spirit->UniqueIdx);
            });
        return spirits;
    }

    List<Ref<const MstSpiritProtectionRecord>> ProtectionOf(const SpiritData* spirit) const
    {
        return GetProtection(GetSpiritRecord(spirit, _master), _master);
    }

    // Whether it protects those whom the player wants to see.
    bool IsWantedProtection(const SpiritData& spirit) const
    {
        // An empty choice of attributions wants none here, unlike in ChooseStyles, where it lets
        // everybody through.
        return std::ranges::any_of(ProtectionOf(&spirit),
            [&](const auto& protection)
            {
                const auto element = _master.Get<MstMagicAttributionRecord>().Get(protection->TargetMagicAttributionId);
                return (element && IsWanted(element->Attribution))
                    || IsListed(_param.WeaponCategories, protection->TargetWeaponCategoryId);
            });
    }

    // Gives the unique index of the party's spirit: the present one if it isn't to be edited, 0 if
    // no spirit qualifies. It narrows a copy of the free spirits and takes the one with the
    // highest rank, so those that drop out can still be worn by members.
    int64_t ChooseMainSpirit()
    {
        if (!_param.IsTarget(Mode::SpiritProtection))
            return _setting.CurrentParty->MainSpiritUniqueIdx;
        const bool isSeason = _setting.QuestInfo && _setting.QuestInfo->EventType == MstEventTypeEnum::SeasonChallenge;
        const auto bonus = _setting.QuestInfo ? _setting.QuestInfo->GetEventBonusSpiritId() : List<int64_t>();
        auto spirits = _spirits;
        // In a season challenge the spirits with an event bonus are left out altogether, so the
        // bonus has no part in the rank below.
        std::erase_if(spirits, [&](const auto& spirit)
            { return !IsOpenProtection(spirit, _master) || (isSeason && IsListed(bonus, spirit->SpiritId)); });
        // A preference, not a condition: the others go only if at least one wanted spirit is
        // there, so the filter can't empty the list.
        if (std::ranges::any_of(spirits, [&](const auto& spirit) { return IsWantedProtection(*spirit); }))
            std::erase_if(spirits, [&](const auto& spirit) { return !IsWantedProtection(*spirit); });
        if (spirits.empty())
            return 0;
        // Tuples compare from the left: if the event is important, a bonus spirit of might 100
        // beats another of might 900. Otherwise the first part is false for everybody and might
        // decides.
        const auto rank = [&](const auto& spirit)
        {
            return std::tuple(_param.IsEventImportant() && !isSeason && IsListed(bonus, spirit->SpiritId),
                int64_t(GetProtectionMight(spirit, _master)));
        };
        const auto best = *std::ranges::max_element(spirits, {}, rank);
        std::erase(_spirits, best);
        return best->UniqueIdx;
    }

    // ---- who

    bool IsWanted(MstAttributionEnum attribution) const
    {
        return std::ranges::find(_param.Attributions, attribution) != _param.Attributions.end();
    }
    MstAttributionEnum ElementOf(const MstPlayerStyleRecord* style) const
    {
        const auto element = GetMagicAttribution(style, _master);
        return element ? element->Attribution : MstAttributionEnum::None;
    }
    int64_t WeaponCategoryOf(const MstPlayerStyleRecord& style) const
    {
        const auto category = GetWeaponCategory(_master, style.Id);
        return category ? category->Id : 0;
    }
    int64_t CategoryOf(const WeaponData& weapon) const
    {
        const auto row = _master.Get<MstWeaponRecord>().Get(weapon.WeaponId);
        return row ? row->CategoryId : 0;
    }

    // Those whom the player wants to see, and the others behind them.
    std::pair<Styles, Styles> ChooseStyles() const
    {
        Styles wanted, others;
        const auto& guest = _setting.ExtraUnit;
        for (const auto& style : Hub()->User().PlayerStyles)
        {
            const auto row = _master.Get<MstPlayerStyleRecord>().Get(style->StyleId);
            // The guest counts only if valid and the player's own; then the same character can't
            // be a member too, not even in another style.
            if (!row || !IsPartyEditable(style)
                || (guest && guest->IsValid() && guest->IsOwner() && guest->Chara->CharaId == row->CharaId))
                continue;
            // 0 stands for no party. Somebody in another of the local parties is passed over,
            // while somebody in the one being edited may be chosen again.
            const int32_t wallParty =
                _param.IsTargetParty() ? GetSameCharaInWallDefenseParty(style, _setting.LocalPartys) : 0;
            if (wallParty && wallParty != _setting.CurrentParty->PartyNo)
                continue;
            // Both filters have to agree, and an empty one lets everybody through.
            const bool isWanted = (_param.Attributions.empty() || IsWanted(ElementOf(row)))
                && (_param.WeaponCategories.empty() || IsListed(_param.WeaponCategories, WeaponCategoryOf(*row)));
            AddOnce(isWanted ? wanted : others, row);
        }
        return {wanted, others};
    }

    // Either the player's styles in order of preference, or the current members without the gear
    // that is to be chosen anew. Place goes through them from the front until the party is full.
    List<Ref<PartyUnitData>> Candidates() const
    {
        auto units = List<Ref<PartyUnitData>>::Empty();
        if (_param.IsTarget(Mode::Character))
        {
            const auto [wanted, others] = ChooseStyles();
            // Each group is ranked on its own, so the weakest wanted style still comes before the
            // strongest of the others.
            for (const Styles& styles : {wanted, others})
                for (const auto& unit : Ranked(styles))
                    units.push_back(unit);
            return units;
        }
        for (const auto& unit : _setting.CurrentParty->Units)
        {
            if (GetStyleId(unit) <= 0)
                continue;
            // A copy, since clearing gear on the unit itself would change the current party. It
            // also keeps the member's position, which Place leaves alone when characters aren't to
            // be chosen.
            const auto copy = MakeRef<PartyUnitData>(*unit);
            if (_param.IsTarget(Mode::Weapon))
                copy->WeaponUniqueIdx = NoOwnWeapon;
            if (_param.IsTarget(Mode::SpiritBlessing))
            {
                copy->SpiritUniqueIdx = 0;
                copy->DisableSpiritSkill = false;
            }
            if (_param.IsTarget(Mode::Accessory))
                copy->AccessoryUniqueIdx = 0;
            units.push_back(copy);
        }
        return units;
    }

    // The one who is wanted most at the front: by what the player finds important, then by might.
    List<Ref<PartyUnitData>> Ranked(const Styles& styles) const
    {
        using Rank = std::tuple<bool, bool, bool, int64_t>;
        std::vector<std::pair<Rank, Ref<PartyUnitData>>> ranked;
        for (const auto& style : styles)
        {
            const auto unit = MakeRef<PartyUnitData>(
                PartyUnitData{.WeaponUniqueIdx = NoOwnWeapon, .CharaId = style->CharaId, .StyleId = style->Id});
            const CharacterParameter parameter(unit, _setting.MightSetting);
            Rank rank{false, false, false, parameter.GetStatusParam().Might()};
            const bool isBonus = IsListed(_bonusStyles, style->Id);
            const auto isRecommended = [&](MstAttributionEnum attribution)
            {
                // ElementOf gives None for a style without an element, and that must not match
                // even if None is among the recommended ones.
                return attribution != MstAttributionEnum::None
                    && std::ranges::find(_recommended, attribution) != _recommended.end();
            };
            // Only the kind of importance that was chosen is filled in, and each flag outweighs
            // might. For an event's attributions the order is element, weapon, bonus, might: a
            // style with the recommended element and might 500 goes before one without it and
            // might 900.
            if (_param.Important == Important::KeyCharacter)
                std::get<0>(rank) = IsKeyCharacterThere(style->CharaId);
            else if (_param.Important == Important::EventBonus)
                std::get<0>(rank) = isBonus;
            else if (_param.Important == Important::EventAttribution && _setting.QuestInfo
                && _setting.QuestInfo->IsExistEventBonus())
                rank = {isRecommended(ElementOf(style)), isRecommended(GetWeaponAttribution(style, _master)), isBonus,
                    std::get<3>(rank)};
            ranked.push_back({rank, unit});
        }
        // Highest rank first. The sort is stable, so equals keep the order in which the player's
        // styles came.
        std::ranges::stable_sort(ranked, [](const auto& a, const auto& b) { return a.first > b.first; });
        auto units = List<Ref<PartyUnitData>>::Empty();
        for (const auto& [rank, unit] : ranked)
            units.push_back(unit);
        return units;
    }

    bool IsKeyCharacterThere(int64_t charaId) const // in any layer when none is named
    {
        if (_param.WorldLayers.empty())
            return IsKeyCharacter(_master, charaId);
        return std::ranges::any_of(
            _param.WorldLayers, [&](int64_t layerId) { return IsWorldLayerKeyCharacter(_master, layerId, charaId); });
    }

    // ---- where, and with what

    void Place(const Ref<PartyUnitData>& unit)
    {
        // Whoever is turned down here, because the party is full or the character is in it
        // already, leaves before taking any gear from the lists.
        const size_t most = _setting.IsFiveMain ? 5 : 6;
        if (_result.Units.size() >= most
            || std::ranges::any_of(_result.Units, [&](const auto& other) { return other->CharaId == unit->CharaId; }))
            return;
        if (_param.IsTarget(Mode::Character))
        {
            const size_t place = _result.Units.size();
            // New members fill the places in order: the first four get 0 to 3, the fifth and sixth
            // get 5 and 6, as 4 is passed over. With five main members the fifth gets 4.
            unit->PositionIdx = MstPartyUnitPositionEnum(_setting.IsFiveMain || place < 4 ? place : place + 1);
        }
        const auto style = _master.Get<MstPlayerStyleRecord>().Get(unit->StyleId);
        // The list is both the stock and the choice, so among the weapons that fit, the order in
        // which AutoGear gave them decides.
        if (style && _param.IsTarget(Mode::Weapon))
            Wear(_weapons, _weapons, unit->WeaponUniqueIdx, [&](const auto& weapon)
                { return CategoryOf(*weapon) == WeaponCategoryOf(*style) && IsCanEquip(weapon, style->Id); });
        // The last of each kind waits until everybody has had a look.
        if (style && _param.IsTarget(Mode::SpiritBlessing) && _spirits.size() >= 2)
            Wear(_spirits, _gear.Preferred(_spirits), unit->SpiritUniqueIdx,
                [&](const auto& spirit)
                {
                    // Being blessed isn't enough in this round; the spirit must also strengthen a
                    // blow of the style. One that only blesses waits for ShareOutTheRest.
                    return IsBlessedBy(*style, spirit)
                        && Strengthens(GetAbilityElementList(spirit, _master, false), *style, spirit);
                });
        if (style && _param.IsTarget(Mode::Accessory) && _accessories.size() >= 2)
            Wear(_accessories, _gear.Preferred(_accessories), unit->AccessoryUniqueIdx,
                [&](const auto& accessory)
                {
                    const auto row = _master.Get<MstAccessoryRecord>().Get(accessory->AccessoryId);
                    const auto elements = GetAbilityElementRecords(row, _master);
                    // The skills looked at depend on the spirit that the unit wears by now, so
                    // spirits have to be given out before accessories.
                    return Strengthens(elements, *style, FindSpirit(unit->SpiritUniqueIdx).get());
                });
        _result.Units.push_back(unit);
    }

    // The first one that fits, which nobody else gets then.
    template <class T, class Fits>
    static void Wear(List<Ref<T>>& pieces, const List<Ref<T>>& choice, int64_t& uniqueIdx, Fits fits)
    {
        const auto found = std::ranges::find_if(choice, fits);
        // uniqueIdx is left as it was, so the member still counts as having none and may get
        // something in ShareOutTheRest.
        if (found == choice.end())
            return;
        // Copied before erasing: choice may be the same list as pieces, and a reference into it
        // would change while elements move up.
        const Ref<T> piece = *found;
        uniqueIdx = piece->UniqueIdx;
        std::erase(pieces, piece);
    }

    Ref<SpiritData> FindSpirit(int64_t uniqueIdx) const
    {
        // An index of 0 or below means no spirit and ends in null.
        for (const auto& spirit : Hub()->User().Spirits)
            if (uniqueIdx > 0 && spirit->UniqueIdx == uniqueIdx)
                return spirit;
        return nullptr;
    }

    bool IsBlessedBy(const MstPlayerStyleRecord& style, const SpiritData* spirit) const
    {
        const auto row = GetSpiritRecord(spirit, _master);
        const auto blessing = row ? _master.Get<MstSpiritBlessingRecord>().Get(row->BlessingId) : nullptr;
        return IsValid(blessing, _master, &style);
    }

    // Whether they make a kind of blow stronger that one of the style's skills strikes.
    bool Strengthens(const List<Ref<const MstAbilityElementRecord>>& elements, const MstPlayerStyleRecord& style,
        const SpiritData* spirit) const
    {
        // Gathers the attributions that the elements make stronger, then looks for one of them in
        // the style's skills; a single match is enough. Elements with an effect other than
        // DamageByAttribute don't count.
        List<MstAttributionEnum> strengthened;
        for (const auto& element : elements)
            if (element->Effect == MstAbilityEffectEnum::DamageByAttribute)
                for (const MstAttributionEnum attribution : GetAttributions(
                         _master.Get<MstAttributionSetKeyRecord>().Get(element->AttributionSetKeyId), _master))
                    strengthened.push_back(attribution);
        // Nothing could match any more, so the skill list needn't be built.
        if (strengthened.empty())
            return false;
        const auto panels = Hub<AbilityPanels>()->GetAbilityPanelList(style.Id, true).GetPanelDatas();
        for (const auto& [slot, skill] : ClientSkillData::GetSkillList(style.Id, spirit, panels, false, false))
            for (const auto& element : skill.SkillElementDatas)
                for (const MstAttributionEnum attribution : element.GetAttributions())
                    if (std::ranges::find(strengthened, attribution) != strengthened.end())
                        return true;
        return false;
    }

    // Each place that the party's spirit protects gets somebody who has something of it.
    void MoveToProtectedPlaces()
    {
        // Places already given to somebody for a protection. Whoever stands in one can't be picked
        // for a later protection and so isn't drawn away by it.
        List<MstPartyUnitPositionEnum> taken;
        const auto isTaken = [&](MstPartyUnitPositionEnum place)
        { return std::ranges::find(taken, place) != taken.end(); };
        for (const auto& protection : ProtectionOf(FindSpirit(_result.MainSpiritUniqueIdx)))
        {
            // A protection that names neither an element nor a weapon category gives nothing to
            // choose a member by.
            if (protection->Id <= 0
                || (protection->TargetMagicAttributionId < 1 && protection->TargetWeaponCategoryId < 1))
                continue;
            const auto fits = [&](const auto& unit)
            {
                const auto style = _master.Get<MstPlayerStyleRecord>().Get(unit->StyleId);
                if (!style || isTaken(unit->PositionIdx))
                    return false;
                // If an element is named, it decides alone; the weapon category counts only
                // without one.
                if (protection->TargetMagicAttributionId < 1)
                    return WeaponCategoryOf(*style) == protection->TargetWeaponCategoryId;
                return std::ranges::any_of(GetMagicAttributions(style, _master), [&](const auto& element)
                    { return element && element->Id == protection->TargetMagicAttributionId; });
            };
            // Units stand in the order in which they were placed, so with several that fit, the
            // one placed first gets the spot.
            const auto found = std::ranges::find_if(_result.Units, fits);
            if (found == _result.Units.end())
                continue;
            // Kept first, because the two change places: with the member at 5 and the protected
            // place 2, whoever is at 2 goes to 5, then the member goes to 2. If nobody is at 2,
            // place 5 just becomes empty.
            const MstPartyUnitPositionEnum from = (*found)->PositionIdx;
            for (const auto& other : _result.Units)
                if (other->PositionIdx == protection->UnitPos)
                    other->PositionIdx = from;
            (*found)->PositionIdx = protection->UnitPos;
            taken.push_back(protection->UnitPos);
        }
    }

    // A second round on looser terms: any accessory will do, and a spirit only has to bless the
    // style. Units are served in the order in which they were placed, so when pieces run short the
    // later ones go without.
    void ShareOutTheRest()
    {
        for (const auto& unit : _result.Units)
        {
            const auto style = _master.Get<MstPlayerStyleRecord>().Get(unit->StyleId);
            if (_param.IsTarget(Mode::Accessory) && unit->AccessoryUniqueIdx < 1)
                Wear(_accessories, _accessories, unit->AccessoryUniqueIdx, [](const auto&) { return true; });
            if (style && _param.IsTarget(Mode::SpiritBlessing) && unit->SpiritUniqueIdx < 1)
                Wear(_spirits, _spirits, unit->SpiritUniqueIdx,
                    [&](const auto& spirit) { return IsBlessedBy(*style, spirit); });
        }
    }

    const PartyAutoEdit::Setting& _setting;
    const AutoEditParam& _param;
    const MasterdataAccessor& _master;
    // Members are initialised in the order of their declaration, so this has to stay below _param,
    // which its constructor is given.
    const AutoGear _gear;
    List<int64_t> _bonusStyles;
    List<MstAttributionEnum> _recommended;
    // This list and the next two hold what is still free: Wear takes out each piece that it gives
    // to a member.
    List<Ref<WeaponData>> _weapons;
    List<Ref<SpiritData>> _spirits;
    List<Ref<AccessoryData>> _accessories;
    PartyAutoEdit::Result _result;
};

} // namespace

// Gives nothing without a party to start from or without a hub. The test has to come first, as the
// Builder's constructor reads CurrentParty unchecked.
std::optional<PartyAutoEdit::Result> PartyAutoEdit::Run(const Setting& setting)
{
    if (!setting.CurrentParty || !Hub())
        return std::nullopt;
    ClearWeaponMightDec();
    // The Builder is gone at the end of this statement, while the setting belongs to the caller,
    // so the references in it hold for the whole run.
    return Builder(setting).Run();
}

} // namespace App
