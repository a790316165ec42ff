#pragma once
#include "core/QelComponent.hpp"
#include "engine/ClipPlayer.hpp"
#include "engine/ui/Label.hpp"

#include <array>

namespace App
{

// A challenge's foe grows.
class BattleCutInPhase final : public QelComponent
{
public:
    void Initialize(int32_t phase);

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_clipPlayers, _texts, _rootPowerUps)); }
    Routine PlayAnimation(size_t level);

    std::array<Handle<ClipPlayer>, 5> _clipPlayers; // by how much it has grown; hidden at first
    std::vector<Handle<Label>> _texts;
    std::vector<Handle<SceneObject>> _rootPowerUps; // that it has grown; not in the first phase
};

} // namespace App
