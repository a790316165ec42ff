/*
 * Shows the result of a joint victory from a single help notification. Initialize stores the
 * record, fills the fighters' rows, the profile of the first fighter and the result labels, and
 * calls Start. Play then runs two pages, each of which ends with a tap, hands over any items and
 * closes. A tap on the like button is only remembered here, for the owner to read together with
 * the id it is meant for.
 */
#include "wall/show/WallDefenseCutinWin.hpp"

#include "audio/AudioManager.hpp"
#include "core/Message.hpp"
#include "core/util/StringExtensions.hpp"
#include "data/queries/event/MstWdRecordExtensions.hpp"
#include "engine/SceneFields.hpp"
#include "kit/events/EventTopPeriod.hpp"
#include "kit/players/PlayerHooks.hpp"
#include "records/master/message_ids.hpp"
#include "records/user/profile.hpp"
#include "sns/SnsManager.hpp"
#include "wall/fight/WallDefenseTargetListItem.hpp"
#include "wall/WallDefenseSystem.hpp"

namespace App
{

HOVRA_COMPONENT(WallDefenseCutinWin)

void WallDefenseCutinWin::Bind(SceneFields& fields)
{
    WallDefenseCutin::Bind(fields);
    fields.Bind(NAMED(_wallDefenseCutinWinItems, _titleIcon, _textTitle, _textMessage, _textEnemyType, _textEnemyName,
        _textTotalChain, _textAttackerCount, _textTime));
    fields.Bind(NAMED(_likeButton, _buttonTwitter, _captureButton, _objLikeOn, _objLikeOff, _targetListItem));
}

void WallDefenseCutinWin::WhenCreated()
{
    WallDefenseCutin::WhenCreated();
    UIUtil::AddListener(_likeButton, {this, &WallDefenseCutinWin::OnTapLike});
    UIUtil::AddListener(_buttonTwitter, {this, &WallDefenseCutinWin::OnTapTwitter});
    // The text is put together when a share asks for it, not here: neither _data nor the enemy's
    // name is set before Initialize.
    const auto share = [this]
    {
        return SnsContents::GetWallDefenseApostleDefeat(
            WallDefenseSystem::Instance()->GetEventId(), _textEnemyName->Text, _data->ChainSum);
    };
    SnsManager::ShareFrom(_captureButton, this, {this, share}, {this, [this] { return _tapScreen->IsActive(); }});
}

void WallDefenseCutinWin::WhenDestroyed()
{
    // The items' display belongs to the system and not to this cut-in, so it must be cleared here
    // if Play ends early. The system itself may already be gone when the scene closes.
    if (const auto system = WallDefenseSystem::Instance())
        system->SafeDestroyItemGet(); // it may have been cut short
}

// _data has to be set first, since ShowMvp and ShowResult both read it. Start comes last, when
// every label has its text.
void WallDefenseCutinWin::Initialize(const Ref<WalldefenseHelpNotification>& helpNotification)
{
    _data = helpNotification;
    const auto fighters = WallDefenseSystem::GetDamageInfoList(_data);
    // The number of rows is fixed by the layout. With five rows and three fighters the last two
    // rows are hidden; fighters beyond the last row are left out.
    for (size_t i = 0; i < _wallDefenseCutinWinItems.size(); ++i)
    {
        UIUtil::SetDisplay(_wallDefenseCutinWinItems[i], i < fighters.size());
        if (i < fighters.size())
            _wallDefenseCutinWinItems[i]->Initialize(*fighters[i]);
    }
    // The first entry of the list counts as the one who did the most. An empty list gives the id
    // 0, which leaves the like button without effect.
    ShowMvp(fighters.empty() ? 0 : fighters.front()->UserId);
    ShowResult();
    Start();
}

// The player's own profile comes from the hub, anybody else's from the list that was sent with the
// notification. That list may lack the profile, so _mvp is checked before it is used.
void WallDefenseCutinWin::ShowMvp(int64_t userId)
{
    const bool isPlayer = userId == Hub()->GetUserId();
    _mvp = isPlayer ? Hub()->User().Profile
                    : WallDefenseSystem::GetProfileDisplayData(_data->SerializedDisplayProfileDataList, userId);
    // The player's own id is known without a profile. For others it is read from the profile that
    // was found, so an id without a profile cannot be liked.
    _mvpUserId = isPlayer ? userId : FieldOf(_mvp, &ProfileDisplayData::UserId);
    _titleIcon->SetTitle(FieldOf(_mvp, &ProfileDisplayData::TitleId));
    // OnTapTwitter passes _mvp on unchecked and relies on this line: without a profile the button
    // is not there to be tapped.
    UIUtil::SetDisplay(_buttonTwitter, _mvp && !isPlayer && _mvp->TwitterIsPublic && !_mvp->TwitterAccount.empty());

    UIUtil::SetDisplay(_objLikeOff, false); // it is shown when there is nothing left to tap
    UIUtil::SetButtonInteractable(_likeButton, _mvpUserId > 0 && !isPlayer);
}

void WallDefenseCutinWin::ShowResult()
{
    using enum MstMessageTypeEnum;
    const bool isApostle = _data->EnemyType == MstWdEnemyTypeEnum::Apostle;
    UIUtil::SetText(_textTitle, Message::Get(isApostle ? BossIsDefeatedTitle : SuccessfulRequestForHelpTitle));
    UIUtil::SetText(_textMessage, Message::Get(isApostle ? BossIsDefeated : SuccessfulRequestForHelp));
    UIUtil::SetText(_textEnemyType, GetDisplayName(_data->EnemyType));
    // The label is also the source of the enemy's name in the shared text, so it must hold the
    // plain name.
    UIUtil::SetText(
        _textEnemyName, WallDefenseTargetData::GetEnemyName(_data->EnemyType, _data->EnesetId, _data->EnemyNameId));
    _targetListItem->InitializeIconMode(_data->EnemyType, _data->EnesetId);
    UIUtil::SetText(_textTotalChain, StringExtensions::WithComma(_data->ChainSum));
    UIUtil::SetText(
        _textAttackerCount, Message::Get(ChainWithFriend, {StringExtensions::WithComma(_data->AttackerCount)}));
    UIUtil::SetText(_textTime, EventTopPeriod::GetDate(_data->NotificateionDateTime));
}

// The first page is "Default" until "Out01", the second "In02" until "Out02". The skip screen is
// shown again for the second page, so that its clips can be skipped as well.
Routine WallDefenseCutinWin::Play()
{
    AudioManager::PlaySe(SeMap::BundleCue::Se_WallDefense_Clear);
    UIUtil::SetDisplay(_simpleAnimation, true);
    _skipScreen->Show();
    co_yield _skipScreen->WaitForClip(_simpleAnimation, "Default");
    co_yield _skipScreen->WaitForSeconds(1);
    co_yield WaitForTap();

    _skipScreen->Show();
    co_yield _skipScreen->WaitForClip(_simpleAnimation, "Out01");
    co_yield _skipScreen->WaitForClip(_simpleAnimation, "In02");
    co_yield _skipScreen->WaitForSeconds(1);
    co_yield WaitForTap();

    // The system is looked up again after all the waiting, as it may have gone in the meantime.
    // Without items the cut-in goes straight on to "Out02".
    if (const auto system = WallDefenseSystem::Instance())
        if (const auto items = system->GetItemModelList(_data); !items.empty())
            co_yield system->UpdateResultItemGet(items);
    co_yield UIUtil::WaitForPlayAnimation(_simpleAnimation, "Out02");
    UIUtil::SetDisplay(_simpleAnimation, false);
}

// A like cannot be taken back: the button is switched off with the first tap, and nothing here
// resets _liked.
void WallDefenseCutinWin::OnTapLike()
{
    _liked = true;
    UIUtil::SetDisplay(_objLikeOff, true);
    UIUtil::SetDisplay(_objLikeOn, false);
    UIUtil::SetButtonInteractable(_likeButton, false);
}

void WallDefenseCutinWin::OnTapTwitter()
{
    // Taps count only while the cut-in waits for one, not while a clip is running.
    if (_tapScreen->IsActive())
        Run(PlayerHooks::ShowTwitter(_mvp));
}

} // namespace App
