#pragma once
#include "core/QelComponent.hpp"
#include "engine/ClipPlayer.hpp"

namespace App
{

// A star of a coat that is earned before one's eyes: kit/RarityBreakStar.json. Whoever shows it runs its routines. Each
// ends at once when the star is hidden by what it lies in.
class RarityBreakResultStar final : public QelComponent
{
public:
    Routine PlayInOff(bool anim) { return PlayIn("In01", "Loop01", anim); } // unlit
    Routine PlayInOn(bool anim) { return PlayIn("In02", "Loop02", anim); }
    Routine PlayUp(); // lights up
    Routine PlayUpThisTime(); // comes unlit, and lights up
    void PlayWillUpLoop() { Rest("WillUpLoop"); } // the next one that can be earned
    void PlayUpLoop() { Rest("UpLoop"); }

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_animation, _effect)); }
    void WhenCreated() override;
    bool Show(); // false while it can't be seen
    Routine PlayIn(std::string in, std::string loop, bool anim);
    void Rest(std::string_view loop);

    Handle<ClipPlayer> _animation;
    Handle<SceneObject> _effect;
};

} // namespace App
