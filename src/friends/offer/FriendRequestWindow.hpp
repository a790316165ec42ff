#pragma once
#include "dialogs/Screen.hpp"
#include "kit/players/FriendListItem.hpp"
#include "kit/players/PlayerHooks.hpp"
#include "ui/lists/QelUIEndlessGrid.hpp"

namespace App
{

// Whom the player has just met, to be asked all at once to become friends, and to be given hearts:
// friend/FriendRequestWindow.json
class FriendRequestWindow final : public Screen
{
public:
    using Setting = PlayerHooks::FriendOffer;

    static Routine Show(Handle<SceneObject> parent, Setting setting); // ends when it is closed

private:
    struct ItemData
    {
        Ref<Shared::FriendData> FriendData;
        bool Checked = true, IsGood = false;
    };

    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void OnTapBack() override { Do({this, &FriendRequestWindow::Finish}); }

    void Setup(Setting setting);
    FriendListItem::DispMode GetDispMode(int64_t userId) const;
    bool IsNpc(int64_t userId) const;
    void UpdateList();
    void UpdateSelectedNum();
    void UpdateItem(int index, SceneObject* cell);
    void OnTapItem(FriendListItem::ButtonType button, const FriendListItem* row);

    Routine Offer();
    Routine ShowProfile(Ref<ProfileDisplayData> profile);
    Routine Finish();

    Handle<SceneObject> _nullSubTitle, _window;
    Handle<Label> _textTitle, _textFriendNum, _textSelectedNum;
    Handle<QelUIEndlessGrid> _endlessGrid;
    Handle<AppButton> _btnOffer, _btnCancel, _btnOk;

    Setting _setting;
    std::vector<ItemData> _items;
};

} // namespace App
