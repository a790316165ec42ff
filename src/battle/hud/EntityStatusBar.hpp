#pragma once
#include "battle/hud/BattleAttributionInfo.hpp"
#include "battle/hud/BreakGauge.hpp"
#include "battle/hud/CharacterUi.hpp"
#include "battle/hud/HpGauge.hpp"
#include "battle/hud/StatusEffectIcons.hpp"
#include "battle/hud/WeakResistIcon.hpp"

namespace App
{

// Over somebody's head: their name, how they are, and what the chosen skill would do to them. It goes once it has shown
// that nothing is left of them.
class EntityStatusBar final : public CharacterUi
{
public:
    enum class Mode
    {
        Normal, // as long as anything is missing
        Active,
        Inactive
    };

    void Initialize(App::EntityActor* entityActor);
    void SetMode(Mode mode);
    void SetTemporaryTime(float seconds) { _temporaryTime = seconds; } // it is shown in any mode
    void SetSkill(const MstSkillRecord* skill, const EntityStatus* attacker);
    void SetScale(float value);
    void PlayNameAnimation();
    // What its name and gauge take of the canvas, were nobody else there; nothing while they are hidden.
    Rect GetFreePlace() const;
    bool IsActiveTarget() const; // whoever acts aims here

private:
    void Bind(SceneFields& fields) override;
    void WhenDisabled() override;
    void LateUpdateSelf() override;
    void UpdateShown();
    Routine ShowName();
    void HideName();

    Handle<HpGauge> _gaugeHp;
    Handle<Label> _textLevel, _textName;
    Handle<SceneObject> _look; // a foe's name and gauge
    Handle<ClipPlayer> _clipPlayerName; // the name alone, as a fight begins
    Handle<Label> _textSign; // there
    Handle<StatusEffectIcons> _statusEffectIcons;
    Handle<WeakResistIcon> _weakResistIcon;
    Handle<BattleAttributionInfo> _battleAttributionInfo; // an enemy's
    Handle<SceneObject> _nullBreakGauge;
    Handle<BreakGauge> _breakGauge;
    bool _active = false;
    float _scale = 1;
    float _temporaryTime = 0;
    Handle<SceneObject> _nullSwitchRoot;
    Mode _mode = Mode::Normal;
};

} // namespace App
