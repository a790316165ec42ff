/*
 * Builds the window in which the player sets the conditions for automatic editing, and reports the
 * result to the object that opened it. GetFirstParam derives a starting AutoEditParam from the
 * quest, GetAutoEditType names the rows for the kind of edit, and GetRow describes one row. Values
 * travel as plain int64_t ids: GetValues turns a param into ids for a row, and SetValues turns the
 * marked ids back into a param when OK is tapped. _editParam keeps the starting values for a
 * reset, and _isOpen guards against taps after a decision.
 */
#include "party/AutoEditWindow.hpp"

#include "core/Message.hpp"
#include "data/queries/attribution/MstAttributionEnumExtensions.hpp"
#include "data/queries/common/GetIdList.hpp"
#include "data/queries/quest/MstQuestRecordExtensions.hpp"
#include "data/rules/quest/QuestConditions.hpp"
#include "hub/map/StoryMaps.hpp"
#include "kit/lists/FilterTest.hpp"
#include "records/master/common.hpp"
#include "records/master/map.hpp"
#include "records/master/message_ids.hpp"
#include "records/master/rescue.hpp"
#include "records/master/weapon.hpp"

namespace App
{

HOVRA_COMPONENT(AutoEditWindow)

namespace
{

using AutoEditType = AutoEditParam::AutoEditType;
using Important = AutoEditParam::AutoEditImportant;
using SetType = SortFilterButtonSet::SetType;

bool IsParty(AutoEditWindow::InitType type)
{
    using enum AutoEditWindow::InitType;
    return type == PartyEdit || type == WallDefensePartyEdit;
}

bool IsReached(int64_t layerId, bool ignoreTutorial)
{
    return IsListed(Hub<StoryMaps>()->GetReachedWorldLayer(ignoreTutorial), layerId);
}

// Calls f with the list of that type; what matters most is none.
template <class Param, class F>
void WithList(Param& param, AutoEditType type, F&& f)
{
    // The lists have different element types, so f has to be a generic callable. Param is deduced
    // as const for reading and as non-const for writing, which lets GetValues and SetValues share
    // this one mapping. A new AutoEditType with a list needs its case here, or its row would be
    // read and written as empty.
    switch (type)
    {
    case AutoEditType::Attribution: return f(param.Attributions);
    case AutoEditType::WeaponCategory: return f(param.WeaponCategories);
    case AutoEditType::EditTarget: return f(param.EditModes);
    case AutoEditType::EquipTarget: return f(param.EquipModes);
    case AutoEditType::WorldLayer: return f(param.WorldLayers);
    case AutoEditType::TargetParty: return f(param.TargetParties);
    case AutoEditType::Important: break;
    }
}

List<int64_t> GetValues(const AutoEditParam& param, AutoEditType type)
{
    List<int64_t> values;
    if (type == AutoEditType::Important)
        values.push_back(int64_t(param.Important));
    WithList(param, type,
        [&](const auto& list)
        {
            for (const auto value : list)
                values.push_back(int64_t(value));
        });
    return values;
}

void SetValues(AutoEditParam& param, AutoEditType type, const List<int64_t>& values)
{
    // An empty selection leaves Important as it was. The lists below are appended to and not
    // replaced, so the caller should pass a fresh param, as OnTapOK does; otherwise old values
    // would stay in beside the new ones.
    if (type == AutoEditType::Important && !values.empty())
        param.Important = Important(values.front());
    WithList(param, type,
        [&](auto& list)
        {
            for (const int64_t value : values)
                list.push_back(typename std::remove_cvref_t<decltype(list)>::value_type(value));
        });
}

std::vector<SortFilterChoice> GetImportants(bool isParty, bool hasBonus)
{
    const auto get = [](Important important, MstMessageTypeEnum name)
    { return SortFilterChoice{int64_t(important), Message::Get(name)}; };
    // A party gets None and KeyCharacter without an event bonus, and None, EventBonus and
    // EventAttribution with one. A single member gets None alone, or None and EventBonus.
    std::vector choices{get(Important::None, MstMessageTypeEnum::Basic)};
    if (isParty && !hasBonus)
        choices.push_back(get(Important::KeyCharacter, MstMessageTypeEnum::KeyCharacterPriority));
    if (hasBonus)
        choices.push_back(get(Important::EventBonus, MstMessageTypeEnum::EventBonusPriority));
    if (isParty && hasBonus)
        choices.push_back(get(Important::EventAttribution, MstMessageTypeEnum::EventAttributionPriority));
    return choices;
}

std::vector<SortFilterChoice> MakeChoices(const List<int64_t>& ids)
{
    std::vector<SortFilterChoice> choices;
    // The texts stay empty; rows built from these ids carry a SetType of their own that says what
    // the ids are.
    for (const int64_t id : ids)
        choices.push_back({id, ""});
    return choices;
}

std::vector<SortFilterChoice> MakeChoices(std::initializer_list<MstMessageTypeEnum> names) // counted from 1
{
    std::vector<SortFilterChoice> choices;
    // The id is taken from the size before the push, so the first name gets 1, the second 2 and so
    // on. SetValues later casts these ids straight to the enums of AutoEditParam.
    for (const MstMessageTypeEnum name : names)
        choices.push_back({int64_t(choices.size() + 1), Message::Get(name)});
    return choices;
}

SortFilterButtonListItem::Setting GetRow(
    AutoEditWindow::InitType initType, AutoEditType type, const PartyEditQuestInfo* quest)
{
    using enum MstMessageTypeEnum;
    const auto& master = Master();
    const auto title = [](MstMessageTypeEnum message) { return Message::Get(message); };
    switch (type)
    {
    case AutoEditType::Important:
        return {.Title = title(Priority),
            .Choices = GetImportants(IsParty(initType), quest && quest->IsValid() && quest->IsExistEventBonus()),
            .IsDropDown = true};
    case AutoEditType::Attribution:
    {
        List<int64_t> attributions;
        for (const MstAttributionEnum attribution : GetAllList(master.Get<MstAttributionParamRecord>()))
            attributions.push_back(int64_t(attribution));
        return {.Title = title(Attribution), .Choices = MakeChoices(attributions), .Type = SetType::Attribution};
    }
    case AutoEditType::WeaponCategory:
        return {.Title = title(Weapon),
            .Choices = MakeChoices(GetIdList(master.Get<MstWeaponCategoryRecord>())),
            .Type = SetType::WeaponCategory};
    // The order of the names has to follow AutoEditMode: Character is 1, PartySpirit 2 for
    // SpiritProtection, Weapon 3, CharaSpirit 4 for SpiritBlessing and Accessory 5. Swapping two
    // of them would make the player's choice act on the wrong kind of gear.
    case AutoEditType::EditTarget:
        return {.Title = title(EditTarget),
            .Choices = MakeChoices({Character, PartySpirit, Weapon, CharaSpirit, Accessory}),
            .FirstLine = 2};
    // Here the order follows AutoEquipMode, which counts differently: Weapon is 1, Spirit 2 and
    // Accessory 3.
    case AutoEditType::EquipTarget:
        return {.Title = title(EditTarget), .Choices = MakeChoices({Weapon, Spirit, Accessory})};
    case AutoEditType::WorldLayer:
        return {.Title = title(initType == AutoEditWindow::InitType::CharacterEdit ? WorldLayerBonus : WorldLayer),
            .Choices = MakeChoices(Hub<StoryMaps>()->GetReachedWorldLayer(true)),
            .Type = SetType::WorldLayer};
    // The single choice gets id 1, which is the value that AutoEditParam::IsTargetParty looks for.
    case AutoEditType::TargetParty:
        return {.Title = title(AutoEditCondition),
            .Choices = MakeChoices({NotContainOtherParty}),
            .Type = SetType::LongText,
            .IsAllButtonEnable = false};
    }
    return {};
}

} // namespace

std::span<const AutoEditType> AutoEditWindow::GetAutoEditType(InitType type)
{
    using enum AutoEditParam::AutoEditType;
    // The order in these arrays is the order in which Initialize creates the rows. They are static
    // because the returned span refers to them after the call has ended.
    static constexpr AutoEditType Party[] = {Important, WorldLayer, EditTarget, Attribution, WeaponCategory};
    static constexpr AutoEditType Member[] = {Important, WorldLayer, EquipTarget, Attribution};
    static constexpr AutoEditType DefendingParty[] = {
        Important, TargetParty, EditTarget, Attribution, WeaponCategory, WorldLayer};
    static constexpr AutoEditType DefendingMember[] = {Important, TargetParty, EquipTarget, Attribution, WorldLayer};
    switch (type)
    {
    case InitType::PartyEdit: return Party;
    case InitType::CharacterEdit: return Member;
    case InitType::WallDefensePartyEdit: return DefendingParty;
    case InitType::WallDefenseCharacterEdit: return DefendingMember;
    }
    return {};
}

// Works out what is marked when the window opens. Without a quest, or for an event type not named
// here, the param stays at its defaults: no priority and empty lists, which mean no restriction.
AutoEditParam AutoEditWindow::GetFirstParam(InitType type, const PartyEditQuestInfo* quest)
{
    AutoEditParam param;
    const auto& master = Master();
    const auto addLayer = [&param](int64_t layerId)
    {
        if (layerId > 0)
            param.WorldLayers.push_back(layerId);
    };
    if (!quest)
        return param;
    switch (quest->EventType)
    {
    case MstEventTypeEnum::Normal:
    case MstEventTypeEnum::StoryTour:
    {
        const auto layer = GetWorldLayerRecord(quest->QuestRecord, master);
        const bool isMain = layer && layer->Id > 0 && layer->LayerType == MstWorldLayerTypeEnum::MainStory;
        // A quest on the world map that isn't part of a main story layer keeps the defaults. A
        // main story quest prefers key characters and its own layer; one that isn't on the world
        // map prefers them too, but with the latest main layer that was reached.
        if (!isMain && IsWorldMapQuest(quest->QuestRecord, master))
            break;
        param.Important = Important::KeyCharacter;
        addLayer(FieldOf(
            isMain ? layer : Hub<StoryMaps>()->GetReachedLatestMainWorldLayerRecord(true), &MstWorldLayerRecord::Id));
        break;
    }
    case MstEventTypeEnum::Rescue:
    {
        param.Important = Important::EventBonus;
        const int64_t layerId = FieldOf(quest->RescueRecord, &MstRescueRecord::EventLayer);
        // A layer that the player hasn't reached yet is left out, while the event bonus stays the
        // priority.
        if (IsReached(layerId, false))
            addLayer(layerId);
        break;
    }
    case MstEventTypeEnum::Escape:
    case MstEventTypeEnum::SeasonChallenge:
        param.Important = Important::EventBonus;
        if (const int64_t bonusSet = quest->GetWeaponPlaceBonusSetId())
            for (const MstWorldLayerRecord& layer : master.Get<MstWorldLayerRecord>())
                if (layer.WeaponPlaceBonusSetId == bonusSet)
                {
                    if (IsReached(layer.Id, false))
                        addLayer(layer.Id);
                    // The search ends at the first layer with this bonus set, even if that one
                    // isn't reached; then no layer is marked.
                    break;
                }
        break;
    case MstEventTypeEnum::WallDefense:
        param.Important = IsParty(type) ? Important::EventAttribution : Important::EventBonus;
        param.TargetParties = {1};
        break;
    default: break;
    }
    return param;
}

void AutoEditWindow::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_content, _sortFilterButtonList, _okButton, _cancelButton, _resetButton, _titleText));
}

void AutoEditWindow::WhenCreated()
{
    UIUtil::AddListener(_okButton, {this, &AutoEditWindow::OnTapOK});
    UIUtil::AddListener(_cancelButton, {this, &AutoEditWindow::OnTapCancel});
    UIUtil::AddListener(_resetButton, {this, &AutoEditWindow::OnTapReset});
}

void AutoEditWindow::Initialize(
    const Handle<SceneObject>& parent, InitType type, const Ref<const PartyEditQuestInfo>& questInfo, int32_t partyNo)
{
    _parent = parent;
    _partyNo = partyNo;
    _editParam = GetFirstParam(type, questInfo);
    _titleText->Text = Message::Get(IsParty(type) ? MstMessageTypeEnum::AutoEdit : MstMessageTypeEnum::AutoEquip);
    // The exchange empties the member before the old rows are destroyed, so calling Initialize
    // again doesn't leave rows of an earlier kind of edit in the list.
    for (const auto& [editType, row] : std::exchange(_filterCategoryList, {}))
        row->GetSceneObject()->Destroy();
    for (const AutoEditType editType : GetAutoEditType(type))
    {
        const auto setting = GetRow(type, editType, questInfo);
        // A type without choices gets no row. OnTapOK then has nothing to read for it, and its
        // list stays empty.
        if (setting.Choices.empty())
            continue;
        const auto row = Instantiate<SortFilterButtonListItem>(_sortFilterButtonList, _content);
        row->Initialize(setting, GetValues(_editParam, editType));
        _filterCategoryList.emplace_back(editType, row);
    }
}

void AutoEditWindow::BringIn()
{
    UIUtil::SetDisplay(GetSceneObject(), true);
    _isOpen = true;
}

void AutoEditWindow::Dismiss(bool destroy)
{
    // Closing the flag first makes a later tap on OK or Cancel do nothing, whether the window is
    // destroyed or merely hidden.
    _isOpen = false;
    if (destroy)
        GetSceneObject()->Destroy();
    else
        UIUtil::SetDisplay(GetSceneObject(), false);
}

void AutoEditWindow::OnTapOK()
{
    if (!_isOpen)
        return;
    // Starts from an empty param and not from _editParam, so what the player has unmarked is
    // really gone. The window stays open until the receiver calls Dismiss.
    AutoEditParam chosen;
    for (const auto& [type, row] : _filterCategoryList)
        SetValues(chosen, type, row->GetIdList());
    if (_parent)
        _parent->Send(&IEventSystemAutoEdit::SetAutoEdit, chosen);
}

void AutoEditWindow::OnTapCancel()
{
    // The exchange lets one cancel through: a second tap, or the back key after the button, finds
    // _isOpen false and sends nothing.
    if (std::exchange(_isOpen, false) && _parent)
        _parent->Send(&IEventSystemAutoEdit::CloseAutoEditWindow);
}

void AutoEditWindow::OnTapReset()
{
    for (const auto& [type, row] : _filterCategoryList)
    {
        // Goes back to what Initialize derived from the quest, not to what was last confirmed. The
        // values are handed over before ClearAll is called on the row.
        row->SetMarked(GetValues(_editParam, type));
        row->ClearAll();
    }
}

} // namespace App
