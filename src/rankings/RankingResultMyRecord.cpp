/*
 * Shows the current player's own record in one of two forms: points and contribution rank for a
 * contribution event, or score and place for other events. Play takes name and character from the
 * profile, the rest from its setting, and can be called again, as it sets both forms' visibility
 * each time. PlayOut starts the exit.
 */
#include "rankings/RankingResultMyRecord.hpp"

#include "core/util/StringExtensions.hpp"
#include "data/queries/event/MstContributionEventRecordExtensions.hpp"
#include "engine/ComponentClass.hpp"
#include "hub/HubBase.hpp"
#include "records/master/event.hpp"
#include "records/user/profile.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(RankingResultMyRecord)

void RankingResultMyRecord::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_animation, _nameText, _pointText, _rankingNumber, _scoreItem, _characterIcon,
        _contributionRankIcon, _nameColorContainer));
}

void RankingResultMyRecord::WhenCreated()
{
    _nameText->IsRich = false; // what players write is no markup
    // Kept before Play colours the name for the first time, so that a later Play can start from it
    // again.
    _nameColor = _nameText->Tint;
}

void RankingResultMyRecord::Play(const Setting& setting)
{
    UIUtil::SetDisplay(GetSceneObject(), true);
    const auto& profile = Hub()->User().Profile;
    UIUtil::SetText(_nameText, profile->UserName);
    _characterIcon->InitializeByStyleId({}, profile->PublicFavoriteStyle);

    UIUtil::SetDisplay(_pointText, setting.IsContribution);
    UIUtil::SetDisplay(_scoreItem, !setting.IsContribution);
    UIUtil::SetDisplay(_rankingNumber, !setting.IsContribution);
    // None clears the rank that an earlier contribution may have left.
    _contributionRankIcon->Initialize(
        setting.IsContribution ? setting.ContributionRank : MstContributionRankEnum::None);
    Colour colour = _nameColor;
    if (setting.IsContribution)
    {
        // A first contribution shows "------pt", and RankPoint isn't read.
        UIUtil::SetText(_pointText,
            (setting.IsFirstContribution ? "------" : StringExtensions::WithComma(setting.RankPoint)) + "pt");
        if (const std::string name = GetContributionRankUserNameColorContainerName(setting.ContributionRank);
            !name.empty())
            _nameColorContainer->TryGetColor(name, colour);
    }
    else
    {
        _scoreItem->Setup({.EventType = setting.EventType,
            .EventId = setting.EventId,
            .Score = setting.Score,
            .RankPoint = setting.RankPoint,
            .IsShortPattern = true});
        _rankingNumber->Setup(setting.Order, setting.RankType, setting.EventType);
    }
    UIUtil::SetColor(_nameText, colour);
    // Restart begins the entrance anew, and the loop is queued behind it; Play itself returns
    // without waiting.
    UIUtil::Restart(_animation, "Default");
    UIUtil::PlaySafeQueued(_animation, "Loop", ClipPlayer::QueueMode::CompleteOthers);
}

// This neither waits for the clip nor hides the object; both are left to the caller.
void RankingResultMyRecord::PlayOut() { UIUtil::PlaySafe(_animation, "Out"); }

} // namespace App
