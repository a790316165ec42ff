/*
 * Lets the player spend StarOfFate items on a style they don't have yet, through a shop exchange.
 * Initialize looks up the exchange record and refuses to open without one; it then fills the
 * window and enables the execute button if enough is held. Execute reuses that record for the
 * order, so it relies on Initialize having succeeded. After a successful exchange the newcomer is
 * presented, the list is reset and the window plays out.
 */
#include "growth/stars/JoinOrderWindow.hpp"

#include "core/Message.hpp"
#include "core/time/TimeUtil.hpp"
#include "data/queries/map/MstWorldLayerRecordExtensions.hpp"
#include "data/rules/shop/MstShopExchangeExtensions.hpp"
#include "data/rules/style/StarsOfFate.hpp"
#include "data/rules/style/StyleRarity.hpp"
#include "dialogs/DialogManager.hpp"
#include "draws/GachaManager.hpp"
#include "engine/SceneFields.hpp"
#include "hub/shop/ShopAndFriends.hpp"
#include "kit/changes/ChangeDialogContent.hpp"
#include "kit/tutorial/TutorialManager.hpp"
#include "net/api/ResCode.hpp"
#include "records/master/message_ids.hpp"
#include "records/master/player_style.hpp"
#include "records/master/tutorial.hpp"

namespace App
{

HOVRA_COMPONENT(JoinOrderWindow)

void JoinOrderWindow::Bind(SceneFields& fields)
{
    StarWindow::Bind(fields);
    fields.Bind(NAMED(_plate, _starOfFateGauge, _iconKeyCharacter, _charaInfoButton, _tutorialButton));
}

void JoinOrderWindow::WhenCreated()
{
    StarWindow::WhenCreated();
    // The lambda reads OnTapCharaInfo and the style at the moment of the tap, so the owner may set
    // the callback after this has run.
    OnTap(_charaInfoButton, {this, [this] { return OnTapCharaInfo(StyleId()); }});
    OnTap(_tutorialButton, {this, &JoinOrderWindow::ShowTutorial});
}

bool JoinOrderWindow::Initialize()
{
    const auto& master = Master();
    // The lookup goes by server time, not the device clock. No record means there is nothing to
    // exchange, hence the early false.
    _shopExchangeItemRecord = GetJoinOrderShopRecord(master, StyleId(), TimeUtil::ServerTime());
    if (!_shopExchangeItemRecord)
        return false;
    ShowPicture(GetDefaultImageId(Style(), master, Style()->InitRarityId));
    UIUtil::SetDisplay(_iconKeyCharacter, IsKeyCharacter(master, Style()->CharaId));
    _plate->Initialize(StyleId());

    const int64_t held = GetCurrentStarOfFate(StyleId()), cost = GetNeedJoinOrderStarOfFate(StyleId());
    _starOfFateGauge->Initialize(StyleId(), held, cost);
    ShowStarOfFate();
    // Holding exactly the cost is enough: 80 held against 80 enables the button, 79 doesn't.
    UIUtil::SetButtonInteractable(_executeButton, held >= cost);
    UpdateShopButton();
    return true;
}

Routine JoinOrderWindow::Execute()
{
    const ShopExchangeData order(_shopExchangeItemRecord, 1);
    // Answers other than Yes end here, before a request is sent.
    if (co_await DialogManager::Ask(ChangeDialogContent::MakeQuestion(
            Message::Get(MstMessageTypeEnum::ConfirmWindow), {}, {order.Need.ItemModel}))
        != Dialog::ButtonType::Yes)
        co_return;

    const auto answer = co_await Hub<ShopAndFriends>()->SendShopExchange(order);
    if (!IsSuccess(answer))
    {
        co_yield DialogManager::TellFailure(answer);
        co_return;
    }
    // Comes before the list reset and the closing, so the window is still there while the newcomer
    // is presented.
    co_yield GachaManager::Open(GachaManager::OpenSetting::OfStyle(StyleId()), OnDispCamera);
    OnResetStyleList();
    co_yield PlayOut();
}

Routine JoinOrderWindow::ShowTutorial()
{
    return TutorialManager::Instance()->ShowImage(MstTutorialTypeEnum::InfoDisplayJoinOrderList);
}

} // namespace App
