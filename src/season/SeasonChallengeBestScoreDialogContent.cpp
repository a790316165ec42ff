/*
 * Shows the best score of one weekday at a time, with its date and the party that made it. Show
 * opens the dialog, Initialize sets up the tabs, and a tap on another tab changes the current day
 * and draws again through ShowDay. The data is looked up in the hub at each drawing and not kept
 * here.
 */
#include "season/SeasonChallengeBestScoreDialogContent.hpp"

#include "core/Message.hpp"
#include "core/time/AppTimeUtil.hpp"
#include "core/util/StringExtensions.hpp"
#include "data/user/Clone.hpp"
#include "data/user/UserDataExtensions.hpp"
#include "dialogs/DialogManager.hpp"
#include "hub/event/SeasonChallenges.hpp"
#include "records/master/message_ids.hpp"
#include "records/user/party.hpp"

#include <algorithm>

namespace App
{

HOVRA_COMPONENT(SeasonChallengeBestScoreDialogContent)

void SeasonChallengeBestScoreDialogContent::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(
        _toggles, _bestScoreText, _bestScoreDateText, _partyMemberRoot, _partyMemberEmptyRoot, _styleSelectListItems));
}

Routine SeasonChallengeBestScoreDialogContent::Show(int64_t seasonId, MstDayOfWeekTypeEnum today)
{
    const auto dialog = MakeRef<Dialog::Setting>(
        Message::Get(MstMessageTypeEnum::SeasonChallengeMyBestScore), "season/BestScoreDialogContent");
    dialog->EnableButtonTextOkToClose = true;
    dialog->InitializeContent<SeasonChallengeBestScoreDialogContent>(seasonId, today);
    return DialogManager::OpenModal(dialog);
}

void SeasonChallengeBestScoreDialogContent::Initialize(int64_t seasonId, MstDayOfWeekTypeEnum today)
{
    _seasonId = seasonId;
    _currentDayOfWeekTypeEnum = today;
    for (size_t day = 0; day < _toggles.size(); ++day)
    {
        // The index is cast straight to the day, so the tabs have to stand in the order of the
        // enum.
        _toggles[day]->Initialize(MstDayOfWeekTypeEnum(day));
        _toggles[day]->SetIsOn(MstDayOfWeekTypeEnum(day) == today);
        // Set after SetIsOn, so that setting up a tab isn't taken for a tap on it; the first
        // drawing is the call below the loop.
        _toggles[day]->OnTapTab = {this, &SeasonChallengeBestScoreDialogContent::OnTapTab};
    }
    ShowDay();
}

void SeasonChallengeBestScoreDialogContent::OnTapTab(bool isOn, MstDayOfWeekTypeEnum dayOfWeek)
{
    // The exchange stores the new day and compares the old one in a single step. It must stay
    // behind the test of isOn: a tab that goes off would otherwise store its own day. A tap on the
    // day already shown draws nothing.
    if (!isOn || dayOfWeek == std::exchange(_currentDayOfWeekTypeEnum, dayOfWeek))
        return;
    ShowDay();
}

void SeasonChallengeBestScoreDialogContent::ShowDay()
{
    const auto day = Hub<SeasonChallenges>()->GetSeasonChallengeWeekInfo(_seasonId, _currentDayOfWeekTypeEnum);
    const auto parties = day ? day->LatestRankingPartysData : nullptr;
    // False when the day, its parties or their list is missing. The lines below read from day only
    // when this is true, and show dashes otherwise.
    const bool isKnown = parties && !parties->RankingPartyDataList.empty();
    UIUtil::SetDisplay(_partyMemberRoot, isKnown);
    UIUtil::SetDisplay(_partyMemberEmptyRoot, !isKnown);
    UIUtil::SetText(_bestScoreText, isKnown ? StringExtensions::WithComma(day->LatestScore) : "----------");
    UIUtil::SetText(_bestScoreDateText, isKnown ? AppTimeUtil::GetYmdString(day->LatestScoreDateTime) : "----/--/--");
    if (isKnown && parties->RankingPartyDataList.front())
        ShowParty(*parties->RankingPartyDataList.front());
}

void SeasonChallengeBestScoreDialogContent::ShowParty(const RankingPartyData& party)
{
    const auto& units = party.RankingPartyUnitDataList;
    for (size_t i = 0; i < _styleSelectListItems.size(); ++i)
    {
        const auto& cell = _styleSelectListItems[i];
        // Cells are matched by position, not by order in the list: units at 0 and 2 fill the cells
        // 0 and 2, and cell 1 is hidden.
        const auto unit =
            std::ranges::find_if(units, [&](const auto& one) { return one->Position == MstPartyUnitPositionEnum(i); });
        // Also null when the user data has no such style, which hides the cell as well.
        const auto style = unit != units.end() ? GetStyleData(&Hub()->User(), (*unit)->StyleId) : nullptr;
        UIUtil::SetDisplay(cell, bool(style));
        if (!style)
            continue;
        cell->Initialize(Clone(style), StyleSelectListItem::Mode::ImageSelect, SortParam::Type::Rarity);
        // The rarity recorded with the party, which may differ from that of the style as the user
        // has it now.
        cell->SetForceRarityIcon((*unit)->RarityId);
        cell->SetButton(false);
    }
}

} // namespace App
