#include "records/master/tutorial.hpp"
#include "tests/hub/commands/CommandTest.hpp"

using namespace App;

namespace
{

Routine EnterStep(DataManager& hub, MstPrologueStepEnum step)
{
    ProtocolUpdatePrologueStepRequest request;
    request.Step = step;
    request.HeroName = "Ebb";
    return hub.SendPrologueStep(request, {});
}

const std::vector<CommandCase> Cases = {
    {"api/Tutorial/UpdatePrologueStep", "the hero gets a name", "{}",
        [](DataManager& hub) { return EnterStep(hub, MstPrologueStepEnum::Quest01); },
        "Profile HeroName \"\" > \"Ebb\", Profile PrologueStep 1000 > 2000",
        [](DataManager& hub) { return EnterStep(hub, MstPrologueStepEnum::Opening); }},
    {"Twitter/CancelCooperation", "the name there is forgotten",
        R"({"Player": {"Profile": {"UserLv": 1, "TwitterAccount": "tarry", "TwitterIsPublic": true}}})",
        [](DataManager& hub) { return hub.SendTwitterCancelCooperation({}); },
        "Profile TwitterAccount \"tarry\" > \"\", Profile TwitterIsPublic true > false"},
};

} // namespace

COMMAND_CASES(Player, Cases)
