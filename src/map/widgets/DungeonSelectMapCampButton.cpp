/*
 * Shows the camp button on the one world layer where the player's camp stands, and passes its taps
 * to OnTapCampButton.
 */
#include "map/widgets/DungeonSelectMapCampButton.hpp"

#include "core/util/SceneObjectExtensions.hpp"
#include "data/user/UserDataExtensions.hpp"
#include "engine/ComponentClass.hpp"
#include "hub/HubBase.hpp"
#include "map/MapHooks.hpp"
#include "records/user/progress.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(DungeonSelectMapCampButton)

void DungeonSelectMapCampButton::WhenCreated()
{
    UIUtil::AddListener(_campButton, {this, [this] { OnTapCampButton(); }});
}

void DungeonSelectMapCampButton::Initialize(int64_t worldLayerId)
{
    const UserData& user = Hub()->User();
    // The order matters: Camp is read only after IsValidCamp has accepted the user data.
    SetSceneObjectActive(
        _nullCampButton, MapHooks::PlayCamp && IsValidCamp(&user) && user.Camp->WorldLayerId == worldLayerId);
}

} // namespace App
