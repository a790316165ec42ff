/*
 * Runs a chooser of two levels on a state machine: first the categories, then the chapters of one
 * of them. A tap is taken in Idle; it stores the choice and moves to a state whose routine plays
 * the exit clip and then rebuilds the list or reports through a callback. _type and
 * _currentCategory decide what BuildList puts into _items, and the grid reads its rows from there,
 * so a change of either shows after the next BuildList.
 */
#include "book/words/KeywordCategorySelect.hpp"

#include "book/words/KeywordCategoryListItem.hpp"
#include "core/Message.hpp"
#include "dialogs/NowLoading.hpp"
#include "dialogs/SimpleInformation.hpp"
#include "hub/map/StoryMaps.hpp"
#include "records/master/message_ids.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(KeywordCategorySelect)

void KeywordCategorySelect::WhenCreated()
{
    _stateMachine.Register(State::Wait, {this, &KeywordCategorySelect::UpdateWait});
    _stateMachine.Register(State::ChangeListIn, {this, &KeywordCategorySelect::UpdateChangeListIn});
    _stateMachine.Register(State::ChangeListReturn, {this, &KeywordCategorySelect::UpdateChangeListReturn});
    _stateMachine.Register(State::Translate, {this, &KeywordCategorySelect::UpdateTranslate});
    _stateMachine.Register(State::TranslateBack, {this, &KeywordCategorySelect::UpdateTranslateBack});
    _endlessGrid->OnUpdateItem().AddListener({this, &KeywordCategorySelect::OnUpdateItem});
}

// The category is no parameter: opening with ChapterSelect lists the chapters of the category that
// was tapped last.
void KeywordCategorySelect::Initialize(ItemType type, OnChoose callback)
{
    _callback = std::move(callback);
    _type = type;
    BuildList();
    _stateMachine.Next(State::Wait);
}

// World does not get here through a tap, since OnTapCategory sends it straight to Translate; the
// last branch therefore serves the events.
void KeywordCategorySelect::BuildList()
{
    using namespace KeywordCategory;
    if (_type == ItemType::CategorySelect)
        _items = GetCategories();
    else if (_currentCategory == TopCategory::Main)
        _items = GetWorldLayers(Hub<StoryMaps>()->GetReachedWorldLayer(false));
    else
        _items = GetEventChapters();
    // _items is replaced before the grid hears of the new count, because OnUpdateItem looks up its
    // rows there by index.
    _endlessGrid->SetMaxItemCount(int(_items.size()));
    _endlessGrid->ForceUpdateItems();
}

void KeywordCategorySelect::OnUpdateItem(int index, SceneObject* row)
{
    const auto item = row->Get<KeywordCategoryListItem>();
    // With 3 items, the indices -1 and 3 leave the row as it was.
    if (!item || index < 0 || size_t(index) >= _items.size())
        return;
    if (_type == ItemType::ChapterSelect)
        item->SetChapter(_items[size_t(index)], {this, &KeywordCategorySelect::OnTapChapter});
    else
        item->SetCategory(_items[size_t(index)], {this, &KeywordCategorySelect::OnTapCategory});
}

// ---- states

Routine KeywordCategorySelect::UpdateWait()
{
    co_yield NowLoading::Instance()->HideAndWaitFinish();
    co_yield UIUtil::WaitForPlayAnimation(_listAnimation, "Default");
    _stateMachine.Next(State::Idle);
}

Routine KeywordCategorySelect::UpdateChangeListIn()
{
    co_yield UIUtil::WaitForPlayAnimation(_listAnimation, "Out");
    // The rows are swapped between the two clips, when the old list has finished its way out.
    BuildList();
    co_yield UIUtil::WaitForPlayAnimation(_listAnimation, "Default");
    _stateMachine.Next(State::Idle);
}

Routine KeywordCategorySelect::UpdateChangeListReturn()
{
    co_yield UIUtil::WaitForPlayAnimation(_listAnimation, "Return_Out");
    BuildList();
    co_yield UIUtil::WaitForPlayAnimation(_listAnimation, "Return_In");
    _stateMachine.Next(State::Idle);
}

// Sets no next state, so unless the owner moves the page on, it stays in Translate and further
// taps are ignored.
Routine KeywordCategorySelect::UpdateTranslate()
{
    co_yield UIUtil::WaitForPlayAnimation(_listAnimation, "Out");
    _callback(_currentWorldLayer, _currentChapter);
}

Routine KeywordCategorySelect::UpdateTranslateBack()
{
    co_yield UIUtil::WaitForPlayAnimation(_listAnimation, "Return_Out");
    OnClose();
}

// ---- taps

void KeywordCategorySelect::OnTapBack()
{
    if (!IsReady())
        return;
    // Read before _type is overwritten: a chapter list goes back to the categories, while the
    // categories close the page.
    const bool isTop = _type == ItemType::CategorySelect;
    _type = ItemType::CategorySelect;
    _stateMachine.Next(isTop ? State::TranslateBack : State::ChangeListReturn);
}

void KeywordCategorySelect::OnTapCategory(KeywordCategory::TopCategory category, bool isLock)
{
    if (!IsReady())
        return;
    // A locked category changes no state, so the list stays ready for the next tap.
    if (isLock)
    {
        SimpleInformation::Tell(MstMessageTypeEnum::WorldStoryOpenInfo);
        return;
    }
    _currentCategory = category;
    // World has no chapters to choose from. Both records are cleared, or the callback would get
    // those of an earlier choice.
    if (category == KeywordCategory::TopCategory::World)
    {
        _currentWorldLayer = nullptr;
        _currentChapter = nullptr;
        _stateMachine.Next(State::Translate);
        return;
    }
    _type = ItemType::ChapterSelect;
    OnListChange(_type);
    _stateMachine.Next(State::ChangeListIn);
}

void KeywordCategorySelect::OnTapChapter(
    Ref<const MstWorldLayerRecord> worldLayer, Ref<const MstDramaChapterRecord> chapter)
{
    if (!IsReady() || _type != ItemType::ChapterSelect)
        return;
    _currentWorldLayer = std::move(worldLayer);
    _currentChapter = std::move(chapter);
    _stateMachine.Next(State::Translate);
}

} // namespace App
