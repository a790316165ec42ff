#pragma once
#include "art/sprites/SpriteManager.hpp"
#include "core/App.hpp"
#include "engine/Component.hpp"

namespace App
{

// The part of a panel that shows somebody's picture.
class DramaCutInImage final : public Component
{
public:
    int64_t CharaId() const { return _charaId; }
    void SetupSprite(int64_t charaId);

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_images)); }
    void WhenDestroyed() override;
    void SetupImage(Ref<const Picture> picture);

    std::vector<Handle<Image>> _images;
    int64_t _charaId = 0;
    SpriteManager::Load _loadState;
};

} // namespace App
