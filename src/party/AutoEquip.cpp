/*
 * Chooses a weapon, a spirit and an accessory for one style by trying them on and comparing the
 * resulting might. AutoGear delivers the candidates in order of preference, and Fitting::Choose
 * measures a limited number of them. Fitting remembers what it chose in _worn, so the order of the
 * calls matters: the spirit is judged together with the new weapon, and the accessory with both.
 * Nothing is written to the party; the caller receives the pieces and puts them on.
 */
#include "party/AutoEquip.hpp"

#include "data/queries/style/MstPlayerStyleRecordExtensions.hpp"
#include "data/queries/user/UserSpiritDataExtensions.hpp"
#include "data/queries/user/UserWeaponDataExtensions.hpp"
#include "hub/party/CharacterParameter.hpp"
#include "records/master/battle.hpp"
#include "records/master/player_style.hpp"
#include "records/master/weapon.hpp"

#include <tuple>

namespace App
{

namespace
{

using Param = AutoEditParam;

constexpr int MaxTrials = 30; // each of them works out everything that the member is capable of

class Fitting
{
public:
    Fitting(const Ref<const MstPlayerStyleRecord>& style, const PartyData* party) : _style(style), _party(party) {}

    // The piece that makes the style strongest; of two equal ones the weapon with more abilities. It is worn from then
    // on.
    template <class T>
    Ref<T> Choose(const List<Ref<T>>& pieces, int64_t PartyUnitData::* slot)
    {
        Ref<T> best;
        // Starting at -1 lets a piece with a might of 0 win over having none. best stays null only
        // when no piece was tried.
        std::tuple<int64_t, size_t> bestMight{-1, 0};
        int trials = 0;
        for (const auto& piece : pieces)
        {
            const auto wearer = IsEquipParty(piece, _party);
            // A piece worn by another style of this party is skipped without using up a trial; one
            // that this style wears itself is allowed. Since the pieces arrive best first, the
            // limit cuts off the weak end of the list.
            if ((wearer && *wearer && *wearer != _style->Id) || trials == MaxTrials)
                continue;
            ++trials;
            _worn.*slot = piece->UniqueIdx;
            const CharacterParameter trial(
                _style->CharaId, _style->Id, _worn.WeaponUniqueIdx, _worn.SpiritUniqueIdx, _worn.AccessoryUniqueIdx);
            const std::tuple might(trial.GetStatusParam().Might(), GetAllElementIds(trial.GetWeaponData()).size());
            // Tuples compare might first, then the number of abilities: 500 with 3 abilities beats
            // 500 with 2, but loses to 501 with none. On a full tie the earlier piece stays, so
            // the order from AutoGear decides.
            if (might > bestMight)
            {
                best = piece;
                bestMight = might;
            }
        }
        // The slot still holds the last piece tried, so the winner has to be put back before the
        // next slot is judged, or 0 if there was none.
        _worn.*slot = best ? best->UniqueIdx : 0;
        return best;
    }

private:
    Ref<const MstPlayerStyleRecord> _style;
    const PartyData* _party;
    PartyUnitData _worn;
};

// The style's kind of weapon; of the elements that are asked for, if there is one.
List<Ref<WeaponData>> WeaponsFor(
    const MstPlayerStyleRecord& style, List<Ref<WeaponData>> weapons, const List<MstAttributionEnum>& attributions)
{
    const MasterdataAccessor& master = Master();
    const auto category = GetWeaponCategory(master, style.Id);
    const auto rowOf = [&](const auto& weapon) { return master.Get<MstWeaponRecord>().Get(weapon->WeaponId); };
    std::erase_if(weapons, [&](const auto& weapon)
        { return !category || rowOf(weapon)->CategoryId != category->Id || !IsCanEquip(weapon, style.Id); });
    const auto isWanted = [&](const auto& weapon)
    {
        const auto element = master.Get<MstMagicAttributionRecord>().Get(rowOf(weapon)->Attribution);
        return element && std::ranges::find(attributions, element->Attribution) != attributions.end();
    };
    // The wish for an element narrows the choice only if some usable weapon meets it. With no
    // match, or with no elements asked for, the usable weapons remain as they are.
    if (std::ranges::any_of(weapons, isWanted))
        std::erase_if(weapons, [&](const auto& weapon) { return !isWanted(weapon); });
    return weapons;
}

} // namespace

AutoEquipData AutoEquip(const Ref<PlayerStyleData>& style, const AutoEditParam& param, const PartyData* party,
    const Parties& partys, const MightSetting* mightSetting, const PartyEditQuestInfo* quest)
{
    const auto row = style ? Master().Get<MstPlayerStyleRecord>().Get(style->StyleId) : nullptr;
    if (!row || !GetChara(Master(), row->Id))
        return {};
    ClearWeaponMightDec();
    // gear keeps references to param and partys, so it must not outlive this call.
    const AutoGear gear(param, mightSetting, quest, party ? party->PartyNo : 0, partys);
    Fitting fitting(row, party);
    AutoEquipData chosen{.Style = style};
    if (param.IsTarget(Param::AutoEquipMode::Weapon))
        chosen.Weapon =
            fitting.Choose(WeaponsFor(*row, gear.Weapons(), param.Attributions), &PartyUnitData::WeaponUniqueIdx);
    if (param.IsTarget(Param::AutoEquipMode::Spirit))
    {
        auto spirits = gear.Spirits();
        // Spirits that don't suit the style have to go before Preferred is asked. Otherwise a
        // bonus spirit the style can't use would push out the usable ones, and nothing would be
        // left to choose.
        std::erase_if(spirits, [&](const auto& spirit) { return !IsTarget(spirit, style, Master()); });
        chosen.Spirit = fitting.Choose(gear.Preferred(spirits), &PartyUnitData::SpiritUniqueIdx);
    }
    // Both lists must allow accessories. Where the player was asked about just one of them, the
    // other is empty and lets them pass.
    if (param.IsTarget(Param::AutoEquipMode::Accessory) && param.IsTarget(Param::AutoEditMode::Accessory))
        chosen.Accessory = fitting.Choose(gear.Preferred(gear.Accessories()), &PartyUnitData::AccessoryUniqueIdx);
    return chosen;
}

} // namespace App
