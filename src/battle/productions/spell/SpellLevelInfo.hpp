#pragma once
#include "core/App.hpp"
#include "engine/SceneFields.hpp"

namespace App
{

class PlayerActor;

// On a skill's button: how much somebody has in them for drawing, as one mark for each level.
class SpellLevelInfo final : public Component
{
public:
    void SetPlayerActor(PlayerActor* playerActor); // none: no mark

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override { SetLevel(0); }
    void EachFrame() override;
    void SetLevel(int64_t level);

    std::vector<Handle<SceneObject>> _icons; // from level 1 on
    std::vector<Handle<SceneObject>> _particles; // around them; may be fewer
    Handle<PlayerActor> _playerActor;
    int64_t _level = 0; // as it is shown
};

} // namespace App
