/*
 * Shows one set of a gacha as a button and asks the player before a draw. Initialize picks the tap
 * handler by pay type and fills price, stamps and step. A tap builds the fitting question, and Ask
 * turns the answer into OnYes or OnNo, which the owner of the button supplies along with OnTap.
 * The button itself never draws. The stamp icon's methods are here too, since ShowStamps uses it
 * with the same display record.
 */
#include "draws/menu/GachaButton.hpp"

#include "art/sprites/AssetImage.hpp"
#include "art/sprites/PicturePaths.hpp"
#include "core/Message.hpp"
#include "data/rules/item/Prices.hpp"
#include "dialogs/SimpleInformation.hpp"
#include "draws/GachaUtil.hpp"
#include "draws/menu/GachaScreen.hpp"
#include "draws/menu/GachaUseGemDialogContent.hpp"
#include "draws/menu/GachaUseTicketDialogContent.hpp"
#include "hub/item/Belongings.hpp"
#include "records/master/common.hpp"
#include "records/master/item.hpp"
#include "records/master/message_ids.hpp"
#include "records/user/item.hpp"
#include "records/user/item_model.hpp"

namespace App
{

HOVRA_COMPONENT(GachaBarStampIcon)
HOVRA_COMPONENT(GachaButton)

namespace
{

constexpr Colour White{1, 1, 1, 1}, Grey{0.5f, 0.5f, 0.5f, 1};

// From the gacha to its display record. Null if either is missing, so callers read it through
// FieldOf.
Ref<const MstGachaDisplayRecord> GetDisplay(int64_t gachaId)
{
    const auto& master = Master();
    const auto gacha = master.Get<MstGachaRecord>().Get(gachaId);
    return gacha ? master.Get<MstGachaDisplayRecord>().Get(gacha->DisplayId) : nullptr;
}

std::string PictureOf(MstItemTypeEnum type, int64_t id)
{
    const ItemModel item{.ItemType = type, .ItemId = id, .ItemCount = 1};
    return GetPicturePath(&item);
}

} // namespace

void GachaBarStampIcon::Initialize(int64_t gachaId)
{
    Initialize(FieldOf(GetDisplay(gachaId), &MstGachaDisplayRecord::DisplayType));
}

void GachaBarStampIcon::Initialize(MstGachaDisplayTypeEnum displayType)
{
    using enum MstGachaDisplayTypeEnum;
    // Event and Spirit have stamps of their own, and every other type, None included, takes the
    // Story one. The sprite is looked up by the name of the enum value, so the container's keys
    // must match those names.
    const auto type = displayType == Event || displayType == Spirit ? displayType : Story;
    if (std::string picture; _spriteContainer && _spriteContainer->TryGetSprite(std::string(NameOf(type)), picture))
        ShowPicture(GetSceneObject()->Get<Image>(), picture);
}

void GachaButton::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_button, _buttonCanvasGroupColor, _num, _gemNum, _freeDailyOnText, _freeDailyOffText,
        _balloonText, _balloonStepText, _free, _pay, _gem, _freeDailyOn, _freeDailyOff, _glow, _limitAfter, _balloon,
        _balloonStepTop, _icon, _barStampIcon));
    fields.BindOptional(NAMED(_paidLimitText, _balloonNum));
}

void GachaButton::Initialize(const Ref<const MstGachaSetRecord>& set)
{
    const auto& master = Master();
    const auto entry = GachaUtil::GetEntry(set, master);
    // The same button can be given another set. Old listeners have to go first, or one tap would
    // run the handlers of both sets. The balloons are hidden before the early return, so that a
    // set without an entry doesn't keep those of the last one.
    UIUtil::RemoveAllListeners(_button);
    UIUtil::SetDisplay(_balloonStepTop, false);
    UIUtil::SetDisplay(_balloon, false);
    if (!entry)
        return;

    const int64_t remain = GachaUtil::GetRemainGachaCount(set);
    // Decides the colour only. A grey button can still be tapped, and the tap handler then tells
    // the player why there is no draw.
    bool canPay = true;
    if (entry->PayType == MstGachaPayTypeEnum::GachaTicket)
    {
        if (const auto ticket = master.Get<MstGachaTicketRecord>().Get(set->Id))
        {
            UIUtil::AddListener(_button, {this, [this, ticket] { OnTapGachaTicket(ticket); }});
            ShowPicture(_icon, PictureOf(MstItemTypeEnum::GachaTicket, ticket->Id));
            // Only tickets and the daily draw turn the button grey. Too few gems show up later, in
            // the question.
            canPay = GachaUtil::GetGachaTicketNum(set.get()) > 0;
        }
    }
    else
    {
        UIUtil::AddListener(_button, {this, [this, set] { OnTapGachaGem(set); }});
        ShowPicture(_icon, PictureOf(MstItemTypeEnum::BasicItem, int64_t(MstBasicItemIdEnum::FreeGem)));
    }
    const bool isDaily = entry->PayType == MstGachaPayTypeEnum::BonusGacha;
    if (isDaily)
        canPay = remain >= 1;
    // A daily draw stays visible when it is used up, while other sets vanish once nothing remains.
    UIUtil::SetDisplay(_button, isDaily || remain != 0);
    _buttonCanvasGroupColor->color = canPay ? White : Grey;
    ShowPrice(*set, entry->PayType, remain);
    ShowStamps(*set);
    ShowStep(*set);
    UIUtil::SetText(_paidLimitText, Text(GachaUtil::GetPayTenLimitButtonRibbonMessage(set)));
}

void GachaButton::ShowPrice(const MstGachaSetRecord& set, MstGachaPayTypeEnum payType, int64_t remain)
{
    const int64_t price = GetDrawPrice(set)->ItemCount;
    const bool isDaily = payType == MstGachaPayTypeEnum::BonusGacha;
    UIUtil::SetDisplay(_glow, remain != 0);
    UIUtil::SetDisplay(_limitAfter, remain == 0);
    // The daily draw has its own pair of marks below, so neither the free mark nor the gem price
    // appears for it, whatever its price. For the rest, a price of 0 shows the free mark and any
    // other the gems.
    UIUtil::SetDisplay(_free, !isDaily && price == 0);
    UIUtil::SetDisplay(_gem, !isDaily && price != 0);
    UIUtil::SetDisplay(_pay, payType == MstGachaPayTypeEnum::PayGem);
    UIUtil::SetDisplay(_freeDailyOn, isDaily && remain != 0);
    UIUtil::SetDisplay(_freeDailyOff, isDaily && remain == 0);
    UIUtil::SetText(_gemNum, Text(std::to_string(price)));
    const Text left = Message::Get(MstMessageTypeEnum::GachaRemainCountFreeDaily, {remain});
    UIUtil::SetText(_freeDailyOnText, left);
    UIUtil::SetText(_freeDailyOffText, left);
}

void GachaButton::ShowStamps(const MstGachaSetRecord& set)
{
    const auto display = GetDisplay(set.GachaId);
    // The balloon appears from 1 stamp on. Its texts are set in any case, and a set with 3 stamps
    // reads +3.
    UIUtil::SetDisplay(_balloon, set.BarStamp >= 1);
    UIUtil::SetText(_balloonText, FieldOf(display, &MstGachaDisplayRecord::DisplayName));
    UIUtil::SetText(_balloonNum, Text("+" + std::to_string(set.BarStamp)));
    _barStampIcon->Initialize(FieldOf(display, &MstGachaDisplayRecord::DisplayType));
}

void GachaButton::ShowStep(const MstGachaSetRecord& set)
{
    const auto steps = GachaUtil::GetStepUpInfo(&set);
    // A next step of 0 means that there is none to show, and the mark stays hidden.
    UIUtil::SetDisplay(_balloonStepTop, steps.NextStepNum > 0);
    UIUtil::SetText(_balloonStepText, Text(std::to_string(steps.NextStepNum)));
}

void GachaButton::ClearCallback()
{
    // Listeners and callbacks go together. Initialize renews only the listener, so after this the
    // owner has to set the three callbacks again before the button is tapped.
    UIUtil::RemoveAllListeners(_button);
    OnTap = OnNo = OnYes = {};
}

void GachaButton::SetPrologue()
{
    UIUtil::SetText(_num, Text(Message::Get(MstMessageTypeEnum::PrologueGachaButtonText)));
}

// ---- the question

void GachaButton::OnTapGachaTicket(const Ref<const MstGachaTicketRecord>& ticket)
{
    if (!GachaScreen::Top()->IsIdle())
        return;
    const auto set = Master().Get<MstGachaSetRecord>().Get(ticket->Id);
    const int64_t held = GachaUtil::GetGachaTicketNum(set.get());
    // The count is read anew at the tap, as tickets may have been spent since Initialize. Past
    // this line at least one is held, which is why Ask is told that it is enough.
    if (held < 1)
        return SimpleInformation::Tell(MstMessageTypeEnum::GachaTicketEmpty);
    const auto question = MakeRef<Dialog::Setting>(
        FieldOf(GetDisplay(FieldOf(set, &MstGachaSetRecord::GachaId)), &MstGachaDisplayRecord::DisplayName),
        "gacha/GachaUseTicketDialogContent");
    question->InitializeContent<GachaUseTicketDialogContent>(ticket->Id, held);
    Ask(question, true);
}

void GachaButton::OnTapGachaGem(const Ref<const MstGachaSetRecord>& set)
{
    // A tap while the screen is busy is dropped, so no second question opens over a running step.
    if (!GachaScreen::Top()->IsIdle())
        return;
    const auto& master = Master();
    const auto entry = GachaUtil::GetEntry(set, master);
    // A spent daily draw is still on show, so its tap is answered with a message instead of a
    // question.
    if (entry->PayType == MstGachaPayTypeEnum::BonusGacha && GachaUtil::GetRemainGachaCount(set) < 1)
        return SimpleInformation::Tell(MstMessageTypeEnum::GachaFinishedFreeDaily);
    const auto display = GetDisplay(set->GachaId);
    const bool canFree = entry->PayType != MstGachaPayTypeEnum::PayGem;
    const int64_t price = GetDrawPrice(*set)->ItemCount;
    // Bought gems alone count for a PayGem set, the sum of all gems for the others. With a price
    // of 300, 100 bought and 250 free, the sum of 350 is enough for a mixed set, but the 100 are
    // not for a PayGem one.
    const int64_t held = canFree
        ? Hub<Belongings>()->GetGemSum()
        : FieldOf(Hub<Belongings>()->GetBasicItem(MstBasicItemIdEnum::PayGem), &BasicItemData::ItemCount);
    const auto question = MakeRef<Dialog::Setting>(
        Message::Get(MstMessageTypeEnum::GachaExecuteTitle,
            {FieldOf(display, &MstGachaDisplayRecord::DisplayName), GachaUtil::GetLotUnit(set, master)}),
        "gacha/GachaUseGemDialogContent");
    question->InitializeContent<GachaUseGemDialogContent>(
        price, canFree, master.Get<MstGachaRecord>().Get(set->GachaId));
    Ask(question, held >= price);
}

void GachaButton::Ask(const Ref<Dialog::Setting>& question, bool enough)
{
    using enum Dialog::ButtonType;
    // Called before the question opens, whatever the answer will be.
    OnTap();
    question->SetYesNo(enough ? MstMessageTypeEnum::Ok : MstMessageTypeEnum::PurchaseGem, MstMessageTypeEnum::Cancel);
    question->OnClick = {this, [this, enough](Dialog::ButtonType button)
        {
            // Yes has two meanings. With enough in hand it confirms the draw. Otherwise its label
            // offers to purchase gems, so no draw may follow: OnNo runs first, as for a refusal,
            // and then the gem shop is set as the next dialog.
            if (button == Yes && enough)
                return OnYes();
            OnNo();
            if (button == Yes)
                GachaScreen::Top()->SetNextGemShopDialog();
        }};
    GachaScreen::Top()->ShowDialog(question);
}

} // namespace App
