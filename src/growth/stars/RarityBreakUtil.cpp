/*
 * Opens the star screen over another one for a single style, or tells why it can't be changed; the
 * same refusal serves RarityBreakSequence.
 */
#include "growth/stars/RarityBreakUtil.hpp"

#include "core/Message.hpp"
#include "data/rules/style/CalcPlayerStyle.hpp"
#include "data/user/UserDataExtensions.hpp"
#include "dialogs/DialogManager.hpp"
#include "dialogs/Refusal.hpp"
#include "growth/stars/RarityBreakSequence.hpp"
#include "hub/HubBase.hpp"
#include "records/master/message_ids.hpp"

namespace App::RarityBreakUtil
{

Routine ShowCanvas(CanvasSetting setting)
{
    // Only a style the player has can be turned away here. One they don't have goes on, since the
    // screen offers an order for it.
    if (const auto style = GetStyleData(&Hub()->User(), setting.StyleId); style && !IsPartyEditable(style))
    {
        co_yield TellNotEditable();
        co_return;
    }
    const auto request = MakeRef<RarityBreakSequence::CustomOpenSetting>();
    request->TargetStyleId = setting.StyleId;
    // Must be told before the canvas is made, as RarityBreakSequence fetches it on creation.
    Screen::TellNext(request);
    co_yield ShowWorkshop(
        {.Root = setting.Root, .CanvasRoot = setting.CanvasRoot}, "stars/RarityBreakCanvas", request, {});
}

Routine TellNotEditable()
{
    return DialogManager::OpenModal(MakeRefusal(
        Message::Get(MstMessageTypeEnum::CannotRarityBreak), Message::Get(MstMessageTypeEnum::ConditionRarityBreak)));
}

} // namespace App::RarityBreakUtil
