#pragma once
#include "dialogs/DialogContent.hpp"
#include "dialogs/Screen.hpp"
#include "engine/Reply.hpp"
#include "gear/album/WeaponAlbumItemGroup.hpp"

namespace App
{

// A weapon's card, which leads on to where the weapon lies.
class WeaponAlbumInfoDialogContent final : public DialogContent
{
public:
    static Reply<bool> Show(int64_t weaponId); // whether the player asks where it lies
    void Initialize(int64_t weaponId, const Answer<bool>& wantsQuests);

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_weaponListItem, _questListButton)); }

    Handle<WeaponListItem> _weaponListItem;
    Handle<AppButton> _questListButton;
};

// The weapons of every town that the player has reached: gear/WeaponAlbum.json
class WeaponAlbum final : public Screen
{
public:
    Callback<void()> OnClose; // its owner takes it away

private:
    void Bind(SceneFields& fields) override;
    void WhenStarted() override;
    void OnTapBack() override;
    void OnTapItem(int64_t weaponId);
    Routine ShowWeapon(int64_t weaponId);

    Ref<const Template> _group;
    Handle<SceneObject> _content, _emptyText;
};

} // namespace App
