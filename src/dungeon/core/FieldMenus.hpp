#pragma once
#include "dungeon/core/FieldBase.hpp"
#include "dungeon/DungeonDefine.hpp"
#include "dungeon/hud/MenuIcons.hpp"
#include "sns/SnsContents.hpp"

namespace App
{

// Menus, buttons, counters and gauges around the field.
class FieldMenus : public virtual FieldBase
{
public:
    // What lies over everything else: only one at a time. It opens out of Idle, and leaves Idle behind.
    enum class UISubMode : int32_t
    {
        Idle,
        Menu,
        MiniMap,
        Herb,
        Inventory,
        Proof,
        Rescuee,
        DungeonItem,
        Capture,
        FindFood,
        Revival
    };

    bool IsUISubModeIdle() const { return _uiSubMode == UISubMode::Idle; }
    UISubMode GetUISubMode() const { return _uiSubMode; }
    void ChangeUISubMode(UISubMode mode) { _uiSubMode = mode; }
    void ResetUISubMode() { _uiSubMode = UISubMode::Idle; }

    // The field holds still below it: nobody moves, no button acts. Nothing happens unless the mode is Idle.
    bool OpenOverField(UISubMode mode);
    void CloseOverField();

    // ---- set up once a run

    void SetupMenuList(DungeonDefine::SystemMode systemMode, const Callback<void(TopMenuIcon)>& onClickTopMenu,
        const Callback<void(SubMenuIcon)>& onClickSubMenu, const Callback<void()>& onClickTopMenuBack);
    void SetupInventoryList(const Callback<void()>& onClickTreasure);
    void SetupEncountEffect();
    void SetupActionList(
        DungeonDefine::SystemMode systemMode, const Callback<void(ActionIcon, bool, AutoMoveType)>& onAction);

    // ---- what is shown

    void DispActionList(bool isShown);
    void DispActionList(ActionIcon icon, bool isShown);
    void SetActionListButtonEnable(bool isEnabled);
    void UpdateMenuDisplay(); // once a frame: hands that are busy see no menus
    void UpdateInventoryInfo(); // the four below
    void UpdateInventoryTreasureItem();
    void UpdateInventorySupportItem();
    void UpdateInventoryBond();
    void UpdateInventoryFood();
    void UpdateDungeonPartyInfo(const ClientPartyData& partyData, DungeonDefine::SystemMode systemMode);

    // ---- the button that shares a picture

    void SetupCaptureScreenButton(
        int64_t worldLayerId, int64_t questId, int64_t remainBattleNum, const Ref<ClientPartyData>& partyData);
    void SetupCaptureScreenButtonImpl(Callback<SnsContents::Data()> contents);
    Routine ShareScreen(SnsContents::Data contents);
    void SetCaptureScreenButtonDisplay(bool isShown);
    void SetCaptureScreenButtonEnable(bool isEnabled);

    // ---- widgets of the scene

    DungeonTopMenuList* GetTopMenuList() const { return _prefabs.TopMenuList; }
    DungeonSubMenuList* GetSubMenuList() const { return _prefabs.SubMenuList; }
    DungeonTopMenuBack* GetTopMenuBack() const { return _prefabs.TopMenuBack; }
    DungeonHpGaugeList* GetHpGaugeList() const { return _prefabs.HpGaugeList; }
    DungeonCutinWarning* GetCutinWarning() const { return _prefabs.CutinWarning; }
    DungeonContinueInfo* GetContinueInfo() const { return _prefabs.ContinueInfo; }
    DungeonAutoMessageList* GetAutoMessage() const { return _prefabs.AutoMessage; }
    DungeonMessageAlert* GetMessageAlert() const { return _prefabs.MessageAlert; }
    DungeonInventoryInfo* GetInventoryInfo() const { return _prefabs.InventoryInfo; }
    DungeonActionList* GetActionList() const { return _prefabs.ActionList; }
    DungeonEncountEffect* GetEncountEffect() const { return _prefabs.EncountEffect; }
    DungeonEncountEffect2D* GetEncountEffect2D() const { return _prefabs.EncountEffect2D; }
    SceneObject* GetCharaStatusInfoRoot() const { return _prefabs.CharaStatusInfoRoot; }
    Ref<const Template> GetFindFoodCutin() const { return _prefabs.FindFoodCutin; }

private:
    UISubMode _uiSubMode{};
};

} // namespace App
