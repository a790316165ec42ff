/*
 * Shows one place of the coast: its picture, the person who speaks there, and the list of its
 * quests that are open and not used up. Initialize reads the place, builds the list and starts the
 * pictures loading; Open then waits for them, fills the grid and plays the panel in, so Initialize
 * has to come first. A tapped row goes through SelectQuest, which checks the quest once more, may
 * show its detail page, and starts it. A wish to go elsewhere leaves through OnToOtherPlace, and
 * the owner closes the panel. _isOpen stays true until the way out has been played, which is what
 * IsClose tells the owner.
 */
#include "coast/WorldMapQuestSelect.hpp"

#include "audio/AudioManager.hpp"
#include "coast/WorldMapDialogContent.hpp"
#include "core/Message.hpp"
#include "core/time/TimeUtil.hpp"
#include "core/util/Lottery.hpp"
#include "data/queries/ability/MstAbilityPanelSetRecordExtensions.hpp"
#include "data/queries/chara/MstCharaRecordExtensions.hpp"
#include "data/rules/player/StaminaOfPlayer.hpp"
#include "data/rules/quest/QuestConditions.hpp"
#include "data/user/UserDataExtensions.hpp"
#include "dialogs/DialogManager.hpp"
#include "dialogs/NowLoading.hpp"
#include "hub/map/StoryMaps.hpp"
#include "hub/quest/QuestEntry.hpp"
#include "kit/coast/CoastQuests.hpp"
#include "kit/coast/WorldMapLoading.hpp"
#include "kit/skills/CharaInfoAbilityWindow.hpp"
#include "kit/tutorial/TaughtTap.hpp"
#include "menus/home/HomeVisit.hpp"
#include "quest/QuestManager.hpp"
#include "records/master/ability_panel.hpp"
#include "records/master/chara.hpp"
#include "records/master/map.hpp"
#include "records/master/message_ids.hpp"
#include "records/master/player.hpp"
#include "records/user/progress.hpp"
#include "storage/AppPrefs.hpp"

#include <algorithm>

namespace App
{

HOVRA_COMPONENT(WorldMapQuestSelect)

namespace
{

// Both kinds of guide rows: those of a quest, and those of a place.
template <class Row>
CoastGuide::Words MakeWords(const Row& row)
{
    CoastGuide::Words words{.Speaker = GetDisplayName(Master().Get<MstCharaRecord>().Get(row.CharaId)),
        .SpineImageId = row.SpineImageId,
        .BodyAnimationId = row.BodyAnimationId,
        .FaceAnimationId = row.FaceAnimationId};
    for (const auto& line : Master().Get<MstWorldMapPlaceNavigateMessageRecord>().Each(row.NavigateMessageId))
        words.Lines.emplace_back(line.Message);
    return words;
}

// A PlayableNum of 0 or less sets no limit. With 3, a quest cleared twice is still offered, and
// from the third clear on it is dropped from the list.
bool IsUsedUp(const MstQuestRecord* quest)
{
    return quest->PlayableNum > 0 && Hub<QuestEntry>()->GetQuestClearCount(quest->Id) >= quest->PlayableNum;
}

} // namespace

void WorldMapQuestSelect::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_backgroundImage, _iconImage, _placeName, _placeInfoButton, _animation, _guide, _emptyText,
        _cover, _loading, _endlessGrid, _nullWindow, _root, _overlay, _questDetailTemplate, _rarityBreakResultTemplate,
        _bondStoryResultTemplate, _abilityWindowTemplate, _spotInfoTemplate));
}

void WorldMapQuestSelect::WhenCreated()
{
    OnTap(_placeInfoButton, {this, &WorldMapQuestSelect::ShowInfo});
    _endlessGrid->OnUpdateItem().AddListener({this, &WorldMapQuestSelect::OnUpdateItem});
    UIUtil::SetDisplay(_animation, false); // no place is known yet
}

// ---- the place

void WorldMapQuestSelect::Initialize(const TranslateSetting& setting)
{
    _placeSetting = setting;
    // A wish that a dialog left behind at the former place must not lead away from this one.
    _toOtherPlace.reset();
    int64_t backId = 0, iconId = 0, navigateId = 0;
    // Generic, because the two kinds of place records are different types that share these fields.
    // The icon is read outside it, for the ordinary kind alone, so an event place keeps iconId at
    // 0 and shows its name without an icon.
    const auto read = [&](const auto& place)
    {
        _questSetId = place->QuestSetId;
        backId = place->BackId;
        navigateId = place->PlaceNavigateId;
        _placeInfo = place->PlaceInfo;
        UIUtil::SetText(_placeName, place->DisplayName);
    };
    if (setting.WorldMapPlaceRecord)
    {
        read(setting.WorldMapPlaceRecord);
        iconId = setting.WorldMapPlaceRecord->IconId;
    }
    else
        read(setting.WorldMapEventPlaceRecord);

    // Taken as a copy before any row is drawn: drawing a row deletes its quest from the stored
    // marks, while this list goes on showing the mark until the next Initialize.
    _newMarkQuest = AppPrefs::GetNewPlayableWorldQuest();
    _questList = CreateQuestList(_questSetId);
    // SetUpEndlessGrid uses this up once, so that a new place starts the grid afresh while a later
    // refill of the same place does not.
    _resetGridPosition = true;
    UIUtil::SetDisplay(_emptyText, _questList.empty());
    UIUtil::SetDisplay(_iconImage, false);
    UIUtil::SetDisplay(_iconImage->GetSceneObject(), iconId > 0); // else the name takes its place
    SpriteManager::SetWorldMapBackImage(_backgroundImage, backId, _backLoadInfo);
    if (iconId > 0)
        SpriteManager::SetWorldMapIconImage(_iconImage, iconId, _iconLoadInfo);
    // Has to follow _placeSetting and _questList, since it picks the speaker from both.
    SetCharacter(navigateId);
    UIUtil::SetDisplay(_animation, false); // until it comes in
}

// The conditions are judged at server time on each call, so calling it again later may give a
// shorter or longer list. A set id of 0 or less means a place without quests.
WorldMapQuestSelect::Quests WorldMapQuestSelect::CreateQuestList(int64_t questSetId) const
{
    if (questSetId <= 0)
        return Quests::Empty();
    const auto open = CalcQuest::CheckOpenConditionForWorldQuestByQuestSet(
        Master(), Hub()->User(), TimeUtil::ServerTime(), questSetId);
    auto quests = GetQuest(Master(), questSetId);
    std::erase_if(quests,
        [&open](const auto& quest) { return std::ranges::find(open, quest->Id) == open.end() || IsUsedUp(quest); });
    QuestCompare::Sort(quests);
    return quests;
}

// Somebody speaks of a quest that waits, of the focused one before others; else of the place.
void WorldMapQuestSelect::SetCharacter(int64_t placeNavigateId)
{
    // A copy, as the order in which quests are spoken of differs from that of the rows, and the
    // grid's indices refer to _questList.
    auto quests = _questList;
    // A focused quest that is listed becomes the sole candidate. If it has no guide rows or isn't
    // waiting to be played, the words fall to the place and not to another quest.
    if (const int focus = GetIndex(FieldOf(_placeSetting.FocusQuestRecord, &MstQuestRecord::Id)); focus >= 0)
        quests = {_questList[size_t(focus)]};
    // The id is negated so that within one type the higher id comes first: of 12 and 15, -15 sorts
    // before -12, and 15 is spoken of.
    std::ranges::stable_sort(
        quests, {}, [](const auto& quest) { return std::pair(QuestCompare::GetQuestTypeOrder(quest), -quest->Id); });
    const auto guides = Master().Get<MstWorldMapPlaceQuestNavigateRecord>();
    // The first guide row of the first quest that is playable and not yet achieved wins, and ends
    // the search.
    for (const auto& quest : quests)
        for (const auto& guide : guides.Each(&MstWorldMapPlaceQuestNavigateRecord::Id, quest->Id))
            if (Hub<StoryMaps>()->IsPlayable(quest->Id) && !Hub<QuestEntry>()->IsAchieveQuest(quest->Id))
                return _guide->Show(MakeWords(guide));
    const auto rows = placeNavigateId > 0 ? Master().Get<MstWorldMapPlaceNavigateRecord>().GetSet(placeNavigateId)
                                          : List<Ref<const MstWorldMapPlaceNavigateRecord>>::Empty();
    // The test for empty comes before the draw, so that no index is drawn from zero rows. Show is
    // called even then, with empty words, so the guide hears of the change of place.
    _guide->Show(rows.empty() ? CoastGuide::Words() : MakeWords(*rows[size_t(Lottery::Random(int64_t(rows.size())))]));
}

// Set before the routine starts, so that IsClose is false at once for an owner that begins to
// wait. The owner may call this again while the panel is open, for instance after the side menu or
// a lesson; nothing is replayed then.
void WorldMapQuestSelect::Open()
{
    if (_isOpen)
        return;
    _isOpen = true;
    Do({this, &WorldMapQuestSelect::ComeIn});
}

// Returns before the panel has gone. Wait for IsClose, which turns true when GoOut has finished.
void WorldMapQuestSelect::Close() { Do({this, &WorldMapQuestSelect::GoOut}); }

// A normal entry lifts the loading screen and plays the panel in. With a cleared quest to tell of,
// both are skipped: the panel goes straight to its resting pose and UpdateQuestClear takes over,
// with the loading screen untouched here.
Routine WorldMapQuestSelect::ComeIn()
{
    co_yield WaitForPictures();
    if (_clearQuestId == 0)
    {
        // Still up when the player was sent straight to this place, since the map hands over
        // without hiding it.
        if (NowLoading::Instance()->IsShow())
            NowLoading::Instance()->Hide();
        co_yield UIUtil::WaitForPlayAnimation(_animation, "In");
    }
    Stay();
    if (_clearQuestId != 0)
        co_yield UpdateQuestClear();
}

// Waits for the background and the guide, but not for the icon. The grid is filled here and not in
// Initialize, so its focus follows the _clearQuestId that holds at this moment.
Routine WorldMapQuestSelect::WaitForPictures()
{
    UIUtil::SetDisplay(_loading, true);
    if (_backLoadInfo.LoadState)
        co_yield _backLoadInfo.LoadState;
    while (_guide->IsLoading())
        co_yield Frame{};
    UIUtil::SetDisplay(_animation, true);
    SetUpEndlessGrid();
    _guide->Move();
}

void WorldMapQuestSelect::Stay()
{
    UIUtil::PlaySafe(_animation, "Default");
    UIUtil::SetDisplay(_loading, false); // what has come covers it
}

Routine WorldMapQuestSelect::GoOut()
{
    co_yield UIUtil::WaitForPlayAnimation(_animation, "Out");
    // Last on purpose: an owner that saw the panel closed any earlier would hide it in the middle
    // of its animation.
    _isOpen = false;
}

int WorldMapQuestSelect::GetIndex(int64_t questId) const
{
    const auto found = std::ranges::find(_questList, questId, [](const auto& quest) { return quest->Id; });
    return found == _questList.end() ? -1 : int(found - _questList.begin());
}

void WorldMapQuestSelect::SetUpEndlessGrid()
{
    // True for the first fill after Initialize, false for later ones until the next Initialize.
    const bool isFresh = std::exchange(_resetGridPosition, false);
    _endlessGrid->SetMaxItemCount(int(_questList.size()), isFresh);
    const int focus = GetIndex(FieldOf(_placeSetting.FocusQuestRecord, &MstQuestRecord::Id));
    // Focus on the wanted quest gives way while results of a cleared one are to be shown.
    // Otherwise a refill redraws the cells by force, because the same count may now stand for
    // other quests.
    if (focus >= 0 && _clearQuestId == 0)
        _endlessGrid->Focus(focus);
    else if (!isFresh)
        _endlessGrid->ForceUpdateItems();
}

void WorldMapQuestSelect::OnUpdateItem(int index, SceneObject* cell)
{
    if (index < 0 || size_t(index) >= _questList.size())
        return;
    const auto& quest = _questList[size_t(index)];
    const bool isNew = std::ranges::find(_newMarkQuest, quest->Id) != _newMarkQuest.end();
    // Counted as seen once its row is drawn, not when it is tapped. A quest further down that was
    // never scrolled to keeps its stored mark.
    if (isNew)
        AppPrefs::DeleteNewPlayableWorldQuest(quest->Id);
    const auto row = cell->Get<WorldMapQuestSelectItemParent>();
    // Both callbacks must be set before Initialize, which hands them on to the row it creates.
    row->OnTapItem = {this, &WorldMapQuestSelect::OnTapItem};
    row->OnTapAbility = {
        this, [this](const auto& panelSet) { Do({this, [this, panelSet] { return ShowAbility(panelSet); }}); }};
    // Checked for each drawn row, so a cell scrolled back into view shows the present state. The
    // place record is empty for an event place.
    row->Initialize(
        quest, _placeSetting.WorldMapPlaceRecord, Hub<StoryMaps>()->CheckQuestPlayable(quest->Id).first, isNew);
}

Routine WorldMapQuestSelect::ShowInfo()
{
    const auto window = Instantiate<WorldMapSpotInfoWindow>(_spotInfoTemplate, _nullWindow);
    // A handle to one shared value: the callback holds a copy of the handle, and the loop below
    // reads what it writes there.
    const Answer<bool> isClosed;
    window->OnClose = {Always, [isClosed] { *isClosed = true; }};
    // Uses the picture that the panel already has, so nothing needs to be loaded for the window.
    window->Initialize(_placeName->Text, _placeInfo, _backgroundImage->GetPicture());
    while (!*isClosed)
        co_yield Frame{};
    window->GetSceneObject()->Destroy();
}

// Opens nothing when the panel record isn't found. Otherwise it holds the panel busy until the
// window reports that it was closed.
Routine WorldMapQuestSelect::ShowAbility(Ref<const MstAbilityPanelSetRecord> panelSet)
{
    const auto panel = Master().Get<MstAbilityPanelRecord>().Get(panelSet->PanelId);
    if (!panel)
        co_return;
    const auto window = Instantiate<CharaInfoAbilityWindow>(_abilityWindowTemplate, _nullWindow);
    const Answer<bool> isClosed;
    const Callback<void(bool)> close = {Always, [isClosed](bool) { *isClosed = true; }};
    window->InitializeByAbilityPanel(close, GetSceneObject(), panel, GetStyle(panelSet, Master()), 1);
    while (!*isClosed)
        co_yield Frame{};
    window->Dismiss();
}

// ---- into a quest

void WorldMapQuestSelect::OnTapItem(Handle<WorldMapQuestSelectItem> item)
{
    // The record is taken at the tap, not when the routine runs: refilling the cell destroys the
    // row, and the item with it.
    Do({this, [this, quest = item->GetQuestRecord()] { return SelectQuest(quest); }});
}

Routine WorldMapQuestSelect::SelectQuest(Ref<const MstQuestRecord> quest)
{
    // Spent by this one tap, whether or not the quest turns out to be playable.
    const bool isTaught = std::exchange(_isTaught, false);
    const CheckResult playable = Hub<StoryMaps>()->CheckQuestPlayable(quest->Id).first; // now: some end while listed
    if (playable != CheckResult::Playable)
    {
        const Answer<std::optional<TranslateSetting>> place;
        co_yield TellWhyNotPlayable(quest, playable, place, false);
        // Only tells the owner, which then closes this panel; nothing is closed here.
        if (*place)
            OnToOtherPlace(**place);
        // The quest is no longer open, so the list is built again to drop it. The grid is not
        // reset for this, and for other refusals the list stays as it is.
        if (playable == CheckResult::OpenConditionError)
        {
            _questList = CreateQuestList(_questSetId);
            UIUtil::SetDisplay(_emptyText, _questList.empty());
            SetUpEndlessGrid();
        }
        co_return;
    }
    // Without enough Breath the page is needed, which offers some.
    const bool isAtOnce = isTaught && GetCurrentStamina(MstStaminaTypeEnum::Main) >= quest->UseStamina;
    // Tested from left to right, so the page opens only for a quest with a battle that isn't begun
    // at once. In a lesson with a cost of 10, a stamina of 10 starts directly and 9 brings the
    // page.
    if (!HasBattle(quest) || isAtOnce || co_await ShowDetail(quest))
        co_yield StartQuest(quest);
}

Reply<bool> WorldMapQuestSelect::ShowDetail(Ref<const MstQuestRecord> quest)
{
    UIUtil::PlaySafe(_animation, "Dun_In");
    // Made on first use and kept. Initialize gives it new callbacks each time, tied to the answers
    // of this call.
    if (!_questDetail)
        _questDetail = Instantiate<QuestDetail>(_questDetailTemplate, _nullWindow);
    const Answer<bool> isBack, isGoing;
    _questDetail->Initialize({.HeaderName = Message::Get(MstMessageTypeEnum::QuestSelect),
        .DetailMode = QuestDetail::Mode::WorldQuest,
        .QuestRecord = quest,
        .OnTapBack = {Always, [isBack] { *isBack = true; }},
        .OnTapToQuest = {Always, [isGoing] { *isGoing = true; }},
        .Root = _root});
    while (!*isBack && !*isGoing)
        co_yield Frame{};
    // Going back restores the list and waits for it. Setting out skips that, as the loading screen
    // follows.
    if (*isBack)
        co_yield UIUtil::WaitForPlayAnimation(_animation, "Dun_Out");
    co_return *isGoing;
}

Routine WorldMapQuestSelect::StartQuest(Ref<const MstQuestRecord> quest)
{
    const auto elements = GetQuestElements(quest, Master());
    const auto played = GetQuestData(&Hub()->User(), quest->Id);
    // Tells of a quest left part of the way. With 3 elements, sub ids 1 and 2 bring the notice; 0
    // is the beginning, and 3 lies past the last one.
    if (played && played->ElementSubId > 0 && size_t(played->ElementSubId) < elements.size())
        co_yield DialogManager::OpenNotice("", Message::Get(MstMessageTypeEnum::MsgQuestReturn));

    // Without any drama scene the ordinary loading screen will do. One element with a drama is
    // enough for the quest's own loading screen, with the login checked before the music stops.
    if (std::ranges::none_of(elements, [](const auto& element) { return element->DramaSceneId > 0; }))
        co_yield NowLoading::Instance()->ShowAndWaitFinish();
    else
    {
        co_yield HomeVisit::CheckReloginAndWait();
        AudioManager::StopBgmAll();
        co_yield WorldMapLoading::Show(WorldMapLoading::GetContent(quest->Id));
    }
    const auto start = MakeRef<QuestStartData>();
    start->QuestId = quest->Id;
    // Names the scene to come back to after the quest.
    start->ReturnSceneName = SceneDefine::GetName(SceneDefine::StaticScene::WorldMap);
    co_yield QuestManager::Instance()->StartQuest(start);
}

Routine WorldMapQuestSelect::ShowDialogs(std::vector<Ref<Dialog::Setting>> dialogs)
{
    for (const auto& dialog : dialogs)
    {
        // An empty entry is passed over, but the wish to go elsewhere is still looked at after it.
        if (dialog)
            co_yield DialogManager::OpenModal(dialog);
        if (!_toOtherPlace)
            continue;
        // The wish is cleared before the callback runs, and the remaining dialogs are dropped: if
        // the second of three leads away, the third isn't opened.
        OnToOtherPlace(*std::exchange(_toOtherPlace, std::nullopt));
        co_return;
    }
}

// ---- the first time

Routine WorldMapQuestSelect::ShowTutorial(int64_t questId)
{
    // Does the work of Open itself, since the caller waits for this routine directly. Cleared
    // quests play no part here.
    _isOpen = true;
    co_yield WaitForPictures();
    co_yield UIUtil::WaitForPlayAnimation(_animation, "In");
    Stay();

    const auto& cells = _endlessGrid->GetItemList();
    const auto isIt = [questId](const auto& cell)
    {
        const auto item = cell->template Get<WorldMapQuestSelectItemParent>()->GetQuestSelectItem();
        // A cell whose quest kind has no row holds no item, so that is tested before its record is
        // read.
        return item && item->GetQuestRecord()->Id == questId;
    };
    const auto cell = std::ranges::find_if(cells, isIt);
    // Closed without an animation, which lets the caller go on to the map instead of this panel.
    if (cell == cells.end())
        _isOpen = false;
    else
    {
        // Set before the wait, because the awaited tap runs SelectQuest, which reads it.
        _isTaught = true;
        co_yield WaitForTaughtTap((*cell)->Get<WorldMapQuestSelectItemParent>()->GetQuestSelectItem()->GetButton());
    }
}

} // namespace App
