#pragma once
#include "core/QelComponent.hpp"
#include "engine/ClipPlayer.hpp"
#include "engine/ui/Label.hpp"

namespace App
{

// A panel in the middle of the screen, for as long as something is wrong.
class DungeonMessageAlert final : public QelComponent
{
public:
    void Show(const std::string& message);
    void Hide();

private:
    enum class AnimationState
    {
        None,
        In,
        Out
    };

    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_root, _base, _animation, _message, _messageEff)); }
    void WhenCreated() override;
    void Play(AnimationState state);
    Routine UpdatePlay();

    Handle<SceneObject> _root, _base;
    Handle<ClipPlayer> _animation;
    Handle<Label> _message, _messageEff;
    float _defaultHeight = 0; // of the base, for two lines
    AnimationState _state = AnimationState::None;
};

} // namespace App
