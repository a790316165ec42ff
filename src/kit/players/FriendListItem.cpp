/*
 * Fills one row of a list of players and reports what is tapped on it. Initialize stores the
 * callback, the friend data and the display mode, then fills in the profile or the blank form, and
 * lets UpdateDisp choose the buttons for the mode. The buttons and the tick box all report through
 * the one callback, with a ButtonType and the item itself, so the owner decides what a tap does.
 */
#include "kit/players/FriendListItem.hpp"

#include "core/Message.hpp"
#include "core/time/TimeUtil.hpp"
#include "core/util/StringExtensions.hpp"
#include "data/queries/event/MstContributionEventRecordExtensions.hpp"
#include "hub/event/StoryTours.hpp"
#include "kit/players/FriendCode.hpp"
#include "records/master/event.hpp"
#include "records/master/message_ids.hpp"
#include "records/user/profile.hpp"
#include "ui/UIUtil.hpp"

#include <algorithm>

namespace App
{

HOVRA_COMPONENT(FriendCode)
HOVRA_COMPONENT(FriendListItem)

namespace
{

constexpr size_t LongestMessage = 12; // UTF-16 units

std::string GetLoginTime(Time lastLogin)
{
    using enum MstMessageTypeEnum;
    // Whole units, rounded down: 1500 minutes are 1 day, 130 minutes are 2 hours. The lower bound
    // of 1 covers a login less than a minute ago, and a time slightly ahead of the server's.
    const int64_t minutes = (TimeUtil::ServerTime() - lastLogin).Ticks / TicksPerMinute;
    if (const int64_t days = minutes / (24 * 60); days >= 1)
        return Message::Get(LastLoginTimeDay, {days});
    if (const int64_t hours = minutes / 60; hours >= 1)
        return Message::Get(LastLoginTimeHour, {hours});
    return Message::Get(LastLoginTimeMinute, {std::max<int64_t>(minutes, 1)});
}

} // namespace

void FriendListItem::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_favoriteIcon, _nameText, _messageText, _loginTimeText, _totalLevel, _nullCharaIcon,
        _nullRarityIconList, _characterIcon, _rarityIconList, _titleIcon, _contributionRankIcon,
        _contributionRankNameColorContainer, _favoriteOn, _favoriteOff, _profileButton, _favoriteButton));
    fields.BindOptional(NAMED(_textTag, _nullTag, _snsButton, _snsNewButton, _releaseButton, _approveButton,
        _rejectButton, _applyButton, _backButton, _likeButton, _objLikeOn, _objLikeOff, _objFriend, _objApplyToggle,
        _objApplyToggleOn, _applyToggle));
}

void FriendListItem::WhenCreated()
{
    for (const auto& label : {_nameText, _messageText})
        label->IsRich = false; // what players write is no markup
    using enum ButtonType;
    OnTap(_snsButton, SNS);
    OnTap(_snsNewButton, SNS);
    OnTap(_profileButton, Profile);
    OnTap(_releaseButton, Release);
    OnTap(_approveButton, Approve);
    OnTap(_rejectButton, Reject);
    OnTap(_applyButton, Apply);
    OnTap(_backButton, Back);
    UIUtil::AddListener(_favoriteButton, {this, &FriendListItem::OnTapFavorite});
    UIUtil::AddListener(_applyToggle, {this, &FriendListItem::OnCheckApply});
    // The like is marked before the callback runs. That also turns the button off, so it cannot be
    // tapped again until SetCheckedGood(false).
    UIUtil::AddListener(_likeButton,
        {this, [this]
            {
                SetCheckedGood(true);
                _callback(Good, this);
            }});
    // The tag stays hidden until SetTag gets a text.
    UIUtil::SetDisplay(_nullTag, false);
}

void FriendListItem::Initialize(const Ref<FriendData>& friendData, DispMode dispMode, const TapCallback& callback)
{
    _callback = callback;
    // Has to be stored before ShowProfile, which reads the favourite mark from it and not from the
    // profile.
    _friendData = friendData;
    _dispMode = dispMode;
    if (const auto profile = friendData ? friendData->ProfileDisplayData : nullptr)
        ShowProfile(*profile);
    else
        ShowNobody();
    UpdateDisp();
    _isIdle = false;
}

// ---- who it is

void FriendListItem::ShowProfile(const ProfileDisplayData& profile)
{
    UIUtil::SetText(_messageText, ShortenMessage(profile.Message));
    UIUtil::SetText(_nameText, profile.UserName);
    UIUtil::SetText(_loginTimeText, GetLoginTime(profile.LastLoginTime));
    UIUtil::SetText(_totalLevel, std::to_string(profile.CharaLvSum));
    _titleIcon->SetTitle(profile.TitleId);

    const bool hasFavorite = profile.PublicFavoriteStyle >= 1;
    // These two objects are on when there is a favourite style to show, whatever their names
    // suggest; ShowNobody turns them off.
    UIUtil::SetDisplay(_nullCharaIcon, hasFavorite);
    UIUtil::SetDisplay(_nullRarityIconList, hasFavorite);
    if (hasFavorite)
    {
        _characterIcon->InitializeByStyleId(GetSceneObject(), profile.PublicFavoriteStyle);
        _rarityIconList->InitializeStyle(profile.PublicFavoriteStyle, profile.PublicFavoriteStylesRarityBreakCount);
    }

    _contributionRankIcon->Initialize(profile.ContributionRank);
    Colour colour;
    _contributionRankNameColorContainer->TryGetColor(
        GetContributionRankUserNameColorContainerName(profile.ContributionRank), colour);
    UIUtil::SetColor(_nameText, colour);
    ShowFavorite(_friendData->IsFavorite);

    const bool isPublic = profile.TwitterIsPublic && !profile.TwitterAccount.empty();
    UIUtil::SetDisplay(_snsButton, isPublic);
    // The second button needs a public account as well as a recent post, so it never appears
    // without the first.
    UIUtil::SetDisplay(_snsNewButton, isPublic && StoryTours::IsTweetRecently(&profile));
}

void FriendListItem::ShowNobody()
{
    UIUtil::SetText(_nameText, "");
    _titleIcon->SetTitle(0);
    UIUtil::SetDisplay(_nullCharaIcon, false);
    UIUtil::SetDisplay(_nullRarityIconList, false);
    UIUtil::SetDisplay(_snsButton, false);
    UIUtil::SetDisplay(_snsNewButton, false);
    ShowFavorite(false);
}

std::string FriendListItem::ShortenMessage(const std::string& message)
{
    // Line breaks go first, so they do not count towards the limit. Counting in UTF-16 units makes
    // a character outside the basic plane count as two.
    std::u16string units = ToUtf16(StringExtensions::ReplaceAll(message, "\n", ""));
    if (units.size() <= LongestMessage)
        return ToUtf8(units);
    // Looks at the first unit to be cut off: if it is the second half of a pair, the first half
    // goes too. Eleven letters and an emoji make 13 units, unit 12 is such a half, and so 11 units
    // are kept before the dots.
    const bool isPair = (units[LongestMessage] & 0xFC00) == 0xDC00; // would be cut in half
    units.resize(LongestMessage - size_t(isPair));
    return ToUtf8(units) + "...";
}

void FriendListItem::ShowFavorite(bool isFavorite)
{
    _favoriteIcon->Picture = isFavorite ? _favoriteOn : _favoriteOff;
    // Takes the size of the new picture, as the two need not be equally large.
    _favoriteIcon->SetNativeSize();
}

// ---- what can be done

void FriendListItem::UpdateDisp()
{
    using enum DispMode;
    const auto isAnyOf = [this](std::initializer_list<DispMode> modes)
    { return std::ranges::find(modes, _dispMode) != modes.end(); };
    UIUtil::SetDisplay(_favoriteButton, isAnyOf({List}));
    UIUtil::SetDisplay(_releaseButton, isAnyOf({List}));
    UIUtil::SetDisplay(_approveButton, isAnyOf({Notification}));
    UIUtil::SetDisplay(_rejectButton, isAnyOf({Notification}));
    UIUtil::SetDisplay(_applyButton, isAnyOf({Search}));
    UIUtil::SetDisplay(_backButton, isAnyOf({Search}));
    const bool hasBox = isAnyOf({Summarize, Friend});
    UIUtil::SetDisplay(_objApplyToggle, hasBox);
    // The parts of the tick box matter only in the two modes that have one, so the rest is left
    // alone in the others.
    if (!hasBox)
        return;
    UIUtil::SetDisplay(_objFriend, isAnyOf({Friend}));
    // Only in Summarize can the box be ticked; in Friend it is shown but locked, next to the
    // friend mark.
    if (_applyToggle)
        _applyToggle->Interactable = isAnyOf({Summarize});
}

void FriendListItem::SetDispGoodButton(bool isShown) { UIUtil::SetDisplay(_likeButton, isShown); }
void FriendListItem::SetDispProfileButton(bool isShown) { UIUtil::SetDisplay(_profileButton, isShown); }

void FriendListItem::SetTag(const std::string& text, std::optional<Colour> colour)
{
    // An empty text changes nothing: it does not hide a tag that is already shown.
    if (text.empty())
        return;
    UIUtil::SetDisplay(_nullTag, true);
    UIUtil::SetText(_textTag, text);
    if (colour)
        UIUtil::SetColor(_textTag, *colour);
}

void FriendListItem::SetChecked(bool isOn) { _applyToggle->SetIsOn(isOn); }

void FriendListItem::SetCheckedGood(bool isLiked)
{
    _liked = isLiked;
    UIUtil::SetDisplay(_objLikeOff, isLiked); // there is nothing left to tap
    UIUtil::SetDisplay(_objLikeOn, !isLiked);
    UIUtil::SetButtonInteractable(_likeButton, !isLiked);
}

void FriendListItem::OnTap(AppButton* button, ButtonType type)
{
    // Both the flag and the callback are read at the tap, so one listener, added at creation,
    // serves every later Initialize.
    UIUtil::AddListener(button,
        {this, [this, type]
            {
                if (_isIdle)
                    _callback(type, this);
            }});
}

void FriendListItem::OnTapFavorite()
{
    if (!_isIdle)
        return;
    // The picture on show serves as the state: the tap flips it at once, before the callback is
    // told. An owner whose request fails has to set it back itself.
    ShowFavorite(_favoriteIcon->Picture != _favoriteOn);
    _callback(ButtonType::Favorite, this);
}

void FriendListItem::OnCheckApply(bool isOn)
{
    UIUtil::SetDisplay(_objApplyToggleOn, isOn);
    // Check is sent for ticking and unticking alike and does not carry the new state, so the
    // receiver has to ask the item.
    _callback(ButtonType::Check, this);
}

} // namespace App
