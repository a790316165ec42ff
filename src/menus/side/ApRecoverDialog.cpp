/*
 * Offers one recovery of the main stamina. The routine looks for an obstacle, asks with a before
 * and after comparison, sends the request and reports the outcome. An obstacle or any answer but
 * Yes ends it before something is sent.
 */
#include "menus/side/ApRecoverDialog.hpp"

#include "core/Message.hpp"
#include "data/rules/item/ItemModelExtensions.hpp"
#include "data/rules/player/StaminaOfPlayer.hpp"
#include "dialogs/DialogManager.hpp"
#include "hub/item/Belongings.hpp"
#include "kit/changes/ChangeDialogContent.hpp"
#include "net/api/ResCode.hpp"
#include "records/master/item.hpp"
#include "records/master/message_ids.hpp"
#include "records/master/player.hpp"
#include "records/user/item_model.hpp"

namespace App
{

Routine ShowApRecoverDialog()
{
    constexpr auto Main = MstStaminaTypeEnum::Main;
    const auto row = MasterdataAccessor::Instance().Get<MstStaminaRecord>().Find(
        [](const MstStaminaRecord& stamina) { return stamina.StaminaType == Main; });
    const int64_t held = GetCurrentStamina(Main), gems = Hub<Belongings>()->GetGemSum();
    const int64_t cost = GetUseGemAmount(Main, 1);
    const auto title = Message::Get(MstMessageTypeEnum::APRecoverTitle);

    std::optional<MstMessageTypeEnum> obstacle;
    // A missing row must be caught first, since the next branch and everything after the notice
    // read it. The limit is StaminaOverflowMax, not the normal maximum: with a limit of 999, 950 +
    // 60 is refused, while landing on 999 exactly passes. A cost of 0 passes even without gems.
    if (!row || GetRecoverRemainCount(Main) < 1)
        obstacle = MstMessageTypeEnum::APRecoverImpossibleCount;
    else if (held + row->RecoverPoint > row->StaminaOverflowMax)
        obstacle = MstMessageTypeEnum::APRecoverImpossibleLimit;
    else if (cost > gems)
        obstacle = MstMessageTypeEnum::GemShortSupply;
    if (obstacle)
    {
        co_yield DialogManager::OpenNotice(title, Message::Get(*obstacle));
        co_return;
    }

    // Serves only to get the item name for the gem line; the amounts there are the whole gem sum.
    const auto gem = MakeRef<ItemModel>(
        ItemModel{.ItemType = MstItemTypeEnum::BasicItem, .ItemId = int64_t(MstBasicItemIdEnum::FreeGem)});
    const List<Change> changes{{row->DisplayName, held, held + row->RecoverPoint},
        {GetItemName(gem, MasterdataAccessor::Instance()), gems, gems - cost}};
    // Filled in by the awaited dialog, so read it only after the co_yield. The same goes for code
    // below.
    const Answer<Dialog::ButtonType> pressed;
    co_yield DialogManager::Ask(ChangeDialogContent::MakeQuestion(title, changes, {}), pressed);
    if (*pressed != Dialog::ButtonType::Yes)
        co_return;
    const Answer<int32_t> code;
    co_yield Hub<Belongings>()->SendStaminaRecover(Main, row->RecoverPoint, cost, 1, {}, code);
    co_yield DialogManager::TellFailure(*code);
    if (IsSuccess(*code))
        co_yield DialogManager::OpenNotice(title, Message::Get(MstMessageTypeEnum::APRecoverResult));
}

} // namespace App
