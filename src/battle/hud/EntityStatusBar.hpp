#pragma once
#include "battle/hud/BreakGauge.hpp"
#include "battle/hud/CharacterUi.hpp"
#include "battle/hud/HpGauge.hpp"
#include "battle/hud/StatusEffectIcon.hpp"
#include "battle/hud/WeakResistIcon.hpp"
#include "engine/Template.hpp"
#include "kit/icons/AttributionIcon.hpp"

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
    enum class StatusEffectType // the places of the icons, in their order
    {
        AttackUp,
        DefenseUp,
        EtcUp,
        AttackDown,
        DefenseDown,
        EtcDown,
        Count
    };

    void Initialize(App::EntityActor* entityActor);
    void SetMode(Mode mode);
    void SetTemporaryTime(float seconds) { _temporaryTime = seconds; } // it is shown in any mode
    void SetSkill(const MstSkillRecord* skill, const EntityStatus* attacker);
    void SetScale(float value);
    void PlayNameAnimation();
    static std::optional<StatusEffectData> GetStatusEffectData(const EntityStatus& entityActor, StatusEffectType type);
    bool IsActiveTarget() const; // whoever acts aims here

private:
    void Bind(SceneFields& fields) override;
    void WhenDisabled() override;
    void LateUpdateSelf() override;
    void UpdateShown();
    void UpdateStatusAilment();
    void AddIcon(const StatusEffectData& effect);
    Routine ShowName();

    Ref<const Template> _statusEffectIcon;
    Handle<HpGauge> _gaugeHp;
    Handle<Label> _textLevel, _textName;
    Handle<ClipPlayer> _clipPlayerName;
    Handle<SceneObject> _layoutGroup; // of the icons
    std::vector<Handle<StatusEffectIcon>> _items;
    Handle<WeakResistIcon> _weakResistIcon;
    Handle<AttributionIcon> _attribution;
    Handle<SceneObject> _nullBreakGauge;
    Handle<BreakGauge> _breakGauge;
    bool _active = false;
    float _scale = 1;
    float _temporaryTime = 0;
    Handle<SceneObject> _nullSwitchRoot;
    Mode _mode = Mode::Normal;
};

} // namespace App
