#pragma once
#include "art/sprites/SpriteManager.hpp"
#include "draws/GachaUnitInfo.hpp"
#include "kit/items/ItemView.hpp"
#include "ui/AppButton.hpp"

namespace App
{

// A coat or a Glim that a draw has brought, hung up to dry.
class GachaResultListItem final : public QelComponent
{
public:
    Callback<void()> OnTap;

    void Initialize(const GachaOpenData& unit);

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;

    Handle<AppButton> _button;
    Handle<GachaUnitInfo> _info;
    Handle<Label> _name; // of the coat, or of the Glim
    Handle<SceneObject> _style, _spirit;
    Handle<Image> _styleImage, _spiritImage;
    std::vector<Handle<SceneObject>> _rarities; // a frame for each rank
    Handle<SceneObject> _pickUpLightEffect;
    Handle<ItemView> _duplicateIcon; // what came in its place
    SpriteManager::LoadInfo _loadInfo;
};

} // namespace App
