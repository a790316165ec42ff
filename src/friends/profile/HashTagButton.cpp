/*
 * Shows one of a player's tags with its number and passes taps on to the owner's callbacks.
 * Initialize keeps the tag and decides, by the mode and by the player's own tags, which buttons
 * are there.
 */
#include "friends/profile/HashTagButton.hpp"

#include "friends/profile/HashTags.hpp"
#include "hub/HubBase.hpp"

#include <algorithm>

namespace App
{

HOVRA_COMPONENT(HashTagButton)

void HashTagButton::Bind(SceneFields& fields)
{
    fields.Bind(
        NAMED(_tagNumberText, _hashTagText, _hashTagButton, _hashTagReplaceButton, _hashTagEditButton, _searchIcon));
}

void HashTagButton::WhenCreated()
{
    // The lambdas read _hashTag and the callbacks when tapped, so Initialize can run again without
    // new listeners.
    UIUtil::AddListener(_hashTagButton, {this, [this] { OnTapHashTag(_hashTag); }});
    UIUtil::AddListener(_hashTagReplaceButton, {this, [this] { OnTapHashTagReplace(_hashTag); }});
    UIUtil::AddListener(_hashTagEditButton, {this, [this] { OnHashTagEdit(); }});
}

void HashTagButton::Initialize(ProfileMode mode, int number, const std::string& hashTag)
{
    _hashTag = hashTag;
    const bool isEmpty = hashTag.empty();
    const auto own = GetHashTags(Hub()->User().Profile);
    const bool isOwn = std::ranges::any_of(own, [&hashTag](const Text& held) { return held == hashTag; });
    UIUtil::SetText(_tagNumberText, "#" + std::to_string(number));
    UIUtil::SetText(_hashTagText, isEmpty ? "" : "#" + hashTag);
    UIUtil::SetDisplay(_hashTagButton, !isEmpty); // the pen has all of an empty place
    UIUtil::SetDisplay(_searchIcon, !isEmpty);
    UIUtil::SetDisplay(_hashTagEditButton, mode == ProfileMode::Self);
    // Taking over is offered on another player's profile, for a tag that the player does not hold
    // yet; isOwn compares the whole text exactly.
    UIUtil::SetDisplay(_hashTagReplaceButton, mode == ProfileMode::Other && !isEmpty && !isOwn);
}

} // namespace App
