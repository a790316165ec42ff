/*
 * Lets the player trade stars of fate for panel points of one style and offers the way to the
 * board afterwards. Initialize finds the exchange row, ShowAmounts reads what is held and how much
 * can be had, and Select shows one chosen count. Buttons, holding and the slider go through
 * Select, so _addPointNum, the texts and the buttons stay in step. Execute asks, sends and on
 * success hands over to TellResult, which either leaves for the board or calls ShowAmounts again.
 */
#include "growth/stars/GetPanelPointWindow.hpp"

#include "core/Message.hpp"
#include "core/time/TimeUtil.hpp"
#include "data/queries/ability/AbilityPanelUtil.hpp"
#include "data/queries/chara/MstCharaRecordExtensions.hpp"
#include "data/queries/shop/MstShopExchangeRecordExtensions.hpp"
#include "data/queries/style/MstPlayerStyleRecordExtensions.hpp"
#include "data/rules/shop/MstShopExchangeExtensions.hpp"
#include "data/rules/style/StarsOfFate.hpp"
#include "data/rules/style/StyleRarity.hpp"
#include "data/user/UserDataExtensions.hpp"
#include "dialogs/DialogManager.hpp"
#include "engine/SceneFields.hpp"
#include "growth/stars/RarityBreakStyleListDialogContent.hpp"
#include "hub/shop/ShopAndFriends.hpp"
#include "kit/changes/ChangeDialogContent.hpp"
#include "kit/tutorial/TutorialManager.hpp"
#include "net/api/ResCode.hpp"
#include "records/master/chara.hpp"
#include "records/master/message_ids.hpp"
#include "records/master/player_style.hpp"
#include "records/master/shop.hpp"
#include "records/master/tutorial.hpp"
#include "records/user/item.hpp"

#include <algorithm>

namespace App
{

HOVRA_COMPONENT(GetPanelPointWindow)

void GetPanelPointWindow::Bind(SceneFields& fields)
{
    StarWindow::Bind(fields);
    fields.Bind(NAMED(_slider, _rarityBreakParamInfo, _starOfFateIcon, _panelPointIcon, _minusButton, _plusButton,
        _panelPointText, _useStarOfFateNumText, _haveStarOfFateNumText, _needNumText, _itemExchangeableName,
        _itemExchangeableNumText, _afterNumText));
}

void GetPanelPointWindow::WhenCreated()
{
    StarWindow::WhenCreated();
    // Both buttons get the same three listeners: a tap moves by one, a hold takes a step and sets
    // _held, and letting go clears it.
    const auto bind = [this](AppButton* button, int way)
    {
        UIUtil::AddListener(button, {this, [this, way] { Select(_addPointNum + way); }});
        UIUtil::AddListenerHold(button,
            {this, [this, way]
                {
                    _held = way;
                    Select(_addPointNum + way);
                }});
        UIUtil::AddListenerUp(button, {this, [this] { _held = 0; }});
    };
    bind(_minusButton, -1);
    bind(_plusButton, 1);
    _slider->OnValueChanged.Add({this, [this](float value) { Select(int64_t(value)); }});
    _rarityBreakParamInfo->OnTapStatus = {this, [this]
        {
            Do({this, [this]
                { return DialogManager::OpenModal(RarityBreakStyleListDialogContent::MakeSetting(StyleId())); }});
        }};
}

void GetPanelPointWindow::EachFrame()
{
    StarWindow::EachFrame();
    // One step per frame until release; Select stops it at either end.
    if (_held)
        Select(_addPointNum + _held);
}

void GetPanelPointWindow::HideHeader()
{
    _held = 0; // a button that goes under the finger never hears of its end
    StarWindow::HideHeader();
    OnUpdateHeaderPanelPoint(false, 0, 0);
}

bool GetPanelPointWindow::Initialize()
{
    const auto& master = Master();
    // Without a row for this style at the server's time the window cannot be used: the methods
    // below read the record unchecked, so a false must keep them from being called.
    _shopExchangeItemRecord = GetPPItemShopRecordForStyle(master, StyleId(), TimeUtil::ServerTime());
    if (!_shopExchangeItemRecord)
        return false;
    const int64_t most = GetMaxRarity(Style(), master);
    ShowPicture(GetDefaultImageId(Style(), master, most));
    _rarityBreakParamInfo->Initialize(StyleId(), most);
    _starOfFateIcon->Initialize(GetSceneObject(), StyleId());
    _panelPointIcon->InitializeByStyleId(GetSceneObject(), StyleId());
    UpdateShopButton();
    ShowAmounts();
    return true;
}

// ---- how many

void GetPanelPointWindow::ShowAmounts()
{
    // Everything is read afresh, so this also serves after an exchange.
    const auto& row = *_shopExchangeItemRecord;
    const int64_t held = GetCurrentStarOfFate(StyleId());
    _currentExchangedCount =
        FieldOf(GetShopExchangeData(&Hub()->User(), row.Id, row.SubId), &ExchangeData::ExchangedCount);
    const int64_t left = row.ExchangeLimit - _currentExchangedCount;
    // With a limit of 100 and 30 exchanged, 70 are left; if the stars pay for 12, 12 can be
    // chosen. The 0 keeps the upper end from going below the lower one in Select, which std::clamp
    // does not allow.
    _pointAddableNum = std::max<int64_t>(0,
        std::min(left,
            GetExchangeableCount(Master().Get<MstShopExchangeRateRecord>(), row.RateId, held, _currentExchangedCount)));
    UIUtil::SetText(_itemExchangeableNumText, std::to_string(left));
    UIUtil::SetText(_haveStarOfFateNumText, "/" + std::to_string(held));
    ShowStarOfFate();
    OnUpdateHeaderPanelPoint(true, StyleId(), AbilityPanelUtil::GetRemainPoint(StyleId()));
    _slider->Most = float(_pointAddableNum);
    // A negative count also passes Select's idle check, so the amounts can be shown while the
    // window is busy.
    _addPointNum = -1; // so that none is a change, too
    Select(0);
}

void GetPanelPointWindow::Select(int64_t count)
{
    // Callers may pass one too few or too many; at an end this gives the count already shown, and
    // the next line returns.
    count = std::clamp<int64_t>(count, 0, _pointAddableNum);
    if (count == _addPointNum || (_addPointNum >= 0 && !IsIdle()))
        return;
    // Set before GetPrice, which reads it.
    _addPointNum = count;
    const auto& row = *_shopExchangeItemRecord;
    const auto& rates = Master().Get<MstShopExchangeRateRecord>();
    UIUtil::SetText(_panelPointText, "+" + std::to_string(count) + "pt");
    UIUtil::SetText(_useStarOfFateNumText, std::to_string(GetPrice()->ItemCount));
    UIUtil::SetText(_needNumText, std::to_string(GetNeedNum(rates, row.RateId, _currentExchangedCount + count)));
    UIUtil::SetText(_afterNumText, std::to_string(row.ExchangeLimit - _currentExchangedCount - count));
    UIUtil::SetButtonInteractable(_minusButton, count > 0);
    UIUtil::SetButtonInteractable(_plusButton, count < _pointAddableNum);
    UIUtil::SetButtonInteractable(_executeButton, count > 0);
    _slider->SetValue(float(count), false);
}

Ref<ItemModel> GetPanelPointWindow::GetPrice() const
{
    // The price starts from the number already exchanged, so the same count can cost differently
    // later.
    return GetNeedItemModel(*_shopExchangeItemRecord, Master(), _currentExchangedCount, _addPointNum);
}

// ---- the exchange

Routine GetPanelPointWindow::Execute()
{
    const int64_t points = AbilityPanelUtil::GetRemainPoint(StyleId());
    const int64_t left = _shopExchangeItemRecord->ExchangeLimit - _currentExchangedCount;
    // With 40 points, 70 left and 5 chosen, the question shows 40 to 45 and 70 to 65.
    const ChangeDialogContent::Changes changes{
        {Message::Get(MstMessageTypeEnum::PanelPointExchangeTitle), points, points + _addPointNum},
        {_itemExchangeableName->Text, left, left - _addPointNum}};
    // An answer other than Yes ends here with the chosen count untouched.
    if (co_await DialogManager::Ask(ChangeDialogContent::MakePlainQuestion(
            Message::Get(MstMessageTypeEnum::GetPanelPoint), changes, {GetPrice()}))
        != Dialog::ButtonType::Yes)
        co_return;

    const auto answer =
        co_await Hub<ShopAndFriends>()->SendShopExchange(ShopExchangeData(_shopExchangeItemRecord, _addPointNum));
    if (IsSuccess(answer))
        co_yield TellResult();
    else
        co_yield DialogManager::TellFailure(answer);
}

Routine GetPanelPointWindow::TellResult()
{
    const auto chara = GetChara(Master(), StyleId());
    const auto dialog = MakeRef<Dialog::Setting>(Dialog::DialogType::App);
    dialog->Title = Message::Get(MstMessageTypeEnum::PanelPointExchangeTitle);
    dialog->Message = Message::Get(MstMessageTypeEnum::PanelPointExchangeResult, {GetDisplayName(chara)});
    // Whoever has yet to learn what the board is finds it in the growth menu.
    const bool isBoardKnown =
        TutorialManager::Instance()->GetNeedTutorial(MstTutorialSceneTypeEnum::AabilityPanelEdit, {})
        != MstTutorialTypeEnum::AbilityPanelEdit;
    if (isBoardKnown)
        dialog->SetYesNo(MstMessageTypeEnum::ToAbilityPanel, MstMessageTypeEnum::Close);
    else
        dialog->EnableButtonTextOkToClose = true;
    // Staying here needs ShowAmounts, since stars, points and the exchanged count have changed; it
    // also sets the choice back to 0.
    if (co_await DialogManager::Ask(dialog) == Dialog::ButtonType::Yes)
        OnTranslateAbilityPanel(StyleId());
    else
        ShowAmounts();
}

} // namespace App
