/*
 * Lists the items of a rescue with their effect and number, and their total. The list hands each
 * of its rows an item or null, and a row hides itself when it has nothing to show.
 */
#include "kit/rescue/RescueProof.hpp"

#include "data/master/MasterdataAccessor.hpp"
#include "data/rules/common/FixedValueInt64.hpp"
#include "records/master/rescue.hpp"

namespace App
{

HOVRA_COMPONENT(RescueProofListItem)
HOVRA_COMPONENT(RescueProofList)
HOVRA_COMPONENT(RescueProof)

void RescueProofListItem::Setup(const RescueItemModel* item)
{
    const auto row = item ? Master().Get<MstRescueItemRecord>().Get(item->RescueItemId) : nullptr;
    // Also shows the row again if an earlier Setup had hidden it.
    UIUtil::SetDisplay(this, bool(row));
    if (!row)
        return;
    const std::string percent = FixedValueInt64::OfHundredths(item->PercentSum).ToStringOmissionZero();
    UIUtil::SetText(_textProofTitle, row->Title);
    UIUtil::SetText(_textProofEffect, Format(row->Info, {percent}));
    UIUtil::SetText(_textProofNum, Format("×{0}", {item->Count}));
    _imgProofType->Picture = _spriteContainer->GetSprite(row->SpriteName);
}

int64_t RescueProofList::CountAll(const List<Ref<RescueItemModel>>& items)
{
    int64_t count = 0;
    // Adds up the counts, not the entries: 2, a null and 3 make 5.
    for (const auto& item : items)
        count += item ? item->Count : 0;
    return count;
}

void RescueProofList::WhenCreated() { UIUtil::AddListener(_closeButton, {this, &RescueProofList::OnTapBack}); }

void RescueProofList::Setup(const List<Ref<RescueItemModel>>& items, const Callback<void()>& onClose)
{
    _onClose = onClose;
    UIUtil::SetDisplay(this, true);
    // The rows are fixed: with 5 rows and 3 items, the last two get null and hide. The total below
    // is taken over the items, not the rows.
    for (size_t i = 0; i < _items.size(); ++i)
        _items[i]->Setup(i < items.size() ? items[i].get() : nullptr);
    UIUtil::SetText(_textProofNum, Format("×{0}", {CountAll(items)}));
}

void RescueProofList::OnTapBack()
{
    // Hidden rather than destroyed, so Setup can show it again.
    UIUtil::SetDisplay(this, false);
    _onClose();
}

} // namespace App
