#include "assets/bundle/AssetBundleManager.hpp"
#include "core/QelComponent.hpp"
#include "core/time/AppTimeUtil.hpp"
#include "data/master/MasterdataAccessor.hpp"
#include "data/rules/player/MstPrologueStepParamRecordExtensions.hpp"
#include "data/user/UserDataExtensions.hpp"
#include "dialogs/NowLoading.hpp"
#include "drama/player/DramaManager.hpp"
#include "engine/ComponentClass.hpp"
#include "hub/drama/DramaSettings.hpp"
#include "hub/session/AccountCommands.hpp"
#include "kit/tutorial/TutorialManager.hpp"
#include "net/api/ResCode.hpp"
#include "records/master/tutorial.hpp"
#include "storage/ConfigDefine.hpp"
#include "title/TitleSequence.hpp"

namespace App
{

// The first play, step by step; the server keeps how far the player has come. So far there are the opening film and the
// story in which the player writes a name into the book.
class PrologueSequence final : public QelComponent
{
    static constexpr int64_t NameStoryId = 1000002;

    void WhenStarted() override { Run(Play()); }
    Routine Play()
    {
        const auto hub = Hub<AccountCommands>();
        AppTimeUtil::EnableCheckRelogin = false;
        while (hub->User().Profile && !IsPrologueFinish(&hub->User()))
        {
            const auto steps = MasterdataAccessor::Instance().Get<MstPrologueStepParamRecord>();
            const MstPrologueStepEnum step = hub->User().Profile->PrologueStep;
            const auto record = GetRecord(steps, step);
            if (record && record->MovieId > 0)
                co_yield NowLoading::Instance()->ShowMovie(
                    {.MovieId = record->MovieId, .EnableAutoStop = false, .EnableSkipButton = true});
            if (record && record->NameEntryFlag > 0)
                co_yield EnterName(record->WorldLayerId);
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

    static Routine EnterName(int64_t worldLayerId)
    {
        co_yield AssetBundleManager::Instance()->DownloadBundleList(); // the player may have changed the language
        const Handle<DramaManager> manager = DramaManager::Instance();
        co_yield manager->StartDrama(
            Hub<DramaSettings>()->CreateDramaSetting(worldLayerId, {}, NameStoryId), Scene::Active()->Name());
        co_yield manager->PlayDrama();
        while (!manager->IsDramaFinished())
            co_yield Frame{};
        co_yield NowLoading::Instance()->ShowAndWaitFinish();
        co_yield manager->UnloadDrama();
        if (Hub()->User().Profile->HeroName.empty()) // the story was skipped
            co_yield TutorialManager::Instance()->UpdateNameEntry({});
    }
};

HOVRA_COMPONENT(PrologueSequence)

} // namespace App
