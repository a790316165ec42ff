/*
 * Lists the opened quests of the coast under one tab for each kind. SetUp fills a table by kind,
 * which the tabs' dots, the grid and the cells then read. Opening and closing run as tasks that
 * wait for their animations, and tabs react only when the list is open and idle. A tap on a row
 * either passes on the way to its quest or first tells why it can't be played.
 */
#include "coast/WorldMapQuestList.hpp"

#include "coast/WorldMapDialogContent.hpp"
#include "core/time/TimeUtil.hpp"
#include "data/rules/quest/QuestConditions.hpp"
#include "hub/map/StoryMaps.hpp"
#include "hub/quest/QuestEntry.hpp"
#include "kit/coast/CoastQuests.hpp"
#include "records/master/map.hpp"
#include "storage/AppPrefs.hpp"

#include <algorithm>

namespace App
{

HOVRA_COMPONENT(WorldMapQuestListTab)
HOVRA_COMPONENT(WorldMapQuestList)

namespace
{

using enum MstQuestTypeEnum;

// Tabs are matched to kinds by position, so _questListTab needs an entry for each of these, in
// this order. The first is the one shown on opening.
constexpr MstQuestTypeEnum TabOrder[] = {Daily, EventStory, SideStory, Fragment, Style, RarityBreak, Sub};

} // namespace

void WorldMapQuestListTab::Initialize(
    MstQuestTypeEnum questType, bool badgeEnable, const Callback<void(MstQuestTypeEnum)>& onTapTab)
{
    _badge->SetSimpleBadge(badgeEnable);
    // A toggle also reports being switched off, which is ignored here so that a change of tab
    // counts once.
    const auto tell = [questType, onTapTab](bool isOn)
    {
        if (isOn)
            onTapTab(questType);
    };
    UIUtil::AddListener(_toggle, {this, tell});
}

void WorldMapQuestList::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_animation, _endlessGrid, _questListTab, _emptyText));
}

void WorldMapQuestList::WhenCreated()
{
    _endlessGrid->OnUpdateItem().AddListener({this, &WorldMapQuestList::OnUpdateItem});
}

void WorldMapQuestList::SetUp()
{
    const auto& master = Master();
    // A quest leaves the list once its plays are used up: with PlayableNum 3 it stays after two
    // clears and goes after three. Zero or less means no limit.
    for (const int64_t id : CalcQuest::CheckOpenConditionForWorldQuest(master, Hub()->User(), TimeUtil::ServerTime()))
        if (const auto quest = master.Get<MstQuestRecord>().Get(id);
            quest->PlayableNum <= 0 || Hub<QuestEntry>()->GetQuestClearCount(id) < quest->PlayableNum)
            _openedQuestTypeTable[quest->QuestType].push_back(quest);
    for (auto& [type, quests] : _openedQuestTypeTable)
        QuestCompare::Sort(quests);
    // Looking up a kind without quests adds an empty list, so its tab is still set up, without a
    // dot.
    for (size_t i = 0; i < std::size(TabOrder); ++i)
        _questListTab[i]->Initialize(TabOrder[i],
            std::ranges::any_of(_openedQuestTypeTable[TabOrder[i]],
                [](const auto& quest) { return Hub<StoryMaps>()->IsPlayable(quest->Id); }),
            {this, &WorldMapQuestList::OnTapTab});
}

void WorldMapQuestList::Open()
{
    if (_isOpen)
        return;
    _isOpen = true;
    Do({this, &WorldMapQuestList::ComeIn});
}

void WorldMapQuestList::Close() { Do({this, &WorldMapQuestList::GoOut}); }

Routine WorldMapQuestList::ComeIn()
{
    // Set before the toggle is switched on, so that OnTapTab sees the same kind and doesn't fill
    // the grid a second time.
    _currentQuestType = TabOrder[0];
    // Copied before the grid is filled, as each new row removes its id from the stored list when
    // drawn.
    _newQuestList = AppPrefs::GetNewPlayableWorldQuest();
    _questListTab[0]->SetTab(true);
    UpdateEndlessGrid();
    co_yield UIUtil::WaitForPlayAnimation(_animation, "In");
    UIUtil::PlaySafe(_animation, "Default");
}

Routine WorldMapQuestList::GoOut()
{
    co_yield UIUtil::WaitForPlayAnimation(_animation, "Out");
    // Only now does IsClose become true; until the animation ends, Open does nothing.
    _isOpen = false;
}

void WorldMapQuestList::OnTapTab(MstQuestTypeEnum questType)
{
    if (!IsIdle() || questType == _currentQuestType)
        return;
    _currentQuestType = questType;
    UpdateEndlessGrid();
}

void WorldMapQuestList::UpdateEndlessGrid()
{
    const auto& quests = _openedQuestTypeTable[_currentQuestType];
    _endlessGrid->SetMaxItemCount(int(quests.size()));
    UIUtil::SetDisplay(_emptyText, quests.empty());
}

void WorldMapQuestList::OnUpdateItem(int index, SceneObject* cell)
{
    const auto& quests = _openedQuestTypeTable[_currentQuestType];
    if (index < 0 || size_t(index) >= quests.size())
        return;
    const auto& quest = quests[size_t(index)];
    const auto item = cell->Get<WorldMapQuestListItemParent>();
    const auto select = [this](const Handle<WorldMapQuestListItem>& tapped)
    {
        // Quest and check result are taken from the row at the tap, since the grid may give the
        // cell another quest later.
        const auto go = [this, wanted = tapped->GetQuestRecord(), playable = tapped->GetPlayableCheckResult()]
        { return SelectQuest(wanted, playable); };
        Do({this, go});
    };
    item->Initialize(quest, GetWorldMapPlace(quest, Master()), Hub<StoryMaps>()->CheckQuestPlayable(quest->Id).first,
        std::ranges::find(_newQuestList, quest->Id) != _newQuestList.end(), {this, select});
}

Routine WorldMapQuestList::SelectQuest(Ref<const MstQuestRecord> quest, WorldMapQuestRow::CheckResult playable)
{
    const Answer<std::optional<TranslateSetting>> place;
    if (playable == WorldMapQuestRow::CheckResult::Playable)
        *place = TranslateSetting::Create(quest->Id);
    else
        co_yield TellWhyNotPlayable(quest, playable, place, true);
    // Stays empty if the player chose no place, and then nothing is passed on.
    if (*place)
        OnTapItem(**place);
}

} // namespace App
