/*
 * Opens the board of one coat over another screen, provided its panels can be raised. Otherwise a
 * dialog tells why and the routine ends, without calling whenLeft itself.
 */
#include "growth/panels/AbilityPanelEditRequest.hpp"

#include "core/Message.hpp"
#include "data/queries/ability/AbilityPanelUtil.hpp"
#include "data/user/UserDataExtensions.hpp"
#include "dialogs/DialogManager.hpp"
#include "dialogs/Refusal.hpp"
#include "hub/panel/AbilityPanels.hpp"
#include "records/master/message_ids.hpp"

namespace App
{

Routine AbilityPanelUtil::ShowCanvas(WorkshopRoots roots, int64_t styleId, Callback<void(bool isChanged)> whenLeft)
{
    if (!AbilityPanelUtil::IsUpgradableAbilityPanel(GetStyleData(&Hub()->User(), styleId)))
    {
        co_yield DialogManager::OpenModal(MakeRefusal(Message::Get(MstMessageTypeEnum::CannotUpgrade),
            Message::Get(MstMessageTypeEnum::ConditionUpgradeAbilityPanel)));
        co_return;
    }
    // AbilityPanelEditSequence looks for this request when it is created and, on finding it, skips
    // the list of coats.
    const auto request = MakeRef<AbilityPanelEditRequest::CustomOpenSetting>();
    request->TargetStyleId = styleId;
    co_yield ShowWorkshop<AbilityPanelEditRequest>(roots, request, whenLeft);
}

} // namespace App
