/*
 * Declares a cut-in that takes the call for help and a parent for the profile window, and
 * afterwards tells its maker whether a like was given.
 */
#pragma once
#include "art/sprites/SpriteManager.hpp"
#include "kit/players/FriendListItem.hpp"
#include "records/user/wall_defense_names.hpp"
#include "wall/show/WallDefenseCutin.hpp"

namespace App
{

// Another player calls for help: wall/CutinRelief.json
class WallDefenseCutinRelief final : public WallDefenseCutin
{
public:
    void Initialize(
        const Ref<WalldefenseHelpNotification>& data, SceneObject* rootProfile); // their profile opens there
    // Read from the list item itself, so it has to be asked before the cut-in is destroyed.
    bool IsLike() const { return _friendListItem->IsCheckGood(); }

private:
    void Bind(SceneFields& fields) override;
    Routine Play() override;
    void ShowFriend(const WalldefenseHelpNotification& data);
    void OnTapItem(FriendListItem::ButtonType button, FriendListItem* item);

    Handle<Label> _textReliefTitle;
    Handle<Image> _imageChara;
    Handle<FriendListItem> _friendListItem;
    SpriteManager::LoadInfo _loadInfo;
    // Kept from Initialize, because the profile is opened only later, on a tap.
    Handle<SceneObject> _profileParent;
};

} // namespace App
