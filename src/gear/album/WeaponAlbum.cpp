/*
 * Lists the main story's weapons, one group for each reached layer that has some, and leads from a
 * tapped weapon to its card and on to a place to go. A tap comes back from the group as a weapon
 * id and starts ShowWeapon, which waits for the card's answer before it opens the next dialog. The
 * card and its caller share an Answer, which outlasts the dialog's closing.
 */
#include "gear/album/WeaponAlbum.hpp"

#include "data/queries/weapon/MstWeaponRecordExtensions.hpp"
#include "dialogs/DialogManager.hpp"
#include "gear/information/WeaponInfoDropDungeonDialogContent.hpp"
#include "hub/map/StoryMaps.hpp"
#include "records/master/weapon.hpp"

namespace App
{

HOVRA_COMPONENT(WeaponAlbumInfoDialogContent)
HOVRA_COMPONENT(WeaponAlbum)

// ---- the card

Reply<bool> WeaponAlbumInfoDialogContent::Show(int64_t weaponId)
{
    const Answer<bool> wantsQuests;
    const auto dialog = MakeRef<Dialog::Setting>(
        GetDisplayName(Master().Get<MstWeaponRecord>(), weaponId), "gear/WeaponAlbumInfoDialogContent");
    // Without buttons the dialog can only be closed, which leaves the answer false; the quest
    // button in the content is what makes it true.
    dialog->ButtonSet = Dialog::ButtonSetType::None;
    dialog->EnableCloseButton = true;
    dialog->InitializeContent<WeaponAlbumInfoDialogContent>(weaponId, wantsQuests);
    co_yield DialogManager::OpenModal(dialog);
    co_return *wantsQuests;
}

void WeaponAlbumInfoDialogContent::Initialize(int64_t weaponId, const Answer<bool>& wantsQuests)
{
    _weaponListItem->Initialize(
        nullptr, {.Weapon = MakeRef<WeaponData>(WeaponData{.WeaponId = weaponId}), .IsButton = false});
    // The answer is written before the dialog closes, as Show reads it once OpenModal is over.
    UIUtil::AddListener(_questListButton,
        {this, [this, wantsQuests]
            {
                *wantsQuests = true;
                _parentDialog->ForceClose();
            }});
}

// ---- the album

void WeaponAlbum::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_group, _content, _emptyText));
    fields.BindOperations(this, NAMED(&WeaponAlbum::OnTapBack));
}

void WeaponAlbum::WhenStarted()
{
    bool isEmpty = true;
    for (const int64_t layerId : Hub<StoryMaps>()->GetReachedWorldLayer(false))
    {
        List<int64_t> weapons;
        for (const MstWeaponRecord& weapon : Master().Get<MstWeaponRecord>())
            if (weapon.WeaponAlbumType == MstWeaponAlbumTypeEnum::MainStory && weapon.WeaponAlbumTypeValue == layerId)
                weapons.push_back(weapon.Id);
        // A layer without story weapons gets no group, and if no layer has any, the empty text
        // stays.
        if (weapons.empty())
            continue;
        const auto group = Instantiate<WeaponAlbumItemGroup>(_group, _content);
        // Set before Initialize, which hands the callback on to the cells it fills.
        group->OnTapItem = {this, &WeaponAlbum::OnTapItem};
        group->Initialize(layerId, weapons);
        isEmpty = false;
    }
    UIUtil::SetDisplay(_emptyText, isEmpty);
}

void WeaponAlbum::OnTapBack()
{
    if (IsIdle())
        OnClose();
}

void WeaponAlbum::OnTapItem(int64_t weaponId)
{
    Do({this, [this, weaponId] { return ShowWeapon(weaponId); }});
}

Routine WeaponAlbum::ShowWeapon(int64_t weaponId)
{
    if (!co_await WeaponAlbumInfoDialogContent::Show(weaponId))
        co_return;
    // Without a way chosen the player stays in the album.
    if (auto way = co_await WeaponInfoDropDungeonDialogContent::Show(weaponId, true))
        GoTo(*way);
}

} // namespace App
