#include "hub/panel/AbilityPanels.hpp"

namespace App
{

Routine AbilityPanels::SendAbilityPanelUpgrade(
    List<Ref<AbilityPanelData>> panels, Answered<ProtocolAbilityPanelUsePointResponse> callback)
{
    if (panels.empty())
    {
        callback(nullptr);
        co_return;
    }
    ProtocolAbilityPanelUsePointRequest request;
    request.UsePointAbilityPanelList = std::move(panels);
    co_yield Send(std::move(request), {.Ended = std::move(callback)});
}

} // namespace App
