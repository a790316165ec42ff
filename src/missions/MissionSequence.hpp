#pragma once
#include "dialogs/Screen.hpp"
#include "kit/players/TitleEditWindow.hpp"
#include "menus/side/CommonMenuObject.hpp"
#include "missions/MissionList.hpp"

namespace App
{

// The mission screen: what there is to do, and what there is for it. A MissionEntry says where the player comes from.
class MissionSequence final : public Screen
{
private:
    void Bind(SceneFields& fields) override;
    void WhenStarted() override;
    void OnTapBack() override;

    Routine Start();
    static bool CheckNeedRelogin();
    bool IsAllIdle() const { return IsIdle() && _missionList->IsIdle() && _commonMenu->IsClose() && !_isTitleShown; }
    void ShowTitle(const Ref<ItemModel>& title);

    // ---- over the whole screen

    Routine ShowBookMarks(List<Ref<ItemModel>> items);
    Routine ShowNewComers(List<Ref<ItemModel>> items);

    MissionEntry _entry;
    Handle<MissionList> _missionList;
    Handle<AppButton> _backButton;
    Handle<TitleInfoWindow> _titleInfoWindow;
    Handle<SceneObject> _overlayRoot, _nullPresentation; // what gives way to presentations, and where they stand
    Handle<CommonMenuObject> _commonMenu;
    bool _isTitleShown = false;
};

} // namespace App
