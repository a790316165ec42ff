/*
 * Builds rows of filter buttons for one kind of list and turns what the player marks back into a
 * filter. Initialize makes a row for each criterion of the mode that has something to offer, marks
 * it from the filter held so far and keeps criterion and row together. GetFilterParam walks the
 * same pairs to collect the marked ids, so GetValues and SetValues must treat a criterion alike.
 * The helpers at the top choose titles, names and button styles by criterion.
 */
#include "kit/lists/FilterDialogContent.hpp"

#include "core/Message.hpp"
#include "data/queries/chara/MstCharaRecordExtensions.hpp"
#include "data/queries/skill/MstStatusAilmentEnumExtensions.hpp"
#include "data/queries/style/MstPlayerStyleRecordExtensions.hpp"
#include "hub/map/StoryMaps.hpp"
#include "kit/lists/FilterTest.hpp"
#include "records/master/ability.hpp"
#include "records/master/chara.hpp"
#include "records/master/message_ids.hpp"
#include "records/master/skill.hpp"
#include "records/master/weapon.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(FilterDialogContent)

namespace
{

using Criterion = FilterParam::FilterType;
using SetType = SortFilterButtonSet::SetType;

// The mode changes the wording of some titles. Protection is tested before spirit, so its wording
// wins wherever both tests hold. A criterion without a case gets an empty title.
std::string GetTitle(FilterMode mode, Criterion criterion)
{
    const bool isProtection = mode == FilterMode::ProtectionSpirit, isSpirit = IsFilterModeSpirit(mode);
    const auto get = [](MstMessageTypeEnum message) { return Message::Get(message); };
    using enum MstMessageTypeEnum;
    switch (criterion)
    {
    case Criterion::Attribution:
        return get(isProtection ? ProtectionTargetAttribution : isSpirit ? EquipSpiritElementCondition : Attribution);
    case Criterion::WeaponCategory:
        return get(isProtection ? ProtectionTargetWeapon : isSpirit ? EquipSpiritWeaponCondition : Weapon);
    case Criterion::Role: return get(Role);
    case Criterion::SkillCategory: return get(Skill) + "/" + get(OverDrive);
    case Criterion::AbilityCategory: return get(AbilityEffect);
    case Criterion::SkillAbilityAttribution: return get(SkillAbilityAttribution);
    case Criterion::StatusAilment: return get(StatusAilment);
    case Criterion::Species: return get(EffectiveSpecies);
    case Criterion::WorldLayer: return get(IsFilterModeChara(mode) ? WorldLayerKeyCharacter : WorldLayerBonus);
    case Criterion::IsLimitBreakable: return get(LimitBreak);
    case Criterion::IsEdit: return get(PartyEdit);
    case Criterion::IsEventBonus: return get(MissionTabEvent);
    case Criterion::Rarity: return get(Rarerity);
    case Criterion::ProtectionAbilityCategory: return get(ProtectionPartyAbility);
    case Criterion::StatusParam: return get(StatusUp);
    case Criterion::ProtectionStatusParam: return get(ProtectionStatusUp);
    case Criterion::SkillChangeCategory: return get(SkillChange);
    }
    return "";
}

// What the id means depends on the criterion: an enum value for roles, ailments and status, a
// record key for categories, species and rarity. The three yes-or-no criteria ignore it.
// Attribution, weapon category and world layer get no text here, and GetSetType gives their rows a
// set type other than Text.
std::string GetName(Criterion criterion, int64_t id)
{
    const auto& master = Master();
    switch (criterion)
    {
    case Criterion::Role: return GetDisplayName(MstPlayerRoleEnum(id), master);
    case Criterion::SkillCategory:
    case Criterion::SkillChangeCategory:
        return FieldOf(master.Get<MstSkillCategoryRecord>().Get(id), &MstSkillCategoryRecord::DisplayName);
    case Criterion::AbilityCategory:
        return FieldOf(master.Get<MstAbilityCategoryRecord>().Get(id), &MstAbilityCategoryRecord::DisplayName);
    case Criterion::StatusAilment: return GetDisplayName(MstStatusAilmentEnum(id), master);
    case Criterion::Species: return FieldOf(master.Get<MstSpeciesRecord>().Get(id), &MstSpeciesRecord::DisplayName);
    case Criterion::Rarity:
        return FieldOf(master.Get<MstWeaponRarityRecord>().Get(id), &MstWeaponRarityRecord::DisplayName);
    case Criterion::StatusParam:
    case Criterion::ProtectionStatusParam: return GetDisplayName(MstCharaStatusTypeEnum(id), master);
    case Criterion::IsLimitBreakable: return Message::Get(MstMessageTypeEnum::LimitBreakable);
    case Criterion::IsEdit: return Message::Get(MstMessageTypeEnum::InParty);
    case Criterion::IsEventBonus: return Message::Get(MstMessageTypeEnum::EventBonusAvailable);
    default: return "";
    }
}

SetType GetSetType(Criterion criterion)
{
    switch (criterion)
    {
    case Criterion::Attribution:
    case Criterion::SkillAbilityAttribution: return SetType::Attribution;
    case Criterion::WeaponCategory: return SetType::WeaponCategory;
    case Criterion::WorldLayer: return SetType::WorldLayer;
    default: return SetType::Text;
    }
}

// Criteria that are a plain yes or no; Initialize gives their rows no button for choosing all.
bool IsFlag(Criterion criterion)
{
    return criterion == Criterion::IsLimitBreakable || criterion == Criterion::IsEdit
        || criterion == Criterion::IsEventBonus;
}

bool IsBonusOffered(FilterMode mode, const PartyEditQuestInfo* quest)
{
    using enum FilterParam::CheckEventFilterType;
    const bool isSeason = quest && quest->EventType == MstEventTypeEnum::SeasonChallenge;
    if (mode == FilterMode::ProtectionSpirit && isSeason)
        return false; // there only a blessing counts
    // A list of neither characters nor spirits asks about accessories, which IsEventBonusOffered
    // turns down outside a season challenge.
    return IsEventBonusOffered(IsFilterModeChara(mode) ? Character
            : IsFilterModeAllSpirit(mode)              ? Spirit
                                                       : Accessory,
        quest);
}

} // namespace

void FilterDialogContent::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_nullRoot, _contentRoot, _sortFilterButtonList));
    // These may be absent from a layout, which is why BringIn tests the scroll view before moving
    // it.
    fields.BindOptional(NAMED(_titleRoot, _scrollView, _sortFilterResetButton));
}

void FilterDialogContent::WhenCreated()
{
    UIUtil::AddListener(_sortFilterResetButton, {this, &FilterDialogContent::OnTapReset});
}

void FilterDialogContent::Initialize(
    FilterMode mode, const Ref<FilterParam>& param, bool isShowTitle, const PartyEditQuestInfo* quest)
{
    // Without a param the filter held so far stays, at first the empty one made with the field, so
    // there is a filter to read marks from below.
    if (param)
        _filterParam = param;
    UIUtil::SetDisplay(_titleRoot, isShowTitle);
    // The default filter serves as a catalogue: the values it holds for a criterion are the
    // choices a row offers. The marks come from _filterParam instead.
    const auto all = GetDefaultParam(mode, Hub<StoryMaps>()->GetReachedWorldLayer(true));
    for (const Criterion criterion : GetFilterType(mode))
    {
        const auto values = GetValues(all, criterion);
        // A criterion with no values gets no row. Species is the exception, as its drop-down still
        // has the ALL entry with id 0.
        if ((values.empty() && criterion != Criterion::Species)
            || (criterion == Criterion::IsEventBonus && !IsBonusOffered(mode, quest)))
            continue;
        std::string title = GetTitle(mode, criterion);
        // An empty title, or one of spaces alone, ends up empty: the search then gives npos, and
        // erase stops at the end of the text.
        title.erase(0, title.find_first_not_of(' ')); // elsewhere that word follows another one
        SortFilterButtonListItem::Setting setting{.Title = title,
            .Type = GetSetType(criterion),
            .FirstLine = criterion == Criterion::SkillAbilityAttribution ? 4U : 0U, // elements, then kinds of blow
            .IsAllButtonEnable = !IsFlag(criterion),
            .IsDropDown = criterion == Criterion::Species};
        if (setting.IsDropDown)
            setting.Choices.push_back({0, "ALL"});
        for (const int64_t id : values)
            setting.Choices.push_back({id, GetName(criterion, id)});
        const auto row = Instantiate<SortFilterButtonListItem>(_sortFilterButtonList, _contentRoot);
        row->Initialize(setting, GetValues(_filterParam, criterion));
        // Rows are only appended here, so Initialize expects one call for each instance.
        _filterCategoryList.emplace_back(criterion, row);
    }
}

void FilterDialogContent::BringIn()
{
    UIUtil::SetDisplay(_nullRoot, true);
    if (_scrollView)
        _scrollView->SetNormalizedPosition({0, 1});
}

void FilterDialogContent::Dismiss() { UIUtil::SetDisplay(_nullRoot, false); }

// Collects into an empty filter, so a criterion that got no row comes out at its default, whatever
// the held filter had there. IsChange then decides whether the new object or the held one goes
// back.
Ref<FilterParam> FilterDialogContent::GetFilterParam() const
{
    const auto chosen = MakeRef<FilterParam>();
    for (const auto& [criterion, row] : _filterCategoryList)
        SetValues(chosen, criterion, row->GetIdList());
    return IsChange(_filterParam, chosen) ? chosen : _filterParam;
}

void FilterDialogContent::OnTapReset()
{
    // A new object rather than a cleared one, because the old filter may be the one the caller
    // handed in and still shares. From here on GetFilterParam compares with this empty filter.
    _filterParam = MakeRef<FilterParam>();
    for (const auto& [criterion, row] : _filterCategoryList)
        row->SetMarked({});
}

} // namespace App
