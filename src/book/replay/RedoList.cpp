/*
 * Lists the towns that have an answer and handles the two things a player can do with one: use a
 * ribbon or change the chosen route. Taps come from the RedoListItem cells through callbacks and
 * count only while IsReady holds, that is, with no rest state set and no dialog task running.
 * Using a ribbon is passed on to the owner, and the list rests until BackState. Changing the route
 * runs here as a coroutine: dialog, server request, then a refresh of the cell.
 */
#include "book/replay/RedoList.hpp"

#include "audio/AudioManager.hpp"
#include "book/replay/BookmarkListDialogContent.hpp"
#include "book/routes/RedoDialogContent.hpp"
#include "core/Message.hpp"
#include "data/queries/map/MstWorldLayerRecordExtensions.hpp"
#include "data/queries/style/MstPlayerStyleRecordExtensions.hpp"
#include "dialogs/DialogManager.hpp"
#include "dialogs/SimpleInformation.hpp"
#include "engine/ComponentClass.hpp"
#include "hub/map/Destinies.hpp"
#include "hub/map/StoryMaps.hpp"
#include "net/api/ResCode.hpp"
#include "records/master/message_ids.hpp"
#include "records/master/player_style.hpp"
#include "records/user/progress.hpp"

#include <algorithm>

namespace App
{

HOVRA_COMPONENT(RedoList)

using Words = MstMessageTypeEnum;
using CalcResult = CalcBookmark::CalcResult;

namespace
{

// A town qualifies if it is a main story layer with a destiny, has at least one destiny style, and
// gives a bookmark result.
bool HasAnswer(const MstWorldLayerRecord& layer)
{
    return layer.LayerType == MstWorldLayerTypeEnum::MainStory && layer.DestinyId > 0
        && !GetDestinyStyleList(Master().Get<MstPlayerStyleRecord>(), layer.Id).empty()
        && Hub<Destinies>()->CalcBookmarkCheck(layer.Id);
}

} // namespace

void RedoList::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_nullEmpty, _nullButton, _nullCaution, _endlessGrid, _itemListButton, _latestLayerInfo,
        _bookmarkListDialogContent, _redoSwitchDialogContent));
}

// Listeners are added here and not in Initialize, which runs on every opening and would add them
// again.
void RedoList::WhenCreated()
{
    UIUtil::AddListener(_itemListButton, {this, &RedoList::OnTapItemList});
    _endlessGrid->OnUpdateItem().AddListener({this, &RedoList::OnUpdateItem});
}

void RedoList::Initialize(Callback<void(Ref<CalcResult>)> onTapUse)
{
    _onTapUse = std::move(onTapUse);
    _rest = Rest::None;
    // A dialog task left from the previous opening is stopped before the list it refers to is
    // rebuilt.
    _task.Stop();
    CreateRedoList();
    ShowLatestLayerInfo();
}

void RedoList::BackState()
{
    _rest = Rest::None;
    // Undoes the disabling in OnTapToUseItem. After the other rest states the buttons are simply
    // set again.
    SetItemButtonsEnabled(true);
}

// ---- the list

void RedoList::CreateRedoList()
{
    _items.clear();
    // Forgotten with the old list, so PlayUnlockAnimation does nothing until a ribbon is used
    // again.
    _selectedItem = nullptr;
    for (const int64_t id : Hub<StoryMaps>()->GetReachedWorldLayer(false))
        if (const auto layer = Master().Get<MstWorldLayerRecord>().Get(id); layer && HasAnswer(*layer))
            _items.push_back(layer);
    UIUtil::SetDisplay(_nullEmpty, _items.empty());
    UIUtil::SetDisplay(_endlessGrid, !_items.empty());
    _endlessGrid->SetMaxItemCount(int(_items.size()));
    // Asked for even if the count is the same as before, since the state of the towns may have
    // changed meanwhile.
    _endlessGrid->ForceUpdateItems();
}

// The player has a ribbon for the newest town, and its other tide is still shut.
void RedoList::ShowLatestLayerInfo()
{
    // An empty list gives no latest town, and thus no hint.
    const auto latest = _items.empty() ? nullptr : GetLatestOpenMainWorldLayerRecord();
    const bool isOpenable = latest
        && std::ranges::any_of(Hub()->User().Bookmarks,
            [&](const auto& bookmark) { return bookmark->WorldLayerId >= latest->Id && bookmark->CurrentCnt > 0; });
    const auto result = isOpenable ? Hub<Destinies>()->CalcBookmarkCheck(latest->Id) : nullptr;
    // A missing result counts as shut. The hint needs isOpenable, so latest is not null where its
    // name is read below.
    const bool isShown = isOpenable && (!result || result->Another == CalcResult::MapStatusEnum::Lock);
    UIUtil::SetDisplay(_nullCaution, isShown);
    UIUtil::SetText(_latestLayerInfo,
        isShown ? Message::Get(Words::OpenLatestAnotherLayerInfo, {std::string(latest->NumberingName)}) : "");
}

void RedoList::OnUpdateItem(int index, SceneObject* cell)
{
    // Cells without a RedoListItem and indices outside the list are skipped.
    if (const auto item = cell->Get<RedoListItem>(); item && index >= 0 && size_t(index) < _items.size())
        InitializeItem(item, _items[size_t(index)]);
}

void RedoList::InitializeItem(RedoListItem* item, const Ref<const MstWorldLayerRecord>& worldLayer)
{
    // No bookmark result is passed, so the item works out a current one itself. ShowRedoSwitch
    // relies on this to show the new route.
    item->Initialize({.WorldLayer = worldLayer,
        .OnTapUseItem = {this, &RedoList::OnTapToUseItem},
        .OnTapSwitch = {this, &RedoList::OnTapSwitch}});
}

void RedoList::SetItemButtonsEnabled(bool isEnabled)
{
    // Cells that have not been given a town are passed over.
    for (const auto& cell : _endlessGrid->GetItemList())
        if (const auto item = cell->Get<RedoListItem>(); item && item->GetWorldLayerRecord())
            item->SetButtonEnabled(isEnabled);
}

// ---- ribbons

void RedoList::OnTapToUseItem(Ref<CalcResult> result, Handle<RedoListItem> item)
{
    using enum CalcResult::UseBookmarkStatusEnum;
    if (!IsReady())
        return;
    // Without a result the tap is treated as Invalid and ends in the default branch.
    switch (result ? result->UseBookmarkStatus : Invalid)
    {
    case Usable:
        _selectedItem = item;
        SetItemButtonsEnabled(false);
        // The state is set before the owner is called, so that a BackState from within the
        // callback is not overwritten afterwards.
        _rest = Rest::ExecUseBookmark;
        return _onTapUse(result);
    case Used: return SimpleInformation::Tell(Words::BookmarkUsed);
    case NotEnoughBookMark: return SimpleInformation::Tell(Words::BookmarkNotEnough);
    default: return SimpleInformation::Tell(Words::QuestionMark);
    }
}

void RedoList::PlayUnlockAnimation(const Ref<CalcResult>&)
{
    // The item noted when the ribbon was used; its handle is checked because the cell may be gone
    // by now.
    if (_selectedItem)
        _selectedItem->PlayUnlockAnimation();
}

void RedoList::OnTapItemList()
{
    // IsReady is false while _task runs, so a second tap cannot replace an open dialog.
    if (IsReady())
        _task.Start(ShowItemList());
}

Routine RedoList::ShowItemList()
{
    const auto dialog = MakeRef<Dialog::Setting>(Dialog::DialogType::App);
    dialog->Title = Message::Get(Words::Bookmark);
    dialog->CustomContent = _bookmarkListDialogContent;
    dialog->InitializeContent<BookmarkListDialogContent>();
    co_yield DialogManager::OpenModal(dialog);
}

// ---- the answer that counts

void RedoList::OnTapSwitch(Ref<CalcResult> result, Handle<RedoListItem> item)
{
    using enum CalcResult::ChangeDestinyStatusEnum;
    // Unlike a tap to use a ribbon, a tap without a result passes silently here.
    if (!IsReady() || !result)
        return;
    switch (result->ChangeDestinyStatus)
    {
    case Changeable:
        AudioManager::PlaySe(Pellor::SystemSe::Cue::Se_Tap);
        return _task.Start(ShowRedoSwitch(result, item));
    case DestinyRouteNotComplete:
        AudioManager::PlaySe(Pellor::SystemSe::Cue::Se_Cannot);
        return SimpleInformation::Tell(Words::RouteChangeNotComplete);
    case NotClearedConditionWorldLayer:
        AudioManager::PlaySe(Pellor::SystemSe::Cue::Se_Cannot);
        return SimpleInformation::Tell(Words::RouteChangeNotClearedWorldLayer);
    default: return;
    }
}

Routine RedoList::ShowRedoSwitch(Ref<CalcResult> result, Handle<RedoListItem> item)
{
    const auto chosen = co_await AskRoute(*result);
    // A dialog closed without Ok returns the current route, so cancelling and choosing the same
    // route both end here without a request.
    if (chosen == MstDestinyRouteTypeFlags::Invalid || chosen == result->SelectRouteType)
        co_return;

    const auto answer = co_await Hub<Destinies>()->SendChangeDestiny(result->WorldLayerId, chosen);
    co_yield DialogManager::TellFailure(answer);
    // The sound, the message and the refresh below are kept for a successful answer.
    if (!IsSuccess(answer))
        co_return;
    AudioManager::PlaySe(SeMap::BundleCue::Se_Text_In_02);
    SimpleInformation::Tell(Words::RouteChangeAnotherDestiny);
    // The handle is checked since the cell may have vanished while the dialog and the request were
    // waited for.
    if (item)
        InitializeItem(item, Master().Get<MstWorldLayerRecord>().Get(result->WorldLayerId));
}

// The result is taken by value, so the coroutine has its own copy for as long as the dialog is
// open.
Reply<MstDestinyRouteTypeFlags> RedoList::AskRoute(CalcResult result)
{
    // Starts with the current route and is shared with OnClick, where Ok overwrites it. With A
    // selected, picking B and closing without Ok still returns A.
    const Answer<MstDestinyRouteTypeFlags> chosen(result.SelectRouteType);
    const RedoDialogContent::Setting route{.Mode = RedoDialogContent::Mode::Edit,
        .WorldLayerId = result.WorldLayerId,
        .RouteTypeFlags = result.SelectRouteType};
    const auto dialog = MakeRef<Dialog::Setting>(Dialog::DialogType::App);
    dialog->Title = Message::Get(Words::TitleStartOver);
    dialog->CustomContent = _redoSwitchDialogContent;
    dialog->OnSetupCustomContent = {this, [this, route](SceneObject* object)
        {
            // Kept from setup because OnClick needs the content object to read the selection from.
            _redoSwitch = object->Get<RedoDialogContent>();
            _redoSwitch->Initialize(route);
        }};
    dialog->OnClick = {this, [this, chosen](Dialog::ButtonType button)
        {
            if (button == Dialog::ButtonType::Ok) // the content goes with the dialog
                *chosen = _redoSwitch->GetSelectDestinyRoute();
        }};
    co_yield DialogManager::OpenModal(dialog);
    co_return *chosen;
}

} // namespace App
