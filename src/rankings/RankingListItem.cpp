/*
 * Fills one row of a ranking, either with the player or with the party they used. Setup is the way
 * in: it stores the setting, unpacks the user data that the row carries in serialized form and
 * hides the whole item if that fails. Otherwise it picks one of the two views and fills the score,
 * the number, the buttons and the entry condition. The helpers and the tap callbacks read
 * _setting, so it has to be stored before they run. An item can be set up again and again for
 * different rows, which is why each part is set or hidden anew.
 */
#include "rankings/RankingListItem.hpp"

#include "base/Codec.hpp"
#include "core/Message.hpp"
#include "data/queries/event/MstContributionEventRecordExtensions.hpp"
#include "data/user/PartyDataExtensions.hpp"
#include "hub/event/StoryTours.hpp"
#include "records/master/common.hpp"
#include "records/master/escape.hpp"
#include "records/master/message_ids.hpp"
#include "records/user/party.hpp"
#include "records/user/ranking.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(RankingListItem)

using enum MstEventTypeEnum;

namespace
{

Ref<RankingPartyData> FindParty(
    const RankingPartysData* parties, MstEventTypeEnum eventType, RankingListItem::DispUserInfoMode mode)
{
    using enum RankingListItem::DispUserInfoMode;
    using Layer = MstEscapeLayerTypeEnum;
    // Events other than an escape, seasons included, share one lookup and ignore the mode. For an
    // escape the mode selects the layer, and Normal or Party gives None.
    if (eventType != Escape)
        return GetRescueRankingPartyDataList(parties);
    return GetEscapeRankingPartyDataList(parties,
        int32_t(mode == EscapeDeepParty      ? Layer::DeepLayer
                : mode == EscapeMiddleParty  ? Layer::MiddleLayer
                : mode == EscapeSurfaceParty ? Layer::UpperLayer
                                             : Layer::None));
}

} // namespace

void RankingListItem::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_rankingNumber, _scoreItem, _normalRoot, _partyRoot, _partition, _entryCondition, _nameText,
        _snsButton, _snsNewButton, _profileButton, _contributionRankIcon, _characterIcon, _titleIcon,
        _nameColorContainer, _partyItems));
}

void RankingListItem::WhenCreated()
{
    _nameText->IsRich = false; // what players write is no markup
    // Keeps the tint from the template, so that ShowUser can return to it after a name was
    // coloured by rank.
    _nameColor = _nameText->Tint;
    // Both buttons do the same; Setup decides which one is seen. The listeners are added once and
    // look up _setting at the tap, so a refilled row needs no new ones.
    for (const auto& button : {_snsButton, _snsNewButton})
        UIUtil::AddListener(button, {this, [this] { _setting.OnClickSns(this); }});
    UIUtil::AddListener(_profileButton, {this, [this] { _setting.OnClickProfile(this); }});
}

// Zero as long as no row has been set.
int64_t RankingListItem::GetUserId() const { return _setting.DisplayData ? _setting.DisplayData->UserId : 0; }

void RankingListItem::Setup(const Setting& setting)
{
    _setting = setting;
    const auto& row = setting.DisplayData;
    Ref<RankingDisplayUserData> user;
    // Read from left to right: a missing row or an empty string is never unpacked, and unpacking
    // must both succeed and yield a user.
    const bool isKnown = row && !row->SerializedRankingDisplayUserData.empty()
        && Unpack(row->SerializedRankingDisplayUserData, user) && user;
    UIUtil::SetDisplay(GetSceneObject(), isKnown);
    if (!isKnown)
        return;

    const bool isParty = IsPartyShown(*user);
    UIUtil::SetDisplay(_normalRoot, !isParty);
    UIUtil::SetDisplay(_partyRoot, isParty);
    // The profile can be opened from the view of the player only, and not for oneself or in a
    // season, even where the setting allows it.
    UIUtil::SetDisplay(_profileButton,
        !isParty && setting.ProfileEnable && row->UserId != Hub()->GetUserId() && setting.EventType != SeasonChallenge);
    if (isParty)
        ShowParty(*user);
    else
        ShowUser(*user);
    // isNew already includes being public, so at most one of the two buttons is visible: a public
    // account with a recent tweet has the new one, a private account has neither.
    const bool isNew = user->TwiiterIsPublic && StoryTours::IsTweetRecently(user->LastTweetDate);
    UIUtil::SetDisplay(_snsButton, user->TwiiterIsPublic && !isNew);
    UIUtil::SetDisplay(_snsNewButton, isNew);
    // The short pattern follows the chosen mode and not isParty, so a row that falls back to the
    // player's view has it as well.
    _scoreItem->Setup({.EventType = setting.EventType,
        .EventId = setting.EventId,
        .Score = row->Score,
        .RankPoint = row->Point,
        .DayOfWeek = setting.DayOfWeek,
        .IsShortPattern = setting.UserInfoMode != DispUserInfoMode::Normal});
    _rankingNumber->Setup(row->Order, setting.SeasonChallengeRank, setting.EventType);
    ShowEntryCondition();
}

// ---- who it is

void RankingListItem::ShowUser(const RankingDisplayUserData& user)
{
    UIUtil::SetText(_nameText, user.Name);
    // Starts from the template's tint, which stays when the rank has no colour name. It is set in
    // either case, since the item may have shown another rank before.
    Colour colour = _nameColor;
    if (const std::string name = GetContributionRankUserNameColorContainerName(user.ContributionRank); !name.empty())
        _nameColorContainer->TryGetColor(name, colour);
    UIUtil::SetColor(_nameText, colour);
    _contributionRankIcon->Initialize(user.ContributionRank);
    _characterIcon->InitializeByStyleId({}, user.StyleId);
    // A season shows no title, so the icon gets 0 and is hidden.
    _titleIcon->SetTitleAnyChanged(_setting.EventType == SeasonChallenge ? 0 : user.TitleId);
    UIUtil::SetDisplay(_titleIcon, _setting.EventType != SeasonChallenge);
}

void RankingListItem::ShowEntryCondition()
{
    using Says = MstMessageTypeEnum;
    // Whatever is neither a rescue nor a wall defense takes the escape's text; for a season it is
    // chosen too, but isShown keeps it out of sight.
    const Says condition = _setting.EventType == Rescue ? Says::RescueRankingEntryCondition
        : _setting.EventType == WallDefense             ? Says::WdRankingEntryCondition
                                                        : Says::EscapeRankingEntryCondition;
    // An order below 1 means no place yet. RankingList filters such rows from its list, so there
    // it concerns the player's own row.
    const bool isShown = _setting.DisplayData->Order < 1 && _setting.EventType != SeasonChallenge;
    UIUtil::SetDisplay(_entryCondition, isShown);
    if (isShown)
        UIUtil::SetText(_entryCondition, Message::Get(condition));
}

// ---- with whom

bool RankingListItem::IsPartyShown(const RankingDisplayUserData& user) const
{
    // A season row without party data falls back to the player's view.
    if (_setting.EventType == SeasonChallenge)
        return _setting.UserInfoMode == DispUserInfoMode::Party && user.RankingPartysData;
    // Elsewhere a player without a place keeps the normal view, whatever the mode.
    return _setting.UserInfoMode != DispUserInfoMode::Normal && _setting.DisplayData->Order > 0;
}

void RankingListItem::ShowParty(const RankingDisplayUserData& user)
{
    const bool isSeason = _setting.EventType == SeasonChallenge; // where five fight, and nobody waits
    UIUtil::SetDisplay(_partition, !isSeason);
    UIUtil::SetDisplay(_partyItems.back(), !isSeason);
    const Party party = GetParty(user.RankingPartysData, _setting.EventType, _setting.UserInfoMode);
    // Fills all six slots, the hidden one too, so _partyItems must hold at least PartyLength
    // items. Empty slots are passed on as they are, which replaces whoever stood there before.
    for (size_t i = 0; i < PartyLength; ++i)
        _partyItems[i]->Initialize({party[i]});
}

// Sorts the units into fixed slots by their position, not by their order in the list. Slots 0 to 3
// are the main four, 4 is Extra in a season and Sub1 otherwise, and 5 is Sub2, which a season
// leaves empty. Other positions are skipped, and of two units with the same position the later one
// wins. Without a party all slots stay empty.
RankingListItem::Party RankingListItem::GetParty(
    const RankingPartysData* parties, MstEventTypeEnum eventType, DispUserInfoMode mode)
{
    using enum MstPartyUnitPositionEnum;
    Party party;
    const auto found = FindParty(parties, eventType, mode);
    if (!found)
        return party;
    for (const auto& unit : found->RankingPartyUnitDataList)
    {
        if (!unit)
            continue;
        const bool isSeason = eventType == SeasonChallenge;
        // The position itself is the index here, so Main1 to Main4 have to be 0 to 3.
        if (unit->Position >= Main1 && unit->Position <= Main4)
            party[size_t(unit->Position)] = unit;
        else if (unit->Position == (isSeason ? Extra : Sub1))
            party[4] = unit;
        else if (unit->Position == Sub2 && !isSeason)
            party[5] = unit;
    }
    return party;
}

} // namespace App
