#pragma once
#include "core/QelComponent.hpp"
#include "core/StateMachine.hpp"
#include "engine/ClipPlayer.hpp"
#include "engine/Tween.hpp"
#include "engine/ui/CanvasGroup.hpp"
#include "engine/ui/Label.hpp"
#include "kit/icons/CharacterIcon.hpp"
#include "ui/text/FontTagResolver.hpp"

namespace App
{

// Somebody explains how it goes, letter by letter, two lines a page; a tap turns it.
class TutorialMessage final : public QelComponent
{
public:
    struct Setting
    {
        int64_t CharaId = 0; // 0: nobody knows who speaks
        std::vector<std::string> Messages; // one a page
        Vector3 Position; // in the world
        float OneWaitSec = 0.034f; // after each step; 0 shows a page at once
        int OneDisplayNum = 1; // letters a step
        float LastWaitSec = 5; // until a page turns by itself; below 0 it doesn't
    };

    void StartIn(Setting setting); // also while another message is shown
    void StartOut();
    bool IsIn() const { return _stateMachine.IsState(State::In) || _stateMachine.IsState(State::InFinish); }
    Routine WaitFinish(); // until the last page was read, or it has left

private:
    enum class State
    {
        Init,
        In,
        InFinish,
        Out,
        OutFinish
    };

    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void EachFrame() override { _stateMachine.Update(); }

    Routine UpdateIn();
    Routine ShowPage(std::string page);
    Routine UpdateOut();
    Routine Fade(float opacity);

    Handle<SceneObject> _root, _unknowIcon, _tapIcon;
    Handle<ClipPlayer> _simpleAnim;
    Handle<CanvasGroup> _rootCanvasGroup, _windowCanvasGroup;
    Handle<CharacterIcon> _charaIcon;
    Handle<Label> _message;

    Setting _setting;
    FontTagResolver _tagResolver;
    Handle<Tween> _alphaTweener;
    StateMachine<State> _stateMachine{State::Init};
};

} // namespace App
