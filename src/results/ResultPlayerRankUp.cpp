/*
 * Announces a new player rank with the old and new values of what it changes, and stays until the
 * player presses OK. PlayIfRisen compares the data from before and after the quest and hands over
 * to PlayIn, which shows the window, waits for the press, plays the closing clip and hides the
 * window again.
 */
#include "results/ResultPlayerRankUp.hpp"

#include "audio/AudioManager.hpp"
#include "engine/ComponentClass.hpp"
#include "hub/quest/QuestResultData.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(ResultPlayerRankUp)

void ResultPlayerRankUp::ChangeParameter::Setup(int64_t before, int64_t after) const
{
    UIUtil::SetDisplay(Obj, before != after);
    UIUtil::SetText(TextBefore, std::to_string(before));
    UIUtil::SetText(TextAfter, std::to_string(after));
}

Routine ResultPlayerRankUp::PlayIfRisen(const QuestElementResultDungeonData* dungeon, int32_t sortOrder)
{
    // Without data for both sides there is nothing to compare, and an empty routine is returned.
    if (!dungeon || !dungeon->BeforeDiffData || !dungeon->AfterDiffData)
        return {};
    const QuestResultDiffData &before = *dungeon->BeforeDiffData, &after = *dungeon->AfterDiffData;
    if (before.UserRank >= after.UserRank)
        return {};
    return PlayIn({.BeforeRank = before.UserRank,
        .AfterRank = after.UserRank,
        .BeforeAp = before.Stamina,
        .AfterAp = after.Stamina,
        .BeforeWeaponNumMax = before.WeaponNumMax,
        .AfterWeaponNumMax = after.WeaponNumMax,
        .SortOrder = sortOrder});
}

Routine ResultPlayerRankUp::PlayIn(Setting setting)
{
    UIUtil::SetDisplay(this, true);
    _canvas->Order = setting.SortOrder;
    _paramRank.Setup(setting.BeforeRank, setting.AfterRank);
    _paramApMax.Setup(setting.BeforeAp, setting.AfterAp);
    _paramWeaponNumMax.Setup(setting.BeforeWeaponNumMax, setting.AfterWeaponNumMax);
    // Cleared before the wait, or the press that closed an earlier showing would end this one at
    // once.
    _onClickOk = false;
    UIUtil::AddListener(_btnOk, {this, [this] { _onClickOk = true; }});
    UIUtil::Restart(_anim, "Default");
    AudioManager::PlaySe(SeMap::BundleCue::Se_RankUp_Player);
    while (!_onClickOk)
        co_yield Frame{};
    co_yield UIUtil::WaitForPlayAnimation(_anim, "Out");
    UIUtil::SetDisplay(this, false);
}

} // namespace App
