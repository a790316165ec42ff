/*
 * Lists a player's results in a grid, ordered by WorldLayerId. Initialize keeps the results and
 * tells the grid how many there are; the grid then asks OnUpdateItem to fill a row by index.
 */
#include "friends/profile/PlayerProfileDestiny.hpp"

#include "book/replay/RedoListItem.hpp"
#include "core/Message.hpp"
#include "data/master/MasterdataAccessor.hpp"
#include "records/master/message_ids.hpp"

#include <algorithm>

namespace App
{

HOVRA_COMPONENT(PlayerProfileDestiny)

void PlayerProfileDestiny::WhenCreated()
{
    _endlessGrid->OnUpdateItem().AddListener({this, &PlayerProfileDestiny::OnUpdateItem});
}

bool PlayerProfileDestiny::Initialize(const Results& results)
{
    using CalcBookmark::CalcResult;
    _bookmarkResultList = results;
    std::ranges::stable_sort(_bookmarkResultList, {}, [](const auto& result) { return result->WorldLayerId; });
    _endlessGrid->SetMaxItemCount(int(results.size()));
    // One cleared result is enough for true; an empty list gives false.
    return std::ranges::any_of(
        results, [](const auto& result) { return result->Origin == CalcResult::MapStatusEnum::Clear; });
}

void PlayerProfileDestiny::Refresh(const std::string& userName)
{
    UIUtil::SetText(_destinyUserNameText, Message::Get(MstMessageTypeEnum::MyDestinyChoice, {userName}));
}

void PlayerProfileDestiny::OnUpdateItem(int index, SceneObject* row)
{
    const auto item = row->Get<RedoListItem>();
    // A negative index turns into a huge size_t, so this one comparison catches both ends.
    if (!item || size_t(index) >= _bookmarkResultList.size())
        return;
    const auto& result = _bookmarkResultList[size_t(index)];
    item->Initialize({.Mode = RedoListItem::Mode::Friend,
        .WorldLayer = Master().Get<MstWorldLayerRecord>().Get(result->WorldLayerId),
        .BookmarkCalcResult = result});
    const auto button = row->Get<AppButton>();
    // Decided as the row is filled: a callback set later leaves rows already filled at rest until
    // their next update.
    UIUtil::SetButtonInteractable(button, bool(OnTapToBookmark));
    UIUtil::AddListener(button, {this, &PlayerProfileDestiny::OnTapRow});
}

} // namespace App
