/*
 * Fills one row of the victory cut-in with a fighter's name, chain count, picture and marks.
 */
#include "wall/show/WallDefenseCutinWinItem.hpp"

#include "core/util/StringExtensions.hpp"
#include "engine/SceneFields.hpp"
#include "hub/shop/ShopAndFriends.hpp"
#include "records/user/wall_defense.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(WallDefenseCutinWinItem)

void WallDefenseCutinWinItem::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_imageChara, _textName, _textChain, _nullFriend, _nullYou));
}

// Both marks are set either way, shown or hidden, so a row that is filled again keeps none from
// the fighter before. They do not depend on each other: one compares with the friend list, the
// other with the player's own id.
void WallDefenseCutinWinItem::Initialize(const WalldefenseDamageInfo& damageInfo)
{
    _textName->IsRich = false; // what players write is no markup
    UIUtil::SetText(_textName, damageInfo.UserName);
    UIUtil::SetText(_textChain, StringExtensions::WithComma(damageInfo.UsersChainSum));
    UIUtil::SetDisplay(_nullFriend, Hub<ShopAndFriends>()->IsFriend(damageInfo.UserId));
    UIUtil::SetDisplay(_nullYou, damageInfo.UserId == Hub()->GetUserId());
    SpriteManager::SetStyleKneeUp(_imageChara, damageInfo.StyleId, SpriteManager::CharaKneeUpPart::All, _loadInfo);
}

} // namespace App
