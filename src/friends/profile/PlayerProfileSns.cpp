/*
 * Shows a player's linked account and tags, and lets the player change their own. Initialize keeps
 * mode and profile, fills the tag buttons and calls ShowAccount, which can also run alone after a
 * tap. Whether the account is public is first changed on the page alone: IsOptionChange tells if
 * there is something to send, and SendPublicTwitter sends it. Tags and the link go to the server
 * at once and end in OnChange.
 */
#include "friends/profile/PlayerProfileSns.hpp"

#include "core/Message.hpp"
#include "data/user/Clone.hpp"
#include "data/user/OptionDataExtensions.hpp"
#include "dialogs/DialogManager.hpp"
#include "dialogs/Question.hpp"
#include "dialogs/SimpleInformation.hpp"
#include "dialogs/TwitterMoveCheckDialogContent.hpp"
#include "friends/profile/HashTagEditDialogContent.hpp"
#include "friends/profile/HashTagReplaceDialogContent.hpp"
#include "friends/profile/HashTags.hpp"
#include "hub/session/AccountCommands.hpp"
#include "net/api/ResCode.hpp"
#include "records/master/message_ids.hpp"
#include "records/master/player.hpp"
#include "sns/SnsManager.hpp"
#include "storage/GameSetting.hpp"

#include <algorithm>

namespace App
{

HOVRA_COMPONENT(PlayerProfileSns)

using Words = MstMessageTypeEnum;

void PlayerProfileSns::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_hashTagButtons, _openTwitterButton, _publicButton, _cooperationButton, _publicSetOn,
        _publicSetOff, _cooperationSetOn, _cooperationSetOff, _shareInfo));
}

void PlayerProfileSns::WhenCreated()
{
    OnTap(_openTwitterButton, {this, &PlayerProfileSns::OpenTwitter});
    OnTap(_cooperationButton, {this, &PlayerProfileSns::ChangeCooperation});
    UIUtil::AddListener(_publicButton, {this, &PlayerProfileSns::OnTapPublic});
    for (const auto& button : _hashTagButtons)
    {
        const auto search = [this](const std::string& hashTag)
        { Do({this, [this, hashTag] { return SnsManager::ShowHashTag(_profile->UserId, hashTag); }}); };
        const auto take = [this](const std::string& hashTag)
        { Do({this, [this, hashTag] { return TakeHashTag(hashTag); }}); };
        button->OnTapHashTag = {this, search};
        button->OnTapHashTagReplace = {this, take};
        button->OnHashTagEdit = {this, [this] { Do({this, &PlayerProfileSns::EditHashTags}); }};
    }
}

void PlayerProfileSns::Initialize(ProfileMode mode, const Ref<ProfileDisplayData>& profile)
{
    _mode = mode;
    _profile = profile;
    const auto hashTags = GetHashTags(profile);
    // The list is padded to HashTagCount, so empty places reach their buttons too. The buttons
    // count from 1: hashTags[0] goes to number 1.
    for (size_t i = 0; i < _hashTagButtons.size(); ++i)
        _hashTagButtons[i]->Initialize(mode, int(i) + 1, hashTags[i]);
    ShowAccount();
}

// ---- the account

bool PlayerProfileSns::IsPublic() const
{
    // For another player their profile decides. Otherwise a choice made on this page comes before
    // the stored setting, and it outlasts a new Initialize, which doesn't reset it.
    return _mode == ProfileMode::Other ? _profile->TwitterIsPublic
                                       : _isPublic.value_or(GameSetting::IsOn(MstOptionFlags::PublicTwitterAccount));
}

void PlayerProfileSns::ShowAccount()
{
    const bool isSelf = _mode == ProfileMode::Self, isLinked = !_profile->TwitterAccount.empty();
    UIUtil::SetDisplay(_shareInfo, isSelf);
    UIUtil::SetDisplay(_cooperationButton, isSelf);
    UIUtil::SetDisplay(_cooperationSetOn, isLinked);
    UIUtil::SetDisplay(_cooperationSetOff, !isLinked);
    UIUtil::SetDisplay(_publicButton, isSelf && isLinked);
    UIUtil::SetDisplay(_publicSetOn, IsPublic());
    UIUtil::SetDisplay(_publicSetOff, !IsPublic());
    const bool isShown = isLinked && IsPublic();
    // The player can open their own linked account even while it is private; the button then reads
    // Private. Another player's private account looks the same as none: the button rests and reads
    // NoCooperation.
    UIUtil::SetButtonInteractable(_openTwitterButton, isShown || (isSelf && isLinked));
    UIUtil::SetText(_openTwitterButton,
        Message::Get(isShown         ? Words::GoTwitter
                : isSelf && isLinked ? Words::Private
                                     : Words::NoCooperation));
}

void PlayerProfileSns::OnTapPublic()
{
    // Sends nothing. The choice is kept here, and ShowAccount draws it.
    _isPublic = !IsPublic();
    ShowAccount();
}

bool PlayerProfileSns::IsOptionChange() const
{
    // Compares with the stored setting instead of counting taps, so switching there and back
    // leaves nothing to send.
    return _mode == ProfileMode::Self && IsPublic() != GameSetting::IsOn(MstOptionFlags::PublicTwitterAccount);
}

AnswerTo<ProtocolSetProfileRequest> PlayerProfileSns::SendPublicTwitter()
{
    // The flag is set on a copy, and the stored setting follows only after a success. After a
    // failure the two still differ, so IsOptionChange keeps asking for it to be sent.
    const auto profile = Clone(Hub()->User().Profile);
    SetFlag(profile->OptionData.get(), MstOptionFlags::PublicTwitterAccount, IsPublic());
    const auto answer = co_await Hub<AccountCommands>()->SendSetProfileData(profile);
    if (IsSuccess(answer))
        GameSetting::SetOptionData(Hub()->User().Profile->OptionData);
    co_return answer;
}

Routine PlayerProfileSns::OpenTwitter()
{
    // Starts as true when the player has chosen to skip the check, which passes over the dialog.
    // Otherwise only the dialog's Yes sets it, so closing in another way opens nothing.
    const Answer<bool> isWanted(GameSetting::SkipTwitterMoveCheck);
    if (!*isWanted)
    {
        const auto dialog = MakeRef<Dialog::Setting>("", "dialogs/TwitterMoveCheckDialogContent");
        dialog->EnableHeader = dialog->EnableAutoClose = false;
        dialog->ButtonSet = Dialog::ButtonSetType::YesNo;
        const auto want = [isWanted] { *isWanted = true; };
        // The content doesn't exist before the dialog is set up, so its Yes is hooked up here. The
        // answer is shared with this routine, which reads it once the dialog is over.
        dialog->OnSetupCustomContent = {Always,
            [want](SceneObject* content) { content->Get<TwitterMoveCheckDialogContent>()->OnTapYes = {Always, want}; }};
        co_yield DialogManager::OpenModal(dialog);
    }
    if (*isWanted)
        co_yield SnsManager::ShowTwitter(_profile->UserId, _profile->TwitterAccount);
}

Routine PlayerProfileSns::ChangeCooperation()
{
    if (!SnsManager::IsEnableSns())
        co_yield SnsManager::CoopSns();
    else
    {
        // Any answer but Yes leaves without OnChange, as nothing has changed.
        if (co_await DialogManager::Ask(MakeQuestion(
                Words::TwitterLinkage, Message::Get(Words::MsgCancelCooprationCaution), Words::MsgCancelCoopration))
            != Dialog::ButtonType::Yes)
            co_return;
        const auto answer = co_await Hub<AccountCommands>()->SendTwitterCancelCooperation();
        co_yield DialogManager::TellFailure(answer);
    }
    // Reached after linking as well as after unlinking, whether or not it worked, so the page
    // follows what holds now.
    OnChange();
}

// ---- tags

Routine PlayerProfileSns::EditHashTags()
{
    const auto tell = [this]
    {
        SimpleInformation::Tell(Message::Get(Words::ChangeResult, {Message::Get(Words::HashTag)}));
        OnChange();
    };
    return HashTagEditDialogContent::Edit({this, tell});
}

// Takes the tag by value: the routine goes on after its caller has returned, when a reference
// might be gone.
Routine PlayerProfileSns::TakeHashTag(std::string hashTag)
{
    const auto tell = [this]
    {
        SimpleInformation::Tell(Words::MsgAddMyHashTag);
        OnChange();
    };
    auto own = GetHashTags(Hub()->User().Profile);
    // Tags stand first, so the first empty place follows the last tag: with "a", "b", "" the new
    // one becomes the third. With no place empty, the player is asked which one to give up.
    const auto place = std::ranges::find_if(own, [](const Text& held) { return held.empty(); });
    if (place == own.end())
    {
        co_yield HashTagReplaceDialogContent::Ask(hashTag, {this, tell});
        co_return;
    }
    *place = hashTag;
    const auto answer = co_await SendHashTags(own);
    co_yield DialogManager::TellFailure(answer);
    // The success message and OnChange wait for the server's answer; after a failure the page
    // keeps the old tags.
    if (IsSuccess(answer))
        tell();
}

} // namespace App
