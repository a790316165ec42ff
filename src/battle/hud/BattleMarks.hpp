#pragma once
#include "battle/BattleNews.hpp"
#include "battle/hud/ActiveSign.hpp"
#include "battle/hud/CharacterUiControl.hpp"
#include "battle/hud/DangerSign.hpp"
#include "battle/hud/EntityStatusBar.hpp"
#include "battle/hud/HitSign.hpp"
#include "battle/hud/TargetSign.hpp"

namespace App
{

// Gives everybody who comes to the field whatever hangs over them and lies around their feet, and shows it as the turn
// of whoever acts asks for it. A template that the scene leaves out is just not seen.
class BattleMarks final : public QelComponent
{
private:
    struct Marks
    {
        Handle<EntityActor> Figure;
        Handle<SceneObject> Group; // over its head
        Handle<EntityStatusBar> StatusBar;
        Handle<DangerSign> Danger;
        Handle<HitSign> Hit; // both lie on the ground and are made when they are first needed
        Handle<TargetSign> Target;
    };
    struct Aim // of whoever acts
    {
        const CharacterActor* Figure = nullptr;
        const MstSkillRecord* Skill = nullptr;
        const EntityActor* Target = nullptr;
        bool IsSkillState = false;
        bool operator==(const Aim&) const = default;
    };

    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void EachFrame() override;
    void AddMarks(EntityActor* figure);
    Ref<const Template> StatusBarOf(const EntityActor& figure) const;
    void RemoveStatusBar(const EntityStatus* status); // of whom the boss's panel shows
    void UpdateStatusBars();
    void ShowNames();
    void ShowHitSign(EntityActor* figure, bool isShown);
    void ShowActiveSign(CharacterActor* character);
    void ShowTargetSign(EntityActor* figure, bool isShown);
    void ShowAbility(EntityStatus* status, const AdditionalAbilityElementData& data);
    Marks* Find(const EntityActor* figure);
    template <class T>
    static void ShowOnGround(Handle<T>& sign, const Ref<const Template>& source, EntityActor& figure, bool isShown);

    Handle<CharacterUiControl> _control;
    Ref<const Template> _statusBar, _enemyStatusBar, _bossStatusBar, _dangerSign, _abilityNotice,
        _activeSign; // on the canvas
    Ref<const Template> _hitSign, _targetSign, _targetLine; // in space
    std::vector<Marks> _all;
    Aim _aim;
    Handle<ActiveSign> _active; // whoever acts
};

} // namespace App
