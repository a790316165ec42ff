/*
 * Shows the free and paid gems before and after a draw, with the one notice that fits. Initialize
 * gets both balances from GemPurse and derives what is displayed from two facts: whether the gems
 * suffice, and whether free ones may be used. The button for the legal page is wired once, in
 * WhenCreated.
 */
#include "draws/menu/GachaUseGemDialogContent.hpp"

#include "core/Message.hpp"
#include "draws/menu/GachaInfo.hpp"
#include "hub/item/GemPurse.hpp"
#include "platform/WebViewManager.hpp"
#include "records/master/message_ids.hpp"
#include "records/master/web.hpp"

namespace App
{

HOVRA_COMPONENT(GachaUseGemDialogContent)

void GachaUseGemDialogContent::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_message, _term, _beforePayNum, _afterPayNum, _beforeFreeNum, _afterFreeNum, _afterPayShort,
        _afterFreeShort, _freeWarning, _payWarning, _payShortWarning, _freeShortWarning, _lawButton));
}

void GachaUseGemDialogContent::WhenCreated()
{
    TaskComponent::OnTap(_lawButton,
        {this, [] { return WebViewManager::Open(MstWebTypeEnum::SpecifiedCommercialTransactionsAct_12_6_Gacha); }});
}

void GachaUseGemDialogContent::Initialize(int64_t useGem, bool canFree, Ref<const MstGachaRecord> gacha)
{
    const GemPurse held = GemPurse::Held();
    const GemPurse left = held.After(useGem, canFree);
    const bool enough = left.IsEnough();

    const auto show = [](Label* label, int64_t count) { UIUtil::SetText(label, Text(std::to_string(count))); };
    show(_beforeFreeNum, held.Free);
    show(_beforePayNum, held.Paid);
    show(_afterFreeNum, left.Free);
    show(_afterPayNum, left.Paid);
    UIUtil::SetDisplay(_afterPayNum, enough);
    UIUtil::SetDisplay(_afterPayShort, !enough);
    // If only paid gems count, the free number stays visible even when the gems fall short,
    // because the shortage then lies with the paid ones.
    UIUtil::SetDisplay(_afterFreeNum, enough || !canFree);
    UIUtil::SetDisplay(_afterFreeShort, !enough && canFree);
    // These four conditions exclude one another and cover all cases, so exactly one notice shows.
    // Too few gems with canFree set, for example, gives _freeShortWarning.
    UIUtil::SetDisplay(_freeWarning, enough && canFree);
    UIUtil::SetDisplay(_freeShortWarning, !enough && canFree);
    UIUtil::SetDisplay(_payWarning, enough && !canFree);
    UIUtil::SetDisplay(_payShortWarning, !enough && !canFree);

    UIUtil::SetText(_message,
        Text(useGem == 0 ? Message::Get(MstMessageTypeEnum::FreeGachaMessage)
                         : Message::Get(MstMessageTypeEnum::GachaUseGem, {useGem})));
    GachaInfo::SetLimitDate(gacha, _term->GetSceneObject(), _term);
}

} // namespace App
