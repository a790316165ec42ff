#pragma once
#include "core/QelComponent.hpp"
#include "engine/ClipPlayer.hpp"

namespace App
{

// Covers the field before a story begins. Whoever shows it hides it.
class DungeonAdvLoading final : public QelComponent
{
public:
    Routine StartIn(); // ends when it covers everything

private:
    void Bind(SceneFields& fields) override;

    Handle<ClipPlayer> _anim;
};

} // namespace App
