/*
 * Shows the result pages one after another. Setup stores them and prepares the first; Show plays
 * the current page and calls CheckNext, which destroys it and prepares the next, until none is
 * left and _isFinished is set. _currentSettingIndex already points past the current page, so the
 * methods that show a page read the entry before it.
 */
#include "bond/BondResultSystem.hpp"

#include "audio/AudioManager.hpp"
#include "book/VarnelUtil.hpp"
#include "dialogs/NowLoading.hpp"
#include "engine/ComponentClass.hpp"

#include <algorithm>

namespace App
{

HOVRA_COMPONENT(BondResultSystem)

bool BondResultSystem::Setting::HasKeywords() const
{
    return std::ranges::any_of(ResultSettings, [](const auto& result) { return !result.KeywordList.empty(); });
}

void BondResultSystem::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_pageRoot, _storyResultTemplate, _worldLayerBondUpTemplate));
}

void BondResultSystem::Setup(Setting setting)
{
    _setting = std::move(setting);
    // Without pages this is finished at once, and Show's loop doesn't run.
    _isFinished = !CheckNext();
}

bool BondResultSystem::CheckNext()
{
    if (_page)
        _page->Destroy();
    _page = nullptr;
    if (_currentSettingIndex == _setting.ResultSettings.size())
        return false;
    const auto& result = _setting.ResultSettings[_currentSettingIndex++];
    // _page stays null in this mode, so whoever handles keywords must not touch it.
    if (result.Mode == PlayMode::GetKeyword)
        return true; // the book opens by itself
    const bool isRope = result.Mode == PlayMode::WorldLayerBondUp;
    _page = Instantiate(isRope ? _worldLayerBondUpTemplate : _storyResultTemplate, _pageRoot);
    if (!isRope)
        _page->Get<BondStoryResult>()->Setup(result.ProgressSetting, {this, [this] { _isPageOver = true; }});
    // The page is made ahead of its turn and stays hidden until Show switches it on.
    _page->SetActive(false);
    return true;
}

Routine BondResultSystem::Show()
{
    while (!_isFinished)
    {
        const auto& result = _setting.ResultSettings[_currentSettingIndex - 1];
        if (result.Mode == PlayMode::GetKeyword)
            co_yield ShowKeywords();
        else
        {
            // Keywords don't come through this branch, so a requested cue is kept for the first
            // page of another kind.
            PlayBgm();
            _page->SetActive(true);
            if (result.Mode == PlayMode::WorldLayerBondUp)
                co_yield ShowWorldLayerBondUp();
            else
                while (!_isPageOver)
                    co_yield Frame{};
        }
        _isFinished = !CheckNext();
    }
}

Routine BondResultSystem::ShowKeywords()
{
    const auto& result = _setting.ResultSettings[_currentSettingIndex - 1];
    // The canvas gets the gain and not the new limit: from 50 to 55 it is told 5.
    return VarnelUtil::ShowCanvas({.CanvasRoot = _pageRoot,
        .Canvas = {.Mode = VarnelCanvas::Mode::GetNewKeyword,
            .WorldLayerId = result.WordsLayerId,
            .NewKeywordList = result.KeywordList,
            .AddMaxLevel = int32_t(result.AfterCharaLvMax - result.BeforeCharaLvMax)}});
}

Routine BondResultSystem::ShowWorldLayerBondUp()
{
    const Handle<ResultWorldLayerBondUp> panel = _page->Get<ResultWorldLayerBondUp>();
    const auto& asked = _setting.ResultSettings[_currentSettingIndex - 1].WorldLayerBondUpSetting;
    panel->StartResult({.WorldLayerId = _setting.WorldLayerId,
        .TotalBondPoint = asked.TotalBondPoint,
        .UsedStyleIds = asked.UsedStyleIds,
        .BondResult = asked.BondResult});
    // The panel is started before the loading screen goes, so it already has its data when it
    // comes into view.
    co_yield NowLoading::Instance()->HideAndWaitFinish();
    co_yield panel->WaitFinish();
}

void BondResultSystem::PlayBgm()
{
    // The exchange empties the request while reading it, so later pages don't start the music
    // again.
    if (const auto cue = std::exchange(_setting.RequestBgmCue, std::nullopt))
        AudioManager::PlayBgm(*cue);
}

} // namespace App
