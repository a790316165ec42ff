/*
 * Shows name, damage and icon of the player who has done the most damage to a foe, with a mark if
 * that is a friend.
 */
#include "wall/fight/WallDefenseMvpPlayer.hpp"

#include "core/util/StringExtensions.hpp"
#include "engine/ComponentClass.hpp"
#include "hub/shop/ShopAndFriends.hpp"
#include "records/user/wall_defense.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(WallDefenseMvpPlayer)

void WallDefenseMvpPlayer::Initialize(const WalldefenseHelpDisplayData& data)
{
    UIUtil::SetText(_textName, data.MvpUserName);
    UIUtil::SetText(_textDamage, StringExtensions::WithComma(data.MvpDamage));
    _characterIcon->InitializeByStyleId(GetSceneObject(), data.MvpStyleId);
    // The friend list is asked only about a real user id that is not the player's own.
    const bool isOther = data.MvpUserId > 0 && data.MvpUserId != Hub()->GetUserId();
    UIUtil::SetDisplay(_friendMark, isOther && Hub<ShopAndFriends>()->IsFriend(data.MvpUserId));
}

} // namespace App
