#include "core/QelComponent.hpp"
#include "core/time/AppTimeUtil.hpp"
#include "data/master/MasterdataAccessor.hpp"
#include "data/rules/player/MstPrologueStepParamRecordExtensions.hpp"
#include "data/user/UserDataExtensions.hpp"
#include "dialogs/NowLoading.hpp"
#include "engine/ComponentClass.hpp"
#include "hub/session/AccountCommands.hpp"
#include "net/api/ResCode.hpp"
#include "records/master/tutorial.hpp"
#include "storage/ConfigDefine.hpp"
#include "title/TitleSequence.hpp"

namespace App
{

// The first play, step by step; the server keeps how far the player has come. So far only the opening film is there to
// see.
class PrologueSequence final : public QelComponent
{
    void WhenStarted() override { Run(Play()); }
    Routine Play()
    {
        const auto hub = Hub<AccountCommands>();
        AppTimeUtil::EnableCheckRelogin = false;
        while (hub->User().Profile && !IsPrologueFinish(&hub->User()))
        {
            const auto steps = MasterdataAccessor::Instance().Get<MstPrologueStepParamRecord>();
            const MstPrologueStepEnum step = hub->User().Profile->PrologueStep;
            if (const auto record = GetRecord(steps, step); record && record->MovieId > 0)
                co_yield NowLoading::Instance()->ShowMovie(
                    {.MovieId = record->MovieId, .EnableAutoStop = false, .EnableSkipButton = true});
            ProtocolUpdatePrologueStepRequest request;
            request.Step = GetNextStep(steps, step);
            const Answer<Ref<ProtocolUpdatePrologueStepResponse>> answer;
            co_yield hub->SendPrologueStep(std::move(request), answer);
            if (!IsSuccess(*answer))
            {
                TitleSequence::ReturnToTitle(false);
                co_return;
            }
        }
        ConfigDefine::SetPrologueSkipEnable(true);
        TitleSequence::ReturnToTitle(true); // logs in anew, with the player's real data
    }
};

HOVRA_COMPONENT(PrologueSequence)

} // namespace App
