/*
 * Turns what a story or a meal has brought into pages and runs them in a scene loaded on top.
 * NoticeBondResult lets three checks add their page, in the order of showing: new keywords, the
 * bond of a world layer, then story progress or awakened panels. It hands the pages to
 * BondResultSystem and waits until that has finished. Unload takes the scene away again, and
 * JoinBond offers both routines to the dungeon through its hooks.
 */
#include "bond/BondResultManager.hpp"

#include "bond/BondResultSystem.hpp"
#include "core/SceneDefine.hpp"
#include "core/SceneLoader.hpp"
#include "core/SequenceManager.hpp"
#include "data/rules/drama/DramaConditions.hpp"
#include "dialogs/NowLoading.hpp"
#include "dungeon/DungeonHooks.hpp"
#include "engine/ComponentClass.hpp"
#include "hub/panel/AbilityPanels.hpp"
#include "hub/session/AssetUpkeep.hpp"
#include "kit/tutorial/TutorialManager.hpp"
#include "records/master/drama.hpp"

namespace App
{

HOVRA_COMPONENT(BondResultManager)

namespace
{

using PlayMode = BondResultSystem::PlayMode;

std::string SceneName() { return SceneDefine::GetName(SceneDefine::StaticScene::BondResult); }

void CheckGetKeyword(BondResultSystem::Setting& setting, const BondResultStartData& startData)
{
    const auto tutorials = TutorialManager::Instance();
    // With a TutorialManager, words are left out until the prologue is finished; without one they
    // are shown.
    if (!startData.DramaResult || startData.DramaResult->KeywordResults.empty()
        || (tutorials && !tutorials->IsPrologueFinish()))
        return;
    auto& page = setting.ResultSettings.emplace_back();
    page.Mode = PlayMode::GetKeyword;
    const auto story = Master().Get<MstDramaSceneRecord>().Get(startData.DramaResult->DramaSceneId);
    const int64_t town = GetWorldLayerId(story, Master()); // not always that of the fire by which it was told
    // If no layer is found for the story, the caller's layer is used.
    page.WordsLayerId = town > 0 ? town : startData.WorldLayerId;
    for (const auto& keyword : startData.DramaResult->KeywordResults)
        page.KeywordList.push_back(keyword.KeywordId);
    page.BeforeCharaLvMax = startData.BeforeCharaLvMax;
    page.AfterCharaLvMax = startData.AfterCharaLvMax;
}

void CheckWorldLayerBondUp(BondResultSystem::Setting& setting, const BondResultStartData& startData)
{
    if (!startData.WorldLayerBondUpSetting)
        return;
    auto& page = setting.ResultSettings.emplace_back();
    page.Mode = PlayMode::WorldLayerBondUp;
    page.WorldLayerBondUpSetting = *startData.WorldLayerBondUpSetting;
}

// Each time the boards are worked out anew, what had just opened counts as old.
ClientAbilityPanelList GetAwakenedPanels(const BondResultStartData& startData)
{
    // A caller that has already updated the boards has to pass its list, or the update below would
    // no longer find those panels as new.
    if (startData.AwakenedPanels)
        return *startData.AwakenedPanels;
    const auto boards = Hub<AbilityPanels>();
    boards->UpdateClientAbilityPanelAll(false);
    return boards->GetAbilityPanelTable().GetUnlockChangedList(MstAbilityPanelConditionTypeEnum::DramaSceneRead);
}

void CheckProgressAndAwakening(BondResultSystem::Setting& setting, const BondResultStartData& startData)
{
    BondResultSystem::Setting::ResultSetting page{.Mode = PlayMode::StoryProgress};
    if (startData.ProgressSetting)
        page.ProgressSetting = *startData.ProgressSetting;
    else
    {
        // Without a given progress the page is about awakened panels, and it is dropped when there
        // are none. A given progress is added without such a test.
        page.Mode = PlayMode::Awakening;
        page.ProgressSetting = {.Mode = BondStoryResult::PlayMode::Awakening,
            .Difficulty = startData.Difficulty,
            .WorldLayerId = startData.WorldLayerId,
            .UnlockAbilityPanelList = GetAwakenedPanels(startData)};
        if (page.ProgressSetting.UnlockAbilityPanelList.Panels.empty())
            return;
    }
    setting.ResultSettings.push_back(std::move(page));
}

} // namespace

Routine BondResultManager::NoticeBondResult(BondResultStartData startData)
{
    BondResultSystem::Setting setting{.WorldLayerId = startData.WorldLayerId, .RequestBgmCue = startData.RequestBgmCue};
    CheckGetKeyword(setting, startData);
    CheckWorldLayerBondUp(setting, startData);
    CheckProgressAndAwakening(setting, startData);
    // With nothing to tell, no scene is loaded and the loading screen isn't touched. Unload may
    // still be called, as it looks for the scene first.
    if (setting.ResultSettings.empty())
        co_return;

    const auto loading = NowLoading::Instance();
    co_yield SequenceManager::Instance()->LoadAdditiveAsync(SceneName());
    const auto system = BondResultSystem::Instance();
    if (!system)
        co_return;
    // Read before the next line moves setting away, after which its pages can't be relied on.
    const bool hasKeywords = setting.HasKeywords();
    system->Setup(std::move(setting));
    SceneLoader::SetActiveScene(SceneName());
    if (hasKeywords)
        co_yield loading->ShowAndWaitFinish(NowLoading::BlackScreen);
    system->Play();
    // The handle is tested on each round, so the wait also ends when the system is gone before it
    // has finished.
    while (system && !system->IsFinished())
        co_yield Frame{};
    // The loading screen is still up when this routine ends; taking it down is left to the caller.
    co_yield loading->ShowAndWaitFinish();
}

Routine BondResultManager::Unload(std::string returnActiveSceneName)
{
    if (!Scene::Find(SceneName()))
        co_return;
    // Another scene becomes active first, so that the one being unloaded is no longer the active
    // one.
    SceneLoader::SetActiveScene(returnActiveSceneName);
    co_yield SequenceManager::Instance()->UnloadAsync(SceneName());
    co_yield AssetUpkeep::RequestAndWaitUnloadUnusedAssets(true);
}

void JoinBond()
{
    DungeonHooks::NoticeBondResult = {Always, [](DungeonHooks::BondResultStartData told)
        {
            // Progress, bond, panels and music stay absent here. A story told in a dungeon can
            // therefore lead to a page of keywords and one of awakened panels, the latter found by
            // updating the boards.
            return BondResultManager::Instance()->NoticeBondResult({.WorldLayerId = told.WorldLayerId,
                .Difficulty = told.Difficulty,
                .UnlockDramaResult = std::move(told.UnlockDramaResult),
                .DramaResult = std::move(told.Result),
                .BeforeCharaLvMax = told.BeforeCharaLvMax,
                .AfterCharaLvMax = told.AfterCharaLvMax});
        }};
    DungeonHooks::UnloadBondResult = {Always,
        [](std::string activeSceneName) { return BondResultManager::Instance()->Unload(std::move(activeSceneName)); }};
}

} // namespace App
