/*
 * Fills the page that closes a draw and passes the player's choice to the callbacks of its owner.
 * Initialize hangs up the cards, sets stamps and buttons and starts the sequence, with the page
 * blocked against touch; ShowNotices then opens its dialogs one after another and lifts the block.
 * A redraw, which isn't settled yet, gets its own pair of buttons until SetCloseButtonOnly turns
 * the page into one that can only be closed. The units and the draw's name are kept so that Tell
 * can describe them when they are shared.
 */
#include "draws/show/GachaResult.hpp"

#include "base/Format.hpp"
#include "core/Message.hpp"
#include "data/queries/shop/MstShopExchangeRecordExtensions.hpp"
#include "data/user/Clone.hpp"
#include "data/user/ItemSubParams.hpp"
#include "dialogs/DialogManager.hpp"
#include "dialogs/Refusal.hpp"
#include "draws/GachaUtil.hpp"
#include "draws/menu/GachaCollectedBarStampDialogContent.hpp"
#include "kit/rewards/ItemGetDialogContent.hpp"
#include "records/Lookups.hpp"
#include "records/master/message_ids.hpp"
#include "sns/SnsManager.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(GachaResult)

namespace
{

constexpr size_t CellsOnRope = 5;

// The same things together, in the order of their coming.
List<Ref<ItemModel>> Merge(const List<Ref<ItemModel>>& items)
{
    // Items count as the same only if type, id and event all agree. Counts of 3, 2 and 5, where
    // the first and last are the same, become 8 and 2.
    const auto kind = [](const ItemModel& item) { return std::tuple(item.ItemType, item.ItemId, item.EventId); };
    auto merged = List<Ref<ItemModel>>::Empty();
    for (const auto& item : items)
    {
        const auto same = std::ranges::find_if(merged, [&](const auto& other) { return kind(*other) == kind(*item); });
        // A clone goes into the list because its count grows below; the models in the draw's
        // setting must keep their own.
        if (same == merged.end())
            merged.push_back(Clone(item));
        else
            (*same)->ItemCount += item->ItemCount;
    }
    return merged;
}

} // namespace

void GachaResult::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_backButton, _retryButton, _retryRedrawButton, _confirmRedrawButton, _closeButton, _listItemRoot,
        _secondRope, _listItemTemplate, _gemInfo, _barStamp, _barStampIcon, _beforeBarStampNum, _afterBarStampNum,
        _captureScreenButton, _captureHideRoot, _touchBlock, _director, _noRoom));
}

void GachaResult::WhenCreated()
{
    // These callbacks are looked up at the tap, so the owner may set them after this.
    UIUtil::AddListener(_backButton, {this, [this] { OnBack(); }});
    UIUtil::AddListener(_closeButton, {this, [this] { OnBack(); }});
    UIUtil::AddListener(_retryRedrawButton, {this, [this] { OnRetry(); }});
    UIUtil::AddListener(_confirmRedrawButton, {this, [this] { OnConfirmRedraw(); }});
    SnsManager::ShareFrom(_captureScreenButton, this, {this, &GachaResult::Tell}, {}, _captureHideRoot);
}

void GachaResult::Initialize(const List<Ref<GachaOpenData>>& units, const GachaManager::OpenSetting& setting)
{
    // Handed on here and not looked up at the tap, so OnCharge must be set before Initialize is
    // called. The same goes for OnRetry in ShowButtons.
    _gemInfo->OnTapChargeButton = OnCharge;
    _gemInfo->Initialize();
    // Stays up until the end of ShowNotices; without that call the page can't be used.
    UIUtil::SetDisplay(_touchBlock, true);
    // Five cards fit on the first rope, so the second appears from the sixth on.
    UIUtil::SetDisplay(_secondRope, units.size() > CellsOnRope);
    int place = 0;
    _resultListItems.Show(_listItemTemplate, _listItemRoot, units,
        [&](GachaResultListItem* cell, const auto& unit)
        {
            cell->Initialize(*unit);
            cell->OnTap = {this, [this, unit] { OnLookBack(unit); }};
            // The sequence knows its cards by place, counted from one with three digits: the first
            // is "001", the tenth "010". All must be bound before Restart.
            _director->BindObject(Format("{0:D3}", {++place}), cell->GetSceneObject());
        });
    _units = units;
    _gachaName = FieldOf(
        GetDisplayId(GetGachaId(setting.GachaSetRecord, Master()), Master()), &MstGachaDisplayRecord::SnsHashtag);
    // Has to be known before ShowButtons, which decides by it whether to show _noRoom.
    _isBoxed = std::ranges::any_of(setting.AddItemModels, IsInPresentBox);
    ShowStamps(setting);
    ShowButtons(setting.GachaSetRecord);
    _director->Restart();
}

void GachaResult::ShowStamps(const GachaManager::OpenSetting& setting)
{
    // A draw that left the count as it was shows no stamps at all.
    UIUtil::SetDisplay(_barStamp, setting.BeforeBarStamp != setting.AfterBarStamp);
    UIUtil::SetText(_beforeBarStampNum, std::to_string(setting.BeforeBarStamp));
    UIUtil::SetText(_afterBarStampNum, std::to_string(setting.AfterBarStamp));
    _barStampIcon->Initialize(setting.DisplayType);
}

// The same once more, while it is still what its button offers. Steps go on in the menu.
void GachaResult::ShowButtons(const Ref<const MstGachaSetRecord>& set)
{
    const bool isRedraw = GachaUtil::IsRedraw(set, Master());
    const auto entry = GachaUtil::GetEntry(set, Master());
    // Drawing again needs an entry, and is left out for a redraw, which has its own button, and
    // for a draw with steps.
    const bool isOffered = entry && !isRedraw && !GachaUtil::GetStepUpInfo(set.get()).IsValid;
    UIUtil::SetDisplay(_retryButton, isOffered);
    if (isOffered)
    {
        // Looks up which set of this gacha now holds for the same lot type and the same kind of
        // payment. The set just drawn may no longer be it.
        const auto current = GachaUtil::GetCurrentGacha(GetRecords(Master().Get<MstGachaSetRecord>(), set->GachaId),
            entry->LotType, entry->PayType == MstGachaPayTypeEnum::PayGem);
        _retryButton->Initialize(current ? current : set);
        _retryButton->OnYes = OnRetry;
        // The button shows the set that holds now but can be pressed only if that is the one just
        // drawn. If set 7 was drawn and 8 is current, it shows 8 and stays disabled; with no
        // current set it shows the old one, disabled too.
        UIUtil::SetButtonInteractable(_retryButton->GetButton(), current && current->Id == set->Id);
    }
    UIUtil::SetDisplay(_noRoom, _isBoxed && !isRedraw);
    UIUtil::SetDisplay(_backButton, !isRedraw);
    UIUtil::SetDisplay(_retryRedrawButton, isRedraw);
    UIUtil::SetDisplay(_confirmRedrawButton, isRedraw);
    UIUtil::SetDisplay(_captureScreenButton, !isRedraw); // only what the player has taken is shown around
    UIUtil::SetDisplay(_closeButton, false);
}

// Meant to follow a redraw: ShowButtons has hidden _backButton and _retryButton by then, so they
// aren't touched here. Sharing and the hint about room, held back until now, are made up for.
void GachaResult::SetCloseButtonOnly()
{
    UIUtil::SetDisplay(_retryRedrawButton, false);
    UIUtil::SetDisplay(_confirmRedrawButton, false);
    UIUtil::SetDisplay(_captureScreenButton, true);
    UIUtil::SetDisplay(_noRoom, _isBoxed);
    UIUtil::SetDisplay(_closeButton, true);
}

// ---- what others are told

void GachaResult::SetShared(Ref<GachaOpenData> unit) { _shared = std::move(unit); }

// Of all of them, whoever everybody had hoped for.
SnsContents::Data GachaResult::Tell() const
{
    // A single unit set by SetShared goes before the whole page; setting it to null brings the
    // page back.
    if (_shared)
    {
        const SnsContents::Draw draw{_shared->StyleId, _shared->SpiritId, _shared->IsPickup, _gachaName};
        return _shared->IsStyle() ? SnsContents::GetGachaStyleGet(draw) : SnsContents::GetGachaSpiritGet(draw);
    }
    SnsContents::Draw draw{.GachaName = _gachaName};
    // The first pickup in drawn order stands for the page. Without one, only the name of the draw
    // and the number of units are passed on.
    if (const auto best = std::ranges::find_if(_units, [](const auto& unit) { return unit->IsPickup; });
        best != _units.end())
        draw = {(*best)->StyleId, (*best)->SpiritId, true, _gachaName};
    return SnsContents::GetGachaResult(draw, int64_t(_units.size()));
}

// ---- what is told before the page can be used

Routine GachaResult::ShowNotices(Ref<GachaManager::OpenSetting> setting, Callback<void(int64_t gachaId)> onExchange)
{
    // Each dialog is waited for before the next opens, so they can't lie on top of each other.
    if (!setting->BonusItemModels.empty())
        co_yield DialogManager::OpenModal(ItemGetDialogContent::MakeSetting(
            {.Title = Message::Get(MstMessageTypeEnum::GachaBonusTitle), .DataList = Merge(setting->BonusItemModels)}));
    co_yield CheckStepUpLoopChangeDialog(setting->GachaSetRecord);
    if (setting->BarStampCollected)
        co_yield ShowCollectedBarStampDialog(
            FieldOf(setting->GachaSetRecord, &MstGachaSetRecord::GachaId), setting->AfterBarStamp, onExchange);
    // Lifting the block comes last, after every notice and one more second, so that no button
    // reacts before then.
    co_yield Seconds{1};
    UIUtil::SetDisplay(_touchBlock, false);
}

// Tells the player when a draw with steps has entered a new round, by comparing with the round
// last noted for this set. With 1 noted and 2 current the notice opens; with nothing noted yet the
// round is only written down. The table is a static of GachaManager and so outlasts this page.
Routine GachaResult::CheckStepUpLoopChangeDialog(Ref<const MstGachaSetRecord> set)
{
    const auto steps = GachaUtil::GetStepUpInfo(set.get());
    if (!steps.IsValid)
        co_return;
    auto& rounds = GachaManager::StepUpLatestLoopNumTable;
    const auto before = rounds.find(steps.GachaSetId);
    if (!steps.IsDrawAll() && before != rounds.end() && before->second < steps.CurLoopNum)
        co_yield DialogManager::OpenModal(MakeRefusal(
            "", Message::Get(MstMessageTypeEnum::GachaStepUpLoopChangeInfo, {steps.CurLoopNum, steps.MaxLoopNum})));
    // Noted even when no notice was due, such as on the first draw or when IsDrawAll holds, so
    // that the next comparison starts from here.
    rounds[steps.GachaSetId] = steps.CurLoopNum;
}

Routine GachaResult::ShowCollectedBarStampDialog(
    int64_t gachaId, int64_t barStamp, Callback<void(int64_t gachaId)> onExchange)
{
    const auto notice = MakeRef<Dialog::Setting>(
        Message::Get(MstMessageTypeEnum::GachaBarStampCollectedTitle), "gacha/GachaCollectedBarStampDialogContent");
    notice->ButtonSet = Dialog::ButtonSetType::None;
    // The content's callback takes no argument, so the gacha's id is captured along with
    // onExchange.
    notice->InitializeContent<GachaCollectedBarStampDialogContent>(
        gachaId, barStamp, Callback<void()>{this, [onExchange, gachaId] { onExchange(gachaId); }});
    co_yield DialogManager::OpenModal(notice);
}

} // namespace App
