/*
 * Brings up the book's canvas as a scene and takes the player out of it again. Open sets the
 * canvas up from the entry handed over by the previous screen, waits until it is ready, plays the
 * redo tutorial if that is due, and then lets the player leave. Both ways out, closing the book
 * and a scene change asked for by the canvas, meet in OnTranslateScene, where _isIdle lets one of
 * them through.
 */
#include "book/VarnelSequence.hpp"

#include "audio/AudioManager.hpp"
#include "book/VarnelCanvas.hpp"
#include "dialogs/NowLoading.hpp"
#include "dialogs/Screen.hpp"
#include "dialogs/SimpleInformation.hpp"
#include "hub/session/TemporaryData.hpp"
#include "kit/DungeonSelectMapTemporaryData.hpp"
#include "kit/tutorial/TutorialManager.hpp"
#include "menus/home/VarnelEntry.hpp"
#include "records/master/tutorial.hpp"

namespace App
{

HOVRA_COMPONENT(VarnelSequence)

Routine VarnelSequence::Open()
{
    SetUpVarnel(Screen::WhatWasTold<VarnelEntry>());
    while (!_varnelCanvas->IsReady())
        co_yield Frame{};
    const auto tutorials = TutorialManager::Instance();
    // The tutorial is skipped in recollection, and also when there is no tutorial manager.
    if (tutorials && !_isRecollection
        && tutorials->GetNeedTutorial(MstTutorialSceneTypeEnum::Varnel, {}) == MstTutorialTypeEnum::VarnelDestinyRedo)
        co_yield ShowDestinyRedo();
    AudioManager::PlayBgm(BgmMap::BundleCue::Bgm_Varnel);
    NowLoading::Instance()->Hide();
    // Set last: until here OnTranslateScene ignores requests to leave, so neither loading nor the
    // tutorial can be cut short by a scene change.
    _isIdle = true;
}

void VarnelSequence::SetUpVarnel(const VarnelEntry& entry)
{
    VarnelCanvas::Setting setting{
        .OnFinish = {this, &VarnelSequence::CloseVarnel},
        .OnTransScene = {this, &VarnelSequence::OnTranslateScene},
        .CharacterId = entry.CharacterId,
        .IsPlayBGM = false,
        .IsRecollection = _isRecollection,
        .Root3D = _root3D,
        .RootBook3D = _rootBook3D,
    };
    if (entry.OpensBookmarkList)
    {
        // With the bookmark list still locked, the player is told why and the book opens in its
        // default mode.
        const auto open = VarnelCanvas::IsBookmarkOpen();
        if (open.IsOpen)
            setting.Mode = VarnelCanvas::Mode::BookmarkList;
        else
            SimpleInformation::Tell(open.LockMessage);
    }
    // Comes after the bookmark check, so a character wins: an entry with OpensBookmarkList and
    // CharacterId 5 opens the scenario list.
    if (setting.CharacterId > 0)
        setting.Mode = VarnelCanvas::Mode::ScenarioList;
    _varnelCanvas->Initialize(GetSceneObject(), setting);
}

// ---- a story about calling a tide back; afterwards the book lies open there

Routine VarnelSequence::ShowDestinyRedo()
{
    const auto tutorials = TutorialManager::Instance();
    const auto reopen = [this]
    {
        // The canvas is initialized a second time here, now without a character, so that the
        // bookmark list is not overridden.
        SetUpVarnel({.OpensBookmarkList = true});
        SetDisplay(true);
    };
    tutorials->SetTransparentBlock(false);
    tutorials->SetExternalInput(false);
    co_yield tutorials->ShowDrama(
        MstTutorialTypeEnum::VarnelDestinyRedo, {this, [this] { SetDisplay(false); }}, {this, reopen});
    tutorials->SetExternalInput(true);
}

void VarnelSequence::SetDisplay(bool isShown)
{
    _varnelCanvas->SetCanvasEnabled(isShown);
    UIUtil::SetDisplay(_root2D, isShown);
    UIUtil::SetDisplay(_root3D, isShown);
    UIUtil::SetDisplay(_rootBook3D, isShown);
}

// ---- out

void VarnelSequence::CloseVarnel()
{
    using Scene = SceneDefine::StaticScene;
    // Read before OnTranslateScene, which sets NightMapId back to 0. With 0 the way leads to one
    // of the two home scenes.
    if (const int64_t mapId = Hub<TemporaryData>()->ClientTemporaryData.NightMapId)
        OnTranslateScene(DungeonSelectMapTemporaryData{
            .InitMapId = mapId, .InitDifficulty = MstQuestDifficultyEnum::Another, .DontPlayOpenMapEffect = true});
    else
        OnTranslateScene(_isRecollection ? Scene::RecollectionHome : Scene::Home);
}

void VarnelSequence::OnTranslateScene(Way way)
{
    // The first request clears the flag and goes on; a second tap in the meantime finds false and
    // returns.
    if (!std::exchange(_isIdle, false))
        return;
    Hub<TemporaryData>()->ClientTemporaryData.NightMapId = 0;
    Screen::GoTo(std::move(way));
}

} // namespace App
