#pragma once
#include "art/sprites/SpriteManager.hpp"
#include "core/QelComponent.hpp"
#include "engine/SceneFields.hpp"

#include <optional>

namespace App
{

// A Glim in the frame of its rarity: content/templates/glim/
class SpineSpiritEffect final : public QelComponent
{
public:
    void Initialize(int64_t spiritId, bool forceLoad); // not before it is shown, unless forced
    void Load(int64_t spiritId);
    bool IsDone() const { return _loadInfo.LoadState && _loadInfo.LoadState->IsDone(); }

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_spiritImage)); }
    void WhenCreated() override;
    void WhenDestroyed() override;

    Handle<Image> _spiritImage;
    SpriteManager::LoadInfo _loadInfo;
    bool _awaken = false;
    std::optional<int64_t> _reserveSpiritId;
};

} // namespace App
