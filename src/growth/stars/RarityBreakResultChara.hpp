#pragma once
#include "art/living/LivingPicture.hpp"
#include "engine/ClipPlayer.hpp"

namespace App
{

// Who has got a star more. For the last one the newest picture of them appears when the star is lit.
class RarityBreakResultChara final : public QelComponent
{
public:
    void Initialize(int64_t styleId, bool isLast);
    bool IsLoaded() const { return !_hasPicture || _picture->GetPerson(); }
    Routine PlayIn();
    Routine PlayChange();
    Routine PlayMove();

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;

    Handle<LivingPicture> _picture;
    Handle<SceneObject> _effect;
    Handle<ClipPlayer> _animation; // "In", "Loop", "ChangeWait", "Change", "ChangeLoop", "Move01", "MoveLoop01"
    bool _isLast = false, _hasPicture = false;
};

} // namespace App
