#pragma once
#include "audio/CueMaps.hpp"
#include "dialogs/SkipScreen.hpp"

namespace App
{

// Base of what interrupts the wall's screens. It begins as soon as it is told what to show, and is over when the player
// has seen it; whoever made it waits for that and destroys it.
class WallDefenseCutin : public QelComponent
{
public:
    bool IsFinish() const { return _isFinished; }
    Routine WaitForFinish();

protected:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;

    void Start() { Run(PlayToEnd()); }
    virtual Routine Play() = 0;

    Routine ComeIn(SeMap::BundleCue sound); // "In", and a moment to look at it
    Routine WaitForTap(); // anywhere but on what lies above the skip screen
    Routine GoOut(); // "Out"

    Handle<ClipPlayer> _simpleAnimation; // all that is seen
    Handle<SkipScreen> _skipScreen;
    Handle<SceneObject> _tapScreen; // says that a tap is waited for

private:
    Routine PlayToEnd();

    bool _isFinished = false;
};

} // namespace App
