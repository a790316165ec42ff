/*
 * Shows who calls for help and against which foe, then waits for a tap. Initialize fills the
 * title, the friend item and the foe's picture before it starts Play, which holds everything back
 * until the picture is loaded. The buttons of the friend item answer through OnTapItem while the
 * tap is waited for.
 */
#include "wall/show/WallDefenseCutinRelief.hpp"

#include "core/Message.hpp"
#include "data/queries/common/ConstantsExtensions.hpp"
#include "data/queries/enemy/MstEnemySetRecordExtensions.hpp"
#include "data/queries/event/MstWdRecordExtensions.hpp"
#include "engine/SceneFields.hpp"
#include "hub/shop/ShopAndFriends.hpp"
#include "kit/players/PlayerHooks.hpp"
#include "records/master/enemy.hpp"
#include "records/master/message_ids.hpp"
#include "records/user/profile.hpp"
#include "records/user/wall_defense.hpp"
#include "wall/WallDefenseSystem.hpp"

namespace App
{

HOVRA_COMPONENT(WallDefenseCutinRelief)

void WallDefenseCutinRelief::Bind(SceneFields& fields)
{
    WallDefenseCutin::Bind(fields);
    fields.Bind(NAMED(_textReliefTitle, _imageChara, _friendListItem));
}

void WallDefenseCutinRelief::Initialize(const Ref<WalldefenseHelpNotification>& data, SceneObject* rootProfile)
{
    _profileParent = rootProfile;
    UIUtil::SetText(
        _textReliefTitle, Message::Get(MstMessageTypeEnum::BattleWithEnemy, {GetDisplayName(data->EnemyType)}));
    ShowFriend(*data);
    // The news names a set of enemies; its leader is the one whose picture is shown.
    const auto enemy = GetLeaderEnemyRecord(Master(), data->EnesetId);
    SpriteManager::SetEnemyKneeUp(_imageChara, GetEnemySpriteType(data->EnemyType), FieldOf(enemy, &MstEnemyRecord::Id),
        SpriteManager::CharaKneeUpPart::All, _loadInfo);
    Start();
}

void WallDefenseCutinRelief::ShowFriend(const WalldefenseHelpNotification& data)
{
    const auto profile =
        WallDefenseSystem::GetProfileDisplayData(data.SerializedDisplayProfileDataList, data.DisplayUserId);
    // A stranger gets the SnsPortal mode instead of the friend's one.
    const bool isFriend = Hub<ShopAndFriends>()->IsFriend(data.DisplayUserId);
    _friendListItem->Initialize(
        MakeRef<FriendData>(FriendData{.FriendId = data.DisplayUserId, .ProfileDisplayData = profile}),
        isFriend ? FriendListItem::DispMode::Friend : FriendListItem::DispMode::SnsPortal,
        {this, &WallDefenseCutinRelief::OnTapItem});
    // An id of 0 or below belongs to no player who could be given a like, and without a profile
    // there is nothing to open, so each button depends on its own condition.
    _friendListItem->SetDispGoodButton(data.DisplayUserId > 0);
    _friendListItem->SetDispProfileButton(bool(profile));
}

Routine WallDefenseCutinRelief::Play()
{
    if (_loadInfo.LoadState)
        co_yield _loadInfo.LoadState;
    co_yield ComeIn(SeMap::BundleCue::Se_WallDefense_Request);
    co_yield WaitForTap();
    co_yield GoOut();
}

void WallDefenseCutinRelief::OnTapItem(FriendListItem::ButtonType button, FriendListItem* item)
{
    // _tapScreen is active only inside WaitForTap. Taps on the buttons while the cut-in comes in
    // or goes out are thus ignored, and no profile opens over something that is about to be
    // destroyed.
    if (!_tapScreen->IsActive())
        return;
    const auto& profile = item->GetFriendData()->ProfileDisplayData;
    if (button == FriendListItem::ButtonType::Profile)
        Run(PlayerHooks::ShowPlayerProfile(_profileParent, profile));
    else if (button == FriendListItem::ButtonType::SNS)
        Run(PlayerHooks::ShowTwitter(profile));
}

} // namespace App
