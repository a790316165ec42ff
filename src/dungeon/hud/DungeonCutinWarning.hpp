#pragma once
#include "core/QelComponent.hpp"
#include "engine/ClipPlayer.hpp"

namespace App
{

// Across the whole screen: something has gone wrong.
class DungeonCutinWarning final : public QelComponent
{
public:
    void Play(); // nothing while it plays

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_anim, _root)); }
    void WhenDisabled() override;
    Routine UpdatePlay();

    Handle<ClipPlayer> _anim;
    Handle<SceneObject> _root;
    bool _isPlaying = false;
};

} // namespace App
