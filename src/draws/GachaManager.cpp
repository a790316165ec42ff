/*
 * Runs the opening scene over whatever scene is active and leads to the gacha menu, with the
 * loading screen covering each change. Open plays one setting, then goes round again for as long
 * as RetryOpenSetting has been filled meanwhile. That slot and the table of step-up rounds are
 * static, so all callers share them. Join fills the hooks through which HomeHooks and HubHooks
 * reach this code.
 */
#include "draws/GachaManager.hpp"

#include "assets/AssetManager.hpp"
#include "dialogs/NowLoading.hpp"
#include "dialogs/Screen.hpp"
#include "draws/GachaUtil.hpp"
#include "draws/menu/GachaMenuSequence.hpp"
#include "draws/show/GachaOpenSequence.hpp"
#include "home/HomeHooks.hpp"
#include "hub/HubHooks.hpp"
#include "hub/session/AssetUpkeep.hpp"
#include "records/master/common.hpp"

namespace App
{

GachaManager::OpenSetting GachaManager::OpenSetting::OfStyle(int64_t styleId)
{
    return {.DisplayType = MstGachaDisplayTypeEnum::Story,
        .ItemModels = {
            MakeRef<ItemModel>(ItemModel{.ItemType = MstItemTypeEnum::Style, .ItemId = styleId, .ItemCount = 1})}};
}

void GachaManager::Join()
{
    HomeHooks::GotoGachaMenu = {Always, [](int64_t gachaId) { return GotoMenu({.DefaultGachaId = gachaId}, false); }};
    HubHooks::TakeNextStepUp = {Always, [](int64_t gachaSetId)
        {
            const auto set = Master().Get<MstGachaSetRecord>().Get(gachaSetId);
            const auto steps = GachaUtil::GetStepUpInfo(set.get());
            // The round is noted before the next step is handed out, and only while the step info
            // is valid.
            if (steps.IsValid)
                SaveStepUpCurrentLoopNum(gachaSetId, steps.CurLoopNum);
            return steps.NextStepUpSubId;
        }};
}

Routine GachaManager::GotoMenu(MenuSetting setting, bool loadAdditive)
{
    co_yield NowLoading::Instance()->ShowAndWaitFinish();
    if (loadAdditive)
        co_yield Screen::OpenOver(setting);
    else
        Screen::GoTo(setting);
}

Routine GachaManager::Open(OpenSetting setting, Callback<void(bool isDisplayed)> callback)
{
    const std::string caller = SequenceManager::Current();
    const std::string scene = SceneDefine::GetName(SceneDefine::StaticScene::GachaOpen);
    const auto loading = NowLoading::Instance();
    co_yield loading->ShowAndWaitFinish();
    AssetManager::Instance()->Clear(true, false);
    // Read before the move below empties the setting. It counts for the whole run: a retry's own
    // StaysCovered is not looked at.
    const bool staysCovered = setting.StaysCovered;
    RetryOpenSetting = MakeRef<OpenSetting>(std::move(setting));
    while (RetryOpenSetting)
    {
        // The slot is emptied before the scene plays, so whatever is in it afterwards is a new
        // request and starts another pass.
        co_yield Screen::OpenOver(*std::exchange(RetryOpenSetting, nullptr));
        callback(false);
        Scene::SetActive(scene);
        co_yield loading->HideAndWaitFinish();
        const auto show = GachaOpenSequence::Instance();
        while (show && !show->IsEnd())
            co_yield Frame();

        // Cover first, then give the caller its scene back, and only then unload: the caller never
        // shows half restored.
        co_yield loading->ShowAndWaitFinish();
        Scene::SetActive(caller);
        callback(true);
        co_yield SequenceManager::Instance()->UnloadAsync(scene);
        AssetManager::Instance()->Clear(true, false);
        co_yield AssetUpkeep::RequestAndWaitUnloadUnusedAssets(true);
    }
    if (!staysCovered)
        co_yield loading->HideAndWaitFinish();
}

Handle<GachaMenuSequence> GachaManager::GetGachaMenuSequence() { return Scene::FindComponent<GachaMenuSequence>(); }

void GachaManager::SaveStepUpCurrentLoopNum(int64_t gachaSetId, int32_t loopNum)
{
    if (gachaSetId > 0)
        StepUpLatestLoopNumTable[gachaSetId] = loopNum;
}

void GachaManager::Clear()
{
    ExchangeGachaId = 0;
    StepUpLatestLoopNumTable.clear();
}

} // namespace App
