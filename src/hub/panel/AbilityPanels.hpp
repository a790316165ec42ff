#pragma once
#include "hub/HubBase.hpp"
#include "records/protocol/growth.hpp"
#include "records/user/chara.hpp"

namespace App
{

// The boards of the styles, and what the player puts into them.
class AbilityPanels : public virtual HubBase
{
public:
    // Takes the panels with the points that they are to have. None when there was nothing to send or no answer.
    Routine SendAbilityPanelUpgrade(
        List<Ref<AbilityPanelData>> panels, Answered<ProtocolAbilityPanelUsePointResponse> callback);
};

} // namespace App
