/*
 * Decides whether a filter hides one thing of a list, and whether a wish for event bonuses makes
 * sense at the moment. IsFiltering wraps the thing in a Traits object, which looks up its master
 * records once and then works out values for each criterion on request. Fails compares those
 * values with the wanted ones. The list's filter mode travels with the thing and changes which
 * skills, abilities and protections are counted. The event functions at the end answer from a
 * season challenge quest or from the serial events that can be played now, in step with
 * HasEventBonus.
 */
#include "kit/lists/FilterTest.hpp"

#include "data/queries/ability/AbilityPanelUtil.hpp"
#include "data/queries/ability/MstAbilityElementRecordExtensions.hpp"
#include "data/queries/ability/MstAbilityRecordExtensions.hpp"
#include "data/queries/attribution/MstAttributionEnumExtensions.hpp"
#include "data/queries/chara/MstCharaRecordExtensions.hpp"
#include "data/queries/gear/MstAccessoryRecordExtensions.hpp"
#include "data/queries/gear/MstSpiritRecordExtensions.hpp"
#include "data/queries/style/MstPlayerStyleRecordExtensions.hpp"
#include "data/queries/user/PartyEquipExtensions.hpp"
#include "data/queries/user/UserAccessoryDataExtensions.hpp"
#include "data/queries/user/UserSpiritDataExtensions.hpp"
#include "data/queries/user/UserStyleDataExtensions.hpp"
#include "data/queries/user/UserWeaponDataExtensions.hpp"
#include "data/queries/weapon/MstWeaponRecordExtensions.hpp"
#include "data/rules/spirit/SpiritGrowth.hpp"
#include "data/rules/weapon/WeaponGrowth.hpp"
#include "hub/event/EventWindows.hpp"
#include "records/master/ability.hpp"
#include "records/master/battle.hpp"
#include "records/master/item.hpp"
#include "records/master/magic_stone.hpp"
#include "records/master/map.hpp"
#include "records/master/player_style.hpp"
#include "records/master/skill.hpp"
#include "records/master/spirit.hpp"
#include "records/master/weapon.hpp"

#include <algorithm>

namespace App
{

namespace
{

// All that a criterion may ask of one thing. What is missing gives no values, and nothing can be found among them.
class Traits
{
public:
    // Looks up the record of the one thing that is set; if several were, the first in this order
    // would win. Records of the other kinds stay null, and the methods below use that to tell what
    // they deal with. Only a reference to the setting is kept, so it must outlive this object.
    explicit Traits(const FilterCheckSetting& setting) : _it(setting), _master(Master())
    {
        if (_it.Style)
            _style = _master.Get<MstPlayerStyleRecord>().Get(_it.Style->StyleId);
        else if (_it.Weapon)
            _weapon = GetWeaponRecord(_it.Weapon, _master);
        else if (_it.Spirit)
            _spirit = GetSpiritRecord(_it.Spirit, _master);
        else if (_it.Accessory)
            _accessory = GetAccessoryRecord(_it.Accessory, _master);
        else if (_it.MagicStone)
            _stone = GetMagicStoneRecord(_it.MagicStone, _master);
        if (_spirit)
            _blessing = _master.Get<MstSpiritBlessingRecord>().Get(_spirit->BlessingId);
        // Protections are gathered only in the protection mode. In other modes the list stays
        // empty, so the loops in ElementIds and WeaponCategories add nothing from it.
        if (_spirit && IsProtection())
            for (const auto& row : GetProtection(_spirit, _master))
                _protections.push_back(row);
    }

    using Attributions = List<MstAttributionEnum>;

    // A style or a weapon gives exactly one entry, None if the element isn't known. A spirit can
    // give several: its blessing's target and the targets of its protections. Accessories and
    // magic stones give none, so a filter that asks for an element hides them.
    Attributions ElementIds() const
    {
        if (_it.Style)
            return {AttributionOf(GetMagicAttribution(_style, _master))};
        if (_it.Weapon)
            return {_weapon ? ElementOf(_weapon->Attribution) : MstAttributionEnum::None};
        Attributions elements;
        if (_it.Spirit && IsFilterModeSpirit(_it.FilterMode))
            elements.push_back(_blessing ? ElementOf(_blessing->TargetMagicAttributionId) : MstAttributionEnum::None);
        // An id under 1 names no target element, so it is skipped rather than looked up.
        for (const auto& protection : _protections)
            if (protection->TargetMagicAttributionId >= 1)
                elements.push_back(ElementOf(protection->TargetMagicAttributionId));
        return elements;
    }

    List<int64_t> WeaponCategories() const
    {
        if (_it.Style)
            return {_style ? FieldOf(GetWeaponCategory(_master, _style->Id), &MstWeaponCategoryRecord::Id) : 0};
        if (_it.Weapon)
            return {FieldOf(_weapon, &MstWeaponRecord::CategoryId)};
        List<int64_t> categories;
        if (_it.Spirit && IsFilterModeSpirit(_it.FilterMode))
            categories.push_back(FieldOf(_blessing, &MstSpiritBlessingRecord::TargetWeaponCategoryId));
        // Ids under 1 may get in here, unlike in ElementIds; IsFiltering strips them before it
        // compares.
        for (const auto& protection : _protections)
            categories.push_back(protection->TargetWeaponCategoryId);
        return categories;
    }

    int64_t Rarity() const
    {
        // A spirit's rarity is worked out from the owned spirit, not read from its record as for
        // the others.
        if (_spirit)
            return CalcRarity(_it.Spirit, _master);
        // The sum relies on a missing record counting as 0: an accessory of rarity 4 gives 0 + 4 +
        // 0 = 4.
        return FieldOf(_weapon, &MstWeaponRecord::RarityId) + FieldOf(_accessory, &MstAccessoryRecord::RarityId)
            + FieldOf(_stone, &MstMagicStoneRecord::RarityId); // at most one of them is there
    }
    MstPlayerRoleEnum Role() const { return _style ? _style->Role : MstPlayerRoleEnum::None; }

    // ---- what it does

    List<int64_t> SkillCategories() const
    {
        List<int64_t> categories;
        if (_style)
            for (const auto& [slot, skill] : Skills())
                categories.push_back(CategoryOf(*skill.SkillRecord));
        return categories;
    }
    List<int64_t> ChangedSkillCategories() const // by the spirit that brings others
    {
        List<int64_t> categories;
        // An evolution whose skill has no record is passed over. In the edit modes Evolutions has
        // already removed the steps not yet reached.
        for (const auto& evolution : Evolutions())
            if (const auto skill = _master.Get<MstSkillRecord>().Get(evolution->SkillId))
                categories.push_back(CategoryOf(*skill));
        return categories;
    }

    // Categories come from three sources. Abilities covers styles and protecting spirits, a magic
    // stone has a single ability element, and the remaining gear is judged by its effects.
    List<int64_t> AbilityCategories() const
    {
        List<int64_t> categories;
        const auto add = [&](const Ref<const MstAbilityCategoryRecord>& category)
        {
            if (category)
                categories.push_back(category->Id);
        };
        for (const auto& ability : Abilities())
            add(GetAbilityCategoryRecord(ability, _master));
        if (_stone)
            add(GetAbilityCategoryRecord(GetAbilityElement(_stone, _master), _master));
        else if (!_style && !IsProtection())
            for (const auto& effect : Effects())
                add(GetAbilityCategoryRecord(effect, _master));
        return categories;
    }

    // Joins the attributions of passive effects with those of skill elements. Only a style has
    // skills here, so for gear the second part adds nothing. Duplicates do no harm, since Fails
    // needs just one match.
    Attributions EffectAttributions() const
    {
        Attributions all;
        const auto add = [&all](const Attributions& some) { all.insert(all.end(), some.begin(), some.end()); };
        for (const auto& effect : Effects())
            add(GetAttributions(effect, _master));
        ForEachSkillElement([&](const SkillElementData& element) { add(element.GetAttributions()); });
        return all;
    }
    List<MstStatusAilmentEnum> Ailments() const
    {
        List<MstStatusAilmentEnum> ailments;
        for (const auto& effect : Effects())
            ailments.push_back(effect->StatusAilment);
        ForEachSkillElement(
            [&](const SkillElementData& element)
            {
                if (element.StatusAilment() != MstStatusAilmentEnum::None)
                    ailments.push_back(element.StatusAilment());
            });
        return ailments;
    }
    // The species stands in the condition tied to an effect or a skill element, not in the element
    // itself. Without a condition record nothing is added.
    List<int64_t> Species() const // against whom
    {
        List<int64_t> species;
        for (const auto& effect : Effects())
            if (const auto condition = _master.Get<MstAbilityConditionRecord>().Get(effect->ConditionId))
                species.push_back(condition->SpeciesId);
        ForEachSkillElement(
            [&](const SkillElementData& element)
            {
                const auto row = element.GetSkillElementRecord();
                // A skill element may have no record of its own, so the row is tested before its
                // condition is looked up.
                if (const auto condition = row ? _master.Get<MstSkillConditionRecord>().Get(row->ConditionId) : nullptr)
                    species.push_back(condition->SpeciesId);
            });
        return species;
    }

    // ---- what it gives

    List<int64_t> WorldLayers() const
    {
        List<int64_t> layers;
        // A style counts for the layer in which its character is the key one. If there is no such
        // layer, the entry is an id that IsFiltering strips when under 1.
        if (const auto chara = _style ? GetChara(_master, _style->Id) : nullptr)
            layers.push_back(FieldOf(GetKeyCharacterWorldLayer(chara, _master), &MstWorldLayerRecord::Id));
        // A weapon can count for several layers, one for each record of its place bonus.
        if (_weapon)
            for (const auto& layer : GetWorldLayerRecords(GetPlaceBonusRecord(_weapon, _master), _master))
                layers.push_back(layer->Id);
        return layers;
    }
    List<MstCharaStatusTypeEnum> StatusParams() const
    {
        List<MstCharaStatusTypeEnum> params;
        if (_blessing)
            AddStatusUps(params, _blessing->StatusUpId);
        // There is one entry for attack and one for defense, with None where the accessory gives
        // nothing: Atk 12 and Def 0 become Attack and None.
        if (_accessory)
            params = {_accessory->Atk > 0 ? MstCharaStatusTypeEnum::Attack : MstCharaStatusTypeEnum::None,
                _accessory->Def > 0 ? MstCharaStatusTypeEnum::Defense : MstCharaStatusTypeEnum::None};
        return params;
    }
    List<MstCharaStatusTypeEnum> ProtectionStatusParams() const
    {
        List<MstCharaStatusTypeEnum> params;
        // Reads the protections afresh instead of using _protections, which is filled in the
        // protection mode alone. This way the criterion also works for spirits in other modes.
        if (_spirit)
            for (const auto& protection : GetProtection(_spirit, _master))
                AddStatusUps(params, protection->StatusUpId);
        return params;
    }

    // ---- where it is now

    bool IsLimitBreakable() const
    {
        // Only weapons and spirits can be limit broken; a style, an accessory or a stone gives
        // false.
        return _it.Weapon ? App::IsLimitBreakable(_it.Weapon) : _it.Spirit && App::IsLimitBreakable(_it.Spirit);
    }
    bool IsInUse() const
    {
        // The normal party and the rescue party count at any time. The parties of the two events
        // count only while their event can be played, so an old line-up doesn't mark a style as in
        // use. Without event times, neither event party counts.
        if (_it.Style)
            return IsInParty(_it.Style)
                || (IsPlayable(MstEventTypeEnum::WallDefense) && IsInWallDefenseParty(_it.Style))
                || (IsPlayable(MstEventTypeEnum::SeasonChallenge) && IsInSeasonChallengeParty(_it.Style))
                || IsInRescueParty(_it.Style);
        if (_it.Weapon)
            return IsEquip(_it.Weapon, _it.EventTimeInfoList);
        if (_it.Spirit)
            return IsEquip(_it.Spirit, _it.EventTimeInfoList);
        return _it.Accessory && IsEquip(_it.Accessory, _it.EventTimeInfoList);
    }
    // Has two ways to an answer. In a playable season challenge the given quest alone decides;
    // otherwise all serial events that can be played now are asked, and one that lists the thing
    // is enough.
    bool HasEventBonus() const
    {
        const bool isStyle = _it.Style && IsFilterModeChara(_it.FilterMode);
        if (_it.EventTypeEnum == MstEventTypeEnum::SeasonChallenge && IsPlayable(MstEventTypeEnum::SeasonChallenge))
        {
            // QuestInfo is read without a test, so whoever sets SeasonChallenge and passes event
            // times must pass the quest too.
            const PartyEditQuestInfo& quest = *_it.QuestInfo;
            if (isStyle)
                return IsListed(quest.GetEventBonusStyleId(), _it.Style->StyleId);
            if (_it.Spirit && IsFilterModeSpirit(_it.FilterMode))
                return IsListed(quest.GetEventBonusSpiritId(), _it.Spirit->SpiritId);
            // Reached by whatever the two tests above didn't take. Only an accessory in an
            // accessory list is checked; the rest, weapons for example, counts as having the bonus
            // and stays visible.
            return !_it.Accessory || _it.FilterMode != FilterMode::Accessory
                || IsListed(quest.GetEventBonusAccessoryId(), _it.Accessory->AccessoryId);
        }
        const auto quests = EventWindows::GetPlayableSerialEventQuestInfoList();
        // With no serial event to play, everything passes, so a wish that was kept can't empty the
        // list. Once there is one, only styles and spirits in a fitting mode can match.
        return quests.empty()
            || std::ranges::any_of(quests,
                [&](const PartyEditQuestInfo& quest)
                {
                    return quest.IsExistEventBonus()
                        && ((isStyle && IsListed(quest.GetEventBonusStyleId(), _it.Style->StyleId))
                            || (_it.Spirit && IsFilterModeAllSpirit(_it.FilterMode)
                                && IsListed(quest.GetEventBonusSpiritId(), _it.Spirit->SpiritId)));
                });
    }

private:
    bool IsProtection() const { return _it.FilterMode == FilterMode::ProtectionSpirit; }
    bool IsEdited() const // then only what the player has reached counts
    {
        return _it.FilterMode == FilterMode::EditCharacter || _it.FilterMode == FilterMode::EditSpirit;
    }
    bool IsPlayable(MstEventTypeEnum eventType) const
    {
        return _it.EventTimeInfoList && _it.EventTimeInfoList->GetPlayable(eventType);
    }
    static MstAttributionEnum AttributionOf(const Ref<const MstMagicAttributionRecord>& element)
    {
        return element ? element->Attribution : MstAttributionEnum::None;
    }
    MstAttributionEnum ElementOf(int64_t magicAttributionId) const
    {
        return AttributionOf(_master.Get<MstMagicAttributionRecord>().Get(magicAttributionId));
    }
    // A skill has no category of its own; it is found through the skill's container key.
    int64_t CategoryOf(const MstSkillRecord& skill) const
    {
        return FieldOf(_master.Get<MstSkillContainerKeyRecord>().Get(skill.ContainerKeyId),
            &MstSkillContainerKeyRecord::CategoryId);
    }

    // Needs a style record: both callers test _style before they come here. The edit modes build
    // the list in another way than the rest, so the same style can pass in one list and be hidden
    // in another.
    ClientSkillData::SkillList Skills() const
    {
        return IsEdited() ? GetSkillRecordList(_style, nullptr, {}, false, false, _master)
                          : GetDefaultSkillRecordList(_style, _master);
    }
    // Calls f for each element of each skill of a style, and does nothing for other things, so
    // callers needn't test what they hold.
    template <class F>
    void ForEachSkillElement(F f) const
    {
        if (_style)
            for (const auto& [slot, skill] : Skills())
                for (const SkillElementData& element : skill.SkillElementDatas)
                    f(element);
    }

    List<Ref<const MstSpiritEvolutionRecord>> Evolutions() const
    {
        auto evolutions = GetEvolutionRecord(_spirit, _master);
        // In the edit modes steps beyond the spirit's evolution count are dropped: with a count of
        // 2, steps 1 and 2 stay and step 3 goes.
        if (IsEdited())
            std::erase_if(evolutions, [&](const auto& row) { return row->Step > _it.Spirit->EvolutionCnt; });
        return evolutions;
    }

    List<Ref<const MstAbilityRecord>> Abilities() const // of a style, and of a spirit that protects
    {
        if (_style)
            return IsEdited() ? AbilityPanelUtil::GetAbilityList(_style, {}, _master)
                              : GetAllAbilityList(_style, _master);
        if (_spirit && IsProtection())
            return GetProtectionAbilityList(_it.Spirit, _master);
        return {};
    }
    // Gear answers directly from its own elements. A style and a protecting spirit fall through to
    // the end, where their abilities are expanded into elements and null ones are left out. A
    // magic stone gets an empty list; AbilityCategories handles it apart.
    List<Ref<const MstAbilityElementRecord>> Effects() const
    {
        if (_weapon)
            return GetAbilityElementRecords(_it.Weapon, _master);
        if (_spirit && !IsProtection())
            return GetAbilityElementList(_it.Spirit, _master, !IsEdited());
        if (_accessory)
            return GetAbilityElementRecords(_accessory, _master);
        List<Ref<const MstAbilityElementRecord>> effects;
        for (const auto& ability : Abilities())
            for (const auto& element : GetAbilityElementList(ability, _master))
                if (element)
                    effects.push_back(element);
        return effects;
    }
    // An id under 1 means no status gain. Otherwise the id stands for a group of rows, so one
    // blessing or protection can add several params.
    void AddStatusUps(List<MstCharaStatusTypeEnum>& params, int64_t statusUpId) const
    {
        if (statusUpId >= 1)
            for (const auto& row : _master.Get<MstSpiritStatusUpRecord>().Each(statusUpId))
                params.push_back(row.TargetParam);
    }

    const FilterCheckSetting& _it;
    const MasterdataAccessor& _master;
    Ref<const MstPlayerStyleRecord> _style;
    Ref<const MstWeaponRecord> _weapon;
    Ref<const MstSpiritRecord> _spirit;
    Ref<const MstSpiritBlessingRecord> _blessing;
    List<Ref<const MstSpiritProtectionRecord>> _protections; // only where they count
    Ref<const MstAccessoryRecord> _accessory;
    Ref<const MstMagicStoneRecord> _stone;
};

// An empty list of the filter lets everything through, and asks for no values.
template <class T, class Values>
bool Fails(const List<T>& wanted, Values values)
{
    // The values come as a callable, so nothing is computed for a criterion the player left open.
    // One match is enough: with 3 and 5 wanted, the values 1 and 5 pass, while 1 alone or no
    // values at all fail.
    return !wanted.empty()
        && std::ranges::none_of(
            values(), [&](const T& value) { return std::ranges::find(wanted, value) != wanted.end(); });
}

// Gives an empty list for None and Weapon, which have no bonus list in a quest.
List<int64_t> GetEventBonusIds(FilterParam::CheckEventFilterType type, const PartyEditQuestInfo& quest)
{
    using enum FilterParam::CheckEventFilterType;
    switch (type)
    {
    case Character: return quest.GetEventBonusStyleId();
    case Spirit: return quest.GetEventBonusSpiritId();
    case Accessory: return quest.GetEventBonusAccessoryId();
    default: return {};
    }
}

} // namespace

// The thing must satisfy every criterion that is set, but within one criterion any of the wanted
// values will do. The first that fails ends the test, so later ones aren't evaluated.
bool IsFiltering(const FilterParam& filter, const FilterCheckSetting& setting)
{
    const Traits it(setting);
    const auto elements = [&]
    {
        auto values = it.ElementIds();
        std::erase_if(values, IsPhysicsAttribution); // kinds of blow are no element
        return values;
    };
    const auto weaponCategories = [&]
    {
        auto values = it.WeaponCategories();
        // An id under 1 means no category. It is removed so that it can't be taken for a match.
        std::erase_if(values, [](int64_t id) { return id < 1; });
        return values;
    };
    const auto layers = [&]
    {
        auto values = it.WorldLayers();
        std::erase_if(values, [](int64_t id) { return id < 1; });
        return values;
    };
    return Fails(filter.AttributionList, elements) || Fails(filter.WeaponCategoryList, weaponCategories)
        || Fails(filter.RarityList, [&] { return List<int64_t>{it.Rarity()}; })
        || Fails(filter.RoleList, [&] { return List<MstPlayerRoleEnum>{it.Role()}; })
        || Fails(filter.SkillCategoryList, [&] { return it.SkillCategories(); })
        || Fails(filter.AbilityCategoryList, [&] { return it.AbilityCategories(); })
        || Fails(filter.SkillAbilityAttributionList, [&] { return it.EffectAttributions(); })
        || Fails(filter.StatusAilmentList, [&] { return it.Ailments(); })
        || Fails(filter.SpeciesList, [&] { return it.Species(); })
        || (filter.IsLimitBreakable && !it.IsLimitBreakable()) || (filter.IsEdit && !it.IsInUse())
        || (filter.IsEventBonus && !it.HasEventBonus()) || Fails(filter.WorldLayerList, layers)
        || Fails(filter.StatusParamList, [&] { return it.StatusParams(); })
        || Fails(filter.ProtectionStatusParamList, [&] { return it.ProtectionStatusParams(); })
        || Fails(filter.SkillChangeCategoryList, [&] { return it.ChangedSkillCategories(); });
}

bool IsEventBonusOffered(FilterParam::CheckEventFilterType type, const PartyEditQuestInfo* quest)
{
    // In a season challenge only that quest's own list counts; serial events running at the same
    // time are not asked.
    if (quest && quest->EventType == MstEventTypeEnum::SeasonChallenge)
        return !GetEventBonusIds(type, *quest).empty();
    // Serial events give no bonus for accessories here, in line with HasEventBonus, which checks
    // only styles and spirits there.
    return type != FilterParam::CheckEventFilterType::Accessory
        && std::ranges::any_of(EventWindows::GetPlayableSerialEventQuestInfoList(),
            [type](const PartyEditQuestInfo& event) { return !GetEventBonusIds(type, event).empty(); });
}

void UpdateIsEventBonus(FilterParam* param, FilterParam::CheckEventFilterType type, MstEventTypeEnum eventType,
    const PartyEditQuestInfo* quest)
{
    using enum FilterParam::CheckEventFilterType;
    // Past this point the flag is set, so the function can only keep it or clear it, never switch
    // it on.
    if (!param || !param->IsEventBonus)
        return;
    // None and Weapon keep the wish during a playable season challenge although they have no bonus
    // list, because HasEventBonus lets weapons pass there. The other types need a quest with at
    // least one id for them.
    if (eventType == MstEventTypeEnum::SeasonChallenge
        && EventWindows::GetEventTimeInfoList(true).GetPlayable(MstEventTypeEnum::SeasonChallenge))
        param->IsEventBonus = type == None || type == Weapon || (quest && !GetEventBonusIds(type, *quest).empty());
    else
        param->IsEventBonus = IsEventBonusOffered(type, nullptr);
}

bool IsListed(const List<int64_t>& ids, int64_t id) { return id > 0 && std::ranges::find(ids, id) != ids.end(); }

} // namespace App
