#include "draws/show/GachaOpenSequence.hpp"

#include "core/Message.hpp"
#include "core/SequenceManager.hpp"
#include "data/queries/shop/MstShopExchangeRecordExtensions.hpp"
#include "draws/GachaUtil.hpp"
#include "draws/menu/GachaCollectedBarStampDialogContent.hpp"
#include "kit/rewards/ItemGetDialogContent.hpp"
#include "records/master/message_ids.hpp"

namespace App
{

HOVRA_COMPONENT(GachaOpenSequence)

namespace
{

constexpr size_t CellsOnRope = 5;

} // namespace

void GachaOpenSequence::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_listItemRoot, _secondRope, _barStamp, _listItemTemplate, _backButton, _retryButton,
        _barStampIcon, _beforeBarStampNum, _afterBarStampNum));
}

void GachaOpenSequence::WhenCreated() { UIUtil::AddListener(_backButton, {this, &GachaOpenSequence::OnTapBack}); }

void GachaOpenSequence::WhenStarted()
{
    _openSetting = SequenceManager::Instance()->GetTemporaryObject<GachaManager::OpenSetting>();
    if (!_openSetting || _openSetting->ItemModels.empty())
    {
        _isEnd = true;
        return;
    }
    UIUtil::SetDisplay(_secondRope, _openSetting->ItemModels.size() > CellsOnRope);
    _resultListItems.Show(_listItemTemplate, _listItemRoot, _openSetting->ItemModels,
        [](GachaResultListItem* cell, const auto& item) { cell->Initialize(*item); });
    ShowStamps();
    ShowRetry();
    Do({this, &GachaOpenSequence::ShowNotices});
}

void GachaOpenSequence::OnTapBack()
{
    if (IsIdle())
        _isEnd = true;
}

void GachaOpenSequence::ShowStamps()
{
    const auto& [before, after] = std::pair(_openSetting->BeforeBarStamp, _openSetting->AfterBarStamp);
    UIUtil::SetDisplay(_barStamp, before != after);
    UIUtil::SetText(_beforeBarStampNum, Text(std::to_string(before)));
    UIUtil::SetText(_afterBarStampNum, Text(std::to_string(after)));
    _barStampIcon->Initialize(_openSetting->DisplayType);
}

// The same once more, while it is still what its button offers. Steps go on in the menu.
void GachaOpenSequence::ShowRetry()
{
    const auto& master = MasterdataAccessor::Instance();
    const auto& set = _openSetting->GachaSetRecord;
    const auto entry = _openSetting->ShowResult ? GachaUtil::GetEntry(set, master) : nullptr;
    const auto current = entry && !GachaUtil::GetStepUpInfo(set.get()).IsValid
        ? GachaUtil::GetCurrentGacha(GetRecords(master.Get<MstGachaSetRecord>(), set->GachaId), entry->LotType,
              entry->PayType == MstGachaPayTypeEnum::PayGem)
        : nullptr;
    const bool isSame = current && current->Id == set->Id;
    UIUtil::SetDisplay(_retryButton, isSame);
    if (!isSame)
        return;
    _retryButton->Initialize(current);
    _retryButton->OnYes = {this, [this] { SetNext({this, &GachaOpenSequence::Retry}); }};
}

Routine GachaOpenSequence::Retry()
{
    const Answer<Ref<GachaManager::OpenSetting>> drawn;
    co_yield SendGacha(_openSetting->GachaSetRecord, drawn);
    if (!*drawn)
        co_return;
    GachaManager::RetryOpenSetting = *drawn;
    _isEnd = true;
}

Routine GachaOpenSequence::ShowNotices()
{
    if (!_openSetting->BonusItemModels.empty())
        co_yield DialogManager::OpenModal(ItemGetDialogContent::MakeSetting(
            {.Title = Message::Get(MstMessageTypeEnum::GachaBonusTitle), .DataList = _openSetting->BonusItemModels}));
    if (_openSetting->BarStampCollected)
        co_yield DialogManager::OpenModal(MakeCollectedBarStampNotice());
}

Ref<Dialog::Setting> GachaOpenSequence::MakeCollectedBarStampNotice()
{
    const int64_t gachaId = FieldOf(_openSetting->GachaSetRecord, &MstGachaSetRecord::GachaId);
    const auto notice = MakeRef<Dialog::Setting>(
        Message::Get(MstMessageTypeEnum::GachaBarStampCollectedTitle), "gacha/GachaCollectedBarStampDialogContent");
    notice->ButtonSet = Dialog::ButtonSetType::None;
    notice->InitializeContent<GachaCollectedBarStampDialogContent>(gachaId, _openSetting->AfterBarStamp,
        Callback<void()>{this, [this, gachaId]
            {
                GachaManager::ExchangeGachaId = gachaId;
                _isEnd = true;
            }});
    return notice;
}

} // namespace App
