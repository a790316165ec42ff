#pragma once
#include "art/sprites/SpriteManager.hpp"
#include "core/QelComponent.hpp"
#include "engine/ui/Label.hpp"
#include "ui/QelUICanvasGroupColor.hpp"

namespace App
{

// Whose place it is on the story map.
class DungeonSelectKeyCharaIcon final : public QelComponent
{
public:
    void Initialize(int64_t charaId); // also before the icon is shown
    void SetOpenDisp(bool open);

private:
    static constexpr float DisableColorCoefficient = 0.4f;

    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_charaImage, _charaNameText, _canvasGroupColor)); }
    void WhenCreated() override;
    void Load(int64_t charaId);

    Handle<Image> _charaImage;
    Handle<Label> _charaNameText;
    Handle<QelUICanvasGroupColor> _canvasGroupColor;
    SpriteManager::LoadInfo _loadInfo;
    bool _awaken = false;
    std::optional<int64_t> _reserveCharaId;
};

} // namespace App
