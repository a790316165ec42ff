#pragma once
#include "core/QelComponent.hpp"
#include "core/StateMachine.hpp"
#include "engine/Tween.hpp"
#include "engine/ui/CanvasGroup.hpp"
#include "kit/icons/AttackAreaIcon.hpp"
#include "kit/icons/SpiritIcon.hpp"

namespace App
{

struct SkillDescriptionData
{
    std::string Name, Description;
    int64_t SpiritId = 0; // that has put the skill there; 0 for one's own
    AttackArea Area{};
};

// What a skill does, over its button while a finger rests there. It lingers for a moment.
class SkillDescription final : public QelComponent
{
public:
    enum class State
    {
        Idle,
        Open,
        Wait,
        Fade
    };

    void SetSkillDescriptionData(const SkillDescriptionData& data) const;
    void SetOpen(bool isOpen) { _isOpen = isOpen; }

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void EachFrame() override { _stateMachine.Update(); }
    Routine UpdateIdle();
    Routine UpdateOpen();
    Routine UpdateWait();
    Routine UpdateFade();

    std::vector<Handle<Label>> _textNames;
    Handle<Label> _textDescription;
    Handle<CanvasGroup> _nullWindow;
    Handle<AttackAreaIcon> _attackAreaIcon;
    Handle<SceneObject> _nullSpirit;
    Handle<SpiritIcon> _partySpiritIcon;
    bool _isOpen = false;
    StateMachine<State> _stateMachine{State::Idle};
};

} // namespace App
