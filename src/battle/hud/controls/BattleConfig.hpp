#pragma once
#include "battle/flow/BattleSettings.hpp"
#include "battle/hud/CardMark.hpp"
#include "engine/ui/Label.hpp"
#include "ui/AppButton.hpp"

namespace App
{

// The bar of a fight: the menu, how fast it goes, and auto battle. It keeps all of the player's settings on the device;
// those of the menu are kept for each kind of battle.
class BattleConfig final : public QelComponent
{
public:
    enum class Mode
    {
        Normal,
        Rescue,
        Escape,
        WallDefense
    };
    using BattleSpeed = BattleSettings::BattleSpeed;

    static Mode GetMode(); // of the present fight
    void SetEnable(bool isEnabled) { _clipPlayer->SetActive(isEnabled); } // slides in or out

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void WhenDestroyed() override;
    void EachFrame() override;
    void Initialize();
    void OnTapConfig();
    void OnTapSpeed();
    void OnTapAuto();
    static bool IsIdle(); // time runs as the player wants it

    Handle<AppButton> _buttonConfig, _buttonSpeed, _buttonAuto;
    Handle<SceneObject> _nullAuto, _nullManual;
    Handle<Label> _textSpeed;
    std::vector<BattleSpeed> _battleSpeedManualList{BattleSpeed::X1, BattleSpeed::X1_5};
    std::vector<BattleSpeed> _battleSpeedAutoList{BattleSpeed::X1, BattleSpeed::X2, BattleSpeed::X3};
    Handle<CardMark> _clipPlayer;

    Mode _mode = Mode::Normal;
    std::optional<BattleSettings> _settings; // as the fight has them: it may be gone first
};

} // namespace App
