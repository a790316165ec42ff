/*
 * Fills, filters, sorts and shows the list from which a place in a party gets its character style
 * or its protecting spirit. Open stores the setting, loads the saved sort and filter if needed,
 * and calls ReCreate, which gathers candidates into OriginalList and starts the base class's
 * Execute. Filter and Sort work on _currentList; ShowItems, hooked in as PostProcess, gives its
 * size to the grid, and OnUpdateItem fills cells from it by index. Filter has to come before Sort,
 * because it refills _currentList and sets the _firstId that Sort uses up.
 */
#include "party/PartyEditSelectList.hpp"

#include "core/Message.hpp"
#include "data/queries/lists/SortValue.hpp"
#include "data/queries/user/UserSpiritDataExtensions.hpp"
#include "data/queries/user/UserStyleDataExtensions.hpp"
#include "data/rules/style/CalcPlayerStyle.hpp"
#include "data/user/UserDataExtensions.hpp"
#include "engine/ComponentClass.hpp"
#include "hub/bond/Bonds.hpp"
#include "hub/event/EventWindows.hpp"
#include "hub/quest/PlayingQuest.hpp"
#include "kit/lists/FilterTest.hpp"
#include "records/master/chara.hpp"
#include "records/master/message_ids.hpp"
#include "storage/AppPrefs.hpp"

#include <set>

namespace App
{

HOVRA_COMPONENT(PartyEditSelectList)

namespace
{

struct Keys
{
    const char *Sort, *Filter;
};
// Styles and spirits have separate keys, so a choice made in one list leaves the other's alone.
// Open loads and Save stores through this one function, which keeps both sides on the same keys.
Keys GetKeys(PartyEditSelectList::ItemType type)
{
    return type == PartyEditSelectList::ItemType::Spirit
        ? Keys{"PartyEditProtectionSpiritSortType", "PartyEditProtectionSpiritFilterType"}
        : Keys{"PartyEditStyleSortType", "PartyEditStyleFilterType"};
}

// Gives the id in the terms of Setting::SelectedId. Spirits go by UniqueIdx, so two of the same
// SpiritId stay apart. One of the two refs must be set, since Style is dereferenced when Spirit is
// null.
int64_t GetId(const PartyCandidate& candidate)
{
    return candidate.Spirit ? candidate.Spirit->UniqueIdx : candidate.Style->StyleId;
}

// An empty result means that the sort type reads no status, and the callers then get their value
// in another way.
std::optional<MstCharaStatusTypeEnum> GetStatusType(SortParam::Type type)
{
    switch (type)
    {
        using enum SortParam::Type;
    case Hp: return MstCharaStatusTypeEnum::MaxHitPoint;
    case Attack: return MstCharaStatusTypeEnum::Attack;
    case Defense: return MstCharaStatusTypeEnum::Defense;
    case Agility: return MstCharaStatusTypeEnum::Agility;
    case Strength: return MstCharaStatusTypeEnum::Strength;
    case Vitality: return MstCharaStatusTypeEnum::Vitality;
    case Accuracy: return MstCharaStatusTypeEnum::Accuracy;
    default: return {};
    }
}

// Might has no status type, but it is read from the same StatusParam, so it needs a parameter as
// well.
bool NeedsParameter(SortParam::Type type) { return type == SortParam::Type::Might || GetStatusType(type); }

// What they can do by themselves: gear could be anybody's.
std::shared_ptr<const CharacterParameter> MakeParameter(const PlayerStyleData& style)
{
    constexpr int64_t None = -1;
    return std::make_shared<CharacterParameter>(GetCharaID(&style), style.StyleId, None, None, None);
}

int64_t GetParam(const StatusParam& param, MstCharaStatusTypeEnum type)
{
    return type == MstCharaStatusTypeEnum::Accuracy ? param.Accuracy() : param.GetParam(type);
}

// For Might and the types with a status, candidate.Parameter is dereferenced unchecked, so Sort
// must have filled it before this is called.
SortValue GetStyleValue(const PartyCandidate& candidate, SortParam::Type type, const PartyEditQuestInfo* quest)
{
    const PlayerStyleData& style = *candidate.Style;
    // Front is 1 for a suspended character and 0 for the others; in a sort by Bond it is 0 for
    // everybody.
    SortValue value{.Front = type != SortParam::Type::Bond && style.CurCharaStatus == CharaData::CharaStatus::Suspend,
        .Next = style.StyleId};
    const auto status = GetStatusType(type);
    if (status)
        value.Value = GetParam(candidate.Parameter->GetStatusParam(), *status);
    else if (type == SortParam::Type::Might)
        value.Value = candidate.Parameter->GetStatusParam().Might();
    else if (type == SortParam::Type::Lv)
        value.Value = GetCharaLevel(&style);
    else if (type == SortParam::Type::Bond)
        value.Value = Hub<Bonds>()->GetCharaTotalBondPoint(GetCharaID(&style));
    else if (type == SortParam::Type::Camp)
        value.Value = CountCampStories(&style, quest);
    else
    {
        // Only Name and Value are taken over, so that Front and Next keep what was set above. With
        // a name present, Value stays at its default.
        const SortValue known = GetSortValue(&style, type, Master());
        value.Name = known.Name;
        if (known.Name.empty()) // by name the hero stands among the others
            value.Value = known.Value;
    }
    return value;
}

SortValue GetSpiritValue(const SpiritData& spirit, SortParam::Type type)
{
    const auto& master = Master();
    // The general sort value is the base, and the lines below replace parts of it. In a sort by
    // Attack, for instance, Value becomes the spirit's protection value for Attack. Front is 1
    // while the protection isn't open, whatever the sort type.
    SortValue value = GetSortValue(&spirit, type, master);
    if (const auto status = GetStatusType(type))
        value.Value = GetProtectionValue(&spirit, master, *status);
    value.Front = !IsOpenProtection(&spirit, master);
    value.Next = spirit.SpiritId;
    return value;
}

} // namespace

void PartyEditSelectList::WhenCreated()
{
    // The override replaces the base class's version, so that one has to be called here for its
    // own setup to happen.
    SortFilter::WhenCreated();
    PostProcess = {this, &PartyEditSelectList::ShowItems};
    _endlessGrid->OnUpdateItem().AddListener({this, &PartyEditSelectList::OnUpdateItem});
    UIUtil::AddListener(_removeButton, {this, [this] { OnTapRemove(); }});
    UIUtil::AddListener(_closeButton, {this, [this] { OnClose(); }});
}

void PartyEditSelectList::Open(Setting setting)
{
    // This must be worked out before _it is overwritten and the object activated, as both the old
    // ItemType and the closed state are gone afterwards. Opening the list for another place while
    // it already shows the same kind keeps the current sort and filter; a closed list or a change
    // of kind loads them again.
    const bool isOther = !IsOpen() || setting.ItemType != _it.ItemType;
    _it = std::move(setting);
    GetSceneObject()->SetActive(true);
    if (isOther)
    {
        const auto [sortKey, filterKey] = GetKeys(_it.ItemType);
        const auto filter = AppPrefs::GetFilterType(filterKey);
        const auto type = _it.QuestInfo ? _it.QuestInfo->EventType : MstEventTypeEnum::Normal;
        _setting->SortParam = MakeRef<App::SortParam>(SortParam::Load(sortKey, SortParam::Type::Lv));
        _setting->FilterParam = filter ? MakeRef<App::FilterParam>(*filter) : MakeRef<App::FilterParam>();
        _setting->SortMode = IsSpiritList() ? SortMode::ProtectionSpirit : SortMode::Character;
        _setting->FilterMode = IsSpiritList() ? FilterMode::ProtectionSpirit : FilterMode::EditCharacter;
        _setting->QuestInfo = _it.QuestInfo;
        UpdateIsEventBonus(_setting->FilterParam,
            IsSpiritList() ? FilterParam::CheckEventFilterType::Spirit : FilterParam::CheckEventFilterType::Character,
            type, _it.QuestInfo);
        // This follows UpdateIsEventBonus so that the flag ends up false here, whatever that call
        // has left in it.
        if (IsSpiritList() && type == MstEventTypeEnum::SeasonChallenge)
            _setting->FilterParam->IsEventBonus = false; // there only a blessing counts
    }
    UIUtil::SetText(
        _title, Message::Get(IsSpiritList() ? MstMessageTypeEnum::PartySpirit : MstMessageTypeEnum::Character));
    // A SelectedId of 0 means an empty place, with nothing to remove. In a dungeon the button is
    // off even when somebody stands there.
    UIUtil::SetButtonInteractable(_removeButton, _it.Mode != PartyEditMode::Dungeon && _it.SelectedId != 0);
    ReCreate();
}

void PartyEditSelectList::ReCreate()
{
    // The events are renewed before Execute because Filter and OnUpdateItem both read them.
    _events = MakeRef<EventTimeInfoList>(EventWindows::GetEventTimeInfoList(true));
    OriginalList = GetCandidates();
    Execute();
}

// ---- who is listed

List<PartyCandidate> PartyEditSelectList::GetCandidates() const
{
    // In dungeon mode a spirit list stays empty, since neither branch below adds anything.
    // Otherwise spirits with a SpiritId of 0 or less are left out.
    List<PartyCandidate> candidates;
    const UserData& user = Hub()->User();
    if (!IsSpiritList())
    {
        for (const auto& style : user.PlayerStyles)
            if (CanStandThere(style))
                candidates.push_back({.Style = style});
    }
    else if (_it.Mode != PartyEditMode::Dungeon)
        for (const auto& spirit : user.Spirits)
            if (spirit->SpiritId > 0)
                candidates.push_back({.Spirit = spirit});
    return candidates;
}

bool PartyEditSelectList::CanStandThere(const Ref<PlayerStyleData>& style) const
{
    // The guest is compared by character and not by style, so all styles of that character drop
    // out together.
    const int64_t charaId = GetCharaID(style);
    if (style->CurJoinStatus == PlayerStyleData::JoinStatus::Temporary || !GetCharaDataByStyleId(style->StyleId)
        || charaId == _it.GuestCharaId)
        return false;
    if (_it.Mode != PartyEditMode::Dungeon)
        return true;
    // In a dungeon the style must already be in the edited party and have a status with Hp above
    // 0. A status that isn't found counts as a no, and the order of the checks keeps it from being
    // dereferenced.
    const auto status = Hub<PlayingQuest>()->GetCharaStatusData(Hub()->GetUserId(), charaId, style->StyleId);
    return IsInParty(style, Parties{_it.Party}) && status && status->Hp > 0; // on a run nobody joins, nobody is revived
}

void PartyEditSelectList::Filter(const FilterParam* filter)
{
    // Each run starts again from the full list, so loosening a filter brings candidates back, and
    // a null filter keeps everybody. The copy also drops the parameters that Sort had made,
    // because those are stored in _currentList only.
    _currentList = OriginalList;
    _firstId = _it.SelectedId;
    if (!filter)
        return;
    // A true from IsFiltering means that the candidate is taken out.
    std::erase_if(_currentList,
        [&](const PartyCandidate& candidate)
        {
            return IsFiltering(*filter,
                {.FilterMode = _setting->FilterMode,
                    .Style = candidate.Style,
                    .Spirit = candidate.Spirit,
                    .EventTypeEnum = _it.QuestInfo ? _it.QuestInfo->EventType : MstEventTypeEnum::Normal,
                    .EventTimeInfoList = _events,
                    .QuestInfo = _it.QuestInfo});
        });
}

void PartyEditSelectList::Sort(const App::SortParam& sort)
{
    // The id is taken and cleared in one step, so only the first Sort after a Filter puts the
    // selected style in front. That happens before the return for Evasion too, so the id can't
    // linger until a later sort.
    const int64_t firstId = std::exchange(_firstId, 0);
    if (sort.SortType == SortParam::Type::Evasion)
        return; // a number on the cards, and no order
    // The parameters have to exist before SortBy, because GetStyleValue relies on them. Those
    // already made are kept, so changing from Attack to Defense without a new Filter builds none
    // again.
    if (!IsSpiritList() && NeedsParameter(sort.SortType))
        for (PartyCandidate& candidate : _currentList)
            if (!candidate.Parameter)
                candidate.Parameter = MakeParameter(*candidate.Style);
    SortBy(_currentList, sort.Ascending,
        [&](const PartyCandidate& candidate)
        {
            // Spirits return here, so a selected spirit isn't moved to the front; ShowItems still
            // focuses on it.
            if (candidate.Spirit)
                return GetSpiritValue(*candidate.Spirit, sort.SortType);
            SortValue value = GetStyleValue(candidate, sort.SortType, _it.QuestInfo);
            // GetStyleValue gives a Front of 0 or 1, and -1 lies below both. A selected style that
            // is suspended thus goes from 1 to -1 and isn't ranked with the other suspended ones.
            if (candidate.Style->StyleId == firstId)
                value.Front = -1;
            return value;
        });
}

void PartyEditSelectList::Save()
{
    const auto [sortKey, filterKey] = GetKeys(_it.ItemType);
    _setting->SortParam->Save(sortKey);
    AppPrefs::SetFilterType(filterKey, _setting->FilterParam);
}

// ---- how they are shown

void PartyEditSelectList::ShowItems()
{
    // Spirits have no Style and so don't count as away.
    const auto isAway = [](const PartyCandidate& candidate)
    { return candidate.Style && !IsPartyEditable(candidate.Style); };
    UIUtil::SetDisplay(_emptyText, _currentList.empty());
    UIUtil::SetDisplay(_awayNote, std::ranges::any_of(_currentList, isAway));
    _endlessGrid->FitLine();
    _endlessGrid->SetMaxItemCount(int(_currentList.size()));
    // When the selected entry is filtered out, or nothing is selected, the focus goes to index 0.
    // An entry found in third position gives 2.
    const auto chosen = std::ranges::find(_currentList, _it.SelectedId, GetId);
    _endlessGrid->Focus(chosen == _currentList.end() ? 0 : int(chosen - _currentList.begin()));
}

void PartyEditSelectList::OnUpdateItem(int index, SceneObject* cell)
{
    const auto item = cell->Get<PartyEditSelectItem>();
    if (!item || index < 0 || index >= int(_currentList.size()))
        return;
    const PartyCandidate& candidate = _currentList[size_t(index)];
    // The callbacks ask the cell for its data at the time of the tap. Capturing candidate instead
    // would keep a reference into _currentList, which the next Filter replaces.
    item->OnTap = {this, [this](PartyEditSelectItem* tapped)
        { IsSpiritList() ? OnTapSpirit(tapped->GetSpiritData()) : OnTapStyle(tapped->GetStyleData()); }};
    item->OnPress = {this, [this](PartyEditSelectItem* pressed)
        { IsSpiritList() ? OnPressSpirit(pressed->GetSpiritData()) : OnPressStyle(pressed->GetStyleData()); }};
    item->Initialize({.Style = candidate.Style,
        .Spirit = candidate.Spirit,
        .Party = _it.Party,
        .LocalPartys = _it.LocalPartys,
        .QuestInfo = _it.QuestInfo,
        .Events = _events,
        .SortParam = _setting->SortParam,
        .IsSelected = _it.SelectedId == GetId(candidate),
        .IsDungeon = _it.Mode == PartyEditMode::Dungeon});
}

Handle<PartyEditSelectItem> PartyEditSelectList::GetStyleListItem(int64_t styleId) const
{
    // Inactive cells are passed over, as they can still hold the style they were last filled with.
    for (const auto& cell : _endlessGrid->GetItemList())
        if (const auto item = cell->Get<PartyEditSelectItem>();
            item && cell->IsActive() && item->GetStyleData() && item->GetStyleData()->StyleId == styleId)
            return item;
    return nullptr;
}

List<Ref<PlayerStyleData>> PartyEditSelectList::GetStyleList() const
{
    List<Ref<PlayerStyleData>> styles;
    for (const PartyCandidate& candidate : _currentList)
        if (candidate.Style)
            styles.push_back(candidate.Style);
    return styles;
}

List<int64_t> PartyEditSelectList::GetSpiritIds(const SpiritData& spirit) const
{
    // With spirits of UniqueIdx 5, 8 and 9 and SpiritId 10, 10 and 11, the ids are 5 and 9. Asked
    // about 8, the result is empty, because 5 already stands for that kind. Another sort order can
    // change which one comes first.
    List<int64_t> ids;
    std::set<int64_t> kinds;
    for (const PartyCandidate& candidate : _currentList)
        if (candidate.Spirit && kinds.insert(candidate.Spirit->SpiritId).second)
            ids.push_back(candidate.Spirit->UniqueIdx);
    return std::ranges::find(ids, spirit.UniqueIdx) == ids.end() ? List<int64_t>() : ids;
}

void PartyEditSelectList::Bind(SceneFields& fields)
{
    // The base class's own fields are bound by this call, which the override would otherwise leave
    // out.
    SortFilter::Bind(fields);
    fields.Bind(NAMED(_endlessGrid, _emptyText, _awayNote, _title, _removeButton, _closeButton));
}

} // namespace App
