/*
 * Builds one line of markable buttons and translates between their marks and a list of ids. Texts
 * and icons are reached through _marks, weapon categories through group buttons that hold several
 * ids each, so whatever reads or sets marks goes over both lists. A player's tap changes the mark
 * first and calls OnTap afterwards, so that the owner can ask IsAllOn() or GetIdList() for the new
 * state.
 */
#include "kit/lists/SortFilterButtonSet.hpp"

#include "kit/buttons/CommonCheckButton.hpp"
#include "kit/lists/FilterTest.hpp"
#include "records/master/weapon.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(SortFilterButtonSet)

void SortFilterButtonSet::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_gridIcon, _gridText, _gridGroup));
    fields.Bind(NAMED(_attributionButton, _weaponAttributionButton, _textIconButton, _checkButton));
}

void SortFilterButtonSet::Initialize(
    SetType type, std::span<const SortFilterChoice> choices, const List<int64_t>& marked)
{
    const bool isText = type == SetType::Text || type == SetType::LongText;
    const bool isGroup = type == SetType::WeaponCategory;
    UIUtil::SetDisplay(_gridText, isText);
    UIUtil::SetDisplay(_gridGroup, isGroup);
    UIUtil::SetDisplay(_gridIcon, !isText && !isGroup);
    // Buttons are added to those already here, so one call for each line is assumed; SetMarked()
    // is there for later changes.
    if (isGroup)
        AddGroups(choices);
    else
        for (const SortFilterChoice& choice : choices)
            if (isText)
            {
                const auto button = Instantiate<CommonCheckButton>(_checkButton, _gridText);
                button->Initialize(choice.Name, choice.Id, false,
                    type == SetType::Text ? CommonCheckButton::Size::Normal : CommonCheckButton::Size::Long);
                // A check button reports through its own callback. The icon buttons below are
                // given this scene object instead, and the two overrides for their taps lead to
                // Flip() as well.
                button->OnTap = {this, &SortFilterButtonSet::Flip<CommonCheckButton>};
                Add(choice.Id, button);
            }
            else if (type == SetType::Attribution)
            {
                const auto button = Instantiate<AttributionButton>(_attributionButton, _gridIcon);
                button->Initialize(GetSceneObject(), MstAttributionEnum(choice.Id), false);
                Add(choice.Id, button);
            }
            else
            {
                const auto button = Instantiate<TextIconButton>(_textIconButton, _gridIcon);
                button->Initialize(GetSceneObject(), {.Id = choice.Id}, false);
                Add(choice.Id, button);
            }
    // The buttons were made unmarked, so the marks are set in one place for every type.
    SetMarked(marked);
}

void SortFilterButtonSet::AddGroups(std::span<const SortFilterChoice> choices)
{
    // One group covers all categories of its attribution, so each attribution is taken once. Three
    // categories of which the first two share an attribution make two groups.
    List<int64_t> known;
    for (const SortFilterChoice& choice : choices)
    {
        const auto category = Master().Get<MstWeaponCategoryRecord>().Get(choice.Id);
        // An id without a record in the master data is passed over.
        if (!category || IsListed(known, int64_t(category->MainAttribution)))
            continue;
        known.push_back(int64_t(category->MainAttribution));
        const auto group = Instantiate<WeaponAttributionGroupButton>(_weaponAttributionButton, _gridGroup);
        group->Initialize({.MainAttribution = category->MainAttribution});
        group->OnTap = {this, [this](WeaponAttributionGroupButton*) { OnTap(); }};
        _weaponAttributionButtons.push_back(group);
    }
}

template <class T>
void SortFilterButtonSet::Add(int64_t id, const Handle<T>& button)
{
    // The lambdas hide the button's type, so that three kinds of button fit into one list; each
    // holds its own copy of the handle.
    _marks.push_back(
        {id, [button] { return button->IsCheckMark(); }, [button](bool isOn) { button->SetCheckMark(isOn); }});
}

template <class T>
void SortFilterButtonSet::Flip(T* button)
{
    button->SetCheckMark(!button->IsCheckMark());
    OnTap();
}

void SortFilterButtonSet::SetMarked(const List<int64_t>& marked)
{
    for (const Mark& mark : _marks)
        mark.Set(std::ranges::find(marked, mark.Id) != marked.end()); // an element may be 0, which is "none"
    // Initialize() starts the group anew, so its own attribution is handed back to it. An empty
    // list means that nothing is filtered, which the group shows without any marks.
    for (const auto& group : _weaponAttributionButtons)
        group->Initialize(
            {.MainAttribution = group->GetAttribution(), .FilterWeaponCategoryList = marked, .IsAll = marked.empty()});
}

void SortFilterButtonSet::SetAllButton(bool isSet)
{
    // OnTap is left out here, as this is called by the owner, who already knows of the change.
    for (const Mark& mark : _marks)
        mark.Set(isSet);
    for (const auto& group : _weaponAttributionButtons)
        group->SetAllButton(isSet);
}

List<int64_t> SortFilterButtonSet::GetIdList() const
{
    List<int64_t> ids;
    for (const Mark& mark : _marks)
        if (mark.IsOn())
            ids.push_back(mark.Id);
    for (const auto& group : _weaponAttributionButtons)
        std::ranges::copy(group->GetCheckedWeaponCategoryId(), std::back_inserter(ids));
    return ids;
}

bool SortFilterButtonSet::IsAllOn() const
{
    // An empty list counts as all on, so a line of weapon groups is judged by its groups alone and
    // a line of texts or icons by its marks alone.
    return std::ranges::all_of(_marks, [](const Mark& mark) { return mark.IsOn(); })
        && std::ranges::all_of(_weaponAttributionButtons, [](const auto& group) { return group->IsAllCheck(); });
}

} // namespace App
