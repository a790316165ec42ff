#pragma once
#include "dungeon/DungeonDefine.hpp"
#include "dungeon/hud/DungeonActionButtonIcon.hpp"
#include "dungeon/hud/DungeonActionToggleIcon.hpp"
#include "dungeon/hud/DungeonAutoSubButton.hpp"
#include "dungeon/hud/MenuIcons.hpp"
#include "ui/RectTransInOut.hpp"

namespace App
{

// What the right thumb does: strike, run, keep running, let the feet find the way. Every touch becomes one report to
// the run.
class DungeonActionList final : public QelComponent
{
public:
    using AutoMode = DungeonAutoMode;

    Callback<void(ActionIcon, bool isOn, AutoMoveType)> OnAction;

    void Setup(DungeonDefine::SystemMode systemMode, const Callback<void(ActionIcon, bool, AutoMoveType)>& onAction);
    void SetDisplay(bool isShown) { _rectInOut->SetDisplay(isShown); }
    void Show(bool isShown) { _rectInOut->Show(isShown); }
    void SetDisplay(ActionIcon icon, bool isShown);
    void SetButtonEnable(bool isEnabled) { _buttonEnable = isEnabled; } // all of them; off at first
    bool GetButtonEnable() const { return _buttonEnable; }
    void SetActionInvalidation(); // for good

    // ---- what stays on

    void LoadAutoMode(); // as the player has left it; once
    void ReflectHoldDash(); // whenever play goes on
    void SetAutoIconOnOff(bool isOn); // while somebody else leads: the player can't change it
    bool IsAutoToggleOn() const { return _autoIcon->ToggleFlag; }
    bool IsHoldDashToggleOn() const { return _holdDashIcon->ToggleFlag; }

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void EachFrame() override;
    void UpdateAttackCoolTime();

    void Report(ActionIcon icon, bool isOn, AutoMoveType type = AutoMoveType::Exit) const;
    void ReportAuto();
    void StoreAutoMode(AutoMode mode);
    bool IsHeeding() const { return _buttonEnable && !_actionInvalidation; }
    void OnPointerDownAttack();
    void OnPointerEnterAttack();
    void OnPointerDownDash();
    void OnPointerUpDash();
    void OnPointerDownHoldDashMain();
    void OnPointerDownAutoMain();
    void OnPointerDownAutoSub(AutoMode shown);
    void OnPointerDownCover();
    static void Switch(DungeonActionToggleIcon& icon, bool isOn);

    Handle<DungeonActionButtonIcon> _attackIcon, _dashIcon;
    Handle<DungeonActionToggleIcon> _autoIcon, _holdDashIcon;
    Handle<DungeonAutoSubButton> _autoSubBtn;
    Handle<RectTransInOut> _rectInOut;
    float _attackCoolTime = 0, _coverCoolTime = 0; // seconds
    bool _onPressAttack = false, _onPressDash = false;
    bool _buttonEnable = false, _actionInvalidation = false, _forceButtonDisable = false;
    bool _loadedAutoModeData = false;
    AutoMode _autoMode{};
    DungeonDefine::SystemMode _dungeonSystemMode{};
};

} // namespace App
