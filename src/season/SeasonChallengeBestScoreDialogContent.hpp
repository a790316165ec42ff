/*
 * Declares a dialog whose own state is no more than a season and the chosen weekday; scores and
 * parties are fetched with these two whenever the day changes.
 */
#pragma once
#include "dialogs/DialogContent.hpp"
#include "kit/cells/StyleSelectListItem.hpp"
#include "records/user/party_names.hpp"
#include "ui/TabToggles.hpp"

namespace App
{

// The player's best score of each day, and who was there: season/BestScoreDialogContent.json
class SeasonChallengeBestScoreDialogContent final : public QelComponent, public Dialog::IDialogContent
{
public:
    static Routine Show(int64_t seasonId, MstDayOfWeekTypeEnum today);
    void Initialize(int64_t seasonId, MstDayOfWeekTypeEnum today);

private:
    void Bind(SceneFields& fields) override;
    void OnTapTab(bool isOn, MstDayOfWeekTypeEnum dayOfWeek);
    void ShowDay();
    void ShowParty(const RankingPartyData& party);

    std::vector<Handle<DayOfWeekTabToggle>> _toggles; // from Sunday on
    Handle<Label> _bestScoreText, _bestScoreDateText;
    Handle<SceneObject> _partyMemberRoot, _partyMemberEmptyRoot;
    // One for each position of the party, found by index.
    std::vector<Handle<StyleSelectListItem>> _styleSelectListItems;

    int64_t _seasonId = 0;
    // Only a start value: Initialize replaces it before anything is drawn.
    MstDayOfWeekTypeEnum _currentDayOfWeekTypeEnum = MstDayOfWeekTypeEnum::MONDAY;
};

} // namespace App
