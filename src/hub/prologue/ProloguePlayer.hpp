#pragma once
#include "hub/HubBase.hpp"
#include "records/master/tutorial.hpp"

namespace App
{

// Who the player is during the prologue: not what the server holds, but what the design data foresee for each step. The
// login after the last one brings the real player's data.
class ProloguePlayer : public virtual HubBase
{
public:
    void InitUserData(MstPrologueStepEnum step); // everybody whom former steps have brought is gone
    void CreatePrologueStyle(int64_t styleId); // who then belongs to the player
    void CreateFixedPartyDummyUserData(int64_t fixedPartyId); // as the only party; 0 changes nothing

private:
    void AddReward(const MstPrologueStepRewardSetRecord& row);
};

} // namespace App
