/*
 * Shows the prizes of a lucky box in a dialog, with tabs for the kinds of boxes. Show hands the
 * dialog an answer that works both ways: it brings in the pattern and prize to start with, and
 * takes out those whose info button was tapped. ShowPrizes sets the displayed pattern and refills
 * the grid, which asks OnUpdateItem for each cell; ShowTabs marks the tab of that pattern.
 */
#include "box/EventGachaBoxDialogContent.hpp"

#include "core/Message.hpp"
#include "data/user/UserDataExtensions.hpp"
#include "dialogs/DialogManager.hpp"
#include "engine/SceneFields.hpp"
#include "hub/HubBase.hpp"
#include "records/master/message_ids.hpp"

#include <algorithm>

namespace App
{

HOVRA_COMPONENT(EventGachaBoxDialogContent)

namespace
{

// For which boxes a pattern goes, up to the next one.
std::string GetTabText(const MstEventGachaBoxPatternRecord& pattern, const MstEventGachaBoxPatternRecord* next)
{
    using enum MstMessageTypeEnum;
    if (!next)
        return Message::Get(AnyCountMoreThan, {pattern.Count});
    // With patterns from 1, 2 and 5, the first covers just box 1, the second 2 to 4, and the last
    // is open-ended. Two patterns with the same Count give the earlier one an empty text.
    const int64_t last = next->Count - 1;
    return last > pattern.Count ? Message::Get(AnyCountRange, {pattern.Count, last})
        : last == pattern.Count ? Message::Get(AnyCount, {pattern.Count})
                                : "";
}

} // namespace

Reply<EventGachaBoxDialogContent::FocusData> EventGachaBoxDialogContent::Show(
    Ref<const MstEventGachaRecord> gacha, FocusData focus)
{
    const Answer<FocusData> next(focus);
    const auto dialog = MakeRef<Dialog::Setting>("", "box/BoxDialogContent");
    dialog->EnableHeader = false;
    dialog->InitializeContent<EventGachaBoxDialogContent>(gacha, next);
    co_yield DialogManager::OpenModal(dialog);
    co_return *next;
}

void EventGachaBoxDialogContent::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_endlessGrid, _tabs, _currentBadges, _currentCountText));
}

void EventGachaBoxDialogContent::Initialize(const Ref<const MstEventGachaRecord>& gacha, const Answer<FocusData>& focus)
{
    _eventGachaRecord = gacha;
    _eventGachaData = GetEventGachaData(&Hub()->User(), gacha->Id);
    if (!_eventGachaData)
        return _parentDialog->ForceClose();
    _focus = focus;
    // The answer is emptied as it is read, so that closing the dialog from here on without tapping
    // an info button returns an empty focus.
    const auto [pattern, prize] = std::exchange(*focus, FocusData());
    UIUtil::SetText(_currentCountText, GetCurrentCountText(*_eventGachaData));
    // The listener has to be in place before ShowPrizes, whose forced update fills the cells
    // through it.
    _endlessGrid->OnUpdateItem().AddListener({this, &EventGachaBoxDialogContent::OnUpdateItem});

    const BoxPatterns boxes = GetBoxPatterns(gacha, _eventGachaData->BoxCount);
    // Set before ShowTabs, which compares each tab with it. It is left alone when the player has
    // no current kind, and then no prizes are loaded.
    if (boxes.Current < boxes.Patterns.size())
        _dispPatternRecord = pattern ? pattern : boxes.Patterns[boxes.Current];
    ShowTabs(boxes);
    if (_dispPatternRecord)
        ShowPrizes(_dispPatternRecord);
    if (const auto found = std::ranges::find(_boxItemList, prize, &BoxItem::LotSetRecord); found != _boxItemList.end())
        _endlessGrid->Focus(int(found - _boxItemList.begin()));
}

// As many kinds as there are tabs, from the player's own on.
void EventGachaBoxDialogContent::ShowTabs(const BoxPatterns& boxes)
{
    // Without a current kind the count is 0, so the loop hides the tabs and skips the lines that
    // read _dispPatternRecord.
    const size_t count = boxes.Current < boxes.Patterns.size() ? boxes.Patterns.size() : 0;
    // The window stops at the last kind: if MaxTabNum were 4, six kinds with the player at index 4
    // would start at min(4, 2) = 2 and show 2 to 5.
    const size_t first = count > MaxTabNum ? std::min(boxes.Current, count - MaxTabNum) : 0;
    for (size_t i = 0; i < _tabs.size(); ++i)
    {
        const size_t index = first + i;
        UIUtil::SetDisplay(_tabs[i], index < count && i < MaxTabNum);
        UIUtil::SetDisplay(_currentBadges[i], index == boxes.Current);
        if (index >= count)
            continue;
        const auto pattern = boxes.Patterns[index];
        _tabs[i]->SetText(GetTabText(*pattern, index + 1 < count ? boxes.Patterns[index + 1].get() : nullptr));
        _tabs[i]->Set(pattern->Count == _dispPatternRecord->Count);
        // ShowTabs runs again after each change of tab, so without this the listeners would pile
        // up.
        _tabs[i]->GetButton()->RemoveAllListeners();
        UIUtil::AddListener(_tabs[i]->GetButton(),
            {this, [this, pattern, boxes]
                {
                    if (!IsIdle() || pattern->Count == _dispPatternRecord->Count)
                        return;
                    // The prizes come first because they change _dispPatternRecord, by which
                    // ShowTabs decides the marked tab.
                    ShowPrizes(pattern);
                    ShowTabs(boxes);
                }});
    }
}

void EventGachaBoxDialogContent::ShowPrizes(const Ref<const MstEventGachaBoxPatternRecord>& pattern)
{
    _dispPatternRecord = pattern;
    // The list must be replaced before the grid updates, since OnUpdateItem reads from it.
    _boxItemList = GetBoxItems(_eventGachaRecord, *_eventGachaData, *pattern);
    _endlessGrid->SetMaxItemCount(int(_boxItemList.size()));
    _endlessGrid->ForceUpdateItems();
}

void EventGachaBoxDialogContent::OnUpdateItem(int index, SceneObject* cell)
{
    const auto item = cell->Get<EventGachaBoxListItem>();
    // A negative index turns into a huge size_t and is refused by the same test.
    if (!item || size_t(index) >= _boxItemList.size())
        return;
    item->OnTapInfoButton = {this, [this](const Ref<const MstEventGachaLotSetRecord>& prize)
        {
            if (!IsIdle())
                return;
            *_focus = {_dispPatternRecord, prize};
            // The answer is written before closing, as Show reads it once the dialog has ended.
            // Passing it to Show again reopens the same kind of box at that prize.
            _parentDialog->ForceClose();
        }};
    item->Initialize(_boxItemList[size_t(index)], _dispPatternRecord->Type == MstEventGachaTypeEnum::Box);
}

} // namespace App
