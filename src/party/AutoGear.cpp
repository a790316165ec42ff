/*
 * Collects the player's weapons, spirits and accessories and sorts them so that the most promising
 * come first. Each list is filtered for existing pieces and, if the player wishes, for those that
 * other parties leave free; then SortDescending orders it by a key of its own. Preferred can
 * afterwards narrow spirits or accessories to those with an event bonus. The order matters to
 * AutoEquip, which tries a limited number from the front.
 */
#include "party/AutoGear.hpp"

#include "data/queries/user/UserAccessoryDataExtensions.hpp"
#include "data/queries/user/UserSpiritDataExtensions.hpp"
#include "data/queries/user/UserWeaponDataExtensions.hpp"
#include "hub/HubBase.hpp"
#include "kit/lists/FilterTest.hpp"
#include "records/user/user_data.hpp"

#include <tuple>

namespace App
{

namespace
{

template <class T, class Key>
void SortDescending(List<Ref<T>>& pieces, Key key) // whose value is worked out once for each
{
    // The keys are stored beside the pieces because working out a might inside the comparison
    // would repeat it many times. The call in decltype isn't evaluated, so an empty list is fine
    // here.
    std::vector<std::pair<decltype(key(*pieces.front())), Ref<T>>> keyed;
    for (const auto& piece : pieces)
        keyed.push_back({key(*piece), piece});
    // The sort is stable: pieces with equal keys keep the order they have in the user data.
    std::ranges::stable_sort(keyed, [](const auto& a, const auto& b) { return a.first > b.first; });
    for (size_t i = 0; i < pieces.size(); ++i)
        pieces[i] = keyed[i].second;
}

template <class T>
List<Ref<T>> OnlyListed(const List<Ref<T>>& pieces, const List<int64_t>& ids, int64_t T::* id)
{
    List<Ref<T>> listed = pieces;
    std::erase_if(listed, [&](const auto& piece) { return !IsListed(ids, piece.get()->*id); });
    // If no piece is listed, the full list comes back, so a preference alone can't leave a member
    // without gear.
    return listed.empty() ? pieces : listed;
}

} // namespace

template <class T>
bool AutoGear::IsFree(const Ref<T>& piece) const
{
    return !_param.IsTargetParty() || !IsEquipOtherParty(piece, _partyNo, _partys);
}

List<Ref<WeaponData>> AutoGear::Weapons() const
{
    auto weapons = List<Ref<WeaponData>>::Empty();
    for (const auto& weapon : Hub()->User().Weapons)
        if (IsValid(weapon) && IsFree(weapon))
            weapons.push_back(weapon);
    SortDescending(weapons, [this](const WeaponData& weapon)
        { return int64_t(GetMight(&weapon, Master(), _param.WorldLayers, _mightSetting)); });
    return weapons;
}

List<Ref<SpiritData>> AutoGear::Spirits() const
{
    auto spirits = List<Ref<SpiritData>>::Empty();
    for (const auto& spirit : Hub()->User().Spirits)
        if (spirit->SpiritId > 0 && IsFree(spirit))
            spirits.push_back(spirit);
    // _quest is null unless an event priority was chosen, and then no bonus ids are collected.
    const List<int64_t> bonus = _quest ? _quest->GetEventBonusSpiritId() : List<int64_t>();
    SortDescending(spirits,
        [&](const SpiritData& spirit) -> std::tuple<bool, int64_t, int32_t>
        {
            // The leading bool puts bonus spirits before the others, whatever their might: {true,
            // 0, 0} sorts ahead of {false, 9000, 5}. Among themselves they are ranked by
            // LimitBreakCnt; the others by might, then by EvolutionCnt.
            if (IsListed(bonus, spirit.SpiritId))
                return {true, spirit.LimitBreakCnt, 0};
            return {false, int64_t(GetMight(&spirit)), spirit.EvolutionCnt};
        });
    return spirits;
}

List<Ref<AccessoryData>> AutoGear::Accessories() const
{
    auto accessories = List<Ref<AccessoryData>>::Empty();
    for (const auto& accessory : Hub()->User().Accessorys)
        if (accessory->AccessoryId > 0 && IsFree(accessory))
            accessories.push_back(accessory);
    const List<int64_t> bonus = _quest ? _quest->GetEventBonusAccessoryId() : List<int64_t>();
    SortDescending(accessories, [&](const AccessoryData& accessory)
        { return std::tuple(IsListed(bonus, accessory.AccessoryId), GetAttack(&accessory) + GetDefense(&accessory)); });
    return accessories;
}

List<Ref<SpiritData>> AutoGear::Preferred(const List<Ref<SpiritData>>& spirits) const
{
    return _quest ? OnlyListed(spirits, _quest->GetEventBonusSpiritId(), &SpiritData::SpiritId) : spirits;
}

List<Ref<AccessoryData>> AutoGear::Preferred(const List<Ref<AccessoryData>>& accessories) const
{
    return _quest ? OnlyListed(accessories, _quest->GetEventBonusAccessoryId(), &AccessoryData::AccessoryId)
                  : accessories;
}

} // namespace App
