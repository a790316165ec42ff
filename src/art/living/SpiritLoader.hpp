#pragma once
#include "art/living/SpineSpiritEffect.hpp"
#include "assets/LoadState.hpp"
#include "engine/Template.hpp"
#include "records/user/gear_names.hpp"

namespace App
{

// Shows one spirit at a time, in the frame of its rarity. It belongs to a screen, and ends what it shows with itself.
class SpiritLoader final : public Tracked
{
public:
    int64_t Rarity = 0; // of the last one

    ~SpiritLoader() { Unload(); }

    // The old one goes at once. Unless forced, the picture isn't fetched before the parent is shown.
    void Load(const SpiritData& spirit, const Handle<SceneObject>& parent, bool forceLoad);
    void Load(int64_t spiritId, const Handle<SceneObject>& parent, bool forceLoad); // as rare as it is when it comes
    void Load(int64_t spiritId, int64_t rarity, const Handle<SceneObject>& parent, bool forceLoad);
    bool IsDone() const; // also when there is nothing to be shown
    void Cancel();
    void Unload();

private:
    Ref<LoadState<Template>> _loadState;
    Handle<SceneObject> _spiritObj;
    Handle<SpineSpiritEffect> _effect;
};

} // namespace App
