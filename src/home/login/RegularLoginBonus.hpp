/*
 * Declares the sheet with a fixed set of cells and a character beside it. LoginBonusSheet calls
 * the overrides in the course of Play, first MakeCell for each reward, then SetUp, then Speak; the
 * handles and load infos below carry what SetUp prepares over to Speak and WhenDestroyed.
 */
#pragma once
#include "art/living/SpineCharaAnimation.hpp"
#include "art/living/SpineManager.hpp"
#include "art/sprites/SpriteManager.hpp"
#include "home/login/LoginBonusSheet.hpp"
#include "kit/icons/ContributionRankIcon.hpp"
#include "kit/results/CommonContributionRankBonus.hpp"

namespace App
{

// The usual sheet: somebody has waited beside it, and says a word.
class RegularLoginBonus final : public LoginBonusSheet
{
    void Bind(SceneFields& fields) override;
    void WhenDestroyed() override;

    BonusItem* MakeCell(int32_t day) override;
    Routine SetUp(Ref<const MstLoginBonusRecord> bonus) override;
    void Speak(const MstLoginBonusMessageRecord* message) override;
    // Keeps the last message on the sheet for 1.5 seconds before "Out" plays.
    float GetReadingTime() const override { return 1.5f; }
    void SetUpSeason(const MstLoginBonusRecord& bonus); // of the contribution events

    Handle<SceneObject> _contributionSet;
    Handle<Label> _titleText, _periodText;
    Handle<ContributionRankIcon> _rankIcon;
    Handle<CommonContributionRankBonus> _comRankBonus;
    Handle<SceneObject> _loopArrow; // the sheet begins anew
    Handle<Image> _backgroundImage;
    Handle<SceneObject> _charaImageRoot, _charaMessageRoot;
    Handle<Label> _charaNameText, _messageText;
    // In order of days, since MakeCell takes day - 1 as the index.
    std::vector<Handle<BonusItem>> _bonusItems;

    SpineManager::LoadInfo _loadInfo;
    SpriteManager::LoadInfo _backgroundLoadInfo;
    // Empty until its image has loaded, and for good when the message set names none.
    Handle<SpineCharaAnimation> _chara;
};

} // namespace App
