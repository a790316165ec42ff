#pragma once
#include "core/QelComponent.hpp"
#include "engine/ui/Image.hpp"

namespace App
{

class SpriteContainer;

// A sign on the small map.
class DungeonMiniMapIcon final : public QelComponent
{
public:
    void SetIconImageSize(float width, float height);
    void SetColor(Colour color);
    void SetColorAlpha(float alpha);
    void SetRotate(Quaternion rotation); // of the part that turns
    void SetActive(int index); // this one of its states
    void SetSprite(int index);
    void SetTreasureSprite(const std::string& containerName); // nothing is shown without a name
    void SetImageWidth(int index, float width);
    void SetImageAlpha(int index, float alpha);

private:
    void Bind(SceneFields& fields) override;
    Image* GetImage(int index) const; // the last one for a higher number

    Handle<Image> _icon;
    std::vector<std::string> _sprites;
    Handle<SpriteContainer> _treasureSpriteContainer;
    std::vector<Handle<Image>> _images;
    std::vector<Handle<SceneObject>> _objects; // one a state
    Handle<SceneObject> _angleRoot;
};

} // namespace App
