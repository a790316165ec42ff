/*
 * Keeps the chosen count, the two buttons and the slider in step, and passes the resulting
 * exchange data to ShowCount() of the derived dialog.
 */
#include "shop/ShopCountDialogContent.hpp"

#include <algorithm>

namespace App
{

void ShopCountDialogContent::WhenCreated()
{
    UIUtil::AddListener(_plusButton, {this, [this] { Select(_requestCount + 1); }});
    UIUtil::AddListener(_minusButton, {this, [this] { Select(_requestCount - 1); }});
    _slider->OnValueChanged.Add({this, [this](float value) { Select(int64_t(value * float(GetMostCount()))); }});
}

int64_t ShopCountDialogContent::GetMostCount() const
{
    // At least 1, so that the clamp in UpdateCounter() has a valid range even when nothing can be
    // exchanged.
    return std::max<int64_t>(ShopExchangeData(_record, 1).ExchangeLimit, 1);
}

void ShopCountDialogContent::Select(int64_t count)
{
    if (!IsIdle())
        return;
    _requestCount = count;
    UpdateCounter();
}

void ShopCountDialogContent::UpdateCounter()
{
    const int64_t most = GetMostCount();
    _requestCount = std::clamp<int64_t>(_requestCount, 1, most);
    const ShopExchangeData data(_record, _requestCount);
    // A most of 1 would divide by zero, so the slider then shows only whether one can be paid for:
    // empty or full.
    if (most > 1)
        _slider->SetValue(float(_requestCount - 1) / float(most - 1), false);
    else
        _slider->SetValue(data.Need.BeforeCount < data.CurrentRate ? 0 : 1, false);
    UIUtil::SetButtonInteractable(_minusButton, _requestCount > 1);
    UIUtil::SetButtonInteractable(_plusButton, _requestCount < most);
    ShowCount(data);
}

} // namespace App
