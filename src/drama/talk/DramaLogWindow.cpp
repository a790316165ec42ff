/*
 * Shows the log as a scrolling list and opens an explanation for a tapped keyword. Show copies the
 * entries and adds one item for each; the scroll view later calls ShowItem with the entry's index,
 * which fills the row. A state machine guards every step: the list opens from Closed, and it
 * closes or opens an explanation from Idle. The back key follows the state, closing either the
 * list or the explanation.
 */
#include "drama/talk/DramaLogWindow.hpp"

#include "drama/keyword/DramaKeyword.hpp"
#include "drama/player/DramaSystem.hpp"
#include "drama/talk/DramaLogListItems.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(DramaLogWindow)

void DramaLogWindow::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_root, _closeButton, _scrollView, _talkItemPrefab, _choiceItemPrefab, _keywordCollectItemPrefab,
        _keywordUpgradeItemPrefab, _keywordChoiceItemPrefab, _textNone));
}

void DramaLogWindow::OnAwake()
{
    DramaPart::OnAwake();
    // The other states have no routine; they serve as conditions that the methods test.
    _stateMachine.Register(State::ShowInfo, {this, &DramaLogWindow::UpdateShowInfo});
    _stateMachine.Register(State::CloseInfo, {this, &DramaLogWindow::UpdateCloseInfo});
    OnUpdate.Add({this, [this] { _stateMachine.Update(); }});
}

// Must run before the first Show: the state leaves Init here, and Show does nothing unless it is
// Closed.
void DramaLogWindow::Initialize()
{
    _scrollView->Initialize(false, FreeSizeScrollView::AlignType::Top);
    _scrollView->SetItemPaddingX(5);
    _scrollView->SetItemPaddingY(2, 2);
    _scrollView->SetItemSpace(3);
    _scrollView->SetAutoScrollBottom(true);
    for (const auto& [type, item] :
        std::initializer_list<std::pair<ItemType, Ref<const Template>>>{{ItemType::Talk, _talkItemPrefab},
            {ItemType::Choice, _choiceItemPrefab}, {ItemType::KeywordCollect, _keywordCollectItemPrefab},
            {ItemType::KeywordUpgrade, _keywordUpgradeItemPrefab}, {ItemType::KeywordChoice, _keywordChoiceItemPrefab}})
        _scrollView->RegisterTemplateObj(int32_t(type), item);
    _scrollView->OnDisplayItem.AddOnce({this, &DramaLogWindow::ShowItem});
    // Old listeners go first, so that a second Initialize doesn't leave two calls of Hide on one
    // tap.
    UIUtil::RemoveAllListeners(_closeButton);
    UIUtil::AddListener(_closeButton, {this, &DramaLogWindow::Hide});
    _stateMachine.Next(State::Closed);
}

void DramaLogWindow::Show(const std::vector<DramaLogger::LogUnit>& logUnits)
{
    if (!_stateMachine.IsState(State::Closed))
        return;
    // ShowItem reads this copy by index whenever a row comes into view, so it has to stay
    // unchanged while the list is open.
    _logUnits = logUnits;
    UIUtil::SetDisplay(_textNone, _logUnits.empty());
    UIUtil::SetDisplay(_root, true);
    // The variant's index doubles as the template id. A ChoiceLog at position 3 becomes item 3
    // with template 1, which is ItemType::Choice.
    for (size_t i = 0; i < _logUnits.size(); ++i)
        _scrollView->AddItem(int64_t(i), int32_t(_logUnits[i].index()));
    SetBackKey(&DramaLogWindow::Hide);
    _stateMachine.Next(State::Idle);
}

void DramaLogWindow::Hide()
{
    // While an explanation is open the state isn't Idle, so the list can't be closed beneath it.
    if (!_stateMachine.IsState(State::Idle))
        return;
    _backKey.Pop(this);
    _scrollView->ClearItemAll();
    UIUtil::SetDisplay(_root, false);
    _stateMachine.Next(State::Closed);
}

void DramaLogWindow::SetBackKey(void (DramaLogWindow::*operation)())
{
    // The old entry is taken off first, so this window has one operation on the back key at a
    // time.
    _backKey.Pop(this);
    _backKey.Push(this, {this, operation});
}

void DramaLogWindow::ShowItem(int64_t dataId, int32_t templateId, SceneObject* object, bool isSameOwner)
{
    // A negative id turns into a huge size_t and fails the same bounds check as one past the end.
    if (isSameOwner || !object || size_t(dataId) >= _logUnits.size())
        return;
    const DramaLogger::LogUnit& unit = _logUnits[size_t(dataId)];
    const Callback<void(int64_t, int32_t)> onInfo{this, &DramaLogWindow::OpenKeywordInfoWindow};
    // The template id must match the variant's alternative, or std::get throws.
    switch (ItemType(templateId))
    {
    case ItemType::Talk: return object->Get<DramaLogListItemTalk>()->SetData(std::get<DramaLogger::TalkLog>(unit));
    case ItemType::Choice:
        return object->Get<DramaLogListItemChoice>()->SetData(std::get<DramaLogger::ChoiceLog>(unit));
    case ItemType::KeywordCollect:
        return object->Get<DramaLogListItemKeywordCollect>()->SetData(
            std::get<DramaLogger::KeywordCollectLog>(unit), onInfo);
    case ItemType::KeywordUpgrade:
        return object->Get<DramaLogListItemKeywordUpgrade>()->SetData(
            std::get<DramaLogger::KeywordUpgradeLog>(unit), onInfo);
    case ItemType::KeywordChoice:
        return object->Get<DramaLogListItemKeywordChoice>()->SetData(
            std::get<DramaLogger::KeywordChoiceLog>(unit), onInfo);
    }
}

// ---- about a word

void DramaLogWindow::OpenKeywordInfoWindow(int64_t keywordId, int32_t level)
{
    // A second tap while an explanation is opening or open is dropped, so _infoKeyword isn't
    // replaced under it.
    if (!_stateMachine.IsState(State::Idle))
        return;
    _infoKeyword = MakeRef<KeywordData>();
    _infoKeyword->KeywordId = keywordId;
    _infoKeyword->Lv = level;
    _stateMachine.Next(State::ShowInfo);
}

Routine DramaLogWindow::UpdateShowInfo()
{
    SetBackKey(&DramaLogWindow::CloseKeywordInfoWindow);
    const auto drama = DramaSystem::Instance();
    // Without a keyword part nothing is shown, yet the state still reaches IdleInfo, and the back
    // key leads from there to Idle.
    if (const auto keyword = drama ? drama->DramaKeyword() : nullptr)
        keyword->Show(_infoKeyword, {this, [this] { _stateMachine.Next(State::CloseInfo); }});
    co_yield Frame{};
    _stateMachine.ReserveNext(State::IdleInfo);
}

void DramaLogWindow::CloseKeywordInfoWindow()
{
    // Back does nothing until UpdateShowInfo has brought the state to IdleInfo.
    if (_stateMachine.IsState(State::IdleInfo))
        _stateMachine.Next(State::CloseInfo);
}

Routine DramaLogWindow::UpdateCloseInfo()
{
    // Back closes the list again from here on.
    SetBackKey(&DramaLogWindow::Hide);
    _stateMachine.ReserveNext(State::Idle);
    co_return;
}

} // namespace App
