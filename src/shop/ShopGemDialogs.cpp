/*
 * Shows how many gems the player holds, paid and free, and the list of how they came and went. The
 * history dialog loads its list from the server once it has opened, and again on the reload
 * button. Download() fills _histories, and the grid then calls OnUpdateItem() to fill its cells
 * from that list.
 */
#include "shop/ShopGemDialogs.hpp"

#include "base/Format.hpp"
#include "core/util/StringExtensions.hpp"
#include "engine/Clock.hpp"
#include "engine/ComponentClass.hpp"
#include "hub/item/Belongings.hpp"
#include "hub/shop/ShopAndFriends.hpp"
#include "net/api/ResCode.hpp"
#include "platform/WebViewManager.hpp"
#include "records/master/item.hpp"
#include "records/master/web.hpp"

#include <algorithm>

namespace App
{

HOVRA_COMPONENT(ShopGemInventoryDialogContent)
HOVRA_COMPONENT(ShopGemHistoryItem)
HOVRA_COMPONENT(ShopGemHistoryDialogContent)

namespace
{

void ShowGems(Label* label, MstBasicItemIdEnum gem)
{
    UIUtil::SetText(
        label, StringExtensions::WithComma(FieldOf(Hub<Belongings>()->GetBasicItem(gem), &BasicItemData::ItemCount)));
}

} // namespace

void ShopGemInventoryDialogContent::Setup(Dialog* parentDialog)
{
    DialogContent::Setup(parentDialog);
    UIUtil::SetText(_sumGemText, StringExtensions::WithComma(Hub<Belongings>()->GetGemSum()));
    ShowGems(_payGemText, MstBasicItemIdEnum::PayGem);
    ShowGems(_freeGemText, MstBasicItemIdEnum::FreeGem);
}

void ShopGemHistoryItem::Initialize(const GemHistoryData& data)
{
    // Turned into local time before it is split, so that date and hour are those of the player's
    // clock.
    const Calendar at = Calendar::Of(Clock::ToLocal(data.HistoryDateTime));
    UIUtil::SetText(
        _time, Format("{0:D4}/{1:D2}/{2:D2}\n{3:D2}:{4:D2}", {at.Year, at.Month, at.Day, at.Hour, at.Minute}));
    UIUtil::SetText(_message, data.Message);
    // The counts come without direction; IsUse gives it. A use of 10 paid and 5 free gems is shown
    // as -10 and -5.
    const int sign = data.IsUse ? -1 : 1;
    UIUtil::SetText(_paidGem, StringExtensions::WithComma(sign * data.PayCount));
    UIUtil::SetText(_freeGem, StringExtensions::WithComma(sign * data.FreeCount));
}

// ---- the history

void ShopGemHistoryDialogContent::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_paidGemText, _freeGemText, _endlessGrid, _emptyMessage, _reloadButton, _contactButton));
}

void ShopGemHistoryDialogContent::WhenCreated()
{
    UIUtil::SetDisplay(_emptyMessage, false);
    _endlessGrid->OnUpdateItem().AddListener({this, &ShopGemHistoryDialogContent::OnUpdateItem});
    OnTap(_reloadButton, {this, &ShopGemHistoryDialogContent::Download});
    OnTap(_contactButton, {Always, [] { return WebViewManager::Open(MstWebTypeEnum::Contact); }});
}

void ShopGemHistoryDialogContent::Setup(Dialog* parentDialog)
{
    DialogContent::Setup(parentDialog);
    ShowGems(_paidGemText, MstBasicItemIdEnum::PayGem);
    ShowGems(_freeGemText, MstBasicItemIdEnum::FreeGem);
}

void ShopGemHistoryDialogContent::EachFrame()
{
    // Waits for the first idle frame. The flag is set before the download starts, so it is asked
    // for only once, even if it fails; after that there is the reload button.
    if (!_hasAsked && IsIdle()) // the dialog has opened
    {
        _hasAsked = true;
        Do({this, &ShopGemHistoryDialogContent::Download});
    }
    DialogContent::EachFrame();
}

void ShopGemHistoryDialogContent::Click(Dialog::ButtonType)
{
    if (IsIdle())
        _parentDialog->ForceClose();
}

Routine ShopGemHistoryDialogContent::Download()
{
    const auto answer = co_await Hub<ShopAndFriends>()->SendShopGemHistory();
    // Cleared only after the answer is there, so cells drawn during the wait still find the old
    // entries. After a failure the list stays empty and the empty message appears.
    _histories.clear();
    if (IsSuccess(answer))
        _histories = answer->GemHistoryList;
    // Latest first. Being stable, it leaves entries of the same time in the order of the answer.
    std::ranges::stable_sort(_histories, std::greater(), &GemHistoryData::HistoryDateTime);
    // The grid has to learn the new count before its cells are filled again.
    _endlessGrid->SetMaxItemCount(int(_histories.size()));
    _endlessGrid->ForceUpdateItems();
    UIUtil::SetDisplay(_emptyMessage, _histories.empty());
    co_yield DialogManager::TellFailure(answer);
}

void ShopGemHistoryDialogContent::OnUpdateItem(int index, SceneObject* cell)
{
    // An index outside the list leaves the cell as it is.
    if (index >= 0 && index < int(_histories.size()))
        cell->Get<ShopGemHistoryItem>()->Initialize(*_histories[size_t(index)]);
}

} // namespace App
